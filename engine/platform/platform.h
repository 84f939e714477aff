// What the device and its system answer and do. Every answer is neutral and every deed nothing unless the platform
// in use knows better, so game logic never asks where it runs.
#pragma once

#include <memory>
#include <string>

#include "base/delegate.h"

enum class NetworkKind : int32_t { None, Local, Mobile };

struct DeviceFacts {
  std::string Model;
  std::string Name;
  std::string Id;  // the same in every run on this device
  std::string System;
  std::string GraphicsName;
  std::string GraphicsVendor;
  std::string GraphicsVersion;
  std::string Kind;    // "Desktop", "Handheld"
  std::string Engine;  // the version of what lies below the game
  int32_t GraphicsId = 0;
  int32_t GraphicsVendorId = 0;
  int32_t ScreenWidth = 0;  // in pixels
  int32_t ScreenHeight = 0;
  int32_t MemoryMegabytes = 0;
  int32_t GraphicsMegabytes = 0;
};

// What the frame of the screen, its corners and cut-outs take from each side, in pixels.
struct ScreenInsets {
  float Left = 0;
  float Right = 0;
  float Top = 0;
  float Bottom = 0;
};

// A web page that the device shows over the game, until it is destroyed.
class DevicePage {
 public:
  virtual ~DevicePage() = default;
  virtual void Load(const std::string& address) = 0;
  virtual void SetInsets(const ScreenInsets& insets) = 0;  // whole screen until then
  virtual void SetVisible(bool on) = 0;
};

class Platform {
 public:
  static Platform& Get();
  static void Use(std::unique_ptr<Platform> platform);
  virtual ~Platform() = default;

  // The player turns to another program and back; the program goes to the background and comes back.
  static Event<bool> OnFocus;
  static Event<bool> OnPause;
  static Event<> OnQuit;  // the program ends: the last chance to keep something

  virtual DeviceFacts Device() const { return {}; }
  virtual NetworkKind Network() const { return NetworkKind::None; }
  virtual int32_t BatteryPercent() const { return 100; }
  virtual ScreenInsets SafeInsets() const { return {}; }
  // "zh-CN"; empty when the system doesn't say.
  virtual std::string Language() const { return {}; }
  // Whether the screen stays upright however the device is held; else KeepUpright makes it so.
  virtual bool IsUpright() const { return true; }
  virtual void KeepUpright() {}
  virtual std::string DataFolder() const { return {}; }  // for what the game keeps

  // Nothing else is opened: addresses come from texts and from servers.
  static bool IsWebAddress(const std::string& address);
  // False when nothing opened.
  bool OpenAddress(const std::string& address);
  virtual bool SetClipboard(const std::string&) { return false; }
  virtual void Vibrate(float /*seconds*/) {}
  virtual void KeepAwake(bool) {}
  virtual bool HasGallery() const { return false; }
  // The path of the picture that the player picks; not called when none is picked.
  virtual void PickPicture(Delegate<void(const std::string&)>) {}
  virtual bool HasWebPages() const { return false; }
  virtual std::unique_ptr<DevicePage> MakeWebPage() { return nullptr; }
  // The program ends after the running frame.
  virtual void Quit() {}
  virtual void Restart() { Quit(); }  // and begins anew, where the platform can do that

 protected:
  virtual bool ShowAddress(const std::string&) { return false; }
};
