#include "base/format.h"
#include "proto/battle_player.h"
#include "proto/battle_request.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/chat.h"
#include "proto/friend.h"
#include "proto/game_play.h"
#include "proto/handbook.h"
#include "proto/matchmaking.h"
#include "proto/rank_like.h"
#include "proto/rune.h"
#include "proto/team_room.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/team_rooms.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
struct TeamsTest : PagesTest {
  static constexpr uint64_t kMoss = 15002;
  static constexpr int32_t kEndless = 10001;
  void SetUp() override {
    PagesTest::SetUp();
    Say("chapter 2");
    Say("addmoney 1 100");
  }
  void FollowMoss() {
    Say("invites");
    const auto invitation = Last<net::CSNotifyInviteBattle>();
    ASSERT_TRUE(invitation);
    const auto request = MakeRef<net::CSAccpetInviteBattleReq>();
    request->RoleID = kMoss;
    request->Chapter->ChapterID = invitation->Chapter->ChapterID;
    Send(request);
  }
  int32_t GetReady() {
    const auto request = MakeRef<net::CSBattlePrepareReq>();
    request->IsPrepare = 1;
    return Ask<net::CSBattlePrepareRes>(request);
  }
  uint32_t Stamina() const { return Player().Money.at(kStamina); }
  uint32_t Coins() const {
    constexpr uint32_t kTeamCoins = 12;
    const auto coins = Player().Money.find(kTeamCoins);
    return coins == Player().Money.end() ? 0 : coins->second;
  }
};

TEST_F(TeamsTest, AFriendAsksNowAndThen) {
  Say("level 8");
  Wait(1190);
  EXPECT_EQ(Count<net::CSNotifyInviteBattle>(), 0);
  Wait(20);
  EXPECT_EQ(Count<net::CSNotifyInviteBattle>(), 1);
  const auto refusal = MakeRef<net::CSRefuseInviteBattleReq>();
  refusal->RoleID = kMoss;
  Send(refusal);
  Wait(1210);
  EXPECT_EQ(Count<net::CSNotifyInviteBattle>(), 1) << "not again today";
}

TEST_F(TeamsTest, AFriendAsksNobodyWhoFights) {
  Say("level 8");
  ASSERT_EQ(Start(1), 0);
  Wait(1300);
  EXPECT_EQ(Count<net::CSNotifyInviteBattle>(), 0);
  Send(MakeRef<net::CSRefuseContinueChapterReq>());
  Wait(15);
  EXPECT_EQ(Count<net::CSNotifyInviteBattle>(), 0) << "he may still look at the result";
  Wait(10);
  EXPECT_EQ(Count<net::CSNotifyInviteBattle>(), 1);
}

TEST_F(TeamsTest, ACaptainWhoDawdlesIsUrged) {
  Say("level 8");
  const auto invitation = MakeRef<net::CSInviteFriendBattleReq>();
  invitation->RoleCnt = 1;
  invitation->RoleList[0]->RoleID = kMoss;
  invitation->Chapter->ChapterID = kEndless;
  Send(invitation);
  Wait(20);
  EXPECT_EQ(Count<net::CSNotifyUrgeBattleStart>(), 0);
  Wait(10);
  EXPECT_EQ(Count<net::CSNotifyUrgeBattleStart>(), 1);
}

TEST_F(TeamsTest, AGuestWhoIsReadyFightsOnce) {
  FollowMoss();
  const uint32_t before = Stamina();
  EXPECT_EQ(GetReady(), 0);
  EXPECT_EQ(GetReady(), 0);
  Send(MakeRef<net::CSUrgeBattleStartReq>());
  EXPECT_EQ(Count<net::CSLevelNotifyEnterStage>(), 1);
  const uint32_t price = before - Stamina();
  EXPECT_GT(price, 0u);
  Wait(10);
  EXPECT_EQ(Count<net::CSLevelNotifyEnterStage>(), 1);
  EXPECT_EQ(Stamina(), before - price);
}

TEST_F(TeamsTest, AnotherBattleEndsHisBeingReady) {
  FollowMoss();
  GetReady();
  EXPECT_EQ(Start(1), 0);
  Wait(10);
  EXPECT_EQ(Count<net::CSLevelNotifyEnterStage>(), 1);
}

TEST_F(TeamsTest, AGuestWithoutStaminaIsNotReady) {
  FollowMoss();
  Say("addmoney 1 " + std::to_string(0u - Stamina()));
  EXPECT_GT(GetReady(), 0);
  Wait(10);
  EXPECT_EQ(Count<net::CSLevelNotifyEnterStage>(), 0);
}

TEST_F(TeamsTest, NobodyIsSearchedForAClosedChapter) {
  const auto search = MakeRef<net::CSStartMatchReq>();
  for (uint32_t chapter : {2001, 2002}) {
    search->ChapterID = chapter;
    EXPECT_EQ(Ask<net::CSStartMatchRes>(search) == 0, chapter == 2001);
  }
}

TEST_F(TeamsTest, NobodyComesIntoARoomThatIsGone) {
  for (bool isDisbanded : {false, true}) {
    Send(MakeRef<net::CSSendTeamCardReq>());
    if (isDisbanded) Send(MakeRef<net::CSLeaveBattleTeamReq>());
    Wait(5);
    EXPECT_EQ(Player().Of<OwnTeam>().Room != nullptr, !isDisbanded);
    Send(MakeRef<net::CSLeaveBattleTeamReq>());
  }
}

TEST_F(TeamsTest, WhoHasNotSeenTheirBattleIsToldOfIt) {
  FollowMoss();
  GetReady();
  Wait(10);
  ASSERT_EQ(Count<net::CSLevelNotifyEnterStage>(), 1);
  Connect(true);
  EXPECT_EQ(Count<net::CSNotifyUnFinishLevelData>(), 1);
  EXPECT_EQ(Ask<net::CSContinueChapterRes>(MakeRef<net::CSContinueChapterReq>()), 0);
  EXPECT_EQ(Count<net::CSLevelNotifyEnterStage>(), 2);
}

TEST_F(TeamsTest, WhoeverIsStrongerTheRatioIsTheSame) {
  const auto room = [this] { return Last<net::CSNotifyTeamPlayerData>(); };
  Say("partner 15002 10001");
  for (const char* line : {"plantlevel 2", "plantlevel 90"}) {
    Say(line);
    const auto own = static_cast<float>(room()->TeamPlayerData[0]->RoleBaseData->FightVal),
               other = static_cast<float>(room()->TeamPlayerData[1]->RoleBaseData->FightVal);
    EXPECT_EQ(room()->FightRatio, std::max(own, other) / std::min(own, other));
    EXPECT_EQ(own > other, line == std::string("plantlevel 90"));
  }
}

// Battles take the runes of the last player for all plants.
TEST_F(TeamsTest, ACaptainsRunesCount) {
  constexpr uint32_t kRune = 6111, kSlot = 11;
  Say("addrune 1 1");
  const auto request = MakeRef<net::CSFuWenInlayReq>();
  const auto& items = Player().Of<std::shared_ptr<Bag>>()->Items();
  request->ItemGID = (*std::ranges::find(items, kRune, &net::CSItemData::ItemID))->ItemGID;
  request->SlotID = kSlot;
  ASSERT_EQ(Ask<net::CSFuWenInlayRes>(request), 0);
  Say("additem 3830 1");
  Say("partner 15002 10001");
  ASSERT_EQ(Start(kEndless), 0);
  const auto stage = Last<net::CSLevelNotifyEnterStage>();
  EXPECT_EQ(stage->PlayerData[1]->PlayerBattleData->PlayerBaseData->FuWeiList[0]->FuWenID, kRune);
}

TEST_F(TeamsTest, APaidBattleBeginsAnewOnlyWithAPartner) {
  Say("additem 3830 1");
  Say("partner 15002 10001");
  ASSERT_EQ(Start(kEndless), 0);
  Send(MakeRef<net::CSLeaveBattleTeamReq>());
  EXPECT_EQ(Start(kEndless), kNobody);
  Say("partner 15002 10001");
  EXPECT_EQ(Start(kEndless), 0) << "it was paid for";
}

TEST_F(TeamsTest, WhoBeatsTheHiddenLevelGetsWhatItsBoxShows) {
  constexpr uint32_t kEndlessCoins = 24;
  Say("additem 3830 2");
  for (const bool isBeaten : {false, true}) {
    Say("partner 15002 10001");
    ASSERT_EQ(Start(kEndless), 0);
    IsHiddenLevelBeaten = isBeaten;
    EXPECT_EQ(End(false), 0);
    EXPECT_EQ(Player().Money.contains(kEndlessCoins), isBeaten);
  }
}

TEST_F(TeamsTest, TwoWhoAreAboutAsStrongGetMoreCoins) {
  constexpr uint32_t kEndlessCoins = 24;
  Say("additem 3830 2");
  Waves = 40;
  for (const auto& [level, coins] : {std::pair(1, 24u), std::pair(37, 24u + 29u)}) {
    Say("partner 15002 10001");
    Say(Format("plantlevel {0}", level));
    ASSERT_EQ(Start(kEndless), 0);
    EXPECT_EQ(End(false), 0);
    EXPECT_EQ(Player().Money.at(kEndlessCoins), coins);
  }
}

// He who has paid gets it back, whatever has become of the room meanwhile.
TEST_F(TeamsTest, OnlyABattleThatSomebodyFoughtTakesTheCaptainsTicket) {
  constexpr uint32_t kTicket = 3830;
  const auto leave = [this](int32_t strikers) {
    Strikers = strikers;
    EXPECT_EQ(End(false, false), 0);
    return Owned(kTicket);
  };
  Say("additem 3830 2");
  for (const int32_t strikers : {0, 1}) {
    Say("partner 15002 10001");
    ASSERT_EQ(Start(kEndless), 0);
    EXPECT_EQ(Owned(kTicket), 1u);
    Send(MakeRef<net::CSLeaveBattleTeamReq>());
    EXPECT_EQ(leave(strikers), strikers == 0 ? 2u : 1u);
  }

  const auto card = MakeRef<net::CSAcceptTeamCardReq>();
  card->SendRoleID = kMoss;
  card->ChapterInfo->ChapterID = kEndless;
  Send(card);
  EXPECT_EQ(GetReady(), 0);
  Wait(5);
  ASSERT_EQ(Count<net::CSLevelNotifyEnterStage>(), 3);
  Say("leave");
  EXPECT_EQ(leave(0), 1u) << "he was a guest";
}

TEST_F(TeamsTest, WhoLooksForAPartnerInTheChatTakesOne) {
  constexpr int32_t kFull = 2, kIsFull = 20360151;
  const auto state = [this] { return Last<net::CSChatNotifySpeak>()->ChatItemData[0]->TeamCardData->Status; };
  const auto join = MakeRef<net::CSAcceptTeamCardReq>();
  join->SendRoleID = 15007;
  join->ChapterInfo->ChapterID = 2001;
  Say("card 15007");
  EXPECT_NE(state(), kFull);
  EXPECT_EQ(Ask<net::CSAcceptTeamCardRes>(join), 0);
  EXPECT_EQ(state(), kFull);
  Say("card 15007");
  EXPECT_NE(state(), kFull);
  Wait(21);
  EXPECT_EQ(state(), kFull);
  EXPECT_EQ(Ask<net::CSAcceptTeamCardRes>(join), kIsFull);
}

TEST_F(TeamsTest, ChaptersBringNoMoreCoinsADayThanTheRoomTells) {
  constexpr int32_t kFirst = 2001;
  Say("addmoney 12 295");
  for (int32_t fight = 0; fight < 2; ++fight) {
    Say("partner 15002 2001");
    ASSERT_EQ(Start(kFirst), 0);
    ASSERT_EQ(End(true), 0);
    EXPECT_EQ(Coins(), 300u);
  }
}

// Those who invite others read of it.
TEST_F(TeamsTest, WhoHelpsAWeakerPartnerIsRewardedFiveTimesADay) {
  constexpr int32_t kFirst = 2001;
  const auto gain = [this] {
    const uint32_t before = Coins();
    Say("partner 15002 2001");
    EXPECT_EQ(Start(kFirst), 0);
    EXPECT_EQ(End(true), 0);
    return Coins() - before;
  };
  const auto helped = [this] { return Last<net::CSNotifyDifficultyLevelData>()->DailyHelpAwardCnt; };
  Say("plantlevel 2");
  const uint32_t usual = gain();
  EXPECT_EQ(helped(), 0);
  Say("plantlevel 90");
  for (int32_t fight = 1; fight <= 5; ++fight) {
    EXPECT_GT(gain(), usual);
    EXPECT_EQ(helped(), fight);
  }
  EXPECT_EQ(gain(), usual);
  EXPECT_EQ(helped(), 5);
}

// His room shows nothing else, and the battle costs him nothing.
TEST_F(TeamsTest, WhoPlaysForOthersGetsOnlyCoins) {
  constexpr int32_t kFirst = 2001;
  const auto win = [this] {
    Say("partner 15002 2001");
    EXPECT_EQ(Start(kFirst), 0);
    EXPECT_EQ(End(true), 0);
    return Last<net::CSNotifyFinChapter>()->BootyAwardList->AwardItemCnt;
  };
  EXPECT_GT(win(), 1u);
  const auto help = MakeRef<net::CSSetXiaKeStateReq>();
  help->ChapterID = kFirst;
  help->IsXiaKe = 1;
  ASSERT_EQ(Ask<net::CSSetXiaKeStateRes>(help), 0);
  const uint32_t stamina = Stamina();
  EXPECT_EQ(win(), 1u);
  Say("addmoney 12 300");  // as many as a day brings
  EXPECT_EQ(win(), 1u) << "a little gold";
  EXPECT_EQ(Stamina(), stamina);
}

TEST_F(TeamsTest, LikesAreCountedOnBothCards) {
  const auto like = MakeRef<net::CSTeamWorkLikeReq>();
  like->RoleID = kMoss;
  Send(like);
  const int32_t first = Last<net::CSTeamWorkLikeRes>()->LikeCnt;
  EXPECT_GT(first, 1) << "others have liked him, too";
  Send(like);
  EXPECT_EQ(Last<net::CSTeamWorkLikeRes>()->LikeCnt, first + 1);
  Wait(5);
  EXPECT_EQ(Count<net::CSNotifyTeamWorkLikData>(), 1);
  for (auto [role, likes] : {std::pair{kMoss, first + 1}, {kRole, 1}}) {
    const auto card = MakeRef<net::CSRoleDetailReq>();
    card->RoleID = role;
    Send(card);
    EXPECT_EQ(Last<net::CSRoleDetailRes>()->RoleData->LikeCnt, likes);
  }
}

TEST_F(TeamsTest, TheRankingNamesWithWhomHeGotSoFar) {
  constexpr int32_t kThisWeek = 216;
  constexpr uint64_t kClover = 15006;
  const auto partner = [this] { return Rank(kThisWeek)->SelfRankData->BaseShowData[1]->RoleID; };
  Say("additem 3830 9");
  for (auto [role, waves] : {std::pair{kClover, 9}, {kMoss, 3}}) {
    Say("partner " + std::to_string(role) + " " + std::to_string(kEndless));
    ASSERT_EQ(Start(kEndless), 0);
    Say("leave");  // he fights on, but won't be in the room
    Waves = waves;
    ASSERT_EQ(End(true), 0);
    EXPECT_EQ(partner(), kClover);
  }
  for (int32_t day = 0; day < 7; ++day) Say("nextday");
  EXPECT_EQ(Rank(kThisWeek)->SelfRanking, 0) << "another week";
}

TEST_F(TeamsTest, FriendsWhoAreThereAreInvitedFirst) {
  Send(MakeRef<net::CSFriendApplyProcReq>());  // all who want to know him are friends now
  Send(MakeRef<net::CSFriendInviteDataReq>());
  const auto told = Last<net::CSFriendInviteDataRes>();
  ASSERT_GT(told->InviteCnt, 1);
  std::vector<int32_t> away;
  for (size_t i = 0; i < static_cast<size_t>(told->InviteCnt); ++i)
    away.push_back(told->InviteData[i]->IsOnline == 0);
  EXPECT_TRUE(std::ranges::is_sorted(away));
}

TEST_F(TeamsTest, TheFirstPairIsLikedTogetherAlsoWhenItIsHisOwn) {
  constexpr int32_t kToday = 215, kLevels = 202;
  constexpr uint32_t kSomebodyElse = 15001;
  const auto like = MakeRef<net::CSRankLikeReq>();
  const auto likes = [&](int32_t ranking) {
    const auto first = Rank(like->RankTypeID = ranking)->RankList[0];
    like->RoleCnt = static_cast<int32_t>(first->BaseShowCnt);
    for (size_t i = 0; i < static_cast<size_t>(like->RoleCnt); ++i)
      like->RoleIDList[i] = first->BaseShowData[i]->RoleID;
    return Ask<net::CSRankLikeRes>(like);
  };
  const auto isLiked = [&] {
    const auto liked = Last<net::CSNotifyRankLikePlayerData>();
    const auto newest = liked->DataList[static_cast<size_t>(liked->DataCnt) - 1];
    const auto isAsked = [&](uint64_t role) { return role == like->RoleIDList[0] || role == like->RoleIDList[1]; };
    return newest->RoleCnt == 2 && isAsked(newest->RoleIDList[0]) && isAsked(newest->RoleIDList[1]);
  };
  EXPECT_EQ(likes(kToday), 0);
  EXPECT_TRUE(isLiked());
  Say("additem 3830 2");
  const auto fightWith = [&](uint32_t partner, int32_t waves) {
    Say(Format("partner {0} {1}", partner, kEndless));
    ASSERT_EQ(Start(kEndless), 0);
    Waves = waves;
    ASSERT_EQ(End(true), 0);
  };
  fightWith(kMoss, 98);
  EXPECT_EQ(likes(kToday), 0);
  EXPECT_EQ(like->RoleIDList[0], kRole);
  EXPECT_TRUE(isLiked());
  fightWith(kSomebodyElse, 99);
  EXPECT_NE(likes(kToday), 0) << "he is liked already, with whomever he got so far";
  EXPECT_EQ(like->RoleIDList[1], kSomebodyElse);
  EXPECT_TRUE(isLiked());
  Server.Command("nextday");
  Wait(1);
  EXPECT_EQ(Ask<net::CSRankLikeRes>(like), 0) << "he still looks at the places of yesterday";
  EXPECT_TRUE(isLiked());
  Say("level 99");
  likes(kLevels);
  EXPECT_FALSE(IsThere()) << "nobody likes himself alone";
}
}  // namespace
}  // namespace stand_in
