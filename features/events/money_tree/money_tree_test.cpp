#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/spring_nien.h"
#include "ui/window/test_ui.h"

void InGame_money_tree();

namespace {
// The diamonds of a payment come first, then how often each tier was bought.
TEST_F(TestUI, APaymentThatEndsWhileTheMoneyTreeIsClosedDoesNotCountForOtherDiamonds) {
  Layouts::AddFolder("features/events/money_tree");
  InGame_money_tree();
  for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
  SetCurPlayer(MakeRef<PlayerData>());
  auto tiers = MakeRef<net::CSNotifyGetMoneyTreeConfig>();
  tiers->CfgCnt = 1;
  tiers->CfgList[0]->DangWei = 1;
  WelfareDataMgr& data = WelfareDataMgr::Instance();
  data.NotifyGetMoneyTreeCfg(tiers);
  const auto& tree = GameEvent::Get<IWelfareUI>();
  for (bool isOpenAgain : {true, false}) {
    tree.ShowGetMoneyTreeUI();
    data.GetMoneyCurBuyDangWei = 1;
    Mgr().CloseWindow("GetMoneyTreeUI");
    if (isOpenAgain) tree.ShowGetMoneyTreeUI();
    data.NotifyGetMoneyTreeData(MakeRef<net::CSNotifyGetMoneyTreeData>());
    EXPECT_EQ(data.GetMoneyCurBuyDangWei, isOpenAgain ? 1u : 0u);
  }
}
}  // namespace
