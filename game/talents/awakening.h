// What the player can awaken, level by level: his talents, later his potions and his practice. Each feature adds
// its line in its InGame_...():
//
//   AddAwakening({FuncType::FUNC_TYPE_TALENT_AWAKE, &AwakeLevelOfTalents, &TalentMgr::TalentAwakeReq});
#pragma once

#include <vector>

#include "base/ref.h"

namespace ResDef {
enum class FuncType : int32_t;
struct AwakeConfig;
}  // namespace ResDef

struct Awakening {
  ResDef::FuncType Function;
  uint32_t (*Level)();
  void (*AskForNext)();
};
void AddAwakening(const Awakening& line);
// Those whose function is open, in the order of the functions.
std::vector<Awakening> OpenAwakenings();
const Awakening* FindAwakening(ResDef::FuncType function);  // none: nobody has added it

// The row of its level; `further` levels on.
Ptr<const ResDef::AwakeConfig> AwakeRow(const Awakening& line, uint32_t further = 0);
// Whether there is a next level that the player can pay for.
bool AwakeRed(ResDef::FuncType function);
