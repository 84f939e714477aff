// What the player asks of the server for his skins, their skills and their bonds. His skins change only by what
// the server tells then (IFashionUI_Event::UpdateFashionData, UpdateFashionYuanFenData).
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class FashionType : int32_t;
}
namespace net {
struct CSActiveFashionRes;
struct CSChangeFashionSkillPlanRes;
struct CSEquipFashionReBuildRes;
struct CSFashionYuanfenData;
struct CSUnWearFashionRes;
struct CSUpFashionYuanfenLevelRes;
struct CSWearFashionRes;
}  // namespace net

class FashionNetMgr : public DataCenterModule<FashionNetMgr> {
 public:
  void Init() override;

  void ActiveFashionReq(uint32_t FashionID);
  void WearFashionReq(uint32_t FashionID);
  void UnWearFashionReq(uint32_t FashionID);
  void UpStarFashionReq(uint32_t FashionID, uint32_t curStar);  // `curStar`: for the window that celebrates it
  // Into a slot of a plan, and out of it.
  void EquipFashionBuildReq(int32_t slotID, ResDef::FashionType fashionType, uint32_t fashionID, uint32_t planID);
  void RemoveFashionBuildReq(int32_t slotID, ResDef::FashionType fashionType, uint32_t fashionID, uint32_t planID);
  void ChangeFashionSkillPlanReq(uint32_t planID, ResDef::FashionType fashionType);
  void UpFashionYuanfenLevelReq(uint32_t YuanFenID);

 private:
  void HandleFashionYuanFenData(const Ref<net::CSFashionYuanfenData>& notify);
  void ActiveFashionRes(const Ref<net::CSActiveFashionRes>& reply);
  void WearFashionRes(const Ref<net::CSWearFashionRes>& reply);
  void UnWearFashionRes(const Ref<net::CSUnWearFashionRes>& reply);
  void RemoveFashionBuildRes(const Ref<net::CSEquipFashionReBuildRes>&) {}
  void ChangeFashionSkillPlanRes(const Ref<net::CSChangeFashionSkillPlanRes>& reply);
  void UpFashionYuanfenLevelRes(const Ref<net::CSUpFashionYuanfenLevelRes>&) {}
};
