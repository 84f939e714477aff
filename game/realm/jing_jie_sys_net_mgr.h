// What the player does for his realm. All changes come with notices.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"
#include "game/net/open_request.h"

namespace net {
struct CSJingJieDataNotify;
struct CSJingJiePojingRes;
struct CSJingJiePracticeRes;
}  // namespace net

class JingJieSysNetMgr : public DataCenterModule<JingJieSysNetMgr> {
 public:
  void Init() override;

  // Nothing happens while the last steps have no answer.
  void SendJingJiePracticeReq(uint8_t steps);
  void SendJingJiePoJingReq();  // the breakthrough
  static void JingJieAwakeReq();

 private:
  void OnState(const Ref<net::CSJingJieDataNotify>& notify);
  void OnPractice(CSMsgResult result, const Ref<net::CSJingJiePracticeRes>& reply);
  void OnPoJing(const Ref<net::CSJingJiePojingRes>& reply);

  OpenRequest m_practice;
};
