#pragma once

#include "base/number.h"
#include "config/rows/function.h"

// A place for a red point, not a function: the entry of the sign-in is lit by all pages of the celebration.
constexpr auto kAllPagesRed =
    static_cast<ResDef::FuncType>(-ToInt(ResDef::FuncType::FUNC_TYPE_CELE_SEVENDAYLOGIN));
