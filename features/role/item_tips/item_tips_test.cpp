#include "features/role/item_tips/item_tips.h"
#include "config/rows/attribute.h"
#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "config/rows/skill_caster.h"
#include "config/rows/title.h"
#include "config/tables/test_tables.h"
#include "engine/ui/input.h"
#include "engine/ui/pointer.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/heads/head_data_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "proto/fashion.h"
#include "proto/item.h"
#include "proto/item_use.h"
#include "proto/plant_box.h"
#include "proto/spell.h"
#include "ui/button/count_picker.h"
#include "ui/item/booty_helper.h"
#include "ui/window/test_ui.h"

void InGame_item_tips();

namespace {
using enum BootyItemType;

struct ItemTips : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/role/item_tips");
    static TestTables s_tables;  // for the whole run, as the rows
    static const bool done = [] {
      InGame_item_tips();
      s_tables.Add<ResDef::GoodsConfig>(
          "ItemID\tNameTextId\tItemType\tFunc.FuncValue\tFunc.ArrFuncParam\tJumpWayID\tUseComposeNeedCnt\t"
          "DecomposeMoneyType\tDecomposeMoneyCnt\tCanShowBoxRand\n"
          "1\tStone\t1\t0\n2\tPotion\t2\t0\n3\tOld book\t1\t22\t\t\t\t2\t30\n4\tAdvert card\t2\t15\n"
          "5\tPieces\t2\t2\t\t\t5\n6\tBadge\t1\t21\t\t8\t\t2\t10\n7\tChest\t3\t12\t70\t\t\t\t\t1\n"
          "8\tAny\t3\t5\t80\n9\tTitle\t1\t10\t4\t8\n10\tCrops\t3\t26\t72\n11\tPages\t1\t17\t3\t8\n");
      s_tables.Add<ResDef::XianFaBaseConfig>("XianFaID\tActiveItemID\n3\t11\n");
      s_tables.Add<ResDef::XianFaLevelUpConfig>("XianFaID\tLevel\n3\t1\n3\t2\n");
      s_tables.Add<ResDef::FashionConfig>(
          "FashionID\tName\tFashionType\tActiveItemID\tModelID\n"
          "31\tGarden\t3\t0\n32\tNight\t3\t1\n41\tTulip\t4\t1\t5\n");
      s_tables.Add<ResDef::GetGoodsWayConfig>("WayId\tWayName\tEventType\tActivityID\n8\tFair\t1\t5\n");
      s_tables.Add<ResDef::CurrencyTypeConfig>(
          "CurrencyType\tBootyType\tItemId\tCurrencyName\n2\t2\t1002\tGold\n");
      s_tables.Add<ResDef::BootyConfig>(
          "BootyID\tItemType\tItemID\tItemCnt\n80\t1\t1\t5\n80\t1\t2\t5\n80\t1\t3\t5\n");
      s_tables.Add<ResDef::AttrDataConfig>("AttrID\tAttrShowName\n1\tAttack\n2\tLife\n");
      s_tables.Add<ResDef::TitleConfig>(
          "TitleID\tTitleName\tAttrList\tExtraAttr\tExtraAttrTarget\tActiveType\tActiveParam\n"
          "4\tStar\t1,1,30 2,1,300\t1,1,10\t3\t1\t9 1\n");
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
  }

  // Puts an item into the bag and taps it there.
  Ref<ItemInfo> Hold(uint32_t id, uint32_t count) {
    auto bag = MakeRef<net::CSBagData>();
    bag->ItemCnt = 1;
    bag->ItemData[0]->ItemGID = 70 + id;
    bag->ItemData[0]->ItemID = id;
    bag->ItemData[0]->StackCnt = count;
    bag->ItemData[0]->ItemType = static_cast<uint8_t>(net::ItemType::ITEM_GOODS);
    CurPlayer()->EquipData->UpdateBagItemData(*bag);
    const Ref<ItemInfo> item = CurPlayer()->EquipData->GetBagItemByItemID(id)[0];
    BootyHelper::CommonClickFunc(item, BOOTY_ITEM_TYPE_GOODS, 0, true, false);
    Run(0.5f);
    return item;
  }
  ScriptedConnection Server;
};

TEST_F(ItemTips, OfferWhatCanBeDone) {
  const std::pair<uint32_t, const char*> cases[] = {{1, ""}, {2, "use"}, {3, "break"}, {4, ""}, {6, "use"}};
  for (auto [id, wanted] : cases) {
    Hold(id, 3);
    Handle<ItemTipsUI> tip = Mgr().GetWindow<ItemTipsUI>();
    std::string offered = !tip->m_goBtnGroup->ActiveSelf()         ? ""
                          : tip->m_btnUse->GetNode()->ActiveSelf() ? "use"
                                                                   : "break";
    EXPECT_EQ(offered, wanted) << id;
    BootyHelper::SimpleClickFunc(id, BOOTY_ITEM_TYPE_GOODS);
    EXPECT_FALSE(tip->m_goBtnGroup->ActiveSelf()) << "a reward: " << id;
  }
}

TEST_F(ItemTips, KeepTheirButtonsAfterATapOnTheirPicture) {
  Hold(2, 3);
  const Handle<ItemTipsUI> tip = Mgr().GetWindow<ItemTipsUI>();
  Pointer::Tap(*tip->m_tfItemNode->Children().back());
  Run(0.5f);
  EXPECT_TRUE(tip->m_goBtnGroup->ActiveSelf());
}

TEST_F(ItemTips, BreakDownPagesOnlyWhenTheirSpellNeedsNoMore) {
  for (uint32_t level : {0, 1, 2}) {
    auto spells = MakeRef<net::CSNotifyXianFaData>();
    spells->XianFaCnt = level > 0;
    spells->XianFaList[0]->XianFaID = 3;
    spells->XianFaList[0]->XianFaLevel = level;
    AoShuData().UpdateAoShuData(spells);
    Hold(11, 3);
    Mgr().GetWindow<FashionItemTipsUI>()->OnClickUseBtn();
    EXPECT_EQ(Mgr().GetWindowIsShow<ItemDecomposeConfirmUI>(), level == 2) << level;
  }
}

TEST_F(ItemTips, UseAtOnceWhatGivesOneUse) {
  const Ref<ItemInfo> pieces = Hold(5, 5);
  ShowItemTip("ItemTipsUI", {.Goods = pieces, .IsFromBag = true});
  Mgr().GetWindow<ItemTipsUI>()->OnClickUseBtn();
  ASSERT_TRUE(Server.Last<net::CSItemUseReq>());
  EXPECT_EQ(Server.Last<net::CSItemUseReq>()->ItemNum, 5u);
  EXPECT_FALSE(Mgr().GetWindowIsShow<ItemTipsUI>());

  Hold(2, 2);
  Mgr().GetWindow<ItemTipsUI>()->OnClickUseBtn();
  EXPECT_TRUE(Mgr().GetWindowIsShow<UseGoodsUI>());
}

TEST_F(ItemTips, ExchangeWhatIsLeftOfAFair) {
  Hold(6, 3);
  Mgr().GetWindow<ItemTipsUI>()->OnClickUseBtn();
  ASSERT_TRUE(Mgr().GetWindowIsShow<ItemDecomposeConfirmUI>());
  Mgr().GetWindow<ItemDecomposeConfirmUI>()->OnClickConfirmBtn();
  ASSERT_TRUE(Server.Last<net::CSItemDecomposeReq>());
  EXPECT_EQ(Server.Last<net::CSItemDecomposeReq>()->StackCnt, 3);
  EXPECT_TRUE(Mgr().GetWindowIsShow<ItemDecomposeConfirmUI>());
  Server.Reply(MakeRef<net::CSItemDecomposeRes>());
  EXPECT_FALSE(Mgr().GetWindowIsShow<ItemDecomposeConfirmUI>());
}

TEST_F(ItemTips, OfferNoItemsThatAreGone) {
  const auto tellBag = [](uint32_t count) {
    auto bag = MakeRef<net::CSBagData>();
    bag->ItemCnt = 1;
    bag->ItemData[0]->ItemGID = 73;
    bag->ItemData[0]->ItemID = 3;
    bag->ItemData[0]->StackCnt = count;
    bag->ItemData[0]->ItemType = static_cast<uint8_t>(net::ItemType::ITEM_GOODS);
    CurPlayer()->EquipData->UpdateBagItemData(*bag);
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerBagDataChange();
  };
  Hold(3, 2);
  Mgr().GetWindow<ItemTipsUI>()->OnClickBreakDownBtn();
  tellBag(5);
  EXPECT_EQ(Mgr().GetWindow<ItemDecomposeConfirmUI>()->m_tfSrcItem->FindBelow("m_textNum")->Get<Text>()->GetText(),
            "5");
  tellBag(0);  // the server has broken them down, and its answer comes too late
  EXPECT_FALSE(Mgr().GetWindowIsShow<ItemDecomposeConfirmUI>());
}

TEST_F(ItemTips, ShowOnlyTheContentsOfTheirChest) {
  BootyHelper::SimpleClickFunc(7, BOOTY_ITEM_TYPE_GOODS);
  auto odds = MakeRef<net::CSQueryBootyRatioRes>();
  for (auto [id, ratio] : {std::pair{1, 0.25f}, {2, 0.123456f}, {2, 0.5f}}) {
    net::CSBootyItemRatioEntry& entry = *odds->ItemList[odds->ItemCnt++];
    entry.ItemType = 1;
    entry.ItemID = id;
    entry.Ratio = ratio;
  }
  auto contents = MakeRef<net::CSGetBootyCfgRes>();
  for (const int32_t id : {2, 1, 2}) {
    net::CSBootyConfigEntry& heap = *contents->BootyConfigList[contents->BootyCfgCnt++];
    heap.ItemType = 1;
    heap.ItemID = id;
  }
  contents->BootyConfigList[0]->BootyID = 71;
  const auto shown = [&] {
    std::string all;
    for (Node* icon : Mgr().GetWindow<UseGoodsUI>()->m_gridContent->GetNode()->Children()) {
      Node* name = icon->Find("m_textName");
      if (icon->ActiveSelf()) all += name->ActiveSelf() ? name->Get<Text>()->GetText() : "?";
    }
    return all;
  };
  GameEvent::Get<ICommUI>().GetBootyCfgInfo(contents);
  EXPECT_EQ(shown(), "");
  contents->BootyConfigList[0]->BootyID = 70;
  GameEvent::Get<ICommUI>().GetBootyCfgInfo(contents);
  EXPECT_EQ(shown(), "???");
  Server.Reply(odds);  // the last question
  EXPECT_EQ(shown(), "12.35%25%50%") << "two heaps of the same";
  ShowItemTip("UseGoodsUI", {.Info = BootyHelper::GetBaseShowData(10, 1, BOOTY_ITEM_TYPE_GOODS)});
  contents->BootyConfigList[0]->BootyID = 72;
  GameEvent::Get<ICommUI>().GetBootyCfgInfo(contents);
  EXPECT_EQ(shown(), "???") << "a harvest";
}

TEST_F(ItemTips, HandOutEachPickOnce) {
  Hold(8, 3);
  Mgr().GetWindow<UseGoodsUI>()->OnClickUseBtn();
  Handle<BoxCustomUseUI> window = Mgr().GetWindow<BoxCustomUseUI>();
  ASSERT_TRUE(window);
  EXPECT_FALSE(Mgr().GetWindowIsShow<UseGoodsUI>());
  const auto& rows = window->m_tfContent->Children();  // the first child is the template
  ASSERT_EQ(rows.size(), 4u);
  const auto picker = [&](size_t row) -> CountPicker& {
    return *rows[row]->Find("m_goCount")->Get<CountPicker>();
  };
  const auto type = [&](size_t row, const char* digits) {
    Input& value = *picker(row).GetNode()->Find("Value")->Get<Input>();
    value.BeginEdit();
    value.SetText(digits);
    value.EndEdit();
  };
  type(1, "5");
  EXPECT_EQ(picker(1).Count(), 3);
  picker(2).Set(1);
  EXPECT_EQ(picker(2).Count(), 0);
  picker(1).Set(2);
  type(1, "2");
  EXPECT_EQ(picker(1).Count(), 2) << "he has only touched the field";
  type(1, "3");  // only what is left counts
  EXPECT_EQ(picker(1).Count(), 1);
  picker(3).Set(9);
  EXPECT_EQ(picker(3).Count(), 2);

  // The tap on the button ends his typing, too.
  Input& value = *picker(2).GetNode()->Find("Value")->Get<Input>();
  value.BeginEdit();
  value.SetText("2");
  Run(2);
  InputState tap;
  const Vec2 button = MiddleOnScreen(*window->m_btnConfirm->GetNode());
  tap.Touches = {{1, Touch::Phase::Began, button}, {1, Touch::Phase::Ended, button}};
  Input::Read(tap);
  Pointer::Read(tap);
  ASSERT_FALSE(Server.Last<net::CSItemUseReq>()) << "he has to see first that he gets less";
  window->OnClickConfirmBtn();
  const Ref<net::CSItemUseReq> sent = Server.Last<net::CSItemUseReq>();
  ASSERT_TRUE(sent);
  EXPECT_EQ(sent->ItemNum, 3u);
  EXPECT_EQ(std::vector<int32_t>(&sent->Param[0], &sent->Param[0] + sent->ParamCnt), (std::vector{1, 1, 3, 2}));
  EXPECT_FALSE(Mgr().GetWindowIsShow<BoxCustomUseUI>());
}

TEST_F(ItemTips, NameTheSkinAmongThoseOfOneMaterial) {
  CurPlayer()->FashionData->UpdateFashionData(MakeRef<net::CSFashionData>(), false);
  ShowSkinTip(41);
  EXPECT_EQ(Mgr().GetWindow<FashionItemTipsUI>()->m_textFashionName->GetText(), "Tulip");
  for (auto [skin, name] : {std::pair{32u, "Night"}, {31u, "Garden"}}) {
    ShowSkinTip(skin);
    EXPECT_EQ(Mgr().GetWindow<BgFashionItemTipsUI>()->m_textFashionName->GetText(), name);
  }
}

TEST_F(ItemTips, BreakDownAStyleThatNothingLeadsTo) {
  HeadDataMgr::Instance().OnLoginData();
  Hold(9, 1);
  ASSERT_TRUE(HeadDataMgr::Instance().CanActiveItem(HeadUIType::Title_IconPage, 4));
  Mgr().GetWindow<StyleTipsUI>()->OnClickGoUseBtn();
  EXPECT_TRUE(Mgr().GetWindowIsShow<ItemDecomposeConfirmUI>());
}

TEST_F(ItemTips, ListWhatATitleGives) {
  BootyHelper::SimpleClickFunc(9, BOOTY_ITEM_TYPE_GOODS);
  std::string all;
  for (Node* row : Mgr().GetWindow<StyleTipsUI>()->m_tfAttr->Children()) {
    if (row->ActiveSelf()) all += row->Find("m_textName")->Get<Text>()->GetText() + "; ";
  }
  EXPECT_EQ(all, "Attack; Life; id:20290036Attack; ");
}
}  // namespace
