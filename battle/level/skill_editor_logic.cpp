/*
 * Runs a preview in which one caster shows its skills to opponents that are added on request.
 * OnGameplayStart builds the caster from the start parameters, and CreateActorInSkillEditor then
 * places opponents on the other side. The caster is also the middle of the visible square that
 * decides whether bullets are in view and where they are reflected. Without a caster, requests for
 * opponents, view tests and reflections come back empty or false.
 */
#include "battle/level/skill_editor_logic.h"

#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/hero_skill_preview_ctrl.h"
#include "battle/ai/ai_cmpt.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {
namespace {

constexpr uint32_t kLevelOfMonsters = 1001101;
// The square reaches this far from the caster in each direction, so it is 16 wide.
constexpr int32_t kHalfView = 8;

// Whether the way from a to b crosses the side from c to d. End points belong to the lines; parallel lines never
// cross.
bool CrossesSide(TSVector2 a, TSVector2 b, TSVector2 c, TSVector2 d) {
  const auto isPoint = [](TSVector2 one, TSVector2 other) {
    return FP::Abs(other.x - one.x) + FP::Abs(other.y - one.y) == FP::Zero;
  };
  // A way or side without length has no direction and crosses nothing.
  if (isPoint(a, b) || isPoint(c, d)) return false;
  const FP across = (b.y - a.y) * (c.x - d.x) - (b.x - a.x) * (c.y - d.y);
  // Zero means parallel, also for lines that lie on each other. It must be ruled out before the
  // divisions below.
  if (across == FP::Zero) return false;
  // Where the two endless lines meet. From (0,0) to (10,0) against the side from (8,-8) to (8,8),
  // `across` is 160 and x is 1280 / 160 = 8. The divisor for y is `across` with its sign turned,
  // so it isn't zero either.
  const FP x = ((b.x - a.x) * (c.x - d.x) * (c.y - a.y) - c.x * (b.x - a.x) * (c.y - d.y) +
                a.x * (b.y - a.y) * (c.x - d.x)) /
               across;
  const FP y = ((b.y - a.y) * (c.y - d.y) * (c.x - a.x) - c.y * (b.y - a.y) * (c.x - d.x) +
                a.y * (b.x - a.x) * (c.y - d.y)) /
               ((b.x - a.x) * (c.y - d.y) - (b.y - a.y) * (c.x - d.x));
  // The product is negative between the ends and 0 on an end, whichever of the two is greater.
  const auto isBetween = [](FP value, FP one, FP other) { return (value - one) * (value - other) <= FP::Zero; };
  // The meeting point counts only when it lies within both pieces, in x and in y.
  return isBetween(x, a.x, b.x) && isBetween(x, c.x, d.x) && isBetween(y, a.y, b.y) && isBetween(y, c.y, d.y);
}

}  // namespace

BattleSkillEditorLogic::BattleSkillEditorLogic(BattleContext& context)
    : BattleLevelLogic(context, BattleLevelLogicType::SkillEditorType) {}
BattleSkillEditorLogic::~BattleSkillEditorLogic() = default;

bool BattleSkillEditorLogic::OnStart() {
  m_monsterMgr = std::make_unique<LevelMonsterMgr>(*this, kLevelOfMonsters);
  return true;
}

void BattleSkillEditorLogic::OnGameplayStart() {
  m_caster = CreateCasterActor();
  // The level goes on after a failure, just without a caster.
  if (!m_caster) return Context().Report(ReportLevel::Warning, "create actor failed");
  m_caster->AddCmpt<HeroSkillPreviewCtrl>();
}

ActorEntity* BattleSkillEditorLogic::CreateCasterActor() {
  const SkillEditorRunParam& param = StartParam().SkillEditorParam;
  BattlePlayer* owner = Context().playerMgr->GetPlayerBySide(ActorEntitySide::SideAtk);
  // CreatePlant uses the same player without a check, so this test also protects the call below.
  if (!owner) return nullptr;
  const auto resId = static_cast<int32_t>(param.casterResID);
  const TSVector middle(FP::EN1 * 5, 0, FP::EN1 * 5);
  switch (static_cast<ActorEntityType>(param.actorType)) {
    case ActorEntityType::eMonster: {
      MonsterCreateParam monster;
      monster.m_monsterID = param.casterResID;
      // A monster caster stands on the attackers' side, so its opponents are placed on the other
      // one.
      auto data =
          ActorEntityCreateData::CreateMonsterCreateData(std::move(monster), ActorEntitySide::SideAtk, *owner);
      data.SetBornPos(middle, TSVector::back);
      return Context().actorMgr->CreateActorEntity(std::move(data));
    }
    case ActorEntityType::ePlant: {
      TSVector pos = GetMapInfo().GridIdxToWorldPos(param.gridindex, false);
      const PlantConfig* plant = Context().cfg->Plant.GetPlantCfg(resId);
      const ModelConfig* model = plant ? Context().cfg->Model.GetModelConfig(plant->ModelID) : nullptr;
      // Moves the plant from the middle of its cell by half its height towards smaller z. Without
      // a plant or model config it stays in the middle.
      if (model) pos.z -= model->CapsuleHeight * FP::Half;
      return CreatePlant(resId, 10, owner->Side(), pos);
    }
    // A start without an actor type gets the same hero as eGamePlayer.
    case ActorEntityType::eActorNone:
    case ActorEntityType::eGamePlayer: {
      GamePlayerCreateParam hero;
      hero.bodyType = 1;
      hero.m_baseAttrData.Atk = hero.m_baseAttrData.Hp = 10;
      auto data = ActorEntityCreateData::CreatePlayerCreateData(std::move(hero), *owner);
      data.SetBornPos(middle, TSVector::forward);
      return Context().actorMgr->CreateActorEntity(std::move(data));
    }
    default: return nullptr;
  }
}

// The attackers' player owns the plant even when it stands on the enemy side, so that player must
// exist.
ActorEntity* BattleSkillEditorLogic::CreatePlant(int32_t plantId, int32_t hp, ActorEntitySide side, TSVector pos) {
  BattlePlayer* owner = Context().playerMgr->GetPlayerBySide(ActorEntitySide::SideAtk);
  PlantCreateParam plant;
  plant.m_plantID = plantId;
  plant.m_mergeLv = 1;
  // The cell is the one from the start parameters, even for an opponent; where the plant stands
  // comes from `pos` alone.
  plant.m_gridIdx = StartParam().SkillEditorParam.gridindex;
  plant.m_baseAttrData.Atk = 10;
  plant.m_baseAttrData.Hp = hp;
  auto data = ActorEntityCreateData::CreatePlantCreateData(std::move(plant), side, *owner);
  data.SetBornPos(pos, TSVector::forward);
  return Context().actorMgr->CreateActorEntity(std::move(data));
}

ActorRef BattleSkillEditorLogic::CreateActorInSkillEditor(int32_t npcId, TSVector bornPos, uint32_t pathID,
                                                          bool fightsBack) {
  if (!m_caster) return {};
  const ActorEntitySide enemies = ActorEntityHelper::GetEnemySides(m_caster->Side);
  // Against a monster the opponent is a plant with 100 hit points, and `npcId` is then a plant's
  // id. The path and `fightsBack` have no effect on it.
  if (ActorEntityHelper::IsMonsterActor(m_caster)) return CreatePlant(npcId, 100, enemies, bornPos);
  MonsterCreateParam param;
  param.m_monsterID = static_cast<uint32_t>(npcId);
  param.m_pathID = pathID;
  param.m_buildPathType = BuildPathType::FromHead;
  auto data = ActorEntityCreateData::CreateMonsterCreateData(std::move(param), enemies, *m_caster->OwnPlayer);
  ActorEntity* monster = Context().actorMgr->CreateActorEntity(std::move(data));
  if (!monster) return {};
  monster->transform.SetInitPos(bornPos, TSVector::back);
  // Without this the monster gets no target and no AI here.
  if (fightsBack) {
    monster->SetTarget(m_caster);
    monster->AddCmpt<AICmpt>();
  }
  return monster;
}

TSVector2 BattleSkillEditorLogic::GetRangeConfig() const { return {kHalfView, kHalfView}; }

bool BattleSkillEditorLogic::IsBulletInView(TSVector2 bullet, TSVector2, uint32_t) const {
  if (!m_caster) return false;
  const TSVector2 middle = m_caster->transform.Position2d();
  // The square moves with the caster and its border belongs to it: with the caster at x = 3,
  // bullets from -5 to 11 are in view.
  return FP::Abs(bullet.x - middle.x) <= kHalfView && FP::Abs(bullet.y - middle.y) <= kHalfView;
}

// Answers the first side of the visible square that the way crosses, from the left side on; its normal points
// inwards.
bool BattleSkillEditorLogic::GetIntersectionPoint(TSVector2 from, TSVector2 to, TSVector2, uint64_t,
                                                  TSVector& reflectNormal) const {
  // Cleared first, so the normal is zero whenever the answer is false.
  reflectNormal = TSVector::zero;
  if (!m_caster) return false;
  const TSVector2 middle = m_caster->transform.Position2d();
  const FP left = middle.x - kHalfView, right = middle.x + kHalfView;
  const FP bottom = middle.y - kHalfView, top = middle.y + kHalfView;
  const struct {
    TSVector2 begin, end;
    TSVector normal;
  } kSides[] = {{{left, bottom}, {left, top}, TSVector::right},
                {{left, top}, {right, top}, TSVector::back},
                {{right, top}, {right, bottom}, TSVector::left},
                {{right, bottom}, {left, bottom}, TSVector::forward}};
  for (const auto& side : kSides) {
    // With the caster at the origin, a way from (7,0) to (9,0) misses the left side at -8, runs
    // parallel to the top, and crosses the right side at 8. The normal is then TSVector::left.
    if (!CrossesSide(from, to, side.begin, side.end)) continue;
    reflectNormal = side.normal;
    return true;
  }
  return false;
}

}  // namespace BattleCore
