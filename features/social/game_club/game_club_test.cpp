#include "core/package/mini_game_lib.h"
#include "core/package/mini_game_share.h"
#include "game/net/scripted_connection.h"
#include "game/share/game_club_data_mgr.h"
#include "proto/share_host.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_game_club();

namespace {
struct Host : IMiniGameLib {
  Host() { MiniGameLib::RegistImp(this); }
  ~Host() override { MiniGameLib::RegistImp(nullptr); }
  bool IsMiniGame() override { return true; }
  std::string GetWXSDKVersion() override { return "2.30"; }
  void GetAuthorizeSetting(Text, Then<bool, bool> answer) override { answer(IsGranted, IsGranted); }
  void DoWXOpenPage(Text link) override { Page = link; }
  bool IsGranted = false;
  std::string Page;
};

TEST_F(TestUI, TheClubOpensOnceThePlayerHasAllowedIt) {
  Host host;
  ScriptedConnection server;
  Layouts::AddFolder("features/social/game_club");
  InGame_game_club();
  GameClubNetMgr::Instance().Init();
  auto tasks = MakeRef<net::CSNotifyKZPGameCircleCfg>();
  tasks->TaskCnt = 1;
  tasks->TaskList[0]->TaskID = 4;
  tasks->TaskList[0]->Progress = 2;
  tasks->TaskList[0]->JumpLink = "club/home";
  server.Receive(tasks);
  OpenWindow("WXGameClubUI");
  Run(0.5f);

  const std::string row = "WXGameClubUI/Panel/m_scrollRw/Viewport/m_tfTasks/m_itemTask[0]/";
  Pointer::Tap(row + "m_btnGo");
  EXPECT_EQ(host.Page, "");
  host.IsGranted = true;
  MiniGameHostEvents::OnShow();
  Pointer::Tap(row + "m_btnGo");
  EXPECT_EQ(host.Page, "club/home");

  auto done = MakeRef<net::CSNotifyKZPGameCircleData>();
  done->TaskCnt = 1;
  done->TaskList[0]->TaskID = 4;
  done->TaskList[0]->Progress = 2;
  server.Receive(done);
  Run(0.1f);
  Pointer::Tap(row + "m_btnClaim");
  EXPECT_EQ(server.Last<net::CSRecvKZPGameCircleTaskAwardReq>()->TaskID, 4u);
}
}  // namespace
