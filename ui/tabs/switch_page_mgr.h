// A row of tab buttons and the pages below it:
//
//   m_pages = MakeRef<SwitchPageMgr>(m_tfTabs, m_tfPages, this);       in OnCreate; Ref<SwitchPageMgr> m_pages
//   m_pages->BindChildPage<DailyPage>(kDaily, 20010083);
//   m_pages->BindChildPage<AchievePage>(kAchieve, 20010084);
//   m_pages->CreatTabByType<SwitchTabItem>(kDaily);
//
// Tabs may share a page, and a tab may have several.
#pragma once

#include <functional>

#include "base/dict.h"
#include "core/log/vq_logger.h"
#include "game/text/text_config_mgr.h"
#include "ui/tabs/child_page_base.h"
#include "ui/tabs/switch_tab_item.h"

class SwitchPageMgr : public RefCounted {
 public:
  static constexpr int32_t kNone = -100;  // the selected tab before the first switch

  // Pages whose node is there already need no parent.
  SwitchPageMgr(Handle<Node> tabGrid, Handle<Node> childPageParent, UIWindowBase* window)
      : m_tabGrid(tabGrid), m_childPageParent(childPageParent), m_uiWindow(window) {}

  // --- Before the tabs are made

  // With `goPage` the page stands on that node; else its own layout is loaded.
  template <class T>
  void BindChildPage(int32_t childID, const std::string& tabName, Handle<Node> goPage = nullptr);
  template <class T>
  void BindChildPage(int32_t childID, int32_t tabTextID) {
    BindChildPage<T>(childID, G::R(tabTextID));
  }

  // --- The tabs: copies of a template, or by the class's own layout without one

  template <class T>
  void CreatTab(int32_t initChildID, Handle<Node> tabTemp = nullptr, bool needSwitch = true,
                bool needChangeTabNameSize = true);
  template <class T>
  void CreatTabByPrefab(int32_t initChildID, Handle<Node> tabTemp, bool setSizeDelta = true);
  // `action` hears the place and the tab of each.
  template <class T>
  void CreatTabByType(int32_t initChildID, const std::function<void(int32_t, Handle<T>)>& action = {},
                      bool setSizeDelta = true);
  template <class T>
  void CreateSingleTab(int32_t initChildID, Handle<Node> tabTemp = nullptr, bool switchTo = false);

  // --- Switching

  // An id without a page changes nothing but the log.
  virtual void SwichPage(int32_t selectID);
  void TabOnClick(Handle<SwitchTabItem> tab) { SwichPage(tab->EventParam1<int32_t>()); }
  // Called after each switch, and when the selected tab is selected again, with the old and the new tab.
  void AddSwitchAction(Delegate<void(int32_t, int32_t)> action) { m_switchTabAction.Add(std::move(action)); }
  Event<int32_t, int32_t> m_switchTabAction;

  int32_t GetCurShowType() const { return m_currentChildID; }
  bool ContainsChildPage(int32_t id) const { return m_entries.Contains(id); }
  void RefreshCurrentChildPage() { RefreshCurrentChildPage(m_currentChildID); }
  void RefreshCurrentChildPage(int32_t childID);
  UIWindowBase* GetParentWindow() const { return m_uiWindow; }
  std::string PrintMgrInfo() const;  // which tabs and pages there are, for the log
  // `paramIdx` goes from 0 to 2; larger ones are ignored.
  void SetShareParam(int32_t paramIdx, std::any param);

  // --- Tabs and pages; none before they are made

  Handle<ChildPageBase> GetChildPageByName(std::string_view name) const;
  template <class T>
  Handle<T> GetChildPage() const {
    return dynamic_cast<T*>(GetChildPageByName(TypeName<T>()).Get());
  }
  template <class T>
  Handle<T> GetChildPageById(int32_t childID) const {
    const Entry* entry = m_entries.Find(childID);
    return entry ? dynamic_cast<T*>(m_pages.At(entry->Pages.front()).Value.Made.Get()) : nullptr;
  }
  Handle<SwitchTabItem> GetTabById(int32_t id) const;

  // --- The look of the tabs; ids without a tab are ignored

  void SetTabIcon(int32_t id, std::string_view selectIcon, std::string_view noSelectIcon);
  void SetTabRedNode(int32_t id, bool show);
  void SetTabBg(std::string_view selectBg, std::string_view noSelectBg);
  void SetTabTxtColor(Color selectColor, Color noSelectColor);
  void SetCustomTabClickAction(int32_t id, SwitchTabItem::Click clickAction, std::any param1 = {},
                               std::any param2 = {}, std::any param3 = {});

 private:
  struct Page {
    std::function<Handle<ChildPageBase>(SwitchPageMgr&, Handle<Node> goPage)> Make;
    Handle<ChildPageBase> Made;
  };
  struct Entry {
    std::string Name;
    std::vector<size_t> Pages;  // places in m_pages
    Handle<Node> GoPage;
    Handle<SwitchTabItem> Tab;
  };

  template <class T>
  static Handle<ChildPageBase> MakePage(SwitchPageMgr& self, Handle<Node> goPage);
  template <class T>
  Handle<T> MakeTab(int32_t id, Entry& entry, Handle<Node> tabTemp, bool setSizeDelta);
  void ShowPagesOf(const Entry& entry, int32_t selectID);

  Handle<Node> m_tabGrid;
  Handle<Node> m_childPageParent;
  UIWindowBase* m_uiWindow;
  Dict<std::string, Page> m_pages;  // by the name of their class, in the order of their binding
  Dict<int32_t, Entry> m_entries;   // the tabs in their order
  int32_t m_currentChildID = kNone;
  Ref<ChildPageSharData> m_shareData = MakeRef<ChildPageSharData>();
};

template <class T>
void SwitchPageMgr::BindChildPage(int32_t childID, const std::string& tabName, Handle<Node> goPage) {
  std::string pageName(TypeName<T>());
  m_pages.Add(pageName, {&MakePage<T>, nullptr});
  size_t place = 0;
  while (m_pages.At(place).Key != pageName) ++place;
  Entry& entry = m_entries[childID];
  entry.Name = tabName;
  if (std::find(entry.Pages.begin(), entry.Pages.end(), place) == entry.Pages.end()) entry.Pages.push_back(place);
  if (goPage) entry.GoPage = goPage;
}

template <class T>
Handle<ChildPageBase> SwitchPageMgr::MakePage(SwitchPageMgr& self, Handle<Node> goPage) {
  if (goPage) return self.m_uiWindow->CreateWidget<T>(goPage, static_cast<bool>(self.m_childPageParent));
  return self.m_uiWindow->CreateWidgetByType<T>(self.m_childPageParent);
}

template <class T>
Handle<T> SwitchPageMgr::MakeTab(int32_t id, Entry& entry, Handle<Node> tabTemp, bool setSizeDelta) {
  Handle<T> tab = tabTemp ? m_uiWindow->CreateWidgetByPrefab<T>(tabTemp, m_tabGrid)
                          : m_uiWindow->CreateWidgetByType<T>(m_tabGrid);
  if (!tab) return nullptr;
  entry.Tab = tab;
  tab->UpdateTabName(entry.Name, setSizeDelta);
  tab->BindClickEvent(SwitchTabItem::Click::Of<&SwitchPageMgr::TabOnClick>(this), id);
  tab->SetState(id == m_currentChildID);
  return tab;
}

template <class T>
void SwitchPageMgr::CreatTab(int32_t initChildID, Handle<Node> tabTemp, bool needSwitch,
                             bool needChangeTabNameSize) {
  for (auto& [id, entry] : m_entries) {
    if (!entry.Tab) MakeTab<T>(id, entry, tabTemp, needChangeTabNameSize);
  }
  if (needSwitch) SwichPage(initChildID);
}

template <class T>
void SwitchPageMgr::CreatTabByPrefab(int32_t initChildID, Handle<Node> tabTemp, bool setSizeDelta) {
  if (!tabTemp) return VqLogger::EditorFatal("CreatTabByPrefab failed, prefab is null: {0}", TypeName<T>());
  CreatTab<T>(initChildID, tabTemp, true, setSizeDelta);
}

template <class T>
void SwitchPageMgr::CreatTabByType(int32_t initChildID, const std::function<void(int32_t, Handle<T>)>& action,
                                   bool setSizeDelta) {
  int32_t index = 0;
  for (auto& [id, entry] : m_entries) {
    Handle<T> made = entry.Tab ? nullptr : MakeTab<T>(id, entry, nullptr, setSizeDelta);
    if (made && action) action(index, made);
    ++index;
  }
  SwichPage(initChildID);
}

template <class T>
void SwitchPageMgr::CreateSingleTab(int32_t initChildID, Handle<Node> tabTemp, bool switchTo) {
  Entry* entry = m_entries.Find(initChildID);
  if (entry && !entry->Tab) MakeTab<T>(initChildID, *entry, tabTemp, true);
  if (switchTo) SwichPage(initChildID);
}
