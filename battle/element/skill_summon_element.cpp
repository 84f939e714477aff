// Elements that summon monsters. These have the caster's strength, or a part of it, and fight his target even
// after his death.
#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/monster_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/display/act.h"
#include "battle/element/skill_element_handle.h"
#include "battle/element/skill_element_repeat_handle.h"
#include "battle/frame/battle_context.h"
#include "battle/move/actor_move_cmpt.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"

namespace BattleCore {
namespace {

// The most parts of a path that one slide may touch. What is left of the distance after that is
// dropped, which also bounds the loop.
constexpr int32_t kMostLegs = 3;

// A place that moves along a monster's path, and the next point of the path from there.
struct PathPlace {
  BattleContext& context;
  const MonsterPathConfig& path;
  PathFlip flip;
  TSVector pos;
  // The index in the path's list, or below 0 for the start of the path, which isn't in the list.
  int32_t next;

  // An index below 0 gives the start and one past the end gives the last point, so callers needn't
  // test for the ends. From index 0 on, the list must have at least one point.
  TSVector PointAt(int32_t index) const {
    const int32_t last = path.PathList.Count() - 1;
    const Pos& pos = index < 0 ? path.MonsterPos : path.PathList[std::min(index, last)];
    return ActorPathHelper::Flipped(context, ActorPathHelper::ToTSVec(pos), flip);
  }

  // Moves towards the end of the path, or back with `distance` below 0. Moves only along the main axis of each
  // part.
  void Slide(FP distance) {
    for (int32_t legs = 0; distance != FP::Zero && legs < kMostLegs; ++legs) {
      const bool isFirst = next < 0;
      // At index 0 the part begins at the path's start. Below 0 it runs the other way, from the
      // first point of the list to the start.
      const TSVector ahead = PointAt(next), behind = PointAt(isFirst ? 0 : next - 1);
      // The axis with the larger difference counts, and x when both are equal. The other
      // coordinate stays as it is.
      const bool isAlongZ = FP::Abs(ahead.z - behind.z) > FP::Abs(ahead.x - behind.x);
      // A reference into `pos`, so each assignment below moves the place itself.
      FP& place = isAlongZ ? pos.z : pos.x;
      const FP end = isAlongZ ? ahead.z : ahead.x, start = isAlongZ ? behind.z : behind.x;
      const FP sign = end >= start ? 1 : -1;
      // The place may lie before or behind this part, as a caster needn't stand on his path.
      // Without this the distances used up below would be wrong.
      place = TSMath::Clamp(place, TSMath::Min(start, end), TSMath::Max(start, end));
      const FP wanted = place + sign * distance;
      if ((wanted - end) * sign > FP::Zero) {
        // Must be done before the place moves to the end. From 3 with the end at 4 and a distance
        // of 2, one is used up and one is left for the next part.
        distance -= FP::Abs(end - place);
        place = end;
        if (next >= path.PathCnt - 1) return;
        ++next;
      } else if ((start - wanted) * sign > FP::Zero) {
        // The distance is below 0 here and rises towards it: from 1 back to a start at 0, -3
        // becomes -2.
        distance += FP::Abs(place - start);
        place = start;
        if (next == 0) return;
        --next;
      } else {
        place = wanted;
        return;
      }
    }
  }
};

// Does the work for both handles. It holds only references and a plain pointer, so it is made for
// a single call and must not outlive the caster.
class Summoning {
 public:
  Summoning(const SkillElemSummonNpc& elemData, ActorEntity& caster)
      : m_context(caster.Context()),
        m_elemData(elemData),
        m_caster(caster),
        m_casterParam(caster.CreateData.m_monsterParam.get()) {}

  // Summons nobody when the caster has no target.
  void SummonNpc() {
    const ActorRef target = m_caster.Target();
    if (m_context.IsBattleFinish || !target) return;
    const MonsterCfg* cfg = m_context.cfg->Monster.GetMonsterCfg(m_elemData.m_npcResID);
    for (int32_t i = 0; cfg && i < m_elemData.m_summonNpcCount; ++i) {
      // A new one for each monster, since it is moved into the create data below.
      MonsterCreateParam param = ParamFor(*cfg);
      // Must come before that move, as it also sets the next path point in the parameters.
      const TSVector born = GetMonsterBornPos(param, i);
      auto data =
          ActorEntityCreateData::CreateMonsterCreateData(std::move(param), m_caster.Side, *m_caster.OwnPlayer);
      // The caster's player is replaced by the target's, so it is also the target's player whose
      // monster buffs are added below.
      data.m_ownPlayer = target.Remains()->OwnPlayer;
      data.SetBornPos(born, TSVector::back);
      // Taken now, because `data` is moved away in the next line.
      BattlePlayer& owner = *data.m_ownPlayer;
      ActorEntity* actor = m_context.actorMgr->CreateActorEntity(std::move(data));
      // One monster that can't be made doesn't keep the others from coming.
      if (!actor) continue;
      actor->SetTarget(target);
      for (int32_t buffId : owner.m_GPSkillTempData->m_listMonsterBuffId) {
        actor->BuffMgr->AddBuff(buffId, *actor, BuffSource::None);
      }
    }
  }

 private:
  MonsterCreateParam ParamFor(const MonsterCfg& cfg) const {
    MonsterCreateParam param;
    param.m_monsterID = m_elemData.m_npcResID;
    // Wave and path come from a caster who is a monster. For any other caster they keep their
    // defaults, and a custom path isn't used either.
    if (m_casterParam) {
      param.m_waveID = m_casterParam->m_waveID;
      param.m_waveVisualID = m_casterParam->m_waveVisualID;
      const bool hasOwnPath = m_elemData.m_summonPos.m_movePath == SummonMovePath::Custom;
      param.m_pathID = hasOwnPath ? m_elemData.m_summonPos.m_customPathID : m_casterParam->m_pathID;
      param.m_buildPathType = BuildPathType::Nearby;
    }
    if (const BattleDropCfg* drop = m_context.cfg->DropItem.GetDropCfg(cfg.DropItemID)) {
      param.m_dropItemGroupID = drop->ItemLibId;
      param.m_dropItemCount = drop->DropCnt;
      param.m_dropItemRatio = drop->DropRate;
    }
    param.SkillSummon = true;
    param.m_exp = cfg.DropExp;
    // A copy of the caster's base values, which the lines below scale without touching the caster
    // himself.
    param.m_summonAttr = std::make_unique<ActorAttrData>(m_caster.Data->BaseData());
    ActorAttrData& attr = *param.m_summonAttr;
    // Never below 1: an attack of 15 with a share of 0.05 gives 0.75 and becomes 1. The same holds
    // for the hit points.
    attr.Atk = TSMath::Max(attr.Atk * m_elemData.m_atkExtendPercnet, FP::One).AsInt();
    attr.Hp = TSMath::Max(attr.Hp * m_elemData.m_hpExtendPercnet, FP::One).AsInt();
    if (attr.HpCount == 0) attr.HpCount = 1;
    return param;
  }

  // Has two results: the place it returns, and the index of the next path point in `param`. Both
  // are found on the path that the caster walks now, even if the monster gets a custom one.
  TSVector GetMonsterBornPos(MonsterCreateParam& param, int32_t index) const {
    const SkillElemSummonPos& place = m_elemData.m_summonPos;
    const uint32_t pathID = m_caster.GetCurMovePathID();
    const auto* monster = dynamic_cast<const MonsterEntity*>(&m_caster);
    const PathFlip flip = monster ? monster->GetPathFlip() : PathFlip();
    TSVector pos = m_caster.Position();
    if (m_caster.MoveCmpt) {
      // Called even when `onPath` isn't used as the place, because the monster also needs the
      // index of its next point.
      const TSVector onPath = ActorPathHelper::GetNearbyConfigPos(
          m_context, pathID, m_caster.MoveCmpt->GetCurMovePathCount(), pos, true, param.m_nextPathIndex, flip);
      if (place.m_bornBasePos == SummonBornBasePos::CasterOriginPathPos) pos = onPath;
    }
    switch (place.m_bornPosType) {
      case SummonBornPosType::RandomDirDis: {
        // The angle is drawn before the distance. Swapping them would change what the same random
        // numbers lead to.
        const FP angle = m_context.Next(0, 360) * TSMath::Deg2Rad;
        const FP distance = m_context.Next(FP::Zero, place.m_maxRadius);
        return pos + TSVector(distance * TSMath::Cos(angle), 0, distance * TSMath::Sin(angle));
      }
      case SummonBornPosType::CenterPathAlign: return Aligned(param, pathID, flip, pos, index);
      case SummonBornPosType::CustomPos: {
        const TSVector& born = place.m_bornPos;
        // The height stays that of the base place in both cases. With a base of (2,1,5), a setting
        // of (1,9,1) means (1,1,1) in the world and (3,1,6) relative to the base.
        return place.m_isWorldPos ? TSVector(born.x, pos.y, born.z) : pos + TSVector(born.x, 0, born.z);
      }
    }
    return pos;
  }

  // The places form a line along the path, with the caster in the middle.
  TSVector Aligned(MonsterCreateParam& param, uint32_t pathID, PathFlip flip, TSVector pos, int32_t index) const {
    const MonsterPathConfig* path = m_context.cfg->Level.GetMonsterPathConfig(pathID);
    if (!path) {
      m_context.Report(ReportLevel::Fatal, Format("找不到路径点配置表! 路径点ID:{0}", pathID));
      return pos;
    }
    const FP interval = m_elemData.m_summonPos.m_interval;
    // Half of the line's length, backwards. Three monsters with an interval of 2 stand at -2, 0
    // and 2, and four stand at -3, -1, 1 and 3.
    const FP first = -FP(m_elemData.m_summonNpcCount - 1) * interval / 2;
    // Starts from the index that GetMonsterBornPos() has just found, so Aligned() can't be called
    // without it.
    PathPlace place{m_context, *path, flip, pos, param.m_nextPathIndex};
    place.Slide(first + index * interval);
    // A monster that slid around a corner has another point ahead of it than the caster. Without
    // this it would first walk to the wrong one.
    param.m_nextPathIndex = std::clamp(place.next, -1, path->PathCnt - 1);
    return place.pos;
  }

  BattleContext& m_context;
  const SkillElemSummonNpc& m_elemData;
  ActorEntity& m_caster;
  const MonsterCreateParam* m_casterParam;  // null when the caster isn't a monster
};

class SkillSummonNpcHandle final : public SkillTemplateHandle<SkillElemSummonNpc> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

 private:
  void OnStart() override { Summoning(m_elemData, *CasterActor).SummonNpc(); }
};

class SkillRepeatSummonNpcHandle final : public SkillTemplateRepeatHandle<SkillElemSummonNpc> {
 public:
  using SkillTemplateRepeatHandle::SkillTemplateRepeatHandle;

  // The place of the hit plays no part: the monsters appear around the caster, as with a self
  // trigger.
  void OnHitScene(const HitWallTriggerData&) override { OnSelfTrigger(); }
  void OnSelfTrigger() override {
    // The caster may be gone when the event comes, and then nobody is summoned.
    if (Caster()) Summoning(m_elemData, *Caster()).SummonNpc();
  }
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemSummonNpc& elemData) {
  return std::make_unique<SkillSummonNpcHandle>(elemData);
}
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemSummonNpc& elemData) {
  return std::make_unique<SkillRepeatSummonNpcHandle>(elemData);
}

}  // namespace BattleCore
