// The platform's protected store: it holds one key for the game, which no other program can read.
#pragma once

#include <string>

#include "core/singleton/base_cls_template.h"

class IKeyStore {
 public:
  virtual ~IKeyStore() = default;
  static constexpr size_t kKeyBytes = 32;
  // A key of kKeyBytes bytes, the same in every run. Empty when the platform has none.
  virtual std::string ApplicationKey() = 0;
};

struct VqKeyStore : BaseClsTemplate<IKeyStore> {
  static std::string ApplicationKey() { return m_imp ? m_imp->ApplicationKey() : ""; }
};
