#include "features/battle_tips/battle_tips.h"

void ShowBattleTip(const Ref<BattleCore::BattleItemData>&) {}
void ShowBattleTip(GameActor&) {}

void InGame_battle_tips() {}
