#include "battle/input/battle_runtime_input.h"

#include "base/format.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {

void BattleRuntimeInput::SetInputMoveCmd(const BattlePlayer& player, bool touch, uint16_t degree100) {
  if (!m_currTouch && !touch) return;
  m_currTouch = touch;
  m_currDirDegree100 = degree100;
  m_movePlayerId = player.PlayerID;
}

void BattleRuntimeInput::CollectInput(uint32_t) {
  if (!m_currTouch) return;
  m_moveCmd->Data->Move->MoveDegree = m_currDirDegree100;
  AddInputCmd(*m_moveCmd, m_movePlayerId);
}

void BattleRuntimeInput::AddInputCmd(const BattleFrameCmd& cmdData, uint64_t roleID) {
  AddCmdData(cmdData, Context().playerMgr->GetPlayerID(roleID));
}

template <class Fill>
void BattleRuntimeInput::Send(const BattlePlayer& player, FrameCmdType type, Fill&& fill) {
  const Ref<BattleFrameCmd> cmd = BuildFrameCmdData(type);
  fill(*cmd->Data);
  AddInputCmd(*cmd, player.PlayerID);
}

void BattleRuntimeInput::Send(const BattlePlayer& player, FrameCmdType type) {
  Send(player, type, [](BattleFrameData&) {});
}

void BattleRuntimeInput::SendGmCmd(const BattlePlayer& player, const std::string& gmCmd) {
  Send(player, FrameCmdType::FRAME_CMD_GM, [&](auto& data) { data.Gm->GmString = gmCmd; });
}
void BattleRuntimeInput::SendRelivePlayerCmd(const BattlePlayer& player, uint8_t cmdReliveType) {
  Send(player, FrameCmdType::FRAME_CMD_RELIVE, [&](auto& data) { data.Relive->ReliveType = cmdReliveType; });
}
void BattleRuntimeInput::SendReRandSkillCmd(const BattlePlayer& player, uint8_t cmdReRandType, uint32_t gid) {
  Send(player, FrameCmdType::FRAME_CMD_RERAND_SKILL, [&](auto& data) {
    data.ReRandSkill->ReRandomType = cmdReRandType;
    data.ReRandSkill->EventGID = gid;
  });
}
void BattleRuntimeInput::SendSelectRandomSkillCmd(const BattlePlayer& player, uint32_t gid, int32_t index) {
  Send(player, FrameCmdType::FRAME_CMD_SELECT_RANDOM_SKILL, [&](auto& data) {
    data.SelectRandomSkill->EventGID = gid;
    data.SelectRandomSkill->index = index;
  });
}
void BattleRuntimeInput::SendSelectAllRandomSkillCmd(const BattlePlayer& player, uint32_t gid) {
  Send(player, FrameCmdType::FRAME_CMD_LEARN_ALL_RANDOM_SKILL,
       [&](auto& data) { data.LearnAllRandomSkill->EventGID = gid; });
}
void BattleRuntimeInput::SendUseBattlePropCmd(const BattlePlayer& player, uint32_t gpSkillId, uint8_t propId,
                                              uint32_t itemId) {
  Send(player, FrameCmdType::FRAME_CMD_USE_BATTLE_PROP, [&](auto& data) {
    data.UseBattleProp->GpSkillID = gpSkillId;
    data.UseBattleProp->PropID = propId;
    data.UseBattleProp->ItemId = itemId;
  });
}
void BattleRuntimeInput::SendAddBattlePropCmd(const BattlePlayer& player, uint32_t itemId, uint8_t itemType,
                                              uint32_t itemCnt, uint8_t propId, uint8_t isFromAd) {
  Send(player, FrameCmdType::FRAME_CMD_ADD_BATTLE_PROP, [&](auto& data) {
    data.AddBattleProp->ItemId = itemId;
    data.AddBattleProp->ItemType = itemType;
    data.AddBattleProp->ItemCnt = itemCnt;
    data.AddBattleProp->PropID = propId;
    data.AddBattleProp->IsFromAd = isFromAd;
  });
}
void BattleRuntimeInput::SendGetBattlePropCmd(const BattlePlayer& player, uint32_t itemId, uint8_t itemType,
                                              uint32_t itemCnt) {
  Send(player, FrameCmdType::FRAME_CMD_GET_BATTLE_PROP, [&](auto& data) {
    data.GetBattleProp->ItemId = itemId;
    data.GetBattleProp->ItemType = itemType;
    data.GetBattleProp->ItemCnt = itemCnt;
  });
}
void BattleRuntimeInput::SendSkillCmd(const BattlePlayer& player, uint32_t skillId) {
  Send(player, FrameCmdType::FRAME_CMD_SKILL, [&](auto& data) { data.UseXianFaSkill->SkillID = skillId; });
}
void BattleRuntimeInput::SendDragStageCmd(const BattlePlayer& player, uint8_t stage) {
  Send(player, FrameCmdType::FRAME_CMD_DRAG_STAGE, [&](auto& data) { data.DragStage->Stage = stage; });
}
void BattleRuntimeInput::SendMoveItemPlantCmd(const BattlePlayer& player, uint32_t itemUid, uint32_t plantActorID,
                                              int32_t targetGridIdx) {
  Send(player, FrameCmdType::FRAME_CMD_MOVE_ITEM_PLANT, [&](auto& data) {
    data.MoveItemPlant->ItemUID = itemUid;
    data.MoveItemPlant->PlantActorID = plantActorID;
    data.MoveItemPlant->TargetGridIdx = targetGridIdx;
  });
}
void BattleRuntimeInput::SendRemovePlantItemCmd(const BattlePlayer& player, uint32_t itemUid,
                                                uint32_t plantActorID, int32_t targetGridIdx) {
  Send(player, FrameCmdType::FRAME_CMD_REMOVE_ITEM_PLANT, [&](auto& data) {
    data.RemovePlantItem->ItemUID = itemUid;
    data.RemovePlantItem->PlantActorID = plantActorID;
    data.RemovePlantItem->TargetGridIdx = targetGridIdx;
  });
}
void BattleRuntimeInput::SendMergeItemPlantCmd(const BattlePlayer& player, uint32_t uid, uint32_t targetUid,
                                               uint32_t mergeType) {
  Send(player, FrameCmdType::FRAME_CMD_MERGE_ITEM_PLANT, [&](auto& data) {
    data.MergeItemPlant->UID = uid;
    data.MergeItemPlant->TargetUID = targetUid;
    data.MergeItemPlant->MergeType = mergeType;
  });
}
void BattleRuntimeInput::SendUnlockGridCmd(const BattlePlayer& player, uint32_t itemUid, int32_t targetGridIdx) {
  Send(player, FrameCmdType::FRAME_CMD_UNLOCK_GRID, [&](auto& data) {
    data.UnlockGrid->ItemUID = itemUid;
    data.UnlockGrid->TargetGridIdx = targetGridIdx;
  });
}
void BattleRuntimeInput::SendUnlockClipGridCmd(const BattlePlayer& player, uint32_t itemUid,
                                               const List<int8_t>& unlockList) {
  if (unlockList.Count() > 6) {
    Context().Report(ReportLevel::Error, Format("{0} cells can't be unlocked at once", unlockList.Count()));
    return;
  }
  Send(player, FrameCmdType::FRAME_CMD_UNLOCK_CLIP_GRID, [&](auto& data) {
    auto& cells = data.UnlockClipGrid->UnlockIndexList;
    data.UnlockClipGrid->ItemUID = itemUid;
    for (int32_t i = 0; i < cells.Count(); ++i) cells[i] = i < unlockList.Count() ? unlockList[i] : -1;
  });
}
void BattleRuntimeInput::SendItemAdEndCmd(const BattlePlayer& player, uint32_t itemUid) {
  Send(player, FrameCmdType::FRAME_CMD_ITEM_AD_END, [&](auto& data) { data.ItemAdEnd->ItemUID = itemUid; });
}
void BattleRuntimeInput::SendRotateGridCmd(const BattlePlayer& player, uint32_t itemUid) {
  Send(player, FrameCmdType::FRAME_CMD_ROTATE_GRID, [&](auto& data) { data.RotateGrid->ItemUID = itemUid; });
}
void BattleRuntimeInput::SendThreeStarSelectSkill(const BattlePlayer& player, uint32_t gid,
                                                  const List<int8_t>& idxList) {
  Send(player, FrameCmdType::FRAME_CMD_THREE_STAR_SELECT_SKILL, [&](auto& data) {
    auto& chosen = data.ThreeStarSelectSkill->idxList;
    data.ThreeStarSelectSkill->EventGID = gid;
    for (int32_t i = 0; i < chosen.Count() && i < idxList.Count(); ++i) chosen[i] = idxList[i];
  });
}

}  // namespace BattleCore
