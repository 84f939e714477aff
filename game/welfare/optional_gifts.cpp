#include "game/welfare/optional_gifts.h"

#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "proto/custom_bag.h"
#include "proto/item.h"
#include "proto/result.h"

static void AddBox(OptionalGiftData& gift, const Ref<net::CSItemBoxEntry>& box, bool isFixed) {
  const bool isNew = !gift.ItemBoxes.Contains(box->ItemBoxID);
  gift.ItemBoxes[box->ItemBoxID] = box;
  if (isNew && !isFixed) gift.SelectItemBoxList.push_back(box->ItemBoxID);
  for (const auto& content : Entries(box->BootyData, box->BootyCnt)) {
    if (content->BootyList->AwardItemCnt > 0) gift.Contents[content->BootyID] = content->BootyList->AwardItem[0];
  }
}

void OptionalGiftDataMgr::UpdateOptionalCfg(const Ref<net::CSNotifyCustomBagConfig>& notify) {
  for (const auto& bag : Entries(notify->BagData, notify->BagCnt)) {
    OptionalGiftData& gift = m_gifts[bag->BagID];
    gift.GiftId = bag->BagID;
    gift.CustomBagDataEntry = bag;
    bool isFixed = true;
    for (const auto& box : Entries(bag->ItemBoxList, bag->ItemBoxCnt))
      AddBox(gift, box, std::exchange(isFixed, false));
  }
  GameEvent::Get<IWelfareUI>().UpdateOptionalGift();
}
void OptionalGiftDataMgr::UpdateOptionalData(const Ref<net::CSCustomBagDataRes>& notify) {
  for (const auto& bought : Entries(notify->BuyBagData, notify->BuyBagCnt)) {
    OptionalGiftData& gift = m_gifts[bought->BagID];
    gift.GiftId = bought->BagID;
    gift.BuyDataEntry = bought;
    gift.Choices.Clear();
    for (const auto& choice : Entries(bought->OptBoxData, bought->OptBoxCnt))
      gift.Choices[choice->ItemBoxID] = choice;
  }
  GameEvent::Get<IWelfareUI>().UpdateOptionalGift();
}
