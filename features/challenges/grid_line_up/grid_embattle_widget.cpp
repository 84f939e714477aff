#include "features/challenges/grid_line_up/grid_embattle_widget.h"

#include "config/rows/duel.h"
#include "config/rows/function.h"
#include "config/rows/pet.h"
#include "config/rows/skill_caster.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"
#include "features/challenges/grid_line_up/grid_pages.h"
#include "features/challenges/grid_line_up/tech_level_button.h"
#include "game/event/ICommUI.h"
#include "game/event/IPlantUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/text/tips.h"
#include "proto/plant.h"

using ResDef::FuncType;
using ResDef::PvpDuelFuncID;

enum PvpEmbattleType : int32_t { PVP_EMBATTLE_HYBRID_PLANT, PVP_EMBATTLE_AOSHU, PVP_EMBATTLE_PET };

void GridEmbattleWidget::RegisterEvent() {
  AddUIEvent<&GridEmbattleWidget::RefreshGridFightPlan>(IPlantUI_Event::RefreshGridFightPlan);
  Pointer::OnRelease.Add<&GridEmbattleWidget::OnRelease>(this);
}
void GridEmbattleWidget::OnDestroy() {
  Pointer::OnRelease.Remove<&GridEmbattleWidget::OnRelease>(this);
  // All windows may have been closed without a question. What wasn't saved is forgotten, as opponents are chosen
  // by what the server knows; but the league's line-up is still being saved here.
  if (m_plan && m_plan->PlanType == BattleFightPlanType::PVP) m_plan->ForgetChanges();
}

void GridEmbattleWidget::Init(const Ref<BattleFightPlanData>& plan) {
  m_plan = plan;
  m_board = CreateWidget<PlantBoard>(m_itemBoard);
  m_board->ShowMap(plan->GetEmbattleMapID(), [=](int32_t cell) { return plan->IsGridLock(cell); });

  if (plan->IsNeedAoShuFightPlan()) {
    const auto& slots = AoShuTables().GetAllAoShuSlotCfgs();
    ShowAll(m_ebAoShuSlots, slots, m_tfAoshuNode, m_itemAoShuSlot,
            [&](auto& item, auto& slot) { item.Init(slot, plan); });
  }
  AdjustIconNum(m_ebPetSlots, PetTables().GetAllPetSlotCfg().Count(), m_tfPetNode, m_itemPet);
  for (Handle<FightPetItem> slot : m_ebPetSlots)
    slot->SetClickAddAction(Delegate<void()>::Of<&GridEmbattleWidget::ClickAddAction>(this));

  m_pages = MakeRef<SwitchPageMgr>(m_rectTabContent, m_tfBtUnitPage, this);
  m_pages->SetShareParam(0, Handle<GridEmbattleWidget>(this));
  AddPage<PvpEbHybPlantPage>(PVP_EMBATTLE_HYBRID_PLANT, FuncType::FUNC_TYPE_PLANT, 21001131);
  if (plan->IsNeedAoShuFightPlan())
    AddPage<PvpEbAoShuPage>(PVP_EMBATTLE_AOSHU, FuncType::FUNC_TYPE_AO_SHU, 21150158);
  AddPage<PvpEbPetPage>(PVP_EMBATTLE_PET, FuncType::FUNC_TYPE_PET, 21210082);
  m_pages->SwichPage(PVP_EMBATTLE_HYBRID_PLANT);

  m_actorModel = CreateWidgetByType<UIActorWidget>(m_tfPlayerModel);
  m_actorModel->UpdateMainPlayerModel();
  RefreshUI();
}

template <class Page>
void GridEmbattleWidget::AddPage(int32_t type, FuncType function, int32_t name) {
  if (!FuncOpenMgr::Instance().CheckFuncOpen(function)) return;
  m_pages->BindChildPage<Page>(type, name);
  m_pages->CreateSingleTab<SwitchTabItem>(type, m_itemTab);
  m_pages->SetCustomTabClickAction(type, SwitchTabItem::Click::Of<&GridEmbattleWidget::OnClickTab>(this), type);
}
void GridEmbattleWidget::OnClickTab(Handle<SwitchTabItem> tab) {
  PutBack();
  const auto open =
      Delegate<void()>::Fn(this, [this, page = tab->EventParam1<int32_t>()] { m_pages->SwichPage(page); });
  if (!CheckIsCurPageNeedSavePlan(open)) open();
}

// --- saving

bool GridEmbattleWidget::CheckIsCurPageNeedSavePlan(Delegate<void()> goOn) {
  m_goOn = nullptr;
  if (!m_plan->CheckOriginalPlanAlreadyChanged()) return false;
  const auto save = [this, goOn] {
    m_plan->SaveAllPageLatestPlan();
    m_goOn = goOn;
  };
  const auto drop = [this, goOn] {
    m_plan->ForgetChanges();
    Tell();
    goOn();
  };
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(
      MakeSaveQuestion(Delegate<void()>::Fn(this, drop), Delegate<void()>::Fn(this, save)));
  return true;
}
bool GridEmbattleWidget::TrySaveDirtyPlan() {
  PutBack();
  const bool isChanged = m_plan->CheckOriginalPlanAlreadyChanged();
  if (isChanged) m_plan->SaveAllPageLatestPlan();
  return isChanged;
}

// In some modes a line-up that is good enough is saved without a question, and others are dropped.
void GridEmbattleWidget::OnClickBackBtn() {
  PutBack();
  const int32_t savesFrom = m_plan ? m_plan->SavesOnLeavingFrom() : 0;
  if (savesFrom > 0 && m_plan->InPvpPlanPlantId.Count() >= savesFrom) TrySaveDirtyPlan();
  const auto leave = Delegate<void()>::Fn(this, [this] { OwnerWindow()->Close(); });
  if (savesFrom == 0 && m_plan && CheckIsCurPageNeedSavePlan(leave)) return;
  leave();
}

// --- what is seen

void GridEmbattleWidget::Tell() { GameEvent::Get<IPlantUI>().RefreshGridFightPlan(m_plan->PlanType); }
void GridEmbattleWidget::RefreshGridFightPlan(BattleFightPlanType type) {
  if (m_plan && type == m_plan->PlanType) RefreshUI();
}
void GridEmbattleWidget::RefreshUI() {
  ShowPlants();
  m_textFightVal->SetText(
      G::R(21150157, TextConfigMgr::Numdispose(static_cast<uint64_t>(m_plan->CalcCurPvpEbPlanTotalFightVal()))));
  ShowTechLevel(m_plan->GetInPvpPlantTechSum(), m_btnTechAdd, m_textTechLv);
  RefreshAoshuSlotInfo();
  RefresPetSlotInfo();
}

// The board follows the plan: plants that have left it go, new ones are placed.
void GridEmbattleWidget::ShowPlants() {
  const auto shown = m_board->Plants();
  for (const auto& [cell, plant] : shown) {
    const int32_t* planned = m_plan->InPvpPlanPlantId.Find(plant->PlantId);
    if (!planned || *planned != cell) m_board->Remove(cell);
  }
  const float hold = BattleFightPlanData::DEFAULT_LONG_PRESS_INTERVAL_TIME();
  for (const auto& [plantId, cell] : m_plan->InPvpPlanPlantId) {
    if (m_board->Plants().Contains(cell) || !m_board->HasRoom(plantId, cell)) continue;
    m_board->Place(plantId, cell)
        ->BindPressEventEx(PvpEbPlantMoveItem::Press::Of<&GridEmbattleWidget::OnHoldPlant>(this), {}, {}, {},
                           hold);
  }
}

void GridEmbattleWidget::RefreshAoshuSlotInfo() {
  for (Handle<PvpEbAoShuSlot> slot : m_ebAoShuSlots) slot->RefreshUI();
}
void GridEmbattleWidget::RefresPetSlotInfo() {
  for (size_t i = 0; i < m_ebPetSlots.size(); ++i) {
    const auto slot = static_cast<int32_t>(i) + 1;
    m_ebPetSlots[i]->Init(m_plan->InPvpPlanPetId.Get(static_cast<uint8_t>(slot)), slot, false);
  }
}
void GridEmbattleWidget::ClickAddAction() {
  if (!FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_PET, true))
    return;  // there is no page of pets yet
  constexpr int32_t kOnPetPage = 21220002, kNoneLeft = 21220001;
  const bool isAnyLeft =
      std::ranges::any_of(PetDataMgr::Instance().GetActivePetDataList(),
                          [this](const auto& pet) { return !m_plan->GetACanInPlanPetSlotId(pet->PetId).IsIn; });
  ShowTip(isAnyLeft ? kOnPetPage : kNoneLeft);
}
void GridEmbattleWidget::OnClickTechAddBtn() {
  GameEvent::Get<IPvpUI>().ShowPvpTechDetailUI(m_plan->GetInPvpPlantTechSum());
}

// --- changes

bool GridEmbattleWidget::Add(int32_t plantId, int32_t cell) {
  if (!m_board->IsThere(cell) || !m_plan->CheckCurPlanIsMaxOrMinInPlan(1) || !m_board->HasRoom(plantId, cell))
    return false;
  m_plan->AddNewPlantIdInPvpPlan(plantId, cell);
  Tell();
  return true;
}
void GridEmbattleWidget::TakeOff(int32_t plantId) {
  if (m_plan->RemovePlantIdInPvpPlan(plantId)) Tell();
}
void GridEmbattleWidget::OnDownAllInPlanHybPlant() {
  if (m_plan->InPvpPlanPlantId.Empty()) return;
  m_plan->InPvpPlanPlantId.Clear();
  ShowDone(21150160);
  Tell();
}

// Fills the board with the strongest plants, from the last cell on. Plants that fit nowhere stay out.
void GridEmbattleWidget::OnOneClickEmbattleHybPlant() {
  constexpr int32_t kHasNone = 21220005, kAllHaveFought = 21220006;
  constexpr auto kHybrids = net::PlantType::PLANT_TYPE_HYBRID;
  if (!CurPlayer()) return;
  const bool isDuel = m_plan->PlanType == BattleFightPlanType::PVP;
  const auto before = [=](const Ref<PlantData>& a, const Ref<PlantData>& b) {
    const uint32_t valueA = isDuel ? a->GetHybPlantPvpFightVal() : 0,
                   valueB = isDuel ? b->GetHybPlantPvpFightVal() : 0;
    return valueA != valueB ? valueA > valueB : IsBetterHybrid(*a, *b);
  };
  const auto plants = CurPlayer()->PlantDataMgr->GetSpecHighFightValPlantList(
      kHybrids, BattleFightPlanData::MAX_EMBATTLE_PLANT(), before,
      [this](const Ref<PlantData>& plant) { return m_plan->CanPlantUpPlan(plant->PlantID); });
  if (plants.empty()) {
    ShowTip(CurPlayer()->PlantDataMgr->GetActivePlantData(kHybrids, 0).empty() ? kHasNone : kAllHaveFought);
  }
  for (const Ref<PlantData>& plant : plants) {
    int32_t cell = m_board->CellCount() - 1;
    while (cell >= 0 && !m_board->HasRoom(plant->PlantID, cell)) --cell;
    if (cell >= 0) Add(plant->PlantID, cell);
  }
}

// --- dragging

void GridEmbattleWidget::OnHoldPlant(Handle<PvpEbPlantMoveItem> plant, bool isHeld) {
  if (!isHeld || m_isDragging || m_pages->GetCurShowType() != PVP_EMBATTLE_HYBRID_PLANT) return;
  const int32_t plantId = plant->PlantId;
  CreateDragMoveItem(*plant->m_go, plantId, m_plan->InPvpPlanPlantId.Get(plantId));
  TakeOff(plantId);
}

void GridEmbattleWidget::CreateDragMoveItem(const Node& held, int32_t plantId, int32_t fromCell) {
  if (m_isDragging) return;
  if (!m_curMoveItem) m_curMoveItem = CreateWidgetByPrefab<PvpEbPlantMoveItem>(m_itemMoveItem, m_tfMoveRoot);
  m_curMoveItem->RefreshData(plantId, false);
  m_curMoveItem->Show(true);
  m_fromCell = fromCell;
  m_finger = Pointer::FingerOn(held);
  MoveTo(Pointer::Position(m_finger));
  m_isDragging = true;
  GameEvent::Get<IPvpUI>().OnPvpEbScrollAct(true);
}
void GridEmbattleWidget::FreeMoveItem() {
  if (!std::exchange(m_isDragging, false)) return;
  m_curMoveItem->Show(false);
  m_board->Preview(0, -1);
  GameEvent::Get<IPvpUI>().OnPvpEbScrollAct(false);
}

// The dragged plant lies beside the finger, where it can be seen.
void GridEmbattleWidget::MoveTo(Vec2 finger) {
  PvpConfigMgr& duels = PvpConfigMgr::Instance();
  const Vec2 beside{duels.GetPvpParamCfgVal(PvpDuelFuncID::PVP_FUNC_MOVE_PLANT_OFFSET_X),
                    duels.GetPvpParamCfgVal(PvpDuelFuncID::PVP_FUNC_MOVE_PLANT_OFFSET_Y)};
  m_curMoveItem->m_go->GetRect()->Anchored = ScreenToLocal(*m_tfMoveRoot, finger) + beside;
}
Vec2 GridEmbattleWidget::DragPlace() const {
  return LocalToScreen(*m_tfMoveRoot, m_curMoveItem->m_go->GetRect()->Anchored);
}

void GridEmbattleWidget::OnUpdate() {
  if (m_goOn && (m_isDragging || m_plan->HasChangedSinceSaving())) m_goOn = nullptr;
  if (m_goOn && m_plan->IsSaved()) return std::exchange(m_goOn, nullptr)();
  if (!m_isDragging) return;
  if (!Pointer::IsDown(m_finger)) return EndDrag(false);  // the device has taken it away
  MoveTo(Pointer::Position(m_finger));
  m_board->Preview(m_curMoveItem->PlantId, m_board->CellFor(m_curMoveItem->PlantId, DragPlace()));
}

// Another finger, or the back key, may press a button while he still holds a plant.
void GridEmbattleWidget::PutBack() {
  if (m_isDragging) EndDrag(false);
}

void GridEmbattleWidget::OnRelease(Vec2 at) {
  if (!m_isDragging || Pointer::IsDown(m_finger)) return;
  MoveTo(at);
  EndDrag(true);
}

// A plant that finds no place goes back to its cell, unless it was dropped on the cards.
void GridEmbattleWidget::EndDrag(bool isReleased) {
  const int32_t plantId = m_curMoveItem->PlantId;
  const Vec2 at = DragPlace();
  FreeMoveItem();
  if (isReleased && Add(plantId, m_board->CellFor(plantId, at))) return;
  const bool isOnCards = isReleased && at.y <= Screen::Size().y / 2;
  if (!isOnCards && m_fromCell >= 0) Add(plantId, m_fromCell);
}
