#include "ui/loading/loading_windows.h"

#include "core/service/upcalls.h"
#include "core/service/vq_event_log_report.h"
#include "game/event/ICommUI.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"

static uint32_t AccountUin() { return Upcall<IShellUpcalls>().AccountUin(); }

void LoadingUI::RegisterEvent() { AddUIEvent<&LoadingUI::SetProgress>(ICommUI_Event::UpdateLoadingUIProgress); }

void LoadingUI::OnCreate() {
  SetProgress(10, 100);
  m_textTips->SetText(G::R(21002037));
  m_imgLoading->SetActive(UISpriteHelper::SetReleaseLogo(m_imgLoading, "loading"));
}

void LoadingUI::Init(Delegate<void()> action) {
  constexpr float kUntilDrawn = 0.2f;
  GameTimerMgr::Instance().DestroyTimer(m_closeTimer);  // something else begins before it has gone
  if (!action) return;
  GameTimerMgr::Instance().DestroyTimer(m_loadTimer);  // or before the last one has begun: then in its place
  m_loadAction = std::move(action);
  m_loadTimer = GameTimerMgr::Instance().CreateUnscaleOnceTimer(
      "start load", kUntilDrawn, GameTimerAction::Of<&LoadingUI::StartDoLoad>(this));
}

void LoadingUI::StartDoLoad() {
  VqEventLogReport::StartLoadingUi(AccountUin());
  Delegate<void()> load = std::exchange(m_loadAction, nullptr);
  load();
}

void LoadingUI::SetProgress(int32_t curValue, int32_t maxValue) {
  m_sliderProgress->Max = static_cast<float>(maxValue);
  m_sliderProgress->SetValue(static_cast<float>(curValue));
}

void LoadingUI::FinishLoad() {
  constexpr float kLastLook = 0.1f;
  if (m_loadAction) return;  // what is about to begin tells its own end
  GameTimerMgr::Instance().DestroyTimer(m_closeTimer);
  m_closeTimer = GameTimerMgr::Instance().CreateUnscaleOnceTimer("load finish", kLastLook,
                                                                 GameTimerAction::Of<&LoadingUI::Close>(this));
}

void LoadingUI::OnDestroy() {
  UISpriteHelper::CancelSetTexture(m_imgLoading);
  GameTimerMgr::Instance().DestroyTimer(m_loadTimer);
  GameTimerMgr::Instance().DestroyTimer(m_closeTimer);
  VqEventLogReport::EndLoadingUi(AccountUin());
}
