// Perks about gold, the items that come, and merging.
#include "battle/perk/game_play_skill_base.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"

namespace BattleCore {
namespace {

// Gold, once.
struct GPSkillGetSunGoldNow : GamePlaySkillBase {
  void OnStart() override {
    if (IsNewSelect()) Player().AddGold(IntParam(0), true);
  }
};

// Items of this merge level come more often.
struct GPSkillChangeMergeLvItemGenRate : GamePlaySkillBase {
  void OnStart() override { Player().m_GPSkillTempData->m_dicMergeLvItemGenRate[IntParam(0)] += Param(1); }
};

// A plant may rise by more levels when it is merged. The first such perk of a plant counts.
struct GPSkillSynthesisUpgradeProb : GamePlaySkillBase {
  void OnStart() override {
    const uint32_t plant = IntParam(0), levels = IntParam(2);
    Player().m_GPSkillTempData->m_mergeLvUpDatas.Add(plant, {plant, levels, TenThousandths(1)});
  }
};

constexpr GamePlaySkillRow kPerks[] = {
    {GamePlaySkillFuncType::GPSF_GetSunGoldNow, MakePerk<GPSkillGetSunGoldNow>},
    {GamePlaySkillFuncType::GPSF_ChangeMergeLvItemGenRate, MakePerk<GPSkillChangeMergeLvItemGenRate>},
    {GamePlaySkillFuncType::GPSF_SynthesisUpgradeProb, MakePerk<GPSkillSynthesisUpgradeProb>},
};

}  // namespace

std::span<const GamePlaySkillRow> BoardPerks() { return kPerks; }

}  // namespace BattleCore
