// Perks that make actors stronger. Most do so for actors that come later, too.
#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/battle_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/perk/game_play_skill_base.h"
#include "battle/perk/perk_attributes.h"
#include "battle/player/battle_pet_entity_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/game_play_skill_ctrl.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

// Hands over the attributes of each row for all skills. It doesn't check whether the library is
// already there, so a second call for the same perk would hand it over twice.
void AddLibrary(SkillAttrCmpt& attr, const AttrLibrary& library) {
  for (const CommAttrLibConfig* row : library) {
    attr.GPAttr.AddAttrImpact(row->AttrData, IndependentAttrDataMgr::kAllSkills);
  }
}

// Needs the same library that AddLibrary was given, since the row data is all that tells which
// attributes to take.
void RemoveLibrary(SkillAttrCmpt& attr, const AttrLibrary& library) {
  for (const CommAttrLibConfig* row : library) {
    attr.GPAttr.RemoveAttrImpact(row->AttrData, IndependentAttrDataMgr::kAllSkills);
  }
}

// An id of 0 or less stands for no buff, so perks can pass their parameter on unchecked.
void AddOwnBuff(ActorEntity& actor, int32_t buffId) {
  if (buffId > 0) actor.BuffMgr->AddBuff(buffId, actor, BuffSource::None);
}

namespace {

const AttrLibrary& Library(const BattleContext& context, int32_t id) {
  return context.cfg->Attr.GetCommAttrLibCfg(id);
}

// Null for an actor that isn't a plant.
PlantEntity* AsPlant(ActorEntity& actor) { return dynamic_cast<PlantEntity*>(&actor); }

// Attributes for some plants, also for those that come later.
struct PlantAttrPerk : GamePlaySkillBase {
  virtual bool IsFor(PlantEntity&) const { return true; }
  virtual int32_t LibraryID() const { return IntParam(1); }

  void OnStart() override {
    // Goes through the same hook as later plants do, so that IsFor decides for both.
    for (PlantEntity* plant : Player().m_plantMgr->GetAllPlantEntityList()) OnProcessAdjustAttr(*plant->SkillAttr);
  }
  void OnProcessAdjustAttr(SkillAttrCmpt& attr) override {
    PlantEntity* plant = AsPlant(attr.OwnActor());
    if (plant && IsFor(*plant)) AddLibrary(attr, Library(Context(), LibraryID()));
  }
};

// Attributes for all plants. The buff is only for plants that are there when the perk is picked.
struct GPSkillAllPlantAddAttr : PlantAttrPerk {
  // Here parameter 0 is the library and 1 the buff; the other perks built on PlantAttrPerk have
  // the library in 1.
  int32_t LibraryID() const override { return IntParam(0); }
  void OnStart() override {
    for (PlantEntity* plant : Player().m_plantMgr->GetAllPlantEntityList()) {
      // The buff goes first, so it is added while the attributes of this perk are still missing.
      AddOwnBuff(*plant, IntParam(1));
      OnProcessAdjustAttr(*plant->SkillAttr);
    }
  }
};

// Attributes for plants of an element, or only for those of them that are engraved.
struct GPSkillAddAttrToElementalPlant : PlantAttrPerk {
  // Parameter 0 is the element; a 1 in parameter 2 asks for engraved plants only. The engravings
  // are searched only once the element fits.
  bool IsFor(PlantEntity& plant) const override {
    return static_cast<int32_t>(plant.GetPlantMagicType()) == IntParam(0) &&
           (IntParam(2) != 1 || IsEngraved(plant.PlantID()));
  }
  bool IsEngraved(int32_t plantID) const {
    for (const BattleEngraveData& each : Player().CreateParam().EngraveData) {
      if (std::find(each.PlantList.begin(), each.PlantList.end(), plantID) != each.PlantList.end()) return true;
    }
    return false;
  }
};

// Attributes for plants that cover so many cells.
struct GPSkillAddCommonAttrToXGridPlant : PlantAttrPerk {
  // Exactly that number: with 2 in parameter 0, plants of 1 or 4 cells get nothing.
  bool IsFor(PlantEntity& plant) const override { return plant.GraphData().GridCnt == IntParam(0); }
};

// A buff and attributes for the hero and all plants. The attributes are given only up to some stage.
struct GPSkillMainWeaponAndPlantAddAttr : GamePlaySkillBase {
  // Calls the hooks for later actors itself, so the stage limit counts here, too. The attributes
  // go before the buff.
  void OnStart() override {
    ForAll([&](ActorEntity& actor) {
      OnProcessAdjustAttr(*actor.SkillAttr);
      OnProcessSkill(actor);
    });
  }
  // Parameter 1 is the last stage that still gives them, and 0 or less means no limit: with 5,
  // stage 5 gives and stage 6 doesn't. The kind of actor isn't looked at.
  void OnProcessAdjustAttr(SkillAttrCmpt& attr) override {
    const int32_t lastStage = IntParam(1);
    if (lastStage <= 0 || Context().logic->GetCurProgress() <= lastStage) AddLibrary(attr, Attributes());
  }
  void OnProcessSkill(ActorEntity& actor) override { AddOwnBuff(actor, IntParam(2)); }
  // The one perk here that reacts to being destroyed: it goes through the hero and the plants that
  // are there by then.
  void OnDestroy() override {
    ForAll([&](ActorEntity& actor) {
      RemoveLibrary(*actor.SkillAttr, Attributes());
      actor.BuffMgr->RmvBuff(IntParam(2));
    });
  }
  const AttrLibrary& Attributes() const { return Library(Context(), IntParam(0)); }
  // The hero comes first, then the plants; without a hero the plants are passed over as well.
  void ForAll(auto call) {
    if (!Player().MainPlayerEntity()) return;
    call(*Player().MainPlayerEntity());
    for (PlantEntity* plant : Player().m_plantMgr->GetAllPlantEntityList()) call(*plant);
  }
};

// A buff (parameter 1) and then attributes (parameter 0) for the hero, handed out at the start.
// Without a hero nothing happens.
struct GPSkillPlayerAddAttr : GamePlaySkillBase {
  void OnStart() override {
    PlayerEntity* hero = Player().MainPlayerEntity();
    if (!hero) return;
    AddOwnBuff(*hero, IntParam(1));
    AddLibrary(*hero->SkillAttr, Library(Context(), IntParam(0)));
  }
};

// In spite of the name, the hero just gets the attributes of the library in parameter 0, and no
// buff.
struct GPSkillAddExp : GamePlaySkillBase {
  void OnStart() override {
    PlayerEntity* hero = Player().MainPlayerEntity();
    if (hero) AddLibrary(*hero->SkillAttr, Library(Context(), IntParam(0)));
  }
};

// Buffs for all monsters.
struct GPSkillAllMonsterAddBuff : GamePlaySkillBase {
  // Each parameter above 0 is a buff id. It is noted in the player's temporary data even when the
  // level has no monster manager; otherwise the monsters get it at once.
  void OnStart() override {
    for (const FP& param : CurCfg().FuncParam) {
      if (param <= FP::Zero) continue;
      Player().m_GPSkillTempData->m_listMonsterBuffId.Add(param.AsInt());
      LevelMonsterMgr* monsters = Context().logic->GetCurLevelMonsterMgr();
      if (monsters) monsters->AddBufToAllMonster(param.AsInt());
    }
  }
};

// A buff and attributes for the pets, all plants or the hero. Of actors that come later only plants get them.
struct GPSkillAllActorAddAttrBuff : GamePlaySkillBase {
  // Parameter 2 names the kind of actor; for kinds other than the three in OnStart nothing is
  // given.
  ActorEntityType Type() const { return static_cast<ActorEntityType>(IntParam(2)); }
  void Give(ActorEntity& actor) {
    GiveBuff(actor);
    GiveAttributes(actor);
  }
  void GiveBuff(ActorEntity& actor) { AddOwnBuff(actor, IntParam(1)); }
  void GiveAttributes(ActorEntity& actor) { AddLibrary(*actor.SkillAttr, Library(Context(), IntParam(0))); }
  // Pets and plants get the buff before the attributes, the hero the other way round. Changing
  // either order can change what a buff is worked out from.
  void OnStart() override {
    if (Type() == ActorEntityType::ePet) {
      for (ActorEntity* pet : Player().m_petEntityMgr->GetAllActorEntityList()) Give(*pet);
    } else if (Type() == ActorEntityType::ePlant) {
      for (PlantEntity* plant : Player().m_plantMgr->GetAllPlantEntityList()) Give(*plant);
    } else if (Type() == ActorEntityType::eGamePlayer && Player().MainPlayerEntity()) {
      GiveAttributes(*Player().MainPlayerEntity());  // the buff is worked out with the attributes
      GiveBuff(*Player().MainPlayerEntity());
    }
  }
  // Lateness itself isn't tested. OnStart gives directly and doesn't call the two hooks below, so
  // it gives no plant the same thing twice.
  bool IsLatePlant(ActorEntity& actor) const { return Type() == ActorEntityType::ePlant && AsPlant(actor); }
  void OnProcessAdjustAttr(SkillAttrCmpt& attr) override {
    if (IsLatePlant(attr.OwnActor())) AddLibrary(attr, Library(Context(), IntParam(0)));
  }
  void OnProcessSkill(ActorEntity& actor) override {
    if (IsLatePlant(actor)) AddOwnBuff(actor, IntParam(1));
  }
};

// Plants of an element, or all of them, learn a skill and a build.
struct GPSkillAddBuildToElementalPlant : GamePlaySkillBase {
  // Only a newly picked perk goes through the plants already there; otherwise they are reached
  // through OnProcessSkill alone.
  void OnStart() override {
    if (!IsNewSelect()) return;
    for (PlantEntity* plant : Player().m_plantMgr->GetAllPlantEntityList()) OnProcessSkill(*plant);
  }
  void OnProcessSkill(ActorEntity& actor) override {
    PlantEntity* plant = AsPlant(actor);
    // -1 stands for every element. Parameter 1 is the build and 2 the skill.
    const int32_t element = IntParam(0);
    if (!plant || (element != -1 && static_cast<int32_t>(plant->GetPlantMagicType()) != element)) return;
    plant->Caster->AutoCaster()->AddSkill(IntParam(2));
    plant->AddBuild(IntParam(1), plant->ActorID);
  }
};

// Heals the hero, once.
struct GPSkillAddPlayerHP : GamePlaySkillBase {
  void OnStart() override {
    PlayerEntity* hero = Player().MainPlayerEntity();
    // A share of the highest number, not of what is missing: with 1500 and a share of 0.25 it is
    // 375.
    if (IsNewSelect() && hero) hero->Data->AddHp((hero->Data->MaxHp() * TenThousandths(0)).AsInt());
  }
};

// More hit points for the pets, all plants or the hero. In a later stage the highest number rises again, but
// nobody is healed; new plants are created with it.
struct GPSkillAddActorMaxHP : GamePlaySkillBase {
  void Raise(ActorEntity& actor) {
    // Reckoned from the base number, so several raises add up and don't multiply: 1000 with 0.25
    // rises by 250, also when the maximum is already 1250.
    const int32_t more = (actor.Data->BaseData().Hp * DividedByTenThousand(0)).AsInt();
    actor.Data->SetMaxHp(actor.Data->MaxHp() + more);
    // The highest number is raised first, so that the points added here find room under it.
    if (IsNewSelect()) actor.Data->AddHp(more);
  }
  void OnStart() override {
    switch (static_cast<ActorEntityType>(IntParam(1))) {
      case ActorEntityType::ePet:
        for (ActorEntity* pet : Player().m_petEntityMgr->GetAllActorEntityList()) Raise(*pet);
        break;
      case ActorEntityType::ePlant:
        // Noted before the check below, since plants created in a later stage need it as well. It
        // is set, not added to.
        Player().m_GPSkillTempData->m_plantAddMaxHpRatio = DividedByTenThousand(0);
        if (!IsNewSelect()) break;
        for (PlantEntity* plant : Player().m_plantMgr->GetAllPlantEntityList()) Raise(*plant);
        break;
      case ActorEntityType::eGamePlayer:
        if (Player().MainPlayerEntity()) Raise(*Player().MainPlayerEntity());
        break;
      default: break;
    }
  }
};

// Attributes for all plants, once for each so much gold that the player has.
struct GPSkillAddCommonAttrToPlantBySunlight : GamePlaySkillBase {
  void OnStart() override {
    // Started in the middle of a stage, the perk makes up for the stage start that it missed.
    if (Player().m_gpSkillCtrl->HasFightStageStart()) OnFightStageStart();
  }
  void OnFightStageStart() override {
    Refresh();
    Player().AddGoldChgEvent(Delegate<void()>::Fn(this, [this] { Refresh(); }));
  }
  void OnProcessAdjustAttr(SkillAttrCmpt& attr) override {
    // A later plant gets the full number at once, while Refresh passes on only the change.
    if (AsPlant(attr.OwnActor())) Add(attr, m_times);
  }

  void Refresh() {
    // With 100 gold each, 250 gold counts twice. Down at 90 the count is 0 and the change -2, so
    // both are taken back. A parameter of 0 counts as no times, which avoids dividing by zero.
    const int32_t goldEach = IntParam(0);
    const int32_t times = goldEach == 0 ? 0 : Player().Gold() / goldEach;
    const int32_t change = times - std::exchange(m_times, times);
    for (PlantEntity* plant : Player().m_plantMgr->GetAllPlantEntityList()) Add(*plant->SkillAttr, change);
  }
  // Adds the attributes `times` times; a negative number takes them back.
  void Add(SkillAttrCmpt& attr, int32_t times) {
    for (const CommAttrLibConfig* row : Library(Context(), IntParam(1))) {
      for (const ResAttrImpactData& each : row->AttrData) {
        // The sign of `times` only picks between adding and removing; the amount is multiplied
        // without it. For 0 times the amount is 0 and skipped, so the else below means a negative
        // number.
        const FP value = each.Value * std::abs(times);
        if (each.DataType == ActorAttrDataType::None || value == FP::Zero) continue;
        if (times > 0) {
          attr.GPAttr.AddAttrImpact(each.DataType, each.AddType, value, IndependentAttrDataMgr::kAllSkills);
        } else {
          attr.GPAttr.RemoveAttrImpact(each.DataType, each.AddType, value, IndependentAttrDataMgr::kAllSkills);
        }
      }
    }
  }
  // How many times the plants hold the attributes now. It must match what they were given, or the
  // next change would take back too much or too little.
  int32_t m_times = 0;
};

}  // namespace

// Pairs each kind of perk with the function that makes it; a new perk needs a row here to be among
// them. The table is static, so the span stays valid.
std::span<const GamePlaySkillRow> AttributePerks() {
  static constexpr GamePlaySkillRow kPerks[] = {
      {GamePlaySkillFuncType::GPSF_MainWeaponAndPlantAddAttr, MakePerk<GPSkillMainWeaponAndPlantAddAttr>},
      {GamePlaySkillFuncType::GPSF_PlayerAddAttr, MakePerk<GPSkillPlayerAddAttr>},
      {GamePlaySkillFuncType::GPSF_AllPlantAddAttr, MakePerk<GPSkillAllPlantAddAttr>},
      {GamePlaySkillFuncType::GPSF_AllMonsterAddBuff, MakePerk<GPSkillAllMonsterAddBuff>},
      {GamePlaySkillFuncType::GPSF_AddExp, MakePerk<GPSkillAddExp>},
      {GamePlaySkillFuncType::GPSF_AddPlayerHP, MakePerk<GPSkillAddPlayerHP>},
      {GamePlaySkillFuncType::GPSF_AddActorMaxHP, MakePerk<GPSkillAddActorMaxHP>},
      {GamePlaySkillFuncType::GPSF_AddAttrToElementalPlant, MakePerk<GPSkillAddAttrToElementalPlant>},
      {GamePlaySkillFuncType::GPSF_AddBuildToElementalPlant, MakePerk<GPSkillAddBuildToElementalPlant>},
      {GamePlaySkillFuncType::GPSF_AddCommonAttrToXGridPlant, MakePerk<GPSkillAddCommonAttrToXGridPlant>},
      {GamePlaySkillFuncType::GPSF_AddCommonAttrToPlantBySunlight,
       MakePerk<GPSkillAddCommonAttrToPlantBySunlight>},
      {GamePlaySkillFuncType::GPSF_AllActorAddAttrBuff, MakePerk<GPSkillAllActorAddAttrBuff>},
  };
  return kPerks;
}

}  // namespace BattleCore
