// The windows of thieves and of the dog that waits for them. Others open them by the events of IHomeUI.
#pragma once

#include "features/farm/guard/buffs.h"
#include "ui/attr/attr_row.h"
#include "ui/item/cost_item.h"
#include "ui/item/reward_item.h"
#include "ui/tabs/switch_page_mgr.h"

struct PlayerHeadItem;
struct UISpineWidget;
namespace net {
struct CSFarmStealVegetableRes;
struct CSRoleBaseShowData;
}  // namespace net

// --- what a thief can take along

struct HomeStealItemUIItem
    : Bound<HomeStealItemUIItem, HomeStealItemUIItemView, UILoopItemWidget<HomeStealItemUIItem>> {
  void BindMemberProperty() override { m_item = CreateWidget<RewardItem>(m_itemReward); }
  void OnUpdate() override;
  void InitItem(Ptr<const ResDef::HomeStealItemConfig> row);
  void OnClickGetBtn();
  void OnClickUseBtn();

 private:
  void ShowTimeLeft();

  Ptr<const ResDef::HomeStealItemConfig> m_row;
  uint32_t m_until = 0;  // server time; 0: not in use, or by uses
  Handle<RewardItem> m_item;
};

struct HomeStealUseItemUI : Bound<HomeStealUseItemUI, HomeStealUseItemUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void RefreshUI();
  Handle<UILoopListViewWidget<HomeStealItemUIItem>> m_list;
};

// --- the fight

// Thief and dog face each other until the theft's outcome (`res`) is seen. OnHomePKUIClose tells that the player
// has looked.
struct HomePKUI : Bound<HomePKUI, HomePKUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalType; }
  bool IsFixedUI() override { return true; }
  void BindMemberProperty() override;
  void OnCreate() override;
  void OnDestroy() override;
  void InitUI(const net::CSFarmStealVegetableRes& res);

 private:
  void ShowOutcome();
  void ShowCloseButton() { m_btnClose->SetActive(true); }

  Handle<GameTimer> m_playTimer;
  bool m_isLost = false;
};

// --- the arrest

// A player behind bars.
struct HomeArrestedPlayerItem : Bound<HomeArrestedPlayerItem, HomeArrestedPlayerItemView, UIWindowWidget> {
  void InitWidget(std::string_view figure);                       // the player himself
  void InitWidget(const Ref<net::CSRoleBaseShowData>& prisoner);  // none: the cell is empty

 private:
  void ShowFigure(std::string_view path, bool looksRight);
  void OnClickHead();

  Ref<net::CSRoleBaseShowData> m_prisoner;
  Handle<PlayerHeadItem> m_head;
  Handle<UISpineWidget> m_figure;
};

struct HomeArrestedUI : Bound<HomeArrestedUI, HomeArrestedUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickRecoverBtn();
  void OnClickCurrencyBtn();

 private:
  void Refresh();
  void ShowCost();
  void OnArrest();

  uint32_t m_until = 0;  // until when the player is held, in server time, as it was shown last
};

struct HomeArrestRewardUI : Bound<HomeArrestRewardUI, HomeArrestRewardUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;  // closes by itself when nobody is held
  void OnClickGetRewardBtn();

 private:
  void OnTaken() { Close(); }
  void ShowRewards(int32_t thieves);
  std::vector<Handle<HomeArrestedPlayerItem>> m_prisoners;
  std::vector<Handle<RewardItem>> m_rewards;
};

// --- the dog

struct HomeDogFosterUI : Bound<HomeDogFosterUI, HomeDogFosterUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void OnData();
  void OnFed();
  void Rejoice(std::string_view clip);
  void CalmDown();

  Ref<SwitchPageMgr> m_pages;
  Handle<UISpineWidget> m_dog;
  int32_t m_level = -1;          // the dog's level that is shown; -1: none yet
  Handle<GameTimer> m_joyTimer;  // while it runs, nothing else changes what the dog does
};

// Another farm's dog, as a thief sees it.
struct HomeDogInfoUI : Bound<HomeDogInfoUI, HomeDogInfoUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;
  void ShowInfo(uint64_t roleID);
  void OnClickCurStateBtn();
  void OnClickHelpBtn();

 private:
  int32_t m_stamina = 0;
  Handle<UISpineWidget> m_dog;
  Handle<HomeStealUsingItemListWidget> m_buffs;
};
