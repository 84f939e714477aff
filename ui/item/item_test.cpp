#include "config/rows/effect.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "config/tables/test_tables.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item_use.h"
#include "ui/item/booty_helper.h"
#include "ui/item/cost_item.h"
#include "ui/item/reward_item.h"
#include "ui/item/sample_window.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/test_ui.h"

namespace {
using enum BootyItemType;

struct Items : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    static const bool done = [] {
      ItemSampleUI::BeTheTip();
      s_tables.Add<ResDef::GoodsConfig>(
          "ItemID\tNameTextId\tQuality\tIconName_Man\tFunc.FuncValue\tFunc.ArrFuncParam.0\n"
          "11\tSeed\t3\tsprout\t0\t0\n12\tEgg\t5\tegg\t0\t0\n1002\tCoins\t2\tgold\t0\t0\n"
          "13\tMelon seed\t3\tsprout\t24\t1\n");
      s_tables.Add<ResDef::EquipConfig>("ItemID\tNameTextId\tIcon\tIconFemale\n51\tHat\thelmet\tcrown\n");
      s_tables.Add<ResDef::CurrencyTypeConfig>(
          "CurrencyType\tBootyType\tItemId\tCurrencyName\tIcon\tQuality\n2\t2\t1002\tGold\tgold\t3\n");
      s_tables.Add<ResDef::EquipBootyConfig>("BootyID\tEquipID\tEquipQuality\n7\t51\t6\n");
      s_tables.Add<ResDef::CommonEffectConfig>(
          "ID\tEffectPath\tScale\n35\tEffect/UI/RedPoint\t1\n36\tEffect/UI/RedPoint\t1\n");
      return true;
    }();
    ASSERT_TRUE(done);
  }

  static net::CSBootyAwardItem Award(BootyItemType type, int32_t id, int32_t param = 0, int32_t runParam = 0) {
    net::CSBootyAwardItem item;
    item.AwardItemType = ToInt(type);
    item.AwardItemID = id;
    item.AwardItemCnt = 300;
    item.AwardItemParam[0] = param;
    item.AwardItemRunParam[0] = runParam;
    return item;
  }
};

TEST_F(Items, RewardsOfTheServerTellWhatTheyAre) {
  struct Case {
    net::CSBootyAwardItem Given;
    const char* Name;
    int32_t Id;
    int32_t Quality;
    BootyItemType Type;
  };
  for (const Case& c : {Case{Award(BOOTY_ITEM_TYPE_RESERVED, 11), "Seed", 11, 3, BOOTY_ITEM_TYPE_GOODS},
                        {Award(BOOTY_ITEM_TYPE_GOODS, 11, 0, 5), "Seed", 11, 5, BOOTY_ITEM_TYPE_GOODS},
                        {Award(BOOTY_ITEM_TYPE_GOLD, 0), "Gold", 1002, 3, BOOTY_ITEM_TYPE_GOLD},
                        {Award(BOOTY_ITEM_TYPE_EQUIP, 51, 6), "Hat", 51, 6, BOOTY_ITEM_TYPE_EQUIP},
                        {Award(BOOTY_ITEM_TYPE_GOODS, 99), "", 99, 0, BOOTY_ITEM_TYPE_GOODS}}) {
    Ref<BootyBaseShowData> shown = BootyHelper::GetBaseShowData(c.Given);
    EXPECT_EQ(shown->ItemName, c.Name);
    EXPECT_EQ(shown->ItemId, c.Id) << c.Name;
    EXPECT_EQ(shown->Quality, c.Quality) << c.Name;
    EXPECT_EQ(shown->type, c.Type) << c.Name;
    EXPECT_EQ(shown->Num, 300) << c.Name;
    EXPECT_EQ(shown->QualityIconName, UICommonCfg::GetItemQualityImgName(c.Quality)) << c.Name;
  }
}

TEST_F(Items, RowsOfRewardsNameCurrenciesAndFixedEquipment) {
  ResDef::BootyConfig row;
  row.ItemType = ToInt(BOOTY_ITEM_TYPE_GOLD);
  row.ItemCnt = 20;
  EXPECT_EQ(BootyHelper::GetBaseShowData(row)->Icon, "gold");
  row.ItemType = ToInt(BOOTY_ITEM_TYPE_FIX_ATTR_EQUIP);
  row.ItemID = 7;
  row.BootyQuality = 4;
  Ref<BootyBaseShowData> fixed = BootyHelper::GetBaseShowData(row);
  EXPECT_EQ(fixed->ItemId, 51);
  EXPECT_EQ(fixed->Quality, 4);
  EXPECT_EQ(fixed->Icon, "helmet");
}

TEST_F(Items, WomenSeeTheirOwnEquipment) {
  auto player = MakeRef<PlayerData>();
  player->BodyType = RoleBodyType::ROLE_BODY_FEMALE;
  SetCurPlayer(player);
  EXPECT_EQ(BootyHelper::GetBaseShowData(Award(BOOTY_ITEM_TYPE_EQUIP, 51))->Icon, "crown");
  SetCurPlayer(nullptr);
  EXPECT_EQ(BootyHelper::GetBaseShowData(Award(BOOTY_ITEM_TYPE_EQUIP, 51))->Icon, "helmet");
}

TEST_F(Items, PricesFollowWhatThePlayerHas) {
  constexpr auto kGold = ResDef::CurrencyType::CURRENCY_GOLD;
  SetCurPlayer(MakeRef<PlayerData>());
  const auto window = Mgr().ShowWindow<ItemSampleUI>();
  const Handle<CostItem> price = window->CreateWidgetByType<CostItem>(window->m_tfItemNode);
  const auto shows = [&](std::string_view owned) {
    return price->m_textNum->GetText().find(owned) != std::string::npos;
  };
  price->Show({.Currency = kGold, .Needed = 300});
  EXPECT_FALSE(shows("500"));
  CurPlayer()->UpdatePlayerCurrencyData(static_cast<uint32_t>(kGold), 500);
  GameEvent::Get<IActorLogicEvent>().OnPlayerOtherCurrencyChange(kGold, 500);
  EXPECT_TRUE(shows("500"));
  price->RefreshNeedNumData(kGold, 300);
  GameEvent::Get<IActorLogicEvent>().OnPlayerOtherCurrencyChange(kGold, 500);
  EXPECT_FALSE(shows("500")) << "the amount alone";
  SetCurPlayer(nullptr);
}

TEST_F(Items, PricesAreWrittenAsTheyAreTold) {
  const auto window = Mgr().ShowWindow<ItemSampleUI>();
  Text& text = *window->CreateWidgetByType<CostItem>(window->m_tfItemNode)->m_textNum;
  const std::string red = ColorCode(House::Missing.On(text)), green = ColorCode(House::Enough.On(text));
  struct Case {
    Price Told;
    std::string Shown;
  };
  for (const Case& c :
       {Case{{.Item = 11, .Needed = 30, .Counted = 46}, "<color=#" + green + ">46</color>/30"},
        {{.Item = 11, .Needed = 30, .Counted = 30}, "<color=#" + green + ">30</color>/30"},
        {{.Item = 11, .Needed = 30, .Counted = 7}, "<color=#" + red + ">7</color>/30"},
        {{.Item = 11, .Needed = 30, .Alone = true, .Counted = 7}, "<color=#" + red + ">30</color>"},
        {{.Item = 11, .Needed = 30000, .Alone = true, .InFull = true, .Counted = 40000}, "30000"},
        {{.Item = 11, .Needed = 30, .Words = "free"}, "free"}}) {
    EXPECT_EQ(c.Told.Write(text), c.Shown);
  }
}

struct Rewards : Items {
  void SetUp() override {
    Items::SetUp();
    Window = Mgr().ShowWindow<ItemSampleUI>();
    Item = Window->CreateWidgetByType<RewardItem>(Window->m_tfItemNode);
  }
  Handle<ItemSampleUI> Window;
  Handle<RewardItem> Item;
};

TEST_F(Rewards, HideTheCountWithEachFill) {
  const Text& count = *Item->FindChildComponent<Text>("m_tfIconNode/m_itemCom/m_textNum");
  Item->InitItem(11, 5, BOOTY_ITEM_TYPE_GOODS);
  EXPECT_FALSE(count.GetNode()->ActiveSelf());
  EXPECT_EQ(count.GetText(), "5");
  Item->SetNumStr("x5");
  EXPECT_TRUE(count.GetNode()->ActiveSelf());
  Item->InitItem(12, 6, BOOTY_ITEM_TYPE_GOODS);
  EXPECT_FALSE(count.GetNode()->ActiveSelf());
  EXPECT_EQ(Item->GetItemID(), 12);
}

TEST_F(Rewards, CountUpWithoutSayingThatThereIsNone) {
  const Text& count = *Item->FindChildComponent<Text>("m_tfIconNode/m_itemCom/m_textNum");
  for (auto [number, first] : {std::pair{0, "0"}, {1, "1"}, {20, "1"}}) {
    Item->CountNum(number);
    EXPECT_EQ(count.GetText(), first);
    Run(1);
    EXPECT_EQ(count.GetText(), std::to_string(number));
  }
}

TEST_F(Rewards, KeepTheGlowOfTheSameQuality) {
  auto glow = [&](int32_t quality) {
    Item->ShowQualityBoxEffect(quality);
    FreeDestroyed();
    return Item->m_tfEffect->Children().empty() ? nullptr : Item->m_tfEffect->Children().back();
  };
  EXPECT_FALSE(glow(3));
  Handle<Node> orange = glow(5);
  ASSERT_TRUE(orange);
  EXPECT_EQ(glow(5), orange.Get());
  EXPECT_TRUE(glow(6));
  EXPECT_EQ(orange.Get(), nullptr);
  EXPECT_FALSE(glow(8));
}

TEST_F(Rewards, LookAsTheyAreTold) {
  const Text& count = *Item->FindChildComponent<Text>("m_tfIconNode/m_itemCom/m_textNum");
  const auto egg = BootyHelper::GetBaseShowData(12, 12345, BOOTY_ITEM_TYPE_GOODS);
  Item->Show(egg, {.MovingFrame = true, .CanClaim = true});
  EXPECT_EQ(count.GetText(), "12345");
  EXPECT_TRUE(count.GetNode()->ActiveSelf() && Item->m_tfEffGetBuff->ActiveSelf());
  ASSERT_FALSE(Item->m_tfEffect->Children().empty());
  const Node* frame = Item->m_tfEffect->Children().back();
  EXPECT_TRUE(frame->Active());
  Item->Show(egg, {.MovingFrame = true, .IsClaimed = true});
  EXPECT_TRUE(Item->m_goFinish->ActiveSelf());
  EXPECT_FALSE(frame->Active() || Item->m_tfEffGetBuff->ActiveSelf());
  Item->Show(egg);
  EXPECT_FALSE(Item->m_goFinish->ActiveSelf() || frame->Active());
  Item->Show(Ref<BootyBaseShowData>());
  EXPECT_FALSE(Item->Visible());
}

TEST_F(Rewards, OpenTheirTipWhenTapped) {
  Item->InitItem(12, 1, BOOTY_ITEM_TYPE_GOODS);
  Run(0.5f);
  Pointer::Tap(Item->m_go->Path());
  EXPECT_EQ(Window->ShownItem, "Egg");
}

TEST_F(Rewards, AreGearHoweverTheyAreTold) {
  for (BootyItemType type : {BOOTY_ITEM_TYPE_EQUIP, BOOTY_ITEM_TYPE_FIX_ATTR_EQUIP, BOOTY_ITEM_TYPE_GOODS}) {
    auto hat = BootyHelper::GetBaseShowData(51, 1, BOOTY_ITEM_TYPE_EQUIP);
    hat->type = type;
    Window->ShownGear = 0;
    BootyHelper::CommonClickFunc(hat);
    EXPECT_EQ(Window->ShownGear, 51u) << ToInt(type);
  }
}

TEST_F(Rewards, CarryOneMarkOfEachType) {
  using enum IconSys::IconType;
  auto data = BootyHelper::GetBaseShowData(11, 1, BOOTY_ITEM_TYPE_GOODS);
  Item->SetIconType(FuWen, Item->m_tfCom, data);
  Handle<IconWidget> rune = Item->GetIconComponent(FuWenIcon);
  ASSERT_TRUE(rune && Item->GetIconComponent(Unique));
  EXPECT_EQ(rune->m_itemID, 11);
  Item->SetIntParamForCmpt(FuWen, 0, 1);
  EXPECT_EQ(rune->m_intParam[0], 0);
  Item->AddIconComponent(BigReward);
  Item->AddIconComponent(BigReward);
  EXPECT_EQ(Item->m_tfCom->Children().size(), 3u);
  Item->SetIconType(FirstPass, Item->m_tfCom, data);
  FreeDestroyed();
  EXPECT_EQ(Item->m_tfCom->Children().size(), 1u);
  EXPECT_EQ(rune.Get(), nullptr);
}

TEST_F(Rewards, LoseThePictureOfASeedWithIt) {
  auto hasSeed = [&] { return Item->GetIconComponent(IconSys::IconType::FarmSeed) != nullptr; };
  for (uint32_t other : {51u, 12u, 99u}) {  // gear, goods, and what has no row
    Item->InitItem(13, 1, BOOTY_ITEM_TYPE_GOODS);
    EXPECT_TRUE(hasSeed());
    Item->InitItem(other, 1, BOOTY_ITEM_TYPE_GOODS);
    EXPECT_FALSE(hasSeed()) << other;
  }
}

TEST_F(Rewards, AreMarkedWhenTheServerSaysSo) {
  Item->InitItem(12, 1, BOOTY_ITEM_TYPE_GOODS);
  Item->SetFinalReward(ItemTables().GetGoodsConfig(12));
  auto answer = MakeRef<net::CSGetBootyCfgRes>();
  answer->BootyCfgCnt = 1;
  answer->BootyConfigList[0]->ItemID = 11;
  GameEvent::Get<ICommUI>().GetBootyCfgInfo(answer);
  EXPECT_FALSE(Item->GetIconComponent(IconSys::IconType::BigReward));
  answer->BootyConfigList[0]->ItemID = 12;
  GameEvent::Get<ICommUI>().GetBootyCfgInfo(answer);
  EXPECT_TRUE(Item->GetIconComponent(IconSys::IconType::BigReward));
}
}  // namespace
