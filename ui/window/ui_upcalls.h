// Answers what lower floors ask of the user interface.
#pragma once

#include "core/service/upcalls.h"

class UiUpcalls : public IUiUpcalls {
 public:
  void ShowTipMsg(const std::string& text, TipSign sign) override;
  void PlaySound(int32_t id) override;
  void ShowLogUI(const std::string& text) override;
  void ShowNetDisconn(int32_t errCode) override;
  bool HasWindow(std::string_view name) override;
  bool IsMainScreenOnTop() override;
  bool ShowWindow(std::string_view name, bool isFull, const std::vector<int32_t>& numbers) override;
  void CloseWindow(std::string_view name) override;
  void CloseAllWindow(bool isLogout) override;
};
