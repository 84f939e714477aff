/*
 * Shows the wheel and plays turns that the server has already decided. A press goes through
 * MayTurn and ActTurn to the net manager, and the reply comes back as the TurnTable event. From
 * then on m_result holds it, and each hit passes through RunToNextHit, Flicker, a timer, and
 * OnFlickerEnd, which starts the next. However the run ends, ShowGetRewardUI empties m_result and
 * shows the prizes once. Apart from this, UpdatePage redraws texts, boxes and buttons from the
 * stored data.
 */
#include <algorithm>

#include "client/audio/audio_sys.h"
#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "engine/motion/tween.h"
#include "engine/ui/scroll_view.h"
#include "features/events/square_wheel/pages.h"
#include "features/events/square_wheel/square_turn_table_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/ISquareTurnTable.h"
#include "game/net/entries.h"
#include "game/save/save_records.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "proto/square_turntable.h"
#include "ui/button/ui_button.h"
#include "ui/effect/replay.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/ranking/winners.h"
#include "ui/reward/show_prizes.h"
#include "ui/tabs/time_left.h"

namespace {
using Data = SquareTurnTableDataMgr;
}  // namespace

void SquareTurnTablePage::BindMemberProperty() {
  m_cells = CreateWidget<SpinCells>(m_goCircle);
  m_buttons = CreateWidget<SpinButtons>(m_itemButtons);
  m_buttons->MaySpin = Delegate<bool()>::Of<&SquareTurnTablePage::MayTurn>(this);
  m_buttons->OnSpin = Delegate<void(int32_t)>::Of<&SquareTurnTablePage::ActTurn>(this);
  m_boxes = CreateWidget<BoxStrip>(m_itemAccum);
  // The place is an index into the configured boxes, which works because RefreshProgress shows
  // them all in that same order. The server is asked by the number of turns, not by the place.
  m_boxes->OnClaim = Delegate<void(int32_t)>::Fn(this, [](int32_t place) {
    const auto& box = Wheel().CfgData->CumuBootyCfgList[static_cast<size_t>(place)];
    SquareTurnTableNetMgr::Instance().HandleXianJunAcBoxAwardReq(box->CumuCnt);
  });
  CreateWidget<WinnerLine>(m_itemWinner)->Follow(kSquareWheel, WinnerWords::NameAndPrize);
  m_skipAnim = SavedSetting(SystemSaveData::SquareTurnTableSkipAnim) > 0;
  m_goSelectGou->SetActive(m_skipAnim);
}
void SquareTurnTablePage::RegisterEvent() {
  AddUIEvent<&SquareTurnTablePage::UpdatePage>(ISquareTurnTable_Event::UpdateData);
  AddUIEvent<&SquareTurnTablePage::TurnTable>(ISquareTurnTable_Event::TurnTable);
  AddUIEvent<&SquareTurnTablePage::OnFlickerEnd>(ISquareTurnTable_Event::DrawEnd);
  // The buttons depend on how many tickets the player has, so a change in the bag redraws them,
  // but not the rest of the page.
  AddUIEvent<&SquareTurnTablePage::RefreshButtons>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void SquareTurnTablePage::OnCreate() {
  constexpr int32_t kTimeLeft = 21001264;
  ShowTimeLeft(m_textRemainTime, kSquareWheel, kTimeLeft, texts::kActivityIsOver,
               FormatTimeType::DayHourMinSecType);
  UpdatePage();
}
// Shows what the player has won, even if he doesn't wait for the light.
void SquareTurnTablePage::OnDestroy() {
  if (m_result) ShowGetRewardUI();
  // 0 means that the sound was never started, as when the page goes before its timer has fired.
  for (uint32_t sound : {m_audio1, m_audio2}) {
    if (sound != 0) AudioSys::GameMgr().StopAudioClip(sound);
  }
}
// Takes the effects away: they would burst again when the player comes back.
void SquareTurnTablePage::OnHidden() {
  // The list has a place for each cell, but only cells that were hit have an effect.
  for (const auto& effect : m_won) {
    if (effect) effect->SetActive(false);
  }
}

// The sound of the sea goes on as long as the page is there; each time that it is shown, the sea opens anew.
void SquareTurnTablePage::OnPageShowed(int32_t, int32_t) {
  constexpr int32_t kSea = 280, kOpens = 281;
  constexpr float kDelay = 0.5f;
  if (m_audio1 == 0) m_audio1 = AudioSys::GameMgr().PlayAudioEffect(kSea);
  // Ends a timer still waiting from the last time, so that quick changes between the tabs give one
  // sound and not several.
  EndTimer(m_playAudioTimer);
  m_playAudioTimer = After("OnPlayAudioTimer", kDelay, [this] {
    if (m_audio2 != 0) AudioSys::GameMgr().StopAudioClip(m_audio2);
    m_audio2 = AudioSys::GameMgr().PlayAudioEffect(kOpens);
  });
}

void SquareTurnTablePage::InitRewardList() {
  m_textTitle->SetText(Wheel().CfgData->XianJunOpenCfgEntry->OpenName);
  std::vector<SpinPrize> prizes;
  for (const auto& cell : Entries(Wheel().CfgData->XianJunActCfgList, Wheel().CfgData->XianJunActCfgCnt)) {
    // A cell without a prize still takes its place on the board. The server names hits by the
    // number of the cell, so leaving one out would shift all that follow.
    const bool hasPrize = cell->BootyList->AwardItemCnt > 0;
    prizes.push_back({.Reward = hasPrize ? cell->BootyList->AwardItem[0] : nullptr,
                      .IsBig = cell->CellType == 1,
                      .MovingFrame = true});
  }
  m_cells->Show(prizes);
}
void SquareTurnTablePage::UpdatePage() {
  constexpr int32_t kLuck = 20360132, kTurns = 21001177;
  if (!Wheel().CfgData || !Wheel().Data) return;
  // The exchange gives back the configuration shown before, so the board is built the first time
  // and then only when another one arrives. UpdateData also follows each turn's reply, and must
  // not rebuild the board while the light runs on it.
  if (std::exchange(m_shownCfg, Wheel().CfgData) != Wheel().CfgData) InitRewardList();
  m_textLuckValue->SetText(G::R(kLuck, Wheel().Data->XianYunValue, Wheel().GetActParamByFuncID(Data::kMostLuck)));
  m_textDrawCnt->SetText(G::R(kTurns, Wheel().Data->TotalTurnCnt));
  RefreshProgress();
  RefreshButtons();
}

void SquareTurnTablePage::RefreshButtons() {
  constexpr int32_t kOnce = 21106002, kOften = 21106003;
  // A change in the bag calls this directly, perhaps before the server has told anything, so the
  // check in UpdatePage isn't enough. FreeAt below needs Data.
  if (!Wheel().CfgData || !Wheel().Data) return;
  const auto param = [](Data::Param id) { return Wheel().GetActParamByFuncID(id); };
  m_buttons->Show({.Item = static_cast<uint32_t>(Wheel().CfgData->CostItemID),
                   .One = static_cast<int32_t>(param(Data::kOne)),
                   .Many = static_cast<int32_t>(param(Data::kMany)),
                   .OneText = G::R(kOnce),
                   .ManyText = G::R(kOften, param(Data::kMany)),
                   .DiamondsEach = param(Data::kDiamondsEach),
                   .SkipTag = "SquareTurnTablePage",
                   .Activity = kSquareWheel,
                   .HasFree = true,
                   .FreeAt = Wheel().FreeAt()});
}

void SquareTurnTablePage::RefreshProgress() {
  const auto boxes = Entries(Wheel().CfgData->CumuBootyCfgList, Wheel().CfgData->CumuBootyCfgCnt);
  const uint32_t turns = Wheel().Data->TotalTurnCnt;
  std::vector<BoxBar::Box> shown;
  for (const auto& box : boxes) {
    // Reached and taken are separate: with 10 turns a box for 10 is reached, but stays open to
    // claim until the server lists it as taken.
    const bool isReached = turns >= box->CumuCnt, isTaken = Wheel().IsGotReward(box->CumuCnt);
    shown.push_back({.Needed = static_cast<int32_t>(box->CumuCnt),
                     .Is = BoxBar::StateOf(isReached, isTaken),
                     .Rewards = box->BootyList,
                     .Shows = BoxBar::Box::OnlyReward});
  }
  m_boxes->Show(static_cast<int32_t>(turns), std::move(shown));
}

// --- a turn

bool SquareTurnTablePage::MayTurn() {
  constexpr int32_t kRuns = 21001260;
  // A result is held only while its run is shown, so it also serves as the sign that the wheel is
  // busy.
  if (m_result) ShowTip(kRuns);
  return !m_result;
}
void SquareTurnTablePage::ActTurn(int32_t turns) {
  SquareTurnTableNetMgr::Instance().HandleXianJunActTurnReq(static_cast<uint32_t>(turns));
}

// The light runs anew for each hit; the prizes are shown after the last one.
void SquareTurnTablePage::TurnTable(const Ref<net::CSXianJunActTurnRes>& reply) {
  constexpr int32_t kStepSound = 266;
  // Another reply came while the last one is still playing. This shows the earlier prizes first,
  // which would be lost when m_result is overwritten; the answer itself doesn't matter here.
  if (m_result) IsCanCloseUI();
  m_result = reply;
  m_shownHits = 0;
  m_cells->StepSound = kStepSound;
  m_skipAnim ? ShowGetRewardUI() : RunToNextHit();
}
void SquareTurnTablePage::RunToNextHit() {
  const net::CSXianJunActHitCellList& hits = *m_result->HitCellList;
  const auto cells = static_cast<uint32_t>(m_cells->Cells().size());
  // The count moves on for skipped hits too, so m_shownHits - 1 is always the hit that the light
  // now runs to, and Flicker relies on it. With hits 0 and 5 on twelve cells, 0 is skipped, the
  // light runs to index 4, and the count is 2.
  while (m_shownHits < hits.HitCellCnt) {
    const uint32_t hit = hits.HitCellID[m_shownHits++];
    if (hit < 1 || hit > cells) continue;  // a prize that isn't on the board
    m_cells->Run(EvenLaps(static_cast<int32_t>(cells), static_cast<int32_t>(hit) - 1),
                 Delegate<void()>::Of<&SquareTurnTablePage::Flicker>(this));
    return;
  }
  ShowGetRewardUI();
}
void SquareTurnTablePage::Flicker() {
  constexpr int32_t kSound = 267;
  constexpr uint32_t kBig = 425, kOther = 426;
  constexpr float kSeen = 0.8f, kBeat = 0.2f;
  m_cells->CalmDown();
  if (!m_result) return;  // it was cut short
  // The server counts cells from 1. RunToNextHit has let through only numbers on the board, so
  // this can't fall below 0.
  const size_t cell = m_result->HitCellList->HitCellID[m_shownHits - 1] - 1;
  UIButton::PlaySound(kSound);
  // Gives each cell a place for its effect, and keeps those from earlier hits so that they can be
  // played again.
  m_won.resize(m_cells->Cells().size());
  const bool isBig = Wheel().CfgData->XianJunActCfgList[cell]->CellType == 1;
  const SpinCell& hit = *m_cells->Cells()[cell];
  Replay(m_won[cell], isBig ? kBig : kOther, hit.m_tfWon);
  const float size = isBig ? 1.3f : 1.15f;
  Tween::Scale(hit.m_reward->m_go.Get(), {size, size, 1}, kBeat).Curve(Ease::OutQuad).PingPong(2).Start();
  // Goes on through the DrawEnd event, to which OnFlickerEnd listens. The timer is kept so that
  // ShowGetRewardUI can stop it when the run is cut short.
  m_endTurnTimer = After("SquareEndTurn", kSeen, [] { GameEvent::Get<ISquareTurnTable>().DrawEnd(); });
}
void SquareTurnTablePage::OnFlickerEnd() {
  if (m_result) RunToNextHit();
}
bool SquareTurnTablePage::IsCanCloseUI() {
  // More than a question: during a run it ends the run and shows the prizes. That empties
  // m_result, so asking again gives true.
  if (!m_result) return true;
  ShowGetRewardUI();
  return false;
}
void SquareTurnTablePage::ShowGetRewardUI() {
  EndTimer(m_endTurnTimer);
  // Takes the result out before Finish, so that a Flicker called for a run cut short finds none,
  // and starts neither an effect nor another timer. Callers must make sure that there is a result,
  // since its prizes are read below.
  const auto result = std::exchange(m_result, nullptr);
  m_cells->Finish();
  // The run goes on while the shop is in front. Effects started in that time came after OnHidden
  // had been called, so they are put away here.
  if (!m_go->Active()) OnHidden();
  ShowPrizes({.Awards = result->BootyAwardList, .Look = ActivityRewardType::SquareTurnTable});
}

// ---

void SquareTurnTablePage::OnClickSelectBtn() {
  // Counts from the next reply on; a run that has begun still plays to its end.
  m_skipAnim = !m_skipAnim;
  m_goSelectGou->SetActive(m_skipAnim);
  SaveSetting(SystemSaveData::SquareTurnTableSkipAnim, m_skipAnim);
}
void SquareTurnTablePage::OnClickDescBtn() {
  constexpr int32_t kText = 20752001;
  if (!Wheel().CfgData) return;
  // Lists the cells in the order of the configuration, each with all its prizes and the rate given
  // for display, even when the player's own data hasn't come.
  List<Odds> odds;
  for (const auto& cell : Entries(Wheel().CfgData->XianJunActCfgList, Wheel().CfgData->XianJunActCfgCnt)) {
    odds.push_back({cell->BootyList, cell->ShowRate});
  }
  ShowRules(kText, OddsTab(odds));
}
