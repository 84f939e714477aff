/*
 * Builds, refreshes and takes down the elements of one skill. Build and Refresh both walk the
 * table kRepeatKinds, whose functions turn the skill's data into handles through
 * RepeatElementBuilder. AddElementHandle checks a handle, lists it under its event and takes
 * ownership; RemoveHandle undoes this. Init is a step of its own: Build runs it once all elements
 * are in place, Refresh right after adding each new one.
 */
#include "battle/shot/skill_repeat_play_data.h"

#include <algorithm>

#include "base/format.h"
#include "battle/actor/actor_entity.h"
#include "battle/bullet/skill_shoot_point_num_limit.h"
#include "battle/display/skill_disp.h"
#include "battle/frame/battle_context.h"
#include "battle/shot/skill_repeat_mgr.h"

namespace BattleCore {

struct RepeatElementBuilder {
  SkillRepeatPlayData& playData;
  bool isRefresh;
  std::vector<SkillElementRepeatHandle*> old;  // old elements that the new data hasn't named yet

  // Finds an old element by its gid and strikes it off, so one old element answers for one new
  // entry. With old gids 5 and 7 and new data 5, 5, 9, the first 5 keeps its element, the second 5
  // and the 9 are added, and 7 is left over for Refresh to remove.
  bool KeepsOld(uint32_t gid) {
    const auto same = std::find_if(old.begin(), old.end(), [&](auto* each) { return each->ElemDataGid() == gid; });
    if (same == old.end()) return false;
    old.erase(same);
    return true;
  }

  void Add(std::unique_ptr<SkillElementRepeatHandle> made, const char* name) {
    SkillElementRepeatHandle* handle = playData.AddElementHandle(std::move(made), name);
    if (handle && isRefresh) handle->Init(playData, playData.Skill());
  }
};

namespace {

struct RepeatKind {
  const char* name;
  void (*add)(const SkillDispData& dispData, const char* name, RepeatElementBuilder& builder);
};

// Range elements are skipped before KeepsOld is asked, so an old element whose new data makes it a
// range element stays in the builder's list and Refresh removes it.
template <auto kElements>
void Add(const SkillDispData& dispData, const char* name, RepeatElementBuilder& builder) {
  for (const auto& elemData : dispData.*kElements) {
    if (elemData.m_triggerType == SkillElemTriggerType::TriggerTypeRange) continue;
    if (!builder.KeepsOld(elemData.m_gid)) builder.Add(MakeRepeatHandle(elemData), name);
  }
}

// Elements that kill at a stroke work with shots only. A refresh adds the others too, and numbers them.
void AddSeckills(const SkillDispData& dispData, const char* name, RepeatElementBuilder& builder) {
  for (const SkillElemSeckill& elemData : dispData.m_allElemSeckill) {
    if (elemData.m_triggerType == SkillElemTriggerType::TriggerTypeRange) continue;
    const bool isLegal = elemData.m_triggleRepeat.m_eventType == SkillRepeatTriggleEvent::ShootEvent;
    // KeepsOld is asked first because it must strike off an old element whatever its new event
    // type is; otherwise Refresh would remove it.
    if (!builder.KeepsOld(elemData.m_gid) && (isLegal || builder.isRefresh))
      builder.Add(MakeRepeatHandle(elemData), name);
  }
}

// The order in which elements answer one event. It is part of each battle's result.
constexpr RepeatKind kRepeatKinds[] = {
    {"SkillRepeatRuleEventHandle", Add<&SkillDispData::m_allRuleEvent>},
    {"SkillRepeatShootPointHandle", Add<&SkillDispData::m_allElemShootPoint>},
    {"SkillRepeatAnimationHandle", Add<&SkillDispData::m_allElemAnimation>},
    {"SkillRepeatBulletHandle", Add<&SkillDispData::m_allElemBullet>},
    {"SkillRepeatTranslateHandle", Add<&SkillDispData::m_allElemTranslate>},
    {"SkillRepeatBuffHandle", Add<&SkillDispData::m_allElemBuff>},
    {"SkillRepeatSoundHandle", Add<&SkillDispData::m_allElemSound>},
    {"SkillRepeatEffectHandle", Add<&SkillDispData::m_allElemEffect>},
    {"SkillRepeatSummonNpcHandle", Add<&SkillDispData::m_allElemSummonNpc>},
    {"SkillRepeatSummonDropItemHandle", Add<&SkillDispData::m_allElemSummonDropItem>},
    {"SkillRepeatLightChainHandle", Add<&SkillDispData::m_allElemLightChain>},
    {"SkillRepeatClearHandle", Add<&SkillDispData::m_allElemClear>},
    {"SkillRepeatHideObjHandle", Add<&SkillDispData::m_AllElemHideObj>},
    {"SkillRepeatKnockOffHandle", Add<&SkillDispData::m_allKnockOff>},
    {"SkillRepeatBrocastHandle", Add<&SkillDispData::m_allElemBrocast>},
    {"SkillRepeatSeckillHandle", AddSeckills},
    {"SkillRepeatFocusLaserHandle", Add<&SkillDispData::m_AllElemFocusLaser>},
};
// The order of elements that a refresh adds, by their place above: the last four change places.
constexpr int32_t kRefreshOrder[] = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 16, 15, 13, 14};

}  // namespace

SkillRepeatPlayData::SkillRepeatPlayData(SkillRepeatMgr& repeatMgr, const SkillBaseConfg& skill)
    : Waiting(repeatMgr.Context()), m_repeatMgr(repeatMgr), m_skill(skill) {}
SkillRepeatPlayData::~SkillRepeatPlayData() = default;

void SkillRepeatPlayData::Build(const SkillDispData& dispData) {
  RepeatElementBuilder builder{*this, false, {}};
  for (const RepeatKind& kind : kRepeatKinds) kind.add(dispData, kind.name, builder);
  for (const auto& handle : m_listHandle) handle->Init(*this, m_skill);
}

void SkillRepeatPlayData::Refresh(const SkillDispData& dispData) {
  RepeatElementBuilder builder{*this, true, {}};
  for (const auto& handle : m_listHandle) builder.old.push_back(handle.get());
  // Each place of the table must occur once in kRefreshOrder: a kind left out would leave its old
  // elements in builder.old, and the next loop would remove them. Place 16, the focus laser, comes
  // right after place 12 here.
  for (int32_t place : kRefreshOrder) kRepeatKinds[place].add(dispData, kRepeatKinds[place].name, builder);
  for (SkillElementRepeatHandle* gone : builder.old) RemoveHandle(gone);
}

// The check comes before the listing, so a refused element is in no list and dies here with its
// unique_ptr. The lists hold bare pointers, which stay good when m_listHandle grows, because only
// the owners move.
SkillElementRepeatHandle* SkillRepeatPlayData::AddElementHandle(std::unique_ptr<SkillElementRepeatHandle> handle,
                                                                const char* name) {
  const std::string error = handle->CheckElementConfig();
  if (!error.empty()) {
    m_repeatMgr.Context().Report(
        ReportLevel::Warning,
        Format("skill elemnet config[{0}] error: {1}, RandomSkillLibraryId[{2}]", name, error, SkillId()));
    return nullptr;
  }
  ListsOf(*handle).Of(handle->Trigger().m_eventType).Add(handle.get());
  return m_listHandle.emplace_back(std::move(handle)).get();
}

// Adding and removing both pick the list here, so a handle's trigger type and event type mustn't
// change while it is listed, or Remove would look in the wrong list.
RepeatHandleLists& SkillRepeatPlayData::ListsOf(const SkillElementRepeatHandle& handle) {
  return handle.TriggerType() == SkillElemTriggerType::TriggerTypeRepeat ? Waiting : m_repeatMgr.Global;
}

// The handle may be running just now, so its memory stays until the frame is over.
void SkillRepeatPlayData::RemoveHandle(SkillElementRepeatHandle* handle) {
  // The handle leaves its list first, so no new event finds it during its Destroy. The owner is
  // looked up after that call, so no iterator has to survive it.
  ListsOf(*handle).Of(handle->Trigger().m_eventType).Remove(handle);
  handle->Destroy();
  const auto owner = std::find_if(m_listHandle.begin(), m_listHandle.end(),
                                  [&](const auto& each) { return each.get() == handle; });
  m_repeatMgr.Context().graveyard.Bury(std::move(*owner));
  m_listHandle.erase(owner);
}

void SkillRepeatPlayData::Destroy() {
  m_stackCount = 0;
  while (!m_listHandle.empty()) RemoveHandle(m_listHandle.front().get());
}

// Refresh leaves the limit alone, so its state goes on; a skill that is built anew starts without
// one.
SkillShootPointNumLimit& SkillRepeatPlayData::TryGetOrCreateShareLimit(FP durTime) {
  if (!m_shareShootlimit) {
    m_shareShootlimit = std::make_unique<SkillShootPointNumLimit>();
    m_shareShootlimit->Init(durTime);
  }
  return *m_shareShootlimit;
}

}  // namespace BattleCore
