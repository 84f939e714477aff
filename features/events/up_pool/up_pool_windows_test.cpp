#include "config/rows/activity.h"
#include "config/tables/test_tables.h"
#include "engine/ui/text.h"
#include "features/events/up_pool/pages.h"
#include "game/data/open_activities.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/up_pool/up_pool_net_mgr.h"
#include "proto/login_activity.h"
#include "proto/second_week.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/test_ui.h"

namespace {
struct PoolWindow : UIWindow {};

struct UpPoolPages : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static const bool done = [] {
      Layouts::AddFolder("features/events/up_pool");
      Layouts::AddText("up_pool_windows_test.ui", "window PoolWindow\n  Place @c 0,0 716x992\n");
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    UpPoolNetMgr::Instance().Init();
    Window = Mgr().ShowWindow<PoolWindow>();
    Pages = MakeRef<SwitchPageMgr>(nullptr, Window->m_go->FindBelow("Place"), Window.Get());
  }
  // Names those of the parts that are shown on the right side of a row.
  std::string Shown(const char* row, std::initializer_list<const char*> parts) {
    std::string shown;
    for (const char* part : parts) {
      if (Window->m_go->FindBelow(row)->FindBelow(part)->ActiveSelf()) shown += part;
    }
    return shown;
  }

  ScriptedConnection Server;
  Handle<PoolWindow> Window;
  Ref<SwitchPageMgr> Pages;
};

TEST_F(UpPoolPages, ADayOffersWhatCanBeDoneWithItsRewards) {
  constexpr uint32_t kLogins = 31;
  OpenActivities({ResDef::ActivityType{kLogins}});
  auto cfg = MakeRef<net::CSNotifyLoginActCfg>();
  cfg->ActivityType = kLogins;
  cfg->LoginActCnt = 1;
  cfg->LoginActList[0]->LoginDay = 1;
  Server.Receive(cfg);
  Pages->BindChildPage<UpPoolLoginWelfareUI>(0, "days");
  Pages->SwichPage(0);
  struct {
    uint8_t Free, Paid, HasPaid;
    const char* Shown;
  } cases[] = {{0, 0, 0, "m_textLock"}, {2, 0, 0, "m_btnGet"},   {1, 0, 0, "m_btnGet"},   {3, 2, 1, "m_btnGet"},
               {3, 0, 0, "m_btnGoBuy"}, {3, 0, 1, "m_textLock"}, {3, 3, 1, "m_goHaveGot"}};
  for (const auto& each : cases) {
    auto data = MakeRef<net::CSNotifyLoginActData>();
    data->ActivityType = kLogins;
    data->IsPPP = each.HasPaid;
    data->LoginActCnt = 1;
    data->LoginActList[0]->LoginDay = 1;
    data->LoginActList[0]->LoginStatus = each.Free;
    data->LoginActList[0]->PPPStatus = each.Paid;
    Server.Receive(data);
    Run(0.1f);
    EXPECT_EQ(Shown("Content", {"m_btnGet", "m_btnGoBuy", "m_goHaveGot", "m_textLock"}), each.Shown)
        << int{each.Free} << int{each.Paid} << int{each.HasPaid};
  }
}

TEST_F(UpPoolPages, OneLevelPageShowsTheLevelsOfBothPlants) {
  static TestTables tables;
  tables.Add<ResDef::LevelUpRewardResConfig>("ActResID\tActBgImgPath\n33\tpanel_dark\n66\t\n");
  for (uint32_t activity : {33u, 66u}) {
    auto cfg = MakeRef<net::CSNotifyPlantUpLevelActCfg>();
    auto data = MakeRef<net::CSNotifyPlantUpLevelActData>();
    cfg->ActivityType = data->ActivityType = activity;
    cfg->BootyCnt = 1;  // the server has told no state of that level yet
    cfg->BootyList[0]->Level = cfg->BootyList[0]->ActResrcID = activity;
    data->Level = 50;
    Server.Receive(cfg);
    Server.Receive(data);
  }
  for (int32_t page : {1, 2}) Pages->BindChildPage<UpPoolUpLevelUI>(page, "levels");
  for (const auto& [page, level, picture] : {std::tuple(1, "Lv.33", "panel_dark"), {2, "Lv.66", "night"}}) {
    Pages->SwichPage(page);
    Run(0.1f);
    EXPECT_EQ(Window->m_go->FindBelow("Content")->FindBelow("m_textLv")->Get<Text>()->GetText(), level);
    EXPECT_EQ(Window->m_go->FindBelow("m_imgTitleBg")->Get<Image>()->Shows.Name(), picture);
  }
}
}  // namespace
