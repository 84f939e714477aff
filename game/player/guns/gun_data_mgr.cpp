/*
 * Keeps the latest gun message and answers questions about levels and upgrades from it, with
 * fallbacks while there is none. An upgrade is possible when the tables have a row for the present
 * level and one for the next, and the player owns what the present row costs. Nothing here raises
 * a level: that takes another message through NotifyGunData.
 */
#include "game/player/guns/gun_data_mgr.h"

#include "config/rows/gun.h"
#include "game/event/IGunUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/gun_config_mgr.h"
#include "proto/gun.h"

void GunDataMgr::NotifyGunData(const Ref<net::CSNotifyGunData>& data) {
  // A null message leaves the old data in place and sends no event.
  if (!data) return;
  m_data = data;
  GameEvent::Get<IGunUI>().UpdateGunData();
}

int32_t GunDataMgr::GetGunLv() const { return m_data ? static_cast<int32_t>(m_data->Level) : 1; }

Ref<net::CSGunSkillEntry> GunDataMgr::GetGunSkillEntry(int32_t skillID) const {
  // The test of m_data in the loop condition makes the search end at once, with null, before the
  // first message.
  for (uint32_t i = 0; m_data && i < m_data->SkillCnt; ++i) {
    if (m_data->SkillList[i]->SkillID == skillID) return m_data->SkillList[i];
  }
  return nullptr;
}
int32_t GunDataMgr::GetGunSkillLv(int32_t skillID) const {
  Ref<net::CSGunSkillEntry> skill = GetGunSkillEntry(skillID);
  return skill ? skill->SkillLv : 1;
}

bool GunDataMgr::CanUpGunLevel(bool showTip) const {
  if (!CurPlayer() || !m_data) return false;
  Ptr<const ResDef::GunLevelConfig> row = GunTables().GetGunLevelConfig(GetGunLv());
  if (!row || !GunTables().GetGunLevelConfig(GetGunLv() + 1)) return false;
  // The search stops at the first missing item, so one call asks for at most one tip. A cost list
  // of {0,0} and {501,2} needs just two of 501.
  return std::all_of(row->Consume.begin(), row->Consume.end(), [&](const ResDef::ConsumeItemEntry& cost) {
    return cost.ItemID == 0 || ActorHelper::CheckItemEnough(cost.ItemID, cost.ItemCnt, showTip);
  });
}

bool GunDataMgr::CanSkillUp(int32_t skillID, int32_t skillLv) const {
  // The price of going from level 2 to 3 stands in the row of level 2; the row of level 3 need
  // only exist.
  Ptr<const ResDef::GunSkillConfig> row = GunTables().GetGunSkillConfig(skillID, skillLv);
  if (!row || !GunTables().GetGunSkillConfig(skillID, skillLv + 1) || !CurPlayer()) return false;
  return ActorHelper::HasItems(row->CostItemID, row->CostItemCnt);
}
bool GunDataMgr::CanSkillUp(int32_t skillID) const {
  Ref<net::CSGunSkillEntry> skill = GetGunSkillEntry(skillID);
  return skill && CanSkillUp(skillID, skill->SkillLv);
}

bool GunDataMgr::CheckWeaponMasteryRed() const {
  if (CanUpGunLevel(false)) return true;
  for (uint32_t i = 0; m_data && i < m_data->SkillCnt; ++i) {
    if (CanSkillUp(m_data->SkillList[i]->SkillID, m_data->SkillList[i]->SkillLv)) return true;
  }
  return false;
}
