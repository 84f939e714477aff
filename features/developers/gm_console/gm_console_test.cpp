/*
 * Tests the console from its fields and buttons down to what it runs. The fixture fills small
 * tables, opens the console and records commands in one string, whether a client function ran them
 * or a packet took them to the scripted server. Tests type or tap, then compare that string and
 * look at whether the console is still open.
 */
#include "config/rows/gm.h"
#include "config/rows/plant.h"
#include "config/tables/test_tables.h"
#include "core/package/developer.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/input.h"
#include "engine/ui/keys.h"
#include "engine/ui/text.h"
#include "engine/window/typed_keys.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/gm/client_gm.h"
#include "game/net/scripted_connection.h"
#include "proto/login.h"
#include "ui/window/test_ui.h"

void InGame_game_gm();
void InGame_gm_console();

namespace {
struct Console : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/developers/gm_console");
    // Two quick commands: "additem" closes the console after it ran, while "note" leaves it open
    // and brings its own id, 7.
    Tables.Add<ResDef::GMCommandConfig>(
        "GmId\tGmType\tGmDes\tGmOrder\tItemId\tExecuteClose\tAssConfig\n"
        "1\t2\tgive\tadditem\t\t1\t2\n2\t1\tnote\tnote\t7\t\t\n");
    Tables.Add<ResDef::GMBatchConfig>(
        "BatchId\tBatchDes\tBatchOders.0.BatchDName\tBatchOders.1.BatchDName"
        "\tBatchOders.2.BatchDName\n1\tall\tadditem 3 4\tdance 1\tnote 8\n");
    Tables.Add<ResDef::PlantConfig>("PlantID\tName\n11\trose\n12\ttulip\n");
    Developer::IsOn = true;
    InGame_game_gm();
    InGame_gm_console();
    // The one command that this fixture runs in the client. It records each word by itself, so
    // "note a b" leaves two entries.
    ClientGm::Instance().RegGmCmd("note", ClientGm::HandleGM::Fn(this, [this](const ClientGm::Words& words) {
                                    for (const std::string& word : words) Ran += "note " + word + "; ";
                                  }));
    InputUIController()->RegUIMessage();
    GameEvent::Get<ICommUI>().ShowGmPannel();
    // Gives the console half a second to open before a test looks for its fields.
    Run(0.5f);
  }
  static Ptr<IUiController> InputUIController() {
    return &GameParts<IUiController>::All().at("InputUIController").Instance();
  }

  static Input& Field(const char* name) {
    return *Mgr().GetUIWindowByType("GMPanel")->m_go->FindBelow(name)->Get<Input>();
  }
  // Feeds the key to both readers, as pressed and as typed, and runs a few frames. The empty state
  // at the end lets go of the key, so pressing it again counts anew.
  static void Press(Key key) {
    InputState input;
    input.Pressed[size_t(key)] = true;
    input.Typed = typed::Of(key);
    Keys::Read(input);
    Input::Read(input);
    Run(0.05f);
    Keys::Read({});
  }
  // Replaces the field's text and confirms it with Enter. In the command line that also runs what
  // was written.
  void Write(const char* name, const std::string& text) {
    Field(name).BeginEdit();
    Field(name).SetText(text);
    Press(Key::Enter);
  }
  // Client commands are recorded when they run, but packets only when this is called. So the
  // server's entries come last, whatever the order of typing. Both records are emptied for the
  // next check.
  std::string Take() {
    for (const auto& packet : std::exchange(Server.Sent, {})) {
      auto* asked = static_cast<net::CSGMReq*>(request::MessageIn(packet, net::CSGMReq::kCommand));
      // Packets with other messages are passed over.
      if (asked) Ran += "server " + asked->input + "; ";
    }
    return std::exchange(Ran, "");
  }

  TestTables Tables;
  ScriptedConnection Server;
  std::string Ran;
};

constexpr const char* kGive = "GMPanel/Panel/Lists/Left/Rows/m_tfLeft/GMQuickItem";
constexpr const char* kNote = "GMPanel/Panel/Lists/Right/Rows/m_tfRight/GMQuickItem";
constexpr const char* kRun = "GMPanel/Panel/Buttons/m_btnExecute";

TEST_F(Console, LinesRunOneByOneAndComeBackWithTheArrow) {
  // Blank lines vanish and the spaces around a line are cut. The line with the dollar sign runs in
  // the client, the other goes to the server.
  Write("m_inputOldGm", "gold 1\r\n  $note a b \n\n");
  EXPECT_EQ(Take(), "note a; note b; server gold 1; ");
  std::string seen;
  // The arrow goes from the newest line to the older one, then to the whole text as it was
  // entered, and the fourth press starts over.
  for (int i = 0; i < 4; ++i) {
    Press(Key::Up);
    seen += Field("m_inputOldGm").GetText() + "|";
  }
  EXPECT_EQ(seen, "$note a b|gold 1|gold 1\n  $note a b \n\n|$note a b|");
}

TEST_F(Console, ACommandRunsAsOftenAsAskedAndClosesOnce) {
  Pointer::Tap(kGive);
  Run(0.1f);
  Dropdown& ids = *Mgr().GetUIWindowByType("GMPanel")->m_go->FindBelow("m_ddId")->Get<Dropdown>();
  EXPECT_EQ(ids.Options()[1], "12 - tulip");
  ids.Open();
  Run(0.1f);
  Pointer::Tap("GMPanel/Panel/m_ddId/List/Rows/Item[0]");  // the first one, too
  EXPECT_EQ(Field("m_inputId").GetText(), "11");
  // This is no number, so the command below goes out with a count of 0.
  Write("m_inputNum", "many");
  // Eleven times is refused altogether, not cut down to a limit.
  Write("m_inputTimes", "11");
  Pointer::Tap(kRun);
  EXPECT_EQ(Take(), "") << "too often";
  Write("m_inputTimes", "3");
  Pointer::Tap(kRun);
  EXPECT_EQ(Take(), "server additem 11 0; server additem 11 0; server additem 11 0; ");
  EXPECT_FALSE(Mgr().GetUIWindowByType("GMPanel"));

  GameEvent::Get<ICommUI>().ShowGmPannel();
  Run(0.5f);
  // Brings back the last command together with its number of times, here 3.
  Pointer::Tap("GMPanel/Panel/Buttons/m_btnLastExecute");
  EXPECT_EQ(Field("m_inputGm").GetText() + Field("m_inputTimes").GetText(), "additem3");
  Pointer::Tap(kNote);
  Pointer::Tap(kRun);
  EXPECT_EQ(Take(), "note 7; ");
  EXPECT_TRUE(Mgr().GetUIWindowByType("GMPanel"));
}

TEST_F(Console, ABatchSkipsWhatNobodyKnows) {
  // "dance" is neither in the command table nor registered in the client, so it is left out while
  // its neighbours run.
  Pointer::Tap("GMPanel/Panel/MoreLists/Batch/Rows/m_tfBatch/GMQuickItem");
  EXPECT_EQ(Take(), "note 8; server additem 3 4; ");
  EXPECT_FALSE(Mgr().GetUIWindowByType("GMPanel"));
}

TEST_F(Console, ShowsWhatTheServerAnswers) {
  auto answer = MakeRef<net::CSGMRes>();
  answer->msg = "done";
  Server.Receive(answer);
  ClientGm::OnText("here, too");
  // A line break comes before each answer, hence the one at the start.
  EXPECT_EQ(Read("m_textResult"), "\ndone\nhere, too");
}
}  // namespace
