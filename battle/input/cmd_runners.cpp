// The functions that run the commands of a player.
#include "base/format.h"
#include "battle/actor/player_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/board/battle_wish_item_mgr.h"
#include "battle/input/battle_cmd_mgr.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/battle_stage_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/random_build_ctrl.h"

namespace BattleCore {
namespace {

using Data = const BattleFrameData&;

std::span<const int8_t> Span(const auto& values) { return {values.begin(), values.end()}; }

// The hero turns only in frames with a steer command: no other command changes the hero's direction.
bool Steer(BattlePlayer& player, Data data) {
  PlayerEntity* hero = player.MainPlayerEntity();
  if (hero && !hero->IsDied()) hero->Event.ActorCtrlMoveDir.Send(true, data.Move->MoveDegree);
  return true;
}
void StopSteering(BattlePlayer& player) {
  if (player.MainPlayerEntity()) player.MainPlayerEntity()->Event.ActorCtrlMoveDir.Send(false, 0);
}

bool Relive(BattlePlayer& player, Data data) {
  player.Context().logic->RelivePlayer(player, data.Relive->ReliveType);
  return true;
}

bool SelectSkill(BattlePlayer& player, Data data) {
  const auto& choice = *data.SelectRandomSkill;
  player.Context().Report(ReportLevel::Warning,
                          Format("[Battle]CMD SelectRandomSkill. playerId:{0}. gid:{1}. index:{2}",
                                 player.PlayerID, choice.EventGID, choice.index));
  return player.CheckAndSelectSkill(choice.EventGID, choice.index);
}

bool SelectAllSkills(BattlePlayer& player, Data data) {
  const uint32_t gid = data.LearnAllRandomSkill->EventGID;
  player.Context().Report(ReportLevel::Warning,
                          Format("[Battle]CMD SelectRandomSkill. playerId:{0}. gid:{1}.", player.PlayerID, gid));
  return player.CheckAndSelectAllSkill(gid);
}

bool StartSpawn(BattlePlayer& player, Data) {
  if (BattleStageLogicCtrl* stages = player.Context().logic->GetCurStageLogic()) stages->ContinueSpawnByGuide();
  return true;
}

bool Nothing(BattlePlayer&, Data) { return true; }

constexpr CmdRunner kRunners[] = {
    {FrameCmdType::FRAME_CMD_RELIVE, Relive, nullptr},
    {FrameCmdType::FRAME_CMD_SELECT_RANDOM_SKILL, SelectSkill, nullptr},
    {FrameCmdType::FRAME_CMD_LEARN_ALL_RANDOM_SKILL, SelectAllSkills, nullptr},
    {FrameCmdType::FRAME_CMD_RERAND_SKILL,
     [](BattlePlayer& player, Data data) {
       const auto type = static_cast<ReRandSkillType>(data.ReRandSkill->ReRandomType);
       return player.m_randomBuildCtrl->RequestReRandSkill(type, data.ReRandSkill->EventGID);
     },
     nullptr},
    {FrameCmdType::FRAME_CMD_USE_BATTLE_PROP, Nothing, nullptr},
    {FrameCmdType::FRAME_CMD_GET_BATTLE_PROP, Nothing, nullptr},
    {FrameCmdType::FRAME_CMD_ADD_BATTLE_PROP, Nothing, nullptr},
    {FrameCmdType::FRAME_CMD_SKILL,
     [](BattlePlayer& player, Data data) {
       player.m_playerAoShuMgr->PlayAoShuSkill(data.UseXianFaSkill->SkillID);
       return true;
     },
     nullptr},
    {FrameCmdType::FRAME_CMD_GEN_NEXT_ITEMS,
     [](BattlePlayer& player, Data) { return player.m_mergeMgr->GenNextItemGrop({}); }, nullptr},
    {FrameCmdType::FRAME_CMD_MOVE_ITEM_PLANT,
     [](BattlePlayer& player, Data data) {
       const auto& move = *data.MoveItemPlant;
       return player.m_mergeMgr->MoveItemPlant(move.ItemUID, move.PlantActorID, move.TargetGridIdx);
     },
     nullptr},
    {FrameCmdType::FRAME_CMD_MERGE_ITEM_PLANT,
     [](BattlePlayer& player, Data data) {
       const auto& merge = *data.MergeItemPlant;
       return player.m_mergeMgr->MergeItemPlant(merge.UID, merge.TargetUID, merge.MergeType);
     },
     nullptr},
    {FrameCmdType::FRAME_CMD_UNLOCK_GRID,
     [](BattlePlayer& player, Data data) {
       return player.m_mapGridMgr->UnLockGrid(data.UnlockGrid->ItemUID, data.UnlockGrid->TargetGridIdx);
     },
     nullptr},
    {FrameCmdType::FRAME_CMD_ITEM_AD_END,
     [](BattlePlayer& player, Data data) { return player.m_mergeMgr->UnlockADItem(data.ItemAdEnd->ItemUID); },
     nullptr},
    {FrameCmdType::FRAME_CMD_AD_GET_GOLD, [](BattlePlayer& player, Data) { return player.ADGetGoldCmd(); },
     nullptr},
    {FrameCmdType::FRAME_CMD_AD_RANDOM_ITEMS,
     [](BattlePlayer& player, Data) { return player.m_mergeMgr->GenNextItemGrop({.isFree = true, .isAD = true}); },
     nullptr},
    {FrameCmdType::FRAME_CMD_PREPARE_TIME_CHANGE_GOLD,
     [](BattlePlayer& player, Data) { return player.PrepareTimeChangeGoldCmd(); }, nullptr},
    {FrameCmdType::FRAME_CMD_WISH_ITEM,
     [](BattlePlayer& player, Data) { return player.m_wishItemMgr->GenWishItem(); }, nullptr},
    {FrameCmdType::FRAME_CMD_DRAG_STAGE,
     [](BattlePlayer& player, Data data) {
       player.Draging = data.DragStage->Stage == 1;
       return true;
     },
     nullptr},
    {FrameCmdType::FRAME_CMD_START_SPAWN, StartSpawn, nullptr},
    {FrameCmdType::FRAME_CMD_UNLOCK_CLIP_GRID,
     [](BattlePlayer& player, Data data) {
       return player.m_mapGridMgr->UnLockGrid(data.UnlockClipGrid->ItemUID,
                                              Span(data.UnlockClipGrid->UnlockIndexList));
     },
     nullptr},
    {FrameCmdType::FRAME_CMD_GOLD_NOT_ENOUGH_CHG_TIME,
     [](BattlePlayer& player, Data) { return player.GoldNotEnoughChgTimeCmd(); }, nullptr},
    {FrameCmdType::FRAME_CMD_REMOVE_ITEM_PLANT,
     [](BattlePlayer& player, Data data) {
       const auto& remove = *data.RemovePlantItem;
       return player.m_mergeMgr->RemoveItemPlant(remove.ItemUID, remove.PlantActorID);
     },
     nullptr},
    {FrameCmdType::FRAME_CMD_THREE_STAR_SELECT_SKILL,
     [](BattlePlayer& player, Data data) {
       return player.SelectThreeStarSkill(data.ThreeStarSelectSkill->EventGID,
                                          Span(data.ThreeStarSelectSkill->idxList));
     },
     nullptr},
    {FrameCmdType::FRAME_CMD_ROTATE_GRID,
     [](BattlePlayer& player, Data data) { return player.m_mergeMgr->RotateGrid(data.RotateGrid->ItemUID); },
     nullptr},
    {FrameCmdType::FRAME_CMD_MOVE, Steer, StopSteering},
};

}  // namespace

const CmdRunner* FindCmdRunner(FrameCmdType type) {
  for (const CmdRunner& runner : kRunners) {
    if (runner.type == type) return &runner;
  }
  return nullptr;
}

}  // namespace BattleCore
