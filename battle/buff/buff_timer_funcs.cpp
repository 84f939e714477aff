// Behaviours that give the bearer buffs by time: while his hit points are low, when he has hit nobody for a while,
// or at an interval.
#include "battle/actor/actor_data.h"
#include "battle/buff/buff_hook_func.h"
#include "battle/num/ts_math.h"
#include "battle/shot/damage_info.h"

namespace BattleCore {
namespace {

// Gives a buff while hit points are low, a few times, with an interval between them.
class BuffFuncHpBelowTriggeAddBuff : public BuffBaseFunc {
  void OnCreate() override {
    m_hpPercent = FP(Param(0)) / 10000;
    m_buffID = Param(1);
    m_maxTriggerCount = static_cast<uint32_t>(Param(2));
    m_interval = Param(3);
    m_owner->Event.ActorHpChg.Add<&BuffFuncHpBelowTriggeAddBuff::OnHpChg>(this);
    if (m_owner->Data->HpPercent() > FP::Zero) OnHpChg(m_owner->Data->HpPercent(), false);
  }
  void OnDestroy() override {
    m_owner.Remains()->Event.ActorHpChg.Remove<&BuffFuncHpBelowTriggeAddBuff::OnHpChg>(this);
    StopTimer(m_tickTimer);
  }
  void OnHpChg(FP hpPercent, bool) {
    if (m_triggerCount >= m_maxTriggerCount || hpPercent >= m_hpPercent) return StopTimer(m_tickTimer);
    if (!FTimer::IsNull(m_tickTimer)) return;
    StartLoopTimer<&BuffFuncHpBelowTriggeAddBuff::Tick>(this, m_tickTimer, "add buff func tick", m_interval);
    Tick();
  }
  // Never acts in the first moment of a battle, because then the time isn't later than m_nextAddBuffTime, which is
  // 0.
  void Tick() {
    if (m_nextAddBuffTime < Now() && m_triggerCount < m_maxTriggerCount) {
      AddBuff(m_owner, m_buffID);
      ++m_triggerCount;
      m_nextAddBuffTime = Now() + m_interval;
    }
    if (m_triggerCount >= m_maxTriggerCount) StopTimer(m_tickTimer);
  }

  FP m_hpPercent, m_interval, m_nextAddBuffTime;
  int32_t m_buffID = 0;
  uint32_t m_maxTriggerCount = 0, m_triggerCount = 0;
  FTimer m_tickTimer;
};

// Gives a buff each time that a certain share of hit points was lost, in one hit or several.
struct BuffFuncSelfBelowTriggeAddBuff : BuffListenFunc<BuffFuncSelfBelowTriggeAddBuff, &BearerNews::ActorHpChg> {
  void ReadParams() override {
    m_hpPercent = TenThousandths(0);
    m_addBuff = Param(1);
  }
  void Heard(FP hpPercent, bool) {
    m_reduceHpPercent += TSMath::Max(m_lastHpPercent - hpPercent, 0);
    m_lastHpPercent = hpPercent;
    if (m_reduceHpPercent < m_hpPercent) return;
    m_reduceHpPercent = 0;
    AddBuff(m_owner, m_addBuff);
  }

  FP m_hpPercent, m_reduceHpPercent;
  FP m_lastHpPercent = 1;
  int32_t m_addBuff = 0;
};

// Gives a buff as long as the bearer hits nobody. Despite the name, being hit doesn't matter.
class BuffFuncNoBeHitAddbuff : public BuffBaseFunc {
  void OnCreate() override {
    m_triggleTime = TenThousandths(0);
    m_addBuffId = Param(1);
    m_triggleIntervalTime = TenThousandths(2);
    m_owner->Event.SkillImpact.Add<&BuffFuncNoBeHitAddbuff::OnHit>(this);
    m_lastHitTime = Now();
    StartFrameTimer<&BuffFuncNoBeHitAddbuff::Tick>(this, m_tickTimer, "No Be Hit add buff func tick");
  }
  void OnDestroy() override {
    m_owner.Remains()->Event.SkillImpact.Remove<&BuffFuncNoBeHitAddbuff::OnHit>(this);
    StopTimer(m_tickTimer);
  }
  void OnHit(ActorRef, DamageInfo& damage, const SkillImpactData&, const SkillImpactSource&) {
    if (damage.damage >= 0) m_lastHitTime = Now();
  }
  void Tick() {
    if (Now() - m_lastHitTime <= m_triggleTime || Now() - m_lastTrrigleTime <= m_triggleIntervalTime) return;
    AddBuff(m_owner, m_addBuffId);
    m_lastTrrigleTime = Now();
  }

  FP m_triggleTime, m_triggleIntervalTime, m_lastHitTime, m_lastTrrigleTime;
  int32_t m_addBuffId = 0;
  FTimer m_tickTimer;
};

class BuffFuncIntervalTimeAddBuff : public BuffBaseFunc {
  void OnCreate() override {
    m_buffID = Param(1);
    StartLoopTimer<&BuffFuncIntervalTimeAddBuff::Tick>(this, m_timer, "BuffFuncIntervalTimeAddBuff.AddBuff",
                                                       TenThousandths(0));
  }
  void OnDestroy() override { StopTimer(m_timer); }
  void Tick() { AddBuff(m_owner, m_buffID); }

  int32_t m_buffID = 0;
  FTimer m_timer;
};

// Gives two buffs in turn. When the behaviour ends, the buff that the bearer has then stays.
class BuffFuncIntervalTimeAddTwoBuff : public BuffBaseFunc {
  void OnCreate() override {
    const FP time = TenThousandths(0);
    if (time <= FP::Zero) return;
    m_buffID1 = Param(1);
    m_curBuff = m_buffID2 = Param(2);
    Switch();
    StartLoopTimer<&BuffFuncIntervalTimeAddTwoBuff::Switch>(this, m_timer, "BuffFuncIntervalTimeAddTwoBuff", time);
  }
  void OnDestroy() override { StopTimer(m_timer); }
  void Switch() {
    m_buffMgr->RmvBuff(m_curBuff);
    m_curBuff = m_curBuff == m_buffID1 ? m_buffID2 : m_buffID1;
    AddBuff(m_owner, m_curBuff);
  }

  int32_t m_buffID1 = 0, m_buffID2 = 0, m_curBuff = 0;
  FTimer m_timer;
};

// Always gives the first buff, after two delays in turn. The second buff only decides whether there is a second
// delay.
class BuffFuncLoopAddBuff : public BuffBaseFunc {
  enum BuffFuncLoopAddBuffLoopType { None = 0, AllLoop = 1, LoopBuff2 = 2 };

  void OnCreate() override {
    m_delayAddBuffTime1 = TenThousandths(0);
    m_buffID1 = Param(1);
    m_delayAddBuffTime2 = TenThousandths(2);
    m_buffID2 = Param(3);
    m_loopType = Param(4);
    m_buffLoopMaxCnt = Param(5);
    StartStep1();
  }
  void OnDestroy() override { StopTimer(m_timer); }

  void StartStep1() {
    if (m_delayAddBuffTime1 <= FP::Zero || m_buffID1 < 1) return;
    StopTimer(m_timer);
    StartOnceTimer<&BuffFuncLoopAddBuff::Step1>(this, m_timer, "BuffFuncLoopAddBuff1", m_delayAddBuffTime1);
  }
  void Step1() {
    AddBuff(m_owner, m_buffID1);
    StartStep2();
  }
  void StartStep2() {
    if (m_delayAddBuffTime2 <= FP::Zero || m_buffID2 < 1) {
      if (TakeLoop() && m_loopType == AllLoop) StartStep1();
      return;
    }
    StopTimer(m_timer);
    StartOnceTimer<&BuffFuncLoopAddBuff::Step2>(this, m_timer, "BuffFuncLoopAddBuff2", m_delayAddBuffTime2);
  }
  void Step2() {
    AddBuff(m_owner, m_buffID1);
    if (!TakeLoop()) return;
    if (m_loopType == LoopBuff2) StartStep2();
    if (m_loopType == AllLoop) StartStep1();
  }
  bool TakeLoop() {
    if (m_buffLoopCnt >= m_buffLoopMaxCnt) return false;
    ++m_buffLoopCnt;
    return true;
  }

  FP m_delayAddBuffTime1, m_delayAddBuffTime2;
  int32_t m_buffID1 = 0, m_buffID2 = 0, m_loopType = None, m_buffLoopMaxCnt = 0, m_buffLoopCnt = 0;
  FTimer m_timer;
};

// This was meant for a wall that is defended, which no level has.
struct BuffWallHpBelowTriggeAddBuff : BuffBaseFunc {};

}  // namespace

std::span<const BuffFuncRow> BuffTimerFuncs() {
  static constexpr BuffFuncRow kFuncs[] = {
      {BuffFuncType::FuncHpBelowTriggeAddBuff, MakeFunc<BuffFuncHpBelowTriggeAddBuff>},
      {BuffFuncType::FuncNoBeHitAddbuff, MakeFunc<BuffFuncNoBeHitAddbuff>},
      {BuffFuncType::FuncIntervalTimeAddBuff, MakeFunc<BuffFuncIntervalTimeAddBuff>},
      {BuffFuncType::FuncIntervalTimeAddTwoBuff, MakeFunc<BuffFuncIntervalTimeAddTwoBuff>},
      {BuffFuncType::FuncSelfBelowTriggeAddBuff, MakeFunc<BuffFuncSelfBelowTriggeAddBuff>},
      {BuffFuncType::FuncLoopAddBuff, MakeFunc<BuffFuncLoopAddBuff>},
      {BuffFuncType::FuncWallHpBelowTriggeAddBuff, MakeFunc<BuffWallHpBelowTriggeAddBuff>},
  };
  return kFuncs;
}

}  // namespace BattleCore
