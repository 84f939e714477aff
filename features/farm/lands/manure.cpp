#include "features/farm/lands/manure.h"

#include "config/rows/farm.h"
#include "features/farm/lands/land_level.h"
#include "features/farm/lands/land_tap.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/farm_state.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/countdown.h"
#include "ui/window/time_bar.h"

namespace {
constexpr int32_t kManurePage = 1;
using Uses = Dict<int32_t, int32_t>;

void EndManuring() {
  using enum HomeFarmLandOperState;
  if (HomeLands().OperState() == Manure) HomeLands().ChangeLandOperState(None, nullptr);
}
int32_t LeftFor(const net::CSFarmLandEntry& land) {
  return HomeDataMgr::PerLandCanAccecpManureCnt - land.ManUreUseCnt;
}
}  // namespace

Dict<int32_t, int32_t> ShareManure(const FarmLands::Lands& lands, int32_t reduceSeconds, int32_t count) {
  Uses uses;
  for (const auto& land : lands) {
    const int64_t left = int64_t{land->RipeTime} - TimeUtil::GetServerSeconds();
    if (left <= 0) continue;
    // Manure that saves no time is used once.
    const int64_t needed = reduceSeconds > 0 ? (left + reduceSeconds - 1) / reduceSeconds : 1;
    const auto given = static_cast<int32_t>(std::min<int64_t>(needed, std::min(LeftFor(*land), count)));
    if (given < 1) continue;
    uses[land->LandID] = given;
    count -= given;
  }
  return uses;
}

// --- all manures

void ManureList::RegisterEvent() {
  RefreshOn<&ManureList::Refresh>(IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                                  IHomeUI_Event::OnHomeFarmDataChange);
  AddUIEvent<&ManureList::Choose>(IHomeUI_Event::OnSelectedManureChange);
}
void ManureList::SetLand(int32_t landId) {
  m_landId = landId;
  ShowButton();
}

void ManureList::Refresh() {
  constexpr int32_t kHoursLess = 21006069;
  const auto& manures = HomeTables().GetAllHomeFarmManureConfig();
  if (!m_manure && !manures.empty()) {
    const auto owned = std::ranges::find_if(manures, [](const auto& row) { return OwnedOf(row->ItemID) > 0; });
    m_manure = owned != manures.end() ? *owned : manures.front();
  }
  ShowAll(m_cards, manures, m_tfCards, m_itemCard, [&](FarmCard& card, Manure manure) {
    card.Show({.ItemId = manure->ItemID,
               .Name = manure->ManureName,
               .Line = G::R(kHoursLess,
                            TimeUtil::GetFormatTime(manure->ReduceTime, FormatTimeType::TotalHorType, " : ")),
               .IsSelected = manure == m_manure});
    card.BindClickEvent<&ManureList::OnCard>(this, manure);
  });
  ShowButton();
}
void ManureList::ShowButton() {
  constexpr int32_t kForAll = 21007075;
  if (m_manure) m_textManure->SetText(m_landId != 0 ? m_manure->AnimName : G::R(kForAll, m_manure->AnimName));
  const FarmLands::Land land = HomeData().GetHomeFarmLandDataById(m_landId);
  UISpriteHelper::SetGray(m_btnManure->GetNode(), land && LeftFor(*land) < 1);
}
void ManureList::Choose(Manure manure) {
  if (!manure) return;
  m_manure = manure;
  Refresh();
}
void ManureList::OnCard(Handle<FarmCard> card) {
  const Manure manure = card->EventParam1<Manure>();
  if (manure == m_manure) return card->Tell();
  Choose(manure);
  if (OwnedOf(manure->ItemID) == 0) ShowWaysTo(manure->ItemID);
}

void ManureList::OnClickManureBtn() {
  constexpr int32_t kNoneChosen = 21006061, kNoMoreToday = 21006063, kNothingToDo = 21006066;
  if (IsKeptFromLands()) return;
  if (!m_manure) return ShowTip(kNoneChosen);
  const int32_t owned = OwnedOf(m_manure->ItemID);
  if (owned < 1) return ShowWaysTo(m_manure->ItemID);
  const int32_t today = m_manure->DayUseCntLimit - HomeData().GetTodayManureUseCnt(m_manure->ManureID);
  if (today < 1) return ShowTip(kNoMoreToday);
  const bool isForAll = m_landId == 0;
  const std::optional<Uses> uses = isForAll ? UsesOfAll(std::min(owned, today)) : UsesOfLand();
  if (!uses) return;
  if (uses->Empty()) return ShowTip(kNothingToDo);
  HomeNetMgr::Instance().HomeFarmFertilizeReq(m_manure->ManureID, *uses, isForAll);
  if (isForAll) GameEvent::Get<IHomeUI>().CloseHomeFarmManureUI();
}
std::optional<Uses> ManureList::UsesOfLand() const {
  constexpr int32_t kTakesNoMore = 21006065;
  const FarmLands::Land land = HomeData().GetHomeFarmLandDataById(m_landId);
  if (!land) return Uses();
  if (LeftFor(*land) > 0) return Uses{{m_landId, 1}};
  ShowTip(kTakesNoMore);
  return std::nullopt;
}
std::optional<Uses> ManureList::UsesOfAll(int32_t count) const {
  constexpr int32_t kNothingGrows = 21006064;
  const auto& lands = HomeData().GetAllCanManureLandList(true);
  if (!lands.empty()) return ShareManure(lands, m_manure->ReduceTime, count);
  ShowTip(kNothingGrows);
  return std::nullopt;
}

// --- one land

void HomeFarmManurePage::BindMemberProperty() {
  m_crop = CreateWidget<RewardItem>(m_itemCrop);
  m_manures = CreateWidget<ManureList>(m_itemManures);
}
void HomeFarmManurePage::RegisterEvent() {
  RefreshOn<&HomeFarmManurePage::Refresh>(IHomeUI_Event::OnSelectedLandIDChange,
                                          IHomeUI_Event::OnHomeFarmDataChange);
}

static std::string TimeToRipe(int32_t seconds) {
  constexpr int32_t kDay = 86400;
  if (seconds == 0) return "";
  return TimeUtil::GetFormatTime(
      seconds, seconds > kDay ? FormatTimeType::ChineseDayHourMinSecType : FormatTimeType::DayToHourMinSecType,
      " : ");
}
void HomeFarmManurePage::Refresh() {
  constexpr int32_t kNoneLeft = 21108052, kLeft = 21108053;
  const auto chosen = HomeLands().SelectedLandCfg();
  if (!chosen) return;
  m_manures->SetLand(chosen->LandID);
  const FarmLands::Land land = HomeData().GetHomeFarmLandDataById(chosen->LandID);
  const auto crop = land ? HomeTables().GetHomeFarmCropConfigById(land->CropID) : nullptr;
  m_goCropInfo->SetActive(static_cast<bool>(crop));
  if (!crop) return;
  const auto shown = BootyHelper::GetBaseShowData(static_cast<uint32_t>(crop->ItemID), OwnedOf(crop->ItemID),
                                                  BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  m_crop->InitItem(shown);
  m_textCropName->SetText(shown->ItemName);
  m_textCropDesc->SetText(shown->Des);
  const int32_t left = LeftFor(*land);
  m_textLeftManureCnt->SetText(G::R(left < 1 ? kNoneLeft : kLeft, left));
  Countdown::Show(m_textRipeTime, land->RipeTime, &TimeToRipe);
  TimeBar::Show(m_sliderRipeTime, land->RipeTime, HomeTables().GetCropGrowCycleTime(land->CropID));
}

void HomeFarmManureUI::OnCreate() {
  m_pages = MakeRef<SwitchPageMgr>(m_tfPageTabNode, m_tfPageRoot, this);
  m_pages->BindChildPage<HomeFarmManurePage>(kManurePage, 21190020);
  m_pages->BindChildPage<HomeFarmLandLvUpPage>(kLevelsPage, 21190021);
  m_pages->CreatTab<SwitchTabItem>(kManurePage, m_itemTab);
  GameEvent::Get<IHomeUI>().OnShowHomeFarmManureUI();
}
void HomeFarmManureUI::OnDestroy() { EndManuring(); }
bool HomeFarmManureUI::ShowsLevels() const { return m_pages->GetCurShowType() == kLevelsPage; }

// --- all lands

void HomeFarmOneKeyManureUI::OnCreate() {
  CreateWidget<ManureList>(m_itemManures);
  GameEvent::Get<IHomeUI>().OnShowHomeFarmManureUI();
}
void HomeFarmOneKeyManureUI::OnDestroy() { EndManuring(); }
