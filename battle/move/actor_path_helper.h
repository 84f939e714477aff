// Makes the way of a monster out of the rows of the path table. Each leg runs along one axis: a monster stays in
// the lane it came in, and turns a little before or after the corner, by one random number for each turn.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/move/move_cmpt_param.h"

namespace BattleCore {

struct Pos;
class BattleContext;

// How a player's board is mirrored.
struct PathFlip {
  bool flipX = false, flipY = false;
};

// Points of a path are counted from 0; -1 is its start.
struct ActorPathHelper {
  static TSVector ToTSVec(const Pos& pos);
  static TSVector Flipped(BattleContext& context, TSVector pos, PathFlip flip);

  // A walk along the whole path, or from where the actor stands to its point `nextPathIndex` and on. Both turn the
  // actor. `nextID` is the path that follows. Without such a path there are no points.
  static MoveCmptParam BuildActorConfigPath(ActorEntity& actor, uint32_t pathID, uint32_t& nextID, bool isForward,
                                            PathFlip flip);
  static MoveCmptParam BuildCurActorPosPath(ActorEntity& actor, uint32_t pathID, int32_t nextPathIndex,
                                            uint32_t& nextID, bool isForward, PathFlip flip);

  // The place where a walk along the path begins. False, with a report, when there is no such path.
  static bool GetStartPos(BattleContext& context, uint32_t pathID, bool isForward, PathFlip flip,
                          TSVector& startPos);

  // The points of the two walks above, added to a list without turning an actor.
  static void BuildConfigPathList(BattleContext& context, OrderedList<TSVector>& pathList, uint32_t pathID,
                                  TSVector startPos, bool isForward, uint32_t& nextID, PathFlip flip);
  static void BuildCurPosPathList(BattleContext& context, OrderedList<TSVector>& pathList, uint32_t pathID,
                                  int32_t nextPathIndex, TSVector startPos, bool isForward, uint32_t& nextID,
                                  PathFlip flip);

  // Turns the model of an actor that stands at `curPos` and walks by `offset`, to the left or to the right.
  static void CalcMoveForwardAndDir(ActorEntity& actor, TSVector curPos, TSVector offset);
  static void InitForward(ActorEntity& actor, TSVector nextPos);

  // `curPos` moved sideways onto the leg of the path on which an actor walks that has `leftPathCount` points left.
  static TSVector GetNearbyConfigPos(BattleContext& context, uint32_t pathID, int32_t leftPathCount,
                                     TSVector curPos, bool isForward, int32_t& nextPosIndex, PathFlip flip);
  // The last `leavePosCnt` points of the other player's path, not mirrored.
  static void ChangeToTeamBackupPath(BattleContext& context, uint32_t backUpPathId, int32_t leavePosCnt,
                                     OrderedList<TSVector>& retPathList);
};

}  // namespace BattleCore
