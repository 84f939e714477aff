// The window of the idle tour: what it has found, how long it goes on, and the quick one for stamina or an advert.
#pragma once

#include "features/challenges/tour/tour_ui.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_window.h"

struct MainTourCurrencyItem : Bound<MainTourCurrencyItem, MainTourCurrencyItemView, UIWindowWidget> {
  void InitItem(uint32_t itemId, int32_t num);
  void OnClickClickBtn();

 private:
  Ref<BootyBaseShowData> m_showData;
};

struct MainTourUI : Bound<MainTourUI, MainTourUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& byItself) override;  // none when the player wants to see it
  void OnDestroy() override;

  void OnClickTourBtn();
  void OnClickMinusBtn() { ChooseMultiple(m_selectMultipleIndex - 1); }
  void OnClickPlusBtn() { ChooseMultiple(m_selectMultipleIndex + 1); }
  void OnClickADBuyBtn();
  void OnClickReceiveBtn();
  void OnClickMootCardBtn();
  void OnClickInfoBtn() { m_btnCloseTip->SetActive(true); }
  void OnClickCloseTipBtn() { m_btnCloseTip->SetActive(false); }

 private:
  void ShowScene();
  void StartSounds();
  void RefreshMultiple();
  void ShowMultiple();
  void ChooseMultiple(int32_t index);
  void HideCostTip() { m_goCostTip->SetActive(false); }
  void RefreshTourInfo();
  void RefreshAD();
  void MonthCard();

  int32_t m_quickTourTiLi = 0;  // what one quick tour costs
  int32_t m_selectMultipleIndex = 0;
  std::vector<Handle<RewardItem>> m_rewardList;
  std::vector<uint32_t> m_sounds;
};
