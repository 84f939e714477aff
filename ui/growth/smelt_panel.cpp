/*
 * Fills the rows of attributes and the tiles of materials, and remembers which material is chosen.
 * ShowMaterials settles the choice before it fills the tiles, so that the right one gets marked. A
 * tap comes back to OnClickMaterial with the item id that SmeltMaterial::Init bound to the tile.
 */
#include "ui/growth/smelt_panel.h"

#include "base/format.h"
#include "game/player/actor_helper.h"
#include "ui/look/ui_sprite_helper.h"

void SmeltAttrRow::Init(const SmeltAttribute& attribute) {
  UISpriteHelper::SetSprite(m_imgIcon, attribute.Icon);
  m_textName->SetText(attribute.Name);
  // The slider takes a share: 12 of 40 gives 0.3. A Most of 0 gives an empty slider instead of a
  // division by zero.
  m_sliderAttr->SetValue(attribute.Most > 0 ? attribute.Now / attribute.Most : 0);
  m_textAttrNum->SetText(attribute.Text.empty() ? Format("{0}/{1}", static_cast<int32_t>(attribute.Now),
                                                         static_cast<int32_t>(attribute.Most))
                                                : attribute.Text);
}

void SmeltMaterial::BindMemberProperty() { m_reward = CreateWidget<RewardItem>(m_itemReward); }
void SmeltMaterial::Init(uint32_t item, int32_t needed, RewardItem::Click onClick) {
  int32_t owned = ActorHelper::GetItemCountByItemId(item);
  m_reward->InitItem(item, owned, BootyItemType::BOOTY_ITEM_TYPE_GOODS, false);
  m_reward->BindClickEvent(std::move(onClick), item);
  m_textNum->SetText(needed == 0 ? std::to_string(owned) : Format("{0}/{1}", owned, needed));
}

void SmeltPanel::ShowAttributes(const List<SmeltAttribute>& attributes) {
  ShowAll(m_rows, attributes, m_tfAttrs, m_itemAttr, &SmeltAttrRow::Init);
}

void SmeltPanel::ShowMaterials(List<Material> materials, uint32_t usual) {
  // Entries without an item go first, since 0 as the choice means that there is none.
  std::erase_if(materials, [](const Material& each) { return each.Item == 0; });
  m_materials = std::move(materials);
  auto isChosen = [&](const Material& each) { return each.Item == m_chosen; };
  if (std::none_of(m_materials.begin(), m_materials.end(), isChosen)) {
    // If 3613 was chosen and now 3611 and 3612 are offered, a `usual` of 0 leads to 3611. OnChoose
    // isn't called for this change.
    m_chosen = usual != 0 || m_materials.empty() ? usual : m_materials[0].Item;
  }
  ShowMaterials(true);
  ShowAll(m_items, m_materials, m_tfMaterials, m_itemMaterial, [&](auto& item, auto& material) {
    item.Init(material.Item, material.Needed, RewardItem::Click::Of<&SmeltPanel::OnClickMaterial>(this));
    item.SetSelect(material.Item == m_chosen);
  });
}

void SmeltPanel::OnClickMaterial(Handle<RewardItem> item) {
  auto tapped = item->EventParam1<uint32_t>();
  if (tapped == m_chosen) return OnTapAgain(tapped);
  // Stored before OnChoose runs, so that Chosen() already gives the new item there.
  m_chosen = tapped;
  for (size_t i = 0; i < m_items.size(); ++i) m_items[i]->SetSelect(m_materials[i].Item == m_chosen);
  OnChoose();
}
