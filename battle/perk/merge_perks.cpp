// Perks about merging, and those that raise or change plants of the board.
#include "battle/actor/plant_entity.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/perk/game_play_skill_base.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"

namespace BattleCore {
namespace {

GamePlaySkillFuncType FuncTypeOf(const GamePlaySkillCfg& perk) {
  return static_cast<GamePlaySkillFuncType>(int32_t{perk.FuncType});
}

// Raises `count` plants by `levels`, and tells the player. Plants of any kind when `plantID` is 0.
void RaisePlants(const GamePlaySkillCfg& perk, BattlePlayer& player, int32_t count, int32_t levels,
                 int32_t plantID) {
  OrderedList<RandomPlantUpLvData> raised;
  player.m_plantMgr->RandomUpPlant(count, levels, plantID, &raised);
  player.Context().logic->SendVisualRecord<GPSkillUpPlantLvParam>(
      EntityVisualEvent::LEVEL_GP_SKILL_UP_PLANT_LV, [&](auto& record) {
        record = {player.PlayerID, raised, FuncTypeOf(perk), {}};
      });
}

struct GPSkillUpgradeSpecifiedPlantLv : GamePlaySkillBase {
  void OnStart() override {
    if (!IsNewSelect() || !Player().MainPlayerEntity()) return;
    RaisePlants(CurCfg(), Player(), IntParam(1), IntParam(2), IntParam(0));
  }
};

// Raises plants of all levels, or without a message those of one level: all of these when the count is 0.
struct GPSkillRandomXPlantPiecesUpLevel : GamePlaySkillBase {
  void OnStart() override {
    const int32_t count = IntParam(0), levels = IntParam(1), ofLevel = IntParam(2);
    if (!IsNewSelect() || !Player().MainPlayerEntity()) return;
    if (ofLevel == 0) return RaisePlants(CurCfg(), Player(), count, levels, 0);
    BattlePlantMgr& plants = *Player().m_plantMgr;
    OrderedList<PlantEntity*> candidates;
    for (PlantEntity* plant : plants.GetAllPlantEntityList()) {
      if (plant->MergeLv() == ofLevel && !plant->IsMaxLv()) candidates.Add(plant);
    }
    if (count == 0) {
      for (PlantEntity* plant : candidates) plants.UpPlantLv(*plant, levels);
      return;
    }
    for (int32_t i = 0; i < count && !candidates.Empty(); ++i) {
      const int32_t picked = Context().Next(0, candidates.Count());
      plants.UpPlantLv(*candidates[picked], levels);
      candidates.RemoveAt(picked);
    }
  }
};

// Turns plants into another kind: first those of a merge level, then those above it.
struct GPSkillRandomPlantToUniversalPlant : GamePlaySkillBase {
  void OnStart() override {
    if (!IsNewSelect()) return;
    for (int32_t i = 0; i < IntParam(0); ++i) {
      PlantEntity* plant = PickPlant();
      if (!plant) continue;
      const int32_t oldID = plant->PlantID(), oldLevel = plant->MergeLv();
      Player().m_plantMgr->ChangePlantToNewPlant(*plant, IntParam(1));
      Context().logic->SendVisualRecord<GPSkillChangPlantRefreshLv>(
          EntityVisualEvent::LEVEL_GP_SKILL_CHG_PLANT_REFRESH_LV, [&](auto& record) {
            record = {Player().PlayerID, oldID, oldLevel, FuncTypeOf(CurCfg())};
          });
    }
  }
  PlantEntity* PickPlant() const {
    for (int32_t i = 0; i < IntParam(3); ++i) {
      const auto plants = Player().m_plantMgr->GetAllPlantByMergeLv(IntParam(2) + i, IntParam(1), true);
      if (!plants.Empty()) return PickAllButLast(plants);
    }
    return nullptr;
  }
};

// When a hybrid is made, one of its parts may stay on the board.
struct GPSkillKeepRandomPlants : GamePlaySkillBase {
  void OnStart() override {
    Player().m_GPSkillTempData->m_dicKeepHybridGenRate[IntParam(0)] += FP(IntParam(1)) * FP::EN4;
  }
};

// Two different plants merge like equal ones. Of several such perks for one plant the first one counts.
struct GPSkillMergeAPlantsUpgradeBPlant : GamePlaySkillBase {
  void OnStart() override {
    const uint32_t a = IntParam(0), b = IntParam(1), raised = IntParam(2);
    Player().m_GPSkillTempData->m_mergeABPlantDatas.Add(raised, {a, b, raised});
  }
};

// A plant may rise by more levels when it is merged. Of several such perks for one plant the first one counts.
struct GPSkillSynthesisUpgradeProb : GamePlaySkillBase {
  void OnStart() override {
    const uint32_t plant = IntParam(0), levels = IntParam(2);
    Player().m_GPSkillTempData->m_mergeLvUpDatas.Add(plant, {plant, levels, TenThousandths(1)});
  }
};

// A plant of this kind may take in another plant of its kind.
struct GPSkillUpgradeBySwallowingPlantLevel : GamePlaySkillBase {
  void OnStart() override {
    OrderedList<int32_t>& plants = Player().m_GPSkillTempData->m_listSwallowPlant;
    if (!plants.Contains(IntParam(0))) plants.Add(IntParam(0));
    if (IsNewSelect()) Player().SendVisualEvent(EntityVisualEvent::LEVEL_GP_SKILL_SWALLOWING_PLANT);
  }
};

// Merges may raise other plants.
struct GPSkillMergeRandomPlantLevelUp : GamePlaySkillBase {
  void OnStart() override {
    GPSkillTempData& perks = *Player().m_GPSkillTempData;
    perks.m_mergeRandomRate = TenThousandths(0);
    perks.m_mergeRandomNum = IntParam(1);
    perks.m_mergeRandomLv = IntParam(2);
  }
};

}  // namespace

std::span<const GamePlaySkillRow> MergePerks() {
  static constexpr GamePlaySkillRow kPerks[] = {
      {GamePlaySkillFuncType::GPSF_RandomXPlantPiecesUpLevel, MakePerk<GPSkillRandomXPlantPiecesUpLevel>},
      {GamePlaySkillFuncType::GPSF_UpgradeSpecifiedPlantLv, MakePerk<GPSkillUpgradeSpecifiedPlantLv>},
      {GamePlaySkillFuncType::GPSF_KeepRandomPlants, MakePerk<GPSkillKeepRandomPlants>},
      {GamePlaySkillFuncType::GPSF_MergeAPlantsUpgradeBPlant, MakePerk<GPSkillMergeAPlantsUpgradeBPlant>},
      {GamePlaySkillFuncType::GPSF_SynthesisUpgradeProb, MakePerk<GPSkillSynthesisUpgradeProb>},
      {GamePlaySkillFuncType::GPSF_UpgradeBySwallowingPlantLevel, MakePerk<GPSkillUpgradeBySwallowingPlantLevel>},
      {GamePlaySkillFuncType::GPSF_MergeRandomPlantLevelUp, MakePerk<GPSkillMergeRandomPlantLevelUp>},
      {GamePlaySkillFuncType::GPSF_RandomPlantToUniversalPlant, MakePerk<GPSkillRandomPlantToUniversalPlant>},
  };
  return kPerks;
}

}  // namespace BattleCore
