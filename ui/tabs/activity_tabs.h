// The pages of a window about activities. Each is there while its function and its activity are open; its tab is
// named as the function, and has its pictures.
//
//   constexpr ActivityTab kTabs[] = {
//       {.Page = 1, .Function = FuncType::FUNC_TYPE_SIGN, .Activity = ActivityType::ACTIVITY_TYPE_CYCLE_LOGIN_ACT,
//        .Bind = &BindPage<SevenDayLoginPage>, .IsRed = [] { return WelfareData().NeedCycleLoginRed;
//        }},
//       ...};
//
//   m_tabs = MakeRef<ActivityTabs>(m_tfTabs, m_tfPages, this);       in OnCreate; Ref<ActivityTabs> m_tabs
//   m_tabs->Make(kTabs);
//   if (!m_tabs->ShowPage(wanted)) Close();
//   RefreshOn<&WelfareMainUI::RefreshRed>(...);                      calls m_tabs->RefreshRed()
#pragma once

#include <span>

#include "game/event/game_event.h"
#include "ui/tabs/switch_page_mgr.h"

namespace ResDef {
enum class ActivityType : int32_t;
enum class FuncType : int32_t;
}  // namespace ResDef

struct ActivityTab {
  int32_t Page = 0;
  ResDef::FuncType Function{};
  ResDef::ActivityType Activity{};
  void (*Bind)(SwitchPageMgr& pages, int32_t page, const std::string& name) = nullptr;
  bool (*IsThere)() = nullptr;  // asked in place of Function and Activity
  bool (*IsRed)() = nullptr;    // without it the window shows the red point itself
  int32_t Text = 0;             // names a tab without a function
  bool HasLockIcon = false;     // while another one is chosen, in place of the usual picture
};

template <class Page>
void BindPage(SwitchPageMgr& pages, int32_t page, const std::string& name) {
  pages.BindChildPage<Page>(page, name);
}

// Whether the tab is there, and red. The window's own button asks this, too: it isn't red for a missing tab.
bool IsTabRed(const ActivityTab& tab);
bool IsAnyRed(std::span<const ActivityTab> tabs);

class ActivityTabs : public SwitchPageMgr {
 public:
  using SwitchPageMgr::SwitchPageMgr;
  ~ActivityTabs() override { GameEvent::RemoveListener(m_link); }

  // What happens to a page whose function has no row: it is left out, in some windows with all pages after it.
  enum class Unnamed { LeaveOut, EndTabs };

  // Makes the tabs of all pages that are open now. With a template the tabs are copies of it.
  void Make(std::span<const ActivityTab> tabs, Handle<Node> tabTemp = nullptr,
            Unnamed unnamed = Unnamed::LeaveOut);
  // The wanted page, or the first one; false when there is none at all.
  bool ShowPage(int32_t wanted);
  bool HasPage(int32_t page) const { return ContainsChildPage(page); }
  // Also called by itself whenever an activity begins or ends.
  void RefreshRed();

 private:
  EventLink m_link;
  std::vector<ActivityTab> m_tabs;
};
