// Requests about gear, gems and what is broken down. The replies only tell windows that it worked; what has
// changed comes as role data.
//
// A gem has its place in a page (1 to 3), on a piece of equipment (EquipPosDefine), in an order (1 to 5). Stones
// lie in the holes of the piece itself.
#pragma once

#include <span>

#include "base/delegate.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/singleton.h"

namespace net {
struct CSEquipUpStarLvRes;
}

class EquipNetMgr : public Singleton<EquipNetMgr> {
 public:
  EquipNetMgr();
  void EquipItemAllRedReq();  // the player has seen all new gear

  // --- Gear, by its server number
  void WearEquipReq(uint32_t gid);
  void OneKeyWearReq();  // the best for each place
  void RequestLevelUp(uint32_t gid, bool isTen);
  void EquipReforgeReq(uint32_t gid);
  void EquipWakeUpReq(uint32_t gid, bool isAuto, uint32_t useItemId);
  void EquipXiLianReq(uint32_t gid);
  void EquipDealXiLianReq(uint32_t gid, bool agree);  // takes or drops what came of it

  // --- Composing and breaking down. More than fits into a request is left out.
  void ItemAutoComposeReq(std::span<const int32_t> itemIds);
  void EquipDecomposeReq(std::span<const uint32_t> gids);
  void ItemDecomposeReq(int32_t count, uint32_t gid);

  // --- Stones
  void GemSettingReq(uint32_t gid, uint32_t hole, uint32_t stoneGid);
  void GemRmvRes(uint32_t gid, uint32_t hole);  // takes the stone out
  void GemUpLevelReq(uint32_t gid, uint32_t hole);

  // --- Gems
  void GemInlayReq(int32_t itemId, int32_t page, int32_t part, int32_t order);
  // `onAnswer` hears of refusals and time-outs, too.
  void GemRollReq(uint32_t itemId, int32_t page, int32_t part, int32_t order,
                  Delegate<void(CSMsgResult)> onAnswer = {});
  void GemLockReq(bool lock, uint32_t itemId, int32_t page, int32_t part, int32_t order);

 private:
  void OnEquipChange();

  Ref<net::CSEquipUpStarLvRes> m_awakened;  // its piece is still to come
  bool m_isSettingStone = false;            // the server hasn't answered yet
};
