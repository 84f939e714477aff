// Shows what the main screen owes the player, one after another: rewards, newly opened functions, offers. Each
// kind is a step; its turn comes in a fixed order and only while the main screen is there.
#pragma once

#include <memory>
#include <vector>

#include "core/singleton/logic_sys.h"

class UnlockProgress {
 public:
  virtual ~UnlockProgress() = default;
  virtual void Init() {}          // once: listen to what it needs
  virtual void OnRoleLogout() {}  // forget what belongs to the player
  // Its turn: it shows its window and ends when that closes, or it ends at once.
  virtual void StartProgress() { EndProgress(); }

 protected:
  void EndProgress();
  // There is something new to show.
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
  bool m_bNeedReCheck = false;  // something came during a run
  bool m_drity = false;         // a step has something new
  bool m_isChcek = false;       // a check is on its way
};
