// One of the player's spells as an icon. It tells by itself when something could be done with it.
//
//   item->Init(row, true, false, true);      in a list: a tap tells more
//   item->Init(slotRow);                     a slot of his line-up: a tap takes the spell out
#pragma once

#include "config/tables/row_list.h"
#include "ui/spell_item/spell_item_ui.h"
#include "ui/window/show_grid.h"
#include "ui/window/ui_event_item.h"

namespace ResDef {
struct XianFaBaseConfig;
struct XianFaSlotConfig;
}  // namespace ResDef

struct AoShuItemWidget : Bound<AoShuItemWidget, AoShuItemWidgetView, UIEventItem<AoShuItemWidget>> {
  using Row = Ptr<const ResDef::XianFaBaseConfig>;
  void RegisterEvent() override;

  void Init(Row baseCfg, float scale);                     // only its picture
  void Init(Ptr<const ResDef::XianFaSlotConfig> slotCfg);  // a slot
  // Without `isBindClickEvent` the window hears the taps, and a small button tells about the spell.
  void Init(Row baseCfg, bool isBindClickEvent, bool isIgnoreRedPoint, bool isNeedShowEmbattle);

  const Row& AoShuBaseCfg() const { return m_aoShuBaseCfg; }
  int32_t SlotID() const { return m_slotID; }  // -1: the icon stands in a list, not in a slot
  uint32_t AoShuId() const;                    // 0: none

  void SetItemScale(float scale) { m_go->Scale = {scale, scale, scale}; }
  void SetShowMaskCheck(bool isShow) { m_goIsInPlan->SetActive(isShow); }
  void SetLockActive(bool isShow) { m_goLock->SetActive(isShow); }
  void SetLevelActive(bool isShow) { m_goLvBg->SetActive(isShow); }
  void SetNameActive(bool isShow) { m_textName->SetActive(isShow); }
  void SetUnLockActive(bool isShow) { m_goUnLock->SetActive(isShow); }
  void SetAttrActive(bool isShow) { m_goAttr->SetActive(isShow); }
  void SetInstallingActive(bool isShow) { m_goInstalling->SetActive(isShow); }
  void SetDetailsButtonActive(bool isShow) { m_btnDetails->SetActive(isShow); }
  void SetCanUnLockButtonActive(bool isShow);
  void RefreshRedPoint();

  void OnClickDetailsBtn();
  void OnClickCanUnLockBtn();

 private:
  void ShowSpell(bool isUnLock);
  void OnClickItem(Handle<AoShuItemWidget>) { OnClickDetailsBtn(); }
  void OnClickInstalled(Handle<AoShuItemWidget>);
  void OnClickLocked(Handle<AoShuItemWidget>);
  void OnClickNothing(Handle<AoShuItemWidget>) {}

  Row m_aoShuBaseCfg;
  Ptr<const ResDef::XianFaSlotConfig> m_slotCfg;
  int32_t m_slotID = -1;
  bool m_isUnLock = false;
  bool m_isEmbattle = false;
  bool m_isBindClickEvent = false;
  bool m_ignoreRedPointRefresh = false;
  Handle<UIEffectGo> m_canUnLock;
};

struct AoShuItemGroup : GridRow<AoShuItemGroup, AoShuItemWidget, &AoShuItemGroupView::m_itemAoShu> {};
