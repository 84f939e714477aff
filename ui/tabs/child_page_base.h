// A page of a window with tabs. It is made when its tab is selected for the first time, and kept.
//
//   struct MailPage : Bound<MailPage, MailPageView, ChildPageBase> {
//     void OnPageShowed(int32_t oldShowType, int32_t newShowType) override { Refresh(); }
//   };
#pragma once

#include <any>
#include <array>

#include "base/ref.h"
#include "ui/window/ui_window_widget.h"

class SwitchPageMgr;

// What a window tells all its pages.
struct ChildPageSharData : RefCounted {
  std::array<std::any, 3> m_arrParams;
};

class ChildPageBase : public UIWindowWidget {
 public:
  virtual void OnInitData() {}  // once, when it is made
  // With every switch to one of its tabs. The manager still names the old tab.
  virtual void OnPageShowed(int32_t /*oldShowType*/, int32_t /*newShowType*/) {}
  virtual void RefreshCurrentChildPage() {}

  // What the window has set for its pages, read as the type that it had there; another type is an error.
  template <class P>
  P ShareData1() const {
    return std::any_cast<P>(m_shareObjData->m_arrParams[0]);
  }
  template <class P>
  P ShareData2() const {
    return std::any_cast<P>(m_shareObjData->m_arrParams[1]);
  }

 protected:
  friend class SwitchPageMgr;
  SwitchPageMgr* m_curSwitchPageMgr = nullptr;  // lives as long as the window
  Ref<ChildPageSharData> m_shareObjData;
};
