// The player on somebody else's farm. He helps friends; from strangers he steals in a thief's clothes, until their
// dog finds him. He waits at the edge, and leaves footprints where he walks.
#pragma once

#include "features/farm/figures/farm_figures_ui.h"
#include "game/farm/farm_work.h"
#include "ui/farm/farm_walker.h"

enum class HomeEnterPlayerFarmType : int32_t { None, Assist, Steal };

struct HomeRoleNPCVisitWidget : Bound<HomeRoleNPCVisitWidget, HomeRoleNPCVisitWidgetView, FarmWalker> {
  using FootPrint = Delegate<void(Vec3 place)>;  // hears the place of each print in the world

  void RegisterEvent() override;
  void OnHidden() override { Rest(); }
  void OnDestroy() override { Rest(); }
  void OnUpdate() override;

  void InitWidget(uint64_t roleID, HomeEnterPlayerFarmType enterType, FootPrint onStep);

 private:
  using Kind = HomeFarmRoleNPCAnimType;
  bool IsThief() const { return m_enterType == HomeEnterPlayerFarmType::Steal; }
  void Dress();
  void GoToStart();
  void Rest();

  void OnWork(Kind kind, int32_t land, Vec3 place);
  void Arrive();
  void EndWork();
  void WalkBack();

  void Steal();
  void Hop();
  void OnFound();
  void OnFight();
  void OnStealEnd();
  void LeavePrints();

  uint64_t m_roleID = 0;
  HomeEnterPlayerFarmType m_enterType{};
  Kind m_work{};
  Handle<GameTimer> m_timer;     // of the work, then of the rest after it
  Handle<GameTimer> m_hopTimer;  // runs while he steals
  Vec3 m_land;                   // the land on which he works
  int32_t m_spot = 0;
  FootPrint m_onStep;
  Vec3 m_lastStep;
  bool m_isRightFoot = true;
};

// Prints that fade away.
struct FootPrints : Bound<FootPrints, FootPrintsView, UIWindowWidget> {
  void Show(Vec3 place);
  void Clear();

 private:
  std::vector<Handle<Node>> m_prints;
};
