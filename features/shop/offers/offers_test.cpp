#include "config/rows/activity.h"
#include "config/rows/shop.h"
#include "config/tables/test_tables.h"
#include "features/shop/offers/windows.h"
#include "game/event/ITargetGiftUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/recharge.h"
#include "ui/window/test_ui.h"

namespace {
constexpr uint32_t kNow = 1'000'000;

struct Offers : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/shop/offers");
    SetCurPlayer(MakeRef<PlayerData>());
    TimeUtil::SetServerTime(kNow, 0);
    WelfareNetMgr::Instance().Init();
    GameEvent::AddListener<&Offers::OnEnd>(ITargetGiftUI_Event::OnTargetGiftUIRealClose, this);
  }
  void OnEnd() { ++Ends; }
  void Reach(std::initializer_list<uint32_t> ids) {
    auto gifts = MakeRef<net::CSNotifyTargetGiftData>();
    for (uint32_t id : ids) {
      gifts->TargetGiftList[gifts->TypeCnt]->GiftID = gifts->TargetGiftList[gifts->TypeCnt]->Type = id;
      gifts->TargetGiftList[gifts->TypeCnt++]->ReachTime = kNow;
    }
    Server.Receive(gifts);
  }
  Handle<TargetGiftUI> PopUp() {
    const auto gift = WelfareDataMgr::Instance().TryDequeueToBeShowTargetGiftEntry();
    Mgr().ShowWindowAsync<TargetGiftUI>([&](Handle<TargetGiftUI> window) { window->Init(gift->GiftID, true); });
    return Mgr().GetWindow<TargetGiftUI>();
  }
  ScriptedConnection Server;
  int32_t Ends = 0;
};

TEST_F(Offers, WhatComesAfterGiftsGoesOnOnceHoweverTheyClose) {
  Reach({1, 2});
  Handle<TargetGiftUI> window = PopUp();
  ASSERT_TRUE(window);
  window->OnClickEmptyCloseBtn();  // the next gift follows in the same window
  ASSERT_TRUE(window);
  EXPECT_EQ(Ends, 0);
  window->OnClickEmptyCloseBtn();
  EXPECT_EQ(Ends, 1);

  Reach({4, 5});
  PopUp()->Close();  // as the back key does
  EXPECT_EQ(Ends, 2);
}
}  // namespace
