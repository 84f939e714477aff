#include "ui/slot/slot_machine.h"
#include "ui/window/test_ui.h"

namespace {
struct Cell : UIWindowWidget {};
struct SlotWindow : UIWindow {};

struct Slots : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static const bool done = [] {
      Layouts::AddText("slot_test.ui", "window SlotWindow\n  Cell  @c 0,0 50x50\n");
      return true;
    }();
    ASSERT_TRUE(done);
    Window = Mgr().ShowWindow<SlotWindow>();
  }
  SlotLineCreateParam<Cell> Reel() {
    SlotLineCreateParam<Cell> reel;
    reel.Owner = Window.Get();
    reel.CenterTrans = Window->m_go;
    reel.Prefab = Window->FindChild("Cell");
    reel.SlotItemHeight = 10;
    reel.ShowCount = 5;
    reel.OneTurnSlotCount = 10;
    return reel;
  }
  static std::string Shown(const SlotLine<Cell>& line) {
    std::string shown;
    for (const SlotItem<Cell>& cell : line.Cells()) shown += std::to_string(cell.SlotIndex) + " ";
    return shown;
  }
  Handle<SlotWindow> Window;
};

TEST_F(Slots, ShowAnEndlessStrip) {
  SlotMachine<Cell> machine({Reel()});
  SlotLine<Cell>& line = *machine.GetSlotLines()[0];
  line.Reset(0);
  EXPECT_EQ(Shown(line), "8 9 0 1 2 ");
  line.Reset(10);
  line.RunByDis(25);
  EXPECT_EQ(Shown(line), "6 7 8 9 0 ");
  EXPECT_EQ(line.Cells()[2].Item->m_go->GetRect()->Anchored.y, 5);
}

TEST_F(Slots, StopAtASlotAndTellItOnce) {
  int all = 0;
  std::string stopped;
  SlotMachine<Cell> machine({Reel(), Reel()});
  SlotLineRunTaskParam task;
  task.FirstStageTime = 0.5f;
  task.FirstStageSpeedFunc = [](float) { return 730.0f; };
  task.FinalStageTime = 1;
  task.OnCompleted = [&](int32_t line, const SlotLineRunTaskParam&) { stopped += std::to_string(line); };
  machine.StartFixTimeSpeedTask({task, task}, [&] { ++all; });
  Run(1);
  EXPECT_TRUE(machine.IsTaskRunning());
  Run(1);
  EXPECT_EQ(stopped, "01");
  EXPECT_EQ(all, 1);
  for (auto& line : machine.GetSlotLines()) {
    EXPECT_EQ(line->GetCenterItem().Item->m_go->GetRect()->Anchored.y, 0);
  }
}

// The last turn ends a little before or behind its slot, as numbers are rounded.
TEST_F(Slots, StopAtTheSameSlotInBothDirections) {
  for (float speed = 500; speed < 900; speed += 37) {
    SlotLineCreateParam<Cell> down = Reel();
    down.Direction = SlotLineDirection::Down;
    SlotMachine<Cell> machine({Reel(), down});
    SlotLineRunTaskParam task;
    task.FirstStageTime = 0.3f;
    task.FirstStageSpeedFunc = [=](float) { return speed; };
    task.FinalStageTime = 0.7f;
    machine.StartFixTimeSpeedTask({task, task}, {});
    Run(1.5f);
    const auto& lines = machine.GetSlotLines();
    EXPECT_EQ(Shown(*lines[0]), Shown(*lines[1])) << speed;
  }
}
}  // namespace
