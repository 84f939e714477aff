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
  Client(const Options& options, DesktopPlatform& platform);
  ~Client();
  // Until the player leaves, or the frames that the options ask for are over. True: the game wants to begin anew.
  bool Run();

  // Without a window: what the player sees is that large from the next frame on, at most as large as at the start.
  void SetPictureSize(int32_t width, int32_t height);
  Bitmap Picture();  // of the last frame
  Bitmap Picture(const DrawList& list, Vec2 size, Color background);
  // None where the network serves.
  stand_in::GameServer* StandIn() { return m_standIn ? &m_standIn->Server() : nullptr; }
  // Whoever logs in from now on has this account there. Answers what he types.
  std::string LetIn(std::string account) { return m_standIn ? m_standIn->LetIn(std::move(account)) : account; }

 private:
  void BeginRoles();  // those that the stand-in server makes
  void ReadInput();
  float WaitForFrame();  // seconds since the last one
  void TapNext(int32_t frames);
  void Draw(const DrawList& list, Vec2 size, Color background);

  Options m_options;
  DesktopPlatform& m_platform;
  DesktopWindow m_window;
  Renderer m_renderer;
  std::optional<StandInWorld> m_standIn;  // none: the network
  InputState m_input;
  Vec2 m_pictureSize;
  double m_lastFrame = 0;
  bool m_typing = false;
};
