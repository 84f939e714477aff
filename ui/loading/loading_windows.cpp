/*
 * Runs a load behind a window that covers the screen. Init stores the action and starts a short
 * timer, StartDoLoad takes the action out and calls it, and FinishLoad starts a second timer that
 * closes the window. A set m_loadAction means that a load still waits, and this decides whether a
 * finish counts. LoadingUI adds tips to the shared cover.
 */
#include "ui/loading/loading_windows.h"

#include "core/service/upcalls.h"
#include "core/service/vq_event_log_report.h"
#include "game/event/ICommUI.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"

static uint32_t AccountUin() { return Upcall<IShellUpcalls>().AccountUin(); }

template <class Self, class View>
void LoadingCover<Self, View>::RegisterEvent() {
  this->template AddUIEvent<&LoadingCover::SetProgress>(ICommUI_Event::UpdateLoadingUIProgress);
}

template <class Self, class View>
void LoadingCover<Self, View>::OnCreate() {
  SetProgress(10, 100);
  // Without a picture to set or to ask for, the image is switched off.
  this->m_imgLoading->SetActive(UISpriteHelper::SetReleaseLogo(this->m_imgLoading, "loading"));
}

template <class Self, class View>
void LoadingCover<Self, View>::Init(Delegate<void()> action) {
  constexpr float kUntilDrawn = 0.2f;
  this->EndTimer(m_closeTimer);  // the next load comes before the window has closed
  // Without an action only the pending close is called off; a load that waits keeps its timer.
  if (!action) return;
  this->EndTimer(m_loadTimer);  // the last load hasn't begun: it is dropped for this one
  m_loadAction = std::move(action);
  m_loadTimer = this->template AfterReal<&LoadingCover::StartDoLoad>("start load", kUntilDrawn);
}

template <class Self, class View>
void LoadingCover<Self, View>::StartDoLoad() {
  VqEventLogReport::StartLoadingUi(AccountUin());
  // Emptied before the call: a FinishLoad from within the load would otherwise be ignored, and an
  // Init from within it can store the next action.
  Delegate<void()> load = std::exchange(m_loadAction, nullptr);
  load();
}

template <class Self, class View>
void LoadingCover<Self, View>::SetProgress(int32_t curValue, int32_t maxValue) {
  this->m_sliderProgress->Max = static_cast<float>(maxValue);
  this->m_sliderProgress->SetValue(static_cast<float>(curValue));
}

template <class Self, class View>
void LoadingCover<Self, View>::FinishLoad() {
  constexpr float kLastLook = 0.1f;
  if (m_loadAction) return;  // a load that hasn't begun yet will tell its own end
  // A second finish starts the wait anew, so that no more than one close timer runs.
  this->EndTimer(m_closeTimer);
  m_closeTimer = this->template AfterReal<&UIWindow::Close>("load finish", kLastLook);
}

template <class Self, class View>
void LoadingCover<Self, View>::OnDestroy() {
  // A picture from the web may arrive after the window has gone; this keeps it from being shown on
  // the image.
  UISpriteHelper::CancelSetTexture(this->m_imgLoading);
  VqEventLogReport::EndLoadingUi(AccountUin());
}

// The members are defined in this file only, so each window type has to be instantiated here.
template struct LoadingCover<LoadingUI, LoadingUIView>;
template struct LoadingCover<GameLoadingUI, GameLoadingUIView>;

void LoadingUI::RegisterEvent() {
  // The override hides the shared version: without this call the window would miss the progress
  // events.
  LoadingCover::RegisterEvent();
  AddUIEvent<&LoadingUI::SetTips>(ICommUI_Event::UpdateLoadingUITips);
}
void LoadingUI::OnCreate() {
  constexpr int32_t kPatience = 21002037;
  LoadingCover::OnCreate();
  SetTips(G::R(kPatience));
}
