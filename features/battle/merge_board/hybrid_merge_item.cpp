#include "features/battle/merge_board/hybrid_merge_item.h"

#include "battle/actor/plant_entity.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/plant_display.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"

using BattleCore::PlantEntity;

void HybridMergeItem::BindMemberProperty() {
  constexpr uint32_t kGlow = 336;
  CreateUIEffect(kGlow, m_tfEffLoop1);
}

void HybridMergeItem::Init(const FormulaData& formulaData, bool hasMoved) {
  if (hasMoved || m_formulaData != formulaData) m_isNew.Restart();
  const bool isTapped = bool(m_xiaoShiTimer);
  if (m_formulaData == formulaData && (isTapped || m_btnHybrid->GetNode()->ActiveSelf())) return;
  EndTimer(m_xiaoShiTimer);
  m_btnHybrid->SetActive(true);
  m_tfEffXiaoShi->SetActive(false);
  m_formulaData = formulaData;
  const auto view = PlantTables().GetPlantViewConfig(formulaData.HybridPlantID);
  if (view) UISpriteHelper::SetSprite(m_imgIcon, view->ViewInfo[0].BookIcon);
}

// Once a hybrid is made, another offer comes to its place: the second of two quick taps isn't meant for it.
void HybridMergeItem::OnClickHybridBtn() {
  constexpr float kSeconds = 0.1f;
  if (m_isNew || BattleSys::Instance().Offers.PlayerIsCtrlMerge() || m_xiaoShiTimer) return;
  m_tfEffXiaoShi->SetActive(true);
  m_btnHybrid->SetActive(false);
  m_xiaoShiTimer = After<&HybridMergeItem::HybridMerge>("HybridMergeItem", kSeconds);
}

// The smaller plant goes to the larger one, and an item that waits goes to a plant on the field.
void HybridMergeItem::HybridMerge() {
  BattleCoreSys& core = ShownBattle();
  const BattleCore::BattlePlayer* player = core.GetCurBattlePlayer();
  if (!player) return;
  const FormulaData& formula = m_formulaData;
  if (formula.FormulaItem_2 != 0) {
    core.MergeItemPlant(formula.FormulaItem_1, formula.FormulaItem_2, 0);
    return;
  }
  PlantEntity* first = player->m_plantMgr->GetPlantByActorID(formula.FormulaActor_1);
  if (formula.FormulaItem_1 != 0) {
    if (first) core.MoveItemPlant(formula.FormulaItem_1, 0, first->GridIdx());
    return;
  }
  PlantEntity* second = player->m_plantMgr->GetPlantByActorID(formula.FormulaActor_2);
  if (!first || !second) return;
  if (second->GraphData().GridCnt < first->GraphData().GridCnt) std::swap(first, second);
  core.MoveItemPlant(0, first->ActorID, second->GridIdx());
}
