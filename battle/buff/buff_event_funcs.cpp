// Behaviours that give or remove buffs at an event: hits, kills, deaths, other buffs, skills and levels.
#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/buff/buff_hook_func.h"
#include "battle/shot/damage_info.h"

namespace BattleCore {
namespace {

// Who gets the buff after a hit. Caster is the one who hits, which need not be the one who cast
// the buff; another number in the parameters gives it to nobody.
enum AddBuffTargetType { Caster = 1, Target = 2 };

// The base of these behaviours. Dead actors get no buffs.
template <class T, auto News>
class EventFunc : public BuffListenFunc<T, News> {
 protected:
  void AddToLiving(ActorRef actor, int32_t buffId) const {
    if (!ActorEntityHelper::IsDied(actor)) this->AddBuff(actor, buffId);
  }
  // For behaviours whose bearer does the hitting: m_owner is the one who hits, and hitActor the
  // one who is hit.
  void AddAfterHit(int32_t targetType, ActorRef hitActor, int32_t buffId) const {
    if (targetType == Caster) AddToLiving(this->m_owner, buffId);
    if (targetType == Target) AddToLiving(hitActor, buffId);
  }
  bool IsOwnSide(const ActorEntity& actor) const { return actor.Side == this->m_owner.Remains()->Side; }
  // The shoot id 0 stands for all shots.
  static bool IsShoot(int32_t wanted, int32_t shootId) { return wanted == 0 || wanted == shootId; }
};

// Gives a buff by chance when the bearer hits somebody, filtered by skill and shot. The parameters
// are skill, shot, chance in ten-thousandths, buff, receiver, and 1 if hits without a skill don't
// count.
struct BuffFuncHitAddBuff : EventFunc<BuffFuncHitAddBuff, &BearerNews::SkillImpact> {
  void ReadParams() override {
    m_triggleSkillId = Param(0);
    m_triggleShootId = Param(1);
    m_rate = TenThousandths(2);
    m_addBuffId = Param(3);
    m_targetType = Param(4);
    m_skillDamage = Param(5) == 1;
  }
  void Heard(ActorRef target, DamageInfo& damage, const SkillImpactData& impact, const SkillImpactSource& source) {
    // Negative damage is healing and is left out, but a hit for zero passes.
    if (damage.damage < 0 || (m_skillDamage && source.m_skillId == 0)) return;
    if (!IsShoot(m_triggleShootId, impact.m_shootId) || !IsBearersSkill(m_triggleSkillId, source.m_skillId))
      return;
    // The chance comes last, so a hit that fails a filter draws no number. Moving it up would
    // change the sequence of random numbers for everything that follows.
    if (TestRate(m_rate)) AddAfterHit(m_targetType, target, m_addBuffId);
  }

  int32_t m_triggleSkillId = 0, m_triggleShootId = 0, m_addBuffId = 0, m_targetType = 0;
  bool m_skillDamage = false;
  FP m_rate;
};

// Like the behaviour above, but with a condition on the target's hit points in place of a chance,
// so it draws no numbers.
struct BuffFuncHitAddBuff2 : EventFunc<BuffFuncHitAddBuff2, &BearerNews::SkillImpact> {
  enum BuffFuncHitAddBuffCondition { BelowHp = 1 };

  void ReadParams() override {
    m_triggleSkillId = Param(0);
    m_conditionType = Param(1);
    m_conditionParam = TenThousandths(2);
    m_addBuffId = Param(3);
    m_targetType = Param(4);
  }
  void Heard(ActorRef target, DamageInfo& damage, const SkillImpactData&, const SkillImpactSource& source) {
    if (damage.damage < 0 || !IsBearersSkill(m_triggleSkillId, source.m_skillId)) return;
    // The limit itself still counts: with 5000 a target at exactly half of its hit points passes,
    // and one at 0.51 doesn't. A condition type other than BelowHp gives nothing.
    if (m_conditionType != BelowHp || !target || target->Data->HpPercent() > m_conditionParam) return;
    AddAfterHit(m_targetType, target, m_addBuffId);
  }

  int32_t m_triggleSkillId = 0, m_conditionType = 0, m_addBuffId = 0, m_targetType = 0;
  FP m_conditionParam;
};

// Gives a buff when the bearer hits somebody of another side who is in a given state.
struct BuffFuncHitAddbuffByState : EventFunc<BuffFuncHitAddbuffByState, &BearerNews::SkillImpact> {
  void ReadParams() override {
    m_skillId = Param(0);
    m_stateId = Param(1);
    m_addBuff = Param(2);
    m_targetType = Param(3);
  }
  void Heard(ActorRef target, DamageInfo& damage, const SkillImpactData&, const SkillImpactSource& source) {
    if (damage.damage < 0 || !target || IsOwnSide(*target) || !IsSkill(*target, source.m_skillId)) return;
    // A negative id asks for a negative state of whatever kind, zero asks for nothing, and a
    // positive id asks for that very state.
    if (m_stateId < 0 ? !IsNegative(target) : m_stateId > 0 && !IsInState(target, m_stateId)) return;
    AddAfterHit(m_targetType, target, m_addBuff);
  }
  // Differs from other behaviours: -2 is the weapon of the target, and 0 means only hits without a skill.
  bool IsSkill(const ActorEntity& target, uint32_t skillId) const {
    if (m_skillId == -2) return target.WeaponSkillId == skillId;
    // Negative ids other than -2 accept each skill. Zero is compared like an ordinary id, so it
    // matches hits whose skill id is 0.
    return m_skillId < 0 || static_cast<uint32_t>(m_skillId) == skillId;
  }

  int32_t m_skillId = 0, m_stateId = 0, m_addBuff = 0, m_targetType = 0;
};

// The counterpart for a bearer who is hit. The attacker must be of another side, and the chance is
// drawn after all the filters.
struct BuffFuncBeHitAddBuff : EventFunc<BuffFuncBeHitAddBuff, &BearerNews::SkillImpacted> {
  void ReadParams() override {
    m_triggleSkillId = Param(0);
    m_triggleShootId = Param(1);
    m_rate = TenThousandths(2);
    m_addBuffId = Param(3);
    m_targetType = Param(4);
    m_needCrit = Param(5) == 1;
  }
  void Heard(ActorRef attacker, DamageInfo& damage, const SkillImpactData& impact,
             const SkillImpactSource& source) {
    const ActorEntity* shooter = attacker.Remains();  // he may be gone, because his bullet took a while
    if (damage.damage < 0 || !shooter || IsOwnSide(*shooter) || (m_needCrit && !damage.isCrit)) return;
    // Ids from 1 up must match exactly, and -2 below means the weapon skill of the shooter. Zero
    // and -1 fall through both checks and accept every skill.
    if (m_triggleSkillId >= 1 && static_cast<uint32_t>(m_triggleSkillId) != source.m_skillId) return;
    if (!IsShoot(m_triggleShootId, impact.m_shootId)) return;
    if (m_triggleSkillId == -2 && shooter->WeaponSkillId != source.m_skillId) return;
    if (!TestRate(m_rate)) return;
    // As after the bearer's own hits, 1 is the one who hits and 2 the one who is hit, but here the
    // latter is the bearer. 3 means the same as 2.
    if (m_targetType == 1) AddToLiving(attacker, m_addBuffId);
    if (m_targetType == 2 || m_targetType == 3) AddToLiving(m_owner, m_addBuffId);
  }

  int32_t m_triggleSkillId = 0, m_triggleShootId = 0, m_addBuffId = 0, m_targetType = 0;
  bool m_needCrit = false;
  FP m_rate;
};

struct BuffFuncHurtAddBuff : EventFunc<BuffFuncHurtAddBuff, &BearerNews::ActorHpChg> {
  void ReadParams() override {
    m_rate = TenThousandths(0);
    m_addBuffId = Param(1);
  }
  void Heard(FP, bool isDecrease) {
    // Listens to the hit points and not to hits, so the cause of a loss plays no part. A gain
    // draws no number.
    if (isDecrease && TestRate(m_rate)) AddToLiving(m_owner, m_addBuffId);
  }

  FP m_rate;
  int32_t m_addBuffId = 0;
};

struct BuffFuncKillEnemyAddBuff : EventFunc<BuffFuncKillEnemyAddBuff, &BearerNews::KillEntity> {
  void ReadParams() override {
    m_triggleSkillId = Param(0);
    m_triggleShootId = Param(1);
    m_rate = TenThousandths(2);
    m_addBuffId = Param(3);
  }
  void Heard(ActorRef victim, uint32_t skillId, int32_t shootId) {
    if (!victim || ActorEntityHelper::IsDied(m_owner) || !IsShoot(m_triggleShootId, shootId)) return;
    if (!IsBearersSkill(m_triggleSkillId, skillId) || !TestRate(m_rate)) return;
    const BufferItem* held = m_buffMgr->GetBuffItem(m_addBuffId);
    // A buff that has its maximum of stacks isn't given again. The chance has been drawn by then,
    // so a full buff doesn't save a random number.
    if (!held || held->BuffStackNum < held->BuffMaxStackNum) AddBuff(m_owner, m_addBuffId);
  }

  int32_t m_triggleSkillId = 0, m_triggleShootId = 0, m_addBuffId = 0;
  FP m_rate;
};

// Gives a buff after a number of monsters has died, whoever has killed them.
class BuffFuncKillEnemyNumAddBuff : public BuffBaseFunc {
  void OnCreate() override {
    m_num = Param(0);
    m_buffID = Param(1);
    m_buffID1 = Param(2);
    // The list belongs to the actor manager and not to the bearer, so OnDestroy has to take this
    // object off it, or a later death would call a behaviour that no longer exists.
    Context().actorMgr->OnActorDieAction.Add<&BuffFuncKillEnemyNumAddBuff::OnDie>(this);
    if (m_num >= 1) return;
    Context().Report(ReportLevel::Fatal, Format("BuffID:{0},功能值参数1不能小于等于0", m_buffItem->BuffID));
  }
  void OnDestroy() override {
    Context().actorMgr->OnActorDieAction.Remove<&BuffFuncKillEnemyNumAddBuff::OnDie>(this);
  }
  void OnDie(ActorEntity& actor) {
    if (!ActorEntityHelper::IsMonsterActor(actor)) return;
    ++m_recordNum;
    // Takes the number off before giving the buff and keeps the rest: with m_num at 3, seven
    // deaths give the buff at the third and the sixth and leave 1. Without the test for m_num > 0
    // a number of zero would loop forever, since OnCreate reports it but still subscribes.
    while (m_num > 0 && m_recordNum >= m_num) {
      m_recordNum -= m_num;
      AddBuff(m_owner, m_buffID);
      if (m_buffID1 > 0) AddBuff(m_owner, m_buffID1);
    }
  }

  int32_t m_num = 0, m_buffID = 0, m_buffID1 = 0, m_recordNum = 0;
};

// Gives another buff when its own one ends, for whatever reason.
class BuffFuncDeathAddBuff : public BuffBaseFunc {
  void OnCreate() override { m_addBuff = Param(0); }
  void OnDestroy() override { AddBuff(m_owner, m_addBuff); }

  int32_t m_addBuff = 0;
};

struct BuffFuncAddBuffByState : EventFunc<BuffFuncAddBuffByState, &BearerNews::ActorBuffStateChange> {
  void ReadParams() override {
    m_stateId1 = Param(0);
    m_stateId2 = Param(1);
    m_addBuff = Param(2);
    m_param = Param(3);
  }
  void Heard(int32_t state, bool isSet) {
    // Either of the two states is enough. With m_param at 1 the buff is also dropped when one of
    // them is cleared; with other values it stays.
    if (state != m_stateId1 && state != m_stateId2) return;
    if (isSet) {
      AddBuff(m_owner, m_addBuff);
    } else if (m_param == 1) {
      AskToDrop(m_owner, m_addBuff);
    }
  }

  int32_t m_stateId1 = 0, m_stateId2 = 0, m_addBuff = 0, m_param = 0;
};

struct BuffFuncPlaySkillAddBuff : EventFunc<BuffFuncPlaySkillAddBuff, &BearerNews::ActorSkillPlay> {
  void ReadParams() override {
    m_skillID1 = Param(0);
    m_skillID2 = Param(1);
    m_skillID3 = Param(2);
    m_buffID = Param(3);
    m_limitCnt = Param(4);
    m_ownBuffID = m_buffItem->BuffID;
  }
  void Heard(uint32_t skillId) {
    const auto skill = static_cast<int32_t>(skillId);
    if (skill != m_skillID1 && skill != m_skillID2 && skill != m_skillID3) return;
    AddBuff(m_owner, m_buffID);
    // The stacks are read after the buff was given, so the new one counts. With a limit of 2 the
    // second matching skill ends the behaviour's own buff. This must stay the last step, because
    // the removal takes this object with it. A limit below 1 means no end.
    if (m_limitCnt >= 1 && m_buffMgr->GetBuffStackNum(m_buffID) >= m_limitCnt) m_buffMgr->RmvBuff(m_ownBuffID);
  }

  int32_t m_skillID1 = 0, m_skillID2 = 0, m_skillID3 = 0, m_buffID = 0, m_limitCnt = 0, m_ownBuffID = 0;
};

struct BuffFuncLevelUpAddBuff : EventFunc<BuffFuncLevelUpAddBuff, &BearerNews::ActorExpLevelChg> {
  void ReadParams() override {
    m_levelCodition = Param(0);
    m_addBuff = Param(1);
    // Checks the present level too, since a bearer who is already high enough may not get another
    // level for a long time.
    Heard(0, m_owner->Data->ExpLevel());
  }
  void Heard(int32_t, int32_t level) {
    // The flag is set only once the level is reached, because || skips the exchange before that.
    // From then on further levels give nothing.
    if (level < m_levelCodition || std::exchange(m_haveAdd, true)) return;
    AddBuff(m_owner, m_addBuff);
  }

  int32_t m_levelCodition = 0, m_addBuff = 0;
  bool m_haveAdd = false;
};

class BuffFuncAddBuffToMaster : public BuffBaseFunc {
  void OnCreate() override { AddBuff(m_owner, Param(0)); }
};

// Acts when a buff of the bearer reaches a number of stacks, or a multiple of it.
template <class T>
struct CheckBuffStackFunc : EventFunc<T, &BearerNews::ActorBuffAdd> {
  void ReadParams() override {
    m_buffID = this->Param(0);
    m_stackNum = this->Param(1);
    m_otherBuffID = this->Param(2);
  }
  void Heard(BufferItem& item) {
    // The derived type supplies Passed and decides there whether to give or to drop the other
    // buff. The cast picks it at compile time, so Passed needn't be virtual.
    if (item.BuffID == m_buffID && IsCount(item.BuffStackNum)) static_cast<T*>(this)->Passed(m_otherBuffID);
  }
  // -1 accepts each number of stacks and 0 only zero, which also keeps the remainder from dividing
  // by zero. With 2, a buff that grows from 2 to 4 stacks passes twice, at 2 and at 4.
  bool IsCount(int32_t stacks) const {
    if (m_stackNum == -1) return true;
    return m_stackNum == 0 ? stacks == 0 : stacks % m_stackNum == 0;
  }

  int32_t m_buffID = 0, m_stackNum = 0, m_otherBuffID = 0;
};
struct BuffFuncCheckBuffStackAddBuff : CheckBuffStackFunc<BuffFuncCheckBuffStackAddBuff> {
  void Passed(int32_t buffId) { AddBuff(m_owner, buffId); }
};
struct BuffFuncCheckBuffStackRemoveBuff : CheckBuffStackFunc<BuffFuncCheckBuffStackRemoveBuff> {
  void Passed(int32_t buffId) {
    // Asks for the drop instead of removing at once: the buff may be the very one whose adding is
    // being reported at this moment.
    if (!ActorEntityHelper::IsDied(m_owner)) AskToDrop(m_owner, buffId);
  }
};

class BuffFuncBuffExistReplaceBuff : public BuffBaseFunc {
  void OnCreate() override {
    // The swap happens once, at creation, and depends on the removal: if the first buff wasn't
    // there to be removed, the second isn't given.
    if (m_buffMgr->RmvBuff(Param(0))) AddBuff(m_owner, Param(1));
  }
};

// Gives a buff when its own buff, or another one, has enough stacks.
class BuffFuncAddbuffByStackNum : public BuffBaseFunc {
  enum BuffAddType { Owner = 1, BuffAdd = 2, Player = 3 };

  void OnCreate() override {
    m_needStackNum = Param(0);
    m_buffId = Param(1);
    m_buffAddType = Param(2);
    m_rmvBuffId = Param(3);
    m_otherStackNumBuffID = Param(4);
    // Without another buff to watch, the behaviour's own stacks decide, now and in OnStackChanged.
    // With one, nothing is checked yet: the stacks it has already don't count until they change.
    if (m_otherStackNumBuffID < 1) return CheckAdd(0);
    m_owner->Event.SendBuffStackNumChange.Add<&BuffFuncAddbuffByStackNum::OnStackNum>(this);
  }
  void OnDestroy() override {
    // Remains is used because the bearer may have gone by the time the buff is destroyed.
    m_owner.Remains()->Event.SendBuffStackNumChange.Remove<&BuffFuncAddbuffByStackNum::OnStackNum>(this);
  }
  void OnStackChanged() override {
    if (m_otherStackNumBuffID == 0) CheckAdd(0);
  }
  void OnStackNum(int32_t buffId, int32_t stacks) {
    if (stacks >= 1 && buffId == m_otherStackNumBuffID && stacks >= m_needStackNum) CheckAdd(stacks);
  }
  void CheckAdd(int32_t otherStacks) {
    // Enough stacks of either buff will do. Callers without another buff pass 0, which then leaves
    // the decision to the behaviour's own stacks.
    if (Stacks() < m_needStackNum && (otherStacks <= 0 || otherStacks < m_needStackNum)) return;
    const ActorRef receiver = m_buffAddType == BuffAdd ? m_buffItem->CasterEntity : m_owner;
    const bool isKnown = m_buffAddType >= Owner && m_buffAddType <= Player;
    // BuffAdd gives the buff to the caster of this one, the other types to the bearer. Player
    // skips the test for death. An unknown type gives nothing, but the removal below is still
    // asked for.
    if (isKnown && (m_buffAddType == Player || !ActorEntityHelper::IsDied(receiver))) AddBuff(receiver, m_buffId);
    if (m_rmvBuffId != 0) AskToDrop(m_owner, m_rmvBuffId);
  }

  int32_t m_needStackNum = 1, m_buffId = 0, m_buffAddType = 0, m_rmvBuffId = 0, m_otherStackNumBuffID = 0;
};

}  // namespace

std::span<const BuffFuncRow> BuffEventFuncs() {
  // Static, because the returned span only points to the rows and would dangle with a local array.
  static constexpr BuffFuncRow kFuncs[] = {
      {BuffFuncType::FuncHitAddBuff, MakeFunc<BuffFuncHitAddBuff>},
      {BuffFuncType::FuncKillEnemyAddBuff, MakeFunc<BuffFuncKillEnemyAddBuff>},
      {BuffFuncType::FuncBeHitAddBuff, MakeFunc<BuffFuncBeHitAddBuff>},
      {BuffFuncType::FuncHurtAddBuff, MakeFunc<BuffFuncHurtAddBuff>},
      {BuffFuncType::FuncAddbuffByStackNum, MakeFunc<BuffFuncAddbuffByStackNum>},
      {BuffFuncType::FuncHitAddbuffByState, MakeFunc<BuffFuncHitAddbuffByState>},
      {BuffFuncType::FuncAddBuffByState, MakeFunc<BuffFuncAddBuffByState>},
      {BuffFuncType::FuncHitAddBuff2, MakeFunc<BuffFuncHitAddBuff2>},
      {BuffFuncType::FuncLevelUpAddBuff, MakeFunc<BuffFuncLevelUpAddBuff>},
      {BuffFuncType::FuncDeathAddBuff, MakeFunc<BuffFuncDeathAddBuff>},
      {BuffFuncType::FuncKillEnemyNumAddBuff, MakeFunc<BuffFuncKillEnemyNumAddBuff>},
      {BuffFuncType::FuncBuffExistReplaceBuff, MakeFunc<BuffFuncBuffExistReplaceBuff>},
      {BuffFuncType::FuncCheckBuffStackAddBuff, MakeFunc<BuffFuncCheckBuffStackAddBuff>},
      {BuffFuncType::FuncPlaySkillAddBuff, MakeFunc<BuffFuncPlaySkillAddBuff>},
      {BuffFuncType::FuncCheckBuffStackRemoveBuff, MakeFunc<BuffFuncCheckBuffStackRemoveBuff>},
      {BuffFuncType::FuncAddBuffToMaster, MakeFunc<BuffFuncAddBuffToMaster>},
  };
  return kFuncs;
}

}  // namespace BattleCore
