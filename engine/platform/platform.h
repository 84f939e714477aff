// What the device and its system answer and do. Unless the platform in use overrides a function, it answers
// nothing and does nothing, so game logic never asks where it runs.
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
  std::string Engine;  // the version of the engine on which the game stands
  int32_t GraphicsId = 0;
  int32_t GraphicsVendorId = 0;
  int32_t ScreenWidth = 0;  // in pixels
  int32_t ScreenHeight = 0;
  int32_t MemoryMegabytes = 0;
  int32_t GraphicsMegabytes = 0;
};

// How much the device's frame, corners and cut-outs take from each side of the screen, in pixels.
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
  virtual void SetInsets(const ScreenInsets& insets) = 0;  // it fills the whole screen until then
  virtual void SetVisible(bool on) = 0;
};

class Platform {
 public:
  static Platform& Get();
  static void Use(std::unique_ptr<Platform> platform);
  virtual ~Platform() = default;

  // OnFocus: the player turns to another program, or back. OnPause: the program goes to the background, or back.
  static Event<bool> OnFocus;
  static Event<bool> OnPause;
  static Event<> OnQuit;  // the program ends: the last chance to save something

  virtual DeviceFacts Device() const { return {}; }
  virtual NetworkKind Network() const { return NetworkKind::None; }
  virtual ScreenInsets SafeInsets() const { return {}; }
  // "zh-CN"; empty when the system doesn't say.
  virtual std::string Language() const { return {}; }
  // Whether the screen stays upright however the device is held. If not, KeepUpright makes it stay so.
  virtual bool IsUpright() const { return true; }
  virtual void KeepUpright() {}
  virtual std::string DataFolder() const { return {}; }  // the folder for saved data

  // Whether OpenAddress opens this: only web addresses, because they come from texts and from servers.
  static bool IsWebAddress(const std::string& address);
  // Opens the address in a browser. False when nothing opened.
  bool OpenAddress(const std::string& address);
  virtual bool SetClipboard(const std::string&) { return false; }
  virtual void Vibrate(float /*seconds*/) {}
  virtual void KeepAwake(bool) {}
  virtual bool HasGallery() const { return false; }
  // Calls back with the path of the picture that the player picks, or never when he picks none.
  virtual void PickPicture(Delegate<void(const std::string&)>) {}
  virtual bool HasWebPages() const { return false; }
  virtual std::unique_ptr<DevicePage> MakeWebPage() { return nullptr; }
  // Ends the program after the running frame.
  virtual void Quit() {}
  virtual void Restart() { Quit(); }  // begins anew after that, where the platform can do so

 protected:
  virtual bool ShowAddress(const std::string&) { return false; }
};
