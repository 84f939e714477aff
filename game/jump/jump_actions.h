// What each jump does.
#pragma once

#include "game/jump/ui_jump_mgr.h"

using ActionJump = void (*)(const JumpParams& params);

// None for an unknown id.
ActionJump FindJumpAction(uint32_t jumpId);
