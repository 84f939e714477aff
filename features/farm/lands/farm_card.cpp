/*
 * Fills a card of a choosing list with an item's icon, count, texts and marks, and keeps the
 * item's id so that a later tap can open the tip about the same thing. The counts are read from
 * the player's bag at the time of the call.
 */
#include "features/farm/lands/farm_card.h"

#include "game/player/actor_helper.h"
#include "game/player/features.h"
#include "ui/item/booty_helper.h"

int32_t OwnedOf(int32_t itemId) { return ActorHelper::GetItemCountByItemId(static_cast<uint32_t>(itemId)); }
void ShowWaysTo(int32_t itemId, Delegate<void()> onLeave) {
  Features().ShowItemSources(static_cast<uint32_t>(itemId), 0, std::move(onLeave));
}

void FarmCard::Show(const FarmCardData& data) {
  m_itemId = data.ItemId;
  const int32_t owned = OwnedOf(data.ItemId);
  constexpr bool kTakesTaps = false;  // taps are for the whole card
  m_item->InitItem(static_cast<uint32_t>(data.ItemId), owned, BootyItemType::BOOTY_ITEM_TYPE_GOODS, kTakesTaps);
  m_item->SetNumStr(std::to_string(owned));
  m_item->ShowMaskGo(owned == 0);
  m_textName->SetText(data.Name);
  m_textLine->SetText(data.Line);
  m_goLocked->SetActive(data.IsLocked);
  m_goSelect->SetActive(data.IsSelected);
}
// Counts again instead of using the number from Show, which may be old by now.
void FarmCard::Tell() const {
  BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(static_cast<uint32_t>(m_itemId), OwnedOf(m_itemId),
                                                            BootyItemType::BOOTY_ITEM_TYPE_GOODS));
}
