// A payment, from the order to the server's word that it has arrived. In between lies the platform: its SDK, a
// page in the browser, or on a computer nobody, and the game tells the payment service itself.
#pragma once

#include <string>

#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/singleton.h"
#include "game/net/open_request.h"

namespace net {
struct CSNotifyKJSucc;
}

class ChargeMgr : public Singleton<ChargeMgr> {
 public:
  void Init();
  void OnRoleLogout();
  void StartCharge(uint32_t goodID);  // after the server has agreed
  // An order has no answer yet, or its payment has only just begun: a second one would be paid, too.
  bool IsUnderWay() const;

 private:
  void OnCreateOrder(CSMsgResult result, const std::string& response);
  void Pay(uint32_t goodsId, const std::string& orderId, const std::string& payPage);
  void PayThroughSdk(uint32_t goodsId, const std::string& orderId);
  void SimulatorPPP(int32_t price, const std::string& orderId);
  void OnNotifyChargeSucc(const Ref<net::CSNotifyKJSucc>& paid);
  void ReportToPlatform(const net::CSNotifyKJSucc& paid);

  static constexpr double kLongAgo = -1000;
  OpenRequest m_order;
  double m_paysSince = kLongAgo;
};
