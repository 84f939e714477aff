// The player who is logged in: none before the login and after the logout.
#pragma once

#include "game/player/player_data.h"

const Ref<PlayerData>& CurPlayer();
// Only for the data center (DataCenterSys).
void SetCurPlayer(Ref<PlayerData> player);
