// Asks the player whether to load again what couldn't be loaded, one question after another.
#pragma once

#include <deque>
#include <string>

#include "base/delegate.h"
#include "core/singleton/singleton.h"

class UIPreloadFailConfirmMgr : public Singleton<UIPreloadFailConfirmMgr> {
 public:
  // The answer: true to try again, false to give up.
  void OnLoadFailed(const std::string& path, Delegate<void(bool)> confirmRetry);

 private:
  struct Failure {
    std::string Path;
    Delegate<void(bool)> ConfirmRetry;
  };
  void ShowRetryConfirmUI();
  void Answer(int32_t question, bool retry);

  std::deque<Failure> m_failOpersWaitingQueue;  // the first is the one that the player is asked about
  int32_t m_lastQuestion = 0;
  bool m_isAsking = false;
};
