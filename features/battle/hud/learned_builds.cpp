#include "features/battle/hud/learned_builds.h"

#include <algorithm>

#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/random_build_ctrl.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "ui/plant_item/comm_head_item.h"

using BattleCore::ActorEntityType;
using BattleCore::BattlePlayer;

namespace {

constexpr int32_t kSingle = 1, kGrouped = 2;  // others aren't shown

std::vector<uint32_t> BuildIds(const BattleUIStatData& stats, const BattlePlayer& player) {
  std::vector<uint32_t> ids;
  for (uint32_t build : player.BuildIDs) ids.push_back(build);
  const List<uint32_t> learned = player.m_randomBuildCtrl->GetSelectedBuildIdList();
  ids.insert(ids.end(), learned.begin(), learned.end());
  for (const BattleActorData& actor : stats.ActorDataList()) {
    if (actor.EntityType != ActorEntityType::ePlant) continue;
    const int32_t plant = static_cast<int32_t>(actor.Id);
    for (const auto& row : PlantTables().GetAllUnlockAttrByLevel(plant, player.m_plantMgr->GetPlantLv(plant))) {
      if (row->UnlockPassiveBuildID > 0) ids.push_back(static_cast<uint32_t>(row->UnlockPassiveBuildID));
    }
  }
  return ids;
}

void Add(std::vector<BattlePauseSkillData>& builds, Ptr<const ResDef::BuildConfig> row) {
  if (!row || (row->ShowType != kSingle && row->ShowType != kGrouped)) return;
  const bool isGrouped = row->ShowType == kGrouped;
  const auto same = std::find_if(builds.begin(), builds.end(), [&](const BattlePauseSkillData& other) {
    return isGrouped && other.Num > 0 && other.Config->GroupID == row->GroupID;
  });
  if (same == builds.end()) return builds.push_back({row, row->DescVal, isGrouped ? 1 : 0});
  same->DescValue += row->DescVal;
  ++same->Num;
}

}  // namespace

std::vector<BattlePauseSkillData> LearnedBuilds(const BattleUIStatData& stats, std::span<const uint32_t> offered) {
  std::vector<BattlePauseSkillData> builds;
  std::vector<uint32_t> ids(offered.begin(), offered.end());
  const BattlePlayer* player = stats.CurBattlePlayer();
  if (player) {
    const std::vector<uint32_t> own = BuildIds(stats, *player);
    ids.insert(ids.end(), own.begin(), own.end());
  }
  for (uint32_t id : ids) {
    const uint32_t now = player ? player->m_affixDataMgr->GetReplaceBuild(id) : id;
    Add(builds, SkillConfigMgr::Instance().GetBuildConfig(now));
  }
  return builds;
}

BuildOwner OwnerOf(const BattlePauseSkillData& build) {
  const bool isHero = build.Config->ActorType == static_cast<int32_t>(ActorEntityType::eGamePlayer);
  return {.plant = build.Config->RelevanceID, .isHero = build.Config->RelevanceID == 0 && isHero};
}

void BattlePauseSkillItem::Init(const BattlePauseSkillData& build) {
  m_skillItem->Init(build.Config, true, false, true);
  m_goNum->SetActive(build.Num >= 2);
  m_textNum->SetText(std::to_string(build.Num));
}

void BattlePauseSkillActorItem::BindMemberProperty() {
  m_commHeadItem = CreateWidgetByType<CommHeadItem>(m_tfActor);
}
void BattlePauseSkillActorItem::InitGamePlayer(uint64_t roleId) { ShowHeroHead(*m_commHeadItem, roleId); }
void BattlePauseSkillActorItem::Init(const BattleActorData& data) {
  ID = data.Id;
  ShowActorHead(*m_commHeadItem, data);
}
void BattlePauseSkillActorItem::ShowSkills(std::span<const BattlePauseSkillData> builds) {
  ShowAll(m_skills, builds, m_tfSkillContent, m_itemSkill, &BattlePauseSkillItem::Init);
}
