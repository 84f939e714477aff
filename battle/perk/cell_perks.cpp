// Perks about the cells of the board.
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/config/battle_config_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/frame/random_util.h"
#include "battle/level/battle_level_logic.h"
#include "battle/perk/game_play_skill_base.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/grid_effect_data_mgr.h"

namespace BattleCore {
namespace {

// Pieces may be used for single cells.
struct GPSkillGridCutting : GamePlaySkillBase {
  void OnStart() override { Player().m_GPSkillTempData->m_canClipGrid = true; }
};

struct GPSkillRotateGrid : GamePlaySkillBase {
  void OnStart() override {
    // Without a check of IsNewSelect(), both the flag and the event come again when the perk
    // returns in a later stage.
    Player().CanRotateGrid = true;
    Context().logic->SendVisualEvent(EntityVisualEvent::PLAYER_LEARN_ROTATE_GRID_SKILL, Player().PlayerID,
                                     Queueing::Merge);
  }
};

// Unlocks cells with pieces that come from nowhere.
struct GPSkillAddGrid : GamePlaySkillBase {
  void OnStart() override {
    BattleMapGridMgr& cells = *Player().m_mapGridMgr;
    // HasLockGrid() is asked before each draw, because PickAllButLast() needs a list with at least
    // one entry. With IntParam(0) at 3 and two locked cells, the loop ends as soon as no locked
    // cell is left.
    for (int32_t i = 0; IsNewSelect() && i < IntParam(0) && cells.HasLockGrid(); ++i) {
      // The list is fetched anew each round, so the draw goes by the cells still locked. Of three
      // locked cells only the first two can come up.
      cells.UnLockGridByItem(IntParam(1), PickAllButLast(cells.GetAllLockGrid())->GridIdx);
    }
  }
};

// Has no effect, by design.
struct GPSkillFreezeGrid : GamePlaySkillBase {};

// Cells get a state until the perk is gone.
struct SpecialGridPerk : GamePlaySkillBase {
  // Cell and state together name what OnDestroy() takes back, so two states on one cell are two
  // entries.
  struct Made {
    int32_t gridIdx;
    MapGridState state;
    bool operator==(const Made&) const = default;
  };
  OrderedList<Made> made;

  void MakeState(const MapGridStateConfig& row) {
    const auto free = Player().m_mapGridMgr->GetAllUnLockGrid();
    // On an empty list PickAllButLast() would draw below -1 and index a list that has no entries.
    if (free.Empty()) return;
    const Made place{PickAllButLast(free)->GridIdx, static_cast<MapGridState>(uint32_t{row.StateID})};
    Player().m_mapGridMgr->CreateMapGridEntity(place.gridIdx, place.state, row.Param[0], true);
    // Draws are independent, so the same cell can come up twice with the same state. It is noted
    // once, and OnDestroy() then removes that pair once.
    if (!made.Contains(place)) made.Add(place);
  }
  void OnDestroy() override {
    for (const Made& each : made) Player().m_mapGridMgr->RemoveMapGridStateByIdx(each.gridIdx, each.state);
    made.Clear();
  }
};

struct GPSkillGenerateRandomSpecialGrid : SpecialGridPerk {
  void OnStart() override {
    // A perk that comes back in a later stage makes no cells. Its list stays empty, so its
    // OnDestroy() removes nothing either.
    if (!IsNewSelect()) return;
    RowList<MapGridStateConfig> all, drawn;
    for (const MapGridStateConfig& row : Context().cfg->Battle.GetMapGridStateConfigList()) all.Add(&row);
    // Draws rows by their Weight with no row filtered out. A negative IntParam(0) is raised to 0
    // before it is used as the number of draws.
    RandomUtil::RandomItem(
        Context(), all, std::max(IntParam(0), 0), [](const MapGridStateConfig* row) { return row->Weight; },
        [](const MapGridStateConfig*) { return true; }, drawn, true);
    for (const MapGridStateConfig* row : drawn) MakeState(*row);
  }
};

struct GPSkillGenerateSpecifiedSpecialGrid : SpecialGridPerk {
  void OnStart() override {
    const MapGridStateConfig* row = Context().cfg->Battle.GetMapGridStateConfig(IntParam(0));
    // An unknown state id gives a null row and no cells. Each round picks its cell anew, so
    // IntParam(1) at 3 may end up with fewer than three different cells.
    for (int32_t i = 0; IsNewSelect() && row && i < IntParam(1); ++i) MakeState(*row);
  }
};

// Plants of a kind give a build to the plants around them. The same effect is added again by every merge stage.
struct GPSkillAddAffixToGridTarget : GamePlaySkillBase {
  void OnStart() override {
    // A new pick adds the effect at once, while a returning perk waits for the next stage to
    // begin. Picked now and kept through two stage starts, it has called AddEffectFunc() three
    // times.
    if (IsNewSelect()) OnFightStageStart();
  }
  void OnFightStageStart() override {
    Player().m_gridEffectDataMgr->AddEffectFunc(IntParam(0), IntParam(1), IntParam(2));
  }
};

// Plants of a kind make all plants of an element stronger.
struct GPSkillAddCommonAttrToXGridPlantAfterDeploy : GamePlaySkillBase {
  // Runs for returning perks too, as IsNewSelect() isn't asked. The effect carries the perk's own
  // id in onlyEffectID, and an unknown grid effect id registers nothing.
  void OnStart() override {
    const BattleGridEffectCfg* row = Context().cfg->Plant.GetGridEffectCfg(IntParam(1));
    if (!row) return;
    GridFullEffectFuncData effect;
    effect.ownerPlantId = IntParam(0);
    effect.onlyEffectID = CurCfg().GPSkillId;
    effect.maxActiveNum = row->MaxActiveNum;
    effect.MagicTargetType = row->TriggerParam[0];
    effect.AttrLibraryID = row->TriggerParam[1];
    Player().m_gridEffectDataMgr->AddNewFullEffect(effect);
  }
};

}  // namespace

std::span<const GamePlaySkillRow> CellPerks() {
  // Must stay static: the returned span only points at the rows, and JoinPerks() reads them after
  // this function has returned.
  static constexpr GamePlaySkillRow kPerks[] = {
      {GamePlaySkillFuncType::GPSF_AddAffixToGridTarget, MakePerk<GPSkillAddAffixToGridTarget>},
      {GamePlaySkillFuncType::GPSF_AddCommonAttrToXGridPlantAfterDeploy,
       MakePerk<GPSkillAddCommonAttrToXGridPlantAfterDeploy>},
      {GamePlaySkillFuncType::GPSF_GridCutting, MakePerk<GPSkillGridCutting>},
      {GamePlaySkillFuncType::GPSF_GridRotation, MakePerk<GPSkillRotateGrid>},
      {GamePlaySkillFuncType::GPSF_AddGrid, MakePerk<GPSkillAddGrid>},
      {GamePlaySkillFuncType::GPSF_FreezeGrid, MakePerk<GPSkillFreezeGrid>},
      {GamePlaySkillFuncType::GPSF_GenerateRandomSpecialGrid, MakePerk<GPSkillGenerateRandomSpecialGrid>},
      {GamePlaySkillFuncType::GPSF_GenerateSpecifiedSpecialGrid, MakePerk<GPSkillGenerateSpecifiedSpecialGrid>},
  };
  return kPerks;
}

}  // namespace BattleCore
