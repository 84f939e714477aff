#include "battle/relay/relay_frame_data_set.h"

#include <algorithm>

#include "core/log/b_logger.h"

namespace BattleCore {

void RelayFrameDataSet::Init(int32_t clientFps, int32_t svrFps, const CSRelayRoomAllPlayerInfo& players) {
  players.CopyTo(m_players);
  m_svrFps = svrFps;
  m_clientFrameBuffCount = svrFps == 0 ? 0 : clientFps / svrFps;
  if (m_clientFrameBuffCount <= 0)
    BLogger::EditorFatal("ClientFrameBuffCount failed :{0}", m_clientFrameBuffCount);
}

uint64_t RelayFrameDataSet::GetRoleId(uint8_t playerId) const {
  for (int32_t i = 0; m_players && i < m_players->PlayerCount; ++i) {
    if (m_players->PlayerInfo[i]->PlayId == playerId) return m_players->PlayerInfo[i]->RoleID;
  }
  BLogger::Warning("GetRoleId failed, PlayerId: {0}", playerId);
  return 0;
}

uint32_t RelayFrameDataSet::RecvedRunSvrFrameId() const {
  if (m_currFrameId == 0) return 0;
  return m_clientFrameBuffCount <= 0 ? 1 : (m_currFrameId - 1) / static_cast<uint32_t>(m_clientFrameBuffCount) + 1;
}

void RelayFrameDataSet::ProcessFrameData(const CSRelaySyncOneFrameData& frameData) {
  if (frameData.FrameID == 0) return;
  const auto count = static_cast<uint32_t>(std::max(m_clientFrameBuffCount, 0));
  const uint32_t first = count * (frameData.FrameID - 1) + 1;
  if (m_currFrameId >= first) return;
  Frame frame;
  frameData.CopyTo(frame);
  frame->FrameID = first;
  Offer(frame);
  for (uint32_t i = 1; i < count; ++i) {
    auto later = MakeRef<CSRelaySyncOneFrameData>();
    later->FrameID = first + i;
    later->SpeedUp = frameData.SpeedUp;
    Offer(later);
  }
}

void RelayFrameDataSet::Offer(const Frame& frame) {
  if (frame->FrameID == m_currFrameId + 1) {
    m_listToRunFrame.push_back(frame);
    ++m_currFrameId;
  } else if (std::none_of(m_waitToSort.begin(), m_waitToSort.end(),
                          [&](const Frame& other) { return other->FrameID == frame->FrameID; })) {
    m_waitToSort.push_back(frame);
  }
}

const CSRelaySyncOneFrameData& RelayFrameDataSet::GetFrameData(uint32_t frameId) {
  if (m_listToRunFrame.empty()) throw GameError("no frame of the relay server is left");
  m_currClientRunFrameId = frameId;
  return *m_listToRunFrame.front();
}

// The list is walked only once: a frame that becomes the next one after its place was passed waits for the next
// call.
void RelayFrameDataSet::EndFrame(uint32_t frameId) {
  m_currClientRunFrameId = frameId;
  if (!m_listToRunFrame.empty()) m_listToRunFrame.pop_front();
  std::erase_if(m_waitToSort, [this](const Frame& frame) {
    if (frame->FrameID != m_currFrameId + 1) return false;
    m_listToRunFrame.push_back(frame);
    ++m_currFrameId;
    return true;
  });
}

}  // namespace BattleCore
