/*
 * The tests cover three parts of the farm: how a walker moves and which clips it plays, which
 * order a figure gets among things, and which path a figure has. The first two run in a window
 * with a small layout, where Run lets time pass and the walker's node and clip show the outcome.
 * The tests of paths need no window, only table rows where a row is read.
 */
#include "config/rows/fashion.h"
#include "config/rows/home_decoration.h"
#include "config/tables/test_tables.h"
#include "engine/ui/canvas.h"
#include "proto/role.h"
#include "ui/farm/farm_figure.h"
#include "ui/farm/farm_places.h"
#include "ui/farm/farm_walker.h"
#include "ui/window/test_ui.h"

namespace {
struct FarmWindow : UIWindow {};

ResDef::HomeNPCActionData Station(float x, float y, int32_t seconds) {
  ResDef::HomeNPCActionData station;
  station.Pos.X = x;
  station.Pos.Y = y;
  station.StayTime = seconds;
  return station;
}

struct FarmFigures : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    // The layout text is added once for the whole run, however many tests use this fixture.
    static const bool done = [] {
      Layouts::AddText("farm_test.ui", R"(
asset Someone
  m_tfUISpineRoot
    m_goSpineModel                 img=hero +Clips idle=1,loop idle2=1,loop run=1,loop run2=1,loop
window FarmWindow
  Place                            @c 0,0 0x0
  Thing                            @c 0,0 0x0
)");
      return true;
    }();
    ASSERT_TRUE(done);
    Window = Mgr().ShowWindow<FarmWindow>();
    Walker = Window->CreateWidget<FarmWalker>("Place");
    Walker->Wear("Someone", Walker->m_go);
  }
  std::string Acts() const { return Walker->Figure()->SpineAnimationName(); }
  Handle<FarmWindow> Window;
  Handle<FarmWalker> Walker;
};

TEST_F(FarmFigures, GoBackAndForthBetweenTheirStations) {
  // Nobody stays at the third one.
  const ResDef::HomeNPCActionData stations[] = {Station(0, 0, 1), Station(10, 0, 1), Station(99, 0, 0),
                                                Station(10, 20, 1)};
  // Three stations remain. At 10 units a second the ways between them take 1 s and 2 s, with a
  // rest of 1 s at each.
  Walker->Wander(stations, 10);
  std::string seen = "idle";
  for (int i = 0; i < 120; ++i) {
    Run(0.1f);
    const std::string now = Acts().empty() ? "idle" : Acts();
    // A clip is noted only when it differs from the last one, so the text lists changes and not
    // samples.
    if (!seen.ends_with(now)) seen += " " + now;
  }
  // The walk to the far end and back reaches its last idle after 10 s, within the 12 s of the
  // loop. 42 characters hold just this part; what follows is cut off.
  EXPECT_EQ(seen.substr(0, 42), "idle run idle run2 idle2 run idle run idle");
}

TEST_F(FarmFigures, ArriveWhereTheyAreSent) {
  int arrived = 0;
  const ResDef::HomeNPCActionData stations[] = {Station(0, 0, 9), Station(10, 0, 9)};
  Walker->Wander(stations, 10);
  // 30 units at 20 a second take 1.5 s, so the figure is still going after 1 s and has arrived
  // after 2 s. The way leads up, so facesUs is false and 1 is added, not 10.
  Walker->GoTo({0, 30, 0}, 20,
               Delegate<void(bool)>::Fn(Walker.Get(), [&](bool facesUs) { arrived += facesUs ? 10 : 1; }));
  Run(1);
  EXPECT_EQ(arrived, 0);
  Run(1);
  EXPECT_EQ(arrived, 1);
  EXPECT_EQ(Walker->m_go->Position().y, 30);
  Walker->GoTo({0, 0, 0}, 20);
  // Stop comes before any time has passed, so the figure must still be at 30.
  Walker->Stop();
  Run(5);
  EXPECT_EQ(Walker->m_go->Position().y, 30);
}

TEST_F(FarmFigures, StandBetweenWhatIsBehindAndInFrontOfThem) {
  Handle<Node> thing = Window->FindChild("Thing");
  EnterFarm(thing, 8);
  const Vec3 at = thing->WorldPosition();
  // Seen from one unit higher the thing is in front, which gives 8 - 1. From one unit lower it is
  // behind, which gives 8 + 1.
  EXPECT_EQ(FarmOrderAt(at + Vec3(0, 1)), 7);
  EXPECT_EQ(FarmOrderAt(at - Vec3(0, 1)), 9);
  thing->SetActive(false);
  // The hidden thing is skipped, and an empty farm gives 0 + 1.
  EXPECT_EQ(FarmOrderAt(at + Vec3(0, 1)), 1);
}

TEST(FarmFigure, WomenHaveTheirOwn) {
  EXPECT_EQ(FigureOf("a_nan/b_nan", 2), "a_nv/b_nv");
  EXPECT_EQ(FigureOf("a_nan/b_nan", 1), "a_nan/b_nan");
}
TEST(FarmFigure, IsSeenInItsClothes) {
  TestTables tables;
  tables.Add<ResDef::FashionConfig>("FashionID\tFashionType\tFarmDecorationID\n3\t1\t4\n");
  tables.Add<ResDef::HomeDecorationConfig>("ID\tType\tModelPath\n4\t10\troyal_nan\n");
  net::CSRoleBaseShowData player;
  // The clothes have no little model here, so the path comes from decoration 4, and Sex 2 turns
  // its "nan" into "nv".
  player.ClothID = 3;
  player.Sex = 2;
  EXPECT_EQ(FarmFigure(player), "royal_nv");
}
}  // namespace
