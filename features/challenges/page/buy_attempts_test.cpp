#include <gtest/gtest.h>

#include "base/console.h"
#include "client/challenges/attempts.h"
#include "config/rows/shop.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "features/challenges/page/buy_attempts.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "proto/role.h"

namespace {
struct BuyAttemptsTest : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::LadderPriceConfig>("PriceID\tNum\tCurrencyType\tCurrencyNum\n7\t1\t2\t10\n7\t2\t2\t30\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    SetCurPlayer(MakeRef<PlayerData>());
    GameEvent::AddListener<&BuyAttemptsTest::OnQuestion>(ICommUI_Event::ShowTipTitleConfirmUI, this);
  }
  void TearDown() override {
    GameEvent::RemoveListener<&BuyAttemptsTest::OnQuestion>(ICommUI_Event::ShowTipTitleConfirmUI, this);
    SetCurPlayer(nullptr);
    BaseClsTemplate<IUiUpcalls>::RegistImp(nullptr);
  }
  void ShowTipMsg(const std::string& text, TipSign) override { Heard += text + " "; }
  void OnQuestion(Ref<ButtonTipTitleConfirmUIParam> question) {
    Heard += "? " + question->m_arrBtnName[1] + " ";
    question->m_arrBtnAction[1]();
  }
  void Buy() { Heard += "bought "; }
  std::string Ask(const Attempts& attempts, uint32_t gold, bool asksAnyway = false) {
    Heard.clear();
    net::CSRoleBaseData player;
    player.Gold = gold;
    CurPlayer()->UpdateRoleBaseData(player, false);
    BuyAttempts(attempts, {.UsedUp = 1, .NoPrice = 2, .AsksAnyway = asksAnyway},
                Delegate<void()>::Of<&BuyAttemptsTest::Buy>(this));
    return Heard;
  }
  std::string Heard;
};

TEST_F(BuyAttemptsTest, ItSellsTheNextOneAsLongAsThereAreAny) {
  EXPECT_EQ(Ask({.Bought = 1, .CanBuy = 3, .PriceId = 7}, 50), "? 30 bought ");
  EXPECT_EQ(Ask({.Bought = 3, .CanBuy = 3, .PriceId = 7}, 50), "id:1 ");
  for (uint32_t gold : {50u, 0u}) {
    EXPECT_EQ(Ask({.Bought = 4, .CanBuy = 3, .PriceId = 7}, gold, true), "? 30 id:1 ")
        << "bosses say it after the yes, also to who can't pay: " << gold;
  }
  EXPECT_EQ(Ask({.CanBuy = 3, .PriceId = 8}, 50), "id:2 ");
}
}  // namespace
