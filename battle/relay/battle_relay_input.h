// The commands of all players come from the relay server. Those of this client's player go to the server first,
// and run when they come back.
#pragma once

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
  void ChangeSpeed(uint32_t speedUp);

  BattleClient* m_client = nullptr;
  RelayFrameDataSet* m_source = nullptr;
  uint32_t m_speedUp = 10;
};

}  // namespace BattleCore
