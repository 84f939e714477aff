// Reels of a slot machine: each shows a few widgets that scroll past its middle, as if they were a long strip.
//
//   m_machine.emplace(std::vector{reel});                     reel: a SlotLineCreateParam<WishItem>
//   m_machine->StartFixTimeSpeedTask({task}, onAllStopped);   first a speed by time, then whole turns
//
// The widgets belong to the window; the machine is a member of it.
#pragma once

#include <cmath>
#include <deque>
#include <functional>
#include <memory>
#include <random>

#include "core/log/vq_logger.h"
#include "core/routine/coroutine_mgr.h"
#include "core/time/game_time.h"
#include "ui/window/ui_window_widget.h"

enum class SlotLineDirection : int32_t { Up, Down };

template <class T>
struct SlotItem {
  Handle<T> Item;
  int32_t SlotIndex = 0;  // which slot of the strip it shows
};

template <class T>
struct SlotLineCreateParam {
  UIWindowBase* Owner = nullptr;
  Handle<Node> CenterTrans;  // its middle is the middle of the reel
  Handle<Node> Prefab;
  float SlotItemHeight = 0;
  int32_t ShowCount = 0;                                   // widgets
  int32_t OneTurnSlotCount = 0;                            // slots of the strip
  std::function<void(const SlotItem<T>&)> OnSlotItemShow;  // fills a widget that shows another slot now
  std::function<float()> GetDeltaTime;                     // seconds; game time unless said
  SlotLineDirection Direction = SlotLineDirection::Up;
};

struct SlotLineRunTaskParam {
  float FirstStageTime = 0;
  std::function<float(float)> FirstStageSpeedFunc;  // distance a second, by the seconds since the start
  int32_t TargetSlotIndex = 0;                      // not used by the reel: OnCompleted reads it
  float FinalStageTime = 0;
  std::function<void(int32_t, const SlotLineRunTaskParam&)> OnCompleted;  // the number of the reel
};

template <class T>
class SlotLine {
 public:
  SlotLine(SlotLineCreateParam<T> createParam, int32_t lineIndex, std::function<void()> onStopped);
  SlotLine(const SlotLine&) = delete;
  ~SlotLine() { StopTask(); }

  const SlotItem<T>& GetCenterItem() const { return m_cells.at(std::min<size_t>(m_mid, m_cells.size() - 1)); }
  const std::deque<SlotItem<T>>& Cells() const { return m_cells; }  // from the end where new ones come in

  void Reset() { Reset(m_mid); }
  void Reset(int32_t centerIndex);  // an unknown slot changes nothing
  void RandomPos();
  void ForceNearAlignPos();
  void RunByDis(float distance);
  float RunBySpeed(float speed);

  void StartFixTimeSpeedTask(SlotLineRunTaskParam param);
  void StopTask();
  bool IsTaskRunning() const { return static_cast<bool>(m_taskCor); }

 private:
  void ShowNext(SlotItem<T>& cell);
  void TakeLastToFront();
  float Sign() const { return m_param.Direction == SlotLineDirection::Up ? 1.0f : -1.0f; }
  void PlaceCells(float offset);
  Routine RunTask(SlotLineRunTaskParam param);

  SlotLineCreateParam<T> m_param;
  int32_t m_lineIndex;
  std::function<void()> m_onStopped;
  std::deque<SlotItem<T>> m_cells;
  float m_curPos = 0;  // how far the strip is beyond a slot
  int32_t m_nextIndex = 0;
  int32_t m_mid;
  GameCoroutine m_taskCor;
};

template <class T>
class SlotMachine {
 public:
  explicit SlotMachine(const std::vector<SlotLineCreateParam<T>>& createParams) {
    for (const SlotLineCreateParam<T>& param : createParams) {
      auto index = static_cast<int32_t>(m_slotLines.size());
      m_slotLines.push_back(std::make_unique<SlotLine<T>>(param, index, [this] { NotifyTaskCompleted(); }));
    }
  }

  // `onCompleted` runs once, when all reels that have a task have stopped.
  void StartFixTimeSpeedTask(const std::vector<SlotLineRunTaskParam>& taskParams,
                             std::function<void()> onCompleted) {
    m_onTaskCompleted = std::move(onCompleted);
    m_running = std::min(m_slotLines.size(), taskParams.size());
    for (size_t i = 0, count = m_running; i < count; ++i) m_slotLines[i]->StartFixTimeSpeedTask(taskParams[i]);
  }
  void StopTask() {
    m_onTaskCompleted = nullptr;
    for (auto& line : m_slotLines) line->StopTask();
  }
  bool IsTaskRunning() const {
    return std::any_of(m_slotLines.begin(), m_slotLines.end(), [](auto& line) { return line->IsTaskRunning(); });
  }
  void ForceNearAlignPos() {
    for (auto& line : m_slotLines) line->ForceNearAlignPos();
  }
  void RandomPos() {
    for (auto& line : m_slotLines) line->RandomPos();
  }
  const std::vector<std::unique_ptr<SlotLine<T>>>& GetSlotLines() const { return m_slotLines; }

 private:
  void NotifyTaskCompleted() {
    if (m_running > 0 && --m_running == 0 && m_onTaskCompleted) std::exchange(m_onTaskCompleted, nullptr)();
  }

  std::vector<std::unique_ptr<SlotLine<T>>> m_slotLines;
  std::function<void()> m_onTaskCompleted;
  size_t m_running = 0;
};

template <class T>
SlotLine<T>::SlotLine(SlotLineCreateParam<T> createParam, int32_t lineIndex, std::function<void()> onStopped)
    : m_param(std::move(createParam)),
      m_lineIndex(lineIndex),
      m_onStopped(std::move(onStopped)),
      m_mid(m_param.ShowCount / 2) {
  if (!m_param.GetDeltaTime) m_param.GetDeltaTime = [] { return GameTime::deltaTime; };
  for (int32_t i = 0; i < m_param.ShowCount; ++i) {
    m_cells.push_back({m_param.Owner->template CreateWidgetByPrefab<T>(m_param.Prefab, m_param.CenterTrans), 0});
  }
  Reset();
}

template <class T>
void SlotLine<T>::ShowNext(SlotItem<T>& cell) {
  cell.SlotIndex = m_nextIndex;
  if (m_param.OnSlotItemShow) m_param.OnSlotItemShow(cell);
  m_nextIndex = m_nextIndex > 0 ? m_nextIndex - 1 : m_param.OneTurnSlotCount - 1;
}

template <class T>
void SlotLine<T>::PlaceCells(float offset) {
  for (size_t i = 0; i < m_cells.size(); ++i) {
    float place = m_param.SlotItemHeight * static_cast<float>(static_cast<int32_t>(i) - m_mid) + offset;
    m_cells[i].Item->m_go->GetRect()->Anchored = {0, place * Sign()};
  }
}

template <class T>
void SlotLine<T>::Reset(int32_t centerIndex) {
  if (centerIndex < 0 || centerIndex >= m_param.OneTurnSlotCount) return;
  m_nextIndex = (centerIndex + m_mid) % m_param.OneTurnSlotCount;
  for (size_t i = m_cells.size(); i-- > 0;) ShowNext(m_cells[i]);
  PlaceCells(0);
}

template <class T>
void SlotLine<T>::RandomPos() {
  static std::minstd_rand s_random(std::random_device{}());
  if (m_param.OneTurnSlotCount > 1) Reset(static_cast<int32_t>(s_random() % (m_param.OneTurnSlotCount - 1)));
}

template <class T>
void SlotLine<T>::TakeLastToFront() {
  m_cells.push_front(m_cells.back());
  m_cells.pop_back();
  ShowNext(m_cells.front());
}

template <class T>
void SlotLine<T>::RunByDis(float distance) {
  if (m_param.SlotItemHeight <= 0 || m_cells.empty()) return;
  m_curPos += distance;
  for (auto steps = static_cast<int32_t>(m_curPos / m_param.SlotItemHeight); steps > 0; --steps) TakeLastToFront();
  m_curPos = std::fmod(m_curPos, m_param.SlotItemHeight);
  PlaceCells(m_curPos);
}

template <class T>
float SlotLine<T>::RunBySpeed(float speed) {
  float distance = m_param.GetDeltaTime() * speed;
  RunByDis(distance);
  return distance;
}

template <class T>
void SlotLine<T>::ForceNearAlignPos() {
  if (m_cells.empty()) return;
  float last = m_cells.back().Item->m_go->GetRect()->Anchored.y * Sign();
  if (last > m_param.SlotItemHeight * (static_cast<float>(m_mid) + 0.51f)) TakeLastToFront();
  PlaceCells(0);
}

template <class T>
void SlotLine<T>::StartFixTimeSpeedTask(SlotLineRunTaskParam param) {
  StopTask();
  m_taskCor = CoroutineMgr::Instance().StartGlobalCoroutine("SlotLine", RunTask(std::move(param)));
}

template <class T>
void SlotLine<T>::StopTask() {
  CoroutineMgr::Instance().StopCoroutine(m_taskCor);
  m_taskCor = nullptr;
}

template <class T>
Routine SlotLine<T>::RunTask(SlotLineRunTaskParam param) {
  float turn = m_param.SlotItemHeight * static_cast<float>(m_param.OneTurnSlotCount);
  if (turn <= 0) {
    VqLogger::EditorFatal("CortTask oneTurnLen == 0");
    co_return;
  }
  if (!param.FirstStageSpeedFunc) {
    VqLogger::EditorFatal("CortTask speed == 0");
    co_return;
  }
  float time = 0;
  while (time < param.FirstStageTime) {
    RunBySpeed(param.FirstStageSpeedFunc(time));
    time += m_param.GetDeltaTime();
    co_await NextFrame();
  }
  time += m_param.GetDeltaTime() - param.FirstStageTime;
  float speed = param.FirstStageSpeedFunc(param.FirstStageTime);
  if (speed == 0) {
    VqLogger::EditorFatal("CortTask speed == 0");
    co_return;
  }
  // Whole turns of the reel, so that the slot in the middle is the same at the end.
  float total = std::max(std::trunc(speed * param.FinalStageTime / turn), 0.0f) * turn - m_curPos;
  float done = 0;
  while (time < param.FinalStageTime) {
    float target = time / param.FinalStageTime * total;
    RunByDis(target - done);
    done = target;
    time += m_param.GetDeltaTime();
    co_await NextFrame();
  }
  RunByDis(total - done);
  ForceNearAlignPos();  // puts the cells exactly in place, as adding up distances leaves rounding errors
  m_curPos = 0;
  if (param.OnCompleted) param.OnCompleted(m_lineIndex, param);
  m_onStopped();
}
