// The commands for a battle on this device. What the player does waits for the next frame. A finger that steers
// gives a command in each frame.
#pragma once

#include "battle/command/frame_cmds.h"
#include "battle/input/battle_input.h"

namespace BattleCore {

class BattlePlayer;

class BattleRuntimeInput : public BattleInput {
 public:
  void SetInputMoveCmd(const BattlePlayer& player, bool touch, uint16_t degree100);

  void SendGmCmd(const BattlePlayer& player, const std::string& gmCmd);
  void SendRelivePlayerCmd(const BattlePlayer& player, uint8_t cmdReliveType);
  void SendReRandSkillCmd(const BattlePlayer& player, uint8_t cmdReRandType, uint32_t gid);
  void SendSelectRandomSkillCmd(const BattlePlayer& player, uint32_t gid, int32_t index);
  void SendSelectAllRandomSkillCmd(const BattlePlayer& player, uint32_t gid);
  // There are no rules for props yet: these commands are recorded, but change nothing.
  void SendUseBattlePropCmd(const BattlePlayer& player, uint32_t gpSkillId, uint8_t propId, uint32_t itemId);
  void SendAddBattlePropCmd(const BattlePlayer& player, uint32_t itemId, uint8_t itemType, uint32_t itemCnt,
                            uint8_t propId, uint8_t isFromAd);
  void SendGetBattlePropCmd(const BattlePlayer& player, uint32_t itemId, uint8_t itemType, uint32_t itemCnt);
  void SendSkillCmd(const BattlePlayer& player, uint32_t skillId);
  void SendDragStageCmd(const BattlePlayer& player, uint8_t stage);
  void SendMoveItemPlantCmd(const BattlePlayer& player, uint32_t itemUid, uint32_t plantActorID,
                            int32_t targetGridIdx);
  void SendRemovePlantItemCmd(const BattlePlayer& player, uint32_t itemUid, uint32_t plantActorID,
                              int32_t targetGridIdx);
  void SendMergeItemPlantCmd(const BattlePlayer& player, uint32_t uid, uint32_t targetUid, uint32_t mergeType);
  void SendUnlockGridCmd(const BattlePlayer& player, uint32_t itemUid, int32_t targetGridIdx);
  // More than six cells are refused, with a report.
  void SendUnlockClipGridCmd(const BattlePlayer& player, uint32_t itemUid, const List<int8_t>& unlockList);
  void SendItemAdEndCmd(const BattlePlayer& player, uint32_t itemUid);
  void SendRotateGridCmd(const BattlePlayer& player, uint32_t itemUid);
  void SendThreeStarSelectSkill(const BattlePlayer& player, uint32_t gid, const List<int8_t>& idxList);
  // Commands that consist only of their type.
  void SendStartSpawnCmd(const BattlePlayer& player) { Send(player, FrameCmdType::FRAME_CMD_START_SPAWN); }
  void SendGenNextItemsCmd(const BattlePlayer& player) { Send(player, FrameCmdType::FRAME_CMD_GEN_NEXT_ITEMS); }
  void SendADGetGoldCmd(const BattlePlayer& player) { Send(player, FrameCmdType::FRAME_CMD_AD_GET_GOLD); }
  void SendADRandomItemsCmd(const BattlePlayer& player) { Send(player, FrameCmdType::FRAME_CMD_AD_RANDOM_ITEMS); }
  void SendPrepareTimeChangeGoldCmd(const BattlePlayer& player) {
    Send(player, FrameCmdType::FRAME_CMD_PREPARE_TIME_CHANGE_GOLD);
  }
  void SendGoldNotEnoughChgTimeCmd(const BattlePlayer& player) {
    Send(player, FrameCmdType::FRAME_CMD_GOLD_NOT_ENOUGH_CHG_TIME);
  }
  void SendWishItemCmd(const BattlePlayer& player) { Send(player, FrameCmdType::FRAME_CMD_WISH_ITEM); }

 protected:
  void CollectInput(uint32_t frameId) override;
  // In relay battles the command is sent to the server instead.
  virtual void AddInputCmd(const BattleFrameCmd& cmdData, uint64_t roleID);

 private:
  void Send(const BattlePlayer& player, FrameCmdType type);
  template <class Fill>
  void Send(const BattlePlayer& player, FrameCmdType type, Fill&& fill);

  Ref<BattleFrameCmd> m_moveCmd = BuildFrameCmdData(FrameCmdType::FRAME_CMD_MOVE);
  uint64_t m_movePlayerId = 0;
  bool m_currTouch = false;
  uint16_t m_currDirDegree100 = 0;
};

}  // namespace BattleCore
