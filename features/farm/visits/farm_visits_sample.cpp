// A farm that others visit, and a neighbourhood with friends and strangers.
#include "base/number.h"
#include "features/battle/after/look_at_news.h"
#include "features/farm/visits/neighbours.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/farm_work.h"
#include "game/farm/home_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/text/time_util.h"
#include "program/window_samples.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"

namespace {
constexpr int32_t kCarrot = 101, kTomato = 102;

bool Prepare(SamplePlayer& player) {
  QexUtil::ExcuteGM("level 20");
  return player.Until([] { return HomeData().IsFriendFarmUnlock(15001); }) && SeeWhatBattleBrought(player);
}

bool ShowNeighbours(SamplePlayer& player, HomeNeighboursUIPageType page) {
  if (!Prepare(player)) return false;
  GameEvent::Get<IHomeUI>().ShowHomeNeighbourUI(page);
  return page == HomeNeighboursUIPageType::Friend ||
         player.Until([] { return !HomeData().GoodNeighboursList().empty(); });
}

uint32_t Ago(int32_t minutes) { return static_cast<uint32_t>(TimeUtil::GetServerSeconds() - minutes * 60); }

bool HearOfHarvests(SamplePlayer& player) {
  constexpr int32_t kRareSeed = 3305;
  auto log = MakeRef<net::CSFarmSelfLogNotify>();
  for (int32_t i = 0; i < 6; ++i) {
    auto& entry = *log->LogList[static_cast<size_t>(log->LogCnt++)];
    entry.LogID = ToInt(net::FarmInfoType::FARM_INFO_TYPE_HARVEST);
    entry.EventTime = Ago(50 * i);
    entry.ParamCnt = 3;
    entry.Param[0] = i % 2 == 0 ? kCarrot : kTomato;
    entry.Param[1] = i == 1 ? kRareSeed : 0;
    entry.Param[2] = 2;
  }
  return player.Hear(log);
}
bool HearOfHelp(SamplePlayer& player) {
  auto farm = MakeRef<net::CSFarmDataNotify>();
  farm->HaveOperRecordData = 1;
  auto& entry = *farm->OperRecordData->OperRecordList[0];
  farm->OperRecordData->OperRecordCnt = 1;
  entry.EventTime = Ago(30);
  entry.InfoType = ToInt(net::FarmInfoType::FARM_INFO_TYPE_HELP_MANURE);
  auto help = entry.InfoDetail->HelpManureDetail = MakeRef<net::CSFarmInfoHelpManure>();
  help->RoleID = 15002;
  help->RoleName = "Moss";
  help->CropID = kTomato;
  help->ReduceTime = 600;
  return player.Hear(farm);
}
bool HearOfThefts(SamplePlayer& player) {
  constexpr struct {
    const char* Name;
    uint8_t IsCaught, IsFailed, IsAway;
  } kThefts[] = {{"月下的萝卜", 0, 0, 0}, {"雨后彩虹", 1, 1, 0}, {"守夜人", 1, 0, 0}, {"雨后彩虹", 1, 1, 1}};
  auto log = MakeRef<net::CSFarmStealLogNotify>();
  for (const auto& theft : kThefts) {
    auto& entry = *log->LogList[static_cast<size_t>(log->LogCnt)];
    entry.EventTime = Ago(25 * log->LogCnt++);
    entry.RoleID = 6001;
    entry.RoleName = theft.Name;
    entry.CropID = kCarrot;
    entry.IsCatch = theft.IsCaught;
    entry.IsStealFail = theft.IsFailed;
    entry.IsRunAway = theft.IsAway;
  }
  return player.Hear(log);
}
bool ShowLog(SamplePlayer& player, const char* tab) {
  if (!Prepare(player) || !HearOfHarvests(player) || !HearOfHelp(player) || !HearOfThefts(player)) return false;
  GameEvent::Get<IHomeUI>().ShowHomeLogUI();
  return player.TapText("HomeLogUI", tab);
}

const WindowSample kSamples[] = {
    {"HomeNeighboursUI",
     [](SamplePlayer& player) { return ShowNeighbours(player, HomeNeighboursUIPageType::Friend); }},
    {"HomeNeighboursUI/strangers",
     [](SamplePlayer& player) { return ShowNeighbours(player, HomeNeighboursUIPageType::Stranger); }},
    {"HomeFriendHelpInvitationUI",
     [](SamplePlayer& player) {
       if (!Prepare(player)) return false;
       GameEvent::Get<IHomeUI>().ShowAssistInvitationUI();
       return true;
     }},
    {"HomeLogUI", [](SamplePlayer& player) { return ShowLog(player, "我的日志"); }},
    {"HomeLogUI/help", [](SamplePlayer& player) { return ShowLog(player, "帮助日志"); }},
    {"HomeLogUI/thefts", [](SamplePlayer& player) { return ShowLog(player, "偷菜日志"); }},
};
}  // namespace
