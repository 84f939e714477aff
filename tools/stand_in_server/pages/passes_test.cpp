#include "proto/battle_pass.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/privileges.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
uint32_t LevelIn(const std::vector<Packet>& told, int32_t pass) {
  uint32_t level = 0;
  for (const Packet& packet : told) {
    if (packet.Cmd != net::CSNotifyZhanLingData::kCommand) continue;
    const auto data = Unpacked<net::CSNotifyZhanLingData>(packet);
    if (data->ActivityType == pass) level = data->Level;
  }
  return level;
}

TEST_F(PagesTest, PassesAndOffersBeginAnewWhenTheyEnd) {
  constexpr uint32_t kFirstCharge = 2, kCharges = 6, kPass = 63, kOfAMonth = 119;
  const auto level = [&] { return LevelIn(Told, kPass); };
  Server.Command("calendar 1");
  Say("pass 63 500");
  ASSERT_GT(level(), 1u);
  for (int day = 0; day < 60; ++day) {
    Say("nextday");
    Wait(1);
    for (uint32_t activity : {kFirstCharge, kCharges, kPass, kOfAMonth}) {
      ASSERT_TRUE(Server.IsOpen(activity)) << activity << " after " << day << " days";
    }
  }
  EXPECT_EQ(level(), 1u);
  EXPECT_FALSE(Letters("体力战令：剩余奖励").empty()) << "what he has reached isn't lost";
}

// He plays two chapters a day, and forgets the rewards of the team's tasks.
TEST_F(PagesTest, WhoPlaysEachDayFinishesHisPassesInFourFifthsOfTheirRound) {
  constexpr uint32_t kStamina = 63, kTeam = 127, kHighest = 40;
  constexpr int32_t kDays = 28;
  Say("level 8");  // teams are open
  const uint32_t round = Server.RunOf(kTeam).Number;
  while (Server.RunOf(kTeam).Number == round) Server.Command("nextday"), Wait(1);
  std::map<uint32_t, int32_t> dayOfLast;
  for (int32_t day = 1; day <= kDays; ++day) {
    Told.clear();
    Say("finishstage 6");
    for (uint32_t pass : {kStamina, kTeam}) {
      if (LevelIn(Told, static_cast<int32_t>(pass)) == kHighest) dayOfLast.try_emplace(pass, day);
    }
    Server.Command("nextday");
    Wait(1);
  }
  for (uint32_t pass : {kStamina, kTeam}) EXPECT_NEAR(dayOfLast[pass], kDays * 4 / 5, 2) << pass;
  EXPECT_EQ(Server.RunOf(kTeam).Number, round + 2);
  EXPECT_EQ(Letters("组队任务：剩余奖励").size(), 4u) << "one a week";
}

TEST_F(PagesTest, WhatIsBoughtInAPassBelongsToTheRoundInWhichItWasOrdered) {
  constexpr uint32_t kPass = 63;
  constexpr const char* kOrder = "https://pay.example/order?uin=7&goodid=2401";
  Say("pass 63 500");
  const std::string order = *Server.AskByWeb(kOrder);
  const std::string id(1, order[order.find("OrderID") + 10]);
  const uint32_t round = Server.RunOf(kPass).Number;
  while (Server.RunOf(kPass).Number == round) Server.Command("nextday"), Wait(1);
  const auto letters = [&] { return Letters("体力战令：剩余奖励").size(); };
  EXPECT_EQ(letters(), 1u) << "the free column";
  EXPECT_EQ(Server.AskByWeb("https://pay.example/notify?amount=30&app_order_id=" + id), "ok");
  Wait(1);
  EXPECT_EQ(letters(), 2u);
  const auto told = std::ranges::find_if(Told.rbegin(), Told.rend(), [](const Packet& packet) {
    return packet.Cmd == net::CSNotifyZhanLingData::kCommand &&
           Unpacked<net::CSNotifyZhanLingData>(packet)->ActivityType == int32_t{kPass};
  });
  ASSERT_NE(told, Told.rend());
  EXPECT_EQ(Unpacked<net::CSNotifyZhanLingData>(*told)->BuyStar, 0) << "the next round has its own";
  Server.CloseActivity(kPass);
  EXPECT_EQ(Server.AskByWeb(kOrder)->find("OrderID"), std::string::npos) << "nobody pays when it is over";
}

TEST_F(PagesTest, BothColumnsOfTheTowersPassBringTheirPlants) {
  for (const char* order : {"goodid=2409", "goodid=2410"})
    Server.AskByWeb(std::string("https://pay.example/order?uin=7&") + order);
  for (const char* paid : {"amount=30&app_order_id=1", "amount=68&app_order_id=2"})
    Server.AskByWeb(std::string("https://pay.example/notify?") + paid);
  EXPECT_EQ(Player().Of<TowerPass>().MorePlants, 1 + 2);
}

TEST_F(NewcomerTest, TheFirstRewardOfAPassWaitsForHim) {
  const auto claim = MakeRef<net::CSZhanLingRecvAwardReq>();
  claim->ActivityType = 63;
  claim->GetAllAward = 1;
  EXPECT_EQ(Ask<net::CSZhanLingRecvAwardRes>(claim), 0);
  EXPECT_NE(Ask<net::CSZhanLingRecvAwardRes>(claim), 0);
}

TEST_F(NewcomerTest, WhatIsLeftOfAPassComesWhenHeCanSeeThePass) {
  constexpr uint32_t kFund = 125;
  const std::map<std::string, int32_t> levels = {
      {"体力战令", 5}, {"节日战令", 5}, {"组队任务", 8}, {"组队战令", 8}, {"成长基金", 14}};
  Server.Command("calendar 1");  // with festivals
  Say("finishstage 3");
  const uint32_t round = Server.RunOf(kFund).Number;
  while (Server.RunOf(kFund).Number == round) Server.Command("nextday"), Wait(1);
  for (int32_t level : {4, 5, 8, 14}) {
    Say("level " + std::to_string(level));
    Wait(1);
    for (const auto& [of, opens] : levels)
      EXPECT_EQ(Letters(of + "：剩余奖励").empty(), level < opens) << of << " at level " << level;
  }
}

TEST_F(PagesTest, LevelsOfAPassThatIsOverAreNotSold) {
  constexpr uint32_t kPass = 127;
  const auto buy = MakeRef<net::CSZhanLingForceUpLvReq>();
  buy->ActivityType = kPass;
  buy->Level = 3;
  Say("addmoney 3 1000");
  Server.CloseActivity(kPass);
  EXPECT_NE(Ask<net::CSZhanLingForceUpLvRes>(buy), 0);
  Server.OpenActivity(kPass, 1);
  EXPECT_NE(Ask<net::CSZhanLingForceUpLvRes>(buy), 0) << "he may have meant the round before";
  Server.SetTime(Server.Now() + kBehind);
  EXPECT_EQ(Ask<net::CSZhanLingForceUpLvRes>(buy), 0);
}
}  // namespace
}  // namespace stand_in
