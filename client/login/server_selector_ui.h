// The list of game servers: the player's own, and all of them in groups.
#pragma once

#include "client/login/login_ui.h"
#include "ui/window/ui_event_item.h"
#include "ui/window/ui_window.h"

struct WorldInfo;
class ScrollView;

struct SvrSelectItem : Bound<SvrSelectItem, SvrSelectItemView, UIEventItem<SvrSelectItem>> {
  void UpdateUI(const WorldInfo& server);
  void SetState(bool selected);
};

struct SvrSelectTab : Bound<SvrSelectTab, SvrSelectTabView, UIEventItem<SvrSelectTab>> {
  int32_t AreaIdx = -1;
  void UpdateUI(int32_t beginIdx, int32_t endIdx);
  void SetState(bool selected);
};

struct ServerSelectorUI : Bound<ServerSelectorUI, ServerSelectorUIView, UIWindow> {
  // `action` is called after the choice. With one, the choice stays after the list of servers is loaded again.
  void Init(Delegate<void()> action);
  void ManuallyRefreshInfo() { SwitchTab(true); }

  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;

  void OnClickRecommendSvrBtn() { SwitchTab(false); }
  void OnClickAllSvrBtn() { SwitchTab(true); }

 private:
  using Rows = std::vector<Handle<SvrSelectItem>>;

  void SwitchTab(bool all);
  void Refresh() { SwitchTab(m_showsAll); }
  void ShowRecommended();
  void ShowAreas();
  void ShowArea(int32_t areaIdx);
  void OnClickTab(Handle<SvrSelectTab> tab) { ShowArea(tab->AreaIdx); }
  // Returns the index of the selected server, or -1.
  int32_t ShowRow(const Rows& rows, int32_t index, const WorldInfo& server);
  void OnPick(Handle<SvrSelectItem> row);
  void ScrollTo(ScrollView& list, const Node& row);

  Delegate<void()> m_action;
  bool m_showsAll = true;
  Rows m_recommendSvrItems;
  Rows m_allSvrItems;
  std::vector<Handle<SvrSelectTab>> m_svrSelectTabItems;
};
