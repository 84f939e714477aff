#include "base/format.h"
#include "config/rows/fashion.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/text.h"
#include "config/rows/title.h"
#include "config/tables/test_tables.h"
#include "engine/ui/camera.h"
#include "features/role/style/role_style_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/heads/head_net_mgr.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/own_money.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "proto/role_data.h"
#include "proto/title.h"
#include "ui/window/test_ui.h"

void InGame_role_style();

namespace {
constexpr uint32_t kShard = 900;
constexpr uint32_t kRareMoney = 10;

// Of each kind there is one thing that costs ten shards, and one that can't be bought.
struct RoleStyle : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\n900\n");
    tables.Add<ResDef::CurrencyTypeConfig>("CurrencyType\tItemId\n10\t900\n");
    tables.Add<ResDef::HeadFrameConfig>(
        "HeadFrameID\tActiveType\tActiveCondition.ArrConditionParam\n1\t2\t900 10\n2\t3\t\n");
    tables.Add<ResDef::ChatFrameConfig>(
        "ChatFrameID\tActiveType\tActiveCondition.ArrConditionParam\n1\t2\t900 10\n2\t3\t\n");
    tables.Add<ResDef::TitleConfig>(
        "TitleID\tDisplayType\tActiveType\tActiveParam\n"
        "1\t2\t1\t900 10\n2\t2\t0\t\n3\t0\t3\t10 5\n");
    tables.Add<ResDef::TextConfig>("ID\tArgNum\tContent\n21001351\t3\t{0}<color=#{1}>{2}</color>\n");
    tables.Add<ResDef::FuncOpenConfig>("FuncID\n226\n227\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    SetCurPlayer(MakeRef<PlayerData>());
    HeadDataMgr::Instance().OnInit();
    HeadNetMgr::Instance().Init();
    HeadDataMgr::Instance().OnLoginData();
  }
  static void Give(uint32_t shards) {
    auto bag = ProtoUtil::New<net::CSBagData>();
    bag->ItemCnt = 1;
    bag->ItemData[0]->ItemGID = bag->ItemData[0]->ItemID = kShard;
    bag->ItemData[0]->StackCnt = shards;
    bag->ItemData[0]->ItemType = 1;
    CurPlayer()->UpdateBagItemData(*bag);
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerBagDataChange();
  }
  Handle<RoleStyleSettingUI> Open(const Ref<net::CSGetHeadInfoRes>& owned) {
    static const bool done = [] { return InGame_role_style(), true; }();
    EXPECT_TRUE(done);
    Layouts::AddFolder("features/role/style");
    FuncOpenMgr::Instance().Init();
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    for (int32_t function : {226, 227}) opened->FuncOpenedList[opened->FuncOpenedCnt++] = function;
    Server.Receive(opened);
    Server.Receive(owned);
    return Mgr().ShowWindow<RoleStyleSettingUI>();
  }
  ScriptedConnection Server;
};

TEST_F(RoleStyle, WhatIsUnlockedIsAskedForOnceItsPriceIsThere) {
  const HeadDataMgr& heads = HeadDataMgr::Instance();
  struct Case {
    StyleItem Thing;
    uint16_t Command;
  };
  for (const Case& c : {Case{heads.ListHeadFrame()[0], net::CSUnlockHeadFrameReq::kCommand},
                        Case{heads.ListChatFrame()[0], net::CSUnlockChatFrameReq::kCommand},
                        Case{heads.ListTitleFrame()[0], net::CSTitleUnlockReq::kCommand}}) {
    EXPECT_EQ(PriceOf(*c.Thing).Needed, 10u);
    for (uint32_t shards : {9u, 10u}) {
      Give(shards);
      Server.Sent.clear();
      Unlock(*c.Thing);
      EXPECT_EQ(Server.Sent.empty() ? 0 : Server.Sent[0]->Head->Cmd, shards == 10 ? c.Command : 0);
    }
  }
  EXPECT_EQ(PriceOf(*heads.ListHeadFrame()[1]).Needed, 0u);
}

// The price follows the bag, too, when it isn't paid with gold, diamonds or stamina.
TEST_F(RoleStyle, ThePriceTellsWhatThePlayerHasNow) {
  const auto window = Open(ProtoUtil::New<net::CSGetHeadInfoRes>());
  auto shown = [&](std::string_view page) {
    Run(0.1f);
    Node* price = window->m_go->FindBelow(page)->FindBelow("m_goCost")->Children().back();
    return price->FindBelow("m_textCount")->Get<Text>()->GetText();
  };
  const IRoleStyleSettingUI& tell = GameEvent::Get<IRoleStyleSettingUI>();

  window->SwitchPage(RoleStyleSettingPageType::Decoration, static_cast<uint32_t>(HeadUIType::head_BorderPage));
  tell.SelectHeadItem(HeadDataMgr::Instance().ListHeadFrame()[0]);
  const std::string none = shown("DecorationSettingPage");
  Give(10);
  EXPECT_NE(shown("DecorationSettingPage"), none);
  for (size_t chosen : {0, 1}) {
    tell.SelectHeadItem(HeadDataMgr::Instance().ListHeadFrame()[chosen]);
    OwnMoney(kRareMoney, static_cast<uint32_t>(chosen) + 1);
    Run(0.1f);
    const bool hasPrice = window->m_go->FindBelow("DecorationSettingPage")->FindBelow("m_goCost")->Active();
    EXPECT_EQ(hasPrice, chosen == 0) << "what he has chosen stays chosen";
  }

  window->SwitchPage(RoleStyleSettingPageType::Title, 0);
  const std::string poor = shown("TitleSettingPage");
  OwnMoney(kRareMoney, 5);
  EXPECT_NE(shown("TitleSettingPage"), poor);
}

// The button that unlocks a thing stands where others are put on.
TEST_F(RoleStyle, WhoTriesOnWhatHeOwnsDoesntUnlockTheNextThingByThat) {
  const auto owned = ProtoUtil::New<net::CSGetHeadInfoRes>();
  owned->HeadFrameCnt = 1;
  owned->HeadFrameList[0]->HeadFrameID = 2;
  owned->HeadFrameList[0]->IsActive = 1;
  const auto window = Open(owned);
  window->SwitchPage(RoleStyleSettingPageType::Decoration, static_cast<uint32_t>(HeadUIType::head_BorderPage));
  Give(10);
  const auto choose = [](size_t frame) {
    GameEvent::Get<IRoleStyleSettingUI>().SelectHeadItem(HeadDataMgr::Instance().ListHeadFrame()[frame]);
  };
  const Node& page = *window->m_go->FindBelow("DecorationSettingPage");
  const auto unlocksAfter = [&](float seconds) {
    choose(0);
    Run(seconds);
    Server.Sent.clear();
    const Vec2 at = MiddleOnScreen(*page.FindBelow("m_btnUnLock"));
    InputState tap;
    tap.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(tap);
    return Server.Last<net::CSUnlockHeadFrameReq>() != nullptr;
  };
  EXPECT_TRUE(unlocksAfter(0.5f));
  choose(1);
  EXPECT_TRUE(unlocksAfter(0.5f)) << "he unlocks one after another";
  choose(1);
  Pointer::Tap(*page.FindBelow("m_btnChange"));
  EXPECT_FALSE(unlocksAfter(0.5f));
  EXPECT_TRUE(unlocksAfter(0.7f)) << "he has seen it now";
}
}  // namespace
