// What comes next, and from where: signs over the places where monsters will come out, and the banner of a boss.
#pragma once

#include "features/battle_main/battle_main_ui.h"
#include "ui/window/ui_window_widget.h"

class GameActor;
namespace BattleCore {
class BattleLevelLogic;
struct LevelWaveConfig;
}  // namespace BattleCore

// The waves of a level as players count them: several rows of the table may be one of them.
struct WaveProgress {
  int32_t begun = 0, all = 0;
  float way = 0;  // from the first monster to the last one, 0 to 1
  bool hasBoss = false;
};
WaveProgress ProgressOf(const BattleCore::BattleLevelLogic& level);

struct BattleWaveArrow : Bound<BattleWaveArrow, BattleWaveArrowView, UIWindowWidget> {
  // Over the head of the row's path; null: nothing comes there soon.
  void ShowWave(const BattleCore::LevelWaveConfig* row);

 private:
  const BattleCore::LevelWaveConfig* m_row = nullptr;
};

struct BossComingWidget : Bound<BossComingWidget, BossComingWidgetView, UIWindowWidget> {
  void OnDestroy() override;
  void Announce(const GameActor& boss);
};

// One sign for each path of the level.
class WaveArrows {
 public:
  void Update(UIWindowBase& window, Item<BattleWaveArrowView> sample, const BattleCore::BattleLevelLogic& level);

 private:
  struct Arrow {
    uint32_t path;
    Handle<BattleWaveArrow> widget;
  };
  std::vector<Arrow> m_arrows;
};
