#include <gtest/gtest.h>

#include "base/console.h"
#include "base/number.h"
#include "config/rows/function.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_data_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "proto/chapter_box.h"
#include "proto/command.h"
#include "proto/guide.h"

namespace {
struct FuncOpenTest : testing::Test, IUiUpcalls, IShellUpcalls {
  // The managers read their tables once in a process.
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::FuncOpenConfig>("FuncID\tCreateRoleDay\n5\t7\n6\t0\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    BaseClsTemplate<IShellUpcalls>::RegistImp(this);
    GameEvent::AddListener<&FuncOpenTest::OnChange>(IFuncOpenLogic_Event::OnFuncOpenDataChange, this);
    GameEvent::AddListener<&FuncOpenTest::OnOpen>(IFuncOpenLogic_Event::OnFuncOpen, this);
    GameEvent::AddListener<&FuncOpenTest::OnLeague>(IFuncOpenLogic_Event::OnLeagueSystemOpen, this);
    Functions.Init();
    FuncOpenNetMgr::Instance().Init();
  }
  void OnChange(Ref<FuncOpenTypeList> list) { Heard += "changed " + std::to_string(list->Data.size()) + "; "; }
  void OnOpen(ResDef::FuncType type) { Heard += "open " + std::to_string(ToInt(type)) + "; "; }
  void OnLeague() { Heard += "league; "; }
  void ShowTipMsg(const std::string& text, TipSign) override { Heard += "tip " + text + "; "; }
  int32_t RoleCreateDay() override { return Day; }
  std::string Take() { return std::exchange(Heard, ""); }

  void ReceiveOpen(const std::vector<uint32_t>& types) {
    auto packet = ProtoUtil::BuildCSMsg(3014);
    for (uint32_t type : types) {
      packet->Body->GuideFuncOpenedRes->FuncOpenedList[packet->Body->GuideFuncOpenedRes->FuncOpenedCnt++] = type;
    }
    Server.Receive(packet);
  }
  void ReceiveTexts(uint32_t type, const std::string& before, const std::string& after, bool isAll = false) {
    auto packet = ProtoUtil::BuildCSMsg(4181);
    net::CSNotifySysOpenCfg& notify = *packet->Body->NotifySysOpenCfg;
    notify.IsAll = isAll;
    notify.CfgCnt = 1;
    notify.CfgList[0]->FuncID = type;
    notify.CfgList[0]->NotOpenTipsDesc = before;
    notify.CfgList[0]->NotOpenTipsDesc2 = after;
    Server.Receive(packet);
  }

  ScriptedConnection Server;
  FuncOpenMgr& Functions = FuncOpenMgr::Instance();
  std::string Heard;
  int32_t Day = 0;
};

TEST_F(FuncOpenTest, OnlyWhatOpensAfterTheLoginIsNews) {
  Functions.ReqFuncOpenData();
  EXPECT_EQ(Server.Sent.back()->Head->Cmd, 3013);
  EXPECT_FALSE(Functions.CheckFuncOpen(1));
  ReceiveOpen({1, 107});
  EXPECT_EQ(Take(), "changed 2; ");
  ReceiveOpen({107, 8, 8});
  EXPECT_EQ(Take(), "open 8; league; changed 1; ");
  ReceiveOpen({});
  EXPECT_EQ(Take(), "changed 0; ");
  EXPECT_TRUE(Functions.CheckFuncOpen(1, true));
  Functions.OnRoleLogout();
  EXPECT_FALSE(Functions.CheckFuncOpen(1, true));
  ReceiveOpen({1});
  EXPECT_EQ(Take(), "changed 1; ");
}

TEST_F(FuncOpenTest, AClosedFunctionSaysWhenItOpens) {
  auto tip = [&](uint32_t type, int32_t day) {
    Day = day;
    EXPECT_FALSE(Functions.CheckFuncOpen(type, true));
    return Take();
  };
  EXPECT_EQ(tip(5, 3), "");  // the server has told nothing
  ReceiveTexts(5, "{0} days (id:21110001)", "soon");
  ReceiveTexts(6, "win {0}", "never");
  EXPECT_EQ(tip(5, 3), "tip 4 days (id:21110001); ");
  EXPECT_EQ(tip(5, 7), "tip soon; ");
  EXPECT_EQ(tip(6, 3), "tip win {0}; ");
  ReceiveTexts(6, "", "", true);
  EXPECT_EQ(tip(5, 3) + tip(6, 3), "");
}
}  // namespace
