// A buff's behaviour: what it does beside adding attributes. One object for each buff on each actor; it begins
// with the buff and ends with it. ARCHITECTURE.md tells how to add one.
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
  // The bearer's skill has put a buff on a target: how much longer it shall last there.
  virtual void ModifyTargetBuffTime(ActorRef /*target*/, int32_t /*buffId*/, FP& /*time*/) {}

 protected:
  virtual void OnCreate() {}
  virtual void OnDestroy() {}  // takes back every listener, adjuster and timer
  virtual void OnStackChanged() {}

  BattleContext& Context() const { return m_buffMgr->Context(); }
  FP Now() const { return Context().time; }

  // The parameters of the buff's row.
  int32_t Param(int32_t index) const { return m_config->FuncParam[index]; }
  FP TenThousandths(int32_t index) const { return Param(index) * FP::EN4; }
  // How often the buff counts now.
  int32_t Stacks() const { return m_buffItem->BuffStackNum; }
  // Always draws, whatever the rate.
  bool TestRate(FP rate) const;

  // A behaviour may still be called in the very frame in which its buff ends; it begins nothing new then.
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

  // Gives somebody a buff from the bearer.
  void AddBuff(ActorRef actor, int32_t buffId, int32_t stackNum = 0) const;
  // The buff ends with the next step, when it has an end at all. RmvBuff of the manager does it at once.
  void AskToDrop(ActorRef actor, int32_t buffId) const;
  static bool IsNegative(ActorRef actor) { return actor && actor->BuffMgr->HasNegativeBuffState(); }
  // A skill parameter: -2 is the bearer's weapon, everything else below 1 is any skill.
  bool IsBearersSkill(int32_t wanted, uint32_t skillID) const {
    if (wanted == -2) return skillID == m_owner.Remains()->WeaponSkillId;
    return wanted < 1 || static_cast<uint32_t>(wanted) == skillID;
  }
  // An id outside the states counts as not set, with a report.
  static bool IsInState(ActorRef actor, int32_t state) {
    return actor && actor->CheckSetBuffStateId(static_cast<BuffStateID>(state));
  }

  BufferItem* m_buffItem = nullptr;  // emptied once the buff has ended
  const BuffFuncData* m_config = nullptr;
  BuffManger* m_buffMgr = nullptr;  // of the bearer
  ActorRef m_owner;                 // who bears the buff
  ActorRef m_caster;                // who gave it; may be none

 private:
  bool m_isEnded = false;
};

// One list for each file of behaviours. Each row makes one behaviour.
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
