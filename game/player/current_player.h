// The player who is logged in: none before the login and after the logout.
#pragma once

#include "game/player/player_data.h"

const Ref<PlayerData>& CurPlayer();
// The data center's alone.
void SetCurPlayer(Ref<PlayerData> player);
