#include "base/format.h"
#include "config/rows/divine_beast.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/camera.h"
#include "features/role/beasts/beast_growth.h"
#include "game/event/IShengWuUI.h"
#include "game/event/game_event.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/beasts/sheng_wu_net_mgr.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "proto/attribute.h"
#include "proto/item.h"
#include "proto/sheng_wu.h"
#include "ui/window/test_ui.h"

void InGame_beasts();

namespace {
constexpr int32_t kFox = 1;

struct BeastWindows : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\n900\n901\n902\n");
    tables.Add<ResDef::ShengWuBaseConfig>(
        "ItemID\tItemName\tQuality\tRefineSchemeID\tInitLevel\tGetWay\n1\tFox\t3\t1\t1\t4\n2\tLion\t5\t1\t1\t4\n");
    tables.Add<ResDef::ShengWuUpLevelLimitConfig>("Quality\tStar\tLevelLimit\n3\t0\t2\n3\t1\t3\n");
    tables.Add<ResDef::ShengWuUpLevelConfig>(
        "ShengQuality\tShengWuLevel\tIsTuPo\tCostItemArr\n3\t1\t1\t900,3\n3\t2\t0\t900,3\n3\t3\t0\t\n");
    tables.Add<ResDef::ShengWuUpStarConfig>(
        "ShengWuID\tShengWuStar\tCostChipNum\tCostItemArr\n1\t0\t10\t900,1\n1\t1\t0\t\n");
    tables.Add<ResDef::ShengWuRefineConfig>(
        "RefineSchemeID\tRefineLevel\tNeedItemID\tNeedItemCnt\tNeedShengWuStarLv\tRefineItemList\tRefineAttr\n1\t0"
        "\t902"
        "\t1\t0\t900,1,1 901,1,2\t1,1,0,10\n1\t1\t0\t0\t1\t900,1,1 901,1,2\t1,1,5,20\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/role/beasts");
    static const bool done = [] {
      InGame_beasts();
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    ShengWuDataMgr::Instance().OnRoleLogout();
    ShengWuNetMgr::Instance().Init();
  }
  void Tell(int32_t level, int32_t star, float refined = 0, bool isActivated = true) {
    auto notify = ProtoUtil::New<net::CSNotifyShengWuData>();
    notify->ShengWuCnt = 1;
    net::CSShengWuEntry& beast = *notify->ShengWuList[0];
    beast.ShengWuID = kFox;
    beast.Level = level;
    beast.StarLv = star;
    beast.IsActive = isActivated;
    beast.SmeltAttrData->AttrItemNum = 1;
    beast.SmeltAttrData->AttrItem[0]->AttrID = 1;
    beast.SmeltAttrData->AttrItem[0]->Value = refined;
    Server.Receive(notify);
  }
  static void Give(const std::vector<std::pair<uint32_t, uint32_t>>& items) {
    auto bag = ProtoUtil::New<net::CSBagData>();
    for (auto [item, count] : items) {
      net::CSItemData& given = *bag->ItemData[static_cast<size_t>(bag->ItemCnt++)];
      given.ItemGID = given.ItemID = item;
      given.StackCnt = count;
      given.ItemType = 1;
    }
    CurPlayer()->EquipData->UpdateBagItemData(*bag);
  }
  static Node& Part(std::string_view page, std::string_view name) {
    return *Mgr().GetUIWindowByType("ShengWuUpUI")->m_go->FindBelow(page)->FindBelow(name);
  }
  static void Grow(int32_t page) {
    GameEvent::Get<IShengWuUI>().ShowShengWuUpUI(kFox);
    Run(0.3f);
    Node* tabs = Mgr().GetUIWindowByType("ShengWuUpUI")->m_go->FindBelow("m_tfTabNode");
    Pointer::Tap(*tabs->Children()[static_cast<size_t>(page)]);  // the first child is the template
    Run(0.3f);
  }
  ScriptedConnection Server;
};

TEST_F(BeastWindows, AtTheEndOfItsLevelsABeastNeedsAStar) {
  Tell(1, 0);
  Give({{900, 3}});
  Grow(ShengWuUpUI::Level);
  Pointer::Tap(Part("BeastLevelPage", "m_btnOp"));
  ASSERT_TRUE(Server.Last<net::CSShengwuUpLevelReq>());
  Tell(2, 0);
  Run(0.1f);
  EXPECT_FALSE(Part("BeastLevelPage", "m_btnOp").Active());
  Pointer::Tap(Part("BeastLevelPage", "m_btnGoUpStar"));
  Run(0.7f);
  const Node& starUp = Part("BeastStarPage", "m_btnOp");
  EXPECT_TRUE(starUp.Active());
  EXPECT_TRUE(Pointer::IsTooNew(starUp, MiddleOnScreen(starUp))) << "he may still be tapping for levels";
  Run(0.7f);
  EXPECT_FALSE(Pointer::IsTooNew(starUp, MiddleOnScreen(starUp)));
  Tell(3, 1);
  Run(0.1f);
  EXPECT_TRUE(Part("BeastStarPage", "m_textMaxTxt").Active()) << "there is no other star";
  Grow(ShengWuUpUI::Level);
  EXPECT_EQ(Part("BeastLevelPage", "m_textOldLevel").Get<Text>()->GetText(), "id:21001232");
  EXPECT_EQ(Part("BeastLevelPage", "m_textMaxTxt").Get<Text>()->GetText(), "id:20720003");
}

TEST_F(BeastWindows, TheFirstStepOfABeastActivatesItAndCostsNothing) {
  Give({{900, 3}, {902, 1}});
  for (const auto& [page, name] : {std::pair{ShengWuUpUI::Level, "BeastLevelPage"},
                                   {ShengWuUpUI::Refine, "BeastRefinePage"},
                                   {ShengWuUpUI::Star, "BeastStarPage"}}) {
    Server.Sent.clear();
    Tell(1, 0, 10, false);
    Grow(page);
    Pointer::Tap(Part(name, "m_btnOp"));
    EXPECT_TRUE(Server.Last<net::CSShengwuActiveReq>()) << name;
    EXPECT_EQ(Server.Sent.size(), 1u) << name;
    Server.Reply(MakeRef<net::CSShengwuActiveRes>());
  }
  Tell(1, 0);
  Grow(ShengWuUpUI::Level);
  Pointer::Tap(Part("BeastLevelPage", "m_btnOp"));
  EXPECT_TRUE(Server.Last<net::CSShengwuUpLevelReq>());
}

TEST_F(BeastWindows, TheChipsOfAStarStayInSight) {
  Tell(1, 0);
  Grow(ShengWuUpUI::Star);
  EXPECT_TRUE(Part("BeastStarPage", "m_itemChips").Active());
  Give({{900, 3}});  // anything new shows the page anew
  Run(0.1f);
  Tell(1, 0);
  Run(0.1f);
  EXPECT_TRUE(Part("BeastStarPage", "m_itemChips").Active());
}

TEST_F(BeastWindows, RefiningTakesTheMaterialThatThereIs) {
  Tell(1, 0, 4);
  Give({{901, 4}});
  Grow(ShengWuUpUI::Refine);
  Pointer::Tap(Part("BeastRefinePage", "m_btnRefineFive"));
  EXPECT_FALSE(Server.Last<net::CSShengWuSmeltReq>()) << "four aren't enough for five times";
  Pointer::Tap(Part("BeastRefinePage", "m_btnRefineOne"));
  auto asked = Server.Last<net::CSShengWuSmeltReq>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(Format("{0} {1}", asked->ItemID, asked->IsFive), "901 0");

  Tell(1, 0, 10);
  Run(0.1f);
  EXPECT_TRUE(Part("BeastRefinePage", "m_btnGoUpStar").Active()) << "the next refine level wants a star";
  Tell(1, 1, 10);
  Run(0.1f);
  const Node& breakthrough = Part("BeastRefinePage", "m_btnOp");
  EXPECT_TRUE(breakthrough.Active());
  EXPECT_FALSE(Part("BeastRefinePage", "m_btnRefineOne").Active());
  const auto takesNoTapAfter = [&](float seconds) {
    Run(seconds);
    return Pointer::IsTooNew(breakthrough, MiddleOnScreen(breakthrough));
  };
  EXPECT_TRUE(takesNoTapAfter(0.7f)) << "he may still be tapping to refine";
  EXPECT_FALSE(takesNoTapAfter(0.7f));
}

TEST_F(BeastWindows, WhatIsOwnedNeedsNoWaysToGetIt) {
  auto ways = [](int32_t beast) {
    GameEvent::Get<IShengWuUI>().ShowShengWuTuJianDescUI(beast);
    return Mgr().GetUIWindowByType("ShengWuTuJianDescUI")->m_go->FindBelow("m_tfWays")->Children().size();
  };
  Tell(1, 0);
  const size_t ofOwned = ways(kFox);
  EXPECT_GT(ways(2), ofOwned);
}
}  // namespace
