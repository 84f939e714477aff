/*
 * Shows queued tips one after another and fills two plainer windows. ShowNewTip queues a text;
 * RefreshTip, called from there and from OnUpdate, goes from Init (take the next tip) to Show (let
 * it be read) to Cool (a pause with the background hidden) and back to Init. InGame_tip connects
 * all this to the window manager.
 */
#include "ui/tip/tip_windows.h"

#include <algorithm>

#include "core/package/base_config_info.h"
#include "core/time/game_time.h"
#include "engine/ui/text.h"
#include "ui/button/ui_button.h"
#include "ui/window/tip_layer.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
constexpr float kShowBasicTime = 1;  // seconds
constexpr float kCoolBasicTime = 0.2f;
constexpr float kScaleFactor = 2;  // other languages need more time to read

// Indexed by the value of TipSign, so the order must match the enum, and a new sign needs an entry
// here.
constexpr const char* kSigns[] = {"sign_no", "sign_yes", "sign_note", "sign_no", "sign_yes"};  // by TipSign
bool IsOutcome(TipSign sign) { return sign == TipSign::Failed || sign == TipSign::Succeeded; }

float ReadingTime(float seconds) {
  return BaseConfigInfo::LocalAreaType == LocalAreaType::CN ? seconds : seconds * kScaleFactor;
}
}  // namespace

// The sound belongs to the window's creation: tips that join an open window are silent.
void TipUI::OnCreate() {
  constexpr int32_t kSound = 205;
  UIButton::PlaySound(kSound);
}

void TipUI::OnUpdate() {
  StayAbove(*this);
  RefreshTip();
}

void TipUI::ShowNewTip(const std::string& tip, TipSign sign) {
  if (IsOutcome(sign)) {
    std::erase_if(m_waitTip, [](const Tip& each) { return IsOutcome(each.Sign); });
    // The same words come again after a pause: else he wouldn't notice that they are new.
    if (IsOutcome(m_sign) && m_textTip->GetText() != tip) m_status = TipUIStatus::Init;
  }
  auto waits = [&](const Tip& each) { return each.Text == tip; };
  // Compares the words only, not the sign. The tip on screen has left the queue, so its words can
  // be queued again.
  if (std::any_of(m_waitTip.begin(), m_waitTip.end(), waits)) return;
  m_waitTip.push_back({tip, sign});
  RefreshTip();
}

void TipUI::Show(const Tip& tip) {
  m_textTip->SetText(tip.Text);
  m_sign = tip.Sign;
  m_imgSign->SetSprite(kSigns[static_cast<size_t>(m_sign)]);
  FindChild("BgImg")->SetActive(true);
}

void TipUI::SetStatus(TipUIStatus status) {
  m_status = status;
  m_statusTime = GameTime::unscaledTime;
}

void TipUI::RefreshTip() {
  const double since = GameTime::unscaledTime - m_statusTime;
  switch (m_status) {
    case TipUIStatus::Init:
      if (m_waitTip.empty()) return;
      Show(m_waitTip.front());
      m_waitTip.pop_front();
      return SetStatus(TipUIStatus::Show);
    case TipUIStatus::Show:
      if (since <= ReadingTime(kShowBasicTime)) return;
      // Without a next tip there is no pause: the window closes right after the reading time.
      if (m_waitTip.empty()) return Close();
      FindChild("BgImg")->SetActive(false);
      return SetStatus(TipUIStatus::Cool);
    case TipUIStatus::Cool:
      if (since <= ReadingTime(kCoolBasicTime)) return;
      if (m_waitTip.empty()) return Close();
      // Only the state changes here; the next tip appears with the following call of RefreshTip.
      return SetStatus(TipUIStatus::Init);
  }
}

void SmallTipUI::Init(const std::string& title, const std::string& content) {
  m_textTitle->SetText(title);
  m_textRule->SetText(content);
}

void LogUI::Init(const std::string& text) { m_textLog->SetText(text); }

static void OpenTip(const std::string& text, TipSign sign) {
  UISys::Mgr().ShowWindowAsync<TipUI>([&](Handle<TipUI> window) { window->ShowNewTip(text, sign); });
}

static void OpenLog(const std::string& text) {
  UISys::Mgr().ShowWindowAsync<LogUI>([&](Handle<LogUI> window) { window->Init(text); });
}

void InGame_tip() {
  RegisterWindows<TipUI, SmallTipUI, LogUI>();
  UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Plain<&OpenTip>();
  UIManager::OpenLog = Delegate<void(const std::string&)>::Plain<&OpenLog>();
}
