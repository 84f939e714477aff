// What players read of the set bonuses of their plants.
#pragma once

#include "game/tables/battle_config_managers.h"

// The rows of the battle that is on, in order.
const RowList<ResDef::FetterBuffShowConfig>& GetCurBattleFetterBuffShowCfgs();
