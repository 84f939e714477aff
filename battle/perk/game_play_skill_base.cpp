/*
 * Makes perk objects by kind and ties each to its config row and player. The factory looks the
 * kind up in one table joined from all perk lists. Init() must come before anything that uses
 * Player(), Context() or Param(), whose pointers are null until then.
 */
#include "battle/perk/game_play_skill_base.h"

#include <array>

#include "battle/frame/battle_context.h"
#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

using PerkMakers = std::array<decltype(GamePlaySkillRow::make), static_cast<size_t>(GamePlaySkillFuncType::Count)>;

PerkMakers JoinPerks() {
  PerkMakers makers{};
  for (std::span<const GamePlaySkillRow> list :
       {GoldPerks(), ItemPerks(), MergePerks(), CellPerks(), AttributePerks(), GearPerks()}) {
    // A kind listed twice keeps the later row, and at() throws for one outside the table.
    for (const GamePlaySkillRow& row : list) makers.at(static_cast<size_t>(row.type)) = row.make;
  }
  return makers;
}

}  // namespace

std::unique_ptr<GamePlaySkillBase> GamePlaySkillFactory::CreateGPSkillByType(GamePlaySkillFuncType type) {
  static const PerkMakers makers = JoinPerks();
  const auto place = static_cast<size_t>(type);
  return place < makers.size() && makers[place] ? makers[place]() : nullptr;
}

void GamePlaySkillBase::Init(const GamePlaySkillCfg& cfg, BattlePlayer& player, bool isNewSelect) {
  m_cfg = &cfg;
  m_ownerPlayer = &player;
  m_isNewSelect = isNewSelect;
  player.GPSkillData(cfg.GPSkillId, m_param);
  // Comes last because overrides already read parameters and the player here.
  OnInit();
}

BattleContext& GamePlaySkillBase::Context() const { return m_ownerPlayer->Context(); }
int32_t GamePlaySkillBase::DrawBelow(int32_t end) const { return Context().Next(0, end); }

}  // namespace BattleCore
