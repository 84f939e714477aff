#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "ui/loading/loading_ui_controller.h"
#include "ui/window/test_ui.h"

namespace {
struct Loading : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static LoadingUIController& controller = *new LoadingUIController;
    static const bool listens = (controller.RegUIMessage(), true);
    ASSERT_TRUE(listens);
  }
  void Show(const std::string& what) {
    GameEvent::Get<ICommUI>().ShowLoadingUI(Delegate<void()>::Fn(this, [this, what] { Loaded += what; }));
  }
  std::string Loaded;
};

// The player leaves the battle in the moment in which it would have begun.
TEST_F(Loading, WhatBeginsMeanwhileTakesThePlaceOfTheOther) {
  Show("a battle; ");
  Run(0.1f);
  Show("the way home; ");
  Run(1);
  EXPECT_EQ(Loaded, "the way home; ");
}

// Others may cover the screen with the same window, and end that before this load has begun.
TEST_F(Loading, WhatIsAboutToBeginBegins) {
  Show("a battle; ");
  GameEvent::Get<ICommUI>().ShowLoadingUI({});
  GameEvent::Get<ICommUI>().OnLoadFinish();
  Run(1);
  EXPECT_EQ(Loaded, "a battle; ");
}
}  // namespace
