/*
 * Joins the state of a skin with its table rows and answers whether the player can unlock it or
 * give it another star. UpdateInfo stores the state and loads the rows through UpdateData; the
 * checks read both, so they mean nothing before UpdateInfo has run. Unlocking is decided by the
 * current player's PlayerFashionData. A star is paid with one of two items, except for hybrids,
 * whose two parent skins must be ahead in stars.
 */
#include "game/player/skins/fashion_info.h"

#include "base/number.h"
#include "config/rows/fashion.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"

void FashionConfigData::UpdateData(uint32_t fashionId, uint32_t fashionStar) {
  FashionConfigMgr& tables = FashionTables();
  // Star 0 borrows the rows of star 1, so a skin without stars already has a price and a next row:
  // 0 loads rows 1 and 2, while 3 loads rows 3 and 4.
  uint32_t star = std::max(fashionStar, 1u);
  FashionConfig = tables.GetFashionConfig(fashionId);
  FashionUpStarConfig = tables.GetFashionUpStarConfig(fashionId, star);
  NextFashionUpStarConfig = tables.GetFashionUpStarConfig(fashionId, star + 1);
  StarList = tables.GetFashionUpStarConfigList(fashionId);
}
FashionConfigData::Price FashionConfigData::Cost(size_t index) const {
  // Without a row the price is item 0 and count 0, which IsMaxStar takes as nothing left to buy.
  if (!FashionUpStarConfig) return {};
  const ResDef::ConsumeItemEntry& entry = FashionUpStarConfig->Consume[index];
  return {entry.ItemID, entry.ItemCnt};
}
int32_t FashionConfigData::FashionQuality() const { return FashionConfig ? FashionConfig->Quality : 1; }
ResDef::FashionType FashionConfigData::FashionType() const {
  return FashionConfig ? static_cast<ResDef::FashionType>(FashionConfig->FashionType) : ResDef::FashionType{};
}
int32_t FashionConfigData::ShowType() const {
  return FashionConfig ? FashionConfig->ShowType : ToInt(FashionShowType::Hide);
}
uint32_t FashionConfigData::FashionPlantID() const { return FashionConfig ? FashionConfig->FashionPlantID : 0; }

uint32_t FashionUIHelper::GetFashionDefaultID(ResDef::FashionType fashionType) {
  auto param = [](FuncIdDef id) { return static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(id)); };
  switch (fashionType) {
    case ResDef::FashionType::ClothFashionType: return param(FuncIdDef::DefaultClothFashionID);
    case ResDef::FashionType::GunFashionType: return param(FuncIdDef::DefaultGunFashionID);
    case ResDef::FashionType::BgFashionType: return param(FuncIdDef::DefaultBgFashionID);
    default: return 0;
  }
}

uint32_t FashionUIHelper::GetDefalutClothFashionID() {
  return GetFashionDefaultID(ResDef::FashionType::ClothFashionType);
}
uint32_t FashionUIHelper::GetDefalutWeaponFashionID() {
  return GetFashionDefaultID(ResDef::FashionType::GunFashionType);
}
uint32_t FashionUIHelper::GetDefalutBgFashionID() {
  return GetFashionDefaultID(ResDef::FashionType::BgFashionType);
}

void FashionInfo::UpdateInfo(const FashionInfoParam& param) {
  m_info = param;
  // The rows must be loaded before the default check, which takes the type of the skin from them.
  // A default skin then becomes active whatever the param said.
  FashionCfgData.UpdateData(param.m_fashionID, param.m_fashionStar);
  if (IsDefaultFashion()) m_info.m_isActive = true;
}

bool FashionInfo::IsDefaultFashion() const {
  // Types without a default yield 0, so an empty id would match them if 0 were not ruled out
  // first.
  return FashionID() != 0 && FashionID() == FashionUIHelper::GetFashionDefaultID(FashionType());
}
bool FashionInfo::IsMaxStar() const {
  if (IsDefaultFashion()) return false;
  // This counts from the real star and not from the raised one of UpdateData: at star 0 it looks
  // for row 1.
  auto next = FashionTables().GetFashionUpStarConfig(FashionID(), FashionStar() + 1);
  return FashionCfgData.UpStarConsumeItemId() == 0 || !next;
}

bool FashionInfo::CanActive() const {
  return !IsDefaultFashion() && !IsActive() && CurPlayer() &&
         CurPlayer()->FashionData->CheckCanActiveFashion(*this);
}
bool FashionInfo::IsCanUpStar() const {
  if (IsDefaultFashion() || !IsActive() || IsMaxStar()) return false;
  bool isHybrid = FashionType() == ResDef::FashionType::BridPlantFashionType;
  return isHybrid ? CheckHybridPlantFashionUpStarCost(false) : CheckUpStarCost(false);
}

// Either of the two items pays for the star. A price without an item can't be paid.
bool FashionInfo::CheckUpStarCost(bool ShowTips) const {
  // This case fails without a tip, even with `ShowTips`. The tip is for a player who has too few
  // of both items.
  if (!CurPlayer() || !FashionCfgData.FashionUpStarConfig) return false;
  for (const ResDef::ConsumeItemEntry& cost : FashionCfgData.FashionUpStarConfig->Consume) {
    if (cost.ItemID != 0 && ActorHelper::HasItems(cost.ItemID, cost.ItemCnt)) return true;
  }
  if (ShowTips) ShowTip(21001013);
  return false;
}

// The skins of both parents must have more stars than the hybrid's.
bool FashionInfo::CheckHybridPlantFashionUpStarCost(bool ShowTips) const {
  auto pair = FashionTables().GetBridPlantFashionConfigByFashionID(static_cast<int32_t>(FashionID()));
  if (!CurPlayer() || !pair) return false;
  Ref<FashionInfo> main =
      CurPlayer()->FashionData->GetFashionInfoByID(static_cast<uint32_t>(pair->MainPlantFashionID));
  Ref<FashionInfo> vice =
      CurPlayer()->FashionData->GetFashionInfoByID(static_cast<uint32_t>(pair->VicePlantFashionID));
  if (!main || !vice) return false;
  // Being level is not enough: a hybrid at star 2 needs both parents at 3 or more, so parents at 3
  // and 2 fail. A parent still locked since AddMissing made its entry has star 0 and can't be
  // ahead.
  bool isAhead = main->FashionStar() > FashionStar() && vice->FashionStar() > FashionStar();
  if (!isAhead && ShowTips) ShowTip(21210001);
  return isAhead;
}
