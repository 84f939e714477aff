#include "features/battle/result/result_pages.h"

#include <algorithm>
#include <map>

#include "features/battle/result/team_damage.h"
#include "proto/chapter_result.h"

bool ResultPage::IsComing() const {
  return std::ranges::any_of(m_timers, [](Handle<GameTimer> timer) { return static_cast<bool>(timer); });
}

void ResultPage::Later(Time time, float seconds, std::function<void()> call) {
  m_timers.push_back(time == Time::Game ? After("ResultPage", seconds, std::move(call))
                                        : AfterReal("ResultPage", seconds, std::move(call)));
}

void ResultPage::ShowRewards(Item<CommResultRewardComView> place, const net::CSNotifyFinChapter& result,
                             bool isWin, bool isNormalResult, bool showTitle) {
  CreateWidget<CommResultRewardCom>(place)->Init(result, isWin, isNormalResult, showTitle);
}

namespace {

using Result = const Ref<net::CSNotifyFinChapter>&;

constexpr float kAfterVictory = 0.5f, kAfterDefeat = 0.15f, kWaysAfterDefeat = 0.25f, kAfterBoss = 0.8f;

struct NormalWinResultPage : Bound<NormalWinResultPage, NormalWinResultPageView, ResultPage> {
  void Init(Result result, bool isWin, bool) override {
    CreateWidget<CommResultWinTitleCom>(m_itemChapterCom)->Init(*result, true);
    Later(Time::Game, kAfterVictory, [=, this] { ShowRewards(m_itemRewardCom, *result, isWin, true, true); });
  }
};

struct NormalLoseResultPage : Bound<NormalLoseResultPage, NormalLoseResultPageView, ResultPage> {
  void Init(Result result, bool isWin, bool) override {
    CreateWidget<CommResultLoseTitleCom>(m_itemLoseChapterCom)->Init(*result, true);
    Later(Time::Real, kAfterDefeat, [=, this] { ShowRewards(m_itemRewardCom, *result, isWin, true, true); });
    Later(Time::Real, kWaysAfterDefeat,
          [this] { CreateWidget<CommResultStrengthWayCom>(m_itemStrengthWayCom)->Init(); });
  }
};

struct TeamWinResultPage : Bound<TeamWinResultPage, TeamWinResultPageView, ResultPage> {
  void Init(Result result, bool isWin, bool) override {
    CreateWidget<CommResultWinTitleCom>(m_itemChapterCom)->Init(*result, true);
    Later(Time::Game, kAfterVictory, [=, this] {
      ShowRewards(m_itemRewardCom, *result, isWin, true, false);
      CreateWidget<TeamPlayerDamageCom>(m_itemTeamDamage)->Init(*result);
    });
  }
};

struct TeamLoseResultPage : Bound<TeamLoseResultPage, TeamLoseResultPageView, ResultPage> {
  void Init(Result result, bool isWin, bool) override {
    CreateWidget<CommResultLoseTitleCom>(m_itemLoseChapterCom)->Init(*result, true);
    Later(Time::Real, kAfterDefeat, [=, this] {
      ShowRewards(m_itemRewardCom, *result, isWin, true, false);
      CreateWidget<TeamPlayerDamageCom>(m_itemTeamDamage)->Init(*result);
    });
  }
};

// Here every end is a victory: what counts is how far the team came.
struct TeamHellWinResultPage : Bound<TeamHellWinResultPage, TeamHellWinResultPageView, ResultPage> {
  void Init(Result result, bool, bool) override {
    CreateWidget<TeamHellResultTitleCom>(m_itemChapterCom)->Init(*result, true);
    Later(Time::Game, kAfterVictory, [=, this] {
      ShowRewards(m_itemRewardCom, *result, true, true, false);
      CreateWidget<TeamHellPlayerDamageCom>(m_itemTeamDamage)->Init(*result, true);
    });
  }
};

struct WorldBossResultPage : Bound<WorldBossResultPage, WorldBossResultPageView, ResultPage> {
  void Init(Result result, bool isWin, bool isBattle) override {
    CreateWidget<CommResultWorldBossTitleCom>(m_itemChapterCom)->Init(*result, isBattle);
    Later(Time::Game, kAfterBoss, [=, this] { ShowRewards(m_itemRewardCom, *result, isWin, false, true); });
  }
};

struct LeagueBossResultPage : Bound<LeagueBossResultPage, LeagueBossResultPageView, ResultPage> {
  void Init(Result result, bool, bool isBattle) override {
    CreateWidget<LeaguetBossTitleCom>(m_itemChapterCom)->Init(*result, isBattle);
    Later(Time::Game, kAfterBoss, [=, this] { ShowRewards(m_itemRewardCom, *result, true, false, true); });
  }
};

struct ElementTowerResultPage : Bound<ElementTowerResultPage, ElementTowerResultPageView, ResultPage> {
  void Init(Result result, bool isWin, bool) override {
    CreateWidget<CommResultChallengeFinishCom>(m_itemChallengeFinishCom)->Init(*result, isWin);
    Handle<CommResultRewardCom> rewards = CreateWidget<CommResultRewardCom>(m_itemRewardCom);
    rewards->Init(*result, isWin, false, true);
    rewards->SetTitleAndEffectActive(false);
  }
};

std::map<ResDef::ChapterType, ResultPages>& Pages() {
  using enum ResDef::ChapterType;
  constexpr ResultPages kNormal{MakePage<NormalWinResultPage>, MakePage<NormalLoseResultPage>};
  constexpr ResultPages kBoss{MakePage<WorldBossResultPage>, MakePage<WorldBossResultPage>};
  static std::map<ResDef::ChapterType, ResultPages> pages{
      {CHAPTER_TYPE_NORMAL, kNormal},
      {CHAPTER_TYPE_REPLICA, kNormal},
      {CHAPTER_TYPE_THREE_STAR, kNormal},  // until their features bring pages of their own
      {CHAPTER_TYPE_TEAM_WORK, {MakePage<TeamWinResultPage>, MakePage<TeamLoseResultPage>}},
      {CHAPTER_TYPE_WORLD_BOSS, kBoss},
      {CHAPTER_TYPE_CROSS_WORLD_BOSS, kBoss},
      {CHAPTER_TYPE_ELEMENT_TOWER, {MakePage<ElementTowerResultPage>, MakePage<ElementTowerResultPage>}},
      {CHAPTER_TYPE_TEAM_HELL, {MakePage<TeamHellWinResultPage>, MakePage<TeamHellWinResultPage>}},
      {CHAPTER_TYPE_LEAGUE_BOSS, {MakePage<LeagueBossResultPage>, MakePage<LeagueBossResultPage>}},
  };
  return pages;
}

}  // namespace

void AddResultPage(ResDef::ChapterType mode, MakeResultPage won, MakeResultPage lost) {
  Pages()[mode] = {.Won = won, .Lost = lost};
}

ResultPages FindResultPages(ResDef::ChapterType mode) {
  const auto pages = Pages().find(mode);
  return pages == Pages().end() ? ResultPages{} : pages->second;
}
