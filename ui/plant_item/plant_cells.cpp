#include "ui/plant_item/plant_cells.h"

#include "base/format.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "game/event/IActorLogicEvent.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/attr/attr_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

namespace {
std::string Short(int64_t number) {
  return TextConfigMgr::Numdispose(static_cast<uint64_t>(std::max(number, int64_t{0})));
}
}  // namespace

// --- PlantUpLvCostItem

void PlantUpLvCostItem::BindMemberProperty() {
  m_reward = CreateWidget<RewardItem>(m_itemReward);
  BindClickEvent<&PlantUpLvCostItem::OnClickSelf>(this);
}
void PlantUpLvCostItem::RegisterEvent() {
  AddUIEvent<&PlantUpLvCostItem::Count>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddMoneyEvent<&PlantUpLvCostItem::Count>();
}

void PlantUpLvCostItem::Show(const Price& price) {
  const uint32_t thing = price.Thing();
  if (!ItemTables().GetGoodsConfig(thing)) return;
  m_reward->InitItem(thing, 0, BootyItemType{});
  m_reward->ActiveNum(false);
  m_price = price;
  Count();
}
void PlantUpLvCostItem::Count() {
  if (!m_price.IsNone()) m_textCount->SetText(m_price.Write(*m_textCount));
}

// --- PlantAttrValItem

void PlantAttrValItem::Fill(std::string_view icon, std::string_view value, int32_t type) {
  m_type = type;
  BindClickEvent<&PlantAttrValItem::OnClickSelf>(this);
  UISpriteHelper::SetSprite(m_imgAttrIcon, icon);
  UICommonCfg::SetAlpha(m_imgAttrIcon, !icon.empty());
  m_textAttrVal->SetText(value);
}
void PlantAttrValItem::RefreshAttrItem(const ResDef::ResAttrImpactData& attr) {
  auto info = AttrHelper::GetAttrDisplayInfo(attr);
  Show(info.has_value());
  if (info) Fill(info->iconName, Short(static_cast<int64_t>(attr.Value)), attr.DataType);
}
void PlantAttrValItem::RefreshItem(const ResDef::PlantShowAttrData& shown) {
  Show(true);
  Fill(shown.ShowIcon, shown.ShowValue, static_cast<int32_t>(shown.ID));
}
void PlantAttrValItem::OnClickSelf(Handle<PlantAttrValItem>) {
  using Type = ResDef::ActorAttrDataType;
  switch (static_cast<Type>(m_type)) {
    case Type::Atk: return ShowNote(20750003);
    case Type::Hp: return ShowNote(20750004);
    case Type::ShowAtkSpeed: return ShowNote(20750005);
    case Type::ShowShootRange: return ShowNote(20750006);
    default: return;
  }
}
