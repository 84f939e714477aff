/*
 * Decides what a dying monster drops and gives it to the player. A death allows up to two tries,
 * one with the monster's own drop group and one with a library set by a perk, each with its own
 * chance. A successful try picks rows from its library and turns them into items. Coin chests
 * become entities that stay in a list here until their state ends; skill boxes, chips and score
 * take effect at once.
 */
#include "battle/board/battle_drop_item_mgr.h"

#include "battle/actor/monster_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/random_util.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/random_build_ctrl.h"

namespace BattleCore {

// Goes from the last chest to the first. When a chest is removed, the last one takes its place.
void BattleDropItemMgr::OnUpdate() {
  // The chest that moves into a freed place has had its turn already, so none is skipped or
  // updated twice.
  for (int32_t i = m_dropItemList.Count() - 1; i >= 0; --i) {
    DropItemEntity& chest = *m_dropItemList[i];
    // Comes before UpdateState, so a chest that ends in this frame still gets its events flushed.
    chest.FlushVisualEvent();
    if (chest.UpdateState()) continue;
    // Must precede RemoveAt: the list owns the chest, and the reference is dead after that.
    chest.DestoryVisual();
    m_dropItemList.RemoveAt(i);
  }
}

void BattleDropItemMgr::DestroyAll() {
  for (const auto& chest : m_dropItemList) chest->DestoryVisual();
  m_dropItemList.Clear();
}

// True if a try passed its chance. That doesn't promise an item, as the library may yield no row.
bool BattleDropItemMgr::OnActorDie(const ActorEntity& victim) {
  const auto& monster = victim.CreateData.m_monsterParam;
  if (!monster) return false;
  const bool isDropped =
      CreateDropItemByMonsterDie(monster->m_dropItemGroupID, static_cast<int32_t>(monster->m_dropItemCount),
                                 monster->m_dropItemRatio, victim);
  const uint32_t perkDrop = m_ownPlayer.m_GPSkillTempData->m_extraDropLibraryId;
  const BattleDropCfg* extra = perkDrop == 0 ? nullptr : m_ownPlayer.Context().cfg->DropItem.GetDropCfg(perkDrop);
  if (!extra) return isDropped;
  // The call stands left of the ||, so the second try takes place even if the first succeeded.
  // Swapped, it would be skipped.
  return CreateDropItemByMonsterDie(extra->ItemLibId, extra->DropCnt, extra->DropRate, victim) || isDropped;
}

bool BattleDropItemMgr::CreateDropItemByMonsterDie(uint32_t libId, int32_t count, FP ratio,
                                                   const ActorEntity& victim) {
  BattleContext& context = m_ownPlayer.Context();
  // The draw comes last, so a try without a library or a count uses up no random number. A ratio
  // of 0.3 succeeds for draws below 0.3.
  if (libId == 0 || count == 0 || context.Next(FP::Zero, FP::One) >= ratio) return false;
  for (const BattleDropLibCfg* row : GetRandomDropItemParam(libId, count)) {
    const BattleDropItemCfg* item = context.cfg->DropItem.GetDropItemCfg(row->ItemId);
    if (item) CreateDropItemEntity(*item, victim);
  }
  return true;
}

// Rows of the kind kAlways come, each as often as it says. The others fill up the count by weight; if no weight is
// left, none of them comes.
OrderedList<const BattleDropLibCfg*> BattleDropItemMgr::GetRandomDropItemParam(uint32_t libId,
                                                                               int32_t count) const {
  // The kind decides what optFuncVal holds: for kAlways the number of copies, for kByWeight the
  // weight and then a yes or no for RandomItem. Rows of other kinds are passed over.
  constexpr uint8_t kByWeight = 1, kAlways = 2;
  OrderedList<const BattleDropLibCfg*> dropped, candidates, picked;
  BattleContext& context = m_ownPlayer.Context();
  for (const BattleDropLibCfg* row : context.cfg->DropItem.GetDropItemLibCfgs(libId)) {
    if (row->optFuncType == kByWeight) candidates.Add(row);
    if (row->optFuncType != kAlways) continue;
    for (int32_t i = 0; i < row->optFuncVal[0].AsInt(); ++i) dropped.Add(row);
  }
  // Copies that come anyway count first: with a count of 3 and 2 of them, one row is drawn. With 5
  // of them, max gives 0; without it, -2 would turn into a huge unsigned number.
  const bool isWhole = RandomUtil::RandomItem(
      context, candidates, static_cast<uint32_t>(std::max(count - dropped.Count(), 0)),
      [](const BattleDropLibCfg* row) { return row->optFuncVal[0].AsInt(); },
      [](const BattleDropLibCfg* row) { return row->optFuncVal[1].AsInt() == 1; }, picked, true);
  // If the draw fails, `picked` is ignored and the fixed rows still drop.
  if (!isWhole) return dropped;
  for (const BattleDropLibCfg* row : picked) dropped.Add(row);
  return dropped;
}

void BattleDropItemMgr::CreateDropItemEntity(const BattleDropItemCfg& item, const ActorEntity& victim) {
  BattleLevelLogic& logic = *m_ownPlayer.Context().logic;
  // Its meaning depends on the kind: the number of chips for a chip box, the argument of
  // LearnDropSkillBox for a skill box.
  const int32_t value = item.FuncVal[0].AsInt();
  switch (DropItemFuncType(item.FuncType)) {
    case DropItemFuncType::NONE_TYPE: break;
    case DropItemFuncType::SILVER_COIN_CHEST:
      m_dropItemList.Add(std::make_unique<DropItemEntity>(m_ownPlayer, item, victim));
      break;
    case DropItemFuncType::SKILL_BOX:
      // At the limit the box is lost: it teaches nothing and isn't counted.
      if (m_ownPlayer.LearnSkillBoxCnt >= logic.GetLearnSkillBoxLimitCnt()) break;
      ++m_ownPlayer.LearnSkillBoxCnt;
      m_ownPlayer.m_randomBuildCtrl->LearnDropSkillBox(static_cast<uint32_t>(value), &victim);
      break;
    case DropItemFuncType::CHIP_BOX:
      m_ownPlayer.AddChip(value, false);
      logic.SendVisualRecord<PlayerDropChipBoxParam>(EntityVisualEvent::LEVEL_CHIP_BOX_ADD_CHIP,
                                                     [&](auto& record) {
                                                       record = {victim.Position(), value};
                                                     });
      break;
    case DropItemFuncType::GAME_PLAY_SCORE: m_ownPlayer.AddGamePlayScore(ScoreOf(item, victim)); break;
  }
  // Reached for each item whatever its kind, even for a skill box over the limit, since the breaks
  // leave just the switch.
  logic.OnDropBoxItem();
}

// The item's own number is the score, except in LeagueBoss levels, where the stage and the
// monster's type decide. A victim that isn't a MonsterEntity has no such type and keeps the item's
// number there too.
int32_t BattleDropItemMgr::ScoreOf(const BattleDropItemCfg& item, const ActorEntity& victim) const {
  const BattleContext& context = m_ownPlayer.Context();
  const auto* monster = dynamic_cast<const MonsterEntity*>(&victim);
  if (!monster || context.logic->LogicType() != BattleLevelLogicType::LeagueBoss) return item.FuncVal[0].AsInt();
  const auto stage = static_cast<uint8_t>(context.logic->GetCurProgress());
  return context.cfg->DropItem.GetLeagueBossMonsterScore(stage, monster->Type());
}

}  // namespace BattleCore
