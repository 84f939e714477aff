// Tasks that run other tasks.
#pragma once

#include "battle/ai/ai_base_task.h"

namespace BattleCore {

// Runs all children in turn. A child that refuses to begin is left out.
class AISequeneceTask : public AIBaseTask {
 protected:
  void OnInit() override { m_isLoop = Param(0) != FP::Zero; }
  bool OnEnter() override;
  void OnUpdate() override;

 private:
  int32_t m_index = 0;
  bool m_isLoop = false;
};

// Runs one child, drawn by weight.
class AIRandomSelectTask : public AIBaseTask {
 protected:
  void OnInit() override;
  bool OnEnter() override;
  void OnUpdate() override;

 private:
  FP m_totalVal;
  OrderedList<FP> m_rateList;  // the weight of each child with those before it
  int32_t m_index = 0;
};

// The base of the next three tasks: one child runs, and when it is over another one is chosen.
class AIChoosingTask : public AIBaseTask {
 protected:
  void OnUpdate() override;
  virtual void Choose() = 0;
  bool Run(int32_t index);  // false when the child refuses

  AIBaseTask* m_runningTask = nullptr;
};

// Runs the first child that begins.
class AISequeneceSelectTask : public AIChoosingTask {
 protected:
  bool OnEnter() override;
  void Choose() override;
};

// Runs the next child that begins, and after the last one the first one again.
class AISequenceNextTask : public AIChoosingTask {
 protected:
  bool OnEnter() override;
  void OnExit() override { m_curIndex = -1; }
  void Choose() override;

 private:
  int32_t m_curIndex = -1;
};

// Runs the children in turn, until one refuses to begin.
class AISequenceSuccNextTask : public AIChoosingTask {
 protected:
  void OnInit() override { m_isLoop = Param(0) != FP::Zero; }
  bool OnEnter() override;
  void Choose() override;

 private:
  bool m_isLoop = false;
  int32_t m_index = -1;
};

}  // namespace BattleCore
