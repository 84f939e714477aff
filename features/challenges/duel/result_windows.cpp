#include "features/challenges/duel/result_windows.h"

#include "client/duel/pvp_challenge_data_mgr.h"
#include "features/battle/result/result_pages.h"
#include "features/challenges/duel/damage.h"
#include "features/challenges/duel/duel_windows.h"
#include "game/event/IPlayerRankUI.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/text/text_config_mgr.h"
#include "proto/chapter_result.h"
#include "proto/game_play.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "ui/item/reward_list.h"
#include "ui/player_head/player_head_item.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {

using Result = const Ref<net::CSNotifyFinChapter>&;

struct PvpResultComPlayerInfo : Bound<PvpResultComPlayerInfo, PvpResultComPlayerInfoView, UIWindowWidget> {
  void Init(const net::CSFinChapterData& data, bool isWin) {
    const net::CSFinPvpDuelDataEntry& score = *data.FinPvpDuelDataEntry;
    CreateWidget<PlayerHeadItem>(m_itemHead)->SetValue(data.PlayerShowData, true);
    m_textName->SetText(data.PlayerShowData->RoleName);
    m_textScore->SetText(G::R(isWin ? 21150163 : 21150164, score.Score, score.ChangeScore));
  }
};

// Both players, one against the other.
struct PvpResultCom : Bound<PvpResultCom, PvpResultComView, UIWindowWidget> {
  void Init(const net::CSNotifyFinChapter& result, bool isWin) {
    m_go->SetActive(true);
    const DuelSides sides(result);
    CreateUIEffect(ff_PVP_CHALLENGE_REULT_UI_VS, m_tfEffVS);
    if (sides.Self) CreateWidget<PvpResultComPlayerInfo>(m_itemSelf)->Init(*sides.Self, isWin);
    if (sides.Other) CreateWidget<PvpResultComPlayerInfo>(m_itemOther)->Init(*sides.Other, !isWin);
  }
};

class DuelResultPage : public ResultPage {
 protected:
  void ShowTheRest(Result result, bool isWin, Item<PvpResultComView> players,
                   Item<CommResultRewardComView> rewards, float untilPlayers, Time timeOfRewards) {
    constexpr float kUntilRewards = 0.6f;
    Later(timeOfRewards, kUntilRewards, [=, this] {
      Handle<CommResultRewardCom> shown = CreateWidget<CommResultRewardCom>(rewards);
      shown->Init(*result, isWin, false, false);
      shown->SetTitleName(G::R(21150165));
    });
    Later(Time::Game, untilPlayers, [=, this] { CreateWidget<PvpResultCom>(players)->Init(*result, isWin); });
  }
};

struct PvpWinResultPage : Bound<PvpWinResultPage, PvpWinResultPageView, DuelResultPage> {
  void Init(Result result, bool isWin, bool) override {
    constexpr float kUntilPlayers = 0.8f;
    Handle<CommResultWinTitleCom> title = CreateWidget<CommResultWinTitleCom>(m_itemChapterCom);
    title->Init(*result, false);
    title->SetChapterNameActive(false);
    ShowTheRest(result, isWin, m_itemPvpResultCom, m_itemRewardCom, kUntilPlayers, Time::Game);
  }
};

struct PvpLoseResultPage : Bound<PvpLoseResultPage, PvpLoseResultPageView, DuelResultPage> {
  void Init(Result result, bool isWin, bool) override {
    constexpr float kUntilPlayers = 0.5f;
    constexpr int32_t kTimeOut = 21170063, kBeaten = 21170064;
    Handle<CommResultLoseTitleCom> title = CreateWidget<CommResultLoseTitleCom>(m_itemLoseChapterCom);
    title->Init(*result, false);
    title->SetChapterName(G::R(PvpChallengeDataMgr::IsPvpBattleTimeOut() ? kTimeOut : kBeaten));
    title->SetChapterNameActive(true);
    ShowTheRest(result, isWin, m_itemPvpResultCom, m_itemRewardCom, kUntilPlayers, Time::Real);
  }
};

struct PvpPowerCrushingUI : Bound<PvpPowerCrushingUI, PvpPowerCrushingUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    AddUIEvent<&PvpPowerCrushingUI::ShowPlace>(IPlayerRankUI_Event::OnPlayerRankChanged);
  }
  void Init(const net::CSGamePlaySaoDangRes& result, const Ref<net::CSRoleBaseShowData>& opponent,
            int32_t oldPlace) {
    const auto players = Entries(result.PlayerStatDataList, result.PlayerCount);
    CreateWidget<PlayerHeadItem>(m_itemSelfHead)->SetSelfValue();
    CreateWidget<PlayerHeadItem>(m_itemOtherHead)->SetValue(opponent);
    m_textSelfName->SetText(CurPlayer() ? CurPlayer()->roleName : "");
    m_textOtherName->SetText(opponent->RoleName);
    ShowScore(m_textSelfScore, 21170039, players, 0);
    ShowScore(m_textOtherScore, 21170040, players, 1);
    m_textOldRank->SetText(oldPlace < 1 ? G::R(kNotRanked) : std::to_string(oldPlace));
    ShowRewards(*this, m_rewards, *result.BootyList, m_tfContent, m_itemReward);
    AskForRanking(kDuelRanking, true);
  }

 private:
  static constexpr int32_t kNotRanked = 21170041;
  static void ShowScore(Handle<Text> text, int32_t textId, const List<Ref<net::CSFinChapterData>>& players,
                        size_t at) {
    text->SetActive(at < players.size());
    if (at >= players.size()) return;
    const net::CSFinPvpDuelDataEntry& score = *players[at]->FinPvpDuelDataEntry;
    text->SetText(G::R(textId, score.Score, score.ChangeScore));
  }
  // The player's new place comes with the next ranking.
  void ShowPlace() {
    const auto ranking = GetRanking(kDuelRanking);
    const int32_t place = ranking ? ranking->SelfRanking : 0;
    m_textNewRank->SetText(place < 1 ? G::R(kNotRanked) : G::R(21150122, place));
  }

  std::vector<Handle<RewardItem>> m_rewards;
};

}  // namespace

void AddDuelResultPages() {
  AddResultPage(ResDef::ChapterType::CHAPTER_TYPE_PVP, MakePage<PvpWinResultPage>, MakePage<PvpLoseResultPage>);
  RegisterWindows<PvpPowerCrushingUI>();
}

void ShowCrushResult(const Ref<net::CSGamePlaySaoDangRes>& result, const Ref<net::CSRoleBaseShowData>& opponent,
                     int32_t oldPlace) {
  UISys::Mgr().ShowWindowAsync<PvpPowerCrushingUI>(
      [&](Handle<PvpPowerCrushingUI> window) { window->Init(*result, opponent, oldPlace); });
}
