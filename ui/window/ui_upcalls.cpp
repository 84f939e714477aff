#include "ui/window/ui_upcalls.h"

#include "core/log/vq_logger.h"
#include "ui/button/ui_button.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

void UiUpcalls::ShowTipMsg(const std::string& text, TipSign sign) { UISys::Mgr().ShowTipMsg(text, sign); }
void UiUpcalls::PlaySound(int32_t id) { UIButton::PlaySound(id); }
void UiUpcalls::ShowLogUI(const std::string& text) { UISys::Mgr().ShowLogUI(text); }
void UiUpcalls::ShowNetDisconn(int32_t errCode) { UIManager::OpenNetDisconn(errCode); }

bool UiUpcalls::HasWindow(std::string_view name) { return UISys::Mgr().GetUIWindowByType(name); }

bool UiUpcalls::IsMainScreenOnTop() { return UISys::Mgr().IsGameMainInTop(); }

bool UiUpcalls::ShowWindow(std::string_view name, bool isFull, const std::vector<int32_t>& numbers) {
  return static_cast<bool>(OpenWindow(name, numbers, isFull));
}

void UiUpcalls::CloseWindow(std::string_view name) { UISys::Mgr().CloseWindow(name); }
void UiUpcalls::CloseAllWindow(bool isLogout) { UISys::Mgr().CloseAllWindow(isLogout); }
