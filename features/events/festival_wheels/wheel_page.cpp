#include <algorithm>

#include "config/rows/activity.h"
#include "features/events/festival_wheels/pages.h"
#include "features/events/festival_wheels/prize_list.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICelebrationUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/save/save_records.h"
#include "game/text/tips.h"
#include "proto/celebration_config.h"
#include "proto/item.h"
#include "proto/result.h"
#include "ui/button/ui_button.h"
#include "ui/effect/replay.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/ranking/winners.h"
#include "ui/reward/show_prizes.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"

namespace {
bool SkipsRuns() { return SavedSetting(SystemSaveData::skipCelebrationTurntable) > 0; }
void ShowBoxPrizes(const Ref<net::CSBootyAwardList>& prizes) {
  ShowPrizes({.Awards = prizes, .Look = ActivityRewardType::CelebrationTurnTable});
}
}  // namespace

void WheelPage::BindMemberProperty() {
  m_cells = CreateWidget<SpinCells>(m_goCircle);
  m_buttons = CreateWidget<SpinButtons>(m_itemButtons);
  m_buttons->MaySpin = Delegate<bool()>::Of<&WheelPage::MayTurn>(this);
  m_buttons->OnSpin = Delegate<void(int32_t)>::Of<&WheelPage::Turn>(this);
  m_boxes = CreateWidget<BoxStrip>(m_itemAccum);
  m_boxes->OnClaim = Delegate<void(int32_t)>::Fn(this, [this](int32_t place) {
    const auto& box = m_shownCfg->CumuBootyCfgList[static_cast<size_t>(place)];
    CelebrationTurnTableNetMgr::Instance().HandleXianJunAcBoxAwardReq(m_look.Activity, box->CumuCnt,
                                                                      &ShowBoxPrizes);
  });
  m_figure = CreateWidgetByType<UIActorWidget>(m_tfModelNode);
  CreateWidget<WinnerLine>(m_itemWinner)->Follow(m_look.Activity);
  m_toggleSkipAnim->SetIsOnSilently(SkipsRuns());
}
void WheelPage::RegisterEvent() {
  AddUIEvent<&WheelPage::Refresh>(ICelebrationUI_Event::UpdateTutntableCfg);
  AddUIEvent<&WheelPage::Refresh>(ICelebrationUI_Event::UpdateTurntableData);
  AddUIEvent<&WheelPage::OnResult>(ICelebrationUI_Event::TurnTableResult);
  AddUIEvent<&WheelPage::OnFlickerEnd>(ICelebrationUI_Event::DrawEnd);
  AddUIEvent<&WheelPage::ShowButtons>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void WheelPage::OnCreate() {
  constexpr int32_t kTimeLeft = 21210052;
  Refresh();
  ShowTimeLeft(m_textTimeRight, m_look.Activity, kTimeLeft, texts::kActivityIsOver);
  TellIfClosed(m_look.Activity, IsTold());
}
// Shows what the player has won, even if he doesn't wait for the light.
void WheelPage::OnDestroy() {
  if (m_result) ShowWon();
}
// Takes the effects away: they would burst again when the player comes back.
void WheelPage::OnHidden() {
  for (const Won& won : m_won) {
    if (won.First) won.First->SetActive(false);
    if (won.Second) won.Second->SetActive(false);
  }
}

void WheelPage::Refresh() {
  const auto cfg = Data::Instance().CfgData(m_look.Activity);
  const auto data = Data::Instance().Data(m_look.Activity);
  if (!cfg) return;
  if (std::exchange(m_shownCfg, cfg) != cfg) ShowCells(*cfg);
  if (!data) return;
  m_textLuckValue->SetText(G::R(m_look.Luck, data->XianYunValue, Param(Data::kMostLuck)));
  m_textDrawCnt->SetText(std::to_string(data->TotalTurnCnt));
  ShowBoxes(*cfg, data->TotalTurnCnt);
  ShowButtons();
}
void WheelPage::ShowCells(const net::CSNotifyNewXianJunActCfg& cfg) {
  std::vector<SpinPrize> prizes;
  for (const auto& cell : Entries(cfg.XianJunActCfgList, cfg.XianJunActCfgCnt)) {
    const bool hasPrize = cell->BootyList->AwardItemCnt > 0;
    prizes.push_back({.Reward = hasPrize ? cell->BootyList->AwardItem[0] : nullptr,
                      .IsBig = cell->CellType == 1,
                      .MovingFrame = true,
                      .StaysBright = cell->CellType == 1});
  }
  m_cells->Show(prizes);
  m_won.resize(m_cells->Cells().size());
  for (size_t i = 0; i < std::min(prizes.size(), m_cells->Cells().size()); ++i) {
    if (*m_look.CellBack == 0 || !prizes[i].Reward) continue;
    const auto shown = BootyHelper::GetBaseShowData(*prizes[i].Reward);
    if (shown)
      UISpriteHelper::SetSprite(m_cells->Cells()[i]->m_imgBack, Format("{0}{1}", m_look.CellBack, shown->Quality));
  }
  m_figure->UpdateCurPlayerModel(Param(Data::kCloth), Param(Data::kWeapon));
}
void WheelPage::ShowButtons() {
  constexpr int32_t kOnce = 21106002, kOften = 21106003;
  if (!IsTold()) return;
  const int64_t freeAt = std::min<int64_t>(Data::Instance().FreeAt(m_look.Activity), UINT32_MAX);
  m_buttons->Show({.Item = static_cast<uint32_t>(m_shownCfg->CostItemID),
                   .One = static_cast<int32_t>(Param(Data::kOne)),
                   .Many = static_cast<int32_t>(Param(Data::kMany)),
                   .OneText = G::R(kOnce),
                   .ManyText = G::R(kOften, Param(Data::kMany)),
                   .DiamondsEach = Param(Data::kDiamondsEach),
                   .SkipTag = m_look.SkipTag,
                   .Activity = m_look.Activity,
                   .HasFree = true,
                   .FreeAt = static_cast<uint32_t>(freeAt)});
}
void WheelPage::ShowBoxes(const net::CSNotifyNewXianJunActCfg& cfg, uint32_t turns) {
  std::vector<BoxBar::Box> boxes;
  for (const auto& box : Entries(cfg.CumuBootyCfgList, cfg.CumuBootyCfgCnt)) {
    const bool isTaken = Data::Instance().IsGotReward(m_look.Activity, box->CumuCnt);
    boxes.push_back({.Needed = static_cast<int32_t>(box->CumuCnt),
                     .Is = BoxBar::StateOf(turns >= box->CumuCnt, isTaken),
                     .Rewards = box->BootyList,
                     .Shows = BoxBar::Box::OnlyReward});
  }
  m_boxes->Show(static_cast<int32_t>(turns), std::move(boxes));
}

// --- a turn

bool WheelPage::MayTurn() {
  constexpr int32_t kRuns = 21001260;
  if (m_result) ShowTip(kRuns);
  return !m_result && !TellIfClosed(m_look.Activity, IsTold());
}
void WheelPage::Turn(int32_t turns) {
  CelebrationTurnTableNetMgr::Instance().HandleXianJunActTurnReq(m_look.Activity, static_cast<uint32_t>(turns));
}

// The light stops on the first of the cells that were hit.
void WheelPage::OnResult(const Ref<net::CSNewXianJunActTurnRes>& reply) {
  constexpr int32_t kStepSound = 266;
  if (static_cast<ResDef::ActivityType>(reply->ActType) != m_look.Activity) return;
  if (m_result) ShowWon();  // shows the prizes of the turn before
  m_result = reply;
  if (SkipsRuns()) return ShowWon();
  const auto cells = static_cast<int32_t>(
      m_shownCfg ? std::min<size_t>(m_cells->Cells().size(), m_shownCfg->XianJunActCfgCnt) : 0);
  m_stop = cells;
  for (uint32_t hit : Entries(reply->HitCellList->HitCellID, reply->HitCellList->HitCellCnt)) {
    if (hit >= 1) m_stop = static_cast<int32_t>(std::min(hit - 1, static_cast<uint32_t>(m_stop)));
  }
  if (m_stop == cells) m_stop = -1;  // a prize that isn't on the wheel
  m_cells->StepSound = kStepSound;
  m_cells->Run(RandomLaps(cells, m_stop == -1 ? cells - 1 : m_stop),
               Delegate<void()>::Of<&WheelPage::OnStop>(this));
}
void WheelPage::OnStop() {
  constexpr int32_t kSound = 267;
  constexpr float kSeen = 1.08f;
  if (!m_result) return;  // the run was cut short
  UIButton::PlaySound(kSound);
  if (m_stop == -1) return ShowWon();
  const auto& cells = m_cells->Cells();
  const auto stop = static_cast<size_t>(m_stop);
  const bool isBig = stop < m_shownCfg->XianJunActCfgCnt && m_shownCfg->XianJunActCfgList[stop]->CellType == 1;
  for (const auto& cell : cells) cell->SetDark(m_stop == 0);
  Replay(m_won[stop].First, isBig ? m_look.Big[0] : m_look.Other, cells[stop]->m_go);
  if (isBig) {
    if (m_won[stop].First) m_won[stop].First->GetNode()->SetIndex(0);  // the light shines behind the prize
    Replay(m_won[stop].Second, m_look.Big[1], cells[stop]->m_go);
  }
  m_endTimer = After("FestivalWheelEndTurn", kSeen, [] { GameEvent::Get<ICelebrationUI>().DrawEnd(); });
}
void WheelPage::OnFlickerEnd() {
  if (m_result) ShowWon();
}
bool WheelPage::IsCanCloseUI() {
  if (!m_result) return true;
  ShowWon();
  return false;
}
void WheelPage::ShowWon() {
  EndTimer(m_endTimer);
  const auto result = std::exchange(m_result, nullptr);
  m_cells->Finish();
  m_cells->CalmDown();
  if (!m_go->Active()) OnHidden();
  ShowPrizes({.Awards = result->BootyAwardList, .Look = ActivityRewardType::CelebrationTurnTable});
}

// ---

void WheelPage::OnToggleSkipAnimChange(bool isOn) { SaveSetting(SystemSaveData::skipCelebrationTurntable, isOn); }
void WheelPage::OnClickRuleBtn() {
  if (!m_shownCfg) return;
  List<Odds> odds;
  for (const auto& cell : Entries(m_shownCfg->XianJunActCfgList, m_shownCfg->XianJunActCfgCnt)) {
    odds.push_back({cell->BootyList, cell->ShowRate});
  }
  ShowRules(m_look.Rules, OddsTab(odds));
}
void WheelPage::OnClickOddsBtn() {
  const auto big = Data::Instance().BigReward(m_look.Activity);
  UISys::Mgr().ShowNoTweenWindow<ActRewardDisPlayUI>([&](auto window) {
    window->InitUI(big && big->BootyList->AwardItemCnt > 0 ? big->BootyList->AwardItem[0] : nullptr,
                   Data::Instance().GetAwardItems(m_look.Activity));
  });
}
