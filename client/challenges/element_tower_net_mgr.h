// The player's requests for the towers, and the way from one floor to the next.
#pragma once

#include "base/delegate.h"
#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSElementTowerRecvAchieveRes;
struct CSNotifyFinChapter;
}  // namespace net

class ElementTowerNetMgr : public DataCenterModule<ElementTowerNetMgr> {
 public:
  void Init() override;

  // Claims the next reward for the height that the player has reached in this tower.
  void ElementTowerRecvAchieveReq(int32_t challengeID);

  // Wins a floor without a battle, for a line-up that is far stronger than the floor.
  void OneKeyPassChapterReq(int32_t challengeID, Delegate<void()> onPassed);

  // Begins the next floor right after a won one. False when there is none: then the caller shows the result. When
  // the next floor can't begin, the result is shown from here.
  bool StartNextChapterReq(const Ref<net::CSNotifyFinChapter>& won);

 private:
  void ElementTowerRecvAchieveRes(const Ref<net::CSElementTowerRecvAchieveRes>& reply);
};
