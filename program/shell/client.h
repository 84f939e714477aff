// The running program: its window, or a picture in memory, and the loop that runs frame after frame.
#pragma once

#include "engine/draw/renderer.h"
#include "engine/window/desktop_window.h"
#include "program/shell/options.h"

class DesktopPlatform;

class Client {
 public:
  // The game begins with that scene; SceneRelease is the start-up, as players have it. Whoever makes a client has
  // said who answers on the web.
  Client(const Options& options, DesktopPlatform& platform, const char* scene);
  ~Client();
  // Until the player leaves, or the frames that the options ask for are over. True: the game wants to begin anew.
  bool Run();

  // Without a window: what the player sees is that large from the next frame on, at most as large as at the start.
  void SetPictureSize(int32_t width, int32_t height);
  Bitmap Picture();  // of the last frame
  Bitmap Picture(const DrawList& list, Vec2 size, Color background);
  // Without a window: frames follow each other at once, for nobody outside has to answer.
  void Hurry() { m_isHurrying = true; }

 private:
  void ReadInput();
  bool StandsStill() const;
  float WaitForFrame();  // seconds since the last one
  void TapNext();
  void Draw(const DrawList& list, Vec2 size, Color background);

  Options m_options;
  DesktopPlatform& m_platform;
  DesktopWindow m_window;
  Renderer m_renderer;
  InputState m_input;
  Vec2 m_pictureSize;
  double m_lastFrame = 0;
  bool m_isHurrying = false;
  size_t m_tapped = 0;     // so many of the taps that the options ask for
  std::string m_whyNoTap;  // the next one isn't possible yet
};
