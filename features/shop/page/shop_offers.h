// What the shops sell, as tiles show it.
#pragma once

#include "ui/gift/gift_tile.h"

namespace net {
struct CSGetShopItemRes;
}

struct ShopOffer {
  GiftOffer What;
  Delegate<void()> Buy{};  // for what isn't sold by the tile itself: money and adverts
  uint32_t Effect = 0;     // around its picture
  int32_t Place = 0;       // of goods: where the server wants them in its list
};
using ShopOffers = std::vector<ShopOffer>;

// `hasAd`: also for an advert.
ShopOffers DiamondOffers(bool hasAd);
ShopOffers GoldOffers();
// Of a ShopType. Adverts of its goods are of this type (AdType); 0: it takes its currency only, and its goods
// stand in the order of what they bring. The league's shop stands as the server sorts it.
ShopOffers GoodsOffers(int32_t shopType, uint32_t adType);

struct ShopTiles {
  // As many tiles as offers.
  void Show(UIWindowBase& owner, const ShopOffers& offers, Handle<Node> place, Item<GoodsTileView> tile);

 private:
  struct Tile {
    Handle<UIEffectGo> Effect;
    uint32_t Id = 0;
  };
  std::vector<Handle<GiftTile>> m_tiles;
  std::vector<Tile> m_effects;
};
