/*
 * Looks texts up by number, puts arguments into them, and writes numbers with words taken from the
 * same table. The static functions reach the one dictionary through Find. GetText by number strips
 * the colour marks, and GetTextWith builds on it, so arguments go into text that is already plain.
 */
#include "game/text/text_config_mgr.h"

#include "config/rows/text.h"
#include "config/tables/res_bin_util.h"
#include "core/math/qex_math.h"
#include "game/text/colour_marks.h"
#include "proto/result.h"

namespace {

constexpr int32_t kMoneyWan = 20010101;
constexpr int32_t kZero = 20010104;  // the words for 0 to 9 follow each other
constexpr int32_t kTen = 20010114;
constexpr int32_t kThousand = 20010184;
constexpr int32_t kMyriad = 20010185;
constexpr int32_t kBillion = 20010186;

// At most two decimals, cut off and not rounded.
std::string Shortened(uint64_t number, float divisor) {
  // A float holds about seven digits, so large numbers may round here before anything is cut:
  // 99999999 turns into 100000000 and shows as 10000 ten-thousands.
  const float value = QexMath::NormalizeFloat(static_cast<float>(number) / divisor);
  constexpr float kExact = 1e7f;  // from here on the general form would turn to an exponent
  if (value >= kExact) return std::to_string(static_cast<uint64_t>(value));
  const std::string text = NumberText(value);
  const size_t point = text.find('.');
  // Keeps the point and two digits behind it: 1.2345 becomes 1.23, while 1.5 stays as it is.
  return point == text.npos ? text : text.substr(0, point + 3);
}

}  // namespace

TextConfigMgr::TextConfigMgr() {
  ResBinUtil::ReadResBinDict(m_allText, "TextConfig",
                             [](const ResDef::TextConfig& row) { return static_cast<int32_t>(row.ID); });
}

std::string TextConfigMgr::GetText(int32_t id) {
  const Ptr<const ResDef::TextConfig> row = Find(id);
  if (!row) return Format("id:{0}", id);
  std::string content = row->Content;
  DoFormatColor(content);
  return content;
}

std::string TextConfigMgr::GetTextWith(int32_t id, std::span<const FormatArg> arguments) {
  const Ptr<const ResDef::TextConfig> row = Find(id);
  const std::string content = GetText(id);
  // A missing text goes back as "id:99" before the arguments are counted, so it isn't logged as a
  // wrong count.
  if (!row) return content;
  if (static_cast<size_t>(row->ArgNum) == arguments.size()) return FormatList(content, arguments);
  VqLogger::Error("invalid string arg num, strId[{0}] config num[{1}] input num[{2}]", id, row->ArgNum,
                  arguments.size());
  return content;
}

std::string TextConfigMgr::GetText(const net::ProtoResult& result) {
  if (result.Ret == 0) return {};
  const Ptr<const ResDef::TextConfig> row = Find(result.Ret);
  if (!row) return Format("Error msg not in textConf, id:{0}", result.Ret);
  if (result.ParamCnt != row->ArgNum) {
    VqLogger::Error("param count[{0}] server res param count[{1}]", row->ArgNum, result.ParamCnt);
    return row->Content;
  }
  std::vector<FormatArg> arguments;
  // The count comes with the server's answer, so it is capped at Params.Max() to keep the index in
  // range.
  for (int32_t i = 0; i < std::min<int32_t>(result.ParamCnt, result.Params.Max()); ++i) {
    arguments.emplace_back(result.Params[static_cast<size_t>(i)]);
  }
  return arguments.empty() ? row->Content : FormatList(row->Content, arguments);
}

void TextConfigMgr::DoFormatColor(std::string& content) {
  if (content.find("<cid=") == content.npos) return;
  content = ReplaceColourMarks(content, [](auto, std::string_view text) { return std::string(text); });
}

std::string TextConfigMgr::NumberToChinese(int32_t number) {
  if (number < 0 || number > 99) return std::to_string(number);
  if (number < 10) return OneNumToChinese(number);
  // From 10 to 19 the word for ten stands alone: 14 is 十四. A last digit of 0 is left out as well:
  // 20 is 二十.
  const std::string tens = number < 20 ? "" : OneNumToChinese(number / 10);
  return tens + GetText(kTen) + (number % 10 ? OneNumToChinese(number % 10) : "");
}

std::string TextConfigMgr::NumToChineseLikeYear(int32_t num) {
  std::string text;
  // Takes digits from the right and puts each word in front: 2043 grows from 三 to 四三, 零四三 and
  // 二零四三.
  for (; num > 0; num /= 10) text = OneNumToChinese(num % 10) + text;
  return text;
}

// Needs a digit from 0 to 9, since it is added to the id of zero: 3 reads text 20010107.
std::string TextConfigMgr::OneNumToChinese(int32_t singleNum) { return GetText(kZero + singleNum); }

std::string TextConfigMgr::GetThousandFormatStr(uint64_t val) {
  return val <= 100000 ? std::to_string(val) : GetText(kMoneyWan, val / 10000);
}

std::string TextConfigMgr::Numdispose(uint64_t tempNum, bool isNeedThousand) {
  if (tempNum >= 100000000) return GetText(kBillion, Shortened(tempNum, 1e8f));
  // With the flag set this also takes 10000 and more: 20000 shows as 20 thousands, and the
  // ten-thousands below are used only without it.
  if (isNeedThousand && tempNum >= 1000) return GetText(kThousand, Shortened(tempNum, 1e3f));
  return tempNum >= 10000 ? GetText(kMyriad, Shortened(tempNum, 1e4f)) : std::to_string(tempNum);
}
