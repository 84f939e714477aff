/*
 * Runs a spell button during a battle. Init with a role stores the spell and calls OnMpChange by
 * hand, so that cost and glow are right before the first event; later events keep them current,
 * while OnUpdate polls the cooldown. CoolingOf picks between the chapter's pause and the spell's
 * own, and serves both OnUpdate and Cast, so the dial and the refusal agree. The other Init sets
 * the role to 0, which stops the updates and leaves a picture.
 */
#include "features/battle/hud/ao_shu_skill_item.h"

#include <algorithm>
#include <cmath>

#include "battle/actor/actor_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/skill/skill_caster.h"
#include "battle/skill/skill_cd_ctrl.h"
#include "client/battle/core/battle_core_sys.h"
#include "config/rows/build.h"
#include "config/rows/skill_caster.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"

using BattleCore::BattleAoShuCDData;
using BattleCore::BattlePlayer;

namespace {

const BattleCore::SkillBaseConfg* SkillOf(uint32_t id) {
  return id == 0 ? nullptr : ShownBattle().Config().Skill.GetSkillBaseConfig(id);
}

// The effect for the lower half of the button, by the spell's element; the upper half's has the next number.
uint32_t GlowOf(const BattleCore::SkillBaseConfg& skill) {
  for (const BattleCore::SkillAttrDamageData& damage : skill.AttrDamageData) {
    switch (BattleCore::SkillMagicType(damage.MagicType)) {
      // Goes on with the next damage entry, so the first one with an element decides: none
      // followed by fire gives the fire glow. A spell without any element ends at the default
      // below the loop.
      case BattleCore::SkillMagicType::SKILL_MAGIC_NONE: continue;
      case BattleCore::SkillMagicType::SKILL_MAGIC_PHYSICAL: return EffAoShuWuLiDown;
      case BattleCore::SkillMagicType::SKILL_MAGIC_POISON: return EffAoShuDuDown;
      case BattleCore::SkillMagicType::SKILL_MAGIC_WATER: return EffAoShuShuiDown;
      case BattleCore::SkillMagicType::SKILL_MAGIC_FIRE: return EffAoShuHuoDown;
      default: return EffAoShuDianDown;
    }
  }
  return EffAoShuDianDown;
}

// Null means that no use is recorded. The result points into the manager's list, so look it up
// anew instead of keeping it.
const BattleAoShuCDData* LastUse(const BattlePlayer& player, uint32_t skill) {
  for (const BattleAoShuCDData& use : player.m_playerAoShuMgr->AoShuCDDataList) {
    if (use.SkillID == skill) return &use;
  }
  return nullptr;
}

// How a spell cools down: the seconds that are left, and the part of the time that has passed. 0 when it doesn't.
struct Cooling {
  float left = 0, part = 0;
};
// Each spell pauses for a while after a cast, also where the chapter demands no longer pause.
Cooling OwnPauseOf(const BattlePlayer& player, uint32_t skill) {
  const BattleCore::ActorRef caster = player.m_playerAoShuMgr->MainAoShuEntity;
  const BattleCore::SkillCDCtrl* pause = caster ? caster->Caster->GetSkillCdCtrl(skill) : nullptr;
  return pause ? Cooling{pause->StatusLeftTime().AsFloat(), pause->StatusLeftPercent().AsFloat()} : Cooling();
}
Cooling CoolingOf(const BattlePlayer* player, uint32_t skill) {
  if (!player) return {};
  const BattleCore::ChapterConfig* chapter = player->Context().logic->GetCurChapterConfig();
  // The chapter's pause counts only if it is at least 1, which also keeps the division below from
  // meeting zero, and only while the manager reports the spell as cooling.
  if (!chapter || chapter->AoShuTimeCD < 1 || !player->m_playerAoShuMgr->IsAoShuInCd(skill)) {
    return OwnPauseOf(*player, skill);
  }
  const BattleAoShuCDData* use = LastUse(*player, skill);
  if (!use) return {};
  const float passed = (player->Context().time - use->UseTime).AsFloat();
  const auto whole = static_cast<float>(chapter->AoShuTimeCD);
  // With a pause of 20 and a cast 5 seconds ago, this gives 15 seconds left and a part of 0.75, so
  // the dial starts full and empties. The lower bound of 0 covers a pause that has just run out.
  return {std::max(whole - passed, 0.0f), std::max(1 - passed / whole, 0.0f)};
}

}  // namespace

void AoShuSkillItem::RegisterEvent() {
  AddUIEvent<&AoShuSkillItem::OnMpChange>(IBattleLogicEvent_Event::OnMpChange);
}

void AoShuSkillItem::Init(uint64_t roleId, const BattleCore::BattleAoShuEntry& entry) {
  m_roleId = roleId;
  m_entry = entry;
  // ShowGlow creates effects only when there are none. Left in place, the old ones would give a
  // new spell the glow of the former element.
  UIEffectHelper::DestroyGoEffect(std::exchange(m_effDown, nullptr));
  UIEffectHelper::DestroyGoEffect(std::exchange(m_effUp, nullptr));
  ShowIcon();
  BindClickEvent(Click::Of<&AoShuSkillItem::Cast>(this));
  OnMpChange(roleId);
}

void AoShuSkillItem::Init(int32_t aoShuId) {
  m_roleId = 0;
  m_entry = {};
  m_entry.AoShuID = aoShuId;
  // ShowIcon finds the picture by id and level together, so a line-up needs a level too.
  m_entry.Level = 1;
  m_textCost->SetActive(false);
  m_imgTime->SetActive(false);
  ShowIcon();
}

void AoShuSkillItem::ShowIcon() {
  const auto level = AoShuTables().GetAoShuLevelUpCfg(m_entry.AoShuID, m_entry.Level);
  const auto build =
      level ? SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(level->BuildID)) : nullptr;
  if (build) m_imgIcon->SetSprite(build->Icon);
}

void AoShuSkillItem::OnMpChange(uint64_t playerId) {
  // The event may concern another player, whose change must not touch this button.
  const BattlePlayer* player = playerId == m_roleId ? ShownBattle().GetPlayerById(m_roleId) : nullptr;
  const BattleCore::SkillBaseConfg* skill = SkillOf(SkillID());
  if (!player || !skill) return;
  // The price comes from the manager, which is given the configured cost, so the text need not
  // equal the configuration.
  const int32_t cost = player->m_playerAoShuMgr->GetAoShuSkillMpCost(static_cast<int32_t>(skill->CostMP));
  if (std::exchange(m_costMp, cost) != cost) m_textCost->SetText(std::to_string(cost));
  ShowGlow(player->m_playerAoShuMgr->GetMp() >= cost);
}

void AoShuSkillItem::ShowGlow(bool isOn) {
  if (isOn && !m_effDown) {
    // SkillOf may return null; the caller, OnMpChange, has already ruled that out.
    const uint32_t glow = GlowOf(*SkillOf(SkillID()));
    m_effDown = UIEffectHelper::CreateUIEffectGoById(glow, m_tfEffDown);
    m_effUp = UIEffectHelper::CreateUIEffectGoById(glow + 1, m_tfEffUp);
  }
  m_tfEffDown->SetActive(isOn);
  m_tfEffUp->SetActive(isOn);
}

void AoShuSkillItem::OnUpdate() {
  constexpr int32_t kSeconds = 21002003;
  if (m_roleId == 0) return;
  const Cooling cooling = CoolingOf(ShownBattle().GetPlayerById(m_roleId), SkillID());
  m_imgTime->FillAmount = cooling.part;
  // Rounds up so that 0 is never shown while the spell still cools: 3.2 becomes 4 and 0.3 becomes
  // 1. The -1 clears the text.
  const int32_t seconds = cooling.left > 0 ? static_cast<int32_t>(cooling.left) + 1 : -1;
  if (std::exchange(m_leftTime, seconds) == seconds) return;
  m_textTime->SetText(seconds > 0 ? G::R(kSeconds, seconds) : "");
}

// The player reads why a spell that cools down can't be cast. Other reasons are told by the battle.
void AoShuSkillItem::Cast(Handle<AoShuSkillItem>) {
  constexpr int32_t kInSomeStages = 21002001, kInSeconds = 21002002;
  const BattlePlayer* player = OwnBattlePlayer();
  // A button may belong to another player's spell; a tap counts only on one's own.
  if (!player || player->PlayerID != m_roleId || ShownBattle().IsDuel() || SkillID() == 0) return;
  const BattleAoShuCDData* use = LastUse(*player, SkillID());
  const BattleCore::ChapterConfig* chapter = player->Context().logic->GetCurChapterConfig();
  // This pause is counted in progress, not time. With a pause of 3 and a use at 5, the spell is
  // refused at 5, 6 and 7 and free at 8.
  if (use && chapter && chapter->AoShuLevelCD > 0 &&
      player->Context().logic->GetCurProgress() < chapter->AoShuLevelCD + use->UseDay) {
    return ShowTip(kInSomeStages);
  }
  const Cooling cooling = CoolingOf(player, SkillID());
  // Rounded as in OnUpdate, so that the tip names the number on the button.
  if (cooling.left > 0) return ShowTip(kInSeconds, static_cast<int32_t>(cooling.left) + 1);
  ShownBattle().UseSkill(SkillID());
}
