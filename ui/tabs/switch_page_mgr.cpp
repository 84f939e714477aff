/*
 * Switches between tabs and makes their pages on first use. SwichPage looks up the entry, has
 * ShowPagesOf make and show its pages, sets the tab buttons and then tells the listeners. Entries
 * hold places in m_pages, which is keyed by class name, so tabs that share a page get the same
 * object. The smaller methods find a tab or page and pass the request on.
 */
#include "ui/tabs/switch_page_mgr.h"

#include <algorithm>

void SwitchPageMgr::SwichPage(int32_t selectID) {
  int32_t old = m_currentChildID;
  // Selecting the current tab again skips the pages and buttons but still reaches the action, with
  // the same id twice.
  if (selectID != old) {
    const Entry* entry = m_entries.Find(selectID);
    if (!entry) return VqLogger::Error("there is no page {0}, only {1}", selectID, PrintMgrInfo());
    ShowPagesOf(*entry, selectID);
    for (auto& [id, each] : m_entries) {
      if (each.Tab) each.Tab->SetState(id == selectID);
    }
  }
  // Set after the pages are shown, as they are told the old tab from it, and before the action, so
  // that listeners already read the new one.
  m_currentChildID = selectID;
  m_switchTabAction(old, selectID);
}

std::string SwitchPageMgr::PrintMgrInfo() const {
  std::string all;
  for (auto& [id, entry] : m_entries) {
    all += Format("{0} \"{1}\":", id, entry.Name);
    for (size_t place : entry.Pages) all += " " + m_pages.At(place).Key;
    all += "; ";
  }
  return all;
}

void SwitchPageMgr::ShowPagesOf(const Entry& entry, int32_t selectID) {
  // A copy, because a page's OnInitData may bind another page to this tab and so move the vector's
  // storage.
  const std::vector<size_t> selected = entry.Pages;
  for (size_t place : selected) {
    Page& page = m_pages.At(place).Value;
    if (page.Made) continue;
    page.Made = page.Make(*this, entry.GoPage);
    if (!page.Made) continue;  // the page's layout is missing, which the log tells
    page.Made->m_curSwitchPageMgr = this;
    page.Made->m_shareObjData = m_shareData;
    // Comes after the two fields above, since OnInitData may read the shared data or use the
    // manager.
    page.Made->OnInitData();
  }
  for (size_t place = 0; place < static_cast<size_t>(m_pages.Count()); ++place) {
    Handle<ChildPageBase> page = m_pages.At(place).Value.Made;
    if (!page) continue;
    bool isSelected = std::find(selected.begin(), selected.end(), place) != selected.end();
    // A page shared by the old and the new tab stays shown and hears OnPageShowed again, without
    // being made anew.
    page->Show(isSelected);
    if (isSelected) page->OnPageShowed(m_currentChildID, selectID);
  }
}

void SwitchPageMgr::RefreshCurrentChildPage(int32_t childID) {
  const Entry* entry = m_entries.Find(childID);
  if (!entry) return;
  for (size_t place : std::vector<size_t>(entry->Pages)) {
    if (Handle<ChildPageBase> page = m_pages.At(place).Value.Made) page->RefreshCurrentChildPage();
  }
}

void SwitchPageMgr::SetShareParam(int32_t paramIdx, std::any param) {
  auto& params = m_shareData->m_arrParams;
  if (paramIdx >= 0 && paramIdx < static_cast<int32_t>(params.size())) params[paramIdx] = std::move(param);
}

Handle<ChildPageBase> SwitchPageMgr::GetChildPageByName(std::string_view name) const {
  const Page* page = m_pages.Find(name);
  // Null both for an unknown name and for a page that isn't made yet.
  return page ? page->Made : nullptr;
}

Handle<SwitchTabItem> SwitchPageMgr::GetTabById(int32_t id) const {
  const Entry* entry = m_entries.Find(id);
  return entry ? entry->Tab : nullptr;
}

void SwitchPageMgr::SetTabIcon(int32_t id, std::string_view selectIcon, std::string_view noSelectIcon) {
  if (Handle<SwitchTabItem> tab = GetTabById(id)) tab->SetTabIcon(selectIcon, noSelectIcon);
}
void SwitchPageMgr::SetTabRedNode(int32_t id, bool show) {
  if (Handle<SwitchTabItem> tab = GetTabById(id)) tab->SetRedNote(show);
}
void SwitchPageMgr::SetTabBg(std::string_view selectBg, std::string_view noSelectBg) {
  for (auto& [id, entry] : m_entries) {
    if (entry.Tab) entry.Tab->SetTabBg(selectBg, noSelectBg);
  }
}
void SwitchPageMgr::SetTabTxtColor(Color selectColor, Color noSelectColor) {
  for (auto& [id, entry] : m_entries) {
    if (entry.Tab) entry.Tab->SetTabTxtColor(selectColor, noSelectColor);
  }
}
void SwitchPageMgr::SetCustomTabClickAction(int32_t id, SwitchTabItem::Click clickAction, std::any param1,
                                            std::any param2, std::any param3) {
  if (Handle<SwitchTabItem> tab = GetTabById(id)) {
    tab->BindClickEvent(std::move(clickAction), std::move(param1), std::move(param2), std::move(param3));
  }
}
