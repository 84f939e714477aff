// What the player asks of the server for his transformations. They change only by what the server tells then.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSActivateBianShenRes;
struct CSBianShenUpLvRes;
struct CSBianShenUpStarLvRes;
struct CSNotifyBianShenCollectData;
struct CSNotifyBianShenData;
struct CSNotifyBianShenFightData;
}  // namespace net

class BianShenNetMgr : public DataCenterModule<BianShenNetMgr> {
 public:
  void Init() override;

  void ActivateBianShenReq(uint32_t type);
  void BianShenUpLvReq(uint32_t type);
  void BianShenUpStarLvReq(uint32_t type, uint32_t useItemId);  // the one of the two items that is paid with
  void BianShenCollectAwardReq(uint32_t collectType, int32_t sortID);

 private:
  void OnData(const Ref<net::CSNotifyBianShenData>& notify);
  void OnPlans(const Ref<net::CSNotifyBianShenFightData>& notify);
  void OnCollected(const Ref<net::CSNotifyBianShenCollectData>& notify);
  void OnActivate(const Ref<net::CSActivateBianShenRes>& reply);
  void OnUpLevel(const Ref<net::CSBianShenUpLvRes>& reply);
  void OnUpStar(const Ref<net::CSBianShenUpStarLvRes>& reply);
};
