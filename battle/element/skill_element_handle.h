// An element of a skill in one cast. It starts and stops at the times in its record. Elements that wait for an
// event are in skill_element_repeat_handle.h. ARCHITECTURE.md tells how to add a kind of element.
#pragma once

#include <memory>
#include <string>

#include "battle/actor/actor_ref.h"
#include "battle/display/trigger.h"
#include "battle/frame/kept_memory.h"

namespace BattleCore {

class BattleContext;
class SkillPlayData;
struct SkillElemAnimation;
struct SkillElemBrocast;
struct SkillElemBuff;
struct SkillElemBullet;
struct SkillElemClear;
struct SkillElemEffect;
struct SkillElemFocusLaser;
struct SkillElemHideObj;
struct SkillElemLightChain;
struct SkillElemLineEffect;
struct SkillElemRotate;
struct SkillElemRuleEvent;
struct SkillElemShootPoint;
struct SkillElemSound;
struct SkillElemSummonDropItem;
struct SkillElemSummonNpc;
struct SkillElemTargetFind;
struct SkillElemTranslate;

enum class SkillElementStatus : int32_t { ELEM_STATUS_INIT = 0, ELEM_STATUS_RUN = 1, ELEM_STATUS_STOP = 2 };

class SkillElementHandle : public KeptMemory {
 public:
  virtual ~SkillElementHandle() = default;
  SkillElementHandle(const SkillElementHandle&) = delete;
  SkillElementHandle& operator=(const SkillElementHandle&) = delete;

  // Called by the cast. A handle runs only once, because each cast has handles of its own.
  void Init(SkillPlayData& cast);
  void Start();
  void Stop();
  void Destroy();

  SkillElementStatus Status() const { return m_status; }
  // Without a stop trigger the element runs until the cast is updated the next time.
  const SkillTriggleParam& StartTrigger() const { return m_triggleStart; }
  const SkillTriggleParam& StopTrigger() const { return m_triggleStop; }
  // Describes a fault in the record; empty when there is none.
  virtual std::string CheckElementConfig() const { return {}; }

 protected:
  explicit SkillElementHandle(const SkillTriggleParam& start, const SkillTriggleParam& stop)
      : m_triggleStart(start), m_triggleStop(stop) {}

  virtual void OnInit() {}
  virtual void OnStart() {}
  virtual void OnStop() {}     // called only if OnStart was
  virtual void OnDestroy() {}  // always called, as the last function

  BattleContext& Context() const;
  // An element may end its own cast by what it does: check this before you begin a timer.
  bool IsRunning() const { return m_status == SkillElementStatus::ELEM_STATUS_RUN; }

  SkillTriggleParam m_triggleStart, m_triggleStop;
  uint32_t m_handleGID = 0;
  ActorRef CasterActor;
  uint32_t m_skillId = 0;
  SkillPlayData* m_playData = nullptr;

 private:
  SkillElementStatus m_status = SkillElementStatus::ELEM_STATUS_INIT;
};

// The base of all kinds of elements. `elemData` stays until the battle ends.
template <class Elem>
class SkillTemplateHandle : public SkillElementHandle {
 public:
  explicit SkillTemplateHandle(const Elem& elemData)
      : SkillElementHandle(elemData.m_triggleStart, elemData.m_triggleStop), m_elemData(elemData) {}

 protected:
  const Elem& m_elemData;
};

// Each kind has such a function, in the file of its class.
using SkillElementHandlePtr = std::unique_ptr<SkillElementHandle>;
SkillElementHandlePtr MakeHandle(const SkillElemAnimation& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemRuleEvent& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemShootPoint& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemBullet& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemTranslate& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemBuff& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemRotate& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemSummonNpc& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemSummonDropItem& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemLightChain& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemEffect& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemLineEffect& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemSound& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemHideObj& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemClear& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemTargetFind& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemFocusLaser& elemData);
SkillElementHandlePtr MakeHandle(const SkillElemBrocast& elemData);

// Gives the cast a handle for each element that runs by time, in the order in which they run.
void CreateSkillElemHandle(SkillPlayData& cast);

}  // namespace BattleCore
