// Every text that players read comes from the table TextConfig by its number, with its arguments in place of {0},
// {1} and so on:
//
//   G::R(20270001, day)
//
// The texts lie in content/tables/*/TextConfig.txt.
#pragma once

#include "base/dict.h"
#include "base/format.h"
#include "base/ref.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct TextConfig;
}
namespace net {
struct ProtoResult;
}

// A text of the table, in what widgets are told: no price or count can take its place. None: the widget's usual
// words.
//
//   m_row->Show({.Title = TextId(21001134)});         m_textTitle->SetText(G::R(data.Title.Or(kUsual), left));
struct TextId {
  int32_t Id = 0;
  constexpr TextId() = default;
  explicit constexpr TextId(int32_t id) : Id(id) {}
  explicit constexpr operator bool() const { return Id != 0; }
  constexpr TextId Or(TextId usual) const { return Id != 0 ? *this : usual; }
};

// Texts that many windows show, named by what players read. The others keep their numbers where they are shown.
//
//   m_textPrice->SetText(G::R(texts::kFree));
namespace texts {
constexpr int32_t kOk = 20010081;              // 确定
constexpr int32_t kCancel = 20010082;          // 取消
constexpr int32_t kNotice = 20010103;          // 提示: the title of most questions
constexpr int32_t kActivityIsOver = 20010156;  // 活动已结束
constexpr int32_t kEventIsOver = 20480001;     // the same words, from the shop's table
constexpr int32_t kTimeLeft = 20010157;        // 剩余时间：{0}
constexpr int32_t kNotOpenYet = 21001021;      // 功能暂未开放
constexpr int32_t kThatIsYou = 20070019;       // 这是你自己
constexpr int32_t kFree = 20010154;            // 免费
constexpr int32_t kLevel = 20010097;           // {0}级
constexpr int32_t kLevelUp = 20360042;         // 升级
constexpr int32_t kHero = 21001056;            // 主角
constexpr int32_t kAllPlants = 20290036;       // 全体植物
}  // namespace texts

class TextConfigMgr : public Singleton<TextConfigMgr> {
 public:
  TextConfigMgr();

  // Without colour marks. "id:5" when there is no such text.
  static std::string GetText(int32_t id);
  // With the wrong number of arguments the text stays as it is, and the log tells.
  template <class... A>
  requires(sizeof...(A) > 0) static std::string GetText(int32_t id, const A&... arguments) {
    const FormatArg list[] = {FormatArg(arguments)...};
    return GetTextWith(id, list);
  }
  static std::string GetTextWith(int32_t id, std::span<const FormatArg> arguments);
  // What a server's answer has to say; empty when all went well.
  static std::string GetText(const net::ProtoResult& result);

  // Takes the marks <cid=3>...</cid> away and leaves what is between them.
  static void DoFormatColor(std::string& content);

  // In Chinese words: 35 as 三十五. Numbers outside 0 to 99 stay digits.
  static std::string NumberToChinese(int32_t number);
  // Digit by digit, as years are read; empty from 0 down.
  static std::string NumToChineseLikeYear(int32_t num);
  static std::string OneNumToChinese(int32_t singleNum);

  // Whole ten-thousands above 100000.
  static std::string GetThousandFormatStr(uint64_t val);
  // With two decimals and the word for thousands (if wanted), ten-thousands or hundred-millions.
  static std::string Numdispose(uint64_t tempNum, bool isNeedThousand = false);

 private:
  static Ptr<const ResDef::TextConfig> Find(int32_t id) { return Instance().m_allText.Get(id); }

  Dict<int32_t, Ptr<const ResDef::TextConfig>> m_allText;
};

// Short names for what nearly every line of a window needs.
struct G {
  static std::string R(int32_t id) { return TextConfigMgr::GetText(id); }
  template <class... A>
  requires(sizeof...(A) > 0) static std::string R(int32_t id, const A&... arguments) {
    return TextConfigMgr::GetText(id, arguments...);
  }
  template <class... A>
  static std::string R(TextId text, const A&... arguments) {
    return R(text.Id, arguments...);
  }
  template <class... A>
  static std::string R(std::string_view source, const A&... arguments) {
    return sizeof...(A) ? Format(source, arguments...) : std::string(source);
  }
};
