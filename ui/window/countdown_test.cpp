#include "ui/window/countdown.h"

#include <gtest/gtest.h>

#include "game/text/time_util.h"

TEST(CountdownTest, ATextCountsDownToItsEnd) {
  TimeUtil::SetServerTime(1000, 0);
  Node node("Time");
  Handle<Text> text = &node.Add<Text>();
  auto left = [](int32_t seconds) { return seconds > 0 ? std::to_string(seconds) + " s" : "over"; };
  struct {
    uint32_t Until;
    const char* Now;
    const char* Later;
  } cases[] = {{1090, "90 s", "30 s"}, {1060, "60 s", "over"}, {999, "over", "over"}, {0, "", ""}};
  for (auto& each : cases) {
    TimeUtil::SetServerTime(1000, 0);
    Countdown::Show(text, each.Until, left);
    EXPECT_EQ(text->GetText(), each.Now);
    TimeUtil::SetServerTime(1060, 0);
    node.Get<Countdown>()->Update();
    EXPECT_EQ(text->GetText(), each.Later);
  }
}

TEST(CountdownTest, WhereAnotherDayFollowsItGoesOn) {
  Node node("Time");
  Handle<Text> text = &node.Add<Text>();
  uint32_t end = 0;
  Countdown::Show(
      text, [&] { return end; },
      [](int32_t seconds) { return seconds > 0 ? std::to_string(seconds) + " s" : "over"; });
  const struct {
    uint32_t End;
    const char* Shown;
  } cases[] = {{0, ""}, {1060, "60 s"}, {1000, "over"}, {1090, "90 s"}, {0, "over"}};
  TimeUtil::SetServerTime(1000, 0);
  for (const auto& each : cases) {
    end = each.End;
    node.Get<Countdown>()->Update();
    EXPECT_EQ(text->GetText(), each.Shown) << each.End;
  }
}
