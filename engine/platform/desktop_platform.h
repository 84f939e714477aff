// The platform of a desktop computer.
#pragma once

#include "engine/platform/platform.h"

class DesktopPlatform : public Platform {
 public:
  // Saved data goes to the player's own folder, unless another one is given.
  explicit DesktopPlatform(std::string dataFolder = PlayersFolder()) : m_dataFolder(std::move(dataFolder)) {}
  static std::string PlayersFolder();
  static std::string SettingsFolder();  // the player's own folder for settings and keys

  DeviceFacts Device() const override;
  NetworkKind Network() const override;
  std::string Language() const override;
  std::string DataFolder() const override { return m_dataFolder; }
  bool SetClipboard(const std::string& text) override;
  void KeepAwake(bool on) override;
  void Quit() override { m_quitting = true; }
  void Restart() override { m_quitting = m_restarting = true; }
  bool IsQuitting() const { return m_quitting; }
  bool IsRestarting() const { return m_restarting; }

 protected:
  bool ShowAddress(const std::string& address) override;

 private:
  std::string m_dataFolder;
  bool m_quitting = false;
  bool m_restarting = false;
};
