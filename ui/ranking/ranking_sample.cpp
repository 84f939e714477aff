#include "base/number.h"
#include "config/rows/activity.h"
#include "game/data/common_net_mgr.h"
#include "game/net/proto_util.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "program/window_samples.h"
#include "proto/chat.h"
#include "proto/item.h"
#include "proto/rank.h"
#include "proto/rank_like.h"
#include "proto/result.h"
#include "proto/role.h"
#include "ui/popup/common_rule_ui.h"
#include "ui/ranking/comm_huo_jiang_history_ui.h"
#include "ui/ranking/comm_rank_reward_ui.h"
#include "ui/ranking/rank_top_three_info_widget.h"

namespace {
constexpr int32_t kFightValue = 203;

// As a server would tell it.
void TellRanking() {
  auto reply = ProtoUtil::New<net::CSGetRankRes>();
  reply->RankID = kFightValue;
  for (const char* name : {"Ada", "向日葵农场主"}) {
    net::CSPlayerRankData& player = *reply->RankList[static_cast<size_t>(reply->RankCnt++)];
    player.BaseShowCnt = 1;
    player.BaseShowData[0]->RoleID = 20000 + static_cast<uint64_t>(reply->RankCnt);
    player.BaseShowData[0]->RoleName = name;
    player.BaseShowData[0]->Sex = reply->RankCnt == 2 ? 1 : 2;
    player.BaseShowData[0]->TitleID = reply->RankCnt == 1 ? 1 : 0;
    player.SpecParamCnt = 1;
    player.SpecParam[0] = 123456;
  }
  PlayerRankData().UpdataRankInfo(reply);

  auto likes = ProtoUtil::New<net::CSNotifyRankLikeData>();
  likes->RankTypeID = kFightValue;
  likes->LikeCnt = 1;
  likes->LikeList[0]->RoleIDList[0] = 20001;
  likes->LikeList[0]->Like = 218;
  PlayerRankData().UpdataRankLikeInfo(likes);
}

void TellRewards(int32_t rankType) {
  auto config = ProtoUtil::New<net::CSNotifyRankCfg>();
  for (int32_t place : {1, 2, 3, 10, 50, 100}) {
    net::CSRankBootyCfgEntry& band = *config->RankBootyCfgList[static_cast<size_t>(config->RankBootyCfgCnt++)];
    band.RankID = rankType;
    band.MaxRank = place <= 3 ? place : place / 2;
    band.MinRank = place;
    SampleRewards(place <= 3 ? 6 : 3)->CopyTo(band.BootyList);
  }
  PlayerRankData().UpdateRewardRankCfg(config);
}

const WindowSample kSamples[] = {
    {"CommRankRewardUI",
     [](SamplePlayer& player) {
       TellRewards(602);
       return player.Show<CommRankRewardUI>([](auto& window) { window.Init(602); });
     }},
    {"CommonRuleUI/podium",
     [](SamplePlayer& player) {
       return player.Show<CommonRuleUI>([](CommonRuleUI& window) {  // not auto: clang 14 wouldn't link the colours
         window.InitContent("", std::string(14, '\n'));
         auto podium = window.CreateWidgetByType<RankTopThreeInfoWidget>();
         podium->m_go->GetRect()->Anchored = {0, -120};
         podium->LookOf = [](int32_t rank) {
           PodiumPlace look{.Name = "ffe956"_rgb, .Outline = "833f15"_rgb, .Free = TextId(21190009)};
           if (rank == 2) look.League = RankedLeague{.Flag = 2, .Totem = 3};
           return look;
         };
         TellRanking();
         podium->RefreshData(kFightValue, true, false, true, true);
       });
     }},
    {"CommHuoJiangHistoryUI",
     [](SamplePlayer& player) {
       constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE;
       auto record = ProtoUtil::New<net::CSNotifySvrAwardHistoryData>();
       record->Type = ToInt(kActivity);
       record->AwardHistoryCnt = 20;
       for (int32_t i = 0; i < record->AwardHistoryCnt; ++i) {
         net::ProtoResult& message = *record->AwardHistoryList[i]->FormatMsg;
         message.ParamCnt = 3;
         message.Params[0] = i % 2 == 0 ? "Ada" : "向日葵农场主";
         message.Params[1] = std::to_string(i % 3 == 0 ? 2101 : 3001 + i % 8);
       }
       CommonDataMgr::Instance().NewCommBootyNotifyMgr(record);
       return player.Show<CommHuoJiangHistoryUI>([](auto& window) { window.Init(kActivity); });
     }},
};
}  // namespace
