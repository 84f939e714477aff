// The floors of the peak draw: the light runs on the one where the player stands.
#include <algorithm>

#include "base/format.h"
#include "config/rows/activity.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "features/events/peak_draw/pages.h"
#include "features/events/peak_draw/yong_pan_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/save/save_records.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "proto/peak_draw.h"
#include "ui/button/ui_button.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/reward/show_prizes.h"
#include "ui/tabs/time_left.h"
#include "ui/window/countdown.h"
#include "ui/window/open_window.h"

void YongPanUI::BindMemberProperty() {
  m_layerItemList = {CreateWidget<YongPanLayerItem>(m_itemLayer1), CreateWidget<YongPanLayerItem>(m_itemLayer2),
                     CreateWidget<YongPanLayerItem>(m_itemLayer3), CreateWidget<YongPanLayerItem>(m_itemLayer4),
                     CreateWidget<YongPanLayerItem>(m_itemLayer5), CreateWidget<YongPanLayerItem>(m_itemLayer6)};
  m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
  m_boxes->OnClaim = Delegate<void(int32_t)>::Of<&YongPanUI::ClaimRounds>(this);
  m_one = CreateWidget<DrawButton>(m_itemOne);
  m_ten = CreateWidget<DrawButton>(m_itemTen);
  m_one->BindClickEvent<&YongPanUI::Draw>(this);
  m_ten->BindClickEvent<&YongPanUI::Draw>(this);
  constexpr uint32_t kBelowBigPrize = 345, kAboveIt = 346, kAtmosphere = 348;
  CreateUIEffect(kBelowBigPrize, m_tfEffBigItemBottom);
  CreateUIEffect(kAboveIt, m_tfEffBigItemTop);
  CreateUIEffect(kAtmosphere, m_tfEffNode);
}
void YongPanUI::RegisterEvent() {
  AddUIEvent<&YongPanUI::Refresh>(IWelfareUI_Event::UpdateYongPanData);
  AddUIEvent<&YongPanUI::RefreshRoundsAwards>(IWelfareUI_Event::UpdateYongPanRoundAwardData);
  AddMoneyEvent<&YongPanUI::RefreshBtnText>();
  AddUIEvent<&YongPanUI::RefreshBtnText>(ICommUI_Event::OnActivityOpenChg);
  AddUIEvent<&YongPanUI::StartTurn>(IWelfareUI_Event::YongPanStartTurn);
  AddUIEvent<&YongPanUI::EndTurn>(IWelfareUI_Event::YongPanEndTurn);
  AddUIEvent<&YongPanUI::OnClickPlayOneBtn>(IWelfareUI_Event::YongPanClickPlayOneBtn);
  AddUIEvent<&YongPanUI::OnClickPlayTenBtn>(IWelfareUI_Event::YongPanClickPlayTenBtn);
}
void YongPanUI::OnCreate() {
  m_toggleJumpAnim->SetIsOnSilently(Saved<ActorSaveData>().IsSkipYongPanAnim != 0);
  ShowTimeLeft(m_textTime, kPeakDraw, 0, texts::kActivityIsOver, FormatTimeType::ChineseDayHourMinSecType);
  Refresh();
}
// Shows what the player has won, even if he doesn't wait for the light.
void YongPanUI::OnDestroy() { IsCanCloseActUI(); }
// Takes the effects away: they would burst again when the player comes back.
void YongPanUI::OnHidden() {
  for (const auto& layer : m_layerItemList) layer->HideEff();
}

// --- what it shows

void YongPanUI::Refresh() {
  if (!YongPanData().YongPanCfg) return;
  const bool isNewCfg = std::exchange(m_shownCfg, YongPanData().YongPanCfg) != YongPanData().YongPanCfg;
  const bool isNewSelect = std::exchange(m_shownSelect, YongPanData().CurSelect) != YongPanData().CurSelect;
  const int32_t top = m_layerItemList.Count();
  for (int32_t layer = 1; layer <= top; ++layer) {
    if (isNewCfg || (isNewSelect && layer == top))
      m_layerItemList[static_cast<size_t>(layer) - 1]->Refresh(layer, top);
  }
  if (!YongPanData().YongPanData) return;
  if (!m_curDraw) RefreshLayer();
  RefreshBtnText();
  RefreshRoundsAwards();
  m_btnChangeAward->SetActive(!YongPanData().IsHideDiySelectBtn());
}
void YongPanUI::RefreshLayer() {
  if (YongPanData().YongPanData) StandOn(YongPanData().YongPanData->FloorCnt);
}
void YongPanUI::StandOn(uint32_t floor) {
  m_curLayer = floor;
  for (const auto& layer : m_layerItemList) layer->RefreshLayerSelView(static_cast<int32_t>(floor));
}

void YongPanUI::RefreshFree() {
  constexpr int32_t kFreeIn = 20190019;
  const uint32_t freeAt = YongPanData().NextFree();
  const bool isWaiting = !YongPanData().IsFree() && ActivityDataMgr::Instance().IsOpenUntil(kPeakDraw, freeAt);
  Countdown::Show(m_textFreeTime_One, isWaiting ? freeAt : 0, [](int32_t seconds) {
    return seconds > 0
               ? G::R(kFreeIn, TimeUtil::GetFormatTime(seconds, FormatTimeType::DayToHourMinSecType, " : "))
               : std::string();
  });
}
// Until the end only what the server has told counts, not the clock: it says when a draw is free.
void YongPanUI::RefreshBtnText() {
  constexpr int32_t kFree = 21001316, kOnce = 21001317, kTimes = 21001319;
  const auto& cfg = YongPanData().YongPanCfg;
  if (!cfg || !YongPanData().YongPanData) return;
  const auto money = static_cast<ResDef::CurrencyType>(cfg->CostType);
  if (YongPanData().IsFree() && ActivityDataMgr::Instance().IsActivtyOpen(kPeakDraw)) {
    m_one->ShowFree();
    m_one->m_textName->SetText(G::R(kFree));
  } else {
    m_one->ShowPrice(G::R(kOnce), money, cfg->OneCostCnt);
  }
  m_ten->ShowPrice(G::R(kTimes, 10), money, cfg->TenCostCnt);
  RefreshFree();
}

void YongPanUI::RefreshRoundsAwards() {
  if (!YongPanData().YongPanRoundsAwardCfg || !YongPanData().YongPanData) return;
  constexpr int32_t kTimes = 21001319;
  std::vector<BoxBar::Box> boxes;
  for (const auto& box :
       Entries(YongPanData().YongPanRoundsAwardCfg->CfgList, YongPanData().YongPanRoundsAwardCfg->CfgCnt)) {
    const BoxBar::State state = BoxBar::StateOf(YongPanData().IsRoundsAwardCanGet(box->Rounds),
                                                YongPanData().CheckRoundsAwardIsTaken(box->Rounds));
    boxes.push_back({.Needed = box->Rounds,
                     .Is = state,
                     .Rewards = box->BootyAwardList,
                     .Picture = BoxBar::PictureOf(box->ICON, state),
                     .Words = G::R(kTimes, box->Rounds),
                     .Shines = true});
  }
  m_boxes->Show(YongPanData().YongPanData->Rounds, std::move(boxes));
  m_textRoundsCnt->SetText(Format("{0}", YongPanData().YongPanData->Rounds));
}
void YongPanUI::ClaimRounds(int32_t place) {
  const auto& box = YongPanData().YongPanRoundsAwardCfg->CfgList[static_cast<size_t>(place)];
  YongPanNetMgr::Instance().TakeRoundsAwardReq(box->Rounds);
}

// --- a draw

bool YongPanUI::IsIdle() {
  constexpr int32_t kTurns = 21001315;
  if (m_curDraw && !m_toggleJumpAnim->IsOn()) ShowTip(kTurns);
  return !m_curDraw;
}
void YongPanUI::Draw(Handle<DrawButton> button) {
  const auto& cfg = YongPanData().YongPanCfg;
  if (!cfg || !IsIdle()) return;
  const bool isOne = button == m_one;
  const auto money = static_cast<ResDef::CurrencyType>(cfg->CostType);
  const uint32_t price = isOne ? cfg->OneCostCnt : cfg->TenCostCnt;
  const bool isFree = isOne && YongPanData().IsFree();
  if (!isFree && !ActorHelper::CheckCurrencyEnough(money, price, false) && TellIfOver(kPeakDraw)) return;
  if (isFree || ActorHelper::CheckCurrencyEnough(money, price, true)) {
    m_askedLayer = m_curLayer;
    return YongPanNetMgr::Instance().PeakActDrawReq(isOne ? 1 : 10);
  }
  const auto row = ItemTables().GetCurrencyTypeCfg(cfg->CostType);
  if (row && CurPlayer())
    Features().ShowItemSources(row->ItemId, static_cast<int32_t>(CurPlayer()->GetMoney(money)), {});
}

Handle<YongPanLayerItem> YongPanUI::CurLayer() const {
  const size_t place = size_t{m_curLayer} - 1;
  return place < m_layerItemList.size() ? m_layerItemList[place] : nullptr;
}
void YongPanUI::StartTurn() {
  constexpr int32_t kUnknownPrize = 21130006;
  if (m_curDraw) IsCanCloseActUI();
  m_curDraw = YongPanNetMgr::Instance().LastDraw;
  StandOn(m_askedLayer);  // the notice with the new floor may have come before the reply
  m_targetIndex = YongPanData().GetAwardTargetID(m_curLayer, m_curDraw->AwardNO);
  if (m_toggleJumpAnim->IsOn()) return DoAfterEndTurn();
  const auto layer = CurLayer();
  if (layer && m_targetIndex != -1)
    return layer->SetWheelTurning(m_targetIndex, Delegate<void()>::Of<&YongPanUI::DoAfterEndTurn>(this));
  ShowTip(kUnknownPrize);
  DoAfterEndTurn();
}
void YongPanUI::DoAfterEndTurn() {
  constexpr int32_t kSound = 267;
  constexpr float kSeen = 0.5f;
  if (const auto layer = CurLayer()) {
    layer->HideAllItemMask();
    if (!m_toggleJumpAnim->IsOn()) layer->PlayGetEff(m_targetIndex);
  }
  UIButton::PlaySound(kSound);
  m_getUITimer = After<&YongPanUI::ShowAward>("YongpanShowGetUI", kSeen);
}
bool YongPanUI::IsCanCloseActUI() {
  if (!m_curDraw) return true;
  if (const auto layer = CurLayer()) layer->StopAnimation();
  ShowAward();
  return false;
}
void YongPanUI::ShowAward() {
  constexpr int32_t kHigher = 21001318;
  EndTimer(m_getUITimer);
  const auto awards = m_curDraw->BootyAwardList;
  const bool leadsUp = YongPanData().LeadsUp(m_curLayer, *awards);
  GameEvent::Get<IWelfareUI>().YongPanEndTurn();
  if (!m_go->Active()) OnHidden();
  ShowPrizes({.Awards = awards, .Look = ActivityRewardType::YongPan, .Info = leadsUp ? G::R(kHigher) : ""});
}
void YongPanUI::EndTurn() {
  const auto draw = std::exchange(m_curDraw, nullptr);
  Refresh();
  if (!draw || m_toggleJumpAnim->IsOn()) return;
  const auto won = Entries(draw->BootyAwardList->AwardItem, draw->BootyAwardList->AwardItemCnt);
  if (std::any_of(won.begin(), won.end(),
                  [](const auto& prize) { return YongPanData().IsBigReward(prize->AwardItemID); }))
    m_layerItemList.back()->PlayGetEff();
}

// --- other buttons

void YongPanUI::OnToggleJumpAnimChange(bool isOn) {
  Saved<ActorSaveData>().IsSkipYongPanAnim = isOn;
  Saved<ActorSaveData>().Save();
}
void YongPanUI::OnClickTipBtn() {
  constexpr int32_t kText = 20580001;
  if (!YongPanData().YongPanCfg) return;
  List<Odds> odds;
  for (const auto& slot : Entries(YongPanData().YongPanCfg->CfgList, YongPanData().YongPanCfg->CfgCnt)) {
    if (slot->OptionalBootyCfgCnt > 0)
      odds.push_back({slot->OptionalBootyCfgList[0]->BootyAwardList, slot->ShowRate});
  }
  ShowRules(kText, OddsTab(odds));
}
void YongPanUI::OnClickHuoJiangMingDanBtn() { GameEvent::Get<ICommUI>().ShowCommHuoJiangHistoryUI(kPeakDraw); }
void YongPanUI::OnClickChangeAwardBtn() {
  if (IsIdle()) OpenWindow("YongPanDiySelectUI");
}
