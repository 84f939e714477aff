#include "base/number.h"
#include "config/rows/activity.h"
#include "game/data/common_net_mgr.h"
#include "game/net/proto_util.h"
#include "game/player/features.h"
#include "program/window_samples.h"
#include "proto/chat.h"
#include "proto/item.h"
#include "proto/rank.h"
#include "proto/result.h"
#include "proto/role.h"
#include "ui/popup/common_rule_ui.h"
#include "ui/ranking/comm_huo_jiang_history_ui.h"
#include "ui/ranking/comm_rank_reward_ui.h"
#include "ui/ranking/rank_top_three_info_widget.h"

namespace {
// What a server would tell of a ranking.
struct SampleRanking {
  SampleRanking() {
    for (int32_t place : {1, 2, 3, 10, 50, 100}) {
      auto band = ProtoUtil::New<net::CSRankBootyCfgEntry>();
      band->MaxRank = place;
      band->MinRank = place <= 3 ? place : place / 2;
      band->BootyList = SampleRewards(place <= 3 ? 6 : 3);
      Bands.push_back(band);
    }
    for (const char* name : {"Ada", "向日葵农场主", "Grace"}) {
      auto player = ProtoUtil::New<net::CSPlayerRankData>();
      player->BaseShowCnt = 1;
      player->BaseShowData[0]->RoleName = name;
      player->BaseShowData[0]->Sex = Players.size() == 1 ? 1 : 2;
      player->BaseShowData[0]->Level = 30;
      player->SpecParamCnt = 1;
      player->SpecParam[0] = 123456;
      Players.push_back(player);
    }
  }

  List<Ref<net::CSRankBootyCfgEntry>> Bands;
  List<Ref<net::CSPlayerRankData>> Players;
};

template <class F>
void WithRanking(const F& show) {
  SampleRanking ranking;
  IFeatures real = Features();
  Features().RankRewards = [&](int32_t) { return Ptr<const List<Ref<net::CSRankBootyCfgEntry>>>(&ranking.Bands); };
  Features().ShownRanking = [&] { return Ptr<const List<Ref<net::CSPlayerRankData>>>(&ranking.Players); };
  show();
  Features() = real;
}

const WindowSample kSamples[] = {
    {"CommRankRewardUI",
     [](SamplePlayer& player) {
       return player.Show<CommRankRewardUI>([](auto& window) { WithRanking([&] { window.Init(602); }); });
     }},
    {"CommonRuleUI/podium",
     [](SamplePlayer& player) {
       return player.Show<CommonRuleUI>([](auto& window) {
         auto podium = window.template CreateWidgetByType<RankTopThreeInfoWidget>();
         podium->m_go->GetRect()->Anchored = {0, -420};
         WithRanking([&] { podium->RefreshData(203, true, false, true, true); });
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
