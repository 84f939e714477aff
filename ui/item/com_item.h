// The square icon of an item: its picture on the colours of its quality, with a count or level, a lock, a grade.
// RewardItem shows rewards with it; the bag and the equipment slots use it by themselves.
#pragma once

#include "ui/item/booty_base_show_data.h"
#include "ui/item/item_ui.h"
#include "ui/window/ui_event_item.h"

class ItemConfigData;
struct ItemInfo;

enum class EquipItemShowType : int32_t { Normal, ShowLv, ShowNum, ShowGemNum };

struct ComItem : Bound<ComItem, ComItemView, UIEventItem<ComItem>> {
  void RefreshData(const Ref<BootyBaseShowData>& cfgData);
  void RefreshData(Ref<ItemInfo> data);                 // none hides it
  void RefreshData(Ptr<const ItemConfigData> cfgData);  // draws the shown item as this config says

  void ShowType(EquipItemShowType showType, bool isShowLock);  // which number the icon bears
  void ShowEquipQualityBoxEffect(int32_t quality);
  void ShowEquipQualityDiEffect(int32_t quality);
  void DestroyEffectQualityKuang() { Replace(m_effectQualityKuang, 0, m_tfEffect); }
  void DestroyEffectQualityDi() { Replace(m_effectQualityDi, 0, m_tfEffectDi); }

  void SetTextNumState(bool isActive) { m_textNum->SetActive(isActive); }
  void SetTextNumString(std::string_view text) { m_textNum->SetText(text); }
  void SetFontSize(uint32_t size) { m_textNum->Size = static_cast<float>(size); }
  void EnableIcon(bool isActive) { m_imgIcon->SetActive(isActive); }
  void SetShowAnim(bool isActive);  // pops up
  void SetKuangEff(bool show);      // a glow, from purple on; it stays
  void SetSelect(bool isActive) { m_imgSelect->SetActive(isActive); }
  void SetItemScale(float scale) { m_go->Scale = {scale, scale, scale}; }
  void SetLockState(bool isShowLock);
  void SetLockActive(bool isActive) { m_goLock->SetActive(isActive); }
  void SetFrameState(bool isActive);
  Handle<Node> GetComTrans() const { return m_tfCom; }  // where others add marks
  int32_t GetItemID() const;

  static uint32_t GetQualityKuangEffectId(int32_t quality);  // 0: none
  static uint32_t GetQualityDiEffectId(int32_t quality);

 private:
  struct Glow {
    uint32_t Id = 0;
    Handle<UIEffectGo> Effect;
  };
  void Replace(Glow& glow, uint32_t id, Handle<Node> parent);
  void ShowLook(int32_t quality);
  void ShowEquip();
  void ShowGemPinjie();

  Ref<ItemInfo> m_curInfo;
  int32_t m_quality = 1;
  Handle<UIEffectGo> m_uiEffectGo;
  Glow m_effectQualityKuang;
  Glow m_effectQualityDi;
};
