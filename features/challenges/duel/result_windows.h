// How a duel ended: the pages of the battle's result, and the window after an easy victory without a battle.
#pragma once

#include "base/ref.h"

namespace net {
struct CSGamePlaySaoDangRes;
struct CSRoleBaseShowData;
}  // namespace net

void AddDuelResultPages();
// `oldPlace`: the player's own in the ranking, before it.
void ShowCrushResult(const Ref<net::CSGamePlaySaoDangRes>& result, const Ref<net::CSRoleBaseShowData>& opponent,
                     int32_t oldPlace);
