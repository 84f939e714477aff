// Perks that go up in steps: with the kinds of plants on the board, the levels of hybrids, or the builds of a set.
#include "battle/actor/plant_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/battle_config_mgr.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/perk/game_play_skill_base.h"
#include "battle/perk/perk_attributes.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/game_play_skill_ctrl.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/player_manager.h"

namespace BattleCore {
namespace {

using Gear = GamePlayGearLibConfig;

// The last step that the number reaches, before the first one that it doesn't. Null when there is none.
const Gear* GearOf(const BattleContext& context, uint32_t library, int64_t number) {
  const Gear* reached = nullptr;
  for (const Gear* gear : context.cfg->GamePlaySkill.GetGamePlayGearibCfgs(library)) {
    if (gear->Gear.AsInt() > number) break;
    reached = gear;
  }
  return reached;
}

// A perk that gives something to all plants and the hero, by steps. A new step replaces what the last one gave.
struct GearPerk : GamePlaySkillBase {
  virtual int32_t CountKinds() const = 0;
  virtual void Give(ActorEntity& actor, const Gear& gear) const = 0;
  virtual void Take(ActorEntity& actor, const Gear& gear) const = 0;

  void OnStart() override { Refresh(nullptr); }
  void OnPlayerPlantEntityCntChg(PlantEntity* plant) override { Refresh(plant); }

  void Refresh(PlantEntity* newPlant) {
    const Gear* gear = GearOf(Context(), IntParam(0), CountKinds());
    const Gear* before = std::exchange(m_gear, gear);
    if (before && before != gear) {
      ForAll([&](ActorEntity& actor) {
        if (&actor != newPlant) Take(actor, *before);
      });
    }
    if (gear && before != gear) {
      ForAll([&](ActorEntity& actor) { Give(actor, *gear); });
    } else if (gear && newPlant) {
      Give(*newPlant, *gear);
    }
  }
  void ForAll(auto call) const {
    for (PlantEntity* plant : Player().m_plantMgr->GetAllPlantEntityList()) call(*plant);
    if (Player().MainPlayerEntity()) call(*Player().MainPlayerEntity());
  }
  const Gear* m_gear = nullptr;
};

struct GPSkillAddGearAttrByPlantTypeNum : GearPerk {
  int32_t CountKinds() const override { return Player().m_plantMgr->GetFightPlantTypeNum(0); }
  const AttrLibrary& Attributes(const Gear& gear) const {
    return Context().cfg->Attr.GetCommAttrLibCfg(gear.CommAttrLibID);
  }
  void Give(ActorEntity& actor, const Gear& gear) const override {
    AddLibrary(*actor.SkillAttr, Attributes(gear));
  }
  void Take(ActorEntity& actor, const Gear& gear) const override {
    RemoveLibrary(*actor.SkillAttr, Attributes(gear));
  }
  // Nothing happens for a plant of another element than the perk's, although all elements are counted.
  void OnPlayerPlantEntityCntChg(PlantEntity* plant) override {
    const int32_t element = IntParam(1);
    if (!plant || element == 0 || static_cast<int32_t>(plant->GetPlantMagicType()) == element) Refresh(plant);
  }
};

// May count the plants of the player's whole side.
struct GPSkillAddGearBuffByPlantTypeNum : GearPerk {
  bool CountsFriends() const { return IntParam(2) > 0; }
  int32_t CountKinds() const override {
    const uint32_t element = IntParam(1);
    return CountsFriends() ? Context().playerMgr->GetSameSidePlayerPlantTypeNum(Player().Side(), element)
                           : Player().m_plantMgr->GetFightPlantTypeNum(element);
  }
  void Give(ActorEntity& actor, const Gear& gear) const override { AddOwnBuff(actor, gear.BuffID); }
  void Take(ActorEntity& actor, const Gear& gear) const override { actor.BuffMgr->RmvBuff(gear.BuffID); }
  void OnOtherPlayerEntityCntChg(BattlePlayer& other, PlantEntity*) override {
    if (CountsFriends() && other.Side() == Player().Side()) Refresh(nullptr);
  }
};

// One step for the whole battle, by the sum of the levels of the player's hybrids.
struct GPSkillAddGearBuffBuildByHybridTechLvSum : GamePlaySkillBase {
  void OnInit() override { m_gear = GearOf(Context(), IntParam(0), Player().GetHybridPlantLevelSum()); }
  void OnStart() override {
    if (!m_gear) return;
    for (PlantEntity* plant : Player().m_plantMgr->GetAllPlantEntityList()) AddOwnBuff(*plant, m_gear->BuffID);
    if (Player().MainPlayerEntity()) AddOwnBuff(*Player().MainPlayerEntity(), m_gear->BuffID);
    if (m_gear->BuildID != 0) Player().m_affixDataMgr->AddAffix(m_gear->BuildID, 0, IsNewSelect());
  }
  void OnPlayerPlantEntityCntChg(PlantEntity* plant) override {
    if (m_gear && plant) AddOwnBuff(*plant, m_gear->BuffID);
  }
  const Gear* m_gear = nullptr;
};

// Builds that count as a set. The more of them the player has, the better the build that the set brings.
struct GPSkillBuildFetter : GamePlaySkillBase {
  GPSkillTempData& State() const { return *Player().m_GPSkillTempData; }

  void OnInit() override {
    m_fetter = Context().cfg->BuildFetter.GetBuildFetterCfg(IntParam(0));
    if (m_fetter) State().m_buildFetterCfg = m_fetter;
  }
  // Counts all builds that the player has, those of earlier stages too.
  void OnStart() override {
    Reset();
    IdSet seen;
    for (const auto& affix : Player().m_affixDataMgr->GetAllEffectDataList()) {
      const uint32_t build = affix->AffixID;
      Count(build);
      seen.Add(build);
    }
    for (const GamePlaySkillBase* perk : Player().m_gpSkillCtrl->GetAllGpskill()) {
      const uint32_t build = perk->FromBuildID;
      if (build != 0 && seen.Add(build)) Count(build);
    }
    for (const GPSkillData& carried : Player().CreateParam().GPSkillDataList) {
      if (carried.FromBuildID != 0 && !seen.Contains(carried.FromBuildID)) Count(carried.FromBuildID);
    }
    Player().SendVisualEvent(EntityVisualEvent::LEVEL_EVENT_BUILD_FETTER);
  }
  void OnProcessBuild(uint32_t buildId) override {
    if (Count(buildId)) Player().SendVisualEvent(EntityVisualEvent::LEVEL_EVENT_BUILD_FETTER);
  }
  void OnDestroy() override {
    Reset();
    m_fetter = nullptr;
  }

  // Counts a build. True when the set now brings another build.
  bool Count(uint32_t buildId) {
    if (!IsOfSet(buildId) || State().m_fetterInCondBuilds.Contains(buildId)) return false;
    State().m_fetterInCondBuilds.Add(buildId);
    uint32_t reward = 0;
    for (const BuildFetterGearCfg* gear : Context().cfg->BuildFetter.GetBuildFetterGearCfgList(m_fetter->GearID)) {
      if (State().m_fetterInCondBuilds.Count() >= gear->Gear) reward = gear->BuildID;
    }
    const uint32_t before = State().m_triggerFetterBuild;
    if (reward == before) return false;
    if (before != 0) Player().m_affixDataMgr->RmvAffix(before, 0);
    State().m_triggerFetterBuild = reward;
    Player().m_affixDataMgr->AddAffix(reward, 0, true);
    return true;
  }
  bool IsOfSet(uint32_t buildId) const {
    if (!m_fetter) return false;
    for (const auto* row : Context().cfg->BuildFetter.GetBuildFetterCondCfgList(m_fetter->BuildConLibID)) {
      if (row->BuildID == buildId) return true;
    }
    return false;
  }
  void Reset() {
    const uint32_t reward = std::exchange(State().m_triggerFetterBuild, 0);
    if (reward != 0) Player().m_affixDataMgr->RmvAffix(reward, 0);
    State().m_fetterInCondBuilds.Clear();
  }
  const BuildFetterCfg* m_fetter = nullptr;
};

}  // namespace

std::span<const GamePlaySkillRow> GearPerks() {
  static constexpr GamePlaySkillRow kPerks[] = {
      {GamePlaySkillFuncType::GPSF_AddGearAttrByPlantTypeNum, MakePerk<GPSkillAddGearAttrByPlantTypeNum>},
      {GamePlaySkillFuncType::GPSF_AddGearBuffByPlantTypeNum, MakePerk<GPSkillAddGearBuffByPlantTypeNum>},
      {GamePlaySkillFuncType::GPSF_AddGearBuffBuildByHybridTechLvSum,
       MakePerk<GPSkillAddGearBuffBuildByHybridTechLvSum>},
      {GamePlaySkillFuncType::GPSF_BuildFetter, MakePerk<GPSkillBuildFetter>},
  };
  return kPerks;
}

}  // namespace BattleCore
