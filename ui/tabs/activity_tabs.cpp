/*
 * Turns a table of activity tabs into bound pages and tab buttons, and keeps their red points
 * current. Make filters the table and remembers what it made in m_tabs; ShowPage and RefreshRed
 * work from that list, so Make has to come first. Whether a tab is still there is asked again at
 * each refresh.
 */
#include "ui/tabs/activity_tabs.h"

#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/func_open/func_open_cfg_mgr.h"

static bool IsThere(const ActivityTab& tab) {
  if (tab.IsThere) return tab.IsThere();
  return tab.Text != 0 ? ActivityDataMgr::Instance().IsActivtyOpen(tab.Activity)
                       : IsOffered(tab.Function, tab.Activity);
}

bool IsTabRed(const ActivityTab& tab) { return IsThere(tab) && tab.IsRed && tab.IsRed(); }
bool IsAnyRed(std::span<const ActivityTab> tabs) { return std::ranges::any_of(tabs, &IsTabRed); }

void ActivityTabs::Make(std::span<const ActivityTab> tabs, Handle<Node> tabTemp, Unnamed unnamed) {
  for (const ActivityTab& tab : tabs) {
    if (!IsThere(tab)) continue;
    if (tab.Text != 0) {
      tab.Bind(*this, tab.Page, G::R(tab.Text));
      CreateSingleTab<SwitchTabItem>(tab.Page, tabTemp);
      m_tabs.push_back(tab);
      continue;
    }
    const auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(tab.Function));
    // Breaking off still leads to the red points and the listener below.
    if (!row && unnamed == Unnamed::EndTabs) break;
    if (!row) continue;
    tab.Bind(*this, tab.Page, row->FuncNameID);
    CreateSingleTab<SwitchTabItem>(tab.Page, tabTemp);
    SetTabIcon(tab.Page, row->FuncSelectIcon, tab.HasLockIcon ? row->FuncLockIcon : row->FuncIcon);
    m_tabs.push_back(tab);
  }
  RefreshRed();
  // A second Make keeps the first link, so one event refreshes once.
  if (!m_link) m_link = GameEvent::AddListener<&ActivityTabs::RefreshRed>(ICommUI_Event::OnActivityOpenChg, this);
}

bool ActivityTabs::ShowPage(int32_t wanted) {
  if (m_tabs.empty()) return false;
  SwichPage(HasPage(wanted) ? wanted : m_tabs.front().Page);
  return true;
}

void ActivityTabs::RefreshRed() {
  for (const ActivityTab& tab : m_tabs) {
    // Tabs without IsRed are skipped, or this would put out a point that the window has lit.
    if (tab.IsRed) SetTabRedNode(tab.Page, IsTabRed(tab));
  }
}
