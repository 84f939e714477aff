// Perks about the items that come: which, how many and at which level.
#include "battle/board/battle_merge_mgr.h"
#include "battle/board/battle_random_item_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/perk/game_play_skill_base.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"

namespace BattleCore {
namespace {

// Gives an item now, or with the next refresh.
void GiveItem(BattlePlayer& player, int32_t itemID, int32_t mergeLv, bool isNow) {
  if (isNow) return player.m_mergeMgr->CreateItem(itemID, mergeLv);
  player.m_mergeMgr->AddGPSkillItemData({itemID, mergeLv});
}

// Gives a plant, when the player knows it.
struct GPSkillNextRandomAddItem : GamePlaySkillBase {
  void OnStart() override {
    const int32_t item = IntParam(0);
    const BattlePlantMgr& plants = *Player().m_plantMgr;
    if (!IsNewSelect() || !Context().cfg->Plant.GetPlantCfg(item)) return;
    if (!plants.CheckGoIntoBattlePlant(item) && !plants.CheckHasFormula(item)) return;
    GiveItem(Player(), item, IntParam(1), IntParam(2) == 0);
  }
};

// Gives some items of a library.
struct GPSkillAddMoreStoreItem : GamePlaySkillBase {
  void OnStart() override {
    if (!IsNewSelect()) return;
    const auto* rows = Player().m_randomItemMgr->RandomItem(IntParam(0), IntParam(1), false);
    if (!rows) return;
    for (const BattleItemRandomLibCfg& row : *rows) GiveItem(Player(), row.ItemID, row.mergeLv, IntParam(2) == 0);
  }
};

// Each refresh brings more groups of items.
struct GPSkillAddMoreStoreCnt : GamePlaySkillBase {
  void OnStart() override { Player().m_randomItemMgr->AddRandomCnt(IntParam(0)); }
};

// These make items likelier: one item, those of a merge level, of a type and its groups, or of a plant.
struct GPSkillAddRandomItemWidget : GamePlaySkillBase {
  void OnStart() override { Player().m_randomItemMgr->AddRandomItemWidgetRatio(IntParam(0), Param(1)); }
};
struct GPSkillChangeMergeLvItemGenRate : GamePlaySkillBase {
  void OnStart() override { Player().m_GPSkillTempData->m_dicMergeLvItemGenRate[IntParam(0)] += Param(1); }
};
struct GPSkillAddGridRate : GamePlaySkillBase {
  void OnStart() override {
    GPSkillTempData& perks = *Player().m_GPSkillTempData;
    if (IntParam(0) != 0) perks.m_dicItemTypeGenRate[IntParam(0)] += Param(2);
    if (IntParam(1) != 0) perks.m_dictGroupTypeGenRate[IntParam(1)] += Param(2);
  }
};
struct GPSkillAddSpecifiedPlantRate : GamePlaySkillBase {
  void OnStart() override { Player().m_GPSkillTempData->m_dicItemIDGenRate[IntParam(0)] += Param(1); }
};

// An extra item comes with some luck.
struct GPSkillAddUniversalPlant : GamePlaySkillBase {
  void OnStart() override {
    Player().m_randomItemMgr->AddRandomExtraItemWidgetRatio(IntParam(0), TenThousandths(1));
  }
};

// A plant is always offered at a certain merge level.
struct GPSkillChangeSpecifiedPlantRefreshLv : GamePlaySkillBase {
  void OnStart() override { Player().m_mergeMgr->SetPlantRefreshLv(IntParam(0), IntParam(1)); }
};

// A plant is offered at a certain merge level by chance, a few times. The times that are left go on in the next
// stage. Of several such perks for one plant the first one counts.
struct GPSkillChangeSpecifiedPlantRefreshLvByCnt : GamePlaySkillBase {
  void OnStart() override {
    const bool isCarried = CarriedParam() > 0;
    if (!IsNewSelect() && !isCarried) return;
    const int32_t count = isCarried ? CarriedParam() : IntParam(2);
    Chances().Add(IntParam(0), {IntParam(0), IntParam(1), count, Param(3)});
  }
  int32_t GetParam() const override { return Chances().Get(IntParam(0)).m_refreshCnt; }
  FlatMap<int32_t, plantRefreshLvData>& Chances() const {
    return Player().m_GPSkillTempData->m_gpSkillChangPlantRefreshLv;
  }
};

}  // namespace

std::span<const GamePlaySkillRow> ItemPerks() {
  static constexpr GamePlaySkillRow kPerks[] = {
      {GamePlaySkillFuncType::GPSF_NextRandomAddItem, MakePerk<GPSkillNextRandomAddItem>},
      {GamePlaySkillFuncType::GPSF_AddRandomItemWidget, MakePerk<GPSkillAddRandomItemWidget>},
      {GamePlaySkillFuncType::GPSF_ChangeMergeLvItemGenRate, MakePerk<GPSkillChangeMergeLvItemGenRate>},
      {GamePlaySkillFuncType::GPSF_AddMoreStoreCnt, MakePerk<GPSkillAddMoreStoreCnt>},
      {GamePlaySkillFuncType::GPSF_AddUniversalPlant, MakePerk<GPSkillAddUniversalPlant>},
      {GamePlaySkillFuncType::GPSF_AddGridRate, MakePerk<GPSkillAddGridRate>},
      {GamePlaySkillFuncType::GPSF_ChangeSpecifiedPlantRefreshLv, MakePerk<GPSkillChangeSpecifiedPlantRefreshLv>},
      {GamePlaySkillFuncType::GPSF_AddSpecifiedPlantRate, MakePerk<GPSkillAddSpecifiedPlantRate>},
      {GamePlaySkillFuncType::GPSF_AddMoreStoreItem, MakePerk<GPSkillAddMoreStoreItem>},
      {GamePlaySkillFuncType::GPSF_ChangeSpecifiedPlantRefreshLvByCnt,
       MakePerk<GPSkillChangeSpecifiedPlantRefreshLvByCnt>},
  };
  return kPerks;
}

}  // namespace BattleCore
