/*
 * Carries a payment from the order to the notice that it has arrived. StartCharge orders from the
 * web service, OnCreateOrder checks the answer, and Pay hands the order to a web page, the SDK or,
 * on a computer, the payment service. None of these reports back here: the server's notice reaches
 * OnNotifyChargeSucc on its own. In between, m_order and m_paysSince hold the state from which
 * IsUnderWay tells whether a payment is still on its way.
 */
#include "game/shop/charge_mgr.h"

#include <algorithm>

#include "base/format.h"
#include "base/guid.h"
#include "base/words.h"
#include "core/json/vq_json.h"
#include "core/language/localization_manager.h"
#include "core/log/vq_logger.h"
#include "core/package/qex_platform.h"
#include "core/package/vq_qex_lib.h"
#include "engine/frame/stand_still.h"
#include "engine/platform/platform.h"
#include "game/data/data_center_sys.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/tips.h"
#include "net/http/http_request.h"
#include "net/http/http_request_url.h"
#include "proto/recharge.h"

namespace {
constexpr uint32_t kOrderWait = 1000010;
}

void ChargeMgr::Init() { RegCmdHandle<&ChargeMgr::OnNotifyChargeSucc>(this); }

// The address says who pays: it is never logged.
void ChargeMgr::StartCharge(uint32_t goodID) {
  const std::string& service = PlatformConfigMgr::Instance().CreateOrderUrl();
  // The checks come before m_order.Begin(), so a purchase that stops here leaves no order open and
  // no wait on the screen.
  if (service.empty()) return VqLogger::Error("platform create order url is null");
  DataCenterSys& center = DataCenterSys::Instance();
  const Ref<AuthAccountObject>& account = center.AuthMgr().m_currObj;
  if (!account || !CurPlayer()) return;  // he has left meanwhile
  HttpRequestUrl url(service);
  url.AddParam("statistics_name", VqQexLib::GetStatisticsName());
  url.AddParam("uin", NumberText(account->uin));
  url.AddParam("goodid", NumberText(goodID));
  url.AddParam("sdk_goodid", NumberText(goodID));
  url.AddParam("platformid", NumberText(account->channeltype));
  url.AddParam("worldid", NumberText(center.DirMgr().LoginWorldId()));
  url.AddParam("channel", account->channelname);
  url.AddParam("device_id", VqQexLib::GetDeviceID());
  url.AddParam("real_channel", VqQexLib::GetChannelName());
  url.AddParam("pid", NumberText(VqQexLib::GetPackageID()));
  url.AddParam("roleid", NumberText(CurPlayer()->roleid));
  // Whoever plays next doesn't pay it.
  const auto answer = [this, buyer = CurPlayer()](CSMsgResult result, const std::string& response) {
    // Leaves m_order alone, too: OnRoleLogout has an End of its own, and an order that is open now
    // may be the next player's.
    if (buyer != CurPlayer()) return;
    m_order.End();
    GameEvent::Get<ICommUI>().FinWaitUI(kOrderWait);
    OnCreateOrder(result, response);
  };
  // Order and wait begin before the request goes out, so that even the quickest answer finds them
  // to end.
  m_order.Begin();
  GameEvent::Get<ICommUI>().ShowWaitUI(kOrderWait);
  VqHttpRequest::Request(url.UrlFullPath(), VqHttpRequest::CallBack::Fn(this, answer), 0, false);
}

bool ChargeMgr::IsUnderWay() const {
  constexpr double kUntilItIsSeen = 2;
  // The answer closes m_order before the platform is called, and these two seconds bridge the gap.
  // A payment begun at 50 is under way at 51.5 but no longer at 52. With kLongAgo the difference
  // is 1000 even at time 0, so nothing is under way at the start.
  return m_order.IsOpen() || OutsideTime() - m_paysSince < kUntilItIsSeen;
}
void ChargeMgr::OnRoleLogout() {
  m_order.End();
  m_paysSince = kLongAgo;
}

// {"ret":0,"OrderID":"7-1","goodid":12}, perhaps with the address of a page to pay on ("newItemID").
void ChargeMgr::OnCreateOrder(CSMsgResult result, const std::string& response) {
  if (result != CSMsgResult::NoError) return ShowTip(20030001, EnumName(result));
  const Ref<VqJsonData> order = VqJson::Deserialize(response);
  if (!order) {
    VqLogger::Error("parse json failed: {0}", response);
    return ShowTip(20030002);
  }
  if (!order->ContainsKey("ret")) return VqLogger::Error("parse json failed no ret key {0}", response);
  constexpr int32_t kIsOver = 20010156;  // the event that sells it, since he has asked
  const int32_t refused = order->GetIntDataByKey("ret");
  // This code from the service is also the number of the tip, so it is tested before the general
  // refusal, which would only show it as a number.
  if (refused == kIsOver) return ShowTip(kIsOver);
  if (refused != 0) return ShowTip(20030003, refused);
  if (!order->ContainsKey("OrderID")) return VqLogger::Error("parse json failed no OrderID key {0}", response);
  const std::string orderId = order->GetStringDataByKey("OrderID").value_or("");
  if (orderId.empty()) return ShowTip(20030004, 0);
  // The goods are those the answer names, not those kept from the request. Without "newItemID" the
  // page is empty, which lets Pay choose by platform.
  Pay(static_cast<uint32_t>(order->GetIntDataByKey("goodid")), orderId,
      order->ContainsKey("newItemID") ? order->GetStringDataByKey("newItemID").value_or("") : "");
}

void ChargeMgr::Pay(uint32_t goodsId, const std::string& orderId, const std::string& payPage) {
  const ShopDataMgr::Goods goods = ShopData().GetGoodInfo(goodsId);
  if (!goods) return ShowTip(20030005, goodsId);
  // Set only for known goods, so a failed lookup doesn't hold up the next purchase.
  m_paysSince = OutsideTime();
  if (!payPage.empty()) {
    HttpRequestUrl page(payPage);
    page.AddParam("productid", NumberText(goodsId));
    page.AddParam("app_order_id", orderId);
    page.AddParam("appid", "1000");
    Platform::Get().OpenAddress(page.UrlFullPath());
  } else if (QexPlatform::IsPcOrEditorPlatform()) {
    SimulatorPPP(goods->Price, orderId);
  } else if (VqQexLib::IsSDKVersion()) {
    PayThroughSdk(goodsId, orderId);
  }
}

void ChargeMgr::PayThroughSdk(uint32_t goodsId, const std::string& orderId) {
  const ShopDataMgr::Goods goods = ShopData().GetGoodInfo(goodsId);
  // Each variant of the package has products of its own.
  constexpr int32_t kLastVariant = 5;
  // Package 8 is taken as 5 and -1 as 0. The list may still be shorter: with three products,
  // variant 3 or above ends below without a payment.
  const int32_t variant = std::clamp(VqQexLib::GetPackageID(), 0, kLastVariant);
  if (variant >= goods->PlatformID.Count()) return;
  const std::string& product = goods->PlatformID[static_cast<size_t>(variant)];
  // The SDK carries the order along: plain, as in 7-1, or as JSON together with the product where
  // texts are translated.
  std::string extra = orderId;
  if (LocalizationManager::Instance().NeedTranslate()) {
    auto json = MakeRef<VqJsonData>();
    json->AddDictData("PlatformID", product);
    json->AddDictData("OrderID", orderId);
    extra = VqJson::Serialize(json).value_or("");
  }
  VqQexLib::PPP({.itemID = NumberText(goodsId),
                 .platformID = product,
                 .itemName = goods->Name,
                 .callbackUrl = PlatformConfigMgr::Instance().PPPUrl(),
                 .num = 1,
                 .money = static_cast<float>(goods->Price),
                 .ext = extra});
}

void ChargeMgr::SimulatorPPP(int32_t price, const std::string& orderId) {
  const std::string& service = PlatformConfigMgr::Instance().PPPUrl();
  if (service.empty()) return VqLogger::Error("platform pay url is null");
  HttpRequestUrl url(service);
  // A fresh GUID for each call; app_order_id is the one that ties the payment to the order. The
  // reply is ignored, since OnNotifyChargeSucc brings the news.
  url.AddParam("order_id", MakeGuid());
  url.AddParam("app_order_id", orderId);
  url.AddParam("amount", NumberText(price));
  VqHttpRequest::Request(url.UrlFullPath(), {}, 0, false);
}

// --- it has arrived

void ChargeMgr::OnNotifyChargeSucc(const Ref<net::CSNotifyKJSucc>& paid) {
  ShopData().m_KJReturn = true;
  ReportToPlatform(*paid);
  GameEvent::Get<ICommUI>().ShowCurrencyGetEffectUI(false, paid->AddDiamond >= 1 || paid->AddExtraDiamond > 0);
  GameEvent::Get<IShopLogicEvent>().OnChargeSucc(paid);
}

void ChargeMgr::ReportToPlatform(const net::CSNotifyKJSucc& paid) {
  const ShopDataMgr::Goods goods = ShopData().GetGoodInfo(paid.GoodID);
  if (!goods || !QexPlatform::IsSDKVersion()) return;
  const Ref<PlayerData>& player = CurPlayer();
  // Takes a function and not a value, so that the player is read only if there is one. Otherwise
  // the field carries a fixed text and the report still goes out.
  auto ofPlayer = [&](auto value) { return player ? Format("{0}", value()) : "player_data_is_null"; };
  auto json = MakeRef<VqJsonData>();
  json->AddDictData("GoodID", NumberText(goods->GoodsID));
  json->AddDictData("Price", NumberText(goods->Price));
  json->AddDictData("OrderID", NumberText(paid.OrderNo));
  json->AddDictData("GoodName", paid.GoodName);
  json->AddDictData("Money", NumberText(paid.Money));
  json->AddDictData("Currency", paid.CurrencyType);
  json->AddDictData("PayType", NumberText(paid.PPPType));
  json->AddDictData("role_id", ofPlayer([&] { return player->roleid; }));
  json->AddDictData("role_name", ofPlayer([&] { return words::AsWritten(player->roleName); }));
  json->AddDictData("role_level", ofPlayer([&] { return player->Level(); }));
  json->AddDictData("world_id", ofPlayer([&] { return player->WorldID; }));
  const std::string text = VqJson::Serialize(json).value_or("");
  constexpr int32_t kFirstPayment = 27, kPayment = 18;
  // Judged by the totals ShopData holds at this moment: once UpdateChargeData has brought an Rmb
  // above 0, a payment no longer counts as the first. A first payment with an order number sends
  // both messages, one without sends only this.
  if (!ShopData().CheckIsYHaveCharge()) VqQexLib::DealMessage(kFirstPayment, text);
  if (paid.OrderNo != 0) VqQexLib::DealMessage(kPayment, text);
}
