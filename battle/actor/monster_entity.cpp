/*
 * Builds a monster from its create parameters and its table row, and lets it carry off plants of
 * its player. OnCreate looks up the row that the later steps dereference unchecked, so a monster
 * without a row has to fail there. The attribute steps write base values first, register impacts
 * on top and end in a refresh. AfterCreated works on the caster, so OnEnterMap must have added it
 * before. Stolen plants live on as copies of their create parameters until the countdown or the
 * monster's destruction turns them into waiting items of the player.
 */
#include "battle/actor/monster_entity.h"

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/ai/ai_cmpt.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/move/actor_move_cmpt.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/shot/skill_entity_impact_cmpt.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

// An index outside the row's list gives 0, the same value that AfterCreated skips as an empty
// skill slot.
uint32_t MonsterEntity::GetSkillByIdx(int32_t idx) const {
  return 0 <= idx && idx < m_cfg->Skills.Count() ? m_cfg->Skills[idx] : 0;
}

// MoveCmpt is set in OnEnterMap; until then the count is 0.
int32_t MonsterEntity::GetLeftPathCount() const { return MoveCmpt ? MoveCmpt->GetCurMovePathCount() : 0; }

PathFlip MonsterEntity::GetPathFlip() const {
  return IsShareWaveMonster() ? PathFlip{OwnPlayer->FlipX, OwnPlayer->FlipY} : PathFlip();
}

bool MonsterEntity::OnCreate() {
  const MonsterCreateParam& param = *CreateData.m_monsterParam;
  m_cfg = Context().cfg->Monster.GetMonsterCfg(param.m_monsterID);
  // Stops a monster whose ID has no row. Several methods here and in the header use m_cfg without
  // a check and rely on this.
  if (!m_cfg) return false;
  CurMovePathID = param.m_pathID;
  m_actorName = Format("Monster [{0}] ", param.m_monsterID);
  BornIdx = 0;
  return true;
}

bool MonsterEntity::OnInitActorAttr() {
  InitActorBaseAttr();
  ConfigData.m_beControlCD = m_cfg->BeControlCD;
  ConfigData.m_diedDestroyTime = m_cfg->DiedDestroyTime;
  return true;
}

void MonsterEntity::InitModelAttr() {
  const ModelConfig* model = Context().cfg->Model.GetModelConfig(m_cfg->ModelID);
  if (!model) return;
  ConfigData.SetModel(*model);
  // The ratio bounds the change on both sides: with 0.1 the scale ends up between 0.9 and 1.1.
  const FP offset = Context().Next(-model->ModelScaleOffsetRatio, model->ModelScaleOffsetRatio);
  SetScale(1 + offset);
}

bool MonsterEntity::OnEnterMap() {
  MoveCmpt = AddCmpt<ActorMoveCmpt>();
  AddSkillCaster();
  // A row with task 0 gives a monster without AI, and in the skill editor none gets it.
  if (!Context().IsSkillEditor && GetAITaskID() != 0) AddCmpt<AICmpt>();
  AddCmpt<SkillEntityImpactCmpt>();
  return true;
}

void MonsterEntity::AfterCreated() {
  for (uint32_t skillId : m_cfg->AttachSkill) {
    if (skillId == 0) continue;
    // The helper is made for the first real skill, so a monster without attached skills has none.
    // That is why it is tested again before it is activated.
    if (!Caster->AutoCaster()) Caster->AddAutoCasterHelper();
    Caster->AutoCaster()->AddSkill(skillId);
  }
  if (Caster->AutoCaster()) Caster->AutoCaster()->SetActive(true, FP::Zero);
  for (uint32_t buffId : m_cfg->BornBuffID) {
    if (buffId != 0) BuffMgr->AddBuff(static_cast<int32_t>(buffId), *this, BuffSource::None);
  }
}

// Attributes that come with the monster replace those of the tables. A summoned monster may bring those of its
// summoner.
void MonsterEntity::InitActorBaseAttr() {
  const MonsterCreateParam& param = *CreateData.m_monsterParam;
  if (param.m_baseAttrData) return;
  // A summoned monster that brings its summoner's attributes skips the difficulty, level, boss and
  // default attribute steps too, because those are reached through InitTableAttr.
  if (param.SkillSummon && param.m_summonAttr) {
    Data->BaseData() = *param.m_summonAttr;
  } else {
    InitTableAttr();
  }
  Data->RefreshAttr();
}

void MonsterEntity::InitTableAttr() {
  const MonsterCreateParam& param = *CreateData.m_monsterParam;
  ActorAttrData& base = Data->BaseData();
  // Health stays a fixed-point number until all factors are in, so its fraction is dropped just
  // once. Attack is cut to a whole number after each factor.
  FP hp = m_cfg->Hp * DifficultyRate();
  base.Atk = m_cfg->Atk;
  base.HpCount = m_cfg->HpCount;
  base.MoveSpeed = m_cfg->MoveSpeed;
  // A rate of zero means that none was given. Multiplying by it would leave the monster without
  // health.
  if (param.m_hpAddRate != FP::Zero) hp *= param.m_hpAddRate;
  if (param.m_atkAddRate != FP::Zero) base.Atk = (base.Atk * param.m_atkAddRate).AsInt();
  const LevelBaseConfig* level = Context().logic ? Context().logic->GetLevelBaseCfg() : nullptr;
  if (level && !Context().IsSkillEditor) {
    hp *= 1 + level->HpAddRate;
    // The level rates are additions to one: an AttackAddRate of 0.5 turns an attack of 10 into 15.
    base.Atk = (base.Atk * (1 + level->AttackAddRate)).AsInt();
  }
  // Has to be written before InitWorldBossAttr, which scales base.Hp further.
  base.Hp = hp.AsInt();
  if (const auto* growth = Context().cfg->Buff.GetPlayerExpAttrCfg(m_cfg->Level)) {
    Data->DefenseFactor = growth->MonsterDefenseFactor;
  }
  InitWorldBossAttr();
  InitExtDefaultAttr();
}

// Old roles may meet stronger monsters, and players who have failed often meet weaker ones.
FP MonsterEntity::DifficultyRate() const {
  const ChapterConfig* chapter = Context().logic ? Context().logic->GetCurChapterConfig() : nullptr;
  if (!chapter) return 1;
  const BattlePlayerCreateParam& player = OwnPlayer->CreateParam();
  FP rate = 1, decay;
  if (chapter->CreateDay > 0 && player.CreateRoleDays >= chapter->CreateDay) rate = chapter->CreateDayCoef;
  // The current try counts as one more failure. With 2 allowed, one recorded failure changes
  // nothing (2 is not above 2), and the second one starts the decay.
  const int32_t failures = player.FailureCount + 1, allowed = chapter->FailureCount;
  if (allowed > 0 && allowed < failures && chapter->FailureDecayCoef > FP::Zero &&
      chapter->FailureDecayLimit > 0) {
    // The limit caps the steps beyond the allowed number. With 7 recorded failures, 2 allowed, a
    // limit of 3 and a coefficient of 0.1: min(8, 5) - 2 = 3 steps, so the decay is 0.3 and 0.7 of
    // the rate remains.
    decay = (std::min(failures, allowed + chapter->FailureDecayLimit) - allowed) * chapter->FailureDecayCoef;
  }
  return (1 - decay) * rate;
}

void MonsterEntity::InitWorldBossAttr() {
  const BattleLevelLogic* logic = Context().logic;
  if (!logic) return;
  const bool isHell = logic->LogicType() == BattleLevelLogicType::TeamHellType;
  if (!isHell && !logic->IsBossBattle()) return;
  const BattleWorldBossData& boss = logic->StartParam().WorldBossData;
  FP bars = boss.HpBarNumBase;
  if (isHell) {
    bars = Context().cfg->Level.GetTeamHellHpRatio(CreateData.m_monsterParam->m_waveVisualID);
  }
  // The number of bars is a divisor below, so zero becomes one.
  if (bars == FP::Zero) bars = 1;
  ActorAttrData& base = Data->BaseData();
  // The health ratio is split: as much of it as there are bars goes into Hp, and the rest
  // multiplies HpCount. A ratio of 6 with 3 bars gives three times the Hp and twice the HpCount; a
  // ratio of 2 with 3 bars doubles Hp and leaves HpCount alone.
  if (boss.HPRatio > FP::EN3) base.Hp = (base.Hp * TSMath::Min(boss.HPRatio, bars)).AsInt();
  base.HpCount = (base.HpCount * TSMath::Max(1, boss.HPRatio / bars)).AsInt();
  Data->RegAttrImpact().AddAttrImpact(ActorAttrDataType::Atk, ActorAttrAddType::MUL_PERCENT_VAL, boss.AtkRatio);
}

void MonsterEntity::InitExtDefaultAttr() {
  // An empty first entry ends the whole step, even if later ones are filled. Gaps after the first
  // entry are skipped one by one.
  if (m_cfg->DefaultAttr[0].DataType == ActorAttrDataType::None) return;
  ActorAttrImpactMgr& impacts = Data->RegAttrImpact();
  for (const ResAttrImpactData& impact : m_cfg->DefaultAttr) {
    if (impact.DataType != ActorAttrDataType::None) impacts.AddAttrImpact(impact);
  }
}

// Needs a level logic in the context. Without a current wave manager the answer is false.
bool MonsterEntity::IsWaveFuncLimitType() const {
  const LevelMonsterMgr* waves = Context().logic->GetCurLevelMonsterMgr();
  return waves && waves->IsWaveFuncLimitType(CreateData.m_monsterParam->m_waveID);
}

LimitTimeInfo MonsterEntity::GetWaveFuncLimitTimeInfo() const {
  const LevelMonsterMgr* waves = Context().logic->GetCurLevelMonsterMgr();
  return waves ? waves->GetWaveFuncLimitTimeInfo(CreateData.m_monsterParam->m_waveID) : LimitTimeInfo();
}

// A second theft replaces the plants of the first one, which are lost. The countdown of the first goes on, so the
// second one is over in half the time.
void MonsterEntity::StealingPlant(const OrderedList<ActorEntity*>& targets, FP stealingPlantTime) {
  // With no targets a theft that is under way keeps its plants and its time.
  if (targets.Empty()) return;
  m_stealingPlantCreateParams.Clear();
  m_stealingPlantTime = stealingPlantTime;
  for (ActorEntity* target : targets) {
    auto* plant = dynamic_cast<PlantEntity*>(target);
    if (!plant || plant->IsDestroyed()) continue;
    // The copy is taken before the plant is destroyed, since the item that comes back is built
    // from it.
    m_stealingPlantCreateParams.Add(plant->CreateData.m_plantCreateParam->Clone());
    OwnPlayer->m_plantMgr->DestroyPlant(*plant);
  }
  SendVisualEvent(EntityVisualEvent::ACOTR_STEALING_PLANT, Queueing::Merge);
  FTimer countdown;
  Context().timerMgr->CreateLoopFrameTimer(countdown, "StealingPlant",
                                           TimerAction::Of<&MonsterEntity::OnUpdateStealingPlantTime>(this));
  // Kept so that OnDestroy can stop the timer, whose callback is bound to this monster. The timer
  // isn't removed when the time runs out; from then on its calls end at the empty list in
  // GoBackStealingPlant.
  m_stealingPlantTimers.Add(countdown);
}

void MonsterEntity::OnUpdateStealingPlantTime() {
  // The time is tested before it is reduced, so the plants return one call after it has reached
  // zero.
  if (m_stealingPlantTime <= FP::Zero) return GoBackStealingPlant();
  m_stealingPlantTime -= Context().deltaTime;
  SendVisualEvent(EntityVisualEvent::ACOTR_STEALING_PLANT_TIME, m_stealingPlantTime, Queueing::Merge);
}

void MonsterEntity::GoBackStealingPlant() {
  // Makes repeated calls harmless: the timers and OnDestroy may come here when nothing is held.
  if (m_stealingPlantCreateParams.Empty()) return;
  for (const PlantCreateParam& plant : m_stealingPlantCreateParams) {
    BattleItemData& item = OwnPlayer->m_mergeMgr->CreateItemToAwating(plant.m_plantID, plant.m_mergeLv, 0);
    item.ResidueHp = plant.m_residueHp;
    item.SwallowNum = plant.m_swallowNum;
    // The item starts from where the monster is now, not from the plant's old cell.
    item.FromPos = Position();
  }
  m_stealingPlantCreateParams.Clear();
  m_stealingPlantTime = FP::Zero;
  Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_AWAITING_ITEM_INIT, OwnPlayer->PlayerID);
}

void MonsterEntity::OnDestroy() {
  // The plants go back first, while the monster still has its position and player. A monster that
  // dies in the middle of a theft thus loses none of them.
  GoBackStealingPlant();
  for (FTimer& countdown : m_stealingPlantTimers) Context().timerMgr->DestroyTimer(countdown);
}

}  // namespace BattleCore
