#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/core/battle_core_sys.h"
#include "features/battle/main/battle_walk.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "program/window_samples.h"
#include "ui/plant_item/skill_item.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kSunflower = 101;

template <bool kIsOne>
bool ShowVideo(SamplePlayer& player) {
  const ICommUI& windows = GameEvent::Get<ICommUI>();
  kIsOne ? windows.ShowCommonSkillVideoUI("tomatoes", MakeRef<Boxed<List<int32_t>>>(List<int32_t>{10401}))
         : windows.ShowPlantSkillVideoUI(CurPlayer()->PlantDataMgr->GetPlantData(kSunflower));
  return player.Until([] { return Walker::IsOpen("SkillVideoPlayUI"); });
}

bool ShowDetail(SamplePlayer&) {
  auto* detail = OpenWindowWith<ShowsSkill>("FashionSkillDetailUI");
  if (detail)
    detail->ShowSkill({SkillConfigMgr::Instance().GetBuildConfig(10102), 50, true, true, kSunflower, ""});
  return detail;
}

// What content/make/videos.sh films: plants in the upper row of the board, of three levels, so that none is
// offered to be merged.
template <int32_t... kPlants>
bool FightWith(SamplePlayer& player) {
  if (!BeginBattle(player)) return false;
  int32_t cell = 16, level = 2;
  for (int32_t plant : {kPlants...}) {
    OwnBattlePlayer()->m_plantMgr->CreatePlant({.plantID = plant, .mergeLv = level++, .gridIdx = cell++});
  }
  return true;
}

const WindowSample kSamples[] = {{"BattleMainUI/plants", &FightWith<103, 101, 102>},
                                 {"BattleMainUI/tomatoes", &FightWith<104, 104, 104>},
                                 {"BattleMainUI/mushrooms", &FightWith<105, 105, 105>},
                                 {"FashionSkillDetailUI", &ShowDetail},
                                 {"SkillVideoPlayUI", &ShowVideo<false>},
                                 {"SkillVideoPlayUI/one", &ShowVideo<true>}};
}  // namespace
