// What the player asks of the towers, and how one floor leads to the next.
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
  void OnRoleLogout() override;

  // The next reward for the player's height in this tower.
  void ElementTowerRecvAchieveReq(int32_t challengeID);

  // Without a battle, for a line-up that is far stronger than the next floor.
  void OneKeyPassChapterReq(int32_t challengeID, Delegate<void()> onPassed);

  // After a won floor the next one begins at once. False when there is none: the result is shown then. It is also
  // shown when the next floor can't begin.
  bool StartNextChapterReq(const Ref<net::CSNotifyFinChapter>& finData);

 private:
  void ElementTowerRecvAchieveRes(const Ref<net::CSElementTowerRecvAchieveRes>& reply);
  void AskForNextFloor();
  void OnStartNextReqFail(CSMsgResult result);
  void OnLineIsBack();
  bool IsAwaited() const;

  Ref<net::CSNotifyFinChapter> m_finData;  // of the floor before, until the next one has begun
  int32_t m_retries = 0;
};
