// Decides which commands the players give in each frame. All changes that people make enter the battle here; there
// is one source for each way to play: local, replay, relay, step by step.
#pragma once

#include "battle/command/frame_cmd.h"
#include "battle/input/battle_cmd_mgr.h"

namespace BattleCore {

class InputCmdDataSet;

class BattleInput {
 public:
  virtual ~BattleInput() = default;

  void Init(BattleContext& context) { m_context = &context; }
  void CreatePlayerCmdMgr(uint32_t playerID) {
    m_listCmdMgr.Add(std::make_unique<BattleCmdMgr>(Context(), playerID));
  }

  // One frame, in this order. Commands that come between the last two wait for the next frame.
  void BeginFrame(uint32_t frameId) { CollectInput(frameId); }
  void RunCmd();
  void EndFrame();

  // Queues a copy for the player of that number. An unknown number is reported.
  void AddCmdData(const BattleFrameCmd& cmdData, uint32_t playerID);
  // What ran in this frame.
  void CollectFrameInputSet(InputCmdDataSet& set, uint32_t frameId) const;

 protected:
  BattleContext& Context() const { return *m_context; }
  virtual void CollectInput(uint32_t frameId) = 0;
  virtual void OnEndFrame() {}

 private:
  struct LateCmd {
    Ref<BattleFrameCmd> cmd;
    uint32_t playerID;
  };

  BattleCmdMgr* FindCmdMgr(uint32_t playerID) const;

  BattleContext* m_context = nullptr;
  OrderedList<std::unique_ptr<BattleCmdMgr>> m_listCmdMgr;
  bool m_isRunning = false;
  std::vector<LateCmd> m_late;
};

}  // namespace BattleCore
