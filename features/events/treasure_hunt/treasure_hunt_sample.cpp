#include "features/events/treasure_hunt/catacombs_treasure_data_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kHunt = 167;
bool Open(const char* window, std::vector<int32_t> numbers) {
  return static_cast<bool>(OpenWindow(window, numbers));
}
// Each page asks a player to choose his prizes, if he hasn't yet.
bool OpenPage(SamplePlayer& player, int32_t page) {
  return player.TakeTurn(5, kHunt) && Open("CatacombsMainUI", {page}) && player.TapBeside("TreasureSelectPopUI");
}
// The player has chosen his prizes and broken some bricks.
bool OpenAtWork(SamplePlayer& player) {
  const auto& hunt = Hunt();
  auto& server = CatacombsTreasureNetMgr::Instance();
  if (!player.TakeTurn(5, kHunt)) return false;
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
       return OpenPage(player, 4);
     }},
    {"CatacombsMainUI/gifts", [](SamplePlayer& player) { return OpenPage(player, 3); }},
    {"TreasureSelectPopUI",
     [](SamplePlayer& player) { return player.TakeTurn(5, kHunt) && Open("TreasureSelectPopUI", {}); }},
};
