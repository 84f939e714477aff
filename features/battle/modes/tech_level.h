// What a player's hybrids have grown together to gives him bonuses against others: a button tells how far he is,
// and shows them.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"

namespace BattleCore {
class BattlePlayer;
}

// The button is hidden without a player, or without such a level.
void ShowTechLevel(const BattleCore::BattlePlayer* player, Handle<Button> button, Handle<Text> text);
void ShowTechDetail(const BattleCore::BattlePlayer* player);
