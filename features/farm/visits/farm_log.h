// What has happened on the player's farm: his harvests, who has helped, and who has stolen.
#pragma once

#include "base/list.h"
#include "features/farm/visits/farm_visits_ui.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_window.h"

enum class HomeLogPageType : int32_t { SelfPage, HelpPage, StealPage };

struct HomeFarmLogInfo {
  std::string Text;   // a rich text
  uint32_t Time = 0;  // 0: none is shown
  uint64_t Role = 0;  // whose farm the line leads to; 0: nobody's
};
List<HomeFarmLogInfo> FarmLogOf(HomeLogPageType page);

struct HomeLogUIItem : Bound<HomeLogUIItem, HomeLogUIItemView, UILoopItemWidget<HomeLogUIItem>> {
  void InitItem(const HomeFarmLogInfo& line);
  void OnClickGoToBtn();

 private:
  uint64_t m_role = 0;
};

struct HomeLogPage : Bound<HomeLogPage, HomeLogPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t oldShowType, int32_t newShowType) override;

 private:
  void Refresh();

  HomeLogPageType m_page = HomeLogPageType::SelfPage;
  Handle<UILoopListViewWidget<HomeLogUIItem>> m_lines;
};

struct HomeLogUI : Bound<HomeLogUI, HomeLogUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void RefreshRed();
  Ref<SwitchPageMgr> m_pages;
};
