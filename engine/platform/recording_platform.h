// For tests: a platform whose answers are set by the test, and which writes down whatever the game asks it to do.
#pragma once

#include "base/format.h"
#include "engine/platform/platform.h"

class RecordingPlatform : public Platform {
 public:
  // Makes it the platform in use. The result stays valid until another platform takes its place.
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
  std::string Spoken;  // the system's language
  bool Upright = true;
  std::string Picture;  // the picture that the player picks; empty: none
  std::string Heard;    // what the game has asked for: "open https://...; vibrate 0.5; "

  DeviceFacts Device() const override { return Facts; }
  NetworkKind Network() const override { return Net; }
  ScreenInsets SafeInsets() const override { return Insets; }
  std::string DataFolder() const override { return Folder; }
  std::string Language() const override { return Spoken; }
  bool IsUpright() const override { return Upright; }
  void KeepUpright() override { Upright = Say("keep upright"); }
  bool HasWebPages() const override { return true; }
  std::unique_ptr<DevicePage> MakeWebPage() override { return std::make_unique<Page>(*this); }
  bool SetClipboard(const std::string& text) override { return Say("copy " + text); }
  void Vibrate(float seconds) override { Say("vibrate " + NumberText(seconds)); }
  void KeepAwake(bool on) override { Say(on ? "keep awake" : "may sleep"); }
  bool HasGallery() const override { return true; }
  void PickPicture(Delegate<void(const std::string&)> picked) override {
    Say("pick picture");
    if (!Picture.empty()) picked(Picture);
  }
  void Quit() override { Say("quit"); }

 protected:
  bool ShowAddress(const std::string& address) override { return Say("open " + address); }

 private:
  struct Page : DevicePage {
    explicit Page(RecordingPlatform& device) : Device(device) {}
    ~Page() override { Device.Say("page closed"); }
    void Load(const std::string& address) override { Device.Say("page " + address); }
    void SetInsets(const ScreenInsets& at) override {
      Device.Say(Format("page at {0} {1} {2} {3}", at.Left, at.Top, at.Right, at.Bottom));
    }
    void SetVisible(bool on) override { Device.Say(on ? "page shown" : "page hidden"); }
    RecordingPlatform& Device;
  };
  bool Say(const std::string& what) {
    Heard += what + "; ";
    return true;
  }
};
