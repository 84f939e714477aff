// Levels of lands: a page of the panels below the farm, and the window that shows all of them.
#pragma once

#include "features/farm/lands/farm_lands_ui.h"
#include "game/farm/home_farm_land_mgr.h"
#include "ui/item/cost_item.h"
#include "ui/item/reward_item.h"
#include "ui/tabs/child_page_base.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_window.h"

namespace ResDef {
struct FarmLandLevelConfig;
}

// The land as a picture, in the frame of its level.
struct HomeFarmLandIconItem : Bound<HomeFarmLandIconItem, HomeFarmLandIconItemView, UIWindowWidget> {
  void InitItem(const ResDef::FarmLandLevelConfig& level);
};

// What each harvest of such a land brings besides.
struct LandRewards : Bound<LandRewards, LandRewardsView, UIWindowWidget> {
  void ShowLevel(const ResDef::FarmLandLevelConfig& level);

 private:
  std::vector<Handle<RewardItem>> m_rewards;
};

constexpr int32_t kLevelsPage = 2;  // in each panel, after its own page
struct HomeFarmLandLvUpPage : Bound<HomeFarmLandLvUpPage, HomeFarmLandLvUpPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override { Refresh(); }
  void OnClickPreviewBtn();
  void OnClickLvUpBtn();

 private:
  void Refresh();
  void ShowState(const ResDef::FarmLandLevelConfig& level);
  void ShowCosts(const ResDef::FarmLandLevelConfig& level);

  HomeFarmLandMgr::Land m_land;
  Handle<HomeFarmLandIconItem> m_icon;
  Handle<LandRewards> m_rewards;
  std::vector<Handle<CostItem>> m_costs;
};

struct HomeFarmLandLvUpPreviewItem : Bound<HomeFarmLandLvUpPreviewItem, HomeFarmLandLvUpPreviewItemView,
                                           UILoopItemWidget<HomeFarmLandLvUpPreviewItem>> {
  void BindMemberProperty() override;
  void InitItem(Ptr<const ResDef::FarmLandLevelConfig> level);

 private:
  Handle<HomeFarmLandIconItem> m_icon;
  Handle<LandRewards> m_rewards;
};

struct HomeFarmLandLvUpPreviewUI : Bound<HomeFarmLandLvUpPreviewUI, HomeFarmLandLvUpPreviewUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void InitUI(int32_t landId);

 private:
  Handle<UILoopListViewWidget<HomeFarmLandLvUpPreviewItem>> m_list;
};

// An empty land that can rise, else the first land that can.
HomeFarmLandMgr::Land FirstLandToRaise();
