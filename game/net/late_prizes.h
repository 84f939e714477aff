// Prizes whose answer has come after the game had given it up: the player has them, and nobody else shows them.
#pragma once

#include "base/delegate.h"
#include "base/ref.h"

namespace net {
struct CSBootyAwardList;
}

inline Event<const Ref<net::CSBootyAwardList>&> OnLatePrizes;
