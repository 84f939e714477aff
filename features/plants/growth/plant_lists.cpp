/*
 * Fills two scrolling card lists, one with normal plants and one with hybrids, from the current
 * player's PlantDataMgr. Each page keeps the element picked on its attribute tab in m_magicType
 * and reads the list anew when the tab or a game event asks for it. A click on a card raises an
 * event with the plant's data. The normal page also shows the fight slots, and puts the shared
 * manager on plan 1 before it reads anything from it.
 */
#include "features/plants/growth/plant_lists.h"

#include "game/chapter/select_chapter_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IFashionUI.h"
#include "game/event/IPlantUI.h"
#include "game/event/ITuJianUI.h"
#include "game/event/embattle_page_type.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/handbook.h"
#include "proto/plant.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/show_grid.h"
#include "ui/window/ui_sys.h"

namespace {
using PlantList = UILoopListViewWidget<PlantItemGroup>;
using Chosen = PlantAttrTypeTabWidget::Chosen;

int32_t MagicTypeOf(ResDef::ActorAttrDataType type) {
  return UICommonCfg::GetSkillMagicTypeByAttrType(static_cast<int32_t>(type));
}

// Shows the cards from the start of the list, whatever was in sight before.
void ShowCards(PlantList& list, net::PlantType plantType, int32_t magicType, const PlantCardItem::Click& onClick) {
  const size_t columns = plantType == net::PlantType::PLANT_TYPE_NORMAL ? 4 : 3;
  // onClick is captured by copy because the list may fill cards after this call has returned, when
  // a reference to the argument would no longer hold.
  ShowGrid(list, CurPlayer()->PlantDataMgr->GetPlanDatasByMagicType(plantType, magicType, false), columns,
           [onClick](PlantCardItem& card, const Ref<PlantData>& plant) {
             card.RefreshData(plant);
             card.BindClickEvent(onClick);
           });
  list.LoopRectView->ResetListView();
}
}  // namespace

// --- normal plants, and which of them fight

void NormalPlantPage::BindMemberProperty() {
  m_list = CreateWidget<PlantList>(m_scrollPlants->GetNode());
  m_slots = CreateWidgetByType<PlantFightItemWeight>(m_tfFightPlants);
}
void NormalPlantPage::RegisterEvent() {
  using Plants = IPlantUI_Event;
  // Bag changes refresh the cards and the red mark but not the slots, which depend on plants,
  // skins and the fight plan.
  RefreshOn<&NormalPlantPage::ShowPlants>(IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                                          IFashionUI_Event::UpdatePlantFashionData, Plants::RefreshFightPlantData,
                                          Plants::RefreshPlayerPlantData);
  RefreshOn<&NormalPlantPage::ShowSlots>(IFashionUI_Event::UpdatePlantFashionData, Plants::RefreshFightPlantData,
                                         Plants::RefreshPlayerPlantData);
}
void NormalPlantPage::OnCreate() {
  CreateWidgetByType<PlantAttrTypeTabWidget>(m_tfAttrTab)
      ->Init(Chosen::Of<&NormalPlantPage::OnClickAttrTab>(this));
  // Only the slots are filled here; the cards wait for the tab's callback or for one of the events
  // above.
  ShowSlots();
}

// The marks on the cards, and their order, are those of the plan for usual chapters, whichever plan is shown
// elsewhere.
void NormalPlantPage::ShowPlants() {
  if (!CurPlayer()) return;
  // Must come before the list and the red mark are read, since both follow the manager's current
  // plan. It changes state that other users of the manager see too.
  CurPlayer()->PlantDataMgr->ChangeFightPlan(1);
  ShowCards(*m_list, net::PlantType::PLANT_TYPE_NORMAL, m_magicType,
            PlantCardItem::Click::Of<&NormalPlantPage::OnClickCard>(this));
  m_tfRed->SetActive(CurPlayer()->PlantDataMgr->IsShowCanEmbattlePlantRedPoint());
}
void NormalPlantPage::ShowSlots() {
  if (!CurPlayer()) return;
  // Set again because events call ShowSlots by itself, and the plan may have been switched
  // elsewhere since ShowPlants ran.
  CurPlayer()->PlantDataMgr->ChangeFightPlan(1);
  m_slots->Show(CurPlayer()->PlantDataMgr, {.CellSpace = {60, 70}});
}

void NormalPlantPage::OnClickAttrTab(ResDef::ActorAttrDataType type) {
  // Stored first, because ShowPlants takes its filter from the member and later refreshes by event
  // reuse it.
  m_magicType = MagicTypeOf(type);
  ShowPlants();
}
void NormalPlantPage::OnClickCard(Handle<PlantCardItem> card) {
  if (card->CurPlantData()) GameEvent::Get<IPlantUI>().OnShowNormalDetailUI(card->CurPlantData());
}
void NormalPlantPage::OnClickFightEditBtn() {
  // While that window exists, a further click does nothing.
  if (UISys::Mgr().GetUIWindowByType("EmbattleUI")) return;
  // The plan to edit follows the selected chapter, so it can differ from plan 1, which this page
  // shows.
  int32_t plan = LevelTables().GetFightPlanByChapterType(SelectChapterDataMgr::Instance().CurSelectChapterId);
  GameEvent::Get<ICommUI>().ShowEmbattleUI(static_cast<net::FIGHT_PLAN_TYPE>(plan), EmbattlePageType::Plant, {});
}

// --- hybrids

void HybridPlantPage::BindMemberProperty() {
  // The list must exist before the tab is set up, as the tab's callback ends in ShowPlants, which
  // dereferences m_list.
  m_list = CreateWidget<PlantList>(m_scrollPlants->GetNode());
  CreateWidgetByType<PlantAttrTypeTabWidget>(m_tfAttrTab)
      ->Init(Chosen::Of<&HybridPlantPage::OnClickAttrTab>(this));
}
void HybridPlantPage::RegisterEvent() {
  // Bag and fight plan events are left out, as this page has neither slots nor a red mark of its
  // own.
  RefreshOn<&HybridPlantPage::ShowPlants>(IPlantUI_Event::RefreshPlayerPlantData,
                                          IFashionUI_Event::UpdatePlantFashionData);
}
void HybridPlantPage::ShowPlants() {
  if (!CurPlayer()) return;
  ShowCards(*m_list, net::PlantType::PLANT_TYPE_HYBRID, m_magicType,
            PlantCardItem::Click::Of<&HybridPlantPage::OnClickCard>(this));
}
void HybridPlantPage::OnClickAttrTab(ResDef::ActorAttrDataType type) {
  m_magicType = MagicTypeOf(type);
  ShowPlants();
}
void HybridPlantPage::OnClickCard(Handle<PlantCardItem> card) {
  if (card->CurPlantData()) GameEvent::Get<IPlantUI>().OnShowHybridDetailUI(card->CurPlantData());
}
void HybridPlantPage::OnClickHybridFormulaBtn() {
  GameEvent::Get<ITuJianUI>().ShowTuJianUI(net::TuJianType::TUJIAN_TYPE_HYBRID_PLANT);
}
