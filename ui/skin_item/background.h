// The background that a player has chosen for his card, as a picture of a window.
#pragma once

#include "engine/ui/image.h"
#include "game/player/player_data_base.h"

// 0: the common one. What no table knows leaves the picture as it is.
void SetBgFashion(Handle<Image> picture, uint32_t fashionId, RoleBodyType bodyType);
void SetSelfBgFashion(Handle<Image> picture);  // of the player who is logged in
