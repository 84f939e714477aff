#include "ui/plant_item/plant_attr_type_tabs.h"

#include "game/tables/attr_data_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

void PlantAttrTypeItem::RefreshAttrType(Ptr<const ResDef::AttrDataConfig> row, bool isShowBg) {
  m_curAttrType = row ? static_cast<Attr>(row->AttrID) : Attr::None;
  UISpriteHelper::SetSprite(m_imgAttr, row ? row->plantAttrIcon : "plant_sx_quanbu02");
  Handle<Image> back = m_go->Get<Image>();
  if (!back) return;
  back->Tint.a = isShowBg ? 255 : 0;
  UISpriteHelper::SetSprite(back, UICommonCfg::GetPlantAttrTabBgImgName(static_cast<int32_t>(m_curAttrType)));
}
void PlantAttrTypeItem::ShowElement(int32_t magicType) {
  int32_t attack = UICommonCfg::GetAttrTypeByMagicType(magicType);
  RefreshAttrType(AttrDataConfigMgr::Instance().GetAttrDataCfgByAttrType(attack), true);
}

void PlantAttrTypeTabWidget::BindMemberProperty() {
  constexpr float kProtect = 0.2f;
  auto rows = AttrDataConfigMgr::Instance().GetShowAttrCfg();
  AdjustIconNum(m_attrTypeList, rows.Count() + 1, m_go, m_itemAttrTab);
  for (size_t i = 0; i < m_attrTypeList.size(); ++i) {
    PlantAttrTypeItem& tab = *m_attrTypeList[i];
    tab.RefreshAttrType(i == 0 ? nullptr : rows[i - 1], true);
    tab.BindClickEvent<&PlantAttrTypeTabWidget::OnTabItemClick>(this);
    tab.SetUIBtnProtectTime(true, kProtect);
  }
}

void PlantAttrTypeTabWidget::Init(Chosen act) {
  m_clickAct = std::move(act);
  m_isInit = true;
  for (Handle<PlantAttrTypeItem> tab : m_attrTypeList) {
    if (tab->CurAttrType() == m_curSelectType) return OnTabItemClick(tab);
  }
}
void PlantAttrTypeTabWidget::Init(Attr shown) {
  m_isInit = true;
  for (Handle<PlantAttrTypeItem> tab : m_attrTypeList) {
    tab->ClearClickEvent();
    tab->OnClickItem(tab->CurAttrType() == shown);
  }
}

void PlantAttrTypeTabWidget::Select(Attr type) {
  m_curSelectType = type;
  for (Handle<PlantAttrTypeItem> tab : m_attrTypeList) tab->OnClickItem(tab->CurAttrType() == type);
}
void PlantAttrTypeTabWidget::OnTabItemClick(Handle<PlantAttrTypeItem> item) {
  if (!std::exchange(m_isInit, false) && item->CurAttrType() == m_curSelectType) return;
  SwithTargetType(item->CurAttrType(), true);
}
void PlantAttrTypeTabWidget::SwithTargetType(Attr type, bool triggerClick) {
  Select(type);
  if (triggerClick) m_clickAct(type);
}
