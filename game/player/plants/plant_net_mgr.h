// What the player asks of the server for his plants. Their data changes only by what the server tells then.
#pragma once

#include <span>

#include "base/delegate.h"
#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSGSFirstPassPlan;
struct CSGridFightEnterRes;
struct CSNotifyFightPlanData;
struct CSNotifyPlayerPlantData;
struct CSNotifySyncFightPlanData;
struct CSPlantOneKeyFightPlanEnterRes;
struct CSPlantSyncFightPlanRes;
struct CSPlantUpLevelRes;
struct CSPlantUpStarLevelRes;
}  // namespace net

class PlantNetMgr : public DataCenterModule<PlantNetMgr> {
 public:
  void Init() override;

  void SendLvUpPlantReq(int32_t plantID, uint32_t plantType, int32_t cnt);
  void SendStarUpPlantReq(int32_t plantID);

  // The plants that fight in one kind of battle (FIGHT_PLAN_TYPE). 0 is an empty slot. `then` follows once the
  // server has saved them.
  void PlantPlanEnterReq(uint32_t planType, const List<uint32_t>& plantList, bool tellsSuccess,
                         const Delegate<void()>& then = {});
  void OneKeyFightPlanEnterReq(int32_t plan);  // the server chooses
  void SyncFightPlanReq(std::span<const int32_t> syncFightPlanList);
  // As PlantPlanEnterReq for a line-up on a board: the cell of each plant.
  void GridFightEnterReq(uint32_t plan, const Dict<int32_t, int32_t>& plantDict);

 private:
  void HandlePlayerPlantData(const Ref<net::CSNotifyPlayerPlantData>& notify);
  void HandleFightPlantData(const Ref<net::CSNotifyFightPlanData>& notify);
  void NotifySyncFightPlanData(const Ref<net::CSNotifySyncFightPlanData>& notify);
  void NotifyFirstPassPlanData(const Ref<net::CSGSFirstPassPlan>& notify);
  void HandLvUpPlantRes(const Ref<net::CSPlantUpLevelRes>& reply);
  void HandStarUpPlantRes(const Ref<net::CSPlantUpStarLevelRes>& reply);
  void OneKeyFightPlanEnterRes(const Ref<net::CSPlantOneKeyFightPlanEnterRes>&) {}  // the new plan is told
  void SyncFightPlanRes(const Ref<net::CSPlantSyncFightPlanRes>&) {}
  void GridFightEnterRes(CSMsgResult result, const Ref<net::CSGridFightEnterRes>& reply);
};
