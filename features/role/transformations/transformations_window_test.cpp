/*
 * Tests the transformation windows against a scripted server and small tables. The fixture loads
 * the tables and registers the controllers once, and gives each test a fresh player. Tell and Give
 * then feed in transformations and items in the form of the server's messages, and the tests tap
 * nodes and look at the requests sent, the events heard and the windows opened.
 */
#include "base/format.h"
#include "config/rows/goods.h"
#include "config/rows/transformation.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "features/role/transformations/transformation_windows.h"
#include "game/event/IBianShenUI.h"
#include "game/event/game_event.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/transformations/bian_shen_net_mgr.h"
#include "proto/item.h"
#include "proto/transformation.h"
#include "ui/window/test_ui.h"

void InGame_transformations();

namespace {
constexpr uint32_t kBear = 1, kPhoenix = 2;
constexpr uint32_t kSpecial = 900, kNormal = 901;

struct TransformationWindows : TestUI {
  static void SetUpTestSuite() {
    // Static, so the tables live on after this function returns and serve the tests.
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\n900\n901\n902\n");
    tables.Add<ResDef::BianShenBaseConfig>(
        "BianShenType\tBianShenName\tActivateItemID\tActivateItemCnt\n1\tBear\t902\t1\n2\tPhoenix\t902\t1\n");
    tables.Add<ResDef::BianShenLevelConfig>("BianShenType\tBianShenLevel\n1\t1\n1\t2\n1\t3\n");
    // The first star needs level 2 and costs 10 of item 900 or 30 of item 901; the row of the
    // second star has no cost.
    tables.Add<ResDef::BianShenUpStarLvConfig>(
        "BianShenType\tStarLv\tMinBianShenLv\tUpStarCostList\n1\t1\t2\t900,10 901,30\n1\t2\t2\t\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/role/transformations");
    // A static initialiser runs once, though SetUp runs before each test, so the controllers are
    // registered a single time.
    static const bool done = [] {
      InGame_transformations();
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    BianShenNetMgr::Instance().Init();
  }
  void Tell(uint32_t level, const std::vector<uint32_t>& owned = {kBear}) {
    auto notify = ProtoUtil::New<net::CSNotifyBianShenData>();
    for (uint32_t type : owned) {
      // The count gives the free place and is raised in the same step, so it ends as the number of
      // entries.
      net::CSBianShenEntry& entry = *notify->BianShenList[static_cast<size_t>(notify->BianShenCount++)];
      entry.BianShenType = type;
      entry.Level = level;
      entry.StarLevel = entry.SmeltLevel = 1;
    }
    Server.Receive(notify);
  }
  static void Give(const std::vector<std::pair<uint32_t, uint32_t>>& items) {
    auto bag = ProtoUtil::New<net::CSBagData>();
    for (auto [item, count] : items) {
      net::CSItemData& given = *bag->ItemData[static_cast<size_t>(bag->ItemCnt++)];
      given.ItemGID = given.ItemID = item;
      given.StackCnt = count;
      given.ItemType = 1;
    }
    CurPlayer()->EquipData->UpdateBagItemData(*bag);
  }
  static void Tap(std::string_view window, std::string_view name) {
    // Gives the window time to open or settle before its nodes are looked up.
    Run(0.3f);
    Pointer::Tap(*Mgr().GetUIWindowByType(window)->m_go->FindBelow(name));
  }
  ScriptedConnection Server;
};

// Ten special items or thirty normal ones pay for the star at level 2. Nine and 30 take the normal
// ones, 10 and 30 the special ones, 9 and 29 neither; at level 1 nothing is sent even with enough
// of both.
TEST_F(TransformationWindows, AStarIsPaidWithTheRareItemWhenThereIsEnough) {
  struct Case {
    uint32_t Level;
    std::pair<uint32_t, uint32_t> Owned;  // special and normal
    uint32_t Paid;                        // 0: no request is sent
  };
  for (const Case& c :
       {Case{2, {9, 30}, kNormal}, Case{2, {10, 30}, kSpecial}, Case{2, {9, 29}, 0}, Case{1, {10, 30}, 0}}) {
    Tell(c.Level);
    Give({{kSpecial, c.Owned.first}, {kNormal, c.Owned.second}});
    GameEvent::Get<IBianShenUI>().ShowFosterMainUI(kBear);
    Run(0.3f);
    Pointer::Tap(*Mgr().GetUIWindowByType("BianShenFosterMainUI")->m_go->FindBelow("m_tfTabNode")->Children()[2]);
    // Drops earlier requests, so that Last finds just what the next tap sends.
    Server.Sent.clear();
    Tap("BianShenFosterMainUI", "m_btnUp");
    auto asked = Server.Last<net::CSBianShenUpStarLvReq>();
    EXPECT_EQ(asked ? asked->UseItemID : 0, c.Paid) << c.Owned.first;
    Mgr().GetUIWindowByType("BianShenFosterMainUI")->Close();
  }
}

TEST_F(TransformationWindows, ArrowsTellWhichOneWasSeen) {
  // Static so that Hear, a member of a local struct, can reach it; it keeps its value between runs
  // and is therefore reset below.
  static int32_t seen;
  seen = -1;
  struct Hears {
    void Hear(int32_t place) { seen = place; }
  } listener;
  Tell(1, {kBear, kPhoenix});
  GameEvent::AddListener<&Hears::Hear>(IBianShenUI_Event::OnClickFosterChangeShowItem, &listener);
  GameEvent::Get<IBianShenUI>().ShowFosterMainUI(kBear);
  Tap("BianShenFosterMainUI", "m_btnNext");
  // The event names the place that was left: 0 for the bear, then 1 for the phoenix on the way
  // back.
  EXPECT_EQ(seen, 0);
  Tap("BianShenFosterMainUI", "m_btnLast");
  EXPECT_EQ(seen, 1);
  // The listener is a local, so it must be taken off before the test returns.
  GameEvent::RemoveListener<&Hears::Hear>(IBianShenUI_Event::OnClickFosterChangeShowItem, &listener);
}

TEST_F(TransformationWindows, ACardWakesDescribesOrOpensItsTransformation) {
  // The bear alone is owned, so card 0 is awake and card 1, the phoenix, is not.
  Tell(1);
  Mgr().ShowWindow<BianShenUI>();
  Run(0.3f);
  auto tap = [](size_t card) {
    Node* row =
        Mgr().GetUIWindowByType("BianShenUI")->m_go->FindBelow("Content")->Children()[0]->FindBelow("Cards");
    Pointer::Tap(*row->Children()[card + 1]);  // the first child is the template
    Run(0.3f);
  };
  tap(1);
  ASSERT_TRUE(Mgr().GetUIWindowByType("BianShenItemTipsUI")) << "what wakes it is missing";
  Mgr().GetUIWindowByType("BianShenItemTipsUI")->Close();
  Run(0.3f);
  Give({{902, 1}});
  tap(1);
  ASSERT_TRUE(Server.Last<net::CSActivateBianShenReq>());
  EXPECT_EQ(Server.Last<net::CSActivateBianShenReq>()->BianShenType, static_cast<int32_t>(kPhoenix));
  Server.Reply(MakeRef<net::CSActivateBianShenRes>());
  tap(0);
  EXPECT_TRUE(Mgr().GetUIWindowByType("BianShenFosterMainUI"));
}
}  // namespace
