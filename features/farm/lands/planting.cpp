#include "features/farm/lands/planting.h"

#include <tuple>

#include "base/number.h"
#include "config/rows/farm.h"
#include "config/rows/goods.h"
#include "config/rows/home_farm.h"
#include "features/farm/lands/land_level.h"
#include "features/farm/lands/land_tap.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kSowPage = 1;
using Seed = HomeFarmPlantPage::Seed;

// Orders seeds: those that can be sown come first, the best before the others.
auto PlaceOf(Seed seed) {
  const auto goods = ItemTables().GetGoodsConfig(static_cast<uint32_t>(seed->ItemID));
  return std::tuple(OwnedOf(seed->ItemID) == 0, !HomeData().CheckSeedIsUnlock(*seed, false),
                    goods ? -static_cast<int32_t>(goods->Quality) : 0, seed->ID);
}
RowList<ResDef::FarmSeedConfig> SortedSeeds() {
  auto seeds = HomeData().GetAllHomeFarmSeedConfig();
  std::ranges::sort(seeds, {}, &PlaceOf);
  return seeds;
}

// The time with the privileges of the farm, which let everything grow faster.
std::string TimeToGrow(const ResDef::FarmSeedConfig& seed) {
  constexpr int32_t kGrowsFaster = 1;
  float saved = 0;
  for (const auto& entry : HomeData().GetCurPrivilegeByType(kGrowsFaster)) {
    const auto privilege = HomeTables().GetHomePrivilegeConfig(entry->PrivilegeID);
    if (privilege) saved += privilege->Param[0];
  }
  return TimeUtil::GetFormatTime(static_cast<float>(seed.RipeTime) * (1 - saved),
                                 FormatTimeType::ChineseHourMinType, ":", true, true);
}
}  // namespace

// --- seeds

void HomeFarmPlantPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<FarmCard>>(m_scrollSeeds->GetNode());
}
void HomeFarmPlantPage::RegisterEvent() {
  RefreshOn<&HomeFarmPlantPage::Refresh>(IHomeUI_Event::OnSelectedLandIDChange,
                                         IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                                         IHomeUI_Event::OnHomeFarmDataChange);
  AddUIEvent<&HomeFarmPlantPage::Choose>(IHomeUI_Event::OnSelectedFarmSeedChange);
}

void HomeFarmPlantPage::Refresh() {
  constexpr int32_t kSowAll = 21007076, kSowOne = 21007077;
  m_textPlant->SetText(G::R(HomeLands().SelectedLandCfg() ? kSowOne : kSowAll));
  const auto seeds = SortedSeeds();
  if (!seeds.Contains(m_seed) && !seeds.empty()) m_seed = seeds.front();
  if (seeds.empty()) m_seed = nullptr;
  m_list->ShowAll(seeds, [this](FarmCard& card, Seed seed) { ShowSeed(card, seed); });
}
void HomeFarmPlantPage::ShowSeed(FarmCard& card, Seed seed) {
  card.Show({.ItemId = seed->ItemID,
             .Name = seed->Name,
             .Line = TimeToGrow(*seed),
             .IsLocked = !HomeData().CheckSeedIsUnlock(*seed, false),
             .IsSelected = seed == m_seed});
  card.BindClickEvent<&HomeFarmPlantPage::OnCard>(this, seed);
}
void HomeFarmPlantPage::Choose(Seed seed) {
  m_seed = seed;
  Refresh();
}
void HomeFarmPlantPage::OnCard(Handle<FarmCard> card) {
  const Seed seed = card->EventParam1<Seed>();
  if (seed == m_seed) return card->Tell();
  Choose(seed);
  if (OwnedOf(seed->ItemID) == 0) ShowWaysTo(seed->ItemID);
}

List<int32_t> HomeFarmPlantPage::LandsToSow() const {
  constexpr int32_t kIsSown = 21150150, kNoneIsEmpty = 21006072;
  if (const auto chosen = HomeLands().SelectedLandCfg()) {
    const FarmLands::Land land = HomeData().GetHomeFarmLandDataById(chosen->LandID);
    if (!land || land->SeedID < 1) return {chosen->LandID};
    ShowTip(kIsSown);
    return {};
  }
  List<int32_t> lands;
  const int32_t seeds = OwnedOf(m_seed->ItemID);
  for (const auto& land : HomeData().GetAllInInitStateLandList(true)) {
    if (lands.Count() < seeds) lands.push_back(land->LandID);
  }
  if (lands.empty()) ShowTip(kNoneIsEmpty);
  return lands;
}
void HomeFarmPlantPage::OnClickPlantBtn() {
  constexpr int32_t kNoneChosen = 21006070;
  if (IsKeptFromLands()) return;
  if (!m_seed) return ShowTip(kNoneChosen);
  if (!HomeData().CheckSeedIsUnlock(*m_seed, true)) return;
  const IHomeUI& tell = GameEvent::Get<IHomeUI>();
  if (OwnedOf(m_seed->ItemID) == 0) {
    return ShowWaysTo(m_seed->ItemID,
                      Delegate<void()>::Fn(&HomeData(), [] { GameEvent::Get<IHomeUI>().CloseHomeFarmPlantUI(); }));
  }
  const List<int32_t> lands = LandsToSow();
  if (lands.empty()) return;
  const bool isForAll = !HomeLands().SelectedLandCfg();
  HomeNetMgr::Instance().HomeFarmPlantReq(m_seed->ID, lands, isForAll);
  if (isForAll) tell.CloseHomeFarmPlantUI();
}

// --- the window

static int32_t WorkshopLevel() {
  return ToInt32(FarmConstant(ResDef::HomeConstantType::FAME_PARAM_TYPE_FACTORY_OPEN_FARM_LEVEL));
}

void HomeFarmPlantUI::OnCreate() {
  m_pages = MakeRef<SwitchPageMgr>(m_tfPageTabNode, m_tfPageRoot, this);
  m_pages->BindChildPage<HomeFarmPlantPage>(kSowPage, 21190020);
  m_pages->BindChildPage<HomeFarmLandLvUpPage>(kLevelsPage, 21190021);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&HomeFarmPlantUI::OnPage>(this));
  m_pages->CreatTab<SwitchTabItem>(kSowPage, m_itemTab, false);
}
void HomeFarmPlantUI::InitUI(HomeFarmLandOperState state) {
  m_btnSeedProcessing->SetActive(HomeData().FarmLevel >= WorkshopLevel());
  const int32_t page = state == HomeFarmLandOperState::LevelUp ? kLevelsPage : kSowPage;
  if (m_pages->GetCurShowType() != page) m_pages->SwichPage(page);
}

// The other page works on other lands, so the land manager hears what the player is about to do.
void HomeFarmPlantUI::OnPage(int32_t, int32_t page) {
  HomeFarmLandMgr::Land land = HomeLands().SelectedLandCfg();
  if (page == kLevelsPage) {
    return HomeLands().ChangeLandOperState(HomeFarmLandOperState::LevelUp, land ? land : FirstLandToRaise());
  }
  if (land && HomeData().CheckLandIsLevelUpdating(land->LandID)) {
    const auto& empty = HomeData().GetAllInInitStateLandList(true);
    land = empty.empty() ? nullptr : HomeTables().GetHomeFarmLandConfigById(empty.front()->LandID);
  }
  HomeLands().ChangeLandOperState(HomeFarmLandOperState::Plant, land);
  if (land && land->LandID == 1) GameEvent::Get<IHomeUI>().OnShowHomeFarmPlantUI();
}
void HomeFarmPlantUI::OnDestroy() {
  using enum HomeFarmLandOperState;
  if (HomeLands().OperState() == Plant || HomeLands().OperState() == LevelUp)
    HomeLands().ChangeLandOperState(None, nullptr);
}
void HomeFarmPlantUI::OnClickSeedProcessingBtn() {
  OpenWindow("HomeSeedProcessingMainUI");
  Close();
}
