#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/activity.h"
#include "core/service/upcalls.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/passes/team_zhan_ling_helper.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "proto/battle_pass.h"
#include "proto/item.h"
#include "proto/result.h"

using ResDef::ActivityType;
using enum ZhanLingType;

namespace {
constexpr auto kStamina = ActivityType::ACTIVITY_TYPE_TILI_ZHAN_LING;
constexpr uint32_t kBread = 7, kJam = 8;

struct Passes : testing::Test, IUiUpcalls {
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    TiLiZhanLingNetMgr::Instance().Init();
    GameEvent::AddListener<&Passes::OnChange>(IWelfareUI_Event::UpdateTiLiZhanLingData, this);
    GameEvent::AddListener<&Passes::OnRewards>(ICommUI_Event::ShowGetRewardUI, this);
  }
  void ShowTipMsg(const std::string& text, TipSign) override { Seen += "tip " + text + "; "; }
  void OnChange(ActivityType activity) {
    Seen += "changed " + std::to_string(static_cast<int32_t>(activity)) + "; ";
  }
  void OnRewards(Ref<net::CSBootyAwardList>, bool, bool) { Seen += "rewards; "; }

  // Levels from 1 on that take 100, 200, 300...; each gives bread, in the star column jam; the 4th is advertised.
  void TellLevels(uint32_t count, ActivityType activity = kStamina) {
    auto config = MakeRef<net::CSNotifyZhanLingCfg>();
    config->ActivityType = static_cast<int32_t>(activity);
    for (uint32_t i = 1; i <= count; ++i) {
      net::CSZhanLingLevelCfgEntry& row = *config->LevelCfgList[config->LevelCfgCnt++];
      row.Level = i;
      row.UpNeedScore = i * 100;
      row.IsRecommend = i == 4;
      Give(*row.NormalBootyList, i % 2 == 1 ? kBread : kJam, static_cast<int32_t>(i));
      Give(*row.StarBootyList, kJam, 1);
    }
    Server.Receive(config);
  }
  static void Give(net::CSBootyAwardList& list, uint32_t item, int32_t count) {
    list.AwardItem[0]->AwardItemID = static_cast<int32_t>(item);
    list.AwardItem[0]->AwardItemCnt = count;
    list.AwardItemCnt = 1;
  }
  struct Claimed {
    uint32_t Level;
    ZhanLingType Column;
  };
  void Tell(uint32_t level, bool star, bool super, std::vector<Claimed> claimed,
            ActivityType activity = kStamina) {
    auto record = MakeRef<net::CSNotifyZhanLingData>();
    record->ActivityType = static_cast<int32_t>(activity);
    record->Level = level;
    record->Score = 30;
    record->BuyStar = star;
    record->BuySuper = super;
    for (const Claimed& each : claimed) {
      record->AwardList[record->AwardCnt]->Level = each.Level;
      record->AwardList[record->AwardCnt++]->AwardType = static_cast<uint8_t>(each.Column);
    }
    Server.Receive(record);
  }
  Ref<ZhanlingData> Pass() { return TiLiZhanLingDataMgr::Instance().GetZhanLingData(kStamina); }
  std::string Take() { return std::exchange(Seen, ""); }

  ScriptedConnection Server;
  std::string Seen;
};
}  // namespace

TEST_F(Passes, TheRedPointIsThereWhileSomethingCanBeClaimed) {
  TellLevels(3);
  EXPECT_FALSE(PassRed(kStamina));  // nothing is known of the player
  const struct {
    uint32_t Level;
    bool Star, Super;
    std::vector<Claimed> Done;
    bool IsRed;
    uint32_t First;
  } cases[] = {
      {0, false, false, {}, false, 0},
      {0, true, false, {}, false, 1},
      {1, false, false, {}, true, 1},
      {1, false, false, {{1, ZHANLING_TYPE_NORMAL}}, false, 0},
      {1, true, false, {{1, ZHANLING_TYPE_NORMAL}}, true, 1},
      {1, true, false, {{1, ZHANLING_TYPE_NORMAL}, {1, ZHANLING_TYPE_STAR}}, false, 2},
      {1, true, true, {{1, ZHANLING_TYPE_NORMAL}, {1, ZHANLING_TYPE_STAR}}, true, 1},
      // What is claimed of other levels doesn't count.
      {2, false, false, {{1, ZHANLING_TYPE_NORMAL}, {3, ZHANLING_TYPE_NORMAL}}, true, 2},
      {3,
       true,
       false,
       {{1, ZHANLING_TYPE_NORMAL},
        {1, ZHANLING_TYPE_STAR},
        {2, ZHANLING_TYPE_NORMAL},
        {2, ZHANLING_TYPE_STAR},
        {3, ZHANLING_TYPE_NORMAL},
        {3, ZHANLING_TYPE_STAR}},
       false,
       0},
  };
  for (const auto& each : cases) {
    Tell(each.Level, each.Star, each.Super, each.Done);
    EXPECT_EQ(PassRed(kStamina), each.IsRed) << &each - cases;
    EXPECT_EQ(Pass()->GetFirstCanGetLv(), each.First) << &each - cases;
  }
}

TEST_F(Passes, EachIsKeptUntilTheLogout) {
  constexpr auto kBeasts = ActivityType::ACTIVITY_TYPE_SHENGWU_ZHAN_LING_ACT;
  Tell(5, false, false, {}, kBeasts);
  Tell(2, false, false, {}, ActivityType::ACTIVITY_TYPE_CO_BRAND_ZHANLING);  // kept by others
  EXPECT_EQ(Take(), "changed 134; ");
  EXPECT_FALSE(PassRed(kBeasts));  // its levels come later
  TellLevels(9, kBeasts);
  EXPECT_TRUE(PassRed(kBeasts));
  EXPECT_FALSE(Pass());
  const Ref<ZhanlingData> held = TiLiZhanLingDataMgr::Instance().GetZhanLingData(kBeasts);
  TiLiZhanLingDataMgr::Instance().OnRoleLogout();
  EXPECT_FALSE(PassRed(kBeasts));
  EXPECT_EQ(held->ReachLv(), 0u);
  EXPECT_TRUE(held->GetLevelCfg().empty());
}

TEST_F(Passes, LevelsCostWhatIsMissing) {
  using Helper = TeamZhanLingHelper;
  EXPECT_EQ(Helper::GetNeedTotalExp(Pass(), 1, 2), 0u);
  TellLevels(5);
  Tell(2, false, false, {});
  EXPECT_EQ(Helper::GetNeedTotalExp(Pass(), 2, 2), 0u);
  EXPECT_EQ(Helper::GetNeedTotalExp(Pass(), 2, 3), 170u);
  EXPECT_EQ(Helper::GetNeedTotalExp(Pass(), 2, 5), 170u + 300 + 400);
  EXPECT_EQ(Helper::GetZhanLingMaxLevel(Pass()), 5u);
  EXPECT_EQ(Helper::GetRecommendCfg(Pass()->GetLevelCfg(), 3)->Level, 4u);
  EXPECT_FALSE(Helper::GetRecommendCfg(Pass()->GetLevelCfg(), 4));
}

TEST_F(Passes, LevelsThatComeAfterTheRecordAreTold) {
  TellLevels(2);
  EXPECT_EQ(Take(), "");
  Tell(1, false, false, {});
  const std::string changed = Take();
  TellLevels(3);
  EXPECT_EQ(Take(), changed);
}

TEST_F(Passes, RewardsOfManyLevelsAreSummedUp) {
  TellLevels(5);
  Tell(2, false, false, {});
  auto total = [&](ZhanLingType column, uint32_t from, uint32_t to) {
    std::string text;
    for (auto& [item, count] : TeamZhanLingHelper::GetRewardItemList(Pass(), column, from, to))
      text += std::to_string(item) + "x" + std::to_string(count) + " ";
    return text;
  };
  EXPECT_EQ(total(ZHANLING_TYPE_NORMAL, 0, 9), "7x9 8x6 ");
  EXPECT_EQ(total(ZHANLING_TYPE_NORMAL, 1, 3), "8x2 7x3 ");
  EXPECT_EQ(total(ZHANLING_TYPE_STAR, 2, 5), "8x3 ");
  EXPECT_EQ(total(ZHANLING_TYPE_SUPER, 0, 9), "");
}

TEST_F(Passes, ClaimsShowTheirRewardsOrWhyThereAreNone) {
  TiLiZhanLingNetMgr::Instance().ClaimReward(kStamina, 4, ZHANLING_TYPE_STAR);
  const auto sent = Server.Last<net::CSZhanLingRecvAwardReq>();
  EXPECT_EQ(sent->Level, 4u);
  EXPECT_EQ(sent->AwardType, 2);
  EXPECT_EQ(sent->GetAllAward, 0);
  auto reply = MakeRef<net::CSZhanLingRecvAwardRes>();
  reply->BootyList->AwardItemCnt = 1;
  Server.Reply(reply);
  EXPECT_EQ(Take(), "rewards; ");
  TiLiZhanLingNetMgr::Instance().ClaimAll(kStamina);
  reply = MakeRef<net::CSZhanLingRecvAwardRes>();
  reply->Result->Ret = 5;
  Server.Reply(reply);
  EXPECT_EQ(Take().substr(0, 3), "tip");
}
