// The windows that keep the player from tapping while the game waits: for a server's answer, or for other windows.
// Whoever waits sends an event (ICommUI.ShowWaitUI and FinWaitUI) and never opens them.
#pragma once

#include <vector>

#include "ui/waiting/waiting_ui.h"
#include "ui/window/ui_window.h"

// The window's text and spinner are seen only when the wait gets long.
class WaitWindow : public UIWindow {
 public:
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool IsFixedUI() override { return true; }
  void OnVisible() override;

 protected:
  // Called once a frame. True when the wait has lasted too long for the player.
  bool Wait(Node& tips, Node& spinner) const;

 private:
  double m_uiLastShowTime = 0;
};

struct WaitingUI : Bound<WaitingUI, WaitingUIView, WaitWindow> {
  // Takes the place of a wait that is shown already. Without a tip the window keeps the text of its layout.
  void ShowWaitUI(uint32_t funcID, const std::string& tip, const Delegate<void()>& onWaiting);
  // Ends the wait for `funcID`; 0 ends any wait. False when the window waits for something else.
  bool FinWaitUI(uint32_t funcID);

  void BindMemberProperty() override { m_defaultTip = m_textTip->GetText(); }
  void OnUpdate() override;

 private:
  uint32_t m_funcID = 0;
  std::string m_defaultTip;
};

// Stays until everything has been loaded that it was told to wait for.
struct AsyncWaitingUI : Bound<AsyncWaitingUI, AsyncWaitingUIView, WaitWindow> {
  void RecordAsyncUI(const std::string& className, const std::string& showTip);
  void RemoveRecordName(const std::string& className);
  void OnUpdate() override;

 private:
  std::vector<std::string> m_recordNameList;
};
