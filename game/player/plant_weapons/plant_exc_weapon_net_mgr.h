// What the player asks of the server for the weapons of his plants. They change only by what the server tells
// then.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifyPlantExclusiveData;
struct CSPlantExclusiveActiveRes;
struct CSPlantExclusiveUpLevRes;
struct CSPlantExclusiveUpStarRes;
}  // namespace net

class PlantExcWeaponNetMgr : public DataCenterModule<PlantExcWeaponNetMgr> {
 public:
  void Init() override;

  void HandlePlantExclusiveActiveReq(uint32_t plantId);
  void HandPlantExclusiveUpLevReq(uint32_t plantId, uint32_t levels);
  void HandPlantExclusiveUpStarReq(uint32_t plantId);
  // The next step of the collection, by levels and by stars.
  void HandlePlantExcCollectionLevelActiveReq();
  void HandlePlantExcCollectionStarActiveReq();

 private:
  void OnWeapons(const Ref<net::CSNotifyPlantExclusiveData>& notify);
  void OnActive(const Ref<net::CSPlantExclusiveActiveRes>& reply);
  void OnUpLevel(const Ref<net::CSPlantExclusiveUpLevRes>& reply);
  void OnUpStar(const Ref<net::CSPlantExclusiveUpStarRes>& reply);
};
