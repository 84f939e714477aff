// For tests, benchmarks and programs run beside the build: loads the sine and tangent tables that the build has
// made.
#pragma once

namespace BattleCore {

// The first call loads the tables, further calls do nothing. Raises a GameError when the file isn't there.
void LoadBuiltLut();

}  // namespace BattleCore
