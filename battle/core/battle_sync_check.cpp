#include "battle/core/battle_sync_check.h"

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/core/battle.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/player_manager.h"
#include "battle/player/task_event_data_mgr.h"

namespace BattleCore {
namespace {

using Result = BattleDebugerCheckResult;

// Compares values, and remembers the first difference.
class Comparison {
 public:
  explicit Comparison(BattleContext& context) : m_context(context) {}

  template <class T>
  Comparison& Same(const T& one, const T& other, Result result) {
    if (IsSame() && !(one == other)) m_result = result;
    return *this;
  }
  // Also reports both values in a warning when they differ.
  template <class T, class... Args>
  Comparison& Same(const T& one, const T& other, Result result, std::string_view warning, const Args&... args) {
    if (!IsSame() || one == other) return *this;
    Warn(warning, Shown(one), Shown(other), args...);
    m_result = result;
    return *this;
  }
  template <class... Args>
  void Warn(std::string_view warning, const Args&... args) {
    m_context.Report(ReportLevel::Warning, Format(warning, args...));
  }
  bool IsSame() const { return m_result == Result::CheckOK; }
  Result First() const { return m_result; }

 private:
  static std::string Shown(TSVector value) { return value.ToString(); }
  template <class T>
  static T Shown(T value) {
    return value;
  }

  BattleContext& m_context;
  Result m_result = Result::CheckOK;
};

std::string SkillIds(const SwapList<Bullet*>& bullets) {
  std::string text = "[";
  for (const Bullet* bullet : bullets) text += Format("{0}|", bullet->SkillId());
  return text + "]";
}

Result CheckBulletMgr(BattleContext& context, const BattleContext& otherContext) {
  const SwapList<Bullet*>&bullets = context.bulletMgr->GetBullets(),
        &others = otherContext.bulletMgr->GetBullets();
  Comparison compare(context);
  compare.Same(bullets.Count(), others.Count(), Result::BulletCnt, "listBullet1Cnt {0} vs {1} not match ret:{2}",
               Result::BulletCnt);
  if (!compare.IsSame()) {
    compare.Warn("bulletList1:{0}", SkillIds(bullets));
    compare.Warn("bulletList2:{0}", SkillIds(others));
  }
  for (int32_t i = 0; i < bullets.Count() && compare.IsSame(); ++i) {
    const Bullet &one = *bullets[i], &other = *others[i];
    compare.Same(one.SkillId(), other.SkillId(), Result::BulletSkill, "bullet skillId err: {0}, {1}")
        .Same(one.transform.Position(), other.transform.Position(), Result::BulletPos,
              "bullet pos err: {0}, {1}. skillId:{2}", one.SkillId())
        .Same(one.transform.Forward(), other.transform.Forward(), Result::BulletForward,
              "bullet forward err: {0}, {1}. skillId:{2}", one.SkillId());
    if (!compare.IsSame())
      compare.Warn("actor {0} vs {1} not match ret:{2}", one.name(), other.name(), compare.First());
  }
  return compare.First();
}

void CheckAwaitingItems(Comparison& compare, const BattleMergeMgr& mgr, const BattleMergeMgr& otherMgr) {
  const auto &items = mgr.AllAwitingItemDatas(), &others = otherMgr.AllAwitingItemDatas();
  compare.Same(items.Count(), others.Count(), Result::AwaitItemDataCntError);
  for (int32_t i = 0; i < items.Count() && compare.IsSame(); ++i) {
    const BattleItemData &one = *items[i], &other = *others[i];
    compare.Same(one.ItemID, other.ItemID, Result::AwaitItemDataItemIdError)
        .Same(one.Uid, other.Uid, Result::AwaitItemDataUidError)
        .Same(one.ResidueHp, other.ResidueHp, Result::AwaitItemDataLeftHpError)
        .Same(one.PlantType, other.PlantType, Result::AwaitItemDataPlantTypeError)
        .Same(one.ItemType, other.ItemType, Result::AwaitItemDataItemTypeError)
        .Same(one.MergeLv, other.MergeLv, Result::AwaitItemDataMergeLvError)
        .Same(one.BronGridIdx, other.BronGridIdx, Result::AwaitItemDatBornIdxError)
        .Same(one.SwallowNum, other.SwallowNum, Result::AwaitItemDatSwallowNumError);
  }
}

void CheckPlayer(Comparison& compare, const BattlePlayer& one, const BattlePlayer& other) {
  compare
      .Same(one.m_GPSkillTempData->m_gpSkillChangPlantRefreshLv.Count(),
            other.m_GPSkillTempData->m_gpSkillChangPlantRefreshLv.Count(), Result::GPDataRefreshLvCnt)
      .Same(one.PlayerID, other.PlayerID, Result::PlayerParam)
      .Same(one.Side(), other.Side(), Result::PlayerParam)
      .Same(one.Exp, other.Exp, Result::ActorExp)
      .Same(one.Level, other.Level, Result::ActorLevel)
      .Same(one.TotalDamage, other.TotalDamage, Result::ActorTotalDamage);
  CheckAwaitingItems(compare, *one.m_mergeMgr, *other.m_mergeMgr);
  const BattleTaskEventData &counts = one.m_taskEventDataMgr->Snap(),
                            &otherCounts = other.m_taskEventDataMgr->Snap();
  compare.Same(counts.MergeRecordDatas.size(), otherCounts.MergeRecordDatas.size(), Result::WeaponComposeData)
      .Same(counts.RefreshPlantCnt, otherCounts.RefreshPlantCnt, Result::RefreshPlantData);
}

void CheckActor(Comparison& compare, const ActorEntity& one, const ActorEntity& other) {
  compare.Same(one.IsDestroyed(), other.IsDestroyed(), Result::ActorIsNUll);
  if (one.IsDestroyed()) return;
  compare
      .Same(one.ActorID, other.ActorID, Result::ActorMgrActorId,
            "actor ActorID Failed. actor1 Id is {0}, actor2 id is {1}")
      .Same(one.ActorType(), other.ActorType(), Result::ActorMgrActorType,
            "actor ActorType Failed. actor1 actorType is {0}, actor2 actorType is {1}")
      .Same(one.ActorConfigId(), other.ActorConfigId(), Result::ActorMgrActorConfigId,
            "actor ActorConfigId Failed. actor1 ActorConfigId is {0}, actor2 ActorConfigId is {1}");
  if (!compare.IsSame()) return;
  if (one.ActorType() == ActorEntityType::ePlant) {
    compare.Same(static_cast<const PlantEntity&>(one).MergeLv(), static_cast<const PlantEntity&>(other).MergeLv(),
                 Result::ActorMgrPlantMergeLv,
                 "actor MergeLv Failed. actor1 MergeLv is {0}, actor2 MergeLv is {1}");
  }
  const int32_t hp = one.Data->Hp(), otherHp = other.Data->Hp();
  if (compare.IsSame() && one.IsDied() != other.IsDied()) {
    compare.Warn("actor died Failed. actor1 Id is {0}, hp is {1}, actor2 id is {2}, hp is {3}", one.ActorID, hp,
                 other.ActorID, otherHp);
  }
  compare.Same(one.IsDied(), other.IsDied(), Result::ActorDieState).Same(one.Side, other.Side, Result::ActorSide);
  if (one.IsDied()) return;
  compare.Same(hp, otherHp, Result::ActorHP)
      .Same(one.Data->MaxHp(), other.Data->MaxHp(), Result::ActorMaxHP)
      .Same(one.Position(), other.Position(), Result::ActorPos)
      .Same(one.Forward(), other.Forward(), Result::ActorForward);
}

}  // namespace

Result CheckBattleSync(Battle& battle1, const Battle& battle2) {
  BattleContext& context = battle1.Context();
  const BattleContext& otherContext = battle2.Context();
  const uint32_t frame = battle1.CurrFrameId();
  const Result bullets = CheckBulletMgr(context, otherContext);
  if (bullets != Result::CheckOK) {
    context.Report(ReportLevel::Warning, Format("CheckBulletMgr failed: {0}, frameId is {1}", bullets, frame));
    return bullets;
  }
  const auto &players = context.playerMgr->Players(), &otherPlayers = otherContext.playerMgr->Players();
  if (players.Count() != otherPlayers.Count()) {
    context.Report(ReportLevel::Fatal, Format("invalid player count: {0},{1}, frameDi is {2}", players.Count(),
                                              otherPlayers.Count(), frame));
    return Result::PlayerCountError;
  }
  Comparison compare(context);
  for (int32_t i = 0; i < players.Count(); ++i) CheckPlayer(compare, *players[i], *otherPlayers[i]);
  const auto &actors = context.actorMgr->GetAllActors(), &otherActors = otherContext.actorMgr->GetAllActors();
  compare.Same(actors.Count(), otherActors.Count(), Result::ActorMgrActorCnt);
  for (int32_t i = 0; i < actors.Count() && compare.IsSame(); ++i)
    CheckActor(compare, *actors[i], *otherActors[i]);
  return compare.First();
}

}  // namespace BattleCore
