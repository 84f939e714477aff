#include "config/rows/challenge.h"
#include "config/rows/function.h"
#include "config/rows/text.h"
#include "config/tables/test_tables.h"
#include "features/challenges/page/challenge_detail_item.h"
#include "features/challenges/page/challenges.h"
#include "game/text/time_util.h"
#include "ui/window/test_ui.h"
#include "ui/window/ui_window.h"

namespace {
struct StripTestUI : UIWindow {};

TEST_F(TestUI, NewAttemptsComeAtFiveOClockOfTheServer) {
  constexpr int32_t kHour = 3600;
  TestTables tables;
  tables.Add<ResDef::TextConfig>("ID\tArgNum\tContent\n21001132\t1\t{0}\n");
  Layouts::AddFolder("features/challenges/page");
  Layouts::AddText("test.ui", "window StripTestUI\n  Strip = ChallengeDetailItem\n");
  AddModeStrips();
  const auto window = Mgr().ShowWindow<StripTestUI>();
  const MakeChallengeStrip make = FindChallengeStrip(ResDef::FuncType::FUNC_TYPE_REPLICA);
  const auto strip = make(*window, {window->m_go->FindBelow("Strip")});
  static const ResDef::ChallengeConfig card;
  const struct {
    int32_t zone, time;  // `time` is that of Greenwich
    std::string left;
  } kCases[] = {
      {0, 4 * kHour + 3590, "00 : 00 : 10"},
      {0, 6 * kHour, "23 : 00 : 00"},
      {8 * kHour, 20 * kHour, "01 : 00 : 00"},
      {-5 * kHour, 4 * kHour, "06 : 00 : 00"},
  };
  for (const auto& [zone, time, left] : kCases) {
    TimeUtil::SetServerTime(1000 * 24 * kHour + time, zone);
    strip->Init(&card);
    EXPECT_EQ(strip->m_textState->GetText(), left);
  }
}
}  // namespace
