/*
 * Tests the settings windows against a scripted connection. SetUp prepares layouts, message
 * handlers and a player called Fern, and diverts tips into Seen. Tell plays the server's notice,
 * which takes the normal path through PersonSettingNetMgr; Ask then works the name window and
 * counts what was sent. The tests compare shown texts, sent requests and events.
 */
#include "config/rows/goods.h"
#include "config/rows/param.h"
#include "config/rows/player_level.h"
#include "config/tables/test_tables.h"
#include "features/role/settings/person_setting_data.h"
#include "features/role/settings/settings_windows.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/text/time_util.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "ui/window/test_ui.h"

void InGame_player_settings();

namespace {
struct SettingsTest : TestUI {
  // The tables are static because they serve all tests of the suite. They set the prices that the
  // cases below rely on: 100 for a name, 50 for a body, and 2 changes a day.
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::FuncParamConfig>(
        "FuncID\tFuncVal\nRoleNameMaxLen\t14\nChangeNameMoney\t100\nChangeNameMoneyType\t3\nChangeNameDailyCnt\t2"
        "\n"
        "ChangeBodyTypeMoney\t50\nChangeBodyTypeMoneyType\t3\n");
    tables.Add<ResDef::CurrencyTypeConfig>("CurrencyType\tBootyType\n3\t3\n");
    tables.Add<ResDef::PlayerExpConfig>("Level\tExp\n59\t200\n60\t0\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/role/settings");
    Layouts::AddFolder("client/volume");
    // A static initializer runs once per process, so the windows are registered only for the first
    // test.
    static const bool done = (InGame_player_settings(), true);
    ASSERT_TRUE(done);
    UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
        this, [this](auto& text, TipSign) { Seen += text + "; "; });
    PersonSettingNetMgr::Instance().Init();
    SetCurPlayer(MakeRef<PlayerData>());
    auto base = MakeRef<net::CSRoleBaseData>();
    base->RoleName = "Fern";
    CurPlayer()->UpdateRoleBaseData(*base, true);
  }
  // The delegate captures this fixture, so it is removed before the fixture goes away.
  void TearDown() override {
    UIManager::OpenTip = nullptr;
    TestUI::TearDown();
  }
  // Empties Seen as it returns it, so that a later check sees only newer tips.
  std::string Take() { return std::exchange(Seen, ""); }

  void Tell(int32_t names, int32_t bodies, int32_t today) {
    auto data = MakeRef<net::CSSettingData>();
    data->ChangeNameCnt = static_cast<uint16_t>(names);
    data->ChangeBodyTypeCnt = static_cast<uint16_t>(bodies);
    data->DailyChangePlayerInfoCnt = static_cast<uint16_t>(today);
    Server.Receive(data);
  }
  static void SetDiamonds(uint32_t count) {
    CurPlayer()->UpdatePlayerCurrencyData(static_cast<uint32_t>(ResDef::CurrencyType::CURRENCY_DIAMOND), count);
  }
  // Types a name and confirms it: the id of the request that is sent; 0: none.
  int32_t Ask(const std::string& name) {
    // The result is the growth of Sent: 1 when one message went out, 0 when the window refused.
    size_t before = Server.Sent.size();
    auto window = Mgr().ShowWindow<ChangePlayerInfoUI>();
    window->m_inputNode->SetText(name);
    window->OnClickChangeInfoBtn();
    // Gives the window time to close; the handle then turns false.
    Run(0.2f);
    EXPECT_FALSE(window) << "it closes in any case";
    return static_cast<int32_t>(Server.Sent.size() - before);
  }

  std::string Seen;
  ScriptedConnection Server;
};

TEST_F(SettingsTest, ANewNameIsCheckedAndPaidFor) {
  Tell(0, 0, 0);
  EXPECT_EQ(Ask(""), 0);
  EXPECT_EQ(Take(), "id:20020011; ");
  EXPECT_EQ(Ask("Clover"), 1);
  EXPECT_EQ(Server.Last<net::CSChangePlayerInfoReq>()->RoleName, "Clover");

  struct Case {
    int32_t Names, Bodies, Today;
    uint32_t Diamonds;
    int32_t Sent;
  };
  // After one name change 99 diamonds are too few and 100 suffice; after one body change the
  // border lies between 49 and 50. In the last case two changes today reach the limit of 2, so
  // even 900 diamonds don't help.
  for (const Case& c : {Case{1, 0, 1, 99, 0}, Case{1, 0, 1, 100, 1}, Case{0, 1, 1, 49, 0}, Case{0, 1, 1, 50, 1},
                        Case{0, 0, 2, 900, 0}}) {
    Tell(c.Names, c.Bodies, c.Today);
    SetDiamonds(c.Diamonds);
    EXPECT_EQ(Ask("Clover"), c.Sent) << c.Names << c.Bodies << c.Today << " " << c.Diamonds;
  }
  // The last case left today's count at 2, which would still refuse the name if logout didn't
  // clear it.
  PersonSettingDataMgr::Instance().OnRoleLogout();
  EXPECT_EQ(Ask("Clover"), 1) << "the next player begins anew";
}

TEST_F(SettingsTest, TheLastLevelNeedsNothingMore) {
  CurPlayer()->UpdatePlayerCurrencyData(static_cast<uint32_t>(ResDef::CurrencyType::CURRENCY_EXP), 50);
  struct Case {
    uint32_t Level;
    float Part;
    const char* Words;
  };
  // At level 59 the bar stands at 50 / 200 = 0.25. Level 60 has Exp 0 in the table, so the bar is
  // full and a text replaces the numbers.
  for (const Case& c : {Case{59, 0.25f, "50/200"}, Case{60, 1, "id:21001232"}}) {
    CurPlayer()->SetLevel(c.Level);
    auto window = Mgr().ShowWindow<PersonSettingUI>();
    EXPECT_EQ(window->m_sliderExp->Value(), c.Part) << c.Level;
    EXPECT_EQ(window->m_textExpVal->GetText(), c.Words);
    window->Close();
  }
}

TEST_F(SettingsTest, TheMainScreenHearsOfTheFirstLookAlone) {
  // Cleared first, so that the first of the two openings counts as the first look and the second
  // doesn't.
  Saved<CommAccountSaveData>().IsCheckPersonSetting = 0;
  int32_t heard = 0;
  GameEvent::AddListener(IRoleStyleSettingUI_Event::HandleNotifySettingInfo,
                         Delegate<void()>::Fn(this, [&] { ++heard; }));
  for (int32_t i = 0; i < 2; ++i) Mgr().ShowWindow<ChangePlayerInfoUI>()->Close();
  EXPECT_EQ(heard, 1);
}

TEST_F(SettingsTest, CodesHaveLettersAndDigitsAlone) {
  auto window = Mgr().ShowWindow<ExChangeGiftUI>();
  // The hyphen, the spaces and the Chinese character are dropped as soon as the text is set,
  // before the button is clicked.
  window->m_inputNode->SetText("GAR-DEN 春 7");
  EXPECT_EQ(window->m_inputNode->GetText(), "GARDEN7");
  window->OnClickExchangeBtn();
  ASSERT_TRUE(Server.Last<net::CSGetChannelGiftReq>());
  EXPECT_EQ(Server.Last<net::CSGetChannelGiftReq>()->Seq, "GARDEN7");
}
}  // namespace
