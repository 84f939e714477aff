// What players read about plants, pets and heroes in a battle: they tap a thing that waits on the merge board, a
// plant of the field, the hero or a pet. One window shows all of them: BattlePlantTipUI.
#pragma once

#include "base/ref.h"

class GameActor;
namespace BattleCore {
class BattleItemData;
}

void ShowBattleTip(const Ref<BattleCore::BattleItemData>& item);
void ShowBattleTip(GameActor& actor);
