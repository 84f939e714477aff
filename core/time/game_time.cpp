/*
 * Copies the engine's clock into static fields that keep their values until the next StartFrame;
 * realtimeSinceStartup bypasses them.
 */
#include "core/time/game_time.h"

#include "engine/frame/clock.h"

void GameTime::StartFrame() {
  time = Clock::Time();
  deltaTime = Clock::Delta();
  frameCount = Clock::FrameCount();
  unscaledTime = Clock::UnscaledTime();
  unscaledDeltaTime = Clock::UnscaledDelta();
}

double GameTime::realtimeSinceStartup() { return Clock::SinceStart(); }
