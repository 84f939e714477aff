#include "game/event/IActorLogicEvent.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/spring_nien.h"
#include "ui/window/test_ui.h"

void InGame_money_tree();

namespace {
constexpr uint32_t kTier = 1;

void TellBought(int32_t count) {
  auto told = MakeRef<net::CSNotifyGetMoneyTreeData>();
  told->Cnt = 1;
  told->List[0]->DangWei = kTier;
  told->List[0]->BuyCnt = count;
  WelfareData().NotifyGetMoneyTreeData(told);
}

// The diamonds of a payment come first, then how often each tier was bought.
TEST_F(TestUI, APaymentThatEndsAfterTheMoneyTreeIsClosedRollsAndOtherDiamondsDoNot) {
  Layouts::AddFolder("features/events/money_tree");
  InGame_money_tree();
  for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
  SetCurPlayer(MakeRef<PlayerData>());
  auto tiers = MakeRef<net::CSNotifyGetMoneyTreeConfig>();
  tiers->CfgCnt = 1;
  tiers->CfgList[0]->DangWei = kTier;
  WelfareData().NotifyGetMoneyTreeCfg(tiers);
  TellBought(1);
  WelfareData().GetMoneyCurBuyDangWei = kTier;
  for (auto [bought, rolls] : {std::pair(1, false), {2, true}, {2, false}, {3, true}}) {
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerDiamondChange(30, 120);
    TellBought(bought);
    EXPECT_EQ(Mgr().GetUIWindowByType("GetMoneyTreeRandomUI") != nullptr, rolls) << bought;
    Mgr().CloseWindow("GetMoneyTreeRandomUI");
  }
}
}  // namespace
