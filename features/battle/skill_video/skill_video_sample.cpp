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
  kIsOne ? windows.ShowCommonSkillVideoUI("horde", MakeRef<Boxed<List<int32_t>>>(List<int32_t>{10401}))
         : windows.ShowPlantSkillVideoUI(CurPlayer()->PlantDataMgr->GetPlantData(kSunflower));
  return player.Until([] { return Walker::IsOpen("SkillVideoPlayUI"); });
}

bool ShowDetail(SamplePlayer&) {
  auto* detail = OpenWindowWith<ShowsSkill>("FashionSkillDetailUI");
  if (detail)
    detail->ShowSkill({SkillConfigMgr::Instance().GetBuildConfig(10102), 50, true, true, kSunflower, ""});
  return detail;
}

const WindowSample kSamples[] = {{"FashionSkillDetailUI", &ShowDetail},
                                 {"SkillVideoPlayUI", &ShowVideo<false>},
                                 {"SkillVideoPlayUI/one", &ShowVideo<true>}};
}  // namespace
