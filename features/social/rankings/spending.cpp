// The spending ranking of several servers: each place needs so much spending, and some places are still free.
#include <limits>

#include "base/format.h"
#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "features/social/rankings/rankings_ui.h"
#include "features/social/rankings/windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/game_event.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/tables/rank_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/activity.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "ui/claim/coming_rows.h"
#include "ui/look/animation_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/ranking/comm_rank_reward_ui.h"
#include "ui/ranking/rank_row.h"
#include "ui/ranking/rank_top_three_info_widget.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;

namespace {
constexpr int32_t kRanking = ToInt(net::CSRankIDCommonList::RANKID_CROSS_CONSUME);
constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_CROSS_CONSUME_RANK;
constexpr auto kComesIn = static_cast<ResDef::AnimationHelperType>(8);

const ConsumptionRankDataMgr& Places() { return PlayerRankData().ConsumptionRank(); }

// Every row shows the player's server and title; what others have spent is shown only on the podium.
RankRowData RowOf(const CostRankData& place) {
  // A free place keeps this text with the least spending it asks for. For a taken one, the same
  // settings are handed on to PlayerRow, which adds the player.
  RankRowData data{.Empty = G::R(21108021, place.lowCost), .ShowsTitle = true, .ShowsServer = true};
  if (place.playerData) data = PlayerRow(*place.playerData, std::move(data));
  // Written last, so that the rank comes from the place itself, whether or not somebody holds it.
  data.Place = static_cast<uint32_t>(place.rank);
  return data;
}

// What the player must still spend to climb by one place.
int32_t NeededToClimb(const Ranking& ranking) {
  const auto row = RankConfigMgr::Instance().GetRankCfgById(kRanking);
  const int32_t own = SpendingOf(*ranking.Self);
  // From place 5 the target is 4. A rank of 0 aims at MaxShow - 1, so at 99 if MaxShow is 100, and
  // at 0 if the ranking has no row. Refresh doesn't call this for the first place.
  const int32_t target = ranking.SelfRanking > 1 ? ranking.SelfRanking - 1 : row ? row->MaxShow - 1 : 0;
  if (const auto place = Places().GetPlayerCostRankDataByRank(target)) {
    // A player without parameters has no spending to compare with, so his place is treated like a
    // free one.
    const bool isTaken = place->playerData && place->playerData->SpecParamCnt > 0;
    // A holder must be passed, a free place only reached. With 300 spent, a holder at 500 needs
    // 500 - 300 + 1 = 201 more, while a free place with a lowCost of 500 needs 200. Someone who
    // has already spent enough gets 0, not a negative number.
    return std::max(isTaken ? SpendingOf(*place->playerData) - own + 1 : place->lowCost - own, 0);
  }
  // Used when the target isn't among the places: the reward tier of the next better rank then
  // gives the amount. Without such a tier the answer is 0.
  const auto tier = PlayerRankData().GetRankBootyCfg(kRanking, ranking.SelfRanking - 1);
  return tier ? std::max(tier->MinValue - own, 0) : 0;
}
}  // namespace

// The page can be created before the ranking has arrived. It then starts with an empty list, and
// OnPlayerRankChanged runs the same RefreshData again to fill it.
struct ConsumptionRankPage : Bound<ConsumptionRankPage, ConsumptionRankPageView, ChildPageBase> {
  void BindMemberProperty() override {
    m_places = CreateWidget<UILoopListViewWidget<RankRow>>(m_scrollPlaces->GetNode());
  }
  void RegisterEvent() override {
    AddUIEvent<&ConsumptionRankPage::RefreshData>(IPlayerRankUI_Event::OnPlayerRankChanged);
  }
  void OnCreate() override { RefreshData(); }

 private:
  void RefreshData() {
    constexpr int32_t kRobot = 21108020;
    auto places = Places().GetPlayerCostRankList();
    const int32_t shown = RankConfigMgr::Instance().ShownPlaces(kRanking);
    // Cut before the rows are made: of 100 places with 50 to be shown, the last 50 never reach the
    // widget.
    if (places.Count() > shown) places.resize(static_cast<size_t>(shown));
    // Must be read before the list is moved into ShowAll, since it can't be relied on to hold its
    // places afterwards.
    const bool hasPlaces = !places.empty();
    m_places->ShowAll(std::move(places), [this](RankRow& row, const CostRankData& place) {
      // The rank sets the order of the entrance: the first place gets 0, the second 1, and so on.
      if (m_isFirst) m_comesIn.FadeAndScaleAnimation(kComesIn, row.m_go, place.rank - 1);
      row.Tips.Robot = kRobot;
      row.Show(RowOf(place));
      // The player travels with the row as the parameter of its click, where OnClickPlace picks
      // him up. The binding is renewed with each showing, so a row that now stands for another
      // place doesn't keep its former player.
      row.BindClickEvent<&ConsumptionRankPage::OnClickPlace>(this, place.playerData);
    });
    // An empty list doesn't use up the entrance. If the page opens before the data is there, the
    // rows still come in one after another when they arrive; later refreshes change them without
    // moving them.
    if (hasPlaces) m_isFirst = false;
  }
  void OnClickPlace(Handle<RankRow> row) {
    const auto player = row->EventParam1<Ref<net::CSPlayerRankData>>();
    // A free place was bound with a null player, so a tap on it does nothing.
    if (player) ShowRankedPlayer(*player->BaseShowData[0], row->Tips);
  }
  AnimationHelper m_comesIn;
  bool m_isFirst = true;  // true until the rows have come in one after another
  Handle<UILoopListViewWidget<RankRow>> m_places;
};

// The rows are made from the reward tiers of kRanking alone, without the player's own rank. Init
// also handles changes of the ranking, so the tiers are read afresh each time.
struct ConsumptionAwardPage : Bound<ConsumptionAwardPage, ConsumptionAwardPageView, ChildPageBase> {
  void BindMemberProperty() override {
    m_rewards = CreateWidget<UILoopListViewWidget<ComRankRewardItem>>(m_scrollRewards->GetNode());
  }
  void RegisterEvent() override {
    AddUIEvent<&ConsumptionAwardPage::Init>(IPlayerRankUI_Event::OnPlayerRankChanged);
  }
  void OnCreate() override { Init(); }

 private:
  void Init() {
    m_comeIn.Show(*m_rewards, PlayerRankData().GetRankBootyCfgs(kRanking),
                  [](ComRankRewardItem& row, const auto& tier) { row.Refresh(*tier); });
  }
  ComingRows m_comeIn{kComesIn};
  Handle<UILoopListViewWidget<ComRankRewardItem>> m_rewards;
};

// Two events keep the window up to date: a changed ranking redraws the podium, the player's own
// row and the tip through Refresh, and a changed activity redraws the time through SetTimeText.
// The two pages listen for ranking changes themselves, so Refresh leaves them alone.
struct ConsumptionRankUI : Bound<ConsumptionRankUI, ConsumptionRankUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override {
    AddUIEvent<&ConsumptionRankUI::Refresh>(IPlayerRankUI_Event::OnPlayerRankChanged);
    AddUIEvent<&ConsumptionRankUI::SetTimeText>(ICommUI_Event::OnActivityOpenChg);
  }
  void OnCreate() override;

  void OnClickRuleBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(21107001)); }

 private:
  void Refresh();
  void SetTimeText();

  Handle<RankTopThreeInfoWidget> m_podium;
  Handle<RankRow> m_rankItemSelf;
  Ref<SwitchPageMgr> m_pages;
};

void ConsumptionRankUI::BindMemberProperty() {
  // The same numbers have to be used for binding a page and for choosing it: CreatTab is given
  // kPlaces, so the window starts with the list of places.
  constexpr int32_t kPlaces = 0, kRewards = 1;
  m_podium = CreateWidget<RankTopThreeInfoWidget>(m_itemPodium);
  m_podium->Tips.Own = 0;
  m_podium->ValueIcon = "diamond";
  m_podium->ValueOf = [](const net::CSPlayerRankData& player) { return Format("{0}", player.SpecParam[0]); };
  // Null stands both for a rank that isn't in the list and for a place that nobody holds yet.
  m_podium->PlayerAt = [](int32_t rank) {
    const auto place = Places().GetPlayerCostRankDataByRank(rank);
    return place ? place->playerData : nullptr;
  };
  m_rankItemSelf = CreateWidget<RankRow>(m_itemSelf);
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfChildNode, this);
  m_pages->BindChildPage<ConsumptionRankPage>(kPlaces, 21108023);
  m_pages->BindChildPage<ConsumptionAwardPage>(kRewards, 21108015);
  m_pages->CreatTab<SwitchTabItem>(kPlaces, m_itemTab, true, false);
}

void ConsumptionRankUI::OnCreate() {
  SetFit(m_rectContainer, true);
  // The answer may come later and is then drawn through OnPlayerRankChanged. Until then Refresh
  // shows what is already known.
  AskForRanking(kRanking);
  Refresh();
  SetTimeText();
}

void ConsumptionRankUI::Refresh() {
  m_podium->RefreshData(kRanking);
  const auto ranking = GetRanking(kRanking);
  // The class is named because RankRow has a Show of its own that takes the data of a row; this
  // one only switches the visibility.
  m_rankItemSelf->UIWindowBase::Show(ranking != nullptr);
  // The first has nobody left to pass, and without a ranking there is nothing to reckon with. A
  // player with a rank of 0 does get the tip.
  const bool canClimb = ranking && ranking->SelfRanking != 1;
  m_goTip->SetActive(canClimb);
  // The podium, the own row and the tip have been set for this case above; everything below reads
  // the ranking.
  if (!ranking) return;
  constexpr int32_t kAnyPlace = std::numeric_limits<int32_t>::max();
  m_rankItemSelf->Show(OwnRow(*ranking, kAnyPlace,
                              {.Value = Format("{0}", ranking->Self->SpecParam[0]),
                               .ValueIcon = "diamond",
                               .ShowsTitle = true,
                               .ShowsServer = true}));
  if (!canClimb) return;
  m_textCostTip->SetText(G::R(21108027));
  m_textNeedCost->SetText(Format("{0}", NeededToClimb(*ranking)));
}

// The ranking can still be seen for a while after its end, unless the next one has begun.
void ConsumptionRankUI::SetTimeText() {
  constexpr int32_t kFinal = 21108024, kNow = 21108025, kIsOver = 21108026;
  const ActivityDataMgr& activities = ActivityDataMgr::Instance();
  // An entry for the activity outweighs the delay of the last one, so both conditions are needed
  // where two periods overlap in this way.
  const bool isDelay = !activities.GetActivityEntry(kActivity) && activities.IsActivityDelayDisappear(kActivity);
  m_goEndTag->SetActive(isDelay);
  m_imgLastTime->SetActive(!isDelay);
  m_textLastTimeTitle->SetText(G::R(isDelay ? kFinal : kNow));
  ShowTimeLeft(m_textLastTime, kActivity, 0, kIsOver, FormatTimeType::ChineseDayHourMinSecType);
}

namespace {
// The day is the server's, so the clock of the device has no say in when the red point returns.
int32_t Today() { return static_cast<int32_t>(TimeUtil::GetSvrDateTime().DayNumber()); }

struct MainLvPageConsumeRankBtn : MainLevelPageBtnBase {
  void RegisterEvent() override {
    MainLevelPageBtnBase::RegisterEvent();
    AddUIEvent<&MainLvPageConsumeRankBtn::ShowTime>(ICommUI_Event::OnActivityOpenChg);
  }
  void Init(FuncType type) override {
    // Has to be set before the base's Init, so that the button's time is never set up with another
    // look.
    m_timeLook = {.Days = FormatTimeType::DayHourType, .KeepsName = true};
    MainLevelPageBtnBase::Init(type);
    ShowTime();
  }
  bool IsShown() override {
    const ActivityDataMgr& activities = ActivityDataMgr::Instance();
    return activities.IsActivtyOpen(kActivity) || activities.IsActivityDelayDisappear(kActivity);
  }
  // From its end on the button asks each second whether it is still shown: the ranking can be seen for a while
  // longer.
  void EndTimeShow() override { CheckFuncOpen(); }
  void OnClick() override {
    UISys::Mgr().ShowFullWindowAsync<ConsumptionRankUI>();
    Saved<ConsumeRankSaveData>().m_lastConsumeRankDay = Today();
    Saved<ConsumeRankSaveData>().Save();
    // The condition in AddSpendingRanking is looked at again on OnPlayerRankChanged, which a click
    // doesn't raise here, so the point is put out directly. The saved day keeps it out until the
    // server's day changes.
    m_tfRedPoint->SetActive(false);
  }

 private:
  void ShowTime() {
    if (const auto entry = ActivityDataMgr::Instance().GetActivityEntry(kActivity)) {
      // Widened to 64 bits before subtracting and narrowed afterwards: an end at 2000 with the
      // server at 1500 gives 500, and an end at 900 seen at 1000 gives -100 instead of wrapping
      // round. Without an entry the button's time is left as it was.
      InitTime(static_cast<int32_t>(int64_t{entry->EndTime} - TimeUtil::GetServerSeconds()));
    }
  }
};
}  // namespace

// The window, the button and the red point belong together: the button's click opens the window
// and saves the day that the condition of the red point compares.
void AddSpendingRanking() {
  RegisterWindows<ConsumptionRankUI>();
  AddMainButton<MainLvPageConsumeRankBtn>(FuncType::FUNC_TYPE_CROSS_CONSUME_RANK,
                                          {MainButtonPlace::MiddleRight, 150});
  // The red point is on until the player looks for the first time on a day.
  AddRedPoint(
      FuncType::FUNC_TYPE_CROSS_CONSUME_RANK,
      [] { return Saved<ConsumeRankSaveData>().m_lastConsumeRankDay != Today(); },
      IPlayerRankUI_Event::OnPlayerRankChanged);
}
