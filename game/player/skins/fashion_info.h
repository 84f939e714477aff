// One skin as a player has it, or doesn't have it yet: clothes, a gun, a background, or the look of a plant.
#pragma once

#include "config/tables/row_list.h"

namespace ResDef {
enum class FashionType : int32_t;
struct FashionConfig;
struct FashionUpStarConfig;
}  // namespace ResDef

// The rows that belong to a skin at its present star.
struct FashionConfigData {
  void UpdateData(uint32_t fashionId, uint32_t fashionStar);

  // What the next star costs: one of two items.
  uint32_t UpStarConsumeItemId() const { return Cost(0).Item; }
  uint32_t UpStarConsumeItemCnt() const { return Cost(0).Count; }
  uint32_t UpStarOtherConsumeItemId() const { return Cost(1).Item; }
  uint32_t UpStarOtherConsumeItemCnt() const { return Cost(1).Count; }
  int32_t FashionQuality() const;           // 1 without a row
  ResDef::FashionType FashionType() const;  // FashionTypeNone without a row
  int32_t ShowType() const;                 // hidden without a row
  uint32_t FashionPlantID() const;

  Ptr<const ResDef::FashionConfig> FashionConfig;
  Ptr<const ResDef::FashionUpStarConfig>
      FashionUpStarConfig;  // those of the first and second star before there is any
  Ptr<const ResDef::FashionUpStarConfig> NextFashionUpStarConfig;
  RowList<ResDef::FashionUpStarConfig> StarList;

 private:
  struct Price {
    uint32_t Item = 0;
    uint32_t Count = 0;
  };
  Price Cost(size_t index) const;
};

struct FashionInfoParam {
  uint32_t m_fashionID = 0;
  bool m_isWearing = false;
  bool m_isActive = false;
  uint32_t m_fashionStar = 0;
  uint32_t m_fashionEndTime = 0;
};

struct FashionInfo : RefCounted {
  void UpdateInfo(const FashionInfoParam& param);

  uint32_t FashionID() const { return m_info.m_fashionID; }
  bool IsWearing() const { return m_info.m_isWearing; }
  bool IsActive() const { return m_info.m_isActive; }  // the player owns it
  uint32_t FashionStar() const { return m_info.m_fashionStar; }
  uint32_t FashionEndTime() const { return m_info.m_fashionEndTime; }
  ResDef::FashionType FashionType() const { return FashionCfgData.FashionType(); }

  // What everybody wears who has chosen nothing. He always owns it, and it has no stars.
  bool IsDefaultFashion() const;
  bool IsMaxStar() const;
  // What the player who is logged in could do with it now. With `ShowTips` he reads what is missing.
  bool CanActive() const;
  bool IsCanUpStar() const;
  bool CheckUpStarCost(bool ShowTips) const;
  bool CheckHybridPlantFashionUpStarCost(bool ShowTips) const;

  FashionConfigData FashionCfgData;

 private:
  FashionInfoParam m_info;
};

struct FashionUIHelper {
  static uint32_t GetDefalutClothFashionID();
  static uint32_t GetDefalutWeaponFashionID();
  static uint32_t GetDefalutBgFashionID();
  static uint32_t GetFashionDefaultID(ResDef::FashionType fashionType);  // 0: plants have none
};
