/*
 * Chooses the models for an actor of the battle, and gives its node the components that its kind
 * needs. LookOf goes by the actor's type to the tables, where a worn fashion comes before the
 * plain look. AddKindCmpts needs the actor's model to exist, since growing and mirroring work on
 * it. From then on the components follow the battle by themselves: they read the chapter or
 * register for an event in Awake, and those that turn the actor look up its target in each Update.
 */
#include "client/actor/actor_kinds.h"

#include "battle/actor/monster_entity.h"
#include "battle/actor/pet_entity.h"
#include "battle/actor/plant_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/config/level.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "client/actor/actor_states.h"
#include "client/actor/plant_intg_info.h"
#include "client/actor/standing_place.h"
#include "client/battle/place/battle_core_util.h"
#include "client/effect/effect_sys.h"
#include "config/rows/level.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "core/log/vq_logger.h"
#include "engine/motion/tween.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/model_config_mgr.h"
#include "game/text/param_config_mgr.h"

using BattleCore::ActorEntity;
using BattleCore::ActorEntityType;
using BattleCore::ActorRef;
using BattleCore::PetEntity;
using BattleCore::PlantEntity;

namespace {

constexpr uint32_t kHealedEffect = 128;
constexpr uint8_t kMan = 1, kWoman = 2;

// The tables with the looks of plants and pets, and with what levels show.
class LookTables : public Singleton<LookTables> {
 public:
  ResDictionary<int32_t, ResDef::PlantConfig> Plants{&ResDef::PlantConfig::PlantID};
  ResDictionary<int32_t, ResDef::PlantViewConfig> PlantViews{&ResDef::PlantViewConfig::PlantID};
  ResDictionary<int32_t, ResDef::PlantFashionModelMatchConfig> PlantFashions{
      &ResDef::PlantFashionModelMatchConfig::FashionID};
  ResDictionary<uint32_t, ResDef::PetShowConfig> Pets{&ResDef::PetShowConfig::PetID};
  ResDictionary<uint32_t, ResDef::LevelBaseConfig> Levels{&ResDef::LevelBaseConfig::LevelID};
};

uint32_t DefaultModel(ResDef::FuncIdDef id) {
  return static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(id));
}

// A fashion id of 0 means that nothing is worn. A hero with body type 0 and no fashions gets the
// default male model and the default gun as it looks for a man.
ActorLook LookOfHero(const ActorEntity& hero) {
  const BattleCore::GamePlayerCreateParam& wears = *hero.CreateData.m_playerCreateParam;
  const auto fashion = [](uint8_t body, uint32_t id) {
    return ModelConfigMgr::Instance().GetFashionModelId(static_cast<ResDef::RoleBodyType>(body), id);
  };
  // Only kWoman leads to the female model; any other body type, 0 included, gets the male one.
  const ResDef::FuncIdDef plain =
      wears.bodyType == kWoman ? ResDef::FuncIdDef::DefaultFemaleModelID : ResDef::FuncIdDef::DefaultMaleModelID;
  // This default is a fashion id, which still has to be looked up for the body, while the default
  // for clothes is a model already.
  const uint32_t gun =
      wears.gunFashionID != 0 ? wears.gunFashionID : DefaultModel(ResDef::FuncIdDef::DefaultGunFashionID);
  return {.Model = wears.fashionID != 0 ? fashion(wears.bodyType, wears.fashionID) : DefaultModel(plain),
          .Weapon = fashion(wears.bodyType != 0 ? wears.bodyType : kMan, gun)};
}

// The model of a plant or pet at a merge level: it looks different at each. 0 when there is none.
template <class Row>
uint32_t ModelAtLevel(const Row& row, int32_t mergeLv) {
  // Merge levels count from 1 and the list from 0, so level 3 reads entry 2. A missing row, level
  // 0 and a level beyond the list all give 0.
  const bool exists = row && mergeLv >= 1 && mergeLv <= row->ViewInfo.Count();
  return exists ? static_cast<uint32_t>(row->ViewInfo[mergeLv - 1].ModelId) : 0;
}

uint32_t ModelOfPlant(const PlantEntity& plant) {
  LookTables& tables = LookTables::Instance();
  // A fashion without a model for this merge level falls through to the plant's ordinary look.
  if (const int32_t* fashion = plant.OwnPlayer->m_plantFashionDataDict.Find(plant.PlantID())) {
    const uint32_t worn = ModelAtLevel(tables.PlantFashions.TryGetValue(*fashion, true), plant.MergeLv());
    if (worn != 0) return worn;
  }
  const auto config = tables.Plants.TryGetValue(plant.PlantID(), true);
  // ViewID lets a plant use the views of another id. If it is 0, or the plant has no row, the
  // plant's own id is the key.
  const int32_t view = config && config->ViewID != 0 ? config->ViewID : plant.PlantID();
  const uint32_t model = ModelAtLevel(tables.PlantViews.TryGetValue(view), plant.MergeLv());
  // The failure is logged, and the caller still gets 0 as the model.
  if (model == 0) VqLogger::EditorFatal("没有找到植物模型配置信息. plantId:{0}", plant.PlantID());
  return model;
}

// Lets the actor grow when it appears, unless the level shows it already before the fight begins.
void GrowIn(GameActor& actor) {
  // Without a level, or without a row for it, the actor grows as usual.
  const BattleCore::LevelBaseConfig* played = actor.Entity().Context().logic->GetLevelBaseCfg();
  const auto level = played ? LookTables::Instance().Levels.TryGetValue(played->LevelID, true) : nullptr;
  if (level && level->IsShowInPrepare == 1) return;
  Node* root = actor.Model().GetNode();
  // The scale is set to zero right away, so the actor isn't seen at full size before the tween
  // begins.
  root->Scale = {};
  Tween::Scale(root, {1, 1, 1}, ParamConfigMgr::Instance().GetFloatParam(ResDef::FuncIdDef::MonsterScaleTime))
      .Start();
}

// The battle's own row only supplies the id; the facing directions come from the client's table.
// Null when no chapter is played or it has no row, and callers then don't mirror.
Ptr<const ResDef::ChapterConfig> ChapterOf(const ActorEntity& entity) {
  const BattleCore::ChapterConfig* played = entity.Context().logic->GetCurChapterConfig();
  return played ? LevelTables().GetChapterCfg(static_cast<int32_t>(played->ChapterID)) : nullptr;
}

// Turns a hero to the target of his shots, and aims his weapon there, also when the target is gone. Before his
// first shot the chapter says where he looks.
class ActorIkCmpt : public ActorCmpt {
 public:
  void Awake() override {
    const auto chapter = ChapterOf(Entity());
    Actor().Model().Mirror(chapter && chapter->PlayerInitForward != 0);
  }
  void Update() override {
    // Death drops the remembered place, so the weapon is lowered below. A living hero whose target
    // is gone keeps the place and goes on aiming there.
    if (Entity().IsDied()) m_target.reset();
    const ActorRef target = Entity().IsDied() ? ActorRef() : Entity().MainLockTarget();
    if (target && !target->IsDied()) {
      // Aims at the middle of the body: a target with a capsule 1.8 high is aimed at 0.9 above its
      // position.
      const float middle = target->ConfigData.RuntimeCapusHeight.AsFloat() / 2;
      m_target = BattleCoreUtil::ToPlace(target->Position()) + Vec3(0, 0, middle);
    }
    if (!m_target) return Actor().Model().LowerWeapon();
    const float aside = m_target->x - GetNode()->WorldPosition().x;
    // With the target at x 3 and the hero at x 5, aside is -2 and the picture is mirrored. Exactly
    // 0 keeps the present side.
    if (aside != 0) Actor().Model().Mirror(aside < 0);
    Actor().Model().AimAt(*m_target);
  }

 private:
  std::optional<Vec3> m_target;
};

// Turns a pet to the target of its shots, where it goes on looking when the target is gone. Before its first shot
// the chapter says where it looks. Pictures of pets look to the left.
class ActorFixDirCmpt : public ActorCmpt {
 public:
  void Awake() override {
    const auto chapter = ChapterOf(Entity());
    // Slots count from 1, so slot 2 reads entry 1 of the chapter's list. A slot outside the list
    // leaves the picture as drawn.
    const int32_t slot = static_cast<const PetEntity&>(Entity()).SlotId() - 1;
    const bool isKnown = chapter && slot >= 0 && slot < chapter->PetInitForward.Count();
    Actor().Model().Mirror(isKnown && chapter->PetInitForward[slot] != 0);
  }
  void Update() override {
    const ActorRef target = Entity().MainLockTarget();
    // Leaving early changes nothing, and that is how the last direction is kept.
    if (!target || target->IsDied() || Entity().IsDied()) return;
    const float aside =
        BattleCoreUtil::ToPlace(target->Position()).x - BattleCoreUtil::ToPlace(Entity().Position()).x;
    // The sign is the reverse of the hero's: these pictures look left, so a target on the right
    // needs the mirror.
    if (aside != 0) Actor().Model().Mirror(aside > 0);
  }
};

// Shows sparkles when the hero gets hit points back.
class HealedCmpt : public ActorCmpt {
 public:
  void Awake() override {
    Actor().On(BattleCore::EntityVisualEvent::PLAYER_ENTITY_HP_INCRE).Add<&HealedCmpt::OnHpIncrease>(this);
  }

 private:
  void OnHpIncrease(const BattleCore::VisualParam&) {
    // While one effect is there, further healing doesn't start a second.
    if (m_effect) return;
    m_effect = EffectSys::Instance().CreateWorldPosEffect(EffectSys::CommonEffect(kHealedEffect),
                                                          GetNode()->WorldPosition());
  }
  Handle<EffectObject> m_effect;
};

}  // namespace

// The casts rely on the actor type naming the entity's real class. Kinds without a case get an
// empty look.
ActorLook LookOf(const ActorEntity& entity) {
  switch (entity.ActorType()) {
    case ActorEntityType::eMonster:
      return {.Model = static_cast<const BattleCore::MonsterEntity&>(entity).Cfg().ModelID};
    case ActorEntityType::eGamePlayer: return LookOfHero(entity);
    case ActorEntityType::ePlant: return {.Model = ModelOfPlant(static_cast<const PlantEntity&>(entity))};
    case ActorEntityType::ePet: {
      const auto pet = LookTables::Instance().Pets.TryGetValue(static_cast<const PetEntity&>(entity).PetID());
      // A pet without a row gets model 0.
      return {.Model = pet ? pet->ModelID : 0};
    }
    default: return {};
  }
}

// Adds components without looking for existing ones, so it is meant to run once for each actor.
void AddKindCmpts(GameActor& actor) {
  Node& node = *actor.GetNode();
  if (actor.ActorType() != ActorEntityType::eAoShu) node.Add<ActorSMVisual>();
  if (actor.ActorType() == ActorEntityType::eMonster) {
    GrowIn(actor);
    actor.Model().Mirror(true);  // monsters' pictures look to the left, and those who walk right aren't turned
    node.Add<StandingPlace>();
  }
  if (actor.ActorType() == ActorEntityType::ePlant) node.Add<PlantIntgInfo>();
  if (actor.ActorType() == ActorEntityType::ePet) node.Add<ActorFixDirCmpt>();
  // What follows is for heroes only; a new component for another kind belongs above this line.
  if (actor.ActorType() != ActorEntityType::eGamePlayer) return;
  node.Add<ActorIkCmpt>();
  node.Add<HealedCmpt>();
}
