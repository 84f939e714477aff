// The tree, what it has given, and the button that leads there.
#include "features/events/money_tree/money_tree_ui.h"

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/param.h"
#include "core/time/game_time.h"
#include "core/util/vq_zunda_util.h"
#include "engine/motion/tween.h"
#include "features/events/money_tree/ratio_roll.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/common_net_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/shop/charge.h"
#include "game/shop/shop_data_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/chat.h"
#include "proto/recharge.h"
#include "proto/result.h"
#include "proto/spring_nien.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/ranking/winners.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
using Tier = Ref<net::CSNotifyGetMoneyTreeCfgEntry>;
constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_GET_MONEY_TREE;

// How many diamonds the tier gives before its ratio; 0 while the shop doesn't know the goods.
uint32_t BaseOf(const Tier& tier) {
  const auto goods = ShopData().GetGoodInfo(static_cast<uint32_t>(tier->GoodID));
  return goods ? static_cast<uint32_t>(std::max(goods->Param1, 0)) : 0;
}
std::string LeastOf(const Tier& tier) { return Format("{0}", tier->Radio[0] * static_cast<float>(BaseOf(tier))); }
int32_t LeftOf(const Tier& tier) {
  return std::max(tier->BuyCnt - WelfareData().GetGetMoneyTreeBuyCnt(tier->DangWei), 0);
}

using Broadcasts = UILoopListViewWidget<WinnerLine>;
void ShowBroadcast(WinnerLine& line, const Ref<net::CSSvrAwardHistoryEntry>& entry) {
  constexpr int32_t kFewest = 3, kHasWon = 20770003;
  const net::ProtoResult& words = *entry->FormatMsg;
  if (words.ParamCnt >= kFewest) line.ShowText(G::R(kHasWon, words.Params[0], words.Params[1], words.Params[2]));
}
// The newest ones come last. False: there are none yet.
bool ShowBroadcasts(Broadcasts& list) {
  const auto all =
      CommonDataMgr::Instance().GetNewCommBootyNotifyListByActivityType(static_cast<int32_t>(kActivity));
  if (!all) return false;
  list.ShowAll(*all, &ShowBroadcast);
  if (!all->empty()) list.LoopRectView->MovePanelToItemIndex(all->Count() - 1);
  return !all->empty();
}
}  // namespace

struct TreeDiamond : Bound<TreeDiamond, TreeDiamondView, UIEventItem<TreeDiamond>> {
  void BindMemberProperty() override {
    CreateUIEffect(EffFCSDiamondBeforeEffect, m_tfEffectNode);
    CreateUIEffect(EffFCSDiamondSelectEffect, m_tfSelectEffect);
    ComeIn();
  }
  void ShowTier(const Tier& tier, bool isSelected) {
    constexpr int32_t kSoldOut = 21001247;
    m_go->GetRect()->Anchored = {tier->PosX, tier->PosY};
    m_goSelect->SetActive(isSelected);
    m_textDW->SetText(LeftOf(tier) > 0 ? std::to_string(BaseOf(tier)) : G::R(kSoldOut));
  }

 private:
  // The diamond grows on the tree or falls onto it, by chance.
  void ComeIn() {
    constexpr float kSeconds = 0.45f, kAbove = 300;
    if (VqZundaUtil::RandomRangeInt(0, 2) == 0) {
      m_rectStone->Scale = {0, 0, 1};
      Tween::Scale(m_rectStone.Get(), {1, 1, 1}, kSeconds).Curve(Ease::OutBack).Start();
      return;
    }
    const auto place = [stone = m_rectStone->GetRect(), own = m_rectStone->GetRect()->Anchored.y](float above) {
      stone->Anchored.y = own + above;
    };
    place(kAbove);
    Tween::Value(m_rectStone.Get(), kAbove, 0, kSeconds, Delegate<void(float)>::Fn(this, place))
        .Curve(Ease::OutBack)
        .Start();
  }
};

struct GetMoneyTreeUI : Bound<GetMoneyTreeUI, GetMoneyTreeUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickHelpBtn();
  void OnClickRecordBtn() { GameEvent::Get<IWelfareUI>().ShowGetMoneyTreeHistoryUI(); }
  void OnClickBuyBtn();

 private:
  void Restart();
  void Refresh();
  void ShowTier();
  void ShowWinners() { ShowBroadcasts(*m_winners); }
  void DropDiamonds();
  void Select(Handle<TreeDiamond> diamond);

  std::vector<Handle<TreeDiamond>> m_diamonds;
  Handle<Broadcasts> m_winners;
  Handle<UIEffectGo> m_drop;
  uint32_t m_tier = 0;
};

void GetMoneyTreeUI::BindMemberProperty() {
  CreateUIEffect(EffFCSTreeBackEffect, m_tfTreeBackNode);
  CreateUIEffect(EffFCSTreeBeforeEffect, m_tfTreeBeforeNode);
  CreateUIEffect(EffFCSYeQianEffect, m_tfYeQianEffectNode);
  m_winners = CreateWidget<Broadcasts>(m_scrollChance->GetNode());
}
void GetMoneyTreeUI::RegisterEvent() {
  AddUIEvent<&GetMoneyTreeUI::DropDiamonds>(IWelfareUI_Event::ShowGetMoneyTreeDiamondDiaoLuoEffect);
  AddUIEvent<&GetMoneyTreeUI::ShowWinners>(ICommUI_Event::UpdateNewCommBootyNotifyMgr);
  AddUIEvent<&GetMoneyTreeUI::Refresh>(IWelfareUI_Event::OnNotifyGetMoneyTreeData);
  AddUIEvent<&GetMoneyTreeUI::Restart>(IWelfareUI_Event::OnNotifyGetMoneyTreeCfg);
  AddUIEvent<&GetMoneyTreeUI::Refresh>(IShopLogicEvent_Event::OnShopDataChange);
}
void GetMoneyTreeUI::OnCreate() {
  ShowWinners();
  Refresh();
}

// Called again when another event begins as this one ends: that has a tree, too, and another time.
void GetMoneyTreeUI::Refresh() {
  constexpr int32_t kTimeLeft = 21102001;
  ShowTimeLeft(m_textLastTime, kActivity, kTimeLeft, texts::kActivityIsOver);
  const List<Tier>& tiers = WelfareData().GetMoneyTreeCfgList;
  if (tiers.empty()) return;
  if (!WelfareData().GetGetMoneyTreeCfg(m_tier)) m_tier = tiers[0]->DangWei;
  ShowAll(m_diamonds, tiers, m_tfItemNode, m_itemDiamond, [&](TreeDiamond& diamond, auto& tier) {
    diamond.ShowTier(tier, tier->DangWei == m_tier);
    diamond.BindClickEvent<&GetMoneyTreeUI::Select>(this, tier->DangWei);
  });
  ShowTier();
}
// The tree of another event has other tiers: the first one is chosen.
void GetMoneyTreeUI::Restart() {
  m_tier = 0;
  Refresh();
}
void GetMoneyTreeUI::Select(Handle<TreeDiamond> diamond) {
  m_tier = diamond->EventParam1<uint32_t>();
  Refresh();
}

void GetMoneyTreeUI::ShowTier() {
  constexpr int32_t kRatios = 20770001, kLeft = 20770002;
  const Tier tier = WelfareData().GetGetMoneyTreeCfg(m_tier);
  const auto goods = ShopData().GetGoodInfo(static_cast<uint32_t>(tier->GoodID));
  const int32_t left = LeftOf(tier);
  m_textBuyTip->SetText(G::R(kRatios, tier->Radio[0], tier->Radio[1]));
  m_textMixDiamond->SetText(LeastOf(tier));
  m_textPrice->SetText(Charge::PriceOf(static_cast<uint32_t>(tier->GoodID)));
  ShowHostCoins(m_btnBuy->GetNode(), UICommonCfg::GetDZComA2BtnName());
  if (goods) UISpriteHelper::SetSprite(m_imgBuyIcon, goods->Icon);
  m_textLimitTip->SetText(G::R(kLeft, left, tier->BuyCnt));
  m_btnBuy->SetActive(left > 0);
  m_goHadBuy->SetActive(left == 0);
}

void GetMoneyTreeUI::OnClickBuyBtn() {
  if (TellIfOver(kActivity)) return;
  const Tier tier = WelfareData().GetGetMoneyTreeCfg(m_tier);
  if (!tier || !ShopData().GetGoodInfo(static_cast<uint32_t>(tier->GoodID))) return;
  WelfareData().GetMoneyCurBuyDangWei = m_tier;
  Charge::Buy(static_cast<uint32_t>(tier->GoodID));
}

void GetMoneyTreeUI::OnClickHelpBtn() {
  constexpr int32_t kTitle = 20360082, kRules = 20770005, kText = 20770004, kOdds = 20770006, kLine = 20770007;
  std::vector<std::string> ratios, rates;
  for (const Tier& tier : WelfareData().GetMoneyTreeCfgList) {
    if (BaseOf(tier) == 0) continue;
    for (const auto& each : Entries(tier->RadioList, tier->RadioCnt)) {
      ratios.push_back(G::R(kLine, BaseOf(tier), each->Radio));
      rates.push_back(each->ShowRate);
    }
  }
  CommonActivityRuleData data{
      G::R(kTitle),
      {CARTabData::CreateText(G::R(kText), G::R(kRules)), CARTabData::CreateProperty(ratios, rates, G::R(kOdds))}};
  UISys::Mgr().ShowWindowAsync<CommonActivityRuleUI>([&](auto window) { window->Init(std::move(data)); });
}

void GetMoneyTreeUI::DropDiamonds() {
  if (m_drop) return m_drop->ReplayEffect();
  m_drop = CreateUIEffect(EffFCSBuyShowDiamondEffect, m_tfZuanShiNode);
}

// --- what a purchase has become

struct GetMoneyTreeRandomUI : Bound<GetMoneyTreeRandomUI, GetMoneyTreeRandomUIView, UIWindow> {
  void OnCreate() override { m_btnClose->SetActive(false); }
  void OnUpdate() override;
  void OnDestroy() override { GameEvent::Get<IWelfareUI>().ShowGetMoneyTreeDiamondDiaoLuoEffect(); }
  void ShowGain(const Tier& tier, uint32_t gain);

 private:
  void ShowRatio(float part);

  std::optional<RatioRoll> m_roll;
  uint32_t m_gain = 0;
  float m_time = 0;
};
void GetMoneyTreeRandomUI::ShowGain(const Tier& tier, uint32_t gain) {
  constexpr float kWait = 0.5f;
  m_gain = gain;
  m_time = -kWait;
  m_roll.emplace(BaseOf(tier), gain, tier->Radio[0], tier->Radio[1],
                 ParamConfigMgr::Instance().GetIntParam(FuncIdDef::GetMoneyTreeRandomLoopCnt));
  m_btnClose->SetActive(false);
  CreateUIEffect(EffFCSRandomBackEffect, m_tfEffBackNode);
  CreateUIEffect(EffFCSRandomRatioTextEffect, m_textBL->GetNode());
  CreateUIEffect(EffFCSRandomBeforeEffect, m_tfEffBeforeNode);
  CreateUIEffect(gain < 1000    ? EffFCSRandomValue3
                 : gain < 10000 ? EffFCSRandomValue4
                                : EffFCSRandomValue5,
                 m_tfEffNode);
  m_textZS->SetText(LeastOf(tier));
  ShowRatio(0);
}
// Only the ratio rolls: the number of diamonds stands still until the roll has ended.
void GetMoneyTreeRandomUI::ShowRatio(float part) {
  m_textBL->SetText(Format("{0:F1}", m_roll->At(part)));
  if (part >= 1) m_textZS->SetText(std::to_string(m_gain));
}
void GetMoneyTreeRandomUI::OnUpdate() {
  constexpr float kSeconds = 0.7f;
  if (!m_roll || m_time >= kSeconds) return;
  m_time += GameTime::deltaTime;
  if (m_time > 0) ShowRatio(m_time / kSeconds);
  m_btnClose->SetActive(m_time >= kSeconds);
}

// --- what other players have got

struct GetMoneyTreeHistoryUI : Bound<GetMoneyTreeHistoryUI, GetMoneyTreeHistoryUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  bool PopsIn() override { return false; }
  void RegisterEvent() override {
    AddUIEvent<&GetMoneyTreeHistoryUI::OnWinners>(ICommUI_Event::UpdateNewCommBootyNotifyMgr);
  }
  void OnCreate() override {
    m_winners = CreateWidget<Broadcasts>(m_scrollChance->GetNode());
    ShowWinners();
  }

 private:
  void ShowWinners() { m_goEmpty->SetActive(!ShowBroadcasts(*m_winners)); }
  // Only the first winner comes into an open list: nothing moves while the player reads.
  void OnWinners() {
    if (m_goEmpty->ActiveSelf()) ShowWinners();
  }

  Handle<Broadcasts> m_winners;
};

// --- who asks for them

namespace {
struct MoneyTreeController : IUiController {
  void RegUIMessage() override {
    using Self = MoneyTreeController;
    GameEvent::AddListener<&Self::ShowTree>(IWelfareUI_Event::ShowGetMoneyTreeUI, this);
    GameEvent::AddListener<&Self::ShowGain>(IWelfareUI_Event::ShowGetMoneyTreeResultUI, this);
    GameEvent::AddListener<&Self::ShowHistory>(IWelfareUI_Event::ShowGetMoneyTreeHistoryUI, this);
    GameEvent::AddListener<&Self::OnDiamonds>(IActorLogicEvent_Event::OnMainPlayerDiamondChange, this);
    GameEvent::AddListener<&Self::OnBought>(IWelfareUI_Event::OnNotifyGetMoneyTreeData, this);
  }
  void ShowTree() { UISys::Mgr().ShowNoTweenWindow<GetMoneyTreeUI>(); }
  // Shows the gain of a purchase once: the tier that was bought is forgotten with that.
  void ShowGain(uint32_t before, uint32_t now) {
    const Tier tier = WelfareData().GetGetMoneyTreeCfg(std::exchange(WelfareData().GetMoneyCurBuyDangWei, 0));
    if (!tier || now <= before) return;
    UISys::Mgr().ShowNoTweenWindow<GetMoneyTreeRandomUI>(
        [&](auto window) { window->ShowGain(tier, now - before); });
  }
  void ShowHistory() { UISys::Mgr().ShowWindowAsync<GetMoneyTreeHistoryUI>(); }
  void OnDiamonds(uint32_t before, uint32_t now) {
    m_before = before;
    m_now = now;
  }
  // The diamonds of a purchase come first, like any others. Only now it is clear that they are the tree's, and of
  // which tier: since he has ordered it, he may have closed the tree, given up another order, or logged in again.
  // Nothing covers a battle.
  void OnBought() {
    WelfareDataMgr& data = WelfareData();
    if (data.JustBought == 0) return;
    data.GetMoneyCurBuyDangWei = Features().IsRunningBattle() ? 0 : data.JustBought;
    GameEvent::Get<IWelfareUI>().ShowGetMoneyTreeResultUI(std::exchange(m_before, m_now), m_now);
  }

 private:
  uint32_t m_before = 0, m_now = 0;  // the player's diamonds, when they changed last
};

// The red point of the tree is lit until the player looks at it, once a day.
int32_t& LastLook() {
  const std::string name =
      CurPlayer() ? Format("{0}{1}", CurPlayer()->roleid, static_cast<int32_t>(kActivity)) : "";
  return Saved<NewActivityRedSaveData>().m_recordDic[name];
}
bool IsFirstLook() { return !TimeUtil::IsToday(LastLook()); }
void OpenTree() {
  if (IsFirstLook()) {
    LastLook() = TimeUtil::GetServerSeconds();
    Saved<NewActivityRedSaveData>().Save();
  }
  GameEvent::Get<IWelfareUI>().ShowGetMoneyTreeUI();
}
}  // namespace

void InGame_money_tree() {
  constexpr auto kButton = ResDef::FuncType::FUNC_TYPE_GET_MONEY_TREE;
  RegisterWindows<GetMoneyTreeUI, GetMoneyTreeRandomUI, GetMoneyTreeHistoryUI>();
  AddController<MoneyTreeController>();
  AddMainButton(kButton, {MainButtonPlace::MiddleLeft, 180},
                {.Click = &OpenTree, .IsShown = [] { return IsOffered(kButton, kActivity); }});
  AddRedPoint(kButton, &IsFirstLook, IWelfareUI_Event::ShowGetMoneyTreeUI);
}
