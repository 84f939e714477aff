// The behaviour of a buff: what it does besides adding attributes. Each buff on each actor has an object of its
// own, which begins and ends with the buff. ARCHITECTURE.md tells how to add a behaviour.
#pragma once

#include <memory>
#include <span>

#include "battle/actor/actor_entity.h"
#include "battle/buff/buff_func_type.h"
#include "battle/buff/buff_item.h"
#include "battle/buff/buff_manger.h"
#include "battle/frame/kept_memory.h"
#include "battle/frame/timer.h"

namespace BattleCore {

class BuffBaseFunc : public KeptMemory {
 public:
  virtual ~BuffBaseFunc() = default;
  void Create(BufferItem& buffItem, ActorEntity& owner, const BuffFuncData& config);
  void Destroy() {
    m_isEnded = true;
    OnDestroy();
  }
  void UpdateAttrOnStackChanged(const BuffFuncData& config);
  // Called when the bearer's skill puts a buff on a target: changes how long it lasts there.
  virtual void ModifyTargetBuffTime(ActorRef /*target*/, int32_t /*buffId*/, FP& /*time*/) {}

 protected:
  virtual void OnCreate() {}
  virtual void OnDestroy() {}  // has to remove all listeners, adjusters and timers
  virtual void OnStackChanged() {}

  BattleContext& Context() const { return m_buffMgr->Context(); }
  FP Now() const { return Context().time; }

  // The parameters in the buff's row.
  int32_t Param(int32_t index) const { return m_config->FuncParam[index]; }
  FP TenThousandths(int32_t index) const { return Param(index) * FP::EN4; }
  // How many stacks the buff has now.
  int32_t Stacks() const { return m_buffItem->BuffStackNum; }
  // Always draws a random number, even for a rate of 0 or 1.
  bool TestRate(FP rate) const;

  // A behaviour may still be called in the frame in which its buff ends; then this starts no timer.
  template <auto Method, class T>
  void StartLoopTimer(T* self, FTimer& timer, const char* name, FP interval) const {
    if (!m_isEnded) Context().timerMgr->CreateLoopTimer(timer, name, interval, TimerAction::Of<Method>(self));
  }
  template <auto Method, class T>
  void StartFrameTimer(T* self, FTimer& timer, const char* name) const {
    if (!m_isEnded) Context().timerMgr->CreateLoopFrameTimer(timer, name, TimerAction::Of<Method>(self));
  }
  template <auto Method, class T>
  void StartOnceTimer(T* self, FTimer& timer, const char* name, FP delay) const {
    if (!m_isEnded) timer = Context().timerMgr->CreateOnceTimer(name, delay, TimerAction::Of<Method>(self));
  }
  void StopTimer(FTimer& timer) const { Context().timerMgr->DestroyTimer(timer); }

  // Gives an actor a buff, with the bearer as its caster.
  void AddBuff(ActorRef actor, int32_t buffId, int32_t stackNum = 0) const;
  // The buff ends with its next step, unless it has no end. BuffManger::RmvBuff ends it at once.
  void AskToDrop(ActorRef actor, int32_t buffId) const;
  static bool IsNegative(ActorRef actor) { return actor && actor->BuffMgr->HasNegativeBuffState(); }
  // Whether a skill parameter means this skill: -2 is the bearer's weapon, everything else below 1 any skill.
  bool IsBearersSkill(int32_t wanted, uint32_t skillID) const {
    if (wanted == -2) return skillID == m_owner.Remains()->WeaponSkillId;
    return wanted < 1 || static_cast<uint32_t>(wanted) == skillID;
  }
  // An id that is no state counts as a state that isn't set, with a report.
  static bool IsInState(ActorRef actor, int32_t state) {
    return actor && actor->CheckSetBuffStateId(static_cast<BuffStateID>(state));
  }

  BufferItem* m_buffItem = nullptr;  // emptied when the buff has ended
  const BuffFuncData* m_config = nullptr;
  BuffManger* m_buffMgr = nullptr;  // that of the bearer
  ActorRef m_owner;                 // the actor that has the buff
  ActorRef m_caster;                // the actor that gave the buff; may be null

 private:
  bool m_isEnded = false;
};

// Each file of behaviours has a list of such rows. A row makes the behaviour for its type.
struct BuffFuncRow {
  BuffFuncType type;
  std::unique_ptr<BuffBaseFunc> (*make)();
};
template <class T>
std::unique_ptr<BuffBaseFunc> MakeFunc() {
  return std::make_unique<T>();
}
std::span<const BuffFuncRow> BuffDamageRatioFuncs();
std::span<const BuffFuncRow> BuffDamageFuncs();
std::span<const BuffFuncRow> BuffTimerFuncs();
std::span<const BuffFuncRow> BuffDefenceFuncs();
std::span<const BuffFuncRow> BuffEventFuncs();
std::span<const BuffFuncRow> BuffSkillFuncs();
std::span<const BuffFuncRow> BuffOnceFuncs();

struct BuffFuncFactory {
  // Null for a type without behaviour.
  static std::unique_ptr<BuffBaseFunc> CreateFunc(BuffFuncType type);
};

}  // namespace BattleCore
