#include "features/farm/visits/farm_log.h"

#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "config/rows/farm.h"
#include "config/rows/goods.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/player/features.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"
#include "ui/style/ui_common_cfg.h"

using enum net::FarmInfoType;

namespace {
using Lines = List<HomeFarmLogInfo>;

// The text for lines of that kind; empty without a row.
std::string Pattern(net::FarmInfoType kind, size_t which = 0) {
  const auto log = HomeTables().GetFarmLogConfigByType(static_cast<uint8_t>(kind));
  return log ? log->LogText[which] : "";
}
Ptr<const ResDef::GoodsConfig> GoodsOf(int32_t item) {
  return ItemTables().GetGoodsConfig(static_cast<uint32_t>(item));
}
// Calls `tell` for a known crop; lines about crops without a row are left out.
template <class Tell>
std::string OfCrop(int32_t cropId, Tell tell) {
  const auto crop = HomeTables().GetHomeFarmCropConfigById(cropId);
  if (!crop) return {};
  const auto goods = GoodsOf(crop->ItemID);
  return tell(goods ? goods->NameTextId : "");
}

// --- harvests

std::string TellHarvest(const net::CSFarmSelfLogEntry& entry) {
  if (entry.LogID != ToInt(FARM_INFO_TYPE_HARVEST)) return {};
  return OfCrop(entry.Param[0], [&](const std::string& crop) {
    const auto found = GoodsOf(entry.Param[1]);
    const auto least =
        static_cast<uint8_t>(FarmConstant(ResDef::HomeConstantType::FARM_PARAM_TYPE_LOG_ITEM_QUALITY));
    if (!found || found->Quality < least) return Format(Pattern(FARM_INFO_TYPE_HARVEST), crop);
    return Format(Pattern(FARM_INFO_TYPE_HARVEST, 1), crop, entry.Param[2],
                  UICommonCfg::GetQualityColorDesc(found->NameTextId, found->Quality));
  });
}
// The player's harvests, and behind them the farm's first day, if there is still room for it.
Lines Harvests() {
  constexpr int32_t kWelcome = 21108056, kMost = 30;
  const auto& log = HomeData().FarmSelfLogList();
  Lines lines;
  for (const auto& entry : log) lines.push_back({.Text = TellHarvest(*entry), .Time = entry->EventTime});
  std::ranges::stable_sort(lines, std::greater(), &HomeFarmLogInfo::Time);
  if (log.Count() < kMost) lines.push_back({.Text = G::R(kWelcome)});
  return lines;
}

// --- visits of friends

HomeFarmLogInfo TellVisit(const net::CSFarmOperInfoEntry& entry) {
  const net::CSFarmInfoDetail& detail = *entry.InfoDetail;
  if (const auto& like = detail.LikeDetail; like && entry.InfoType == ToInt(FARM_INFO_TYPE_LIKE)) {
    return {Format(Pattern(FARM_INFO_TYPE_LIKE), like->RoleName), entry.EventTime, like->RoleID};
  }
  const auto& help = detail.HelpManureDetail;
  if (!help || entry.InfoType != ToInt(FARM_INFO_TYPE_HELP_MANURE)) return {"", entry.EventTime, 0};
  const std::string text = OfCrop(help->CropID, [&](const std::string& crop) {
    return Format(Pattern(FARM_INFO_TYPE_HELP_MANURE), help->RoleName, crop,
                  TimeUtil::GetFormatTime(help->ReduceTime, FormatTimeType::ChineseMinType, " : "));
  });
  return {text, entry.EventTime, help->RoleID};
}

// --- thefts

net::FarmInfoType EndOf(const net::CSFarmStealLogEntry& theft) {
  if (theft.IsCatch != 1) return FARM_INFO_TYPE_STEAL_NOFIND;
  if (theft.IsStealFail == 0) return FARM_INFO_TYPE_STEAL_SUCCESS;
  if (theft.IsRunAway > 1) return FARM_INFO_TYPE_STEAL_NOFIND;
  return theft.IsRunAway == 1 ? FARM_INFO_TYPE_STEAL_FLEE : FARM_INFO_TYPE_STEAL_PREY;
}
// A line about a theft. A thief who got away can be visited in turn.
HomeFarmLogInfo TellTheft(const net::CSFarmStealLogEntry& theft) {
  const net::FarmInfoType end = EndOf(theft);
  if (end == FARM_INFO_TYPE_STEAL_FLEE || end == FARM_INFO_TYPE_STEAL_PREY) {
    return {.Text = Format(Pattern(end), theft.RoleName), .Time = theft.EventTime};
  }
  const std::string text =
      OfCrop(theft.CropID, [&](const std::string& crop) { return Format(Pattern(end), theft.RoleName, crop); });
  return {text, theft.EventTime, theft.RoleID};
}

template <class T, class Tell>
Lines LinesOf(const List<Ref<T>>& log, Tell tell) {
  Lines lines;
  for (const auto& entry : log) lines.push_back(tell(*entry));
  return lines;
}
}  // namespace

List<HomeFarmLogInfo> FarmLogOf(HomeLogPageType page) {
  switch (page) {
    case HomeLogPageType::SelfPage: return Harvests();
    case HomeLogPageType::HelpPage: return LinesOf(HomeData().GetAllOperRecordList(), &TellVisit);
    case HomeLogPageType::StealPage: return LinesOf(HomeData().FarmStealLogList(), &TellTheft);
  }
  return {};
}

// --- a line

void HomeLogUIItem::InitItem(const HomeFarmLogInfo& line) {
  m_role = line.Role;
  m_btnGoTo->SetActive(line.Role != 0);
  m_textTime->SetActive(line.Time != 0);
  const DateFormatParam format{.mask = 31,  // all but seconds
                               .strYear = G::R(21108057),
                               .strMonth = G::R(21108058),
                               .strDay = G::R(21108059),
                               .strHour = G::R(21108060),
                               .strMin = G::R(21108061)};
  m_textTime->SetText(TimeUtil::GetDateFormat(line.Time, format));
  constexpr float kWide = 610, kBesideButton = 450;
  m_richTextDecs->GetNode()->GetRect()->SizeDelta.x = line.Role != 0 ? kBesideButton : kWide;
  m_richTextDecs->SetText(line.Text);
}
void HomeLogUIItem::OnClickGoToBtn() { Features().AskForFarm(m_role); }

// --- a page, and all of them

void HomeLogPage::BindMemberProperty() {
  m_lines = CreateWidget<UILoopListViewWidget<HomeLogUIItem>>(m_scrollLines->GetNode());
}
void HomeLogPage::RegisterEvent() { AddUIEvent<&HomeLogPage::Refresh>(IHomeUI_Event::OnHomeLogDataChange); }
void HomeLogPage::OnPageShowed(int32_t, int32_t newShowType) {
  m_page = static_cast<HomeLogPageType>(newShowType);
  Refresh();
  m_lines->LoopRectView->ResetListView();
}
// A player who looks at the page with visits or thefts has seen their news.
void HomeLogPage::Refresh() {
  if (!Visible()) return;
  const Lines lines = FarmLogOf(m_page);
  m_goEmpty->SetActive(lines.empty());
  m_lines->ShowAll(lines, &HomeLogUIItem::InitItem);
  if (m_page == HomeLogPageType::HelpPage && HomeData().IsShowHelpLogRedPoint()) HomeData().CloseHelpLogRedPoint();
  if (m_page == HomeLogPageType::StealPage && HomeData().IsShowStealLogRedPoint())
    HomeData().CloseStealLogRedPoint();
}

void HomeLogUI::RegisterEvent() { AddUIEvent<&HomeLogUI::RefreshRed>(IHomeUI_Event::OnHomeLogDataChange); }
void HomeLogUI::OnCreate() {
  m_pages = MakeRef<SwitchPageMgr>(m_tfPageTabNode, m_tfPageNode, this);
  const auto bind = [this](HomeLogPageType page, int32_t nameId) {
    m_pages->BindChildPage<HomeLogPage>(static_cast<int32_t>(page), nameId);
  };
  bind(HomeLogPageType::SelfPage, 21150154);
  bind(HomeLogPageType::HelpPage, 21150155);
  bind(HomeLogPageType::StealPage, 21150156);
  m_pages->CreatTab<SwitchTabItem>(static_cast<int32_t>(HomeLogPageType::SelfPage), m_itemTab);
  RefreshRed();
}
void HomeLogUI::RefreshRed() {
  m_pages->SetTabRedNode(static_cast<int32_t>(HomeLogPageType::HelpPage), HomeData().IsShowHelpLogRedPoint());
  m_pages->SetTabRedNode(static_cast<int32_t>(HomeLogPageType::StealPage), HomeData().IsShowStealLogRedPoint());
}
