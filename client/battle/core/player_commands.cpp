// The commands that a player gives to his battle.
#include <numbers>

#include "battle/board/battle_wish_item_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/core/battle.h"
#include "battle/frame/battle_context.h"
#include "battle/input/battle_runtime_input.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "client/battle/core/battle_core_sys.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"
#include "game/text/tips.h"
#include "ui/button/ui_button.h"

using BattleCore::BattlePlayer;
using Input = BattleCore::BattleRuntimeInput;

// The player who may give commands now; null when the battle is over or a replay.
BattlePlayer* BattleCoreSys::ActingPlayer() const {
  // Both conditions are needed: m_runtimeInput may still exist when the battle has finished, and a
  // running replay has none.
  return !IsCurrBattleFinish() && m_runtimeInput ? GetCurBattlePlayer() : nullptr;
}

// Sends one command for the acting player. `Send` is a pointer to a method of BattleRuntimeInput,
// fixed at compile time, and `values` follow the player in its parameters. True means that there
// was a player to send for, not that the battle carried the command out.
template <auto Send, class... A>
bool BattleCoreSys::Give(A... values) {
  const BattlePlayer* player = ActingPlayer();
  if (player) (m_runtimeInput->*Send)(*player, values...);
  return player;
}

void BattleCoreSys::RelivePlayer(int32_t reliveType) {
  // The command holds one byte, so only types from 0 to 255 arrive unchanged.
  Give<&Input::SendRelivePlayerCmd>(static_cast<uint8_t>(reliveType));
}
void BattleCoreSys::SelectRandomSkill(uint32_t eventGid, uint32_t index) {
  Give<&Input::SendSelectRandomSkillCmd>(eventGid, static_cast<int32_t>(index));
}
void BattleCoreSys::LearnAllRandomSkill(uint32_t eventGid) { Give<&Input::SendSelectAllRandomSkillCmd>(eventGid); }
void BattleCoreSys::ReRandSkill(uint32_t reRandomType, uint32_t eventGid) {
  Give<&Input::SendReRandSkillCmd>(static_cast<uint8_t>(reRandomType), eventGid);
}
bool BattleCoreSys::MoveItemPlant(uint32_t itemUid, uint32_t plantActorId, int32_t targetGridIdx) {
  return Give<&Input::SendMoveItemPlantCmd>(itemUid, plantActorId, targetGridIdx);
}
bool BattleCoreSys::RemovePlantItem(uint32_t itemUid, uint32_t plantActorId, int32_t targetGridIdx) {
  return Give<&Input::SendRemovePlantItemCmd>(itemUid, plantActorId, targetGridIdx);
}
bool BattleCoreSys::MergeItemPlant(uint32_t itemUid, uint32_t targetUid, uint32_t mergeType) {
  return Give<&Input::SendMergeItemPlantCmd>(itemUid, targetUid, mergeType);
}
bool BattleCoreSys::UnlockGrid(uint32_t itemUid, int32_t targetGridIdx) {
  // A negative index means that no cell was hit: nothing is sent and the result is false. Index 0
  // is a cell like others.
  return targetGridIdx >= 0 && Give<&Input::SendUnlockGridCmd>(itemUid, targetGridIdx);
}
bool BattleCoreSys::UnlockClipGrid(uint32_t itemUid, const List<int8_t>& gridIdxs) {
  // An empty list is refused before Give, so no command without cells gets into the battle.
  return !gridIdxs.empty() && Give<&Input::SendUnlockClipGridCmd>(itemUid, gridIdxs);
}
bool BattleCoreSys::RotateGrid(uint32_t itemUid) { return Give<&Input::SendRotateGridCmd>(itemUid); }
bool BattleCoreSys::WathcADUnlockItem(uint32_t itemUid) { return Give<&Input::SendItemAdEndCmd>(itemUid); }
void BattleCoreSys::WatchADGetGold() { Give<&Input::SendADGetGoldCmd>(); }
void BattleCoreSys::WatchADRandomItems() { Give<&Input::SendADRandomItemsCmd>(); }
void BattleCoreSys::PrepareTimeChangeGold() { Give<&Input::SendPrepareTimeChangeGoldCmd>(); }
void BattleCoreSys::GoldNotEnoughChgTime() { Give<&Input::SendGoldNotEnoughChgTimeCmd>(); }
void BattleCoreSys::DragStage(int32_t stage) { Give<&Input::SendDragStageCmd>(static_cast<uint8_t>(stage)); }
void BattleCoreSys::StartSpawn() { Give<&Input::SendStartSpawnCmd>(); }
bool BattleCoreSys::SendThreeStarSelectSkill(uint32_t eventGid, const List<int8_t>& idxList) {
  return Give<&Input::SendThreeStarSelectSkill>(eventGid, idxList);
}

// The merge board moves on in any case, even if no new items come.
void BattleCoreSys::GenNextItems() {
  // After the end the event isn't raised either.
  if (IsCurrBattleFinish()) return;
  // In a replay this sends nothing, but the event below still goes out.
  Give<&Input::SendGenNextItemsCmd>();
  GameEvent::Get<IBattleLogicEvent>().OnGenNextItems();
}

void BattleCoreSys::WishItems() {
  constexpr int32_t kSysSoundXuYuan = 226;
  // The sound belongs to a command that was really sent, so it stays silent in a replay and after
  // the end.
  if (Give<&Input::SendWishItemCmd>()) UIButton::PlaySound(kSysSoundXuYuan);
}

void BattleCoreSys::UseSkill(uint32_t skillId) {
  constexpr int32_t kCoolsDown = 20090019, kTooLittleMana = 20090020, kNoMonster = 20090021;
  // Doesn't go through ActingPlayer, so the tips below can also appear where no command can be
  // sent.
  const BattlePlayer* player = GetCurBattlePlayer();
  const BattleCore::SkillBaseConfg* skill =
      player ? player->Context().cfg->Skill.GetSkillBaseConfig(skillId) : nullptr;
  if (!skill) return;
  const BattleCore::BattlePlayerAoShuMgr& spells = *player->m_playerAoShuMgr;
  // The order of the three tests decides which tip is seen, since only the first that fits is
  // shown. A skill that is cooling down and also costs too much mana shows kCoolsDown.
  if (Logic()->GetLivingMonsterNum() < 1) return ShowTip(kNoMonster);
  if (spells.IsAoShuInCd(skillId)) return ShowTip(kCoolsDown);
  // Compares with the cost that the spell manager works out from CostMP, not with CostMP itself.
  // Having exactly that much mana is enough.
  if (spells.GetMp() < spells.GetAoShuSkillMpCost(skill->CostMP)) return ShowTip(kTooLittleMana);
  if (m_runtimeInput) m_runtimeInput->SendSkillCmd(*player, skillId);
}

// The battle takes the direction in hundredths of a degree.
void BattleCoreSys::SetRuntimeInput(bool isTouching, Vec2 direction) {
  const BattlePlayer* player = GetCurBattlePlayer();
  // Needs only a player and an input; there's no test here for a finished battle, as Give has.
  if (!player || !m_runtimeInput) return;
  // atan2 gives -180 to 180 degrees, counted from the x axis towards y. Without a touch the
  // direction is 0.
  double degree = isTouching ? std::atan2(double{direction.y}, double{direction.x}) * 180 / std::numbers::pi : 0;
  // Moves the lower half into 180 to 360, because the command has no sign: straight down, (0, -1),
  // is -90 and becomes 270.
  if (degree < 0) degree += 360;
  // 270 degrees are sent as 27000. Even 360 gives only 36000, which fits into 16 bits; digits
  // beyond the hundredths are cut off.
  m_runtimeInput->SetInputMoveCmd(*player, isTouching, static_cast<uint16_t>(degree * 100));
}

void BattleCoreSys::SendBattleGm(const std::string& text) {
  const BattlePlayer* player = GetCurBattlePlayer();
  if (player && m_runtimeInput) m_runtimeInput->SendGmCmd(*player, text);
}

bool BattleCoreSys::CheckBattleGoldEnough() const {
  const BattlePlayer* player = GetCurBattlePlayer();
  return player && player->CheckGoldCanRandomBag();
}
bool BattleCoreSys::CheckBattleChipEnough() const {
  const BattlePlayer* player = GetCurBattlePlayer();
  // Asks for an open wish pool as well. IsChipEnoughToWish alone answers only whether the chips
  // suffice.
  return player && player->m_wishItemMgr->IsOpenWishPool() && IsChipEnoughToWish();
}
bool BattleCoreSys::IsChipEnoughToWish() const {
  const BattlePlayer* player = GetCurBattlePlayer();
  return player && player->m_wishItemMgr->IsChipEnoughToWish();
}
