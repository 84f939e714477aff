// Behaviours that act once: they add builds, tips or offers, end buffs, kill the bearer, or revive him.
#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/buff/buff_base_func.h"
#include "battle/entity/visual_records.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

// Supplies behaviours that do their work when the buff begins, or that prepare a single later act
// there. OnCreate reads the parameters by position; those that wait start a timer or listen for
// deaths, and OnDestroy takes back what is tied to the buff's life. The table at the end links the
// behaviour numbers to the classes that are made for them.
class BuffFuncAddBuild : public BuffBaseFunc {
  void OnCreate() override {
    if (ActorEntityHelper::IsPlayerActor(m_owner)) m_owner->AddBuild(static_cast<uint32_t>(Param(0)), 0);
  }
};

// Gives the player a build as long as the buff lasts.
class BuffFuncAddBuildBindBuff : public BuffBaseFunc {
  void OnCreate() override {
    m_buildID = static_cast<uint32_t>(Param(0));
    if (ActorEntityHelper::IsPlayerActor(m_owner)) m_owner->AddBuild(m_buildID, 0);
  }
  void OnDestroy() override {
    if (ActorEntityHelper::IsPlayerActor(m_owner)) m_owner->RmvBuild(m_buildID, 0);
  }

  uint32_t m_buildID = 0;
};

class BuffFuncShowTip : public BuffBaseFunc {
  void OnCreate() override {
    if (!m_owner->OwnPlayer) return;
    Context().logic->SendVisualRecord<BuffFuncShowTipParam>(EntityVisualEvent::BUFF_SHOW_TIP, [&](auto& record) {
      record.PlayerID = m_owner->OwnPlayer->PlayerID;
      record.TextID = Param(0);
    });
  }
};

class BuffFuncRandomSkill : public BuffBaseFunc {
  void OnCreate() override {
    if (!ActorEntityHelper::IsPlayerActor(m_owner) || !m_owner->CreateData.m_playerCreateParam) return;
    Context().logic->TriggerRandomSkillEvent(m_owner->CreateData.m_ownPlayer->PlayerID);
  }
};

// Both removals are requests, so the named buff and this one are still there when OnCreate returns
// and go with the next step.
class BuffFuncRemoveBuff : public BuffBaseFunc {
  void OnCreate() override {
    if (ActorEntityHelper::IsDied(m_owner)) return;
    AskToDrop(m_owner, Param(0));
    AskToDrop(m_owner, m_buffItem->BuffID);
  }
};

class BuffFuncRemoveBuffByState : public BuffBaseFunc {
  void OnCreate() override {
    // The ids are gathered in a list of their own first, so the loop doesn't walk the manager's
    // buffs while RmvBuff changes them.
    Scratch<int32_t> buffs(Context().pools);
    m_buffMgr->GetBuffIdByStateId(Param(0), *buffs);
    for (int32_t buffId : *buffs) m_buffMgr->RmvBuff(buffId);
    // A buff that has the very state it clears ends as well.
    m_buffItem->EndsAtOnce = static_cast<int32_t>(m_buffItem->State()) == Param(0);
  }
};

class BuffFuncKillSelf : public BuffBaseFunc {
  void OnCreate() override {
    const FP delay = TenThousandths(0);
    // Without a delay the bearer dies inside OnCreate, and no timer is started. A parameter of
    // 9900 means 0.99 seconds.
    if (delay <= FP::Zero) return Kill();
    m_killTime = Now() + delay;
    StartFrameTimer<&BuffFuncKillSelf::Tick>(this, m_timer, "BuffFuncKillSelf");
  }
  void OnDestroy() override { StopTimer(m_timer); }
  void Tick() {
    if (m_killTime > Now()) return;
    Kill();
    // The timer runs every frame, so it has to be stopped or the kill would be repeated.
    StopTimer(m_timer);
  }
  void Kill() {
    // The death is announced only if TakeAllHp agrees. A hero with an automatic revival left keeps
    // his hit points and gets no Actor_Die.
    if (m_owner && m_owner->Data->TakeAllHp()) m_owner->SendStateEvent(ActorStateEvent::Actor_Die);
  }

  FP m_killTime;
  FTimer m_timer;
};

// Revives the bearer one second after his death, with less attack and fewer hit points. That happens even if the
// buff has ended meanwhile, so the timer belongs to the bearer, not to this object.
class BuffFuncMonsterRevive : public BuffBaseFunc {
  void OnCreate() override {
    m_hpPercent = TenThousandths(0);
    m_atkPercent = TenThousandths(1);
    m_maxHpPercent = TenThousandths(2);
    m_buffID = m_buffItem->BuffID;
    // The event reports the deaths of all actors, so OnDie first has to pick out the bearer.
    Context().actorMgr->OnActorDieAction.Add<&BuffFuncMonsterRevive::OnDie>(this);
  }
  void OnDestroy() override { Context().actorMgr->OnActorDieAction.Remove<&BuffFuncMonsterRevive::OnDie>(this); }
  void OnDie(ActorEntity& actor) {
    if (&actor != m_owner.Get() || !ActorEntityHelper::IsMonsterActor(actor) || actor.Data->ReliveCnt < 1) return;
    ActorData& data = *actor.Data;
    --data.ReliveCnt;
    // Taken from the original maximum, so the loss is the same for each life: with 100 and 0.2001
    // it is 20, which gives 80 and then 60.
    const int32_t reduce = (data.OriginalMaxHp * m_maxHpPercent).AsInt();
    // Nothing would be left to live on, so the remaining lives are cancelled too. With a parameter
    // of 10000 this happens at the first death.
    if (data.MaxHp() <= reduce) {
      Context().Report(
          ReportLevel::Fatal,
          Format("buffID:{0}功能值的扣血量上限参数(参数3)与复活次数有问题,直接扣死了,复活次数还有：{1}", m_buffID,
                 data.ReliveCnt));
      data.ReliveCnt = 0;
      return;
    }
    StopTimer(m_autoReliveTimer);
    // The action holds copies of the values and a reference to the bearer instead of this object,
    // which may be gone when the timer fires.
    m_autoReliveTimer = Context().timerMgr->CreateOnceTimer(
        "auto relive timer", 1,
        TimerAction::Fn(&actor, [bearer = ActorRef(actor), reduce, hp = m_hpPercent, atk = m_atkPercent,
                                 cutsMaxHp = m_maxHpPercent > FP::Zero] {
          if (bearer) Revive(*bearer, hp, atk, cutsMaxHp ? reduce : 0);
        }));
  }
  // The order matters: the base values change first, then the attributes are refreshed, and the
  // healing comes last because it is a share of the lowered maximum. An attack of 1000 with 0.8001
  // becomes 800, and a maximum of 80 with 0.5001 gives 40 hit points.
  static void Revive(ActorEntity& bearer, FP hpPercent, FP atkPercent, int32_t reduce) {
    ActorData& data = *bearer.Data;
    data.BaseData().Atk = (data.BaseData().Atk * atkPercent).AsInt();
    if (reduce != 0) data.SetMaxHp(data.MaxHp() - reduce);
    data.RefreshAttr();
    data.SetHpCount(std::max(1, data.HpCount()));  // his death has taken the last bar
    bearer.SendStateEvent(ActorStateEvent::Actor_Relive);
    ActorEntityHelper::DirectAddHp(bearer, (data.MaxHp() * hpPercent).AsInt());
  }

  int32_t m_buffID = 0;
  FP m_hpPercent, m_atkPercent, m_maxHpPercent;
  FTimer m_autoReliveTimer;
};

// Behaviours of the table for which there is no rule: they do nothing.
struct BuffFuncReplaceDefualtBuild : BuffBaseFunc {};
// These empty types are kept apart because the tests demand a class of its own for each number
// that has one.
struct BuffFuncAddSkillAndOptionTrigger : BuffBaseFunc {};
struct BuffFuncLearnBuildAddBuff : BuffBaseFunc {};
struct BuffSkillRandomAddbuff : BuffBaseFunc {};
struct BuffFuncTargetBuildSkillNumAddBuff : BuffBaseFunc {};

}  // namespace

std::span<const BuffFuncRow> BuffOnceFuncs() {
  // Static, so the returned span stays valid after the call.
  static constexpr BuffFuncRow kFuncs[] = {
      {BuffFuncType::FuncAddBuild, MakeFunc<BuffFuncAddBuild>},
      {BuffFuncType::FuncAddBuildBindBuff, MakeFunc<BuffFuncAddBuildBindBuff>},
      {BuffFuncType::FuncRemoveBuff, MakeFunc<BuffFuncRemoveBuff>},
      {BuffFuncType::FuncRemoveBuffByState, MakeFunc<BuffFuncRemoveBuffByState>},
      {BuffFuncType::FuncMonsterRevive, MakeFunc<BuffFuncMonsterRevive>},
      {BuffFuncType::FuncKillSelf, MakeFunc<BuffFuncKillSelf>},
      {BuffFuncType::FuncRandomSkill, MakeFunc<BuffFuncRandomSkill>},
      {BuffFuncType::FuncShowTip, MakeFunc<BuffFuncShowTip>},
      {BuffFuncType::FuncReplaceDefualtBuild, MakeFunc<BuffFuncReplaceDefualtBuild>},
      {BuffFuncType::FuncAddSkillAndOptionTrigger, MakeFunc<BuffFuncAddSkillAndOptionTrigger>},
      {BuffFuncType::FuncLearnBuildAddBuff, MakeFunc<BuffFuncLearnBuildAddBuff>},
      {BuffFuncType::FuncSkillRandomAddbuff, MakeFunc<BuffSkillRandomAddbuff>},
      {BuffFuncType::FuncTargetBuildSkillNumAddBuff, MakeFunc<BuffFuncTargetBuildSkillNumAddBuff>},
  };
  return kFuncs;
}

}  // namespace BattleCore
