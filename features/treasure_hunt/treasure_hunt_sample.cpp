#include "config/rows/activity.h"
#include "features/treasure_hunt/catacombs_treasure_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

namespace {
constexpr auto kRanking = ResDef::ActivityType::ACTIVITY_TYPE_GROTTO_RANK_ACT;
bool Open(const char* window, std::vector<int32_t> numbers) {
  return static_cast<bool>(OpenWindow(window, numbers));
}
// Each page asks a player who hasn't chosen his prizes yet.
bool OpenPage(SamplePlayer& player, int32_t page) {
  return Open("CatacombsMainUI", {page}) && player.TapBeside("TreasureSelectPopUI");
}
// With his prizes chosen and some bricks broken.
bool OpenAtWork(SamplePlayer& player) {
  const auto& hunt = CatacombsTreasureDataMgr::Instance();
  auto& server = CatacombsTreasureNetMgr::Instance();
  QexUtil::ExcuteGM("additem 3822 20");
  server.GrottoActSelectPoolReq(CatacombsTreasureDataMgr::Pool::Floor, 1);
  server.GrottoActSelectPoolReq(CatacombsTreasureDataMgr::Pool::Final, 2);
  for (uint32_t brick : {2, 7, 8, 13}) server.GrottoActLotteryReq(brick);
  return player.Until([&] { return hunt.GetMapDataList().Count() == 4; }) && OpenPage(player, 1);
}
}  // namespace

static const WindowSample kSamples[] = {
    {"CatacombsMainUI", &OpenAtWork},
    {"CatacombsMainUI/tasks", [](SamplePlayer& player) { return OpenPage(player, 2); }},
    {"CatacombsMainUI/ranking",
     [](SamplePlayer& player) {
       QexUtil::ExcuteGM("closeact 187");  // the charge rewards have taken its place
       QexUtil::ExcuteGM("openact 179 7");
       return player.Until([] { return ActivityDataMgr::Instance().IsActivtyOpen(kRanking); }) &&
              OpenPage(player, 4);
     }},
    {"CatacombsMainUI/gifts", [](SamplePlayer& player) { return OpenPage(player, 3); }},
    {"TreasureSelectPopUI", [](SamplePlayer&) { return Open("TreasureSelectPopUI", {}); }},
};
