#include "ui/gift/activity_goods.h"

#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "game/data/activity_data_mgr.h"
#include "game/player/items/item_config_data.h"
#include "game/shop/shop_data_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/chain_gift.h"
#include "ui/confirm/draw_cost.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"

static GiftOffer OfferOf(ResDef::ActivityType activity, const net::CSActivityShopCfgEntry& goods,
                         uint32_t bought) {
  constexpr uint32_t kCurrency = 1;
  GiftOffer offer;
  offer.Shop = activity;
  offer.MovingFrame = true;
  offer.Rewards = goods.BootyAwardList;
  if (goods.BootyAwardList->AwardItemCnt > 0) {
    offer.Title = BootyHelper::GetBaseShowData(*goods.BootyAwardList->AwardItem[0])->ItemName;
  }
  constexpr int32_t kAtMost = 21001255;
  offer.SellAtMost(goods.BuyCntMax, bought);
  offer.Left = G::R(kAtMost, goods.BuyCntMax > bought ? offer.Rest() : 0);
  if (goods.CostMoneyCnt == 0 && goods.CostItemNum == 0) return offer;
  const bool isForMoney = goods.CostType == kCurrency;
  offer.How = isForMoney ? GiftOffer::Currency : GiftOffer::Item;
  offer.PayId = isForMoney ? goods.CostMoneyType : goods.CostItemID;
  offer.Price = isForMoney ? goods.CostMoneyCnt : goods.CostItemNum;
  return offer;
}

static std::string NameOfCost(const GiftOffer& offer) {
  if (offer.How == GiftOffer::Currency) {
    return UICommonCfg::GetCurrencyName(static_cast<ResDef::CurrencyType>(offer.PayId));
  }
  const auto item = ItemConfigDataMgr::GetItemConfig(offer.PayId);
  return item ? item->ItemName() : "";
}

void OpenFirstOnTap(GiftTile& tile, const Ref<net::CSBootyAwardList>& rewards) {
  tile.BindClickEvent(GiftTile::Click::Fn(&tile, [rewards](const Handle<GiftTile>&) {
    if (rewards->AwardItemCnt == 0) return;
    BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(*rewards->AwardItem[0]));
  }));
}

void ShowGoods(GiftTile& tile, ResDef::ActivityType activity, const net::CSActivityShopCfgEntry& goods) {
  constexpr int32_t kTitle = 20360098, kQuestion = 21003009;
  const int32_t type = ToInt(activity);
  const GiftOffer offer = OfferOf(activity, goods, ShopData().GetActivityShopGoodBuyCnt(type, goods.GoodID));
  const auto buy = Delegate<void()>::Fn(&ShopNetMgr::Instance(), [type, id = goods.GoodID] {
    ShopNetMgr::Instance().ActivityShopBuyReq(type, id, 1);
  });
  const auto isOver = Delegate<bool()>::Fn(&ShopNetMgr::Instance(), [activity] { return TellIfGone(activity); });
  tile.OnBuy = offer.IsFree() ? buy : Delegate<void()>::Fn(&ShopNetMgr::Instance(), [offer, buy, isOver] {
    AskToPay({.Title = G::R(kTitle),
              .Content = G::R(kQuestion, NameOfCost(offer), offer.Price),
              .SkipTag = "ShopPage",
              .Currency = static_cast<ResDef::CurrencyType>(offer.How == GiftOffer::Currency ? offer.PayId : 0),
              .Price = offer.How == GiftOffer::Currency ? offer.Price : 0,
              .TellIfOver = isOver},
             buy);
  });
  OpenFirstOnTap(tile, goods.BootyAwardList);
  tile.WhenSoldOut = kGoodsSoldOut;
  tile.Show(offer);
}
