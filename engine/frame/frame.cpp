/*
 * Keeps the one set of times that Clock reads, and runs the phases of a frame in a fixed order.
 * Frame::Run and RunFrame set the frame's seconds, then RunPhases moves the times on before it
 * calls any listener, component or routine, so all of them see the same frame. Scaled time drives
 * the fixed steps, of which a frame may hold none or several.
 */
#include "engine/frame/frame.h"

#include <algorithm>
#include <chrono>

#include "base/console.h"
#include "base/routine.h"
#include "engine/frame/clock.h"
#include "engine/frame/stand_still.h"
#include "engine/scene/component_clock.h"

namespace {
struct Times {
  double Game = 0;
  double Real = 0;
  double Outside = 0;
  float GameDelta = 0;
  float RealDelta = 0;
  float Scale = 1;
  int32_t Frames = 0;
  float FixedRest = 0;
  int32_t TargetRate = 60;
} now;

void RunFixedSteps() {
  float frameDelta = now.GameDelta;
  now.FixedRest += frameDelta;
  // While the steps run, Clock::Delta answers the length of a step; the frame's own delta comes
  // back after them.
  now.GameDelta = Frame::kFixedStep;
  int steps = 0;
  for (; now.FixedRest >= Frame::kFixedStep && steps < Frame::kMostFixedSteps; ++steps) {
    now.FixedRest -= Frame::kFixedStep;
    ComponentClock::FixedUpdate();
  }
  // After 100 seconds 6000 steps are due: 20 run and the rest is forgotten, else the next frames
  // would be just as slow.
  if (steps == Frame::kMostFixedSteps) now.FixedRest = 0;
  now.GameDelta = frameDelta;
}

void Fire(std::string_view phase, Event<>& event) {
  Guarded(phase, [&] { event(); });
}

Routine DestroyAfter(Handle<Object> object, float seconds) {
  co_await WaitSeconds(seconds);
  Destroy(object.Get());
}
}  // namespace

static void RunPhases();

Event<> Frame::OnInput;
Event<> Frame::OnMotion;
Event<> Frame::OnDraw;
Event<> Frame::OnEnd;

void Frame::Run(float seconds) { RunFrame(seconds, seconds); }

void RunFrame(float seconds, float played) {
  // Unscaled time also counts only what is played; the whole of `seconds` goes to Outside.
  now.RealDelta = std::max(played, 0.0f);
  now.Outside += std::max(seconds, 0.0f);
  RunPhases();
}
double OutsideTime() { return now.Outside; }

static void RunPhases() {
  now.GameDelta = now.RealDelta * now.Scale;
  now.Real += now.RealDelta;
  now.Game += now.GameDelta;
  ++now.Frames;
  // Must come before the input phase: a wait that begins there would otherwise count from the last
  // frame, and a long frame would end it too soon.
  SetRoutineTime(now.Game, now.Real);

  Fire("input", Frame::OnInput);
  RunFixedSteps();
  ComponentClock::Start();
  ComponentClock::Update();
  StepRoutines();
  Fire("motion", Frame::OnMotion);
  ComponentClock::LateUpdate();
  Fire("draw", Frame::OnDraw);
  StepRoutinesAtFrameEnd();
  Fire("frame end", Frame::OnEnd);
  FreeDestroyed();
}

void Frame::SetTargetRate(int32_t framesPerSecond) { now.TargetRate = std::clamp(framesPerSecond, 1, 240); }
int32_t Frame::TargetRate() { return now.TargetRate; }

double Clock::Time() { return now.Game; }
float Clock::Delta() { return now.GameDelta; }
double Clock::UnscaledTime() { return now.Real; }
float Clock::UnscaledDelta() { return now.RealDelta; }
int32_t Clock::FrameCount() { return now.Frames; }
// Counts from the first call, not from the program's start, so that each test begins with a full second.
double Clock::SinceStart() {
  static const auto start = std::chrono::steady_clock::now();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}
float Clock::Scale() { return now.Scale; }
void Clock::SetScale(float scale) { now.Scale = std::max(scale, 0.0f); }

void DestroyLater(Handle<Object> object, float seconds) {
  if (seconds <= 0) return Destroy(object.Get());
  StartRoutine(object.Get(), "DestroyLater", DestroyAfter(object, seconds));
}
