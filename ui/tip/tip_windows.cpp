#include "ui/tip/tip_windows.h"

#include "engine/ui/text.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

void SmallTipUI::Init(const std::string& title, const std::string& content) {
  m_textTitle->SetText(title);
  m_textRule->SetText(content);
}

void LogUI::Init(const std::string& text) { m_textLog->SetText(text); }

static void OpenLog(const std::string& text) {
  UISys::Mgr().ShowWindowAsync<LogUI>([&](Handle<LogUI> window) { window->Init(text); });
}

void RegisterTipWindows() {
  RegisterWindows<SmallTipUI, LogUI>();
  UIManager::OpenLog = Delegate<void(const std::string&)>::Plain<&OpenLog>();
}
