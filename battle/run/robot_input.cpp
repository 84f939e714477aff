#include "battle/run/robot_input.h"

#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/player_manager.h"
#include "battle/player/random_build_ctrl.h"

namespace BattleCore {
namespace {
constexpr int32_t kFramesBetweenActs = 12;  // on average
}

void RobotInput::CollectInput(uint32_t frameId) {
  BattleRuntimeInput::CollectInput(frameId);
  for (const BattlePlayer* player : Context().playerMgr->Players()) {
    if (Below(kFramesBetweenActs) == 0) Act(*player);
    if (Below(kFramesBetweenActs) == 0) SetInputMoveCmd(*player, false, 0);  // steering fills the recording
  }
}

void RobotInput::Act(const BattlePlayer& player) {
  switch (Below(20)) {
    case 0:
    case 1: return SendGenNextItemsCmd(player);
    case 2:
    case 3:
    case 4:
    case 5:
    case 6: return MoveSomething(player);
    case 7:
    case 8:
    case 9:
    case 10: return MergeSomething(player);
    case 11: return UnlockCells(player);
    case 12:
    case 13: return AnswerOffer(player);
    case 14: return RecycleSomething(player);
    case 15: return SetInputMoveCmd(player, true, static_cast<uint16_t>(Below(36000)));
    case 16: return SendDragStageCmd(player, static_cast<uint8_t>(Below(2)));
    case 17: return Below(2) ? SendADGetGoldCmd(player) : SendADRandomItemsCmd(player);
    case 18: return CastSpell(player);
    default: return DoNonsense(player);
  }
}

void RobotInput::MoveSomething(const BattlePlayer& player) {
  const bool isPlant = Below(3) == 0;
  const int32_t cell = Below(20) == 0 ? -1 : AnyCell(player);
  SendMoveItemPlantCmd(player, isPlant ? 0 : AnyItem(player), isPlant ? AnyPlant(player) : 0, cell);
}

void RobotInput::MergeSomething(const BattlePlayer& player) {
  const bool isPlant = Below(3) == 0;
  const uint32_t dragged = isPlant ? AnyPlant(player) : AnyItem(player);
  SendMergeItemPlantCmd(player, dragged, AnyItem(player), isPlant);
}

void RobotInput::RecycleSomething(const BattlePlayer& player) {
  const uint32_t plant = Below(4) == 0 ? AnyPlant(player) : 0;
  SendRemovePlantItemCmd(player, AnyItem(player), plant, 0);
}

void RobotInput::CastSpell(const BattlePlayer& player) {
  const auto& spells = player.m_playerAoShuMgr->GetAoShuList();
  if (!spells.empty()) SendSkillCmd(player, spells[Below(spells.Count())].SkillID);
}

void RobotInput::UnlockCells(const BattlePlayer& player) {
  const uint32_t item = AnyItem(player);
  if (Below(4) == 0) SendRotateGridCmd(player, item);
  if (Below(4) != 0) return SendUnlockGridCmd(player, item, AnyCell(player));
  const int32_t first = AnyCell(player), second = AnyCell(player);
  SendUnlockClipGridCmd(player, item, {static_cast<int8_t>(first), static_cast<int8_t>(second)});
}

void RobotInput::AnswerOffer(const BattlePlayer& player) {
  const List<RandomBuildNormalData> offers = player.m_randomBuildCtrl->GetCacheSkillData();
  if (offers.empty()) return;
  const RandomBuildNormalData& offer = offers[Below(offers.Count())];
  switch (Below(8)) {
    case 0: return SendReRandSkillCmd(player, static_cast<uint8_t>(1 + Below(2)), offer.GID);
    case 1: return SendSelectAllRandomSkillCmd(player, offer.GID);
    default: return SendSelectRandomSkillCmd(player, offer.GID, Below(offer.BuildIDs.Count()));
  }
}

// Commands that no honest player sends. Whatever comes from outside, the battle must go on.
void RobotInput::DoNonsense(const BattlePlayer& player) {
  const int32_t some = m_random.Next(-5, 60), other = m_random.Next(-5, 60), cell = m_random.Next(-100, 1000);
  const uint32_t item = AnyItem(player);
  switch (Below(13)) {
    case 0: return SendMoveItemPlantCmd(player, some, other, cell);
    case 1: return SendMergeItemPlantCmd(player, some, other, Below(5));
    case 2: return SendUnlockGridCmd(player, item, cell);
    case 3: return SendUnlockClipGridCmd(player, item, {-1, -128, 127});
    case 4: return SendSelectRandomSkillCmd(player, some, other);
    case 5: return SendRelivePlayerCmd(player, static_cast<uint8_t>(Below(3)));
    case 6: return SendSkillCmd(player, some);
    case 7: return SendItemAdEndCmd(player, item);
    case 8: return SendThreeStarSelectSkill(player, some, {-1, 100, 3});
    case 9: return SendStartSpawnCmd(player);
    case 11: return SendWishItemCmd(player);
    case 10: return Below(20) ? SendGoldNotEnoughChgTimeCmd(player) : SendPrepareTimeChangeGoldCmd(player);
    default: return SendGmCmd(player, "win");
  }
}

uint32_t RobotInput::AnyItem(const BattlePlayer& player) {
  const auto& items = player.m_mergeMgr->AllAwitingItemDatas();
  return items.Empty() ? 0 : items[Below(items.Count())]->Uid;
}

uint32_t RobotInput::AnyPlant(const BattlePlayer& player) {
  const auto& plants = player.m_plantMgr->GetAllPlantEntityList();
  return plants.Empty() ? 0 : plants[Below(plants.Count())]->ActorID;
}

int32_t RobotInput::AnyCell(const BattlePlayer& player) { return Below(player.m_mapGridMgr->GridCnt()); }

}  // namespace BattleCore
