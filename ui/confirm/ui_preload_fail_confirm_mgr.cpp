#include "ui/confirm/ui_preload_fail_confirm_mgr.h"

#include "base/console.h"
#include "core/log/vq_logger.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/text/text_config_mgr.h"

void UIPreloadFailConfirmMgr::OnLoadFailed(const std::string& path, Delegate<void(bool)> confirmRetry) {
  m_failOpersWaitingQueue.push_back({path, std::move(confirmRetry)});
  if (!m_isAsking) return ShowRetryConfirmUI();
  VqLogger::Warning("[RetryConfirmUI]OnLoadFailed. add to queue. pathName:{0} leftCnt:{1}", path,
                    m_failOpersWaitingQueue.size());
}

void UIPreloadFailConfirmMgr::ShowRetryConfirmUI() {
  m_isAsking = true;
  int32_t question = ++m_lastQuestion;
  constexpr int32_t kQuestion = 20010149;
  auto param = MakeRef<RetryLoadAssetConfirmUIParam>();
  param->Content = G::R(kQuestion, m_failOpersWaitingQueue.front().Path);
  param->Title = G::R(texts::kNotice);
  param->HaveCloseBtn = false;
  param->BtnName = {G::R(texts::kCancel), G::R(texts::kOk)};
  param->BtnColor = {CommonButtonColor::BLUE, CommonButtonColor::ORANGE};
  param->BtnAction = {Delegate<void()>::Fn(this, [this, question] { Answer(question, false); }),
                      Delegate<void()>::Fn(this, [this, question] { Answer(question, true); })};
  GameEvent::Get<ICommUI>().ShowRetryLoadAssetConfirmUI(param);
}

void UIPreloadFailConfirmMgr::Answer(int32_t question, bool retry) {
  if (question != m_lastQuestion || !m_isAsking) return;  // a second tap
  Failure answered = std::move(m_failOpersWaitingQueue.front());
  m_failOpersWaitingQueue.pop_front();
  ++m_lastQuestion;
  // A retry that fails at once is added to the failures that wait.
  Guarded("retry", [&] { answered.ConfirmRetry(retry); });
  m_isAsking = false;
  if (!m_failOpersWaitingQueue.empty()) ShowRetryConfirmUI();
}
