#include "features/battle/merge_board/merge_lines.h"

#include <cmath>

#include "battle/actor/plant_entity.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"

using BattleCore::BattleItemData;
using BattleCore::BattlePlayer;

namespace {

uint32_t EffectOf(MergeKind kind) {
  constexpr uint32_t kCanMerge = 92, kSwallows = 578, kHybrid = 322;
  return kind == MergeKind::Same ? kCanMerge : kind == MergeKind::Swallow ? kSwallows : kHybrid;
}

// Turns a line from one place to the other. Without a turn it leads upwards.
void Turn(Handle<UIEffectGo> line, Vec3 from, Vec3 to) {
  constexpr float kDegrees = 57.29578f, kUp = 90;
  if (!line) return;
  line->m_GoObj()->SetWorldPosition(from);
  line->m_GoObj()->Rotation = Quat::FromEuler({0, 0, std::atan2(to.y - from.y, to.x - from.x) * kDegrees - kUp});
}

// The order is that in which the battle tries the kinds.
MergeKind KindOf(const BattleItemData& dragged, const MergePart& there, bool isSame, const BattlePlayer& player) {
  if (isSame || IsPair(PartOf(dragged), there, player)) return MergeKind::Same;
  if (!there.isMax && dragged.CheckSwallowPlantMerge(there.id, player)) return MergeKind::Swallow;
  const int32_t hybrid = dragged.CheckHybridMerge(there.id, there.mergeLv);
  return hybrid != 0 && player.m_plantMgr->CheckHasFormula(hybrid) ? MergeKind::Hybrid : MergeKind::None;
}

}  // namespace

MergePart PartOf(const BattleItemData& item) { return {item.ItemID, item.MergeLv, item.IsMaxLv()}; }
MergePart PartOf(const BattleCore::PlantEntity& plant) {
  return {plant.PlantID(), plant.MergeLv(), plant.IsMaxLv()};
}

bool IsPair(const MergePart& dragged, const MergePart& there, const BattlePlayer& player) {
  return !there.isMax && there.mergeLv == dragged.mergeLv &&
         player.m_GPSkillTempData->IsPair(dragged.id, there.id);
}

MergeKind KindOfMerge(const BattleItemData& dragged, const BattleItemData& waiting, const BattlePlayer& player) {
  if (!dragged.IsPlant() || !waiting.IsPlant()) return MergeKind::None;
  return KindOf(dragged, PartOf(waiting), waiting.CheckCanMerge(&dragged), player);
}
MergeKind KindOfMerge(const BattleItemData& dragged, BattleCore::PlantEntity& plant, const BattlePlayer& player) {
  if (!dragged.IsPlant()) return MergeKind::None;
  return KindOf(dragged, PartOf(plant), dragged.CheckCanMerge(&plant), player);
}

void MergeLines::Open(UIWindowBase& owner, Handle<Node> parent) {
  m_owner = &owner;
  m_parent = parent;
}

void MergeLines::Begin(const std::vector<MergeTarget>& targets) {
  Hide();
  m_count = targets.size();
  if (m_lines.size() < m_count) m_lines.resize(m_count);
  for (size_t i = 0; i < m_count; ++i) {
    Line& line = m_lines[i];
    const bool isOther = line.target.kind != targets[i].kind;
    line.target = targets[i];
    if (!isOther) continue;
    for (Handle<UIEffectGo>* end : {&line.toDragged, &line.toTarget}) {
      if (*end) (*end)->Destroy();
      *end = m_owner->CreateUIEffect(EffectOf(line.target.kind), m_parent);
    }
  }
  SetActive(false);
}

void MergeLines::Follow(Vec3 dragged) {
  m_dragged = dragged;
  constexpr float kOnIt = 1.5f;
  bool isOnOne = false;
  for (size_t i = 0; i < m_count; ++i) isOnOne |= (m_lines[i].target.place - dragged).Length() <= kOnIt;
  SetActive(!isOnOne);
  for (size_t i = 0; i < m_count && !isOnOne; ++i) {
    const Line& line = m_lines[i];
    Turn(line.toDragged, line.target.place, dragged);
    Turn(line.toTarget, dragged, line.target.place);
  }
}

void MergeLines::OnTargetMoved(uint32_t uid, Vec3 place) {
  for (size_t i = 0; i < m_count; ++i) {
    if (m_lines[i].target.uid != uid) continue;
    m_lines[i].target.place = place;
    return Follow(m_dragged);
  }
}

void MergeLines::Hide() {
  SetActive(false);
  m_count = 0;
}

void MergeLines::SetActive(bool isOn) {
  for (size_t i = 0; i < m_count; ++i) {
    if (m_lines[i].toDragged) m_lines[i].toDragged->SetActive(isOn);
    if (m_lines[i].toTarget) m_lines[i].toTarget->SetActive(isOn);
  }
}
