// The running program: its window, or a picture in memory, and the loop of its frames.
#pragma once

#include "engine/draw/renderer.h"
#include "engine/frame/beat.h"
#include "engine/window/desktop_window.h"
#include "program/shell/options.h"

class DesktopPlatform;

class Client {
 public:
  // The game begins with the scene `scene`; SceneRelease is the start-up, as players have it. Call Web::Use
  // before, to say who answers web requests.
  Client(const Options& options, DesktopPlatform& platform, const char* scene);
  ~Client();
  // Returns when the player leaves, or after the frames of the options. True: the game wants to start anew.
  bool Run();

  // Without a window: sets the size of the picture from the next frame on, at most that of the start.
  void SetPictureSize(int32_t width, int32_t height);
  Bitmap Picture();  // of the last frame
  Bitmap Picture(const DrawList& list, Vec2 size, Color background);
  // Without a window: frames no longer wait for the clock, for nobody outside has to answer.
  void Hurry() { m_isHurrying = true; }

 private:
  void ReadInput();
  float PlayedOf(float lastFrame) const;
  float WaitForFrame();  // returns the seconds since the last frame
  void TapNext();
  void Draw(const DrawList& list, Vec2 size, Color background);

  Options m_options;
  DesktopPlatform& m_platform;
  DesktopWindow m_window;
  Renderer m_renderer;
  InputState m_input;
  Vec2 m_pictureSize;
  double m_lastFrame = 0;
  Beat m_beat;
  bool m_isHurrying = false;
  size_t m_tapped = 0;     // how many taps of the options are done
  std::string m_whyNoTap;  // why the next tap isn't possible yet
};
