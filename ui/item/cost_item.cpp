/*
 * Keeps one price and draws it again whenever the bag or the money changes. The static Show draws
 * the same into a window's own widgets, but once only: it doesn't follow later changes.
 */
#include "ui/item/cost_item.h"

#include "game/event/IActorLogicEvent.h"
#include "game/player/items/item_config_data.h"
#include "ui/look/ui_sprite_helper.h"

void CostItem::RegisterEvent() {
  AddUIEvent<&CostItem::Refresh>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddMoneyEvent<&CostItem::Refresh>();
}
void CostItem::OnCreate() { m_go->GetOrAdd<UIButton>().OnClick.Add<&CostItem::OnClickCostBtn>(this); }

void CostItem::Show(const Price& price) {
  // Currencies have Item 0 and skip the lookup.
  if (price.Item != 0 && !ItemConfigDataMgr::GetItemConfig(price.Item)) return;
  m_price = price;
  Refresh();
}
void CostItem::Refresh() {
  // Bag and money events may arrive before any price is set.
  if (m_price.IsNone()) return;
  UISpriteHelper::SetSprite(m_imgCosticon, m_price.Icon());
  m_textNum->SetText(m_price.Write(*m_textNum));
}
void CostItem::OnClickCostBtn() {
  if (m_isActiveClick) m_price.OpenTip();
}

void CostItem::Show(Handle<Button> click, Handle<Image> imageCost, Handle<Text> textNum, const Price& price) {
  UISpriteHelper::SetSprite(imageCost, price.Icon());
  textNum->SetText(price.Write(*textNum));
  if (!click) return;
  // Else each call would add another handler, and old prices would open their tips too.
  click->OnClick.Clear();
  click->OnClick.Add(Delegate<void()>::Fn(click.Get(), [price] { price.OpenTip(); }));
}
