// The tabs of the elements that have runes.
#pragma once

#include <vector>

#include "features/role/runes/runes_ui.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/ui_window_widget.h"

struct RuneElementTabs : Bound<RuneElementTabs, RuneElementTabsView, UIWindowWidget> {
  void Init(Delegate<void(uint32_t)> onPick);
  void Select(uint32_t magicType);  // selects the tab without telling the listener
  void ShowRed(const std::function<bool(uint32_t)>& isRed);

 private:
  void OnClick(Handle<SwitchTabItem> tab) { m_onPick(tab->EventParam1<uint32_t>()); }

  Delegate<void(uint32_t)> m_onPick;
  std::vector<Handle<SwitchTabItem>> m_tabs;
};
