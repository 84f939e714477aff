#include "features/plants/handbook/handbook.h"

#include <tuple>

#include "base/stack_trace.h"
#include "config/rows/function.h"
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "core/service/vq_bugly.h"
#include "game/event/IPlantUI.h"
#include "game/event/ITuJianUI.h"
#include "game/handbook/tu_jian_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "proto/handbook.h"
#include "ui/main_button/main_buttons.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using enum net::TuJianType;
using Formula = Ptr<const ResDef::HybridPlantTuJianConfig>;

namespace {
Ref<TuJianData> EntryOf(int32_t id, net::TuJianType type) {
  return TuJianDataMgr::Instance().GetTuJianData(id, type);
}

template <class L, class F>
void SortBy(L& list, const F& keyOf) {
  std::sort(list.begin(), list.end(), [&](const auto& a, const auto& b) { return keyOf(a) < keyOf(b); });
}
// Orders a list so that known entries come first.
template <class L, class F>
void MarkUnknown(L& list, const F& isKnown) {
  auto first = std::find_if_not(list.begin(), list.end(), isKnown);
  if (first != list.end()) list.insert(first, typename L::value_type{});
}
}  // namespace

// --- what is shown

List<int32_t> HandbookPlants() {
  const TuJianDataMgr& handbook = TuJianDataMgr::Instance();
  List<int32_t> known = handbook.GetUnlockNormalPlantIDList(true);
  List<int32_t> plants = TuJianTables().GetNormalTuJianRelationPlantIDList(true);
  SortBy(plants, [&](int32_t plant) {
    return std::tuple(!known.Contains(plant), !handbook.CheckNormalPlantCanGetReward(plant), plant);
  });
  MarkUnknown(plants, [&](int32_t plant) { return known.Contains(plant); });
  return plants;
}

namespace {
bool IsOwn(int32_t plant) {
  Ref<PlantData> own = CurPlayer() ? CurPlayer()->PlantDataMgr->GetPlantData(plant) : nullptr;
  return own && own->IsActive;
}
int32_t PickedParents(const Formula& row) {
  return (Features().HasPickedPlant(row->RelationPlantID_1) ? 1 : 0) +
         (Features().HasPickedPlant(row->RelationPlantID_2) ? 1 : 0);
}

// The hybrids that the player may form in this battle.
RowList<ResDef::HybridPlantTuJianConfig> BattleFormulas() {
  RowList<ResDef::HybridPlantTuJianConfig> rows = TuJianTables().GetAllHybridPlantTJCfgList(false);
  std::erase_if(rows, [](const Formula& row) {
    return !IsOwn(row->RelationPlantID_1) || !IsOwn(row->RelationPlantID_2) || PickedParents(row) == 0;
  });
  auto isKnown = [](const Formula& row) { return static_cast<bool>(EntryOf(row->ID, TUJIAN_TYPE_HYBRID_PLANT)); };
  SortBy(rows, [&](const Formula& row) { return std::tuple(!isKnown(row), -PickedParents(row), row->ID); });
  MarkUnknown(rows, isKnown);
  return rows;
}
}  // namespace

RowList<ResDef::HybridPlantTuJianConfig> HandbookFormulas(TuJianScene scene) {
  if (scene == TuJianScene::Battle) return BattleFormulas();
  RowList<ResDef::HybridPlantTuJianConfig> rows = TuJianTables().GetAllHybridPlantTJCfgList(true);
  auto isComplete = [](const Formula& row) {
    Ref<TuJianData> entry = EntryOf(row->ID, TUJIAN_TYPE_HYBRID_PLANT);
    return entry && entry->IsComplete();
  };
  SortBy(rows, [&](const Formula& row) {
    Ref<TuJianData> entry = EntryOf(row->ID, TUJIAN_TYPE_HYBRID_PLANT);
    return std::tuple(!isComplete(row), entry && entry->IsRecv(), row->ID);
  });
  MarkUnknown(rows, isComplete);
  return rows;
}

// --- rows

void TuJianPlantGroupItem::InitItem(int32_t plantId) {
  m_goPlant->SetActive(plantId != 0);
  m_goUnknown->SetActive(plantId == 0);
  if (plantId == 0) return;
  const auto& entries = TuJianTables().GetPlantTJCfgsByPlantID(plantId);
  AdjustIconNum(m_cells, std::min(entries.Count(), 4), m_tfCells, m_itemPlant);
  for (size_t i = 0; i < m_cells.size(); ++i) {
    m_cells[i]->InitItem(TUJIAN_TYPE_PLANT, entries[i]->ID, plantId, entries[i]->MergeLv, TuJianScene::Normal,
                         false);
    m_cells[i]->SetName1Show(false);
  }
  auto plant = PlantTables().GetPlantConfig(plantId);
  if (!plant) return;
  m_textName->SetText(plant->Name);
  if (!m_attrType) m_attrType = CreateWidgetByType<PlantAttrTypeItem>(m_tfAttrType);
  m_attrType->ShowElement(static_cast<int32_t>(plant->MagicType));
}

void TuJianHybridPlantGroupItem::BindMemberProperty() {
  m_parent1 = CreateWidget<TuJianPlantItem>(m_itemParent1);
  m_parent2 = CreateWidget<TuJianPlantItem>(m_itemParent2);
  m_hybrid = CreateWidget<TuJianPlantItem>(m_itemHybrid);
}
void TuJianHybridPlantGroupItem::InitItem(Formula row, TuJianScene scene) {
  m_row = row;
  m_goFormula->SetActive(static_cast<bool>(row));
  m_goUnknown->SetActive(!row);
  if (!row) return;
  m_parent1->InitItem(TUJIAN_TYPE_HYBRID_PLANT, row->ID, row->RelationPlantID_1, row->MergeLv_1, scene, false);
  m_parent2->InitItem(TUJIAN_TYPE_HYBRID_PLANT, row->ID, row->RelationPlantID_2, row->MergeLv_2, scene, false);
  m_hybrid->InitItem(TUJIAN_TYPE_HYBRID_PLANT, row->ID, row->ID, row->HybridLv, scene, true);
  m_hybrid->SetLvShow(false);
  for (Handle<TuJianPlantItem> cell : {m_parent1, m_parent2, m_hybrid}) cell->SetName1Show(false);
  Ref<TuJianData> entry = EntryOf(row->ID, TUJIAN_TYPE_HYBRID_PLANT);
  m_btnBox->SetActive(scene == TuJianScene::Normal && entry && entry->IsComplete() && !entry->IsRecv());
}
void TuJianHybridPlantGroupItem::OnClickBoxBtn() {
  TuJianNetMgr::Instance().SendRecvTuJianAward(m_row->ID, TUJIAN_TYPE_HYBRID_PLANT);
}

// --- pages

void TuJianNormalPlantPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<TuJianPlantGroupItem>>(m_scrollPlants->GetNode());
}
void TuJianNormalPlantPage::RefreshCurrentChildPage() {
  m_list->ShowAll(HandbookPlants(), &TuJianPlantGroupItem::InitItem);
}
void TuJianHybridPlantPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<TuJianHybridPlantGroupItem>>(m_scrollFormulas->GetNode());
}
void TuJianHybridPlantPage::RefreshCurrentChildPage() {
  auto scene = ShareData1<TuJianScene>();
  m_list->ShowAll(HandbookFormulas(scene), [scene](TuJianHybridPlantGroupItem& row, const Formula& formula) {
    row.InitItem(formula, scene);
  });
}

// --- the window

void TuJianMainUI::RegisterEvent() {
  AddUIEvent<&TuJianMainUI::Refresh>(ITuJianUI_Event::UpdateNotifyTuJianData);
  AddUIEvent<&TuJianMainUI::Refresh>(IPlantUI_Event::RefreshPlayerPlantData);  // formulas show the parents' levels
}
void TuJianMainUI::OnCreate() {
  constexpr auto kPlants = static_cast<int32_t>(TUJIAN_TYPE_PLANT);
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageNode, this);
  m_pages->BindChildPage<TuJianNormalPlantPage>(kPlants, 21001298);
  m_pages->BindChildPage<TuJianHybridPlantPage>(static_cast<int32_t>(TUJIAN_TYPE_HYBRID_PLANT), 21001299);
  m_pages->CreatTab<SwitchTabItem>(kPlants, m_itemTab, false, false);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&TuJianMainUI::OnSwitchPage>(this));
}
static void MoveTop(Node& node, float up) {
  Rect& rect = *node.GetRect();
  rect.SetOffsets(rect.OffsetMin(), rect.OffsetMax() + Vec2{0, up});
}
void TuJianMainUI::InitUI(net::TuJianType type, TuJianScene scene) {
  bool isInBattle = scene == TuJianScene::Battle;
  if (isInBattle) m_pause.Hold();
  if (isInBattle && std::exchange(m_scene, scene) != scene) {
    constexpr float kTabs = 69, kTabsAndProgress = 120;
    MoveTop(*m_goSheet, kTabs);
    MoveTop(*m_tfPageNode, kTabsAndProgress);
  }
  m_goProgress->SetActive(!isInBattle);
  m_tfTabNode->SetActive(!isInBattle);
  m_pages->SetShareParam(0, scene);
  m_pages->ContainsChildPage(static_cast<int32_t>(type)) ? m_pages->SwichPage(static_cast<int32_t>(type))
                                                         : ReportUnknownPage(type);
  ShowRedPoints();
}

void TuJianMainUI::ReportUnknownPage(net::TuJianType type) const {
  VqLogger::Warning("TuJianMainUI switch page failed, targetPage:{0}/scene:{1}", type, m_scene);
  VqBugly::ReportException("TuJianMainUI",
                           Format("TuJianType:{0}, scene:{1}\n{2}", type, m_scene, m_pages->PrintMgrInfo()),
                           StackTrace().Text());
}

void TuJianMainUI::OnSwitchPage(int32_t, int32_t page) {
  bool isNormal = page == static_cast<int32_t>(TUJIAN_TYPE_PLANT);
  bool isFiltered = m_scene == TuJianScene::Normal;
  m_textTitle->SetText(G::R(isNormal ? 21001298 : 21001299));
  m_textTip->SetText(G::R(isNormal ? 21001301 : 21001296));
  auto count = [this](const auto& rows, net::TuJianType type) {
    auto reached =
        std::count_if(rows.begin(), rows.end(), [&](const auto& row) { return EntryOf(row->ID, type); });
    m_textProgress->SetText(G::R(21001300, static_cast<int32_t>(reached), rows.Count()));
    m_sliderProgress->SetValue(static_cast<float>(reached) / static_cast<float>(std::max(rows.Count(), 1)));
  };
  isNormal ? count(TuJianTables().GetAllNormalPlantTJcfgList(isFiltered), TUJIAN_TYPE_PLANT)
           : count(TuJianTables().GetAllHybridPlantTJCfgList(isFiltered), TUJIAN_TYPE_HYBRID_PLANT);
}
void TuJianMainUI::Refresh() {
  m_pages->RefreshCurrentChildPage();
  OnSwitchPage(0, m_pages->GetCurShowType());
  ShowRedPoints();
}
void TuJianMainUI::ShowRedPoints() {
  if (m_scene == TuJianScene::Battle) return;
  const TuJianDataMgr& handbook = TuJianDataMgr::Instance();
  m_pages->SetTabRedNode(static_cast<int32_t>(TUJIAN_TYPE_PLANT), handbook.CheckNormalPlantRedPoint());
  m_pages->SetTabRedNode(static_cast<int32_t>(TUJIAN_TYPE_HYBRID_PLANT), handbook.CheckHybridPlantRedPoint());
}

// --- who opens it

namespace {
struct TuJianUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&TuJianUIController::Show>(ITuJianUI_Event::ShowTuJianUI, this);
    GameEvent::AddListener<&TuJianUIController::ShowInBattle>(ITuJianUI_Event::ShowBattleTuJianUI, this);
  }
  static void Open(net::TuJianType type, TuJianScene scene) {
    UISys::Mgr().ShowWindowAsync<TuJianMainUI>([&](Handle<TuJianMainUI> window) { window->InitUI(type, scene); });
  }
  void Show(net::TuJianType type) { Open(type, TuJianScene::Normal); }
  void ShowInBattle() { Open(TUJIAN_TYPE_HYBRID_PLANT, TuJianScene::Battle); }
};
}  // namespace

void InGame_handbook() {
  AddController<TuJianUIController>();
  RegisterWindows<TuJianMainUI>();
  AddMainButton(ResDef::FuncType::FUNC_TYPE_TUJIAN, {MainButtonPlace::TopRight, 20},
                {.Click = [] { GameEvent::Get<ITuJianUI>().ShowTuJianUI(TUJIAN_TYPE_PLANT); }});
}
