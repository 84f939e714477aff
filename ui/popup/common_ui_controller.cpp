#include "ui/popup/common_ui_controller.h"

#include "config/rows/activity.h"
#include "config/rows/chapter.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/shop_config_mgr.h"
#include "game/text/tips.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/popup/common_buy_lv_ui.h"
#include "ui/popup/common_rule_ui.h"
#include "ui/popup/currency_get_effect_ui.h"
#include "ui/popup/fight_info.h"
#include "ui/ranking/comm_huo_jiang_history_ui.h"
#include "ui/ranking/comm_rank_reward_ui.h"
#include "ui/reward/show_reward.h"
#include "ui/social/main_give_like_tips_ui.h"
#include "ui/tip/tip_windows.h"
#include "ui/window/open_window.h"
#include "ui/window/window_classes.h"

void CommonUIController::RegUIMessage() {
  using Self = CommonUIController;
  using Comm = ICommUI_Event;
  GameEvent::AddListener<&Self::ShowGetRewardUI>(Comm::ShowGetRewardUI, this);
  GameEvent::AddListener<&Self::ShowRewardsAtOnce>(Comm::ShowRewardsAtOnce, this);
  GameEvent::AddListener<&Self::OnHelpBoxSucc>(Comm::BuyHelpBoxSucc, this);
  GameEvent::AddListener<&Self::ShowGameWorldTip>(Comm::ShowGameWorldTip, this);
  GameEvent::AddListener<&Self::OnShowCommRuleUITakeTitle>(Comm::ShowCommRuleUITakeTitle, this);
  GameEvent::AddListener<&Self::OnShowCommRuleUI>(Comm::ShowCommRuleUI, this);
  GameEvent::AddListener<&Self::OnShowFightValChange>(IActorLogicEvent_Event::OnShowFigthChange, this);
  GameEvent::AddListener<&Self::ShowCommQuickBuyUI>(Comm::ShowCommQuickBuyUI, this);
  GameEvent::AddListener<&Self::OnMainPlayerSexDataChange>(IActorLogicEvent_Event::OnMainPlayerSexDataChange,
                                                           this);
  GameEvent::AddListener<&Self::ShowChapterStartUI>(Comm::ShowChapterStartUI, this);
  GameEvent::AddListener<&Self::ShowEmbattleUI>(Comm::ShowEmbattleUI, this);
  GameEvent::AddListener<&Self::ShowCurrencyGetEffectUI>(Comm::ShowCurrencyGetEffectUI, this);
  GameEvent::AddListener<&Self::ShowPlantSkillVideoUI>(Comm::ShowPlantSkillVideoUI, this);
  GameEvent::AddListener<&Self::ShowCommonSkillVideoUI>(Comm::ShowCommonSkillVideoUI, this);
  GameEvent::AddListener<&Self::ShowSmallTipUI>(Comm::ShowSamllTipUI, this);
  GameEvent::AddListener<&Self::ShowCommHuoJiangHistoryUI>(Comm::ShowCommHuoJiangHistoryUI, this);
  GameEvent::AddListener<&Self::ShowMainGiveLikeTipsUI>(Comm::ShowMainGiveLikeTipsUI, this);
  GameEvent::AddListener<&Self::ShowCommQuickBuyUIByParam>(Comm::ShowCommQuickBuyUIByParam, this);
  GameEvent::AddListener<&Self::ShowCommRankRewardUI>(Comm::ShowCommRankRewardUI, this);
  GameEvent::AddListener<&Self::ShowCommonBuyLvUI>(Comm::ShowCommonBuyLvUI, this);
  GameEvent::AddListener<&Self::ShowChangeNameUI>(Comm::ShowChangeNameUI, this);
}

void CommonUIController::ShowGetRewardUI(Ref<net::CSBootyAwardList> awardList, bool bShowExp, bool isApartAward) {
  ShowReward(awardList, bShowExp, isApartAward);
}
void CommonUIController::ShowRewardsAtOnce(Ref<net::CSBootyAwardList> awardList) {
  ShowReward(awardList, false, false, false);
}

void CommonUIController::OnHelpBoxSucc() { UISys::Mgr().CloseWindow("HelpBoxUI"); }

void CommonUIController::OnShowCommRuleUI(const std::string& content) { OnShowCommRuleUITakeTitle("", content); }
void CommonUIController::OnShowCommRuleUITakeTitle(const std::string& title, const std::string& content) {
  UISys::Mgr().ShowWindowAsync<CommonRuleUI>(
      [&](Handle<CommonRuleUI> window) { window->InitContent(title, content); });
}

void CommonUIController::OnShowFightValChange(uint64_t oldFight, uint64_t newFight) {
  constexpr float kSeconds = 2;
  if (oldFight >= newFight) return;
  UISys::Mgr().ShowWindowAsync<FightChangeUI>(
      [&](Handle<FightChangeUI> window) { window->Init(oldFight, newFight, kSeconds); });
}

void CommonUIController::ShowCommQuickBuyUI(net::ShopType shopType, ResDef::CurrencyType currencyType,
                                            bool isLimitCurrency, bool isRefresh) {
  ShowCommQuickBuyUIByParam({shopType, currencyType, "", ""}, isLimitCurrency, isRefresh);
}

void CommonUIController::ShowCommQuickBuyUIByParam(const CommQuickBuyParam& param, bool isLimitCurrency,
                                                   bool isRefresh) {
  if (!Features().HasShopGoods(ToInt(param.ShopType))) {
    auto shop = ShopConfigMgr::Instance().GetShopTypeConfig(ToInt(param.ShopType));
    return shop ? ShowTip(21001023, shop->ShopName) : ShowTip(21001024);
  }
  Handle<UIWindow> window =
      OpenWindow("CommQuickBuyUI", {ToInt(param.ShopType), ToInt(param.CurrencyType), isLimitCurrency, isRefresh});
  auto* shop = dynamic_cast<ShowsShopRule*>(window.Get());
  if (shop && !param.RuleContent.empty()) shop->SetRuleInfo(param.RuleTitile, param.RuleContent);
}

void CommonUIController::ShowGameWorldTip(Ref<net::CSBroadcastNotifyRes> msg) {
  if (auto* window = OpenWindowWith<ShowsBroadcast>("GameWorldTip")) window->AddMessage(msg);
}

void CommonUIController::OnMainPlayerSexDataChange() { Features().OnPlayerSexChange(); }

void CommonUIController::ShowEmbattleUI(net::FIGHT_PLAN_TYPE fightPlan, EmbattlePageType pageType,
                                        const Delegate<void(Handle<EmbattleUI>)>& onShow) {
  if (!CurPlayer() || !CurPlayer()->PlantDataMgr) return;
  if (auto* window = OpenWindowWith<ShowsLineUp>("EmbattleUI")) window->ShowLineUp(fightPlan, pageType, onShow);
}

void CommonUIController::ShowPlantSkillVideoUI(Ref<PlantData> plantData) {
  if (auto* window = OpenWindowAtOnceWith<ShowsSkillVideo>("SkillVideoPlayUI")) window->ShowSkillVideo(plantData);
}
void CommonUIController::ShowCommonSkillVideoUI(const std::string& videoPath,
                                                Ref<Boxed<List<int32_t>>> skillIdList) {
  if (!skillIdList) return;
  auto* window = OpenWindowAtOnceWith<ShowsSkillVideo>("SkillVideoPlayUI");
  if (window) window->ShowSkillVideo(videoPath, skillIdList->Value);
}

void CommonUIController::ShowMainGiveLikeTipsUI(const std::string& roleName) {
  UISys::Mgr().ShowNoTweenWindow<MainGiveLikeTipsUI>(
      [&](Handle<MainGiveLikeTipsUI> window) { window->Init(roleName); });
}

void CommonUIController::ShowChapterStartUI(int32_t chapterId, ResDef::LevelDifficultType difficultType,
                                            bool isExperHero) {
  OpenWindow("ChapterStartUI", {chapterId, ToInt(difficultType), isExperHero});
}

void CommonUIController::ShowCurrencyGetEffectUI(bool isShowGold, bool isShowDiamond) {
  // The window closes itself when its last show is over: without a show it would stay.
  if (!isShowGold && !isShowDiamond) return;
  UISys::Mgr().ShowNoTweenWindow<CurrencyGetEffectUI>([&](Handle<CurrencyGetEffectUI> window) {
    if (isShowGold) window->ShowGoldEffect();
    if (isShowDiamond) window->ShowDiamondEffect();
  });
}

void CommonUIController::ShowSmallTipUI(const std::string& title, const std::string& content) {
  UISys::Mgr().ShowWindowAsync<SmallTipUI>([&](Handle<SmallTipUI> window) { window->Init(title, content); });
}

void CommonUIController::ShowCommHuoJiangHistoryUI(ResDef::ActivityType activityType) {
  if (!ActivityDataMgr::Instance().IsActivtyOpenAndDelay(activityType)) return ShowTip(texts::kNotOpenYet);
  UISys::Mgr().ShowFullWindowAsync<CommHuoJiangHistoryUI>(
      [&](Handle<CommHuoJiangHistoryUI> window) { window->Init(activityType); });
}

void CommonUIController::ShowCommRankRewardUI(net::CSRankIDCommonList rankType) {
  UISys::Mgr().ShowWindowAsync<CommRankRewardUI>(
      [&](Handle<CommRankRewardUI> window) { window->Init(ToInt(rankType)); });
}

void CommonUIController::ShowCommonBuyLvUI(const CommonBuyLvUIParam& param) {
  UISys::Mgr().ShowWindowAsync<CommonBuyLvUI>([&](Handle<CommonBuyLvUI> window) { window->InitUI(param); });
}

void CommonUIController::ShowChangeNameUI() { OpenWindow("ChangePlayerInfoUI"); }

void InGame_popup() {
  RegisterWindows<CommonActivityRuleUI, CommonBuyLvUI, CommonRuleUI, CurrencyGetEffectUI, FightChangeUI>();
  AddController<CommonUIController>();
}
