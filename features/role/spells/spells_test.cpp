#include "config/rows/function.h"
#include "config/rows/skill_caster.h"
#include "config/tables/test_tables.h"
#include "features/role/spells/spell_windows.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "proto/guide.h"
#include "proto/spell.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_spells();

namespace {
struct SpellsTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::XianFaBaseConfig>("XianFaID\tName\tShowType\n1\tRain\t1\n2\tFrost\t1\n3\tSun\t1\n");
    tables.Add<ResDef::XianFaLevelUpConfig>("XianFaID\tLevel\n1\t1\n1\t2\n");
    tables.Add<ResDef::XianFaSlotConfig>("SlotID\n1\n2\n");
    tables.Add<ResDef::AoShuSwitchTabStyleConfig>("TabID\tTabName\n1\tBattle\n2\tHandbook\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/role/spells");
    static const bool done = (InGame_spells(), true);
    ASSERT_TRUE(done);
    UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
        this, [this](auto& text, TipSign) { Seen += text + "; "; });
    SetCurPlayer(MakeRef<PlayerData>());
    FuncOpenMgr::Instance().Init();
    AoShuNetMgr::Instance().Init();
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = static_cast<uint32_t>(ResDef::FuncType::FUNC_TYPE_AO_SHU);
    Server.Receive(opened);
  }
  void TearDown() override {
    UIManager::OpenTip = nullptr;
    TestUI::TearDown();
  }
  // The player has all three spells; these two lie in the slots.
  void Tell(uint32_t first, uint32_t second) {
    auto data = MakeRef<net::CSNotifyXianFaData>();
    for (uint32_t spell = 1; spell <= 3; ++spell) {
      data->XianFaList[data->XianFaCnt]->XianFaID = spell;
      data->XianFaList[data->XianFaCnt++]->XianFaLevel = 1;
    }
    for (uint32_t spell : {first, second}) {
      auto& slot = *data->XianFaSlotList[data->XianFaSlotCnt++];
      slot.SlotID = static_cast<uint8_t>(data->XianFaSlotCnt);
      slot.XianFaID = spell;
    }
    Server.Receive(data);
    Run(0.1f);
  }
  static void Tap(const std::string& spell) {
    for (Node* item : Mgr().GetWindow<AoShuMainUI>()->m_go->FindBelow("m_tfAoShuNode")->Children()) {
      Node* name = item->FindBelow("m_textName");
      if (item->Active() && name->Get<Text>()->GetText() == spell) return Pointer::Tap(*item);
    }
    FAIL() << spell;
  }
  std::string Seen;
  ScriptedConnection Server;
};

TEST_F(SpellsTest, ATapTakesASpellIntoBattlesOrOutOfThem) {
  OpenFullWindow("AoShuMainUI", {0});  // as a way that names no page
  Tell(1, 0);
  Tap("Frost");
  ASSERT_TRUE(Server.Last<net::CSInstallXianFaReq>());
  EXPECT_EQ(Server.Last<net::CSInstallXianFaReq>()->SlotID, 2);
  Tell(1, 2);
  Tap("Sun");
  EXPECT_EQ(Seen, "id:20741009; ") << "both places are taken";
  Tap("Rain");
  ASSERT_TRUE(Server.Last<net::CSUninstallXianFaReq>());
  EXPECT_EQ(Server.Last<net::CSUninstallXianFaReq>()->SlotID, 1);
}
}  // namespace
