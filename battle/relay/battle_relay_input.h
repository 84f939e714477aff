// The commands of all players come from the relay server. Those of this client's player go to the server first,
// and run when they come back. Some get lost on the way. What the player has paid for or chosen is sent again, but
// not while it may only be late: it would count twice. So a while later a mark follows it, a command that does
// nothing. The relay keeps their order: what hasn't come back before its mark is lost.
#pragma once

#include <deque>

#include "battle/input/battle_runtime_input.h"

namespace BattleCore {

class BattleClient;
class RelayFrameDataSet;

class BattleRelayInput final : public BattleRuntimeInput {
 public:
  void BindSource(BattleClient& client, RelayFrameDataSet& source);
  // Called in each frame of the game: ends the connection when the battle is over.
  void LateUpdate();

 protected:
  void CollectInput(uint32_t frameId) override;
  void OnEndFrame() override;
  void AddInputCmd(const BattleFrameCmd& cmdData, uint64_t roleID) override;

 private:
  struct Told {
    Ref<BattleFrameCmd> cmd;
    const BattlePlayer* player;
    double patience;                  // seconds until the next mark follows
    uint64_t firstMark = UINT64_MAX;  // the number of the first one that did; until then higher than any
  };

  void ChangeSpeed(uint32_t speedUp);
  void SendMark(uint32_t frameId);
  void Hear(const BattleFrameCmd& cmd);
  void TellAgain(uint32_t mark);

  BattleClient* m_client = nullptr;
  RelayFrameDataSet* m_source = nullptr;
  uint32_t m_speedUp = 10;
  double m_lastTime = 0;
  std::deque<Told> m_told;  // what must not get lost, and hasn't come back yet; the oldest comes first
};

}  // namespace BattleCore
