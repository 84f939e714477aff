// A window that celebrates something new. What comes while it is open is celebrated when it closes. A hasty tap
// doesn't close it before the player has seen it for a second. A battle may stand still below.
//
//   struct PetActiveUI : Bound<PetActiveUI, PetActiveUIView, Celebration<PetActiveUI>> { ... };
//   PetActiveUI::Celebrate([petId](PetActiveUI& window) { window.Init(petId); });
#pragma once

#include <algorithm>
#include <deque>
#include <functional>

#include "core/time/game_time.h"
#include "core/time/game_timer.h"
#include "game/player/features.h"
#include "ui/window/ui_sys.h"

template <class T>
struct Celebration : UIWindow {
  using Fill = std::function<void(T& window)>;

  static void Celebrate(Fill fill) {
    if (UISys::Mgr().GetWindow<T>()) return Wait(std::move(fill));
    UISys::Mgr().ShowWindowAsync<T>([&](Handle<T> window) { fill(*window); });
  }
  void OnDestroy() override {
    s_isPutOff = UISys::Mgr().IsClosingAll();
    ShowNextIn(0);
  }
  void OnClickCloseBtn() {
    constexpr float kAtLeast = 1;
    if (GameTime::unscaledTime - std::max(m_shownAt, UISys::Mgr().UncoveredAt()) >= kAtLeast) Close();
  }

 protected:
  double m_shownAt = GameTime::unscaledTime;  // later where the news comes later

 private:
  static void Wait(Fill fill) {
    [[maybe_unused]] static const bool hearsLogout = [] {
      Features().OnRoleLogout.Add(Delegate<void()>::Plain<&Celebration::Forget>());
      return true;
    }();
    s_waiting.push_back(std::move(fill));
  }
  static void Forget() { s_waiting.clear(); }
  static void ShowNextIn(float seconds) {
    if (s_waiting.empty()) return;
    GameTimerMgr::Instance().CreateUnscaleOnceTimer("Celebration", seconds,
                                                    GameTimerAction::Fn(&s_waiting, [] { ShowNext(); }));
  }
  // When a battle has closed the last celebration, the next one waits until the battle is over.
  static void ShowNext() {
    constexpr float kLater = 1;
    if (s_waiting.empty()) return;
    if (s_isPutOff && Features().IsRunningBattle()) return ShowNextIn(kLater);
    Fill next = std::move(s_waiting.front());
    s_waiting.pop_front();
    Celebrate(std::move(next));
  }

  static inline std::deque<Fill> s_waiting;
  static inline bool s_isPutOff = false;
};
