/*
 * Times a wait from the moment its window becomes visible. Both windows call Wait in each update
 * and differ in what ends them sooner: WaitingUI holds a single id, AsyncWaitingUI a list of names
 * that has to become empty.
 */
#include "ui/waiting/waiting_windows.h"

#include <algorithm>

#include "core/time/game_time.h"
#include "engine/ui/text.h"
#include "game/event/patient_wait.h"

namespace {
constexpr float kSecondsUntilSeen = 1;
constexpr float kLongestSeconds = 10;
constexpr float kTurnOfFrame = -1;  // degrees
}  // namespace

void WaitWindow::OnVisible() { m_uiLastShowTime = GameTime::unscaledTime; }

bool WaitWindow::Wait(Node& tips, Node& spinner) const {
  const double elapsed = GameTime::unscaledTime - m_uiLastShowTime;
  if (elapsed > kSecondsUntilSeen) tips.SetActive(true);
  // One degree for each call: 60 updates turn it by 60 degrees.
  spinner.Rotation = spinner.Rotation * Quat::FromEuler({0, 0, kTurnOfFrame});
  return elapsed > kLongestSeconds;
}

void WaitingUI::ShowWaitUI(uint32_t funcID, const std::string& tip, const Delegate<void()>& onWaiting) {
  m_funcID = funcID;
  m_textTip->SetText(tip.empty() ? m_defaultTip : tip);
  // Runs after the id is set, so an answer sent from inside it already finds its match.
  onWaiting();
}

bool WaitingUI::FinWaitUI(uint32_t funcID) {
  if (funcID != 0 && funcID != m_funcID) return false;
  m_funcID = 0;
  return true;
}

void WaitingUI::OnUpdate() {
  // Wait stands first because it also reveals the text and turns the spinner, which a patient wait
  // needs too.
  if (Wait(*m_goContain, *m_tfImage) && m_funcID != kPatientWait) Close();
}

void AsyncWaitingUI::RecordAsyncUI(const std::string& className, const std::string& showTip) {
  // A name that is recorded already leaves the text as it is, too.
  if (std::find(m_recordNameList.begin(), m_recordNameList.end(), className) != m_recordNameList.end()) return;
  m_recordNameList.push_back(className);
  m_textShowTip->SetText(showTip);
}

void AsyncWaitingUI::RemoveRecordName(const std::string& className) {
  std::erase(m_recordNameList, className);
  if (m_recordNameList.empty()) Close();
}

void AsyncWaitingUI::OnUpdate() {
  if (Wait(*m_goTips, *m_goImage)) Close();
}
