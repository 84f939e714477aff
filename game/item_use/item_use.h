// What the player can do with goods: use them, and ask what a chest holds.
//
//   ItemUse::Use(*m_goodsInfo, 3);
//   ItemUse::AskContents(bootyId);   // of a chest: goods->Func.ArrFuncParam[0]
#pragma once

#include <span>

#include "base/delegate.h"
#include "base/ref.h"

struct ItemInfo;
namespace net {
struct CSGetBootyCfgRes;
struct CSQueryBootyRatioRes;
}  // namespace net

struct ItemUse {
  using HearOdds = Delegate<void(const Ref<net::CSQueryBootyRatioRes>&)>;

  // What the item gives is shown, after IShopUI.UseItemSuccessRes. `picks` are pairs of an item and its count,
  // from a chest to choose from. False when there are more of them than a request can hold: then nothing is sent.
  static bool Use(const ItemInfo& item, uint32_t count, std::span<const int32_t> picks = {});

  // The answer is ICommUI.GetBootyCfgInfo. All who listen hear it, so look at the BootyID of its rows.
  static void AskContents(uint32_t bootyId);
  // What the server has answered since the login; none when nobody has asked yet.
  static Ref<net::CSGetBootyCfgRes> KnownContents(uint32_t bootyId);
  static void AskOdds(uint32_t bootyId, HearOdds hear);
};
