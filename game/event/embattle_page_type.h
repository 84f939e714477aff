// The pages of the window in which the player chooses who fights (ICommUI.ShowEmbattleUI).
#pragma once

#include <cstdint>

enum class EmbattlePageType : int32_t { Plant, Pet, HuaShen };
