// Collects the commands of the players in each frame. Every change that people make comes into the battle through
// here. There is a class for each way to play: on this device, as a replay, over a relay server, step by step.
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

  // Called in each frame, in this order. Commands that come between the last two wait for the next frame.
  void BeginFrame(uint32_t frameId) { CollectInput(frameId); }
  void RunCmd();
  void EndFrame();

  // Adds a copy to the commands of the player with this number. An unknown number is reported.
  void AddCmdData(const BattleFrameCmd& cmdData, uint32_t playerID);
  // Adds all commands that have run in this frame to `set`.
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
