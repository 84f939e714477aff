// Texts about the bonuses that plants of a set give each other.
#pragma once

#include "game/tables/battle_config_managers.h"

// The rows for the running battle, in order.
const RowList<ResDef::FetterBuffShowConfig>& GetCurBattleFetterBuffShowCfgs();
