// What can be done with a gem, beside the bag: it is locked, rolled and set into one of five places of its piece
// of gear. The role page makes the panel when IEquipUI.ShowGemTips names a gem, and hides it when it names none.
#pragma once

#include "features/role/gems/gem_info.h"

struct GemEquipInfoItem : Bound<GemEquipInfoItem, GemEquipInfoItemView, UIEventItem<GemEquipInfoItem>> {
  // `itemId` 0: the place is empty. A gem of the type `viewed` stands out.
  void Init(int32_t itemId, int32_t orderId, int32_t viewed);

  int32_t OrderId = 0;
};

struct GemTipXqPage : Bound<GemTipXqPage, GemTipXqPageView, UIWindowWidget> {
  void RegisterEvent() override;
  void Init(int32_t type, int32_t itemId);

 private:
  void OnMask(bool isShown) { m_isChoose = isShown; }
  void OnClickOrder(Handle<GemEquipInfoItem> row);

  int32_t m_type = 0;
  int32_t m_itemId = 0;
  bool m_isChoose = false;  // a tap replaces the gem that is there
  std::vector<Handle<GemEquipInfoItem>> m_rows;
};

struct GemTipsUI : Bound<GemTipsUI, GemTipsUIView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnHidden() override;
  void Init(const Ref<ItemInfo>& info);
  void OnClickCloseBtn();
  void OnClickReplaceMaskBtn();

 private:
  void Refresh();
  void OnMask(bool isShown) { m_btnReplaceMask->SetActive(isShown); }

  Ref<ItemInfo> m_gem;
  Handle<GemEquipInfoPage> m_gemEquipInfoPage;
  Handle<GemTipXqPage> m_gemTipXqPage;
};
