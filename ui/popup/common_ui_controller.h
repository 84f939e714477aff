// Opens the windows that any part of the game may ask for: rewards, rules, small texts, quick shops.
#pragma once

#include "base/ref.h"
#include "ui/window/ui_sys.h"

namespace ResDef {
enum class ActivityType : int32_t;
enum class CurrencyType : int32_t;
enum class LevelDifficultType : int32_t;
}  // namespace ResDef
namespace net {
struct CSBootyAwardList;
enum class CSRankIDCommonList : int32_t;
enum class ShopType : int32_t;
}  // namespace net

// A shop that opens over another window, with a text on how it works.
struct CommQuickBuyParam {
  net::ShopType ShopType{};
  ResDef::CurrencyType CurrencyType{};
  std::string RuleTitile;
  std::string RuleContent;
};

struct ShowsShopRule {
  virtual ~ShowsShopRule() = default;
  virtual void SetRuleInfo(const std::string& title, const std::string& content) = 0;
};

class CommonUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowGetRewardUI(Ref<net::CSBootyAwardList> awardList, bool bShowExp, bool isApartAward);
  void OnHelpBoxSucc();
  void OnShowCommRuleUITakeTitle(const std::string& title, const std::string& content);
  void OnShowCommRuleUI(const std::string& content);
  void OnShowFightValChange(uint64_t oldFight, uint64_t newFight);
  void ShowCommQuickBuyUI(net::ShopType shopType, ResDef::CurrencyType currencyType, bool isLimitCurrency,
                          bool isRefresh);
  void ShowCommQuickBuyUIByParam(const CommQuickBuyParam& param, bool isLimitCurrency, bool isRefresh);
  void ShowChapterStartUI(int32_t chapterId, ResDef::LevelDifficultType difficultType, bool isExperHero);
  void ShowCurrencyGetEffectUI(bool isShowGold, bool isShowDiamond);
  void ShowSmallTipUI(const std::string& title, const std::string& content);
  void ShowCommHuoJiangHistoryUI(ResDef::ActivityType activityType);
  void ShowCommRankRewardUI(net::CSRankIDCommonList rankType);
};

void RegisterPopupWindows();
