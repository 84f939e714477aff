/*
 * Sends the requests of the shops and acts on their answers, while the lists and counts that the
 * server tells are kept by ShopDataMgr. A purchase with money runs from Charge::Buy to
 * ChargeCheckReq, which first learns whether the goods give diamonds, then to a coupon or to
 * CSKJCheckReq, after which OnChecked hands it to ChargeMgr. These steps share m_isChecking, set
 * while an answer is due, and m_lastRequestTime, which holds off the next purchase for two
 * seconds. Lists of shops are marked as wanted and asked for in OnUpdate.
 */
#include "game/shop/shop_net_mgr.h"

#include "config/rows/activity.h"
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "config/rows/shop.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/package/sdk_event.h"
#include "core/package/vq_qex_lib.h"
#include "core/singleton/game_parts.h"
#include "engine/frame/stand_still.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IShopUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/net/owed_answers.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/shop/charge.h"
#include "game/shop/charge_mgr.h"
#include "game/shop/shop_data_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/shop_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "proto/chain_gift.h"
#include "proto/item.h"
#include "proto/plant_box.h"
#include "proto/recharge.h"
#include "proto/result.h"
#include "proto/role_data.h"
#include "proto/shop.h"

namespace {
// One diamond reward in one of the goods is enough, so an answer about several goods gives one
// result for them together.
bool HasDiamonds(const net::CSQueryGoodsInfoRes& goods) {
  constexpr auto kDiamond = static_cast<int32_t>(ResDef::BootyItemType::BOOTY_ITEM_TYPE_DIAMOND);
  for (const auto& entry : Entries(goods.GoodsList, goods.GoodsCount)) {
    for (const auto& reward : Entries(entry->BootyList->AwardItem, entry->BootyList->AwardItemCnt)) {
      if (reward->AwardItemType == kDiamond) return true;
    }
  }
  return false;
}

void ShowRewards(const Ref<net::CSBootyAwardList>& rewards) { GameEvent::Get<ICommUI>().ShowGetRewardUI(rewards); }

uint32_t CouponItem() {
  const FuncIdDef param = BaseConfigInfo::LocalAreaType == LocalAreaType::TW   ? FuncIdDef::GatCouponItemID
                          : BaseConfigInfo::LocalAreaType == LocalAreaType::US ? FuncIdDef::USCouponItemID
                                                                               : FuncIdDef::CouponItemID;
  return static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(param));
}
}  // namespace

void ShopNetMgr::Init() {
  using Data = ShopDataMgr;
  // These handlers hang on ShopDataMgr itself. Two of its updates come another way:
  // UpdateChargeData through OnCharges, which also reports the sum, and UpdateBuyBoxData through
  // Features.
  RegCmdHandle<&Data::UpdateShopItemData, &Data::UpdateGoodsInfo, &Data::HandShopGoldDatas,
               &Data::ShopRefreshItemNumNotify, &Data::UpdateQuickBuyData, &Data::UpdateQuickBuyCfg,
               &Data::UpdateLadderPriceConfig, &Data::UpdateActivityShopCfg, &Data::UpdateActivityShopData>(
      &ShopData());
  RegCmdHandle<&ShopNetMgr::OnCharges, &ShopNetMgr::OnBoxBought>(this);
  ChargeMgr::Instance().Init();
  GameEvent::AddListener<&ShopNetMgr::OnFuncOpen>(IFuncOpenLogic_Event::OnFuncOpenDataChange, this);
}

void ShopNetMgr::OnLoginData() {
  QueryGoodsInfoReq();
  m_asksForShops = true;
}
// The server may tell again what has been open for long, such as after a lost line.
void ShopNetMgr::OnFuncOpen(Ref<FuncOpenTypeList> opened) { m_asksForShops |= !opened->Data.empty(); }
void ShopNetMgr::OnUpdate() {
  if (std::exchange(m_asksForShops, false)) AskForShops();
}
void ShopNetMgr::OnRoleLogout() {
  // Far enough back that the next player needn't wait: even at time 0 the difference is 1000, well
  // over the pause of 2.
  m_lastRequestTime = kLongAgo;
  m_isChecking = false;
  m_asksForShops = false;
  m_box.End();
  // The zero makes a late answer in OnGiftChosen end without buying. m_goodsHasDiamond is kept, as
  // it tells about goods and not about the player.
  LastMoneyBuyGiftID = m_targetGiftGoodsID = 0;
  ChargeMgr::Instance().OnRoleLogout();
}

// Shows the rewards that come beside a draw. The draw itself, or why there was none, is told by the summons.
void ShopNetMgr::OnBoxBought(CSMsgResult result, const Ref<net::CSBuyPlantBoxRes>& bought) {
  // Ended before the result is looked at: a draw that failed must let the next one through as
  // well.
  m_box.End();
  if (result != CSMsgResult::NoError || !bought || bought->Result->Ret != 0) return;
  const auto runes = static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::FuWenBoxID));
  if (bought->BuyBoxBootyList->AwardItemCnt > 0) {
    GameEvent::Get<ICommUI>().ShowGetRewardUI(bought->BuyBoxBootyList, false, bought->BoxID == runes);
  }
  GameEvent::Get<IShopLogicEvent>().OnBuyBoxSrvDataChange();
}

void ShopNetMgr::OnCharges(const Ref<net::CSKJDataRes>& data) {
  ShopData().UpdateChargeData(data);
  auto json = MakeRef<VqJsonData>();
  json->AddDictData("CustomDataType", "TotalCharge");
  json->AddDictData("Num", NumberText(data->Rmb));
  json->AddDictData("ChargeReturn", ShopData().m_KJReturn ? "1" : "0");
  VqQexLib::DealMessage(1000, VqJson::Serialize(json).value_or(""));
}
void ShopNetMgr::QueryGoodsInfoReq() {
  AskUntilAnswered<net::CSQueryGoodsInfoRes>(Request<net::CSQueryGoodsInfoReq>());
}

// --- lists

void ShopNetMgr::AskForShops() {
  FuncOpenMgr& functions = FuncOpenMgr::Instance();
  // While the shop as a whole is closed the wish is dropped: OnUpdate has cleared the flag
  // already, and the next function to open raises it again.
  if (!functions.CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_SHOP)) return;
  for (const auto& shop : ShopConfigMgr::Instance().GetShopAllType()) {
    const auto function = static_cast<uint32_t>(shop->FuncID);
    // A FuncID of 0 needs no function. With shops 1, 4 and 8 on functions 0, 107 and 110, and 110
    // closed, 1 and 4 are asked for.
    if (function == 0 || functions.CheckFuncOpen(function)) GetShopItemReq(static_cast<uint32_t>(shop->ShopType));
  }
}
void ShopNetMgr::GetShopItemReq(uint32_t shopType) {
  Request<net::CSGetShopItemReq> request;
  request->ShopType = static_cast<uint8_t>(shopType);
  AskUntilAnswered<net::CSGetShopItemRes>(request);
}
void ShopNetMgr::ReflashShopItemReq(uint32_t shopType) {
  Request<net::CSShopRefreshItemReq> request;
  request->ShopType = static_cast<uint8_t>(shopType);
  // Not sent through AskUntilAnswered as the list is, because a refresh has its price.
  request.Send<net::CSShopRefreshItemRes>();
}

// --- purchases

void ShopNetMgr::BuyShopItemReq(int32_t shopId, int32_t count) {
  Request<net::CSBuyShopItemReq> request;
  request->ShopID = shopId;
  request->BuyNum = count;
  request.Send<net::CSBuyShopItemRes>(this, [shopId](const Ref<net::CSBuyShopItemRes>& reply) {
    GameEvent::Get<IShopLogicEvent>().OnBuyShopItemSucc(shopId);
    ShowRewards(reply->BootyList);
  });
}

void ShopNetMgr::BuyGoldReq(int32_t goldId) {
  Request<net::CSBuyGoldReq> request;
  request->GoldID = goldId;
  request.Claim<net::CSBuyGoldRes>();
}

void ShopNetMgr::QuickBuyGoldReq(int32_t diamonds, Delegate<void()> onSuccess) {
  Request<net::CSQuickBuyGoldReq> request;
  request->Diamond = diamonds;
  request.Send<net::CSQuickBuyGoldRes>(this,
                                       [onSuccess = std::move(onSuccess)](const Ref<net::CSQuickBuyGoldRes>&) {
                                         GameEvent::Get<ICommUI>().ShowCurrencyGetEffectUI(true, false);
                                         onSuccess();
                                       });
}

void ShopNetMgr::QuickBuyReq(uint32_t itemId, uint32_t count) {
  Request<net::CSQuickBuyReq> request;
  request->ItemID = itemId;
  request->Cnt = count;
  request.Claim<net::CSQuickBuyRes>();
}

void ShopNetMgr::BuyStmaReq() { Request<net::CSBuyStmaReq>().Send<&ShopNetMgr::OnStaminaBought>(this); }
// Nothing in the reply is read. The window gets a list made here with one entry, whose amount is
// the parameter BuyStmaNum.
void ShopNetMgr::OnStaminaBought(const Ref<net::CSBuyStmaRes>&) {
  auto rewards = MakeRef<net::CSBootyAwardList>();
  rewards->AwardItemCnt = 1;
  rewards->AwardItem[0]->AwardItemType = static_cast<int32_t>(ResDef::BootyItemType::BOOTY_ITEM_TYPE_STMA);
  rewards->AwardItem[0]->AwardItemCnt = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::BuyStmaNum);
  ShowRewards(rewards);
  ReportToSdk("OtherCustomEvents", "purchase_energy");
}

bool ShopNetMgr::TellIfBoxIsAwaited() const {
  constexpr int32_t kUnderWay = 20360142;
  if (IsBoxAwaited()) ShowNote(kUnderWay);
  return IsBoxAwaited();
}

void ShopNetMgr::BuyBoxReq(uint32_t boxId, uint32_t count, int32_t decompose) {
  if (TellIfBoxIsAwaited()) return;
  Request<net::CSBuyPlantBoxReq> request;
  request->BoxID = boxId;
  request->BuyCnt = count;
  request->SelectDecompose = decompose;
  // Opened only when the request went out, else the next taps would wait for an answer that isn't
  // coming. OnBoxBought ends it, and so does the logout.
  if (request.Send()) m_box.Begin();  // the result is a notice
}

void ShopNetMgr::ActivityShopBuyReq(int32_t activityType, uint32_t goodsId, uint32_t count) {
  Request<net::CSActivityShopBuyReq> request;
  request->ActivityType = activityType;
  request->GoodID = goodsId;
  request->BuyCnt = count;
  request.Claim<net::CSActivityShopBuyRes>();
}

// --- gifts for goals

void ShopNetMgr::BuyTargetGiftReq(const Ref<net::CSTargetGiftEntry>& gift) {
  if (!gift) return;
  // A gift with goods costs money and takes two steps: it is set on the server, then OnGiftChosen
  // buys the goods. One with just a currency is bought in a single request, and one with neither
  // does nothing.
  if (gift->GoodID != 0) {
    if (m_targetGiftGoodsID != 0) return;  // one is being chosen already
    m_targetGiftGoodsID = gift->GoodID;
    LastMoneyBuyGiftID = gift->GiftID;
    Request<net::CSSetTargetGiftReq> request;
    request->GiftID = gift->GiftID;
    request.Send<&ShopNetMgr::OnGiftChosen>(this);
  } else if (gift->CurrencyType != 0) {
    Request<net::CSBuyTargetGiftReq> request;
    request->GiftID = gift->GiftID;
    request.Send<&ShopNetMgr::OnGiftBought>(this);
  }
}
void ShopNetMgr::OnGiftChosen(CSMsgResult result, const Ref<net::CSSetTargetGiftRes>& reply) {
  // Taken out at once, so that the next gift can be chosen whatever this reply says.
  const uint32_t goods = std::exchange(m_targetGiftGoodsID, 0);
  if (goods == 0 || QexUtil::CheckHaveError<net::CSSetTargetGiftRes>(result, reply)) return;  // 0: he has left
  if (IsRefused(*reply->Result)) {
    LastMoneyBuyGiftID = 0;
    return;
  }
  ChargeCheckReq(goods, true);
  GameEvent::Get<IShopUI>().OnBuyTargetGiftReturn();
}
void ShopNetMgr::OnGiftBought(const Ref<net::CSBuyTargetGiftRes>& reply) {
  ShowRewards(reply->BootyList);
  GameEvent::Get<IShopUI>().OnBuyTargetGiftReturn();
}

// --- may it be bought?

void ShopNetMgr::ChargeCheckReq(uint32_t goodId, bool isUseCoupon) {
  constexpr double kPause = 2;
  const bool isUnderWay = m_isChecking || ChargeMgr::Instance().IsUnderWay();
  // Taps that come too early are dropped without a word. After a request at 100, one at 101.5 is
  // ignored and one at 102 may go on.
  if (isUnderWay || OutsideTime() - m_lastRequestTime < kPause) return;
  // Contains, not the value: goods noted as giving no diamonds needn't be asked for again either.
  if (m_goodsHasDiamond.Contains(goodId)) return DoChargeCheckReq(goodId, isUseCoupon);
  Request<net::CSQueryGoodsInfoReq> request;
  request->GoodsID = goodId;
  // When the answer is lost the purchase goes on all the same, but never for whoever plays next, nor for a price
  // that the player hasn't read.
  const auto ask = [=, this, buyer = CurPlayer(), read = Charge::PriceOf(goodId)](
                       CSMsgResult result, const Ref<net::CSQueryGoodsInfoRes>& goods) {
    // Leaves before m_isChecking is touched, which may by now belong to a purchase of the next
    // player.
    if (buyer != CurPlayer()) return;
    // Must be cleared before the call below, which would otherwise stop at its own first test.
    m_isChecking = false;
    if (result == CSMsgResult::InternalError) return;
    // Without an answer false is noted. The entry has to be there in any case, or the call below
    // would ask once more instead of going on.
    m_goodsHasDiamond.Add(goodId, goods && HasDiamonds(*goods));
    if (read == Charge::PriceOf(goodId)) return ChargeCheckReq(goodId, isUseCoupon);
    constexpr int32_t kChanged = 20010166;
    // One of the two seconds counts as over: a tap 0.5 later sees 1.5 and is dropped, one 1.1
    // later sees 2.1 and goes on with the new price.
    m_lastRequestTime = OutsideTime() - 1;  // for a second: quick taps still mean the old price
    ShowTip(kChanged);
  };
  // BeginPause would do harm here: the answer calls ChargeCheckReq again, and if it came within
  // two seconds the pause would swallow the purchase.
  m_isChecking = true;
  request.Send<net::CSQueryGoodsInfoRes>(this, ask);
}

void ShopNetMgr::DoChargeCheckReq(uint32_t goodId, bool isUseCoupon) {
  // True means that the coupon has taken over, even if the player is still being asked, so the way
  // with money ends here.
  if (isUseCoupon && PayWithCoupon(goodId)) return;
  Request<net::CSKJCheckReq> request;
  request->GoodId = goodId;
  BeginPause();
  request.Send<&ShopNetMgr::OnChecked>(this);
}
// The second of two quick taps buys nothing.
void ShopNetMgr::BeginPause() {
  // Two guards for two cases: the time still holds when the answer is quick, the flag when it is
  // slow.
  m_lastRequestTime = OutsideTime();
  m_isChecking = true;
}
void ShopNetMgr::OnAnswered(CSMsgResult result) {
  // Cleared after any result, while the time is normally kept, so that a quick answer doesn't
  // shorten the pause.
  m_isChecking = false;
  if (result == CSMsgResult::InternalError) m_lastRequestTime = kLongAgo;  // nothing was sent
}
void ShopNetMgr::OnChecked(CSMsgResult result, const Ref<net::CSKJCheckRes>& reply) {
  // Comes first, since a refusal must free the next purchase too.
  OnAnswered(result);
  if (HasSucceeded(result, reply)) ChargeMgr::Instance().StartCharge(reply->GoodId);
}

// --- coupons

bool ShopNetMgr::PayWithCoupon(uint32_t goodId) {
  // Each false sends the caller on to pay with money: goods unknown, activity closed, no price in
  // coupons or too few of them. Goods for 2 coupons are paid with them when the player has 4.
  const ShopDataMgr::Goods goods = ShopData().GetGoodInfo(goodId);
  if (!goods || !ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_COUPON))
    return false;
  const uint32_t coupon = CouponItem();
  if (goods->Coupon <= 0 || ActorHelper::GetItemCountByItemId(coupon) < goods->Coupon) return false;
  BaseConfigInfo::IsOtherAreaType() ? AskForCoupon(goodId, coupon, goods->Coupon) : CouponBuyGoodsReq(goodId);
  return true;
}

void ShopNetMgr::AskForCoupon(uint32_t goodId, uint32_t coupon, int32_t count) {
  const Ptr<const ResDef::GoodsConfig> row = ItemTables().GetGoodsConfig(coupon);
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
  BeginPause();
  request.Send<&ShopNetMgr::OnCouponUsed>(this);
}
void ShopNetMgr::OnCouponUsed(CSMsgResult result, const Ref<net::CSUseCouponBuyGoodsRes>& reply) {
  OnAnswered(result);
  if (HasSucceeded(result, reply)) ShowDone(20360022, reply->CostCoupon);
}

// --- the way in

std::string Charge::PriceOf(uint32_t goodsId) {
  // Unknown goods have an empty text as their price. ChargeCheckReq compares these texts, so two
  // unknown prices count as unchanged.
  const ShopDataMgr::Goods goods = ShopData().GetGoodInfo(goodsId);
  return goods ? ShopDataMgr::GetCurrencyPriceCnt(goods->Price, goods->ShowPrice1, goods->ShowPrice2) : "";
}
void Charge::Buy(uint32_t goodsId) {
  // ChargeCheckReq doesn't test whether the goods are known, so it is done here, before anything
  // is sent.
  if (!ShopData().GetGoodInfo(goodsId)) return ShowTip(20030005, goodsId);
  ShopNetMgr::Instance().ChargeCheckReq(goodsId, true);
}

void InGame_game_shop() {
  AddModule<ShopNetMgr, ShopDataMgr>();
  Features().OnLoginData.Add<&ShopNetMgr::OnLoginData>(&ShopNetMgr::Instance());
  Features().QuickBuyGold = [](int32_t diamonds, const Delegate<void()>& onSuccess) {
    ShopNetMgr::Instance().QuickBuyGoldReq(diamonds, onSuccess);
  };
  Features().UpdateBuyBoxData = [](const net::CSBuyBoxData& data) { ShopData().UpdateBuyBoxData(data); };
  Features().HasShopGoods = [](int32_t shopType) {
    const auto shop = ShopData().GetShopItemDataByShoptype(shopType);
    // A shop whose list hasn't come yet counts as one without goods.
    return shop && shop->ShopItemCount > 0;
  };
}
