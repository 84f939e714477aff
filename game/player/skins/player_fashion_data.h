// The skins of one player, what he wears, the skills that they give, and the bonds between them. Another player
// whom one looks at brings an object of his own.
//
//   CurPlayer()->FashionData->GetWearingFashionIdByFashionType(ResDef::FashionType::ClothFashionType)
#pragma once

#include <map>

#include "base/dict.h"
#include "game/player/skins/fashion_info.h"

namespace ResDef {
struct FashionYuanfenConfig;
}
namespace net {
struct CSFashionData;
struct CSFashionSkillPlanEntry;
struct CSFashionSlotEntry;
struct CSFashionYuanfenData;
}  // namespace net

struct PlayerFashionData : RefCounted {
  using Skin = Ref<FashionInfo>;
  using Skins = List<Skin>;
  using Plans = List<Ref<net::CSFashionSkillPlanEntry>>;

  PlayerFashionData();
  ~PlayerFashionData() override;

  // Skins that the message doesn't name stay as they were. `isDirty`: a change while the player is in the game.
  void UpdateFashionData(const Ref<net::CSFashionData>& fashionData, bool isDirty);
  void UpdateFashionYuanFen(const Ref<net::CSFashionYuanfenData>& yuanfenData);

  // --- Skins. None for an unknown one.
  Skin GetFashionInfoByID(uint32_t fashionID) const { return m_dictFashionInfoMaps.Get(fashionID); }
  Skins GetFashionInfosByFashionType(ResDef::FashionType fashionType, bool needActive, bool showDefault) const;
  List<uint32_t> GetFashionsOfType(ResDef::FashionType fashionType) const;  // those that he owns, the best first
  Skins GetPlantFashionInfos(int32_t plantID, ResDef::FashionType fashionType) const;  // that the player may see
  const Skins& GetAllLockFashionInfo() const { return m_lockFashionInfo; }
  uint32_t GetWearingFashionIdByFashionType(
      ResDef::FashionType fashionType) const;  // the default one when he has chosen none
  uint32_t GetPlantWearingFashionId(uint32_t plantId) const { return m_plantWearing.Get(plantId); }  // 0: none
  // Whether the player who is logged in could unlock the skin now.
  bool CheckCanActiveFashion(const FashionInfo& info) const;
  bool CheckCanActiveHybridPlantFashion(const FashionInfo& info) const;
  static bool CheckFashionActiveGoodCondition(uint32_t itemID, uint32_t needCnt);
  // Skins that were unlocked since the player last looked.
  List<uint32_t> NewUnlockFashionIdList;

  // --- Skills of skins: plans with slots, of which one is used for each type
  uint32_t GetUsingPlanIDByFashionType(ResDef::FashionType fashionType) const;
  const Plans& GetSkillPlanListByFashionType(ResDef::FashionType fashionType) const;
  // `slotID` -1: of all slots
  List<Ref<net::CSFashionSlotEntry>> GetPlanSlotEntryListByType(ResDef::FashionType fashionType, uint32_t planID,
                                                                int32_t slotID) const;
  Ref<net::CSFashionSlotEntry> GetFashionSlotEntry(int32_t slotID, int32_t subSlotID,
                                                   ResDef::FashionType fashionType,
                                                   uint32_t planID) const;  // the first one is 1
  int32_t GetSlotEquipedCount(int32_t slotID, ResDef::FashionType fashionType, uint32_t planID) const;
  bool CheckFashionSkillIsEquiped(uint32_t fashionID, ResDef::FashionType fashionType, uint32_t planID) const;
  bool CheckFashionIDIsEquipInPlan(uint32_t fashionID, ResDef::FashionType fashionType, uint32_t planID) const {
    return CheckFashionSkillIsEquiped(fashionID, fashionType, planID);
  }
  bool CheckFashionIDIsEquipInSlot(int32_t slotID, uint32_t fashionID, ResDef::FashionType fashionType,
                                   uint32_t planID) const;
  Skins GetAllCanEquipFashionInfo(uint32_t planID, ResDef::FashionType fashionType) const;
  Skins GetSlotCanEquipFashionList(int32_t slotID, ResDef::FashionType fashionType, uint32_t planID) const;

  // --- Bonds
  uint32_t GetFashionYuanFenLv(int32_t id) const { return m_yuanfenLvDic.Get(id); }
  uint32_t GetFashionYuanFenScore() const;  // the sum of all levels
  uint32_t GetYuanFenFightVal() const { return m_yuanFenFightVal; }
  const RowList<ResDef::FashionYuanfenConfig>& GetAllActiveFashionYuanFenCfg() const { return m_yuanFenCfgList; }

  // --- Red points
  bool CheckAllCanActiveFashionByType(ResDef::FashionType type) const;
  bool CheckFashionCanUpStarByType(ResDef::FashionType type) const;
  bool CheckSkinPageRedPoint(ResDef::FashionType fashionType) const;
  bool CheckSkillPageRedPoint(ResDef::FashionType fashionType) const;
  bool CheckSlotNeedRedPoint(int32_t slotID, ResDef::FashionType fashionType, uint32_t planID) const;
  bool CheckFashionSkillNeedRedPoint(uint32_t fashionID, int32_t slotID, ResDef::FashionType fashionType,
                                     uint32_t planID) const;
  bool CheckClothFashionRedPoint() const;
  bool CheckGunFashionRedPoint() const;
  bool CheckWeaponMasteryRedPoint() const;
  bool CheckYuanFenRedPoint() const;
  bool CheckYuanFenElemRed(uint32_t yuanfenID) const;

  // What the skins of the player who is logged in, and their bonds, give to his plants. Once, when the game
  // starts.
  static void AddPlantAttrSources();

 private:
  void AddMissing();
  void CheckNewHybridPlantFashion(bool isTold);
  void RefreshCurWearingFashionInfo();
  const List<int32_t>& RedSlots(ResDef::FashionType fashionType,
                                uint32_t planID) const;  // that could take one more skin

  Dict<uint32_t, Skin> m_dictFashionInfoMaps;
  Dict<ResDef::FashionType, Skins> m_dictFashionTypeMaps;
  Skins m_lockFashionInfo;
  List<uint32_t> m_unlockableHybrids;  // skins of hybrids: each is announced once
  Dict<ResDef::FashionType, uint32_t> m_wearing;
  Dict<uint32_t, uint32_t> m_plantWearing;
  Dict<ResDef::FashionType, Plans> m_skillPlanEntryDic;
  Dict<ResDef::FashionType, uint32_t> m_curSelectedPlanIdDict;
  mutable std::map<std::pair<ResDef::FashionType, uint32_t>, List<int32_t>>
      m_redSlots;  // by type and plan, while they hold
  mutable uint32_t m_levelOfRedSlots = 0;
  Dict<int32_t, uint8_t> m_yuanfenLvDic;
  RowList<ResDef::FashionYuanfenConfig> m_yuanFenCfgList;
  uint32_t m_yuanFenFightVal = 0;
};
