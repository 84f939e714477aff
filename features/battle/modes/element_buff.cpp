/*
 * Shows how many plants of the chapter's element stand on the board and which gear that count
 * reaches. Events about the plant count and the start of play lead to Refresh, which rewrites the
 * short line, marks the detail panel as out of date and plays the flash when the gear has risen.
 * RefreshDetail does the costlier lists, and only while the panel is open and the mark is set.
 * Both share m_reached, which is a position in the config rows and not a row's Gear value.
 */
#include "features/battle/modes/element_buff.h"

#include <algorithm>

#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/core/battle_fetters.h"
#include "config/rows/challenge.h"
#include "config/rows/plant.h"
#include "features/battle/hud/battle_hud.h"
#include "features/battle/modes/stored_gold.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

using BattleCore::BattlePlayer;

namespace {

// A plant without a config row counts as 0, so RefreshDetail can still sort it.
int32_t QualityOf(int32_t plant) {
  const auto row = PlantTables().GetPlantConfig(plant);
  return row ? static_cast<int32_t>(row->Quality) : 0;
}

}  // namespace

void BattleElementBuffDescItem::Init(const ResDef::FetterBuffShowConfig& row, int32_t element, bool isReached) {
  const std::string text = Format(row.Desc, UICommonCfg::GetMagicName(element, true));  // perhaps named
  m_textDesc->SetText(Colored(isReached ? House::Enough.Dark : House::Done.Dark, text));
}

void BattleElementBuffWidget::RegisterEvent() {
  AddUIEvent<&BattleElementBuffWidget::Refresh>(IBattleLogicEvent_Event::OnPlayerPlantEntityCntChg);
  AddUIEvent<&BattleElementBuffWidget::Refresh>(IBattleLogicEvent_Event::OnGameplayStart);
}

void BattleElementBuffWidget::OnCreate() {
  m_which = GetElementOfChapter();
  const int32_t attribute = m_which.element > 0 ? UICommonCfg::GetAttrTypeByMagicType(m_which.element) : 0;
  const std::string icon = UICommonCfg::GetPlantAttrTypImgName(attribute, true);
  if (!icon.empty()) m_imgAttr->SetSprite(icon);
  Refresh();
}

void BattleElementBuffWidget::Refresh() {
  const BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  if (!player) return;
  const auto& rows = GetCurBattleFetterBuffShowCfgs();
  const int32_t count = PlantsOnBoard(*player, m_which).Count();
  const int32_t reached = GearReached(count);
  std::vector<int32_t> gears;
  for (const auto& row : rows) gears.push_back(row->Gear);
  m_textCurGear->SetText(std::to_string(count));
  m_textTotalGearInfo->SetText(GearLine(gears, reached, House::Enough.Dark));
  // This must come before the check below, since RefreshDetail returns at once without the mark.
  // While the panel is closed the mark stays set until the next opening.
  m_isDetailDirty = true;
  // Stored before RefreshDetail, which compares each row's position with it. It follows the gear
  // down as well: going from 1 to 0 and back to 1 plays the flash for 1 again.
  const int32_t before = std::exchange(m_reached, reached);
  if (m_goDetail->ActiveSelf()) RefreshDetail();
  if (reached > before) {
    m_flash.Play(m_tfEffDown, m_tfEffTop, rows[static_cast<size_t>(reached)]->ReportDesc);
  }
}

void BattleElementBuffWidget::OnClickShowDetailBtn() {
  if (m_goDetail->ActiveSelf()) return OnClickCloseDetailBtn();
  m_goDetail->SetActive(true);
  if (BattleHud* hud = BattleHud::Open())
    hud->OnPanelOpen(Delegate<void()>::Of<&BattleElementBuffWidget::OnClickCloseDetailBtn>(this));
  RefreshDetail();
}

// Lists the plants that stand on the board first, then the rarer ones.
void BattleElementBuffWidget::RefreshDetail() {
  const BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  // The player is checked first, so that a call without one leaves the mark set for a later try.
  if (!player || !std::exchange(m_isDetailDirty, false)) return;
  const auto& rows = GetCurBattleFetterBuffShowCfgs();
  ShowAll(m_gears, rows, m_tfBuffInfoContent, m_itemBuffInfo,
          [&](auto& item, auto& row, int32_t gear) { item.Init(*row, m_which.element, gear == m_reached); });
  const BattleCore::IdSet onBoard = PlantsOnBoard(*player, m_which);
  const BattleCore::OrderedList<int32_t> lineUp = PlantsOfLineUp(*player, m_which);
  std::vector<int32_t> plants;
  for (int32_t id : lineUp) plants.push_back(id);
  const auto rank = [&](int32_t id) {
    // Compared from left to right and sorted downwards: (true, 2, 7) comes before (false, 5, 9),
    // because standing on the board outweighs quality. The id settles ties, which keeps the order
    // the same on each rebuild although std::sort isn't stable.
    return std::tuple(onBoard.Contains(static_cast<uint64_t>(id)), QualityOf(id), id);
  };
  std::sort(plants.begin(), plants.end(), [&](int32_t a, int32_t b) { return rank(a) > rank(b); });
  ShowAll(m_plants, plants, m_tfPlantContent, [&](auto& head, auto& plant) {
    head.RefreshPlantSimpleData(plant);
    head.SetShadowMaskActive(!onBoard.Contains(static_cast<uint64_t>(plant)));
  });
}

void BattleElementTowerWidget::OnCreate() {
  CreateWidget<BattleStorageGoldWidget>(m_itemStorageGold);
  CreateWidget<BattleElementBuffWidget>(m_itemElementBuff);
}
