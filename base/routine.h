// Work that goes on over several frames, written as one function:
//
//   Routine Blink(Handle<Node> node) {
//     for (int i = 0; i < 4; ++i) {
//       node->SetActive(i % 2 == 1);
//       co_await WaitSeconds(0.2f);
//     }
//   }
//   StartRoutine(this, "Blink", Blink(node));
//
// Parameters are taken by value, lambdas that are routines capture nothing, and a co_await stands alone or behind
// an
// `=`. What must be cleaned up belongs into a local object: a routine may be stopped at any wait.
#pragma once

#include <coroutine>
#include <exception>
#include <string>
#include <string_view>

#include "base/delegate.h"

class Task;

struct RoutineWait {
  enum class Kind { Frame, FrameEnd, GameTime, RealTime, Condition };
  Kind Until = Kind::Frame;
  double Seconds = 0;
  Delegate<bool()> Condition;
};

inline RoutineWait NextFrame() { return {}; }
inline RoutineWait EndOfFrame() { return {RoutineWait::Kind::FrameEnd, 0, {}}; }
inline RoutineWait WaitSeconds(float seconds) { return {RoutineWait::Kind::GameTime, seconds, {}}; }
inline RoutineWait WaitRealSeconds(float seconds) { return {RoutineWait::Kind::RealTime, seconds, {}}; }
// The condition is asked once a frame. The wait also ends when the condition's owner is destroyed.
inline RoutineWait WaitUntil(Delegate<bool()> condition) {
  return {RoutineWait::Kind::Condition, 0, std::move(condition)};
}
// Waits for the end of another routine that was started by StartRoutine.
RoutineWait WaitFor(Handle<Task> task);

class Routine {
 public:
  struct promise_type;
  using Frame = std::coroutine_handle<promise_type>;

  explicit Routine(Frame frame) : m_frame(frame) {}
  Routine(Routine&& other) noexcept : m_frame(std::exchange(other.m_frame, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(m_frame, other.m_frame);
    return *this;
  }
  ~Routine() {
    if (m_frame) m_frame.destroy();
  }

  // `co_await` runs another routine as a part of this one, which goes on in the same step in which that ends.
  bool await_ready() const { return !m_frame; }
  Frame await_suspend(Frame parent);
  void await_resume() const;

 private:
  friend class Task;
  Frame m_frame;
};

struct Routine::promise_type {
  struct Ending {
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(Frame ended) noexcept;
    void await_resume() const noexcept {}
  };
  struct Pause {
    bool await_ready() const { return false; }
    void await_suspend(Frame) const {}
    void await_resume() const {}
  };

  Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
  std::suspend_always initial_suspend() const { return {}; }
  Ending final_suspend() const noexcept { return {}; }
  void return_void() const {}
  void unhandled_exception() { Error = std::current_exception(); }

  Pause await_transform(RoutineWait wait);
  Routine&& await_transform(Routine&& child) { return std::move(child); }

  Task* Running = nullptr;
  Frame Parent;
  std::exception_ptr Error;
};

// A started routine. The task is destroyed when the routine ends or is stopped, and when its owner is destroyed.
class Task : public Object {
 public:
  const std::string& Name() const { return m_name; }

 private:
  friend class Routine;
  friend struct Routine::promise_type;
  friend Handle<Task> StartRoutine(Object* owner, std::string_view name, Routine routine);
  friend void StopRoutine(Handle<Task> task);
  friend void StepRoutines();
  friend void StepRoutinesAtFrameEnd();
  friend void StopOwnerlessRoutines();

  Task(Object* owner, std::string_view name, Routine routine);
  void OnDestroyed() override;
  bool OwnerIsGone() const { return m_owned && !m_owner; }
  bool WaitIsOver() const;
  void Resume();

  std::string m_name;
  Handle<Object> m_owner;
  Routine m_routine;
  Routine::Frame m_innermost;
  RoutineWait m_wait;
  bool m_owned;
  bool m_running = false;
};

// The routine runs to its first wait inside this call. Without an owner it runs until it ends.
Handle<Task> StartRoutine(Object* owner, std::string_view name, Routine routine);
// Null and ended tasks are fine. A routine that stops itself ends at its next wait.
void StopRoutine(Handle<Task> task);

// The frame loop calls these: when a frame begins, after all updates, and at the end of the frame.
void SetRoutineTime(double gameTime, double realTime);
void StepRoutines();
void StepRoutinesAtFrameEnd();
// `FreeDestroyed` calls this first: what the routines of destroyed owners clean up may lie in their memory.
void StopOwnerlessRoutines();
