// The farmer on his farm: the player at home, a friend on his own. He walks about; at home he runs to the lands
// and does what the player has asked for.
#pragma once

#include <string>

#include "features/farm/figures/farm_figures_ui.h"
#include "game/farm/farm_work.h"
#include "ui/farm/farm_walker.h"

namespace ResDef {
struct HomeDecorationConfig;
}

struct HomeRoleNPCWidget : Bound<HomeRoleNPCWidget, HomeRoleNPCWidgetView, FarmWalker> {
  void RegisterEvent() override;
  void OnVisible() override;
  void OnHidden() override { Rest(); }
  void OnDestroy() override { Rest(); }
  void OnUpdate() override;

  void InitWidget(uint64_t friendID);  // 0: the player
  void Dress();                        // called when the farmer may have other clothes

 private:
  using Kind = HomeFarmRoleNPCAnimType;
  void WalkAbout();
  void Rest();

  void OnWork(Kind kind, int32_t land, Vec3 place);
  void Work();
  void EndWork();
  void OnGround(Vec3 place);
  void GoOnAfter(const char* timer, ResDef::HomeConstantType rest);
  void OnSexChange();
  void OnLook(Ptr<const ResDef::HomeDecorationConfig> look);
  void OnLookReset();

  uint64_t m_friendID = 0;
  Kind m_work{};
  std::string m_figure;         // the figure by the farmer's clothes, or by the look of his farm
  bool m_hasTriedLook = false;  // since the farmer has dressed
  int32_t m_land = 0;
  Handle<GameTimer> m_workTimer, m_restTimer;  // two, as he may harvest all lands while he rests
};
