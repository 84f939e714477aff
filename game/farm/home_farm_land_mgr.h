// What the player does on the lands of the farm that he sees: the chosen land, the windows for it, and the work
// that is being done.
//
//   HomeLands().ChangeLandOperState(HomeFarmLandOperState::Manure, land);  // opens the window
//
// The way of a work: HomeNetMgr begins it with its request. The lands hear of the server's news, draw those that
// don't belong to it, call PlayWork() and IHomeUI.PlayRoleNPCAnim. The figure raises OnRoleOperAnimStart and
// OnRoleOperAnimEnd; one that can't play does so at once. Then the lands call EndWork(), which shows the rewards,
// now or as soon as the reply brings them.
#pragma once

#include "core/singleton/singleton.h"
#include "game/farm/farm_work.h"

namespace ResDef {
struct FarmLandConfig;
}

class HomeFarmLandMgr : public Singleton<HomeFarmLandMgr> {
 public:
  using State = HomeFarmLandOperState;
  using Land = Ptr<const ResDef::FarmLandConfig>;  // none: no land, or all of them

  void ChangeLandOperState(State state, Land land);
  State OperState() const { return m_operState; }
  void SetOperState(State state);
  Land SelectedLandCfg() const { return m_curSelectLandCfg; }
  void SetSelectedLandCfg(Land land);

  const FarmWork& Work() const { return m_work; }
  bool IsRoleAnimPlaying() const { return m_work.IsPlaying; }
  bool IsAtWork(int32_t landId) const { return m_work.Lands.Contains(landId); }
  // The number tells the answer to this work's request from those of other works.
  int32_t BeginWork(FarmWork work);
  void PlayWork() { m_work.IsPlaying = true; }
  void EndWork();
  // Shows nothing of the work any more: a theft tells its booty itself, and a logout or a new login ends all work.
  void ForgetWork();
  void ForgetWork(int32_t number);  // only while the work of that number is the present one
  void OnWorkAnswer(int32_t number, const Ref<net::CSBootyAwardList>& rewards);

 private:
  State m_operState{};
  Land m_curSelectLandCfg;
  FarmWork m_work;
  int32_t m_workNumber = 0;
  bool m_isAnswered = false;
  FarmWork m_ended;  // work that was played, and waits for its reply
  int32_t m_endedNumber = 0;
};
inline HomeFarmLandMgr& HomeLands() { return HomeFarmLandMgr::Instance(); }

// Shows what the farm has given. When the player has seen it, TellOfFarmGrowth().
void ShowFarmRewards(const Ref<net::CSBootyAwardList>& rewards, bool isHarvest = false);
// Celebrates the farm's new level, if the last news brought one: for whoever has shown rewards.
void TellOfFarmGrowth();
