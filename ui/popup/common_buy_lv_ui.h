// Buys several levels of a track at once, such as those of a battle pass: a slider chooses how many.
#pragma once

#include "ui/item/reward_item.h"
#include "ui/popup/popup_ui.h"
#include "ui/window/ui_window.h"

struct CommonBuyLvUIParam {
  uint32_t m_initLv = 0;  // the player's
  uint32_t m_maxLv = 0;
  std::vector<Ref<net::CSBootyAwardList>> m_awardItemList;  // of each level, from the next one on
  std::vector<int32_t> m_costNumList;                       // what each of them costs
  ResDef::CurrencyType costType{};
  Delegate<void(uint32_t)> m_confirmCB;  // up to which level
};

struct CommonBuyLvUI : Bound<CommonBuyLvUI, CommonBuyLvUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;

  // Without a level to buy it closes.
  void InitUI(CommonBuyLvUIParam param);

  void OnClickAddBtn() { SetCount(m_buyLv + 1); }
  void OnClickReductionBtn() { SetCount(m_buyLv - 1); }
  void OnClickBuyBtn();

 private:
  uint32_t Levels() const { return m_param.m_maxLv - m_param.m_initLv; }
  void SetCount(uint32_t count);
  void OnSlider(float part);
  void Refresh();
  void ShowRewards();
  void ShowPrice();
  int64_t Price() const;

  CommonBuyLvUIParam m_param;
  uint32_t m_buyLv = 0;
  std::vector<Handle<RewardItem>> m_items;
};
