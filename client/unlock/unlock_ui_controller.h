// Opens the windows that wait for the main screen, one after another: rewards, new functions, offers. Each kind is
// a step. The steps run in a fixed order, and only while the main screen is there.
#pragma once

#include <memory>
#include <vector>

#include "core/singleton/logic_sys.h"

class UnlockProgress {
 public:
  virtual ~UnlockProgress() = default;
  virtual void Init() {}          // called once, to add listeners
  virtual void OnRoleLogout() {}  // drops all data that belongs to the player
  // Called when it is the step's turn: it opens its window and ends when that closes, or it ends at once.
  virtual void StartProgress() { EndProgress(); }

 protected:
  void EndProgress();
  // Call it when a step has something new to show.
  static void RequestReCheck();
};

class UnlockUIController : public BaseLogicSys<UnlockUIController> {
 public:
  UnlockUIController();

  bool OnInit() override;
  void OnUpdate() override;
  void OnRoleLogout() override;

  void Check();
  void MoveNext(const UnlockProgress& progress);
  void MakeDrity() { m_drity = true; }
  static bool InMainUI();
  bool IsInProgress = false;

 private:
  size_t m_idx = 0;
  std::vector<std::unique_ptr<UnlockProgress>> m_unlockProgresses;
  bool m_bNeedReCheck = false;  // something new came during a pass
  bool m_drity = false;         // a step has something new
  bool m_isChcek = false;       // a check will run soon
};
