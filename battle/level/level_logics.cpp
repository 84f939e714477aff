// Every mode of the game and its rules.
#include "battle/level/normal_level_logic.h"

namespace BattleCore {
namespace {

struct Mode {
  LevelLogicType type;
  std::unique_ptr<BattleLevelLogic> (*make)(BattleContext& context);
};

template <class T>
std::unique_ptr<BattleLevelLogic> Make(BattleContext& context) {
  return std::make_unique<T>(context);
}

constexpr Mode kModes[] = {
    {LevelLogicType::NormalLevelType, Make<NormalLevelLogic>},
};

}  // namespace

std::unique_ptr<BattleLevelLogic> MakeLevelLogic(int32_t levelLogicType, BattleContext& context) {
  for (const Mode& mode : kModes) {
    if (static_cast<int32_t>(mode.type) == levelLogicType) return mode.make(context);
  }
  return std::make_unique<NormalLevelLogic>(context);
}

}  // namespace BattleCore
