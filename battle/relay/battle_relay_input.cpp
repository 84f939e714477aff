#include "battle/relay/battle_relay_input.h"

#include <algorithm>
#include <utility>

#include "battle/board/battle_item_data.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/command/frame_cmds.h"
#include "battle/core/battle.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/player/random_build_ctrl.h"
#include "battle/relay/battle_client.h"
#include "battle/relay/relay_frame_data_set.h"

namespace BattleCore {

static constexpr double kPatience = 2;  // seconds; no datagram overtakes one that was sent so long before it

// Whether the command must not get lost, and what it is about is still there: the battle counts an advert even if
// the skills or the item that it was watched for are gone.
static bool IsDue(const BattlePlayer& player, const BattleFrameCmd& cmd) {
  const BattleFrameData& data = *cmd.Data;
  const auto isOffered = [&](uint32_t gid) { return player.m_randomBuildCtrl->GetSkillData(gid) != nullptr; };
  switch (cmd.Type) {
    case FrameCmdType::FRAME_CMD_RELIVE: return data.Relive->ReliveType != 0 && player.IsDied();
    case FrameCmdType::FRAME_CMD_SELECT_RANDOM_SKILL: return isOffered(data.SelectRandomSkill->EventGID);
    case FrameCmdType::FRAME_CMD_LEARN_ALL_RANDOM_SKILL: return isOffered(data.LearnAllRandomSkill->EventGID);
    case FrameCmdType::FRAME_CMD_RERAND_SKILL: return isOffered(data.ReRandSkill->EventGID);
    case FrameCmdType::FRAME_CMD_ITEM_AD_END: {
      const BattleItemData* item = player.m_mergeMgr->GetItemDataByUid(data.ItemAdEnd->ItemUID);
      return item && item->CurLockByAd;
    }
    case FrameCmdType::FRAME_CMD_AD_GET_GOLD:
    case FrameCmdType::FRAME_CMD_AD_RANDOM_ITEMS: return true;
    default: return false;
  }
}

void BattleRelayInput::BindSource(BattleClient& client, RelayFrameDataSet& source) {
  m_client = &client;
  m_source = &source;
  m_speedUp = static_cast<uint32_t>((client.SpeedUp * 10).AsInt());
}

void BattleRelayInput::CollectInput(uint32_t frameId) {
  const CSRelaySyncOneFrameData& frame = m_source->GetFrameData(frameId);
  if (frame.SpeedUp != m_speedUp) ChangeSpeed(frame.SpeedUp);
  SendMark(frameId);
  for (int32_t i = 0; i < frame.PlayerCount; ++i) {
    const Ref<CSRelayOnePlayerFrameCmd> player = frame.PlayerFrameData[i];
    for (int32_t n = 0; n < player->FrameCmdCount; ++n) {
      AddCmdData(*player->FrameCmdData[n], player->PlayerID);
      if (player->PlayerID == m_client->PlayerId()) Hear(*player->FrameCmdData[n]);
    }
  }
}

// Marks get lost, too, so others follow. They are numbered by frames: a battle that is joined again also plays
// those that were sent before, and they tell nothing of what is done now.
void BattleRelayInput::SendMark(uint32_t frameId) {
  constexpr double kLongestFrame = 0.1;  // a game that has stood still may have sent the command only now
  const double now = m_client->Now();
  const double passed = std::min(now - std::exchange(m_lastTime, now), kLongestFrame);
  const BattlePlayer* player = nullptr;
  for (Told& told : m_told) {
    told.patience -= passed;
    if (told.patience > 0) continue;
    told.patience = kPatience;
    told.firstMark = std::min<uint64_t>(told.firstMark, frameId);
    player = told.player;
  }
  if (player) SendGetBattlePropCmd(*player, frameId, 0, 0);
}

void BattleRelayInput::Hear(const BattleFrameCmd& cmd) {
  if (cmd.Type == FrameCmdType::FRAME_CMD_GET_BATTLE_PROP) return TellAgain(cmd.Data->GetBattleProp->ItemId);
  const auto isBack = [&cmd](const Told& told) { return CompareCmdData(*told.cmd, cmd); };
  const auto back = std::find_if(m_told.begin(), m_told.end(), isBack);
  if (back != m_told.end()) m_told.erase(back);
}

void BattleRelayInput::TellAgain(uint32_t mark) {
  while (!m_told.empty() && m_told.front().firstMark <= mark) {
    const Told lost = m_told.front();
    m_told.pop_front();
    if (IsDue(*lost.player, *lost.cmd)) AddInputCmd(*lost.cmd, lost.player->PlayerID);
  }
}

void BattleRelayInput::ChangeSpeed(uint32_t speedUp) {
  m_speedUp = speedUp;
  m_client->SpeedUp = FP(speedUp) / 10;
  Context().logic->SendVisualEvent(EntityVisualEvent::RELAY_SPEED_UP_CHANGE, speedUp, Queueing::Merge);
}

void BattleRelayInput::OnEndFrame() { m_source->EndFrame(m_source->ClientRunFrameId()); }

void BattleRelayInput::AddInputCmd(const BattleFrameCmd& cmdData, uint64_t roleID) {
  m_client->SendFrameCmdData(cmdData);
  const BattlePlayer* player = Context().playerMgr->GetPlayerByRoleID(roleID);
  if (!player || !IsDue(*player, cmdData)) return;
  Ref<BattleFrameCmd> copy;
  cmdData.CopyTo(copy);
  m_told.push_back({copy, player, kPatience});
}

void BattleRelayInput::LateUpdate() {
  if (Context().battle->HasProcessBattleFin())
    m_client->Close(CSRelayClientCloseReason::CS_RELAY_CLOSE_BATTLE_FIN);
}

}  // namespace BattleCore
