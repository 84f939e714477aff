/*
 * Turns rows of the path table into lists of points to walk to. The public builders look up the
 * row, hand out the ID of the path that follows and leave the points to PathBuilder::Build(), so
 * walks with and without an actor to turn get their points in the same way. Index -1 stands for
 * the start position, which is kept outside the point list; a backward walk therefore ends at -1.
 * Most lookups go through FindPath(), which reports a missing row, and callers then return with
 * `nextID` 0 and no points.
 */
#include "battle/move/actor_path_helper.h"

#include <algorithm>

#include "base/format.h"
#include "battle/actor/actor_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"

namespace BattleCore {
namespace {

const MonsterPathConfig* FindPath(BattleContext& context, uint32_t pathID) {
  const MonsterPathConfig* path = context.cfg->Level.GetMonsterPathConfig(pathID);
  if (!path) context.Report(ReportLevel::Fatal, Format("找不到路径点配置表! 路径点ID:{0}", pathID));
  return path;
}

int32_t ListLength(const MonsterPathConfig& path) { return path.PathList.Count(); }

TSVector PointAt(const MonsterPathConfig& path, int32_t index) {
  return ActorPathHelper::ToTSVec(index < 0 ? path.MonsterPos : path.PathList[index]);
}

// A backward walk starts on the last point, so its first target is the one before that. With
// PathCnt 4, forward goes 0, 1, 2, 3 from the start, and backward goes 2, 1, 0, -1 from point 3.
int32_t HeadIndex(const MonsterPathConfig& path, bool isForward) { return isForward ? 0 : path.PathCnt - 2; }

// Builds the points of one path.
struct PathBuilder {
  BattleContext& context;
  const MonsterPathConfig& path;
  bool isForward;
  PathFlip flip;

  TSVector At(int32_t index) const { return ActorPathHelper::Flipped(context, PointAt(path, index), flip); }

  // The point of the table that lies before the first one to walk to.
  TSVector PointBefore(int32_t first) const {
    const int32_t length = ListLength(path);
    const bool good = isForward ? first == 0 || (1 <= first && first < length && first < path.PathCnt)
                                : -1 <= first && first < length - 1 && first < path.PathCnt - 1;
    // The checks above keep this neighbour inside the list, or at -1, which needs no list. It
    // tells along which axis the first leg runs.
    if (good) return At(isForward ? first - 1 : first + 1);
    context.Report(ReportLevel::Fatal, Format(isForward ? "Forward PrevConfigPos Init Error! nextPathIndex:{0}"
                                                        : "!Forward PrevConfigPos Init Error! nextPathIndex:{0}",
                                              first));
    return At(-1);
  }

  bool IsTurn(int32_t index) const {
    // The last point of a forward walk is no turn: Build() adds it after the loop, without a
    // random shift.
    return 0 <= index && index < ListLength(path) && (!isForward || index < path.PathCnt - 1);
  }

  void Build(OrderedList<TSVector>& pathList, TSVector startPos, int32_t first) const {
    TSVector before = PointBefore(first);
    TSVector current(startPos.x, 0, startPos.z);
    for (int32_t i = first; IsTurn(i); i += isForward ? 1 : -1) {
      const TSVector turn = At(i);
      const FP shift = context.Next(-path.MaxRadius, path.MaxRadius);
      // Only the coordinate along the leg changes; the other one keeps the lane. From (0, 0) to a
      // turn at (5, 0), an actor at z 0.2 with shift 0.3 goes to (5.3, 0.2). If the next turn is
      // (5, 4), x stays 5.3, so the shifted corner is the lane of the next leg.
      current = MoveUtil::IsAlongX(before, turn) ? TSVector(turn.x + shift, 0, current.z)
                                                 : TSVector(current.x, 0, turn.z + shift);
      pathList.Add(current);
      before = turn;
    }
    // Forward, the end is a list entry and may be absent; backward it is the start position, which
    // is there whenever the path has points.
    if (path.PathCnt == 0 || (isForward && ListLength(path) < path.PathCnt)) return;
    const TSVector end = At(isForward ? path.PathCnt - 1 : -1);
    pathList.Add(MoveUtil::IsAlongX(before, end) ? TSVector(end.x, 0, current.z) : TSVector(current.x, 0, end.z));
  }
};

MoveCmptParam BuildActorPath(ActorEntity& actor, const MonsterPathConfig& path, int32_t first, bool isForward,
                             PathFlip flip) {
  MoveCmptParam param;
  const PathBuilder builder{actor.Context(), path, isForward, flip};
  builder.Build(param.movePath, actor.Position(), first);
  // The actor looks at the first point of the table, whichever point it walks to next.
  if (!param.movePath.Empty() && first < ListLength(path)) {
    // A `first` of 0 or more that is below the list length proves that entry 0 exists; below 0 the
    // start is used, which needs no list.
    ActorPathHelper::InitForward(actor, builder.At(first < 0 ? -1 : 0));
  }
  return param;
}

}  // namespace

TSVector ActorPathHelper::ToTSVec(const Pos& pos) { return {pos.X, 0, pos.Y}; }

TSVector ActorPathHelper::Flipped(BattleContext& context, TSVector pos, PathFlip flip) {
  if (!flip.flipX && !flip.flipY) return pos;
  return context.logic->GetMapInfo().PosToFlip(pos, flip.flipX, flip.flipY);
}

MoveCmptParam ActorPathHelper::BuildActorConfigPath(ActorEntity& actor, uint32_t pathID, uint32_t& nextID,
                                                    bool isForward, PathFlip flip) {
  nextID = 0;
  const MonsterPathConfig* path = FindPath(actor.Context(), pathID);
  if (!path) return {};
  nextID = isForward ? path->NextID : path->PrevID;
  MoveCmptParam param = BuildActorPath(actor, *path, HeadIndex(*path, isForward), isForward, flip);
  // Only a walk along the whole path gets a backup path; BuildCurActorPosPath() leaves the param
  // without one.
  param.m_teamBackUpPathId = path->TeamBackupPathId;
  return param;
}

MoveCmptParam ActorPathHelper::BuildCurActorPosPath(ActorEntity& actor, uint32_t pathID, int32_t nextPathIndex,
                                                    uint32_t& nextID, bool isForward, PathFlip flip) {
  nextID = 0;
  const MonsterPathConfig* path = FindPath(actor.Context(), pathID);
  if (!path) return {};
  nextID = isForward ? path->NextID : path->PrevID;
  return BuildActorPath(actor, *path, nextPathIndex, isForward, flip);
}

bool ActorPathHelper::GetStartPos(BattleContext& context, uint32_t pathID, bool isForward, PathFlip flip,
                                  TSVector& startPos) {
  const MonsterPathConfig* path = FindPath(context, pathID);
  if (!path) return false;
  // A backward walk needs the last point; where the list doesn't reach that far, it begins at the
  // start position instead.
  const bool fromStart = isForward || path->PathCnt == 0 || ListLength(*path) < path->PathCnt;
  startPos = Flipped(context, PointAt(*path, fromStart ? -1 : path->PathCnt - 1), flip);
  return true;
}

void ActorPathHelper::BuildConfigPathList(BattleContext& context, OrderedList<TSVector>& pathList, uint32_t pathID,
                                          TSVector startPos, bool isForward, uint32_t& nextID, PathFlip flip) {
  const MonsterPathConfig* path = context.cfg->Level.GetMonsterPathConfig(pathID);
  // No report here for a missing row: BuildCurPosPathList() looks it up again and reports it once.
  const int32_t first = path ? HeadIndex(*path, isForward) : 0;
  BuildCurPosPathList(context, pathList, pathID, first, startPos, isForward, nextID, flip);
}

void ActorPathHelper::BuildCurPosPathList(BattleContext& context, OrderedList<TSVector>& pathList, uint32_t pathID,
                                          int32_t nextPathIndex, TSVector startPos, bool isForward,
                                          uint32_t& nextID, PathFlip flip) {
  nextID = 0;
  const MonsterPathConfig* path = FindPath(context, pathID);
  if (!path) return;
  nextID = isForward ? path->NextID : path->PrevID;
  PathBuilder{context, *path, isForward, flip}.Build(pathList, startPos, nextPathIndex);
}

void ActorPathHelper::InitForward(ActorEntity& actor, TSVector nextPos) {
  // Set first, because a vertical walk without a target doesn't touch this flag in
  // CalcMoveForwardAndDir().
  actor.IsMoveToLeft = false;
  CalcMoveForwardAndDir(actor, actor.Position(), nextPos - actor.Position());
}

// An actor that walks up or down looks at its target; without a target it keeps looking where it did.
void ActorPathHelper::CalcMoveForwardAndDir(ActorEntity& actor, TSVector curPos, TSVector offset) {
  const auto look = [&actor](bool toRight) {
    actor.MoveForward = TSVector(0, 0, toRight ? 0 : 180);
    actor.IsMoveToLeft = !toRight;
  };
  if (FP::Abs(offset.x) > FP::Abs(offset.z)) {
    const bool toRight = offset.x > FP::Zero;
    actor.MoveDir = toRight ? ActorMoveDir::MoveRight : ActorMoveDir::MoveLeft;
    look(toRight);
    return;
  }
  // Equal parts of x and z count as vertical, and an offset of zero as down.
  actor.MoveDir = offset.z > FP::Zero ? ActorMoveDir::MoveUp : ActorMoveDir::MoveDown;
  if (!actor.Target()) return;
  look(actor.Target()->Position().x > curPos.x ||
       actor.Context().logic->LogicType() == BattleLevelLogicType::ElementTowerType);
}

TSVector ActorPathHelper::GetNearbyConfigPos(BattleContext& context, uint32_t pathID, int32_t leftPathCount,
                                             TSVector curPos, bool isForward, int32_t& nextPosIndex,
                                             PathFlip flip) {
  nextPosIndex = 0;
  const MonsterPathConfig* path = FindPath(context, pathID);
  if (!path) return curPos;
  const int32_t length = ListLength(*path), count = path->PathCnt;
  if (leftPathCount < 1) {
    nextPosIndex = isForward ? count - 1 : -1;
    return Flipped(context, PointAt(*path, std::min(nextPosIndex, length - 1)), flip);
  }
  // The reverse of how Build() lays out the points. With 5 points and 2 left, forward gives index
  // 3, reached from 2; backward gives index 0, reached from 1.
  const int32_t next = isForward ? count - leftPathCount : leftPathCount - 2;
  const bool good = isForward ? 0 <= next && next < length : next < length - 1 && leftPathCount <= count;
  if (!good) {
    context.Report(ReportLevel::Fatal, Format("pathIndex Error:{0}", next));
    return curPos;
  }
  nextPosIndex = next;
  const TSVector to = Flipped(context, PointAt(*path, next), flip);
  const TSVector from = Flipped(context, PointAt(*path, isForward ? next - 1 : next + 1), flip);
  // On a leg along z only x is replaced, on a leg along x only z, so progress along the leg and
  // the height are kept.
  return FP::Abs(to.z - from.z) > FP::Abs(to.x - from.x) ? TSVector(from.x, curPos.y, curPos.z)
                                                         : TSVector(curPos.x, curPos.y, from.z);
}

void ActorPathHelper::ChangeToTeamBackupPath(BattleContext& context, uint32_t backUpPathId, int32_t leavePosCnt,
                                             OrderedList<TSVector>& retPathList) {
  retPathList.Clear();
  const MonsterPathConfig* path = context.cfg->Level.GetMonsterPathConfig(backUpPathId);
  if (!path) return;
  const int32_t end = std::min<int32_t>(path->PathCnt, ListLength(*path));
  // With 4 points, 2 wanted give indexes 2 and 3; 9 wanted give all four with the start position
  // in front. No random shift is added.
  for (int32_t i = std::max(-1, end - leavePosCnt); i < end; ++i) retPathList.Add(PointAt(*path, i));
}

}  // namespace BattleCore
