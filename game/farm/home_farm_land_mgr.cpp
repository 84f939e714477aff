/*
 * Keeps which land and operation the player has chosen, and follows one work from its request to
 * its rewards. The end of the figure's play and the server's reply may come in either order, and
 * the outcome is shown at the later of the two. A work that ends first waits in a second slot, so
 * that the next can begin meanwhile; numbers lead each reply to its own work.
 */
#include "game/farm/home_farm_land_mgr.h"

#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/text/tips.h"
#include "proto/result.h"

namespace {
using Kind = HomeFarmRoleNPCAnimType;

bool IsHarvest(Kind kind) { return kind == Kind::Collect || kind == Kind::OneKeyCollect; }
bool IsHelp(Kind kind) { return kind == Kind::Assist || kind == Kind::OneKeyAssist; }

// Rewards go before the tip: help that brought something shows its rewards, help without any shows
// the tip. An emptied work has type None and shows nothing.
void ShowOutcome(const FarmWork& work) {
  if (work.Type == Kind::None) return;
  if (work.Rewards) return ShowFarmRewards(work.Rewards, IsHarvest(work.Type));
  if (IsHelp(work.Type)) ShowDone(21130010);
}
}  // namespace

void HomeFarmLandMgr::ChangeLandOperState(State state, Land land) {
  // All lands together have another panel for manure than one of them: that which is open closes first.
  const bool isOpen = state == State::Manure && m_operState == state, isForAll = !m_curSelectLandCfg;
  // SetOperState ignores an unchanged state, so without this step the old panel would stay. Manure
  // for one land, then for all (null): it closes and opens anew. From one land to another it stays
  // open, and the selection event tells of the change.
  if (isOpen && isForAll != !land) SetOperState(State::None);
  // The selection comes first, because SetOperState hands it to the window it opens.
  SetSelectedLandCfg(land);
  SetOperState(state);
}
void HomeFarmLandMgr::SetSelectedLandCfg(Land land) {
  if (land == m_curSelectLandCfg) return;
  m_curSelectLandCfg = land;
  GameEvent::Get<IHomeUI>().OnSelectedLandIDChange(land);
}
void HomeFarmLandMgr::SetOperState(State state) {
  if (state == m_operState) return;
  // The new state is stored before any event, so listeners that ask OperState() already see it.
  const State old = std::exchange(m_operState, state);
  switch (state) {
    case State::None:
      if (old == State::Plant || old == State::LevelUp) GameEvent::Get<IHomeUI>().CloseHomeFarmPlantUI();
      if (old == State::Manure) GameEvent::Get<IHomeUI>().CloseHomeFarmManureUI();
      break;
    case State::Plant:
    case State::LevelUp: GameEvent::Get<IHomeUI>().ShowHomeFarmPlantUI(m_curSelectLandCfg, state); break;
    case State::Manure: GameEvent::Get<IHomeUI>().ShowHomeFarmManureUI(m_curSelectLandCfg); break;
    case State::Assist: break;
  }
  GameEvent::Get<IHomeUI>().OnHomeFarmLandOperStateChange(old, state);
}

// --- Work

int32_t HomeFarmLandMgr::BeginWork(FarmWork work) {
  m_work = std::move(work);
  m_isAnswered = false;
  // Counts before returning, so the first work gets 1.
  return ++m_workNumber;
}
void HomeFarmLandMgr::EndWork() {
  // The slot is emptied first: taps are accepted again before anything is shown, and a second call
  // finds None and returns.
  FarmWork ended = std::exchange(m_work, {});
  if (ended.Type == Kind::None) return;
  if (m_isAnswered) return ShowOutcome(ended);
  m_ended = std::move(ended);
  m_endedNumber = m_workNumber;
}
void HomeFarmLandMgr::ForgetWork() { m_work = m_ended = {}; }
void HomeFarmLandMgr::ForgetWork(int32_t number) {
  // After EndWork both numbers can be the same, so both slots are checked.
  if (number == m_workNumber) m_work = {};
  if (number == m_endedNumber) m_ended = {};
}
void HomeFarmLandMgr::OnWorkAnswer(int32_t number, const Ref<net::CSBootyAwardList>& rewards) {
  // The waiting work is looked at first, since m_work is already empty when the numbers are equal.
  // If work 1 waits and work 2 is running, reply 1 goes to m_ended and reply 2 to m_work.
  const bool hasEnded = number == m_endedNumber;
  if (!hasEnded && number != m_workNumber) return;
  FarmWork& work = hasEnded ? m_ended : m_work;
  // An empty reply leaves the rewards the work already has, and still counts as its answer.
  if (rewards && rewards->AwardItemCnt > 0) work.Rewards = rewards;
  if (hasEnded) return ShowOutcome(std::exchange(m_ended, {}));
  m_isAnswered = true;
}

// --- What it brings

void ShowFarmRewards(const Ref<net::CSBootyAwardList>& rewards, bool isHarvest) {
  if (rewards && rewards->AwardItemCnt > 0) GameEvent::Get<IHomeUI>().ShowFarmRewards(rewards, isHarvest);
}
void TellOfFarmGrowth() {
  const HomeDataMgr& farm = HomeData();
  // Before the player's first notice there is no growth to tell of; after it, a change of either
  // value is enough.
  if (farm.IsPlayerDataInited() && (farm.LevelChange || farm.ExpChange)) {
    GameEvent::Get<IHomeUI>().OnFarmLevelOrExpChange(farm.LevelChange, farm.ExpChange);
  }
}
