// Stones lie in the holes of gear and go with it: which one to set, and what many small ones become.
#pragma once

#include "features/role/gems/gems_ui.h"
#include "ui/item/compose_choice.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_window.h"

struct ItemInfo;

struct SelectGemItem : Bound<SelectGemItem, SelectGemItemView, UILoopItemWidget<SelectGemItem>> {
  void RegisterEvent() override;
  // `gear`: the piece whose hole is to be filled.
  void InitItem(const Ref<ItemInfo>& stone, uint32_t gear, uint32_t hole);
  void OnClickSettingGemBtn();

 private:
  void ShowCount();

  Handle<RewardItem> m_rewardItem;
  uint32_t m_stone = 0, m_gear = 0, m_hole = 0;
};

// Opened by name, with the number of a piece, its hole and the kind of stone that fits.
struct EquipSelectSettingGemUI : Bound<EquipSelectSettingGemUI, EquipSelectSettingGemUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;

 private:
  Handle<UILoopListViewWidget<SelectGemItem>> m_list;
};

struct GemOneClickComUI : Bound<GemOneClickComUI, GemOneClickComUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  struct Step {
    Ref<ItemInfo> Stones;
    uint32_t Used = 0;  // how many of the stones are used
    uint32_t Made = 0;
    uint32_t MadeId = 0;
  };
  void SaveSelectData();
  void RefreshUI();
  void Compose();
  List<Step> FindSteps() const;

  Handle<ComposeChoice> m_choice;
  List<Step> m_steps;
};
