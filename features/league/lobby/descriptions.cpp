// What levels and positions mean, and what has happened in the league.
#include <algorithm>

#include "base/number.h"
#include "config/rows/league.h"
#include "engine/ui/camera.h"
#include "features/league/lobby/lobby_windows.h"
#include "game/event/ILeagueUI.h"
#include "game/net/entries.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "ui/item/reward_list.h"
#include "ui/league/league_windows.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/reward/box_windows.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_sys.h"

static constexpr int32_t kPositions = 4;

// --- levels

struct XZLevelDescriptionTipItem : Bound<XZLevelDescriptionTipItem, XZLevelDescriptionTipItemView,
                                         UILoopItemWidget<XZLevelDescriptionTipItem>> {
  void InitData(const Ptr<const ResDef::LeagueGradeConfig>& level) {
    m_textLevel->SetText(G::R(texts::kLevel, level->Grade));
    m_textNumUpperLimit->SetText(std::to_string(level->PlayerNumLimit));
    m_textLevelEffect->SetText(level->GradeEffect);
    ShowRewards(*this, m_rewards, level->WeekBootyID, m_tfRewardRoot, m_itemReward);
  }
  std::vector<Handle<RewardItem>> m_rewards;
};
struct LeagueLevelDescriptionPage
    : Bound<LeagueLevelDescriptionPage, LeagueLevelDescriptionPageView, ChildPageBase> {
  void OnCreate() override {
    CreateWidget<UILoopListViewWidget<XZLevelDescriptionTipItem>>(m_goTipsList)
        ->ShowAll(LeagueTables().GetAllConfig(), &XZLevelDescriptionTipItem::InitData);
  }
};

// --- positions: a mark for each right, and in the last row the wages of each

struct LeagueLevelPowerCell : Bound<LeagueLevelPowerCell, LeagueLevelPowerCellView, UIWindowWidget> {
  void ShowWages(int32_t pos) {
    m_pos = pos;
    m_btnBox->SetActive(true);
    UISpriteHelper::SetSprite(m_imgBox, Format("box_10{0}_1", kPositions + 1 - pos));
  }
  void OnClickBoxBtn() {
    const auto& config = LeagueData().LeagueSalaryConfig();
    if (!config) return;
    for (const auto& entry : Entries(config->LeagueSalaryCfgList, config->LeagueSalaryCfgCnt)) {
      constexpr int32_t kOfPosition = 1;
      if (entry->SalaryType != kOfPosition || entry->Pos != m_pos) continue;
      const Vec2 place = LocalToScreen(*m_btnBox->GetNode(), {});
      return UISys::Mgr().ShowWindowAsync<CommonBoxInfoUI>(
          [&](auto window) { window->SetValue(entry->BootyList, 46, place); });
    }
  }

 private:
  int32_t m_pos = 0;
};
struct LeagueLevelPowerTitleItem
    : Bound<LeagueLevelPowerTitleItem, LeagueLevelPowerTitleItemView, UIWindowWidget> {
  void InitData(const std::string& name) {
    m_textPoewrName->SetText(name);
    AdjustIconNum(Cells, kPositions, m_tfCells, m_itemCell);
  }
  std::vector<Handle<LeagueLevelPowerCell>> Cells;
};
struct LeagueLevelPowerPage : Bound<LeagueLevelPowerPage, LeagueLevelPowerPageView, ChildPageBase> {
  void OnCreate() override {
    constexpr int32_t kFirstRight = 21210059, kWages = 21210157, kRights = 8;
    AdjustIconNum(m_tilteList, kRights + 1, m_tfTipsNode, m_itemPower);
    for (int32_t row = 0; row < kRights; ++row)
      m_tilteList[static_cast<size_t>(row)]->InitData(G::R(kFirstRight + row));
    m_tilteList[kRights]->InitData(G::R(kWages));
    for (int32_t pos = 1; pos <= kPositions; ++pos) {
      m_tilteList[kRights]->Cells[static_cast<size_t>(pos - 1)]->ShowWages(pos);
      ShowRights(pos);
    }
  }

 private:
  // Shows the marks of a position. Each right has a number; 8 has no row, and 9 stands in its place.
  void ShowRights(int32_t pos) {
    constexpr int32_t kNone = 8, kLast = 9;
    const auto position = LeagueTables().GetLeaguePrivilegeConfig(pos);
    if (!position) return;
    for (int32_t right : position->CareerGrant) {
      if (right == 0 || right == kNone) continue;
      const int32_t row = right < kNone ? right - 1 : right == kLast ? kNone - 1 : 0;
      m_tilteList[static_cast<size_t>(row)]->Cells[static_cast<size_t>(pos - 1)]->m_goPoint->SetActive(true);
    }
  }
  std::vector<Handle<LeagueLevelPowerTitleItem>> m_tilteList;
};

struct LeagueLevelDescriptionUI : Bound<LeagueLevelDescriptionUI, LeagueLevelDescriptionUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override {
    m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfChildPage, this);
    m_pages->BindChildPage<LeagueLevelPowerPage>(0, 21210057);
    m_pages->BindChildPage<LeagueLevelDescriptionPage>(1, 21210058);
    m_pages->CreatTab<SwitchTabItem>(1, m_itemTab);
  }

 private:
  Ref<SwitchPageMgr> m_pages;
};

// --- the log

namespace {
struct LeagueLogInfo {
  uint32_t Time = 0;
  bool IsDonation = false;
  std::string Text;
};

// A text that takes more values than the entry has is left out.
std::string TextOf(const net::LeagueLogEntry& entry) {
  constexpr int32_t kFirst = 21150088;
  constexpr struct {
    int32_t Needed;
    bool IsSecond;  // the text takes only the second value
  } kTexts[] = {{1, false}, {1, false}, {2, false}, {1, false}, {1, false},
                {1, false}, {3, false}, {3, false}, {2, false}, {2, true}};
  const auto type = static_cast<size_t>(entry.Type - 1);
  if (entry.Type < 1 || type >= std::size(kTexts) || entry.LogParamNum < kTexts[type].Needed) return {};
  const auto& [a, b, c] = std::tuple<const std::string&, const std::string&, const std::string&>(
      entry.LogParamList[0], entry.LogParamList[1], entry.LogParamList[2]);
  const int32_t text = kFirst + entry.Type - 1;
  if (kTexts[type].IsSecond) return G::R(text, b);
  switch (kTexts[type].Needed) {
    case 1: return G::R(text, a);
    case 2: return G::R(text, a, b);
    default: return G::R(text, a, b, c);
  }
}

std::string TimeString(uint32_t time) {
  using P = DateFormatParam;
  return TimeUtil::GetDateFormat(time, {.mask = P::kYear | P::kMonth | P::kDay | P::kHour | P::kMinute,
                                        .strYear = G::R(21108057),
                                        .strMonth = G::R(21108058),
                                        .strDay = G::R(21108059),
                                        .strHour = G::R(21108060),
                                        .strMin = G::R(21108061)});
}
}  // namespace

struct LeagueLogUIItem : Bound<LeagueLogUIItem, LeagueLogUIItemView, UILoopItemWidget<LeagueLogUIItem>> {
  void InitItem(const LeagueLogInfo& line) {
    m_textDecs->SetText(line.Text);
    m_textTime->SetText(line.Time == 0 ? "" : TimeString(line.Time));
  }
};
struct LeagueLogUI : Bound<LeagueLogUI, LeagueLogUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override { AddUIEvent<&LeagueLogUI::RefreshLogList>(ILeagueUI_Event::NotifyLeagueLogData); }
  void OnCreate() override {
    m_list = CreateWidget<UILoopListViewWidget<LeagueLogUIItem>>(m_scrollRect->GetNode());
    RefreshLogList();
  }

 private:
  void RefreshLogList() {
    const auto& log = LeagueData().LogData();
    List<LeagueLogInfo> lines;
    if (log) {
      for (const auto& gift : Entries(log->BuildLogList, log->BuildLogCnt))
        lines.push_back({gift->BuildTime, true, G::R(21150098, gift->RoleName, gift->DailyAddGangExp)});
      for (const auto& entry : Entries(log->LogList, log->LogCnt))
        lines.push_back({static_cast<uint32_t>(entry->Time), false, TextOf(*entry)});
    }
    std::ranges::stable_sort(lines, std::greater<>(),
                             [](const auto& line) { return std::pair(line.Time, line.IsDonation); });
    m_list->ShowAll(lines, &LeagueLogUIItem::InitItem);
    m_goEmpty->SetActive(lines.empty());
  }
  Handle<UILoopListViewWidget<LeagueLogUIItem>> m_list;
};

void AddDescriptionWindows() { RegisterLeagueWindows<LeagueLevelDescriptionUI, LeagueLogUI>(); }
