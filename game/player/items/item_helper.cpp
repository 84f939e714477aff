#include "game/player/items/item_helper.h"

#include "base/dict.h"
#include "base/format.h"
#include "config/rows/goods.h"
#include "game/net/proto_util.h"
#include "game/player/items/item_info.h"
#include "proto/item.h"
#include "proto/result.h"

namespace {
// Currencies are known by their type, all other rewards by their item.
std::string KeyOf(const net::CSBootyAwardItem& item) {
  constexpr int32_t kFirstCurrency = 2, kLastCurrency = 5;
  bool isCurrency = item.AwardItemType >= kFirstCurrency && item.AwardItemType <= kLastCurrency;
  const auto& param = item.AwardItemParam;
  return Format("{0}_{1}{2}{3}", isCurrency ? item.AwardItemType : item.AwardItemID, param[0], param[1], param[2]);
}
}  // namespace

ItemHelper::Awards ItemHelper::MergeTwoBootyList(const Awards& a, const Awards& b) {
  Awards merged = ProtoUtil::New<net::CSBootyAwardList>();
  Dict<std::string, Ref<net::CSBootyAwardItem>> known;
  for (const Awards& list : {a, b}) {
    for (int32_t i = 0; list && i < list->AwardItemCnt; ++i) {
      const Ref<net::CSBootyAwardItem>& item = list->AwardItem[i];
      Ref<net::CSBootyAwardItem>& same = known[KeyOf(*item)];
      if (same) {
        same->AwardItemCnt += item->AwardItemCnt;
      } else if (merged->AwardItemCnt < merged->AwardItem.Max()) {  // what no list can hold isn't shown
        same = merged->AwardItem[merged->AwardItemCnt++];
        ProtoUtil::Copy(item, same);
      }
    }
  }
  return merged;
}

void ItemHelper::Add(net::CSBootyAwardList& list, int32_t type, int32_t id, int32_t count) {
  if (count <= 0 || list.AwardItemCnt >= list.AwardItem.Max()) return;
  net::CSBootyAwardItem& item = *list.AwardItem[static_cast<size_t>(list.AwardItemCnt++)];
  item.AwardItemType = type;
  item.AwardItemID = id;
  item.AwardItemCnt = count;
}

uint32_t ItemHelper::GetItemCanUseCount(const Ref<ItemInfo>& goodsInfo, uint32_t& multiNum) {
  multiNum = 0;
  if (!goodsInfo) return 0;
  Ptr<const ResDef::GoodsConfig> goods =
      goodsInfo->m_configData ? goodsInfo->m_configData->GoodsConfig() : nullptr;
  if (goods) multiNum = goods->UseComposeNeedCnt;
  return multiNum == 0 ? goodsInfo->ItemNum() : goodsInfo->ItemNum() / multiNum;
}
