#include "game/shop/shop_net_mgr.h"

#include "config/rows/activity.h"
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/package/vq_qex_lib.h"
#include "core/singleton/game_parts.h"
#include "core/time/game_time.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/actor_helper.h"
#include "game/player/features.h"
#include "game/shop/charge.h"
#include "game/shop/charge_mgr.h"
#include "game/shop/shop_data_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "proto/recharge.h"
#include "proto/result.h"

namespace {
ShopDataMgr& Data() { return ShopDataMgr::Instance(); }

bool HasDiamonds(const net::CSQueryGoodsInfoRes& goods) {
  constexpr auto kDiamond = static_cast<int32_t>(ResDef::BootyItemType::BOOTY_ITEM_TYPE_DIAMOND);
  for (uint32_t i = 0; i < goods.GoodsCount; ++i) {
    const net::CSBootyAwardList& rewards = *goods.GoodsList[i]->BootyList;
    for (int32_t k = 0; k < rewards.AwardItemCnt; ++k) {
      if (rewards.AwardItem[static_cast<size_t>(k)]->AwardItemType == kDiamond) return true;
    }
  }
  return false;
}

uint32_t CouponItem() {
  const FuncIdDef param = BaseConfigInfo::LocalAreaType == LocalAreaType::TW   ? FuncIdDef::GatCouponItemID
                          : BaseConfigInfo::LocalAreaType == LocalAreaType::US ? FuncIdDef::USCouponItemID
                                                                               : FuncIdDef::CouponItemID;
  return static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(param));
}
}  // namespace

void ShopNetMgr::Init() {
  RegCmdHandle<&ShopNetMgr::OnCharges>(this);
  RegCmdHandle<&ShopNetMgr::OnGoods>(this);
  ChargeMgr::Instance().Init();
}

void ShopNetMgr::OnCharges(const Ref<net::CSKJDataRes>& data) {
  Data().UpdateChargeData(data);
  auto json = MakeRef<VqJsonData>();
  json->AddDictData("CustomDataType", "TotalCharge");
  json->AddDictData("Num", NumberText(data->Rmb));
  json->AddDictData("ChargeReturn", Data().m_KJReturn ? "1" : "0");
  VqQexLib::DealMessage(1000, VqJson::Serialize(json).value_or(""));
}
void ShopNetMgr::OnGoods(const Ref<net::CSQueryGoodsInfoRes>& goods) { Data().UpdateGoodsInfo(goods); }
void ShopNetMgr::QueryGoodsInfoReq() { Request<net::CSQueryGoodsInfoReq>().Send(); }

// --- may it be bought?

void ShopNetMgr::ChargeCheckReq(uint32_t goodId, bool isUseCoupon) {
  constexpr double kPause = 2;
  if (GameTime::unscaledTime - m_lastRequestTime < kPause) return;
  if (m_goodsHasDiamond.Contains(goodId)) return DoChargeCheckReq(goodId, isUseCoupon);
  Request<net::CSQueryGoodsInfoReq> request;
  request->GoodsID = goodId;
  // Without an answer the purchase goes on all the same.
  request.Send<net::CSQueryGoodsInfoRes>(this, [=, this](CSMsgResult, const Ref<net::CSQueryGoodsInfoRes>& goods) {
    m_goodsHasDiamond.Add(goodId, goods && HasDiamonds(*goods));
    ChargeCheckReq(goodId, isUseCoupon);
  });
}

void ShopNetMgr::DoChargeCheckReq(uint32_t goodId, bool isUseCoupon) {
  if (isUseCoupon && PayWithCoupon(goodId)) return;
  m_lastRequestTime = GameTime::unscaledTime;
  Request<net::CSKJCheckReq> request;
  request->GoodId = goodId;
  request.Send<&ShopNetMgr::OnChecked>(this);
}
void ShopNetMgr::OnChecked(const Ref<net::CSKJCheckRes>& reply) {
  ChargeMgr::Instance().StartCharge(reply->GoodId);
}

// --- coupons

bool ShopNetMgr::PayWithCoupon(uint32_t goodId) {
  const ShopDataMgr::Goods goods = Data().GetGoodInfo(goodId);
  if (!goods || !ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_COUPON))
    return false;
  const uint32_t coupon = CouponItem();
  if (ActorHelper::GetItemCountByItemId(coupon) < goods->Coupon) return false;
  BaseConfigInfo::IsOtherAreaType() ? AskForCoupon(goodId, coupon, goods->Coupon) : CouponBuyGoodsReq(goodId);
  return true;
}

void ShopNetMgr::AskForCoupon(uint32_t goodId, uint32_t coupon, int32_t count) {
  const Ptr<const ResDef::GoodsConfig> row = ItemConfigMgr::Instance().GetGoodsConfig(coupon);
  if (!row) return;
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_content = G::R(20360099, count, row->NameTextId);
  question->m_contentVLayTop = question->m_contentVLayBtm = 80;
  question->m_arrBtnName = {G::R(20360006), G::R(20360005), ""};
  question->SetClickAction(1, Delegate<void()>::Fn(this, [this, goodId] { CouponBuyGoodsReq(goodId); }));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}
void ShopNetMgr::CouponBuyGoodsReq(uint32_t goodsId) {
  Request<net::CSUseCouponBuyGoodsReq> request;
  request->GoodsID = goodsId;
  request.Send<&ShopNetMgr::OnCouponUsed>(this);
}
void ShopNetMgr::OnCouponUsed(const Ref<net::CSUseCouponBuyGoodsRes>& reply) {
  ShowTip(20360022, reply->CostCoupon);
}

// --- the way in

std::string Charge::PriceOf(uint32_t goodsId) {
  const ShopDataMgr::Goods goods = Data().GetGoodInfo(goodsId);
  return goods ? ShopDataMgr::GetCurrencyPriceCnt(goods->Price, goods->ShowPrice1, goods->ShowPrice2) : "";
}
void Charge::Buy(uint32_t goodsId) {
  if (!Data().GetGoodInfo(goodsId)) return ShowTip(20030005, goodsId);
  ShopNetMgr::Instance().ChargeCheckReq(goodsId, true);
}

void InGame_game_shop() {
  AddModule<ShopNetMgr, ShopDataMgr>();
  Features().OnLoginData.Add<&ShopNetMgr::QueryGoodsInfoReq>(&ShopNetMgr::Instance());
}
