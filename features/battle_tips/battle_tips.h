// What players read about who fights: they tap a thing that waits on the merge board, a plant of the field, the
// hero or a pet. One window shows all of them: BattlePlantTipUI.
#pragma once

#include "base/object.h"
#include "base/ref.h"

class GameActor;
class Node;
class UIWindowBase;
namespace BattleCore {
class BattleItemData;
}

void ShowBattleTip(const Ref<BattleCore::BattleItemData>& item);
void ShowBattleTip(GameActor& actor);

// How plants are drawn there, as widgets of `owner` below `place`. Plain icons, until the cards of draws take their
// place.
struct BattleTipCards {
  static void (*Plant)(UIWindowBase& owner, Handle<Node> place, int32_t plantId, int32_t mergeLv);
};
