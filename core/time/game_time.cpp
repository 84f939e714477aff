#include "core/time/game_time.h"

#include "engine/frame/clock.h"

void GameTime::StartFrame() {
  time = static_cast<float>(Clock::Time());
  deltaTime = Clock::Delta();
  frameCount = Clock::FrameCount();
  unscaledTime = static_cast<float>(Clock::UnscaledTime());
  unscaledDeltaTime = Clock::UnscaledDelta();
}

float GameTime::realtimeSinceStartup() { return static_cast<float>(Clock::SinceStart()); }
