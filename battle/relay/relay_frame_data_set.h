// The frames that the relay server has sent, as frames of this client. The server has fewer in a second, so each
// of its frames becomes several, and the first of them has the commands.
#pragma once

#include <deque>
#include <vector>

#include "base/ref.h"
#include "battle/relay/relay_pkg.h"

namespace BattleCore {

class RelayFrameDataSet {
 public:
  // Both rates are frames in a second: of the battle, and of the server. They come with the login's answer, as do
  // the players.
  void Init(int32_t clientFps, int32_t svrFps, const CSRelayRoomAllPlayerInfo& players = {});

  // Takes one frame of the server. Frames that came before are ignored, early ones wait for those between.
  void ProcessFrameData(const CSRelaySyncOneFrameData& frameData);

  bool CanRunNextFrame(uint32_t frameId) const { return m_currFrameId >= frameId; }
  // GetFrameData() gives the frame to play now, and EndFrame() removes it when it has been played.
  const CSRelaySyncOneFrameData& GetFrameData(uint32_t frameId);
  void EndFrame(uint32_t frameId);

  int32_t SvrFps() const { return m_svrFps; }
  int32_t ClientFrameBuffCount() const { return m_clientFrameBuffCount; }  // own frames for one of the server
  int32_t FrameCountInQueue() const { return static_cast<int32_t>(m_listToRunFrame.size()); }
  uint32_t ClientRunFrameId() const { return m_currClientRunFrameId; }
  // The last frame of the server that has come without a gap; 0 for none.
  uint32_t RecvedRunSvrFrameId() const;
  uint32_t SvrFrameId = 0;                     // the last frame of the server
  uint64_t GetRoleId(uint8_t playerId) const;  // by the player's number in the room; 0 for none

 private:
  using Frame = Ref<CSRelaySyncOneFrameData>;

  void Offer(const Frame& frame);

  Ref<CSRelayRoomAllPlayerInfo> m_players;
  int32_t m_svrFps = 0;
  int32_t m_clientFrameBuffCount = 0;
  uint32_t m_currFrameId = 0;  // the last frame in the queue
  uint32_t m_currClientRunFrameId = 0;
  std::vector<Frame> m_waitToSort;  // early frames, in the order in which they came
  std::deque<Frame> m_listToRunFrame;
};

}  // namespace BattleCore
