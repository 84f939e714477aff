// What rich texts may hold besides letters and colours. The chat brings emoji and links.
#pragma once

#include <any>
#include <memory>
#include <string>
#include <vector>

#include "base/dict.h"

// A link in a text: what it is called and what a tap on it does.
class IQexLinkParam {
 public:
  virtual ~IQexLinkParam() = default;
  virtual void InitParam(const std::string& strFormat, const std::any& parmValue) = 0;
  virtual std::string GetText() const = 0;  // may be coloured
  virtual void LinkOnClick() = 0;
};

class IQexLinkParamCreator {
 public:
  virtual ~IQexLinkParamCreator() = default;
  virtual std::unique_ptr<IQexLinkParam> CreateParam() = 0;
};

// The pictures of an emoji, in the order in which they are shown.
struct ExpressionFrameData {
  std::vector<std::string> m_listFrameIcon;
  void AddOneFrameIcon(int32_t frameIdx, std::string icon);  // frames count from 1
};

struct RichTextCfgHelper {
  static constexpr std::string_view m_iconPrefix = "[icon_";  // [icon_gold] is the picture "gold"
  static inline std::unique_ptr<IQexLinkParamCreator> LinkParamCreator;

  // `format` is the emoji as messages hold it, with its brackets.
  static void AddExpressData(const std::string& format, std::string iconName, int32_t frameNo);
  static const ExpressionFrameData* GetExpressionData(std::string_view format) {
    return s_dicExpression.Find(format);
  }
  // None as long as nobody makes links.
  static std::unique_ptr<IQexLinkParam> CreateLinkParam(const std::string& formatString,
                                                        const std::any& parmValue);

 private:
  static inline Dict<std::string, ExpressionFrameData> s_dicExpression;
};
