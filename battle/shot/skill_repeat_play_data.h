// The elements of one skill that wait for events, sorted by the event.
#pragma once

#include <memory>
#include <vector>

#include "battle/element/skill_element_repeat_handle.h"
#include "battle/frame/nested_call.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class SkillShootPointNumLimit;
struct SkillDispData;

// The elements that wait for each event, in the order in which they came.
class RepeatHandleLists {
 public:
  explicit RepeatHandleLists(BattleContext& context) : m_context(context) {}

  OrderedList<SkillElementRepeatHandle*>& Of(SkillRepeatTriggleEvent event) {
    return m_lists[static_cast<size_t>(event)];
  }
  // Tells the elements that wait now. Elements that are added meanwhile hear only of the next event.
  template <class F>
  void ForEach(SkillRepeatTriggleEvent event, F&& tell) {
    const NestedCall call(m_context);
    if (!call) return;
    const OrderedList<SkillElementRepeatHandle*>& handles = Of(event);
    const int32_t count = handles.Count();
    for (int32_t i = 0; i < count && i < handles.Count(); ++i) tell(*handles[i]);
  }

 private:
  BattleContext& m_context;
  OrderedList<SkillElementRepeatHandle*>
      m_lists[static_cast<size_t>(SkillRepeatTriggleEvent::BulletSelfEvent) + 1];
};

class SkillRepeatPlayData {
 public:
  SkillRepeatPlayData(SkillRepeatMgr& repeatMgr, const SkillBaseConfg& skill);
  ~SkillRepeatPlayData();

  SkillRepeatMgr& RepeatMgr() const { return m_repeatMgr; }
  uint32_t SkillId() const { return m_skill.SkillID; }
  const SkillBaseConfg& Skill() const { return m_skill; }

  // Builds all elements, for the first cast.
  void Build(const SkillDispData& dispData);
  // Takes over changed data of the skill: elements that are still in it go on as they are.
  void Refresh(const SkillDispData& dispData);
  void Destroy();

  const std::vector<std::unique_ptr<SkillElementRepeatHandle>>& GetAllHandle() const { return m_listHandle; }
  RepeatHandleLists Waiting;

  // A limit on hits for all shots that share it. The time between two hits is that of the first caller.
  SkillShootPointNumLimit& TryGetOrCreateShareLimit(FP durTime);

  int32_t m_stackCount = 1;  // casts since the skill began to run
  bool m_dirty = false;      // the next cast builds the elements anew

 private:
  friend struct RepeatElementBuilder;
  // Adds an element without initialising it. Null, with a warning, when something is wrong with the element.
  SkillElementRepeatHandle* AddElementHandle(std::unique_ptr<SkillElementRepeatHandle> handle, const char* name);
  RepeatHandleLists& ListsOf(const SkillElementRepeatHandle& handle);
  void RemoveHandle(SkillElementRepeatHandle* handle);

  SkillRepeatMgr& m_repeatMgr;
  const SkillBaseConfg& m_skill;
  std::vector<std::unique_ptr<SkillElementRepeatHandle>> m_listHandle;
  std::unique_ptr<SkillShootPointNumLimit> m_shareShootlimit;
};

}  // namespace BattleCore
