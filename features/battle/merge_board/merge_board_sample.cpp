#include "battle/board/battle_merge_mgr.h"
#include "battle/entity/visual_records.h"
#include "battle/perk/game_play_skill_type.h"
#include "battle/player/battle_player.h"
#include "client/battle/core/battle_core_sys.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "features/battle/main/battle_walk.h"
#include "features/battle/merge_board/merge_board.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"

namespace {

constexpr const char* kButtons =
    "BattleMainUI/m_rectContainer/m_rectMergeNode/BattleMergeUIWidget/m_rectBkg/m_rectBtnRoot/";
constexpr const char* kPool =
    "BattleMainUI/m_rectContainer/m_rectMergeNode/BattleMergeUIWidget/m_tfWishPool/BattleWishPoolWidget/"
    "m_rectContainer/";

// The player holds something that waits over the field.
bool Hold(SamplePlayer& player) {
  if (!FightBattle(player, 3)) return false;
  const auto* board = dynamic_cast<const BattleMergeUIWidget*>(BattleHud::Open()->Board());
  if (!player.Until([&] { return !board->AllAwaitItem().empty(); })) return false;
  const Vec2 from = LocalToScreen(*board->AllAwaitItem().begin()->second->m_go, {});
  const Vec2 to = from + Vec2{from.x * 0.1f, from.y * 3};
  Pointer::Take({.What = Touch::Phase::Began, .At = from});
  Pointer::Take({.What = Touch::Phase::Moved, .At = to});
  Pointer::Take({.What = Touch::Phase::Moved, .At = to + Vec2{1, 1}});
  return true;
}

bool OpenPool(SamplePlayer& player) {
  if (!FightBattle(player, 3)) return false;
  return player.Tap(std::string(kButtons) + "m_btnSlot");
}

// Its tip, and the button that merges it.
const WindowSample kTap("BattleMainUI/tap", [](SamplePlayer& player) {
  if (!FightBattle(player, 3)) return false;
  player.Wait(1);
  const auto* board = dynamic_cast<const BattleMergeUIWidget*>(BattleHud::Open()->Board());
  Pointer::Tap(LocalToScreen(*board->AllAwaitItem().begin()->second->m_go, {}));
  player.Wait(0.5f);
  return true;
});
const WindowSample kDrag("BattleMainUI/drag", Hold);
const WindowSample kWishPool("BattleMainUI/wish_pool", OpenPool);
const WindowSample kWish("BattleMainUI/wish", [](SamplePlayer& player) {
  if (!OpenPool(player) || !player.Tap(std::string(kPool) + "Click/m_btnWish")) return false;
  player.Wait(3.1f);
  return true;
});
const WindowSample kWishRuns("BattleMainUI/wish_runs", [](SamplePlayer& player) {
  if (!OpenPool(player) || !player.Tap(std::string(kPool) + "Click/m_btnWish")) return false;
  player.Wait(0.3f);
  return true;
});
// What has just happened stands beside the button that begins the fight.
const WindowSample kNews("BattleMainUI/news", [](SamplePlayer& player) {
  if (!BeginBattle(player)) return false;
  player.Wait(3);  // until the names of the stage and of its boss are gone
  constexpr int32_t kTasks = 3;
  for (int32_t task = 1; task <= kTasks; ++task) {
    const BattleCore::GPSkillCommReportParam done{
        .GPSKillFuncType = BattleCore::GamePlaySkillFuncType::GPSF_RandomGenRewardTask, .iParam1 = task};
    GameEvent::Get<IBattleUI>().OnGPSKillCommReport(&done);
  }
  return true;
});

}  // namespace
