// The running program: its window, or a picture in memory, and the loop that runs frame after frame.
#pragma once

#include <optional>

#include "engine/draw/renderer.h"
#include "engine/window/desktop_window.h"
#include "program/options.h"
#include "program/stand_in_world.h"

class DesktopPlatform;

class Client {
 public:
  explicit Client(const Options& options);
  ~Client();
  // Until the player leaves, or the frames that the options ask for are over. True: the game wants to begin anew.
  bool Run();

 private:
  void ReadInput();
  float WaitForFrame();  // seconds since the last one
  void TapNext(int32_t frames);
  void Draw();

  Options m_options;
  DesktopPlatform& m_platform;
  DesktopWindow m_window;
  Renderer m_renderer;
  std::optional<StandInWorld> m_standIn;  // none: the network
  InputState m_input;
  double m_lastFrame = 0;
  bool m_typing = false;
};
