/*
 * Holds the targets, elements and hit counts of one cast, and tells the view when it begins and
 * ends. Elements are checked before they join the list, and shots are numbered as they hit.
 * Destroy clears everything, so that the pooled object can serve another cast.
 */
#include "battle/skill/skill_play_data.h"

#include "base/format.h"
#include "battle/actor/actor_entity.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/shot/skill_triggle_shoot_data.h"

namespace BattleCore {

void SkillPlayData::SetLockTarget(ActorRef target) {
  m_targetActor = target;
  // The position stays as it was at this moment, even when the target moves on. Without a target
  // it is empty.
  m_lockTargetPos.reset();
  if (target) m_lockTargetPos = target->Position();
}

SkillElementHandle* SkillPlayData::AddElementHandle(std::unique_ptr<SkillElementHandle> handle, const char* name) {
  const std::string error = handle->CheckElementConfig();
  if (error.empty()) return m_handleList.emplace_back(std::move(handle)).get();
  m_casterActor->Context().Report(
      ReportLevel::Warning,
      Format("skill elemnet config[{0}] error: {1}, RandomSkillLibraryId[{2}]", name, error, m_skillId));
  return nullptr;
}

void SkillPlayData::RecordShootInfo(SkillTriggleShootData& shoot) {
  for (SkillShootTargetData& each : shoot.m_listTarget) {
    const uint32_t actorId = each.m_target.Remains() ? each.m_target.Remains()->ActorID : 0;
    const uint64_t shootId = static_cast<uint32_t>(shoot.m_shootId);
    // Indices start at 1 for each shoot id. A target hit again keeps the index it came with, and
    // targets that are gone share actor id 0.
    if (m_hitActors.Add(shootId << 32 | actorId)) each.m_shootIndex = ++m_hitCounts[shoot.m_shootId];
  }
}

void SkillPlayData::CreateVisualObject() {
  // A second call sends nothing.
  if (std::exchange(m_hasVisualPlayData, true)) return;
  const auto fill = [this](EntityVisualSkillPlayParam& param) {
    param = {m_skillGID, m_skillId, m_skillDispId, m_dispData, this};
  };
  m_casterActor->SendVisualRecord<EntityVisualSkillPlayParam>(EntityVisualEvent::ACTOR_SKILL_PLAY, fill,
                                                              Queueing::Flush);
}

void SkillPlayData::DestroyVisualObject() {
  if (!std::exchange(m_hasVisualPlayData, false) || m_casterActor->IsDestroyed()) return;
  const auto fill = [this](EntityVisualSkillDestroyParam& param) { param = {m_skillGID, m_skillId}; };
  m_casterActor->SendVisualRecord<EntityVisualSkillDestroyParam>(EntityVisualEvent::ACTOR_SKILL_DESTROY, fill,
                                                                 Queueing::Flush);
}

// The handles stay until the frame is over: one of them may be running just now, and have ended its own cast.
void SkillPlayData::Destroy() {
  // Every handle is told before the first is moved away.
  for (const auto& handle : m_handleList) handle->Destroy();
  for (auto& handle : m_handleList) m_casterActor->Context().graveyard.Bury(std::move(handle));
  m_handleList.clear();
  DestroyVisualObject();
  m_hitActors.Clear();
  m_hitCounts.Clear();
  // This comes last, because the steps above still need the actor and the ids.
  static_cast<SkillCastData&>(*this) = {};
}

}  // namespace BattleCore
