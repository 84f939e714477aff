// The commands of one player that wait for the coming frame.
#pragma once

#include "battle/command/frame_cmd.h"
#include "battle/frame/battle_context.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class BattlePlayer;

class BattleCmdMgr {
 public:
  BattleCmdMgr(BattleContext& context, uint32_t playerID) : m_context(context), m_playerID(playerID) {}

  uint32_t PlayerID() const { return m_playerID; }
  // Keeps a copy. A command that nobody can run is reported and dropped.
  void AddCmdData(const BattleFrameCmd& cmdData);
  void RunFrameCmd();
  void EndFrame();
  const OrderedList<Ref<BattleFrameCmd>>& Commands() const { return m_listCmd; }

 private:
  BattlePlayer* Player() const;

  BattleContext& m_context;
  uint32_t m_playerID;
  OrderedList<Ref<BattleFrameCmd>> m_listCmd;
  OrderedList<Ref<BattleFrameCmd>> m_free;
};

// What a command does. Whether it is allowed is decided by who carries it out: a refusal is reported, and the
// battle goes on, in a replay as well.
struct CmdRunner {
  FrameCmdType type;
  bool (*run)(BattlePlayer& player, const BattleFrameData& data);
  void (*clear)(BattlePlayer& player);  // at the end of the frame; may be none
};
// Null for a type without one.
const CmdRunner* FindCmdRunner(FrameCmdType type);

}  // namespace BattleCore
