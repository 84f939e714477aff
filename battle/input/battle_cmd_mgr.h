// The commands of a player that wait for the next frame.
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
  // Keeps a copy. An unknown command is reported and dropped. One that the recording has no room for is dropped,
  // too: the server accepts no result without it, so one player could take the victory from the other.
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
  int32_t m_count = 0;  // of all commands in this battle
};

// The function for a type of command. Whether the command is allowed is checked there: a refusal is reported, and
// the battle goes on, also in a replay.
struct CmdRunner {
  FrameCmdType type;
  bool (*run)(BattlePlayer& player, const BattleFrameData& data);
  void (*clear)(BattlePlayer& player);  // called at the end of the frame; may be null
};
// Null when the type has none.
const CmdRunner* FindCmdRunner(FrameCmdType type);

}  // namespace BattleCore
