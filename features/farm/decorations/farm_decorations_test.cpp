#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/scroll_view.h"
#include "features/farm/decorations/decoration_windows.h"
#include "features/farm/decorations/editor.h"
#include "game/event/ICommUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "proto/farm_notify.h"
#include "proto/farm_own.h"
#include "proto/farm_state.h"
#include "proto/result.h"
#include "proto/shop.h"
#include "ui/window/test_ui.h"

void InGame_farm_decorations();

namespace {
constexpr int32_t kHut = 21, kCastle = 23, kNight = 12, kRabbit = 71, kHen = 73;  // the player has no castle
constexpr int32_t kHouses = 2, kAnimals = 3;                                      // tabs

struct FarmDecorationsTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::HomeDecorationParentTypeConfig>("ParentType\tParentTypeName\n1\ta\n2\tb\n3\tc\n");
    tables.Add<ResDef::HomeDecorationTypeConfig>(
        "Type\tParentType\tIsOnlyOne\tMustHaveOne\n102\t1\t1\t1\n1\t1\t1\t1\n2\t2\t1\t1\n7\t3\t0\t0\n8\t0\t1\t1"
        "\n");
    tables.Add<ResDef::HomeDecorationConfig>(
        "ID\tType\tIsInTheme\tIsShowGet\tCurrencyType\tGoodsID\n11\t1\t1\t1\n12\t1\t1\t1\n21\t2\t1\t1\n"
        "22\t2\t1\t1\t20\t1022\n23\t2\t1\t1\t20\t1023\n71\t7\t0\t1\n73\t7\t0\t1\n81\t8\t0\t0\n");
    tables.Add<ResDef::HomeThemeConfig>("ThemeID\tThemeName\n2\tnight\n");
    tables.Add<ResDef::HomeThemeDecorationConfig>("ThemeID\tDecorationID\n2\t12\n2\t23\n");
    tables.Add<ResDef::HomeConstantConfig>("Type\tParam\n19\t102\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/farm/decorations", "features/role/skins"}) Layouts::AddFolder(folder);
    InGame_farm_decorations();
    for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
    SetCurPlayer(MakeRef<PlayerData>());
    HomeNetMgr::Instance().Init();
    Farm.Init();
    GameEvent::AddListener<&FarmDecorationsTest::OnQuestion>(ICommUI_Event::ShowTipTitleConfirmUI, this);
    Own({11, kNight, kHut, kRabbit, kHen, 81});
    Put({{1, 11}, {2, kHut}, {7, kRabbit}, {8, 81}});
  }
  void OnQuestion(Ref<ButtonTipTitleConfirmUIParam> question) { Question = question; }

  void Own(const std::vector<int32_t>& ids) {
    auto own = MakeRef<net::CSPlayerFarmDataNotify>();
    for (int32_t id : ids) own->DecorationList[own->DecorationNum++] = id;
    Server.Receive(own);
  }
  void Put(const std::vector<std::pair<int32_t, int32_t>>& things) {
    auto farm = MakeRef<net::CSFarmDataNotify>();
    farm->HaveDecorationData = 1;
    for (auto [type, id] : things) {
      net::CSFarmDecorationEntry& entry = *farm->DecorationData->TypeUseList[farm->DecorationData->TypeNum++];
      entry.DecorationType = static_cast<uint8_t>(type);
      entry.DecorationID = id;
    }
    Server.Receive(farm);
  }
  static Handle<HomeDecorationUI> Editor() { return Mgr().GetWindow<HomeDecorationUI>(); }
  void Open(int32_t tab) {
    GameEvent::Get<IHomeUI>().ShowHomeDecorationUI(static_cast<uint8_t>(tab), 0);
    Run(0.1f);
  }
  void Choose(int32_t id) {
    Run(0.1f);
    Pointer::Tap(*Editor()->GetCardItem(id));
  }
  // The decorations that the server was asked to put up; empty without a request.
  std::string Saved() const {
    const auto request = Server.Last<net::CSFarmSelectDecorationReq>();
    std::string ids;
    for (int32_t i = 0; request && i < request->DecorationNum; ++i)
      ids += std::to_string(request->DecorationList[i]) + " ";
    return ids;
  }

  ScriptedConnection Server;
  HomeDataMgr& Farm = HomeData();
  Ref<ButtonTipTitleConfirmUIParam> Question;
};

TEST_F(FarmDecorationsTest, OfAnimalsThereMayBeSeveral) {
  Open(kAnimals);
  Choose(kHen);
  Choose(kRabbit);
  Choose(kHen);
  Choose(kHen);
  Editor()->OnClickSavePlanBtn();
  EXPECT_EQ(Saved(), "11 21 73 81 ");
}

// A guide may ask for a look that the player has already.
TEST_F(FarmDecorationsTest, WhatIsThereCanBeChosenAgain) {
  struct Guide {
    void Hear(int32_t id) { heard = id; }
    int32_t heard = 0;
  } guide;
  const EventLink link = GameEvent::AddListener<&Guide::Hear>(IHomeUI_Event::SelectDecorationItem, &guide);
  Open(kHouses);
  Choose(kHut);
  GameEvent::RemoveListener(link);
  EXPECT_EQ(guide.heard, kHut);
  EXPECT_EQ(Farm.CacheSelectedDecorationDic().Get(2), List<int32_t>{kHut});
}

// A guide lets him touch nothing but its card.
TEST_F(FarmDecorationsTest, ACardThatWasPushedAwayComesBackForItsGuide) {
  Open(kHouses);
  ScrollView& cards = *Editor()->m_scrollCards;
  cards.GetNode()->GetRect()->SizeDelta.x -= 450;  // as with many more houses
  Run(0.1f);
  cards.SetNormalizedPosition({1, 0});
  Choose(kHut);
  EXPECT_EQ(cards.NormalizedPosition().x, 0);
}

TEST_F(FarmDecorationsTest, LockedOnesLeaveWhatIsThere) {
  Open(kHouses);
  Choose(kCastle);
  Editor()->OnClickSavePlanBtn();
  ASSERT_TRUE(Question);
  EXPECT_EQ(Saved(), "") << "he is asked first";
  Question->m_arrBtnAction[1]();
  EXPECT_EQ(Saved(), "11 21 71 81 ");
  Server.Reply(MakeRef<net::CSFarmSelectDecorationRes>());
  EXPECT_FALSE(Farm.IsChangeDecorations()) << "the farm shows no castle any more";
}

TEST_F(FarmDecorationsTest, AThemeChangesWhatBelongsToIt) {
  Open(0);
  Run(0.1f);
  Pointer::Tap(*Editor()->m_scrollCards->GetNode()->FindBelow("HomeDecorationCardItem"));
  const auto& chosen = Farm.CacheSelectedDecorationDic();
  EXPECT_EQ(chosen.Get(1), List<int32_t>{kNight});
  EXPECT_EQ(chosen.Get(2), List<int32_t>{kCastle}) << "he may look at what he hasn't got";
  EXPECT_EQ(chosen.Get(7), List<int32_t>{kRabbit});
  Editor()->OnClickBlockerBtn();
  EXPECT_EQ(Saved(), "71 81 12 21 ");
}

TEST_F(FarmDecorationsTest, AThemeThatWasTakenBackCanBeChosenAgain) {
  Open(0);
  const auto choose = [&] {
    Run(0.1f);
    Pointer::Tap(*Editor()->m_scrollCards->GetNode()->FindBelow("HomeDecorationCardItem"));
  };
  choose();
  Editor()->OnClickResetBtn();
  ASSERT_TRUE(Question);
  Question->m_arrBtnAction[1]();
  EXPECT_FALSE(Farm.IsChangeDecorations());
  choose();
  EXPECT_TRUE(Farm.IsChangeDecorations());
}

TEST_F(FarmDecorationsTest, HeBuysWhatHeWasAskedAbout) {
  Open(kHouses);
  Run(0.1f);
  Pointer::Tap(*Editor()->GetCardItem(kCastle)->FindBelow("m_btnBuy"));
  ASSERT_TRUE(Question);
  Own({kCastle});  // another decoration takes the place of its card
  Run(0.1f);
  Question->m_arrBtnAction[1]();
  ASSERT_TRUE(Server.Last<net::CSBuyShopItemReq>());
  EXPECT_EQ(Server.Last<net::CSBuyShopItemReq>()->ShopID, 1023);
}

TEST_F(FarmDecorationsTest, WhatIsNotSavedIsForgotten) {
  Open(kAnimals);
  Choose(kHen);
  Editor()->OnClickCloseBtn();
  ASSERT_TRUE(Question) << "whether to save";
  Mgr().CloseWindow<HomeDecorationUI>();
  EXPECT_FALSE(Farm.IsChangeDecorations());
  EXPECT_EQ(Saved(), "");
  Question = nullptr;
  Open(kAnimals);
  Editor()->OnClickCloseBtn();
  EXPECT_FALSE(Question);
  EXPECT_FALSE(Editor());
}

TEST_F(FarmDecorationsTest, TheEditorClosesOnceTheServerHasAgreed) {
  Open(kAnimals);
  Choose(kHen);
  const auto reply = MakeRef<net::CSFarmSelectDecorationRes>();
  for (int32_t result : {1, 0}) {
    Server.Sent.clear();
    Editor()->OnClickSavePlanBtn();
    EXPECT_EQ(Saved(), "11 21 71 73 81 ");
    EXPECT_TRUE(Editor());
    reply->Result->Ret = result;
    Server.Reply(reply);
  }
  EXPECT_FALSE(Editor());
}

TEST_F(FarmDecorationsTest, EachNewOneIsCelebrated) {
  Own({kCastle, 81});
  ASSERT_TRUE(Mgr().GetWindow<HomeDecorationActiveUI>());
  EXPECT_TRUE(Farm.CheckHasNewUnlockDecoration());
  Open(kHouses);
  Choose(kCastle);
  EXPECT_FALSE(Farm.CheckHasNewUnlockDecoration()) << "he has seen it";
}
}  // namespace
