#include "base/routine.h"

#include <vector>

#include "base/console.h"

namespace {
double gameNow = 0;
double realNow = 0;

std::vector<Handle<Task>>& Tasks() {
  static auto* list = new std::vector<Handle<Task>>;
  return *list;
}

// Routines that start during the pass have just run to their first wait: they are stepped in the next pass.
template <class F>
void EachTask(F step) {
  std::vector<Handle<Task>>& tasks = Tasks();
  size_t count = tasks.size();
  for (size_t i = 0; i < count; ++i) {
    if (Task* task = tasks[i].Get()) step(*task);
  }
  std::erase_if(tasks, [](Handle<Task> task) { return !task; });
}
}  // namespace

RoutineWait WaitFor(Handle<Task> task) {
  if (!task) return NextFrame();
  return WaitUntil(Delegate<bool()>::Fn(task.Get(), [] { return false; }));
}

Routine::Frame Routine::await_suspend(Frame parent) {
  promise_type& child = m_frame.promise();
  child.Running = parent.promise().Running;
  child.Parent = parent;
  child.Running->m_innermost = m_frame;
  return m_frame;
}

void Routine::await_resume() const {
  if (m_frame && m_frame.promise().Error) std::rethrow_exception(m_frame.promise().Error);
}

std::coroutine_handle<> Routine::promise_type::Ending::await_suspend(Frame ended) noexcept {
  promise_type& promise = ended.promise();
  if (!promise.Parent) return std::noop_coroutine();
  promise.Running->m_innermost = promise.Parent;
  return promise.Parent;
}

Routine::promise_type::Pause Routine::promise_type::await_transform(RoutineWait wait) {
  if (wait.Until == RoutineWait::Kind::GameTime) wait.Seconds += gameNow;
  if (wait.Until == RoutineWait::Kind::RealTime) wait.Seconds += realNow;
  Running->m_wait = std::move(wait);
  return {};
}

Task::Task(Object* owner, std::string_view name, Routine routine)
    : m_name(name), m_owner(owner), m_routine(std::move(routine)), m_innermost(m_routine.m_frame), m_owned(owner) {
  m_innermost.promise().Running = this;
}

void Task::OnDestroyed() {
  // A routine can't free its own frame while it runs: then Resume frees it afterwards.
  if (!m_running) Routine gone = std::move(m_routine);
}

bool Task::WaitIsOver() const {
  switch (m_wait.Until) {
    case RoutineWait::Kind::Frame: return true;
    case RoutineWait::Kind::FrameEnd: return false;
    case RoutineWait::Kind::GameTime: return gameNow >= m_wait.Seconds;
    case RoutineWait::Kind::RealTime: return realNow >= m_wait.Seconds;
    case RoutineWait::Kind::Condition: return !m_wait.Condition || m_wait.Condition();
  }
  return true;
}

void Task::Resume() {
  Handle<Task> self = this;
  m_running = true;
  m_innermost.resume();
  m_running = false;
  std::exception_ptr error = m_routine.m_frame.promise().Error;
  bool ended = m_routine.m_frame.done();
  if (!self) {
    Routine gone = std::move(m_routine);
  } else if (ended) {
    Destroy(this);
  }
  if (error) Guarded(m_name, [&] { std::rethrow_exception(error); });
}

Handle<Task> StartRoutine(Object* owner, std::string_view name, Routine routine) {
  Handle<Task> task = new Task(owner, name, std::move(routine));
  Tasks().push_back(task);
  task->Resume();
  return task;
}

void StopRoutine(Handle<Task> task) { Destroy(task.Get()); }

void SetRoutineTime(double gameTime, double realTime) {
  gameNow = gameTime;
  realNow = realTime;
}

void StepRoutines() {
  EachTask([](Task& task) {
    if (task.OwnerIsGone()) {
      Destroy(&task);
    } else if (!task.m_running && task.WaitIsOver()) {
      task.Resume();
    }
  });
}

void StepRoutinesAtFrameEnd() {
  EachTask([](Task& task) {
    if (task.OwnerIsGone()) {
      Destroy(&task);
    } else if (!task.m_running && task.m_wait.Until == RoutineWait::Kind::FrameEnd) {
      task.Resume();
    }
  });
}

void StopOwnerlessRoutines() {
  // What they clean up may begin further ones, which come last in the list.
  for (size_t i = 0; i < Tasks().size(); ++i) {
    Task* task = Tasks()[i].Get();
    if (task && task->OwnerIsGone()) Destroy(task);
  }
}
