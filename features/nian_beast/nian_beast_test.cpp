/*
 * Checks when the beast is there and how its parameters are taken from the server's notices. The
 * first test calls BeastPhase directly with a table of times; the second sends notices through a
 * scripted connection and reads the result from the data manager.
 */
#include "config/rows/activity.h"
#include "features/nian_beast/celebration_data_mgr.h"
#include "game/net/scripted_connection.h"
#include "proto/spring_nien.h"

namespace {
using enum NianBeastActivityType;

TEST(NianBeast, IsThereBetweenItsTimes) {
  net::CSNotifySpringNienConfig cfg;
  cfg.BeginTime = 100;
  cfg.EndTime = 200;
  const struct {
    int64_t ActivityEnd, Now;
    // Both borders of 100 to 200 are outside: 101 and 199 are open, 100 and 200 wait. The
    // activity's end goes first, so 160 has ended when the activity ended at 150, and an end of 0
    // counts as passed.
    NianBeastActivityType Phase;
  } cases[] = {{300, 100, Wait}, {300, 101, Open}, {300, 199, Open}, {300, 200, Wait},
               {300, 300, End},  {150, 160, End},  {0, 150, End}};
  for (const auto& each : cases)
    EXPECT_EQ(BeastPhase(cfg, each.ActivityEnd, each.Now), each.Phase) << each.ActivityEnd << " " << each.Now;
}

TEST(NianBeast, TakesTheFirstOfRepeatedParametersAndAllOfANewNotice) {
  using enum ResDef::SpringNienParam;
  ScriptedConnection server;
  CelebrationNetMgr::Instance().Init();
  const auto hear = [&server](std::initializer_list<std::pair<uint32_t, uint32_t>> params) {
    auto cfg = MakeRef<net::CSNotifySpringNienConfig>();
    for (auto [id, value] : params) {
      cfg->ParamCfgList[cfg->ParamCfgCnt]->FuncID = id;
      cfg->ParamCfgList[cfg->ParamCfgCnt++]->FuncValue = value;
    }
    server.Receive(cfg);
  };
  const CelebrationDataMgr& data = CelebrationDataMgr::Instance();
  hear({{101, 3}, {101, 5}, {103, 10}});
  EXPECT_EQ(data.GetSpringNienFuncValue(SPRING_NIEN_PARAM_ONCE_TIME_COST_ITEM_CNT), 3u);
  hear({{101, 4}});
  EXPECT_EQ(data.GetSpringNienFuncValue(SPRING_NIEN_PARAM_ONCE_TIME_COST_ITEM_CNT), 4u);
  // The second notice doesn't carry this parameter, so it reads as 0: values are replaced as a
  // whole, not merged.
  EXPECT_EQ(data.GetSpringNienFuncValue(SPRING_NIEN_PARAM_ONCE_DIAMOND), 0u);
}
}  // namespace
