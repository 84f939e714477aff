// Brings every received packet to those who wait for it: the handlers of its command, and the one handler of the
// request that it answers.
#pragma once

#include <unordered_map>
#include <vector>

#include "base/delegate.h"
#include "core/service/msg_result.h"
#include "net/packet/cs_pkg.h"

// The packet is none unless the result is NoError.
using CSMsgDelegate = Delegate<void(CSMsgResult, Ref<net::CSPkg>)>;

class MsgDispatcher {
 public:
  // `handle` hears the reply to a request that was just sent. One sent 256 requests earlier is given up. When the
  // same request was sent again, only the last handler hears.
  void RegSeqHandle(uint32_t seq, int32_t resCmdID, CSMsgDelegate handle);
  // Each time-out is noticed up to 26 updates late.
  void Update();
  void SetTimeout(float seconds) { m_timeout = seconds; }
  // The connection is gone, and no reply can come any more: all requests that still wait hear of a NetworkError.
  void GiveUpAll();

  void NotifyMsg(const Ref<net::CSPkg>& msg);
  // Short packets don't say which request they answer. `answered`: its number, if somebody knows it.
  void NotifyMiniMsg(const Ref<net::CSMiniPkg>& msg, uint32_t answered = 0);
  // True when somebody heard it.
  bool NotifyCmdHandle(int32_t cmdID, CSMsgResult result, const Ref<net::CSPkg>& pkg);

  // A handler that is added during a dispatch hears the next packet first; one that is removed hears nothing more.
  void RegCmdHandle(int32_t cmdID, CSMsgDelegate handle);
  void RmvCmdHandle(int32_t cmdID, const CSMsgDelegate& handle);

 private:
  struct Waiting {
    CSMsgDelegate Handle;
    double RegTime = 0;
    uint32_t Seq = 0;
    int32_t ResCmdID = 0;
  };
  void Finish(Waiting& waiting, CSMsgResult result, const Ref<net::CSPkg>& msg);
  void DropRemoved();

  Waiting m_waiting[256];
  uint32_t m_dwLastCheckIndex = 0;
  std::unordered_map<int32_t, std::vector<CSMsgDelegate>> m_mapCmdHandle;
  std::vector<int32_t> m_removedFrom;  // commands whose lists have gaps
  int32_t m_depth = 0;                 // handlers may cause further dispatches
  float m_timeout = 5;
};
