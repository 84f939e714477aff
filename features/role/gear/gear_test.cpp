#include "config/rows/attribute.h"
#include "config/rows/equip.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/tables/test_tables.h"
#include "features/role/gear/forge_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IEquipUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "proto/equip.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "proto/role.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_gear();

namespace {
constexpr uint32_t kHat = 101, kGloves = 103, kShoes = 106, kRelic = 109;  // nobody can work on a relic

struct GearTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::AttrDataConfig>("AttrID\tAttrShowName\tIsShowPercent\n1\tAttack\t0\n2\tSpeed\t1\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n8\n9\n");
    tables.Add<ResDef::CurrencyTypeConfig>("CurrencyType\tBootyType\tItemId\n2\t2\t8\n5\t6\t9\n");
    tables.Add<ResDef::EquipConfig>(
        "ItemID\tType\tPinJie\tImpactData\n101\t1\t1\t1,1,10\n103\t3\t1\t1,1,10\n106\t6\t1\t1,1,10\n109\t1\t2\t1,"
        "1,10"
        "\n");
    tables.Add<ResDef::EquipMaxUpLevelConfig>("PinJie\tQuality\tMaxLevel\n1\t1\t9\n1\t2\t9\n");
    tables.Add<ResDef::EquipUpLevelConfig>(
        "Type\tLevel\tImpactData\tMoneyType\tMoneyNum\n1\t1\t1,1,2\t2\t100\n1\t2\t1,1,4\t2\t100\n3\t1\t1,1,"
        "2\t2\t5\n"
        "3\t2\t1,1,4\t2\t5\n");
    tables.Add<ResDef::EquipPrefixParamConfig>("Quality\tPrefix\n1\t1\n2\t1\n");
    tables.Add<ResDef::EquipReforgeConfig>(
        "EquipPinJie\tQuality\tPrefix\tMoneyType\tMoneyNum\tDecomposeMoneyNum\n1\t1\t1\t5\t10\t60\n1\t2\t1\t5\t10"
        "\t60\n");
    tables.Add<ResDef::PlayerExpConfig>("Level\tDailyMaxHunQi\n1\t100\n");
    tables.Add<ResDef::FuncOpenConfig>("FuncID\n201\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/role/gear");
    static const bool done = [] {
      InGame_gear();
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
        this, [this](auto& text, TipSign) { Seen += text + "; "; });
    GameEvent::AddListener<&GearTest::OnQuestion>(ICommUI_Event::ShowTipTitleConfirmUI, this);
    SetCurPlayer(MakeRef<PlayerData>());
    auto base = MakeRef<net::CSRoleBaseData>();
    base->Level = 1;
    CurPlayer()->UpdateRoleBaseData(*base, true);
    FuncOpenMgr::Instance().Init();
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = static_cast<uint32_t>(ResDef::FuncType::FUNC_TYPE_EQUIP);
    Server.Receive(opened);
  }
  void TearDown() override {
    TestUI::TearDown();
    GameEvent::RemoveListener<&GearTest::OnQuestion>(ICommUI_Event::ShowTipTitleConfirmUI, this);
    UIManager::OpenTip = nullptr;
  }
  void OnQuestion(Ref<ButtonTipTitleConfirmUIParam> question) {
    Seen += question->m_content + "? ";
    Question = question;
  }
  std::string Take() { return std::exchange(Seen, ""); }

  struct Piece {
    uint32_t Gid, Id;
    int32_t Quality = 1;
  };
  static void Fill(net::CSItemData& item, const Piece& piece) {
    item.ItemGID = piece.Gid;
    item.ItemID = piece.Id;
    item.StackCnt = 1;
    item.ItemType = static_cast<uint8_t>(net::ItemType::ITEM_EQUIP);
    item.Detail->EquipDetail = MakeRef<net::CSEquipDetail>();
    item.Detail->EquipDetail->Level = item.Detail->EquipDetail->Prefix = 1;
    item.Detail->EquipDetail->Quality = piece.Quality;
  }
  static void Own(const std::vector<Piece>& pieces) {
    auto bag = MakeRef<net::CSBagData>();
    for (const Piece& piece : pieces) Fill(*bag->ItemData[static_cast<size_t>(bag->ItemCnt++)], piece);
    CurPlayer()->EquipData->UpdateBagItemData(*bag);
  }
  static void Lose(uint32_t gid) {
    auto bag = MakeRef<net::CSBagData>();
    bag->ItemData[static_cast<size_t>(bag->ItemCnt++)]->ItemGID = gid;
    CurPlayer()->EquipData->UpdateBagItemData(*bag);
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerBagDataChange();
  }
  static void Wear(const std::vector<Piece>& pieces) {
    auto gear = MakeRef<net::CSEquipData>();
    for (const Piece& piece : pieces) Fill(*gear->EquipList[static_cast<size_t>(gear->EquipCnt++)], piece);
    CurPlayer()->EquipData->UpdateEquipData(gear, false);
  }
  static void SetGold(uint32_t gold) {
    CurPlayer()->UpdatePlayerCurrencyData(static_cast<uint32_t>(ResDef::CurrencyType::CURRENCY_GOLD), gold);
  }

  static void Open(int32_t page, int32_t place = 1) {
    OpenFullWindow("EquipDevelopMainUI", {page, place, 1, 6});
    Run(0.3f);
  }
  static Node& Find(std::string_view name) {
    return *Mgr().GetUIWindowByType("EquipDevelopMainUI")->m_go->FindBelow(name);
  }
  static void TapPiece(size_t place) {
    Pointer::Tap(*Find("m_tfPieces").Children()[place + 1]);  // the first child is the template
  }

  std::string Seen;
  Ref<ButtonTipTitleConfirmUIParam> Question;
  ScriptedConnection Server;
};

TEST_F(GearTest, TheForgeOpensWithThatPieceOrTheLastOne) {
  Open(LevelUp);
  EXPECT_FALSE(Mgr().GetWindow<EquipDevelopMainUI>());
  EXPECT_EQ(Take(), "id:20360057; ") << "nothing is worn";

  Wear({{1, kGloves}, {2, kShoes}});
  Open(LevelUp, 1);
  auto selected = [](size_t slot) {
    return Find("m_tfSlots").Children()[slot + 1]->Find("m_imgSelect")->Active();
  };
  EXPECT_TRUE(selected(5)) << "the shoes come last";
  Open(UpQuality, 3);
  EXPECT_TRUE(selected(5)) << "once it is open only the page changes";
  EXPECT_TRUE(Find("EquipUpQualityUI").Active());
}

TEST_F(GearTest, TenLevelsNeedAnyPieceThatCanRise) {
  Wear({{1, kHat}});
  SetGold(20);
  Open(LevelUp);
  Pointer::Tap(Find("m_btnLvUpTen"));
  EXPECT_EQ(Take(), "id:20360064; ");
  Wear({{1, kHat}, {2, kGloves}});
  Pointer::Tap(Find("m_btnLvUpTen"));
  ASSERT_TRUE(Server.Last<net::CSUpEquipLevelReq>());
  EXPECT_EQ(Server.Last<net::CSUpEquipLevelReq>()->ItemGID, 1u) << "the server knows which ones can";
}

TEST_F(GearTest, BrokenDownGearCountsUpToTheLimitOfTheDay) {
  Saved<ActorSaveData>().RoleEquipDisassembleGrade = 0;
  Wear({{1, kHat}});
  Own({{11, kHat}, {12, kGloves}, {13, kShoes}, {14, kRelic}});
  Open(Disassemble);
  for (size_t place : {0, 1, 2, 3}) TapPiece(place);
  EXPECT_EQ(Find("m_tfGains").Children()[1]->FindBelow("m_textNum")->Get<Text>()->GetText(), "100");
  Pointer::Tap(Find("m_btnDisassemble"));
  EXPECT_EQ(Take(), "id:20360059? ");
  Question->m_arrBtnAction[1]();
  auto request = Server.Last<net::CSEquipDecomposeReq>();
  ASSERT_TRUE(request);
  EXPECT_EQ(request->EquipCnt, 3) << "the relic has no row";
}

TEST_F(GearTest, WhatIsGoneIsNoLongerSelected) {
  Wear({{1, kHat}});
  Own({{11, kHat}, {12, kGloves}});
  Open(Disassemble);
  TapPiece(0);
  TapPiece(1);
  Lose(11);
  Run(0.1f);
  Pointer::Tap(Find("m_btnDisassemble"));
  auto request = Server.Last<net::CSEquipDecomposeReq>();
  ASSERT_TRUE(request);
  EXPECT_EQ(request->EquipCnt, 1);
  EXPECT_EQ(request->EquipList[0], 12u);
}

// The filters choose anew after each time, and he may tap once more than he means to.
TEST_F(GearTest, APieceThatWasTakenOutStaysSoUntilHeTicksIt) {
  Saved<ActorSaveData>().RoleEquipDisassembleQua = 1;
  Wear({{1, kHat}});
  Own({{11, kHat}, {12, kGloves}});
  Open(Disassemble);
  const auto brokenDown = [&] {
    Server.Sent.clear();
    Pointer::Tap(Find("m_btnDisassemble"));
    const auto request = Server.Last<net::CSEquipDecomposeReq>();
    return request ? request->EquipCnt : 0;
  };
  TapPiece(0);
  EXPECT_EQ(brokenDown(), 1);
  Lose(12);
  GameEvent::Get<IEquipUI>().OnEquipDecomposeSuccess();
  EXPECT_EQ(brokenDown(), 0);
  Mgr().CloseWindow<EquipDevelopMainUI>();
  Open(Disassemble);
  EXPECT_EQ(brokenDown(), 0) << "nor the next time";
  Find("m_ddQuality").Get<Dropdown>()->SetValue(2);
  EXPECT_EQ(brokenDown(), 0) << "it may lie below the screen";
  TapPiece(0);
  EXPECT_EQ(brokenDown(), 1);
  TapPiece(0);
  Own({{13, kHat}});
  Lose(11);
  Run(0.1f);
  for (int32_t i = 0; i < 2; ++i) TapPiece(0);
  EXPECT_EQ(Saved<ActorSaveData>().RoleEquipDisassembleSpared, (List<uint32_t>{13})) << "the other one has gone";
  Saved<ActorSaveData>().RoleEquipDisassembleQua = 0;
}

// The button lies where he has just raised his gear, and he may tap it twice.
TEST_F(GearTest, WhatTheFiltersChooseIsSeenBeforeItIsBrokenDown) {
  Wear({{1, kHat}});
  Own({{11, kHat}});
  const auto breaksAfter = [this](float seconds) {
    Run(seconds);
    Server.Sent.clear();
    InputState input;
    const Vec2 at = MiddleOnScreen(Find("m_btnDisassemble"));
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(input);
    return static_cast<bool>(Server.Last<net::CSEquipDecomposeReq>());
  };
  Saved<ActorSaveData>().RoleEquipDisassembleQua = 1;
  Open(Disassemble);
  EXPECT_FALSE(breaksAfter(0.5f));
  EXPECT_TRUE(breaksAfter(0.5f));
  GameEvent::Get<IEquipUI>().OnEquipDecomposeSuccess();
  EXPECT_FALSE(breaksAfter(0.2f)) << "these are others";
  EXPECT_TRUE(breaksAfter(0.3f));
  Saved<ActorSaveData>().RoleEquipDisassembleQua = 0;
}

TEST_F(GearTest, StepsReadAsTheirAttributeDoes) {
  auto read = [](int32_t attr, AttrStep step) {
    AttrRowData row = StepRow(attr, step);
    return row.Name + " " + row.Value + " > " + row.Next;
  };
  EXPECT_EQ(read(1, {.Now = 12.0004f, .Next = 15, .HasNext = true}), "Attack 12 > 15");
  EXPECT_EQ(read(2, {.Now = 0.05f, .Next = 0.0725f, .HasNext = true}), "Speed 5.00% > 7.25%");
  EXPECT_EQ(read(1, {.Now = 0.5f, .IsPercent = true}), "Attack 50.00% > ");
  EXPECT_EQ(read(7, {.Now = 1}), "  > ") << "nobody knows it";
}
}  // namespace
