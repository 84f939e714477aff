/*
 * Brings a sample player into a battle or its main window, shows one tip there and reports whether
 * the tip's window is open. The table at the end gives each of these steps its name.
 */
#include "battle/board/battle_merge_mgr.h"
#include "battle/player/battle_player.h"
#include "client/actor/actor_manager.h"
#include "client/battle/core/battle_core_sys.h"
#include "features/battle/main/battle_walk.h"
#include "features/battle/tips/battle_tips.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"

using BattleCore::ActorEntityType;

template <ActorEntityType kType>
static bool Tap(SamplePlayer& player) {
  FightBattle(player, 6);
  for (GameActor* actor : ActorManager::Instance().GetAllActorByType(kType)) {
    // Actors of the other side are of the same kinds, so they are passed over. The first own one
    // ends the loop; without one the sample fails.
    if (!actor->IsSelf()) continue;
    ShowBattleTip(*actor);
    player.Wait(0.5f);
    return Walker::IsOpen("BattlePlantTipUI");
  }
  return false;
}

static bool TapItem(SamplePlayer& player) {
  if (!BeginBattle(player)) return false;
  for (const auto& item : ShownBattle().GetCurBattlePlayer()->m_mergeMgr->AllAwitingItemDatas()) {
    if (!item->IsPlant()) continue;  // some items are pieces that open cells
    ShowBattleTip(item);
    return Walker::IsOpen("BattlePlantTipUI");
  }
  return false;
}

static bool Tell(SamplePlayer& player) {
  if (!player.Open("BattleMainUI")) return false;
  GameEvent::Get<IBattleUI>().ShowBattleTipsUI(0, 10, "对手正在重新连接……");
  return Walker::IsOpen("BattleTipsUI");
}

// What follows the slash tells apart the samples of one window.
static const WindowSample kSamples[] = {{"BattlePlantTipUI", &Tap<ActorEntityType::ePlant>},
                                        {"BattlePlantTipUI/hero", &Tap<ActorEntityType::eGamePlayer>},
                                        {"BattlePlantTipUI/item", &TapItem},
                                        {"BattleTipsUI", &Tell}};
