// What the shops sell, as tiles show it.
#pragma once

#include "ui/gift/gift_tile.h"

struct ShopOffer {
  GiftOffer What;
  Delegate<void()> Buy{};  // empty: the tile itself sells for money or an advert
  uint32_t Effect = 0;     // an effect around the picture
  int32_t Place = 0;       // where the server wants the goods in its list
};
using ShopOffers = std::vector<ShopOffer>;

// `hasAd`: also those for an advert.
ShopOffers DiamondOffers(bool hasAd);
ShopOffers GoldOffers();
// The goods of a ShopType. `adType`: the adverts that they take; 0: they take only their currency, and stand in
// the order of what they bring. The league's shop stands as the server sorts it.
ShopOffers GoodsOffers(int32_t shopType, uint32_t adType);

struct ShopTiles {
  // Makes as many tiles as there are offers.
  void Show(UIWindowBase& owner, const ShopOffers& offers, Handle<Node> place, Item<GoodsTileView> tile);

 private:
  struct Tile {
    Handle<UIEffectGo> Effect;
    uint32_t Id = 0;
  };
  std::vector<Handle<GiftTile>> m_tiles;
  std::vector<Tile> m_effects;
};
