// The tables of skins: clothes, guns, backgrounds of the role card, and looks of plants (config/rows/fashion.h).
#pragma once

#include <memory>
#include <string>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
enum class FashionType : int32_t;
struct BridPlantFashionConfig;
struct FashionConfig;
struct FashionSlotConfig;
struct FashionUpStarConfig;
}  // namespace ResDef

// FashionConfig.ShowType
enum class FashionShowType : int32_t {
  Show,
  ActiveConditionShow,  // once it is owned or can be unlocked
  Hide
};

class FashionConfigMgr : public Singleton<FashionConfigMgr> {
 public:
  FashionConfigMgr();
  ~FashionConfigMgr();

  // None, with a line in the log, when there is no such skin. 0 stands for none.
  Ptr<const ResDef::FashionConfig> GetFashionConfig(uint32_t fashionID);
  const RowList<ResDef::FashionConfig>& GetDicFashionCfgRawList();
  const RowList<ResDef::FashionConfig>& GetFashionConfigsByType(ResDef::FashionType type);

  Ptr<const ResDef::FashionUpStarConfig> GetFashionUpStarConfig(uint32_t fashionId, uint32_t fashionStar);
  const RowList<ResDef::FashionUpStarConfig>& GetFashionUpStarConfigList(uint32_t fashionId);

  // Slots for the skills of skins. Each has places that open with the player's level.
  RowList<ResDef::FashionSlotConfig> GetSlotCfgListByFashionType(ResDef::FashionType fashionType);
  List<int32_t> GetSlotIDListByFashionType(ResDef::FashionType fashionType);
  const RowList<ResDef::FashionSlotConfig>& GetSubSlotCfgListBySlotID(int32_t slot, ResDef::FashionType type);
  // Needs the room `player`, which knows the level.
  int32_t GetSubSlotUnlockCntBySlotID(int32_t slot, ResDef::FashionType type);

  // Skins of hybrids belong to the skins of the two parents.
  Ptr<const ResDef::BridPlantFashionConfig> GetBridPlantFashionConfigByFashionID(int32_t fashionID);
  Ptr<const ResDef::BridPlantFashionConfig> GetBridPlantFashionConfigByMainID(int32_t fashionID);
  Ptr<const ResDef::BridPlantFashionConfig> GetBridPlantFashionConfigByOtherID(int32_t fashionID);

  // How a plant looks in a skin, by its level on the board. 0 or empty: as without it.
  int32_t GetPlantFashionModelID(int32_t fashionID, int32_t mergeLv);
  int32_t GetPlantMaxMergeLvFashionModelID(int32_t fashionID);
  std::string GetPlantFashionMergeIcon(int32_t fashionID, int32_t mergeLv);
  std::string GetPlantFashionBookIcon(int32_t fashionID, int32_t mergeLv);
  std::string GetPlantFashionCardModelPath(int32_t fashionID);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline FashionConfigMgr& FashionTables() { return FashionConfigMgr::Instance(); }
