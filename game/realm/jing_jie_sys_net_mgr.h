// What the player does for his realm. All changes come with notices.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSJingJiePojingRes;
struct CSJingJiePracticeRes;
}  // namespace net

class JingJieSysNetMgr : public DataCenterModule<JingJieSysNetMgr> {
 public:
  void Init() override;

  // Nobody waits for an answer: the next steps may follow at once.
  void SendJingJiePracticeReq(uint8_t steps);
  void SendJingJiePoJingReq();  // the breakthrough
  static void JingJieAwakeReq();

 private:
  void OnPractice(const Ref<net::CSJingJiePracticeRes>&);
  void OnPoJing(const Ref<net::CSJingJiePojingRes>& reply);
};
