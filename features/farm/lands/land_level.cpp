#include "features/farm/lands/land_level.h"

#include "base/number.h"
#include "config/rows/farm.h"
#include "config/rows/home_decoration.h"
#include "config/rows/reward.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/time_bar.h"

using Level = ResDef::FarmLandLevelConfig;

namespace {
// Days are told in words.
std::string TimeLeft(int32_t seconds) {
  constexpr int32_t kDay = 86400;
  return TimeUtil::GetFormatTime(
      seconds, seconds > kDay ? FormatTimeType::ChineseDayHourMinSecType : FormatTimeType::DayToHourMinSecType,
      " : ");
}
std::string TimeToRise(uint32_t seconds) {
  constexpr uint32_t kHour = 3600;
  return TimeUtil::GetFormatTime(
      seconds, seconds < kHour ? FormatTimeType::MinSecType : FormatTimeType::HourMinSecType, " : ");
}
RowList<ResDef::BootyConfig> RewardsOf(int32_t bootyId) {
  return bootyId != 0 ? BootyConfigMgr::Instance().GetBootyConfigByBootyID(static_cast<uint32_t>(bootyId))
                      : RowList<ResDef::BootyConfig>();
}
}  // namespace

HomeFarmLandMgr::Land FirstLandToRaise() {
  const auto& empty = HomeData().GetAllInInitStateLandList(false);
  const auto& all = HomeTables().GetAllFarmLandCfgList();
  if (!empty.empty()) return HomeTables().GetHomeFarmLandConfigById(empty.front()->LandID);
  return all.empty() ? nullptr : all.front();
}

// --- parts

void HomeFarmLandIconItem::InitItem(const Level& level) {
  UISpriteHelper::SetSprite(m_imgQuality, UICommonCfg::GetItemQualityImgName(level.Quality));
  const auto& looks = HomeData().GetTypeUsingDecorationIDList(ToInt(HomeDecorationTypeDefine::Land));
  const auto look = looks.empty() ? nullptr : HomeTables().GetDecorationConfig(looks.front());
  if (!look) return;
  const bool isLocked = !HomeData().CheckLandIsUnlock(level.LandID);
  UISpriteHelper::SetSprite(m_imgIcon, look->ImageRes + (isLocked ? "1" : level.Icon));
}

void LandRewards::ShowLevel(const Level& level) {
  const auto byChance = RewardsOf(level.LandRandBootyID), always = RewardsOf(level.LandMustBootyID);
  AdjustIconNum(m_rewards, byChance.Count() + always.Count(), m_tfRewards, m_itemReward);
  for (size_t i = 0; i < m_rewards.size(); ++i) {
    const bool isByChance = i < byChance.size();
    m_rewards[i]->Show(isByChance ? byChance[i] : always[i - byChance.size()]);
    m_rewards[i]->RemoveIconComponent(IconSys::IconType::LandLvUp);
    if (isByChance) m_rewards[i]->AddIconComponent(IconSys::IconType::LandLvUp);
  }
  m_goEmpty->SetActive(m_rewards.empty());
}

// --- the page

void HomeFarmLandLvUpPage::BindMemberProperty() {
  m_icon = CreateWidget<HomeFarmLandIconItem>(m_itemLand);
  m_rewards = CreateWidget<LandRewards>(m_itemRewards);
}
void HomeFarmLandLvUpPage::RegisterEvent() {
  using Page = HomeFarmLandLvUpPage;
  RefreshOn<&Page::Refresh>(IHomeUI_Event::OnSelectedLandIDChange,
                            IActorLogicEvent_Event::OnMainPlayerBagDataChange, IHomeUI_Event::OnHomeFarmDataChange,
                            IHomeUI_Event::OnLandLevelUpEnd);
  RefreshOnMoney<&Page::Refresh>();
}

void HomeFarmLandLvUpPage::Refresh() {
  m_land = HomeLands().SelectedLandCfg();
  if (!m_land) return;
  const auto level =
      HomeTables().GetFarmLandLvCfgByLevel(m_land->LandID, HomeData().GetFarmLandLevel(m_land->LandID));
  if (!level) return;
  m_icon->InitItem(*level);
  m_textLandLvAndName->SetText(level->LandName);
  m_textCropDesc->SetText(level->PrivilegeDesc);
  m_rewards->ShowLevel(*level);
  ShowState(*level);
}

void HomeFarmLandLvUpPage::ShowState(const Level& level) {
  constexpr int32_t kNeedsFarmLevel = 21190016;
  const bool isLast = HomeData().CheckFarmLandIsMaxLv(level.LandID, false);
  const bool isRising = HomeData().CheckLandIsLevelUpdating(level.LandID);
  const bool isFarmReady = HomeData().FarmLevel >= level.NeedFarmLevel;
  m_goMaxLv->SetActive(isLast);
  m_goLvUpdating->SetActive(isRising);
  m_textConditionTip->SetActive(!isLast && !isRising && !isFarmReady);
  m_textConditionTip->SetText(G::R(kNeedsFarmLevel, level.NeedFarmLevel));
  m_goCanLvUp->SetActive(!isLast && !isRising && isFarmReady);
  if (isRising) {
    const uint32_t end = HomeData().GetSelfLandLevelUpEndTime(level.LandID);
    Countdown::Show(m_textLeftTime, end, &TimeLeft);
    TimeBar::Show(m_sliderLeftTime, end, level.CostTime);
  }
  m_textTime->SetText(TimeToRise(level.CostTime));
  ShowCosts(level);
}

void HomeFarmLandLvUpPage::ShowCosts(const Level& level) {
  const auto show = [](CostItem& cost, Price price) {
    price.Enough = ReadColor(G::R(21190017));
    price.Missing = ReadColor(G::R(21190018));
    price.Rest = ReadColor(G::R(21190019));
    cost.Show(price);
  };
  const bool hasItem = level.CostItemID != 0 && level.CostItemCnt != 0;
  AdjustIconNum(m_costs, (level.CostMoneyCnt > 0) + hasItem, m_tfCost, m_itemCost);
  if (level.CostMoneyCnt > 0) {
    show(*m_costs.front(), {.Currency = ResDef::CurrencyType::CURRENCY_FARM_COIN, .Needed = level.CostMoneyCnt});
  }
  if (hasItem) {
    show(*m_costs.back(), {.Item = static_cast<uint32_t>(level.CostItemID), .Needed = level.CostItemCnt});
  }
}

void HomeFarmLandLvUpPage::OnClickPreviewBtn() {
  if (m_land) GameEvent::Get<IHomeUI>().ShowHomeFarmLandLvUpPreviewUI(m_land);
}
void HomeFarmLandLvUpPage::OnClickLvUpBtn() {
  constexpr int32_t kChooseALand = 21190015;
  if (!m_land) return ShowTip(kChooseALand);
  if (HomeData().CheckFarmLandCanLvUpWithCost(m_land->LandID, true, true, true)) {
    HomeNetMgr::Instance().HomeFarmLandLvUpReq(m_land->LandID);
  }
}

// --- all levels

void HomeFarmLandLvUpPreviewItem::BindMemberProperty() {
  m_icon = CreateWidget<HomeFarmLandIconItem>(m_itemLand);
  m_rewards = CreateWidget<LandRewards>(m_itemRewards);
}
void HomeFarmLandLvUpPreviewItem::InitItem(Ptr<const Level> level) {
  m_icon->InitItem(*level);
  m_textName->SetText(level->LandName);
  m_textNow->SetActive(HomeData().GetFarmLandLevel(level->LandID) == level->LandLevel);
  m_textCropDesc->SetText(level->PrivilegeDesc);
  m_rewards->ShowLevel(*level);
}

void HomeFarmLandLvUpPreviewUI::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<HomeFarmLandLvUpPreviewItem>>(m_scrollLevels->GetNode());
}
void HomeFarmLandLvUpPreviewUI::InitUI(int32_t landId) {
  m_list->ShowAll(HomeTables().GetFarmLandAllLevelCfgList(landId), &HomeFarmLandLvUpPreviewItem::InitItem);
}
