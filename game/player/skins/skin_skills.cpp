// The skills that skins give, and the red points of skins. Until skins have their windows, no slot holds a skill
// and nothing is due.
#include "game/player/skins/player_fashion_data.h"

uint32_t PlayerFashionData::GetUsingPlanIDByFashionType(int32_t fashionType) const {
  const uint32_t* plan = m_curSelectedPlanIdDict.Find(fashionType);
  return plan ? *plan : 1;
}
const PlayerFashionData::Plans& PlayerFashionData::GetSkillPlanListByFashionType(int32_t fashionType) const {
  static const Plans kNone;
  const Plans* plans = m_skillPlanEntryDic.Find(fashionType);
  return plans ? *plans : kNone;
}
List<Ref<net::CSFashionSlotEntry>> PlayerFashionData::GetPlanSlotEntryListByType(int32_t, uint32_t,
                                                                                 int32_t) const {
  return {};
}
Ref<net::CSFashionSlotEntry> PlayerFashionData::GetFashionSlotEntry(int32_t, int32_t, int32_t, uint32_t) const {
  return nullptr;
}
int32_t PlayerFashionData::GetSlotEquipedCount(int32_t, int32_t, uint32_t) const { return 0; }
bool PlayerFashionData::CheckFashionSkillIsEquiped(uint32_t, int32_t, uint32_t) const { return false; }
bool PlayerFashionData::CheckFashionIDIsEquipInSlot(int32_t, uint32_t, int32_t, uint32_t) const { return false; }
PlayerFashionData::Skins PlayerFashionData::GetAllCanEquipFashionInfo(uint32_t, int32_t) const { return {}; }
PlayerFashionData::Skins PlayerFashionData::GetSlotCanEquipFashionList(int32_t, int32_t, uint32_t) const {
  return {};
}

bool PlayerFashionData::CheckAllCanActiveFashionByType(int32_t) const { return false; }
bool PlayerFashionData::CheckFashionCanUpStarByType(int32_t) const { return false; }
bool PlayerFashionData::CheckSkinPageRedPoint(int32_t) const { return false; }
bool PlayerFashionData::CheckSkillPageRedPoint(int32_t) const { return false; }
bool PlayerFashionData::CheckSlotNeedRedPoint(int32_t, int32_t, uint32_t) const { return false; }
bool PlayerFashionData::CheckFashionSkillNeedRedPoint(uint32_t, int32_t, int32_t, uint32_t) const { return false; }
bool PlayerFashionData::CheckClothFashionRedPoint() const { return false; }
bool PlayerFashionData::CheckGunFashionRedPoint() const { return false; }
bool PlayerFashionData::CheckWeaponMasteryRedPoint() const { return false; }
bool PlayerFashionData::CheckYuanFenRedPoint() const { return false; }
bool PlayerFashionData::CheckYuanFenElemRed(uint32_t) const { return false; }
