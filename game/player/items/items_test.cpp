// The bag and the gear as the server tells of them, and what could be done with them.
#include <gtest/gtest.h>

#include <random>

#include "base/console.h"
#include "base/format.h"
#include "base/number.h"
#include "config/rows/attribute.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/skill.h"
#include "config/tables/test_tables.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/items/new_item_save_data_mgr.h"
#include "proto/item.h"
#include "proto/item_use.h"
#include "proto/role.h"

namespace {
using net::ItemType;
using ResDef::CurrencyType;
using ResDef::EquipPosDefine;

constexpr uint32_t kLeaf = 8, kChest = 9, kStone = 20, kTopStone = 21, kOtherStone = 22;
constexpr uint32_t kHat = 101, kBetterHat = 102, kHeroHat = 103, kCoat = 201;
constexpr uint32_t kRedGem = 301, kBetterRedGem = 302, kBlueGem = 303, kMuteGem = 304;

struct ItemsTest : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::AttrDataConfig>("AttrID\tFightValWeight\n1\t1\n2\t0.1\n");
    tables.Add<ResDef::GoodsConfig>(
        "ItemID\tItemType\tFunc.FuncValue\tUseComposeNeedCnt\n8\t1\t0\t0\n9\t1\t2\t3\n20\t2\t0\t0\n21\t2\t0\t0\n"
        "22\t2\t0\t0\n");
    tables.Add<ResDef::CurrencyTypeConfig>(
        "CurrencyType\tBootyType\tItemId\tIsShowInBag\n2\t2\t8\t1\n3\t3\t8\t0\n");
    tables.Add<ResDef::StoneConfig>("ItemID\tType\tLevel\n20\t1\t1\n21\t1\t9\n22\t2\t1\n");
    tables.Add<ResDef::ItemComposeConfig>("SrcItemID\tDstItemID\tSrcItemCount\n20\t21\t3\n");
    tables.Add<ResDef::GemBaseConfig>(
        "ItemID\tQuality\tBindPart\tGemType\tDesc\tParamNum\tDescParam1\tAttr.DataType\tLinkSkill\n"
        "301\t2\t1\t7\tred {0}\t1\t5\t1\t\n302\t3\t1\t7\tred {0}\t1\t0.5\t1\t51 52\n"
        "303\t2\t1\t8\tblue\t0\t0\t0\t52\n304\t2\t1\t9\t\t0\t0\t0\t\n");
    tables.Add<ResDef::SkillBaseConfg>("SkillID\tSkillDesc\n51\tburns\n52\tglows\n");
    tables.Add<ResDef::EquipConfig>(
        "ItemID\tType\tPinJie\tWearMinLv\tImpactData.0.DataType\tImpactData.0.Value\tImpactData.1.DataType\t"
        "ImpactData.1.Value\tOpenHoleList.0.StoneType\tOpenHoleList.1.StoneType\tOpenHoleList.1.OpenLevel\n"
        "101\t1\t1\t1\t1\t10\t2\t50\t1\t2\t3\n102\t1\t1\t1\t1\t20\t0\t0\t0\t0\t0\n103\t1\t2\t40\t1\t90\t0\t0\t0\t0"
        "\t0\n"
        "201\t2\t1\t1\t1\t10\t0\t0\t0\t0\t0\n");
    tables.Add<ResDef::EquipMaxUpLevelConfig>("PinJie\tQuality\tMaxLevel\n1\t1\t3\n1\t2\t5\n");
    tables.Add<ResDef::EquipUpLevelConfig>(
        "Type\tLevel\tImpactData.0.DataType\tImpactData.0.Value\tMoneyType\tMoneyNum\tItemID\tItemNum\n"
        "1\t1\t1\t2\t2\t100\t8\t4\n1\t2\t1\t4\t2\t100\t8\t4\n1\t3\t1\t6\t2\t100\t8\t4\n1\t5\t1\t10\t2\t100\t8\t4"
        "\n");
    tables.Add<ResDef::EquipPrefixParamConfig>("Quality\tPrefix\tLevelParam\tAttachAttrParam\n2\t1\t0.5\t1\n");
    tables.Add<ResDef::EquipReforgeConfig>(
        "EquipPinJie\tQuality\tPrefix\tMoneyType\tMoneyNum\tMinPlayerLv\n1\t2\t1\t3\t10\t5\n1\t3\t1\t3\t10\t5\n");
    tables.Add<ResDef::EquipUpStarLvConfig>(
        "EquipType\tStarLv\tMinPlayerLv\tEquipUpStarCostList.0.ItemID\tEquipUpStarCostList.0.ItemCnt\t"
        "EquipUpStarCostList.1.ItemID\tEquipUpStarCostList.1.ItemCnt\tCostMoneyType\tCostMoneyCnt\n"
        "1\t1\t5\t20\t9\t8\t2\t2\t50\n");
  }

  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    SetLevel(5);
    NewItemSaveDataMgr::Instance().ClearTempList();
  }
  static void SetLevel(uint16_t level) {
    auto base = ProtoUtil::New<net::CSRoleBaseData>();
    base->Level = level;
    CurPlayer()->UpdateRoleBaseData(*base, true);
  }
  static void Money(CurrencyType type, uint32_t count) {
    CurPlayer()->UpdatePlayerCurrencyData(static_cast<uint32_t>(type), count);
  }

  struct Change {
    uint32_t Gid, Id, Count;
    ItemType Type = ItemType::ITEM_GOODS;
  };
  static void Tell(const std::vector<Change>& changes, bool isOld = false) {
    auto bag = ProtoUtil::New<net::CSBagData>();
    bag->IsOld = isOld;
    for (const Change& change : changes) {
      net::CSItemData& item = *bag->ItemData[bag->ItemCnt++];
      item.ItemGID = change.Gid;
      item.ItemID = change.Id;
      item.StackCnt = change.Count;
      item.ItemType = static_cast<uint8_t>(change.Type);
      if (change.Type == ItemType::ITEM_GEM) item.Detail->GemDetail = ProtoUtil::New<net::CSGemDetail>();
    }
    Bag().UpdateBagItemData(*bag);
  }

  struct Piece {
    uint32_t Gid, Id, Level = 1;
    int32_t Quality = 1, Prefix = 0;
    float Extra = 0;
    uint32_t Stars = 0;
    std::vector<std::pair<uint8_t, uint32_t>> Stones{};
  };
  static void Fill(net::CSItemData& item, const Piece& piece) {
    item.ItemGID = piece.Gid;
    item.ItemID = piece.Id;
    item.StackCnt = 1;
    item.ItemType = ToInt(ItemType::ITEM_EQUIP);
    item.Detail->EquipDetail = ProtoUtil::New<net::CSEquipDetail>();
    net::CSEquipDetail& detail = *item.Detail->EquipDetail;
    detail.Level = piece.Level;
    detail.Quality = piece.Quality;
    detail.Prefix = piece.Prefix;
    detail.StarLv = piece.Stars;
    detail.ExtraAttrData->ExtraAttrCount = 1;
    detail.ExtraAttrData->ExtraAttrList[0]->AttrID = 1;
    detail.ExtraAttrData->ExtraAttrList[0]->AttrValue = piece.Extra;
    for (auto [hole, stone] : piece.Stones) {
      net::CSEquipHoleStone& place = *detail.EquipHoleStone[detail.StoneCnt++];
      place.HoleID = hole;
      place.StoneID = stone;
    }
  }
  static void Own(const std::vector<Piece>& pieces) {
    auto bag = ProtoUtil::New<net::CSBagData>();
    for (const Piece& piece : pieces) Fill(*bag->ItemData[bag->ItemCnt++], piece);
    Bag().UpdateBagItemData(*bag);
  }
  static void Wear(const std::vector<Piece>& pieces) {
    auto gear = ProtoUtil::New<net::CSEquipData>();
    for (const Piece& piece : pieces) Fill(*gear->EquipList[gear->EquipCnt++], piece);
    Bag().UpdateEquipData(gear, false);
  }
  static Ref<ItemInfo> Hat() { return Bag().GetEquippedEquipDataByPos(1); }

  struct Inlaid {
    int32_t Page, Order;
    uint32_t Id;
  };
  static void Inlay(int32_t pageInUse, const std::vector<Inlaid>& gems) {
    auto gear = ProtoUtil::New<net::CSEquipData>();
    gear->UsingPageID = pageInUse;
    gear->GemPageCnt = 2;
    for (int32_t page = 1; page <= 2; ++page) {
      net::CSGemPageData& data = *gear->GemPageData[page - 1];
      data.GemPageID = page;
      data.GemPageEquipCnt = 1;
      net::CSEquipGemData& places = *data.GemPageEquipData[0];
      places.Type = 1;
      for (const Inlaid& gem : gems) {
        if (gem.Page != page) continue;
        places.GemList[places.GemCnt]->OrderID = gem.Order;
        places.GemList[places.GemCnt]->GemData->ItemID = gem.Id;
        places.GemList[places.GemCnt++]->GemData->ItemType = ToInt(ItemType::ITEM_GEM);
      }
    }
    Bag().UpdateEquipGemInlayData(gear);
  }

  static EquipData& Bag() { return *CurPlayer()->EquipData; }
  static bool IsNew(uint32_t gid) { return NewItemSaveDataMgr::Instance().IsNewTemp(gid); }

  ScriptedConnection Server;
};

// --- the bag

TEST_F(ItemsTest, WhatComesOrGrowsIsNewButNotWhatWasThere) {
  Tell({{1, kLeaf, 3}}, true);
  EXPECT_FALSE(IsNew(1));
  struct {
    uint32_t Count;
    bool IsNew;
  } steps[] = {{5, true}, {5, false}, {2, false}, {3, true}};
  for (auto [count, isNew] : steps) {
    Tell({{1, kLeaf, count}});
    EXPECT_EQ(IsNew(1), isNew) << count;
    EXPECT_EQ(Bag().GetItemCountByItemId(kLeaf), static_cast<int32_t>(count));
  }
  Tell({{1, kLeaf, 9}});
  Tell({{1, kLeaf, 0}, {7, kLeaf, 0}});
  EXPECT_FALSE(IsNew(1));
  EXPECT_EQ(Bag().GetItemCountByItemId(kLeaf), 0);
  EXPECT_TRUE(Bag().GetBagItemByItemID(kLeaf).empty());
  EXPECT_EQ(Bag().GetAllBagItemCnt(), 0);
}

TEST_F(ItemsTest, UnknownItemsAreLeftOutAndNothingElse) {
  Tell({{1, 77, 3}, {2, kLeaf, 4}});
  EXPECT_EQ(Bag().GetAllBagItemCnt(), 1);
  Tell({{2, 77, 5}, {3, kLeaf, 1}});  // what is there stays as it was
  EXPECT_EQ(Bag().GetItemCountByItemId(kLeaf), 5);
}

TEST_F(ItemsTest, APieceMayBecomeAnotherItem) {
  Tell({{1, kLeaf, 3}, {2, kLeaf, 1}});
  Tell({{1, kChest, 3}});
  EXPECT_EQ(Bag().GetItemCountByItemId(kLeaf), 1);
  EXPECT_EQ(Bag().GetItemCountByItemId(kChest), 3);
  Tell({{1, kChest, 0}});
  EXPECT_EQ(Bag().GetItemCountByItemId(kChest), 0);
}

TEST_F(ItemsTest, TheBagIsFullBelowItsLastPlace) {
  std::vector<Change> all;
  for (uint32_t gid = 1; gid <= 1022; ++gid) all.push_back({gid, kLeaf, 1});
  Tell(all);
  EXPECT_FALSE(Bag().CheckBagIsFull(1));
  EXPECT_TRUE(Bag().CheckBagIsFull(2));
  EXPECT_TRUE(Bag().CheckBagIsFull(4294967295));
  Tell({{1023, kLeaf, 1}, {1024, kLeaf, 1}});
  EXPECT_TRUE(Bag().CheckBagIsFull(1));
  EXPECT_EQ(Bag().GetItemCountByItemId(kLeaf), 1024);
}

TEST_F(ItemsTest, TabsShowCurrenciesAndKeepStonesAmongTheGems) {
  Money(CurrencyType::CURRENCY_GOLD, 70);
  Money(CurrencyType::CURRENCY_DIAMOND, 70);
  Tell({{1, kLeaf, 3},
        {2, kStone, 1},
        {3, kRedGem, 1, ItemType::ITEM_GEM},
        {4, kBetterRedGem, 1, ItemType::ITEM_GEM}});
  auto shown = [](EquipPageTabType tab, EquipPosDefine pos = {}) {
    EquipData::Items items;
    Bag().GetItemListByTabType(tab, items, pos);
    std::string text;
    for (const Ref<ItemInfo>& item : items) text += Format("{0}x{1} ", item->m_itemGID, item->ItemNum());
    return text;
  };
  EXPECT_EQ(shown(EquipPageTabType::Material), "0x70 1x3 ");
  EXPECT_EQ(shown(EquipPageTabType::Stone), "4x1 3x1 2x1 ");
  EXPECT_EQ(shown(EquipPageTabType::Stone, EquipPosDefine::EquipShoe), "2x1 ");
}

// --- gear

TEST_F(ItemsTest, GearIsReplacedAsAWholeAndCountsAsSeen) {
  Wear({{1, kHat}, {2, kCoat}, {3, 77}});
  EXPECT_EQ(Bag().GetEquippedCount(), 2);
  EXPECT_TRUE(Server.Last<net::CSEquipItemAllReadReq>());
  Wear({{2, kCoat}});
  EXPECT_EQ(Hat()->ItemGID(), 0u);
  EXPECT_EQ(Bag().GetEquipNum(kHat), 0);
  EXPECT_EQ(Bag().GetEquippedMinQuality(), 0);
}

TEST_F(ItemsTest, StrengthCountsLevelQualityAndExtras) {
  struct {
    Piece Is;
    uint32_t Level;
    float Fight;
  } cases[] = {
      {{1, kHat, 1}, 0, 2 + 10 + 5},                  // level, attack, hit points at a tenth
      {{1, kHat, 2}, 0, 4 + 10 + 5},                  //
      {{1, kHat, 1}, 2, 4 + 10 + 5},                  //
      {{1, kHat, 5, 2}, 0, 6 + 10 + 5},               // no higher than the first quality allows
      {{1, kHat, 1, 2, 1}, 0, 2 + 15 + 7.5f},         // a prefix strengthens the piece,
      {{1, kHat, 1, 2, 1, 4}, 0, 2 + 15 + 7.5f + 8},  // and its extras
      {{1, kHat, 1, 1, 0, -4}, 0, 2 + 10 + 5},
  };
  for (auto& each : cases) {
    Wear({each.Is});
    EXPECT_FLOAT_EQ(Bag().GetFightByGoodsInfo(Hat(), each.Level), each.Fight) << &each - cases;
  }
  Wear({{1, kHat, 1, 1, 0, 4}});
  Wear({});
  EXPECT_EQ(Bag().GetFightByGoodsInfo(Hat(), 0), 0);  // nothing is left of it
}

// One reason after the other is taken away.
TEST_F(ItemsTest, GearCanBeRaisedWithMeansAndLevel) {
  auto can = [](uint32_t gold, uint32_t leaves, uint32_t level, const Piece& hat) {
    SetLevel(static_cast<uint16_t>(level));
    Money(CurrencyType::CURRENCY_GOLD, gold);
    Money(CurrencyType::CURRENCY_DIAMOND, gold / 10);
    Tell({{9, kLeaf, leaves}});
    Wear({hat});
    return Format("{0}{1}{2}", Bag().CheckCanLv() ? "level " : "", Bag().CheckCanAwaken() ? "stars " : "",
                  Bag().CheckCanUpQuality() ? "quality" : "");
  };
  const Piece hat{1, kHat, 2, 2, 1};
  EXPECT_EQ(can(100, 4, 5, hat), "level stars quality");
  EXPECT_EQ(can(99, 4, 5, hat), "stars ");
  EXPECT_EQ(can(100, 3, 5, hat), "stars quality");
  EXPECT_EQ(can(100, 1, 5, hat), "quality");
  EXPECT_EQ(can(100, 4, 4, hat), "level ");
  EXPECT_EQ(can(100, 4, 5, {1, kHat, 5, 2, 1}), "stars quality");        // the highest level
  EXPECT_EQ(can(100, 4, 5, {1, kHat, 4, 2, 1}), "stars quality");        // no such level
  EXPECT_EQ(can(100, 4, 5, {1, kHat, 2, 2, 1, 0, 1}), "level quality");  // the highest star
  EXPECT_EQ(can(100, 4, 5, {1, kHat, 2, 3, 1}), "level stars ");         // the highest quality
  Wear({});
  EXPECT_FALSE(Bag().CheckCanLv() || Bag().CheckCanAwaken() || Bag().CheckCanUpQuality());
}

// The rule as a player would say it: I can wear it, nothing else that I could wear there is stronger, and what I
// wear is weaker.
TEST_F(ItemsTest, BetterGearIsFoundAsIfEachPieceWasComparedWithAllOthers) {
  std::mt19937 random(7);
  auto any = [&](uint32_t below) { return static_cast<uint32_t>(random() % below); };
  int32_t found = 0;
  for (int32_t round = 0; round < 200; ++round) {
    SetCurPlayer(MakeRef<PlayerData>());
    SetLevel(any(2) ? 5 : 50);
    std::vector<Piece> pieces;
    constexpr uint32_t kKinds[] = {kHat, kBetterHat, kHeroHat, kCoat};
    for (uint32_t gid = 1; gid < 4; ++gid) {
      pieces.push_back({gid, kKinds[any(4)], 1 + any(3), 1, 0, static_cast<float>(any(4))});
    }
    if (any(3)) Wear({pieces.back()});
    if (any(3)) pieces.pop_back();
    Own(pieces);

    bool isAny = false;
    for (const Ref<ItemInfo>& item : Bag().GetItemListByType(ItemType::ITEM_EQUIP)) {
      Ref<ItemInfo> worn = Bag().GetEquippedEquipDataByPos(item->EquipPos());
      auto fight = [&](const Ref<ItemInfo>& each) {
        return Bag().GetFightByGoodsInfo(each, std::max(each->Level(), worn->Level()));
      };
      auto canWear = [](const Ref<ItemInfo>& each) {
        return static_cast<int32_t>(CurPlayer()->Level()) >= each->ConfigData()->WearMinLv();
      };
      bool isBest = canWear(item) && fight(item) > Bag().GetFightByGoodsInfo(worn, worn->Level());
      for (const Ref<ItemInfo>& other : Bag().GetAllEquipDatas()) {
        if (other->EquipPos() == item->EquipPos() && canWear(other) && fight(other) > fight(item)) isBest = false;
      }
      EXPECT_EQ(Bag().CheckCanChangeEquippingEquip(item), isBest) << round;
      isAny |= isBest;
    }
    EXPECT_EQ(Bag().CheckCanChangeEquip(), isAny) << round;
    found += isAny;
  }
  EXPECT_TRUE(found > 20 && found < 180) << found;  // both happen
}

TEST_F(ItemsTest, MaterialsAreRedWhenEnoughOfThemCanBeUsed) {
  for (auto [count, isRed] : {std::pair{2u, false}, {3u, true}}) {
    Tell({{1, kLeaf, 9}, {2, kChest, count}});
    EXPECT_EQ(Bag().CheckMaterialRed(), isRed);
  }
}

// --- gems and stones

TEST_F(ItemsTest, AGemKnowsItsPlaceInThePageInUse) {
  Tell({{1, kRedGem, 5, ItemType::ITEM_GEM}, {2, kBlueGem, 5, ItemType::ITEM_GEM}});
  auto state = [](uint32_t id) {
    Ref<ItemInfo> gem = Bag().GetGemInfo(id);
    return Format("{0} {1} {2}", gem->ItemNum(), gem->CanOperateGemNum(), gem->EquipOtherPage());
  };
  Inlay(1, {{1, 2, kRedGem}, {2, 1, kBlueGem}});
  EXPECT_EQ(state(kRedGem), "4 4 False");
  EXPECT_EQ(state(kBlueGem), "5 4 True");
  // One more of them changes nothing about that, and none is new that was there.
  IsNew(1);
  Tell({{1, kRedGem, 5, ItemType::ITEM_GEM}});
  EXPECT_FALSE(IsNew(1));
  EXPECT_EQ(state(kRedGem), "4 4 False");
  Inlay(2, {{1, 2, kRedGem}, {2, 1, kBlueGem}});
  EXPECT_EQ(state(kRedGem), "5 4 True");
}

TEST_F(ItemsTest, GemsOfATypeAreDescribedTogether) {
  List<std::string> attrs, buffs;
  Inlay(1, {{1, 1, kRedGem}, {1, 2, kBlueGem}, {1, 3, kBetterRedGem}, {1, 4, kBlueGem}, {1, 5, kMuteGem}});
  Bag().GetAllEquipGemAttr(1, attrs, buffs);
  EXPECT_EQ(attrs, (List<std::string>{"red <color=#368c69>5.5</color>"}));
  EXPECT_EQ(buffs, (List<std::string>{"burns", "glows", "blue", "blue"}));
  Inlay(1, {{1, 1, kMuteGem}, {1, 2, kBlueGem}});  // it ends the lists
  Bag().GetAllEquipGemAttr(1, attrs, buffs);
  EXPECT_TRUE(attrs.empty() && buffs.empty());
  Bag().GetAllEquipGemAttr(7, attrs, buffs);
  EXPECT_TRUE(attrs.empty() && buffs.empty());
}

TEST_F(ItemsTest, ANewGemIsAnnouncedOnceAndABetterOneAlways) {
  Inlay(1, {{1, 1, kRedGem}});
  Tell({{1, kBlueGem, 1, ItemType::ITEM_GEM}});
  EXPECT_TRUE(Bag().CheckGemCanXq());
  EXPECT_FALSE(Bag().CheckGemCanXq());

  Tell({{2, kRedGem, 1, ItemType::ITEM_GEM}});
  EXPECT_FALSE(Bag().CheckGemCanXq());  // one of its type is there
  EXPECT_TRUE(Bag().CheckGemCantWear(Bag().GetGemInfo(kRedGem)));
  Tell({{3, kBetterRedGem, 1, ItemType::ITEM_GEM}});
  EXPECT_TRUE(Bag().CheckGemCanXq() && Bag().CheckGemCanXq());

  Inlay(1, {{1, 1, kRedGem}, {1, 2, kRedGem}, {1, 3, kRedGem}, {1, 4, kRedGem}, {1, 5, kRedGem}});
  Tell({{1, kBlueGem, 2, ItemType::ITEM_GEM}});
  EXPECT_FALSE(Bag().CheckNewGemCanWear(Bag().GetGemInfo(kBlueGem)));  // no place is free
}

TEST_F(ItemsTest, StonesAreSetRaisedAndComposed) {
  auto can = [](const Piece& hat, uint32_t stone, uint32_t count) {
    SetCurPlayer(MakeRef<PlayerData>());
    Wear({hat});
    Tell({{5, stone, count}});
    return Format("{0}{1}{2}", Bag().CheckEquipHaveGemCanSetting() ? "set " : "",
                  Bag().CheckSettedGemCanUpLevel() ? "raise " : "", Bag().CheckGemCanCompose() ? "compose" : "");
  };
  const Piece empty{1, kHat}, filled{1, kHat, 1, 1, 0, 0, 0, {{1, kStone}}}, starred{1, kHat, 1, 1, 0, 0, 3};
  EXPECT_EQ(can(empty, kStone, 1), "set ");
  EXPECT_EQ(can(filled, kStone, 1), "");
  EXPECT_EQ(can(filled, kStone, 2), "raise ");
  EXPECT_EQ(can(filled, kStone, 3), "raise compose");
  EXPECT_EQ(can({1, kHat, 1, 1, 0, 0, 0, {{1, kTopStone}}}, kTopStone, 9), "");  // the highest
  EXPECT_EQ(can(empty, kOtherStone, 1), "");                                     // its hole is closed
  EXPECT_EQ(can(starred, kOtherStone, 1), "set ");
}
}  // namespace
