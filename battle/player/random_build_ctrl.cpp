/*
 * Keeps the queue of skill offers of one player: at most one is open in m_current, and others
 * stand in m_waiting in the order they came. A request creates an offer; DoTriggerEvent draws its
 * builds if it has none and announces it, at once or through a timer. FinishOffer removes an
 * answered offer and opens the next. Taking a build is a separate step: SelectBuild records it and
 * passes it to the affixes, but leaves the queue alone.
 */
#include "battle/player/random_build_ctrl.h"

#include "battle/actor/actor_entity.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/param_config_mgr.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {
namespace {

SelectSkillType TypeOf(const RandomBuildNormalData& offer) {
  return static_cast<SelectSkillType>(offer.SelectSkillType);
}

// A copy without the time at which the offer was to be announced.
RandomBuildNormalData Clone(RandomBuildNormalData offer) {
  // Zero means that no time is set, so DoTriggerEvent falls back on the configured delay.
  offer.TriggerTime = FP::Zero;
  return offer;
}

}  // namespace

// The index is added to the battle's seed, so players of one battle start from different seeds
// while the same battle seed gives the same draws again.
RandomBuildCtrl::RandomBuildCtrl(BattlePlayer& owner)
    : m_owner(owner),
      m_random(owner.Index() + owner.Context().randomSeed),
      m_nextReminder(owner.Context().time +
                     owner.Context().cfg->Param.GetFloatParam(FuncIdDef::PlayerNoMergeDelayTime)) {}

// The timer's callback uses this object, so a pending announcement has to be cancelled before the
// object goes away.
void RandomBuildCtrl::Destroy() { m_owner.Context().timerMgr->DestroyTimer(m_delayTriggerTimer); }

void RandomBuildCtrl::InitBattleCacheSkill() {
  for (const RandomBuildNormalData& each : m_owner.CreateParam().BattleCacheSkill) {
    // The first offer becomes the open one and the rest queue up behind it. Nothing is announced
    // here; the first reminder in OnUpdate can do that.
    if (m_current) {
      m_waiting.Add(Clone(each));
    } else {
      m_current = Clone(each);
    }
  }
}

void RandomBuildCtrl::OnUpdate() {
  const BattleContext& context = m_owner.Context();
  if (context.IsBattleFinish || context.time < m_nextReminder) return;
  ReTriggerCacheSkill();
  m_nextReminder = context.time + context.cfg->Param.GetFloatParam(FuncIdDef::PlayerNoMergeDelayTime);
}

RandomBuildNormalData RandomBuildCtrl::CreateNormalData(uint32_t boxLibId, SelectSkillType type, bool drawNow) {
  RandomBuildNormalData offer;
  offer.playerId = m_owner.PlayerID;
  // The counter lives on the player and is raised before use: if it stands at 5, the next offer
  // gets 6.
  offer.GID = ++m_owner.RandomSkillGID;
  offer.SelectSkillType = static_cast<int32_t>(type);
  offer.LogicType = static_cast<int32_t>(m_owner.Context().logic->LogicType());
  offer.BoxLibId = boxLibId;
  if (drawNow) FillBuilds(offer);
  return offer;
}

void RandomBuildCtrl::FillBuilds(RandomBuildNormalData& offer) {
  if (TypeOf(offer) == SelectSkillType::RandomThreeStar) {
    RandomThreeStarBuildList(offer.BoxLibId, offer.BuildIDs);
  } else {
    RandomNormalBuildList(offer.BoxLibId, offer.BuildIDs);
  }
}

FP RandomBuildCtrl::DelayOf(SelectSkillType type) const {
  return m_owner.Context().cfg->Param.GetFloatParam(
      type == SelectSkillType::DropBox ? FuncIdDef::DropBoxSkillDelayTime : FuncIdDef::SelectLevelSkillDelayTime);
}

void RandomBuildCtrl::SetTriggerTime(RandomBuildNormalData& offer) const {
  const SelectSkillType type = TypeOf(offer);
  // Offers of other types keep the zero they were made with, and DoTriggerEvent shows them without
  // delay.
  if (type != SelectSkillType::DropBox && type != SelectSkillType::RandomSelect) return;
  offer.TriggerTime = m_owner.Context().time + DelayOf(type);
}

void RandomBuildCtrl::RequestRandomSkill(uint32_t boxLibId, SelectSkillType type, bool delayTrigger) {
  if (!m_current) {
    m_current = CreateNormalData(boxLibId, type, true);
    return DoTriggerEvent(&*m_current, delayTrigger);
  }
  // The open offer is announced again before the new one is made. The new one is queued without
  // builds; they are drawn when its turn comes.
  DoTriggerEvent(&*m_current, delayTrigger);
  RandomBuildNormalData offer = CreateNormalData(boxLibId, type, false);
  if (delayTrigger) SetTriggerTime(offer);
  m_waiting.Add(std::move(offer));
}

// While one announcement waits for its time, no other one is made: not even its builds are drawn.
void RandomBuildCtrl::DoTriggerEvent(RandomBuildNormalData* offer, bool delayTrigger) {
  if (!offer || !FTimer::IsNull(m_delayTriggerTimer)) return;
  // Builds that are already there are kept, so showing an offer again doesn't change what it
  // holds.
  if (offer->BuildIDs.empty()) FillBuilds(*offer);
  for (uint32_t& build : offer->BuildIDs) build = m_owner.m_affixDataMgr->GetReplaceBuild(build);
  const SelectSkillType type = TypeOf(*offer);
  const bool mayWait = type == SelectSkillType::RandomSelect || type == SelectSkillType::DropBox;
  // A set time leaves only the rest to wait: due at 12 and now 10 gives 2. If the time has passed,
  // the result isn't positive and the offer is shown at once.
  const FP wait = offer->TriggerTime <= FP::Zero ? DelayOf(type) : offer->TriggerTime - m_owner.Context().time;
  if (delayTrigger && mayWait && wait > FP::Zero) {
    ShowLater(*offer, wait);
  } else {
    Show(*offer);
  }
}

void RandomBuildCtrl::ShowLater(const RandomBuildNormalData& offer, FP wait) {
  const char* name = TypeOf(offer) == SelectSkillType::DropBox ? "DropSkillBoxDelayTrigger" : "RandomDelayTrigger";
  m_delayTriggerTimer =
      m_owner.Context().timerMgr->CreateOnceTimer(name, wait, TimerAction::Fn(this, [this, offer] {
                                                    // The handle must be cleared, because DoTriggerEvent
                                                    // announces nothing while it is set.
                                                    m_delayTriggerTimer = FTimer();
                                                    Show(offer);
                                                  }));
}

void RandomBuildCtrl::Show(const RandomBuildNormalData& offer) const {
  if (TypeOf(offer) == SelectSkillType::DropBox) return ShowBox(offer, {});
  m_owner.Context().logic->SendVisualRecord<RandomBuildNormalData>(EntityVisualEvent::LEVEL_SELECT_RANDOM_SKILL,
                                                                   [&](auto& record) { record = offer; });
}

void RandomBuildCtrl::ShowBox(const RandomBuildNormalData& offer, std::optional<TSVector> pos) const {
  m_owner.Context().logic->SendVisualRecord<LearnSkillBoxParam>(
      EntityVisualEvent::LEVEL_DROP_SKILL_BOX, [&](auto& record) {
        record = {m_owner.PlayerID, offer, pos.has_value(), pos.value_or(TSVector())};
      });
}

void RandomBuildCtrl::LearnDropSkillBox(uint32_t boxLibId, const ActorEntity* dropper) {
  m_owner.SendVisualEvent(EntityVisualEvent::LEVEL_CREATE_SKILL_BOX);
  // Unlike other queued offers, this one is drawn right away. It joins the waiting list even when
  // no offer is open.
  RandomBuildNormalData offer = CreateNormalData(boxLibId, SelectSkillType::DropBox, true);
  SetTriggerTime(offer);
  // Read before the offer is moved away. The callback looks the offer up by id, because a pointer
  // into the list could be stale by then.
  const uint32_t gid = offer.GID;
  m_waiting.Add(std::move(offer));
  std::optional<TSVector> pos;
  if (dropper) pos = dropper->Position() + TSVector(0, 0, dropper->ConfigData.RuntimeCapusHeight * FP::Half);
  const auto show = [this, gid, pos] {
    // If the box was answered or removed in the meantime, the lookup gives null and nothing is
    // shown.
    const RandomBuildNormalData* box = GetSkillData(gid);
    if (box && !m_owner.Context().IsBattleFinish) ShowBox(*box, pos);
  };
  m_owner.Context().timerMgr->CreateOnceTimer("DropSkillBoxDelayTrigger", DelayOf(SelectSkillType::DropBox),
                                              TimerAction::Fn(this, show));
}

void RandomBuildCtrl::RequestEngraveRandomSkill(uint32_t boxLibId, const BattleEngraveData& engraving) {
  List<uint32_t> ids;
  // The builds are drawn straight into a local list, so no offer and no id is used up.
  RandomNormalBuildList(boxLibId, ids);
  for (uint32_t id : ids) {
    const BuildConfig* build = m_owner.Context().cfg->Build.GetBuildConfig(id);
    for (const BattleBasePlantData& plant : m_owner.CreateParam().BasePlantData) {
      const auto& plants = engraving.PlantList;
      const bool isEngraved = std::find(plants.begin(), plants.end(), plant.PlantId) != plants.end();
      if (build && isEngraved && build->RelevanceID == static_cast<uint32_t>(plant.PlantId)) SelectBuild(id, true);
    }
  }
}

bool RandomBuildCtrl::RequestReRandSkill(ReRandSkillType reRandType, uint32_t gid) {
  bool useAd = false;
  const BattleParamFuncIdDef key = ParamConfigMgr::GetFuncIDDefByType(reRandType, useAd);
  if (m_owner.IsReachMaxLimitVal(key, useAd)) return false;
  m_owner.AddBattleFreqLimitData(key, useAd);
  // Points at the offer's own slot. The new offer is written over the old one there, which keeps
  // its place in the queue while its id changes.
  RandomBuildNormalData* offer = GetSkillData(gid);
  if (!offer) return false;
  *offer = CreateNormalData(offer->BoxLibId, TypeOf(*offer), true);
  DoTriggerEvent(offer, false);
  return true;
}

// The pointer is good only until the queue changes.
RandomBuildNormalData* RandomBuildCtrl::GetSkillData(uint32_t gid) {
  if (m_current && m_current->GID == gid) return &*m_current;
  for (RandomBuildNormalData& each : m_waiting) {
    if (each.GID == gid) return &each;
  }
  return nullptr;
}

// Only removes: if this was the open offer, none is open afterwards. FinishOffer is the one that
// moves the next offer up.
void RandomBuildCtrl::RemoveSkillData(uint32_t gid) {
  if (m_current && m_current->GID == gid) return m_current.reset();
  for (int32_t i = 0; i < m_waiting.Count(); ++i) {
    if (m_waiting[i].GID == gid) return m_waiting.RemoveAt(i);
  }
}

void RandomBuildCtrl::FinishOffer(uint32_t gid) {
  // Has to be found out before the removal, after which m_current may be empty.
  const bool wasOpen = m_current && m_current->GID == gid;
  RemoveSkillData(gid);
  // A waiting offer was answered, such as a box, so the open one is brought back to the player's
  // attention.
  if (!wasOpen) return ReTriggerCacheSkill();
  if (m_waiting.Empty()) return;
  m_current = m_waiting[0];
  m_waiting.RemoveAt(0);
  // No delay here. An offer that was queued without builds is drawn at this point.
  DoTriggerEvent(&*m_current, false);
}

void RandomBuildCtrl::ReTriggerCacheSkill() {
  if (m_current) DoTriggerEvent(&*m_current, false);
}

int32_t RandomBuildCtrl::GetCacheBuildCnt() const {
  int32_t count = 0;
  for (const RandomBuildNormalData& each : GetCacheSkillData())
    count += TypeOf(each) == SelectSkillType::RandomSelect;
  return count;
}

List<RandomBuildNormalData> RandomBuildCtrl::GetCacheSkillData() const {
  List<RandomBuildNormalData> offers;
  if (m_current) offers.push_back(Clone(*m_current));
  for (const RandomBuildNormalData& each : m_waiting) offers.push_back(Clone(each));
  return offers;
}

void RandomBuildCtrl::SelectBuild(uint32_t buildId, bool isNewSelect) {
  // The replacement is what gets stored, so GetSelectedSkillCnt has to be asked for the replaced
  // id, not for the one offered.
  const uint32_t build = m_owner.m_affixDataMgr->GetReplaceBuild(buildId);
  m_selectedBuildIdList.Add(build);
  m_owner.m_affixDataMgr->AddAffix(build, 0, isNewSelect);
  m_owner.SendVisualEvent(EntityVisualEvent::LEVEL_LEARN_NEW_BUILD);
}

List<uint32_t> RandomBuildCtrl::GetSelectedBuildIdList() const {
  List<uint32_t> builds;
  for (uint32_t build : m_selectedBuildIdList) builds.push_back(build);
  return builds;
}

int32_t RandomBuildCtrl::GetSelectedSkillCnt(uint32_t buildID) const {
  int32_t count = 0;
  // Repeated picks stay in the list, so 11, 12, 11 gives 2 for build 11.
  for (uint32_t build : m_selectedBuildIdList) count += build == buildID;
  return count;
}

}  // namespace BattleCore
