// The notice board: a tab for each notice, and below them its page or, in mini games, its text.
#pragma once

#include "client/login/login_ui.h"
#include "core/json/vq_json_data.h"
#include "ui/window/ui_event_item.h"
#include "ui/window/ui_window.h"

struct NotifyTabItem : Bound<NotifyTabItem, NotifyTabItemView, UIEventItem<NotifyTabItem>> {
  void SetValue(int32_t index, const std::string& title);
  void SelectTab(int32_t index);
  int32_t Index = 0;
};

struct GameNotifyUI : Bound<GameNotifyUI, GameNotifyUIView, UIWindow> {
  // `response`: the answer of the notice service.
  void Init(const std::string& response);
  void SelectTabByIndex(int32_t index);

  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void OnClickTab(Handle<NotifyTabItem> tab);
  void ShowNotifyInfo(const std::string& content);
  std::string TextOf(int32_t index, std::string_view key) const;

  Ref<VqJsonData> m_list;
  std::vector<Handle<NotifyTabItem>> m_tabs;
};
