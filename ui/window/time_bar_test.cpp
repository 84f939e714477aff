#include "ui/window/time_bar.h"

#include <gtest/gtest.h>

#include "game/text/time_util.h"

TEST(TimeBarTest, ABarIsFullAtItsTime) {
  Node node("Bar");
  Handle<Slider> slider = &node.Add<Slider>();
  struct {
    double Until, Seconds;
    float Now, Later;
  } cases[] = {{1090, 100, 0.1f, 0.7f}, {1060, 60, 0, 1}, {999, 60, 1, 1}, {1500, 60, 0, 0}, {1030, 0, 0, 1}};
  for (const auto& each : cases) {
    TimeUtil::SetServerTime(1000, 0);
    TimeBar::Show(slider, each.Until, each.Seconds);
    EXPECT_NEAR(slider->Value(), each.Now, 0.01) << each.Until;
    TimeUtil::SetServerTime(1060, 0);
    node.Get<TimeBar>()->Update();
    EXPECT_NEAR(slider->Value(), each.Later, 0.01) << each.Until;
  }
}
