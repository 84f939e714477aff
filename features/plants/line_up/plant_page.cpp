#include <algorithm>

#include "config/rows/plant_display.h"
#include "features/plants/line_up/line_up_pages.h"
#include "game/event/IPlantUI.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/plants/plant_net_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/tips.h"
#include "proto/pet.h"
#include "proto/plant.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"
#include "ui/window/show_grid.h"

namespace {
constexpr auto kNormal = net::PlantType::PLANT_TYPE_NORMAL;
PlantDataMgr& Plants() { return *CurPlayer()->PlantDataMgr; }
}  // namespace

void EmbattlePlantPage::BindMemberProperty() {
  m_slots = CreateWidgetByType<PlantFightItemWeight>(m_tfPlantFightContent);
  m_list = CreateWidget<UILoopListViewWidget<SmallPlantItemGroup>>(m_scrollPlant->GetNode());
  m_elements = CreateWidgetByType<PlantAttrTypeTabWidget>(m_tfAttrNode);
  m_elements->Init(PlantAttrTypeTabWidget::Chosen::Of<&EmbattlePlantPage::OnClickAttrTab>(this));
}
void EmbattlePlantPage::RegisterEvent() {
  AddUIEvent<&EmbattlePlantPage::Reload>(IPlantUI_Event::RefreshFightPlantData);
}
void EmbattlePlantPage::OnDestroy() {
  if (CurPlayer()) Plants().ChangeFightPlan(1);
}

// Shows another plan as it is saved: changes that weren't saved are gone.
void EmbattlePlantPage::RefreshUI(uint32_t fightPlan) {
  m_plan = fightPlan;
  if (Rules.Element != 0)
    m_elements->Init(PlantAttrTypeTabWidget::Attr(UICommonCfg::GetAttrTypeByMagicType(Rules.Element)));
  if (!CurPlayer()) return;
  m_plants = Saved();
  m_slots->Edit(CurPlayer()->PlantDataMgr, FightPlantItem::Click::Of<&EmbattlePlantPage::OnTapSlot>(this),
                Rules.Places != 0 ? Rules.Places : PlantFightItemWeight::kSlots, Rules.Places == 0,
                {.CellSpace = {60, 70}});
  ShowPlants();
}
std::array<int32_t, EmbattlePlantPage::kSlots> EmbattlePlantPage::Saved() const {
  Plants().ChangeFightPlan(m_plan);
  const List<int32_t> saved = Plants().GetFightPlanDataIdList();
  std::array<int32_t, kSlots> places{};
  std::copy_n(saved.begin(), std::min(saved.size(), kSlots), places.begin());
  return places;
}
// Their order isn't saved: they stand as in the list.
bool EmbattlePlantPage::HasChanges() const {
  return CurPlayer() && !std::ranges::is_permutation(m_plants, Saved());
}
int32_t EmbattlePlantPage::Places() const {
  const int32_t unlocked = Plants().UnlockSlotCnt;
  return Rules.Places != 0 ? std::min(Rules.Places, unlocked) : unlocked;
}
bool EmbattlePlantPage::IsOpen(size_t slot) const {
  const bool isTaken = Rules.Places == 0 || static_cast<int32_t>(slot) < Rules.Places;
  return isTaken && !m_slots->GetSlots()[slot]->IsSeatLock();
}

void EmbattlePlantPage::OnClickAttrTab(ResDef::ActorAttrDataType type) {
  m_magicType = UICommonCfg::GetSkillMagicTypeByAttrType(static_cast<int32_t>(type));
  ShowPlants();
}

void EmbattlePlantPage::ShowPlants() {
  constexpr size_t kColumns = 5;
  if (!CurPlayer()) return;
  Plants().ChangeFightPlan(m_plan);  // the plants of this plan come first in the list
  PlantDataMgr::Plants all = Plants().GetActivePlantData(kNormal, Element());
  m_shownPlants = all.Count();
  auto fill = [this](CommHeadItem& head, const Ref<PlantData>& plant) {
    head.RefreshPlantData(plant->PlantID, static_cast<uint32_t>(plant->PlantStar));
    head.SetLevelStr(static_cast<uint32_t>(plant->PlantLevel), true);
    head.SetOnSelectActive(std::find(m_plants.begin(), m_plants.end(), plant->PlantID) != m_plants.end());
    head.SetClickAction(CommHeadItem::ClickId::Of<&EmbattlePlantPage::OnTapPlant>(this));
  };
  ShowGrid(*m_list, std::move(all), kColumns, fill);
  ShowMarks();
}

void EmbattlePlantPage::ShowMarks() {
  m_list->LoopRectView->RefreshAllShownItem();
  bool canFill = CanFillByOneTap();
  m_btnOneKeyUp->SetActive(canFill);
  m_btnOneKeyDown->SetActive(!canFill);
  OnChange();
}
bool EmbattlePlantPage::CanFillByOneTap() const {
  if (std::all_of(m_plants.begin(), m_plants.end(), [](int32_t plant) { return plant == 0; })) return true;
  for (size_t slot = 0; slot < kSlots; ++slot) {
    if (IsFree(slot)) return m_shownPlants >= Places();
  }
  return false;
}

void EmbattlePlantPage::Put(size_t slot, int32_t plantId) {
  m_plants[slot] = plantId;
  m_slots->GetSlots()[slot]->RefreshInfo(static_cast<uint32_t>(slot) + 1, plantId, CurPlayer()->PlantDataMgr);
}

void EmbattlePlantPage::OnTapPlant(uint32_t plantId) {
  constexpr int32_t kFull = 21001076;
  auto id = static_cast<int32_t>(plantId);
  auto there = std::find(m_plants.begin(), m_plants.end(), id);
  if (there != m_plants.end()) {
    PlaySound(kTakeSound);
    Put(static_cast<size_t>(there - m_plants.begin()), 0);
    return ShowMarks();
  }
  for (size_t slot = 0; slot < kSlots; ++slot) {
    if (!IsFree(slot)) continue;
    PlaySound(kPutSound);
    Put(slot, id);
    ShowMarks();
    if (Rules.SavesAtOnce) Save(false);
    return;
  }
  PlaySound(kNoSound);
  ShowTip(kFull);
}

void EmbattlePlantPage::OnTapSlot(Handle<FightPlantItem> slot) {
  if (!slot->IsValid()) return;
  PlaySound(kTakeSound);
  Put(static_cast<size_t>(slot->GetSlotId()), 0);
  ShowMarks();
  if (Rules.SavesAtOnce) Save(false);
}

// --- buttons

void EmbattlePlantPage::OnClickOneKeyUpBtn() {
  PlantNetMgr::Instance().OneKeyFightPlanEnterReq(static_cast<int32_t>(m_plan));
}
void EmbattlePlantPage::OnClickOneKeyDownBtn() {
  for (size_t slot = 0; slot < kSlots; ++slot) {
    if (IsOpen(slot)) Put(slot, 0);
  }
  ShowMarks();
}

bool EmbattlePlantPage::Save(bool tellsPlayer, const Delegate<void()>& then) {
  constexpr int32_t kTooFew = 21001077;
  if (!CurPlayer()) return false;
  const auto free = static_cast<int32_t>(std::count(m_plants.begin(), m_plants.end(), 0));
  const int32_t chosen = static_cast<int32_t>(kSlots) - free;
  // Some stars are for who leaves an element at home.
  const bool isForStars = m_plan == static_cast<uint32_t>(net::FIGHT_PLAN_TYPE::FIGHT_PLAN_TYPE_THREE_STAR);
  const int32_t all = std::min(Plants().GetActivePlantData(kNormal, Rules.Element).Count(), Places());
  if (chosen < (isForStars ? 1 : all)) {
    if (tellsPlayer) ShowTip(kTooFew);
    return false;
  }
  // Who reads that his line-up is saved means his pets, too. If he has changed them, he reads it of them.
  const auto pets = tellsPlayer ? Other<EmbattlePetPage>() : nullptr;
  if (pets && pets->SaveChanges()) tellsPlayer = false;
  PlantNetMgr::Instance().PlantPlanEnterReq(m_plan, {m_plants.begin(), m_plants.end()}, tellsPlayer, then);
  Plants().ChangeFightPlan(m_plan);
  return true;
}

uint32_t EmbattlePlantPage::GetFightVal() const {
  uint32_t sum = 0;
  for (const Handle<FightPlantItem>& slot : m_slots->GetSlots()) sum += slot->GetFightVal();
  return sum;
}

void EmbattlePlantPage::OnClickSynEmbattleBtn() {
  constexpr int32_t kStandsAlone = 20410004;
  auto row = PlantTables().GetPlantFightPlanConfig(m_plan);
  if (row && row->SyncUpdate == 0) return ShowTip(kStandsAlone);
  // He means the plants that he sees, and the server shares those that were saved last: maybe another line-up.
  if (!Save(true)) return;
  OpenWindow("SaveAllEmBattleUI", {static_cast<int32_t>(m_plan)});
}
