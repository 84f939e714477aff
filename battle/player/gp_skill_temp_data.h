// What the perks of a player have changed. Perks write it, the rules they change read it.
#pragma once

#include "battle/num/fp.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

struct GPSkillTempData {
  OrderedList<int32_t> m_listMonsterBuffId;  // each monster is born with them
  FP m_aoshuDamageRatio;                     // of spells; 0 changes nothing
  FP m_refreshFreeRate;                      // how often a payment is waived,
  int32_t m_refreshFreeCnt = 0;              // and how many times still
  bool m_isHasInfiniteSunEffect = false;
  FP m_infiniteSunCurTime;  // left; -1 when it has run out
};

}  // namespace BattleCore
