// The windows that keep the player from tapping while the game waits: for a server's answer, or for other windows.
// Whoever waits sends an event (ICommUI.ShowWaitUI and FinWaitUI) and never opens them.
#pragma once

#include <vector>

#include "ui/waiting/waiting_ui.h"
#include "ui/window/ui_window.h"

// What it has to say is seen only when the wait gets long.
class WaitWindow : public UIWindow {
 public:
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool IsFixedUI() override { return true; }
  void OnVisible() override;

 protected:
  // Once a frame. True when it has lasted too long for the player.
  bool Wait(Node& tips, Node& spinner) const;

 private:
  float m_uiLastShowTime = 0;
};

struct WaitingUI : Bound<WaitingUI, WaitingUIView, WaitWindow> {
  // In place of a wait that is shown already. Without a tip it says what its layout says.
  void ShowWaitUI(uint32_t funcID, const std::string& tip, const Delegate<void()>& onWaiting);
  // 0 stands for whatever it waits for. False when it waits for something else.
  bool FinWaitUI(uint32_t funcID);

  void BindMemberProperty() override { m_defaultTip = m_textTip->GetText(); }
  void OnUpdate() override;

 private:
  uint32_t m_funcID = 0;
  std::string m_defaultTip;
};

// Stays until everything that it was told of has been loaded.
struct AsyncWaitingUI : Bound<AsyncWaitingUI, AsyncWaitingUIView, WaitWindow> {
  void RecordAsyncUI(const std::string& className, const std::string& showTip);
  void RemoveRecordName(const std::string& className);
  void OnUpdate() override;

 private:
  std::vector<std::string> m_recordNameList;
};
