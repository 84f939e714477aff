// The kinds, sides and states of actors.
#pragma once

#include <cstdint>

namespace BattleCore {

enum class ActorEntityType : int32_t {
  eActorNone = 0,
  eMonster = 1,
  eGamePlayer = 2,
  ePlant = 3,
  eAoShu = 4,  // casts the player's spells, outside the board
  ePet = 5,
};

// The values 3 to 19 are sides of battles between players.
enum class ActorEntitySide : int32_t {
  SideNone = 0,
  SideAtk = 1,
  SideDef = 2,
  SidePvp1 = 3,
  SidePvpMax = 19,
  SideNpc = 20,
  SideCnt = 21,
};

enum class ActorStateID : int32_t {
  NullStateID = 0,
  Idle = 1,
  Move = 2,
  Skill = 3,
  Die = 4,
  Stun = 5,
  Appear = 6,
  Count = 7,
};

// Requests for another state. If the present state doesn't know a request, nothing changes.
enum class ActorStateEvent : int32_t {
  NullTransitionID = 0,
  Actor_Move = 1,
  Actor_StopMove = 2,
  Actor_Arrived = 3,
  Actor_Skill_Cast = 4,
  Actor_Finish_Cast = 5,
  Actor_Enter_Stun = 6,
  Actor_Finish_Stun = 7,
  Actor_Enter_Paralysis = 8,
  Actor_Finish_Paralysis = 9,
  Actor_Enter_Freeze = 10,
  Actor_Finish_Freeze = 11,
  Actor_Die = 12,
  Actor_Relive = 13,
  Actor_EnterAppear = 14,
  Actor_LeaveAppear = 15,
  Actor_State_Max = 16,
};

// The corner to which the model looks.
enum class ActorModelForward : int32_t { NONE = 0, RIGHT_UP = 1, RIGHT_DOWN = 2, LEFT_UP = 3, LEFT_DOWN = 4 };
enum class ActorMoveDir : int32_t { None = 0, MoveLeft = 1, MoveRight = 2, MoveUp = 3, MoveDown = 4 };

// How a monster comes onto its path: at its beginning, or at the nearest point.
enum class BuildPathType : int32_t { None = 0, FromHead = 1, Nearby = 2 };

// The sides that a search or a bullet is meant for.
struct ActorEntitySideFilter {
  bool MatchAllSide = false;
  ActorEntitySide m_side = ActorEntitySide::SideNone;
  bool m_filterEnemy = false;  // all sides but m_side, instead of m_side itself

  ActorEntitySideFilter() = default;
  ActorEntitySideFilter(ActorEntitySide side, bool filterEnemy) : m_side(side), m_filterEnemy(filterEnemy) {}

  bool IsMatch(ActorEntitySide side) const {
    return MatchAllSide || (side != ActorEntitySide::SideNone && (side != m_side) == m_filterEnemy);
  }
  // The tag that tells the colliders of both players apart, whose sides share a layer.
  int32_t GetExceptTag() const { return m_filterEnemy ? PvpTag(m_side) : 0; }
  static int32_t PvpTag(ActorEntitySide side) {
    return side >= ActorEntitySide::SidePvp1 && side < ActorEntitySide::SidePvpMax ? static_cast<int32_t>(side) - 2
                                                                                   : 0;
  }
};

}  // namespace BattleCore
