// Opens the windows that any part of the game may ask for: rewards, rules, small texts, quick shops.
#pragma once

#include "base/list.h"
#include "base/ref.h"
#include "ui/window/ui_sys.h"

namespace ResDef {
enum class ActivityType : int32_t;
enum class CurrencyType : int32_t;
enum class LevelDifficultType : int32_t;
}  // namespace ResDef
namespace net {
struct CSBootyAwardList;
struct CSBroadcastNotifyRes;
enum class CSRankIDCommonList : int32_t;
enum class FIGHT_PLAN_TYPE : int32_t;
enum class ShopType : int32_t;
}  // namespace net
class EmbattleUI;
enum class EmbattlePageType : int32_t;
struct CommonBuyLvUIParam;
struct PlantData;

// A shop that opens over another window, with a text on how it works.
struct CommQuickBuyParam {
  net::ShopType ShopType{};
  ResDef::CurrencyType CurrencyType{};
  std::string RuleTitile;
  std::string RuleContent;
};

// Interfaces of windows that belong to higher rooms and are opened here by their names: CommQuickBuyUI,
// GameWorldTip, EmbattleUI and SkillVideoPlayUI.
struct ShowsShopRule {
  virtual ~ShowsShopRule() = default;
  virtual void SetRuleInfo(const std::string& title, const std::string& content) = 0;
};
struct ShowsBroadcast {
  virtual ~ShowsBroadcast() = default;
  virtual void AddMessage(const Ref<net::CSBroadcastNotifyRes>& msg) = 0;
};
struct ShowsLineUp {
  virtual ~ShowsLineUp() = default;
  virtual void ShowLineUp(net::FIGHT_PLAN_TYPE fightPlan, EmbattlePageType pageType,
                          const Delegate<void(Handle<EmbattleUI>)>& onShow) = 0;
};
struct ShowsSkillVideo {
  virtual ~ShowsSkillVideo() = default;
  virtual void ShowSkillVideo(const Ref<PlantData>& plantData) = 0;
  virtual void ShowSkillVideo(const std::string& videoPath, const List<int32_t>& skillIdList) = 0;
};

class CommonUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowGetRewardUI(Ref<net::CSBootyAwardList> awardList, bool bShowExp, bool isApartAward);
  void ShowRewardsAtOnce(Ref<net::CSBootyAwardList> awardList);
  void OnHelpBoxSucc();
  void OnShowCommRuleUITakeTitle(const std::string& title, const std::string& content);
  void OnShowCommRuleUI(const std::string& content);
  void OnShowFightValChange(uint64_t oldFight, uint64_t newFight);
  void ShowCommQuickBuyUI(net::ShopType shopType, ResDef::CurrencyType currencyType, bool isLimitCurrency,
                          bool isRefresh);
  void ShowCommQuickBuyUIByParam(const CommQuickBuyParam& param, bool isLimitCurrency, bool isRefresh);
  void ShowGameWorldTip(Ref<net::CSBroadcastNotifyRes> msg);
  void OnMainPlayerSexDataChange();
  void ShowEmbattleUI(net::FIGHT_PLAN_TYPE fightPlan, EmbattlePageType pageType,
                      const Delegate<void(Handle<EmbattleUI>)>& onShow);
  void ShowPlantSkillVideoUI(Ref<PlantData> plantData);
  void ShowCommonSkillVideoUI(const std::string& videoPath, Ref<Boxed<List<int32_t>>> skillIdList);
  void ShowMainGiveLikeTipsUI(const std::string& roleName);
  void ShowChapterStartUI(int32_t chapterId, ResDef::LevelDifficultType difficultType, bool isExperHero);
  void ShowCurrencyGetEffectUI(bool isShowGold, bool isShowDiamond);
  void ShowSmallTipUI(const std::string& title, const std::string& content);
  void ShowCommHuoJiangHistoryUI(ResDef::ActivityType activityType);
  void ShowCommRankRewardUI(net::CSRankIDCommonList rankType);
  void ShowCommonBuyLvUI(const CommonBuyLvUIParam& param);
  void ShowChangeNameUI();
};

void InGame_popup();
