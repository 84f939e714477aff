// For tests: facts to set, and every deed written down.
#pragma once

#include "base/format.h"
#include "engine/platform/platform.h"

class RecordingPlatform : public Platform {
 public:
  // Use(...) and keep the pointer: the platform lives until another one takes its place.
  static RecordingPlatform& Install() {
    auto made = std::make_unique<RecordingPlatform>();
    RecordingPlatform& platform = *made;
    Use(std::move(made));
    return platform;
  }

  DeviceFacts Facts;
  NetworkKind Net = NetworkKind::Local;
  ScreenInsets Insets;
  std::string Folder;
  std::string Picture;  // what the player picks; empty: nothing
  std::string Heard;    // "open https://...; vibrate 0.5; "

  DeviceFacts Device() const override { return Facts; }
  NetworkKind Network() const override { return Net; }
  ScreenInsets SafeInsets() const override { return Insets; }
  std::string DataFolder() const override { return Folder; }
  bool SetClipboard(const std::string& text) override { return Say("copy " + text); }
  void Vibrate(float seconds) override { Say("vibrate " + NumberText(seconds)); }
  void KeepAwake(bool on) override { Say(on ? "keep awake" : "may sleep"); }
  bool HasGallery() const override { return true; }
  void PickPicture(Delegate<void(const std::string&)> picked) override {
    Say("pick picture");
    if (!Picture.empty()) picked(Picture);
  }
  void AddToGallery(const std::string& path) override { Say("add to gallery " + path); }
  void Quit() override { Say("quit"); }

 protected:
  bool ShowAddress(const std::string& address) override { return Say("open " + address); }

 private:
  bool Say(const std::string& what) {
    Heard += what + "; ";
    return true;
  }
};
