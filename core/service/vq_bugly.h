// Errors that were caught go to the crash reporter, when there is one.
#pragma once

#include <string>

#include "core/singleton/base_cls_template.h"

class IBugly {
 public:
  virtual ~IBugly() = default;
  virtual void ReportException(const std::string& exception, const std::string& message,
                               const std::string& stackTrace) = 0;
};

struct VqBugly : BaseClsTemplate<IBugly> {
  static void ReportException(const std::string& exception, const std::string& message,
                              const std::string& stackTrace) {
    if (m_imp) m_imp->ReportException(exception, message, stackTrace);
  }
};
