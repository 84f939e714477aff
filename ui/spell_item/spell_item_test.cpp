/*
 * Tests the spell icon on small tables, with a scripted connection in the server's place. The
 * suite adds two spells and three slots once. SetUp then makes a new player and hands AoShuData a
 * notice: spell 1 is known and lies in slot 1, slot 2 is free, and slot 3 isn't mentioned. The
 * tests fill Item through one of its Init methods and look at the parts it shows.
 */
#include "config/rows/goods.h"
#include "config/rows/skill_caster.h"
#include "config/tables/test_tables.h"
#include "game/event/IFashionUI.h"
#include "game/event/game_event.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "proto/item.h"
#include "proto/spell.h"
#include "ui/spell_item/ao_shu_item.h"
#include "ui/window/test_ui.h"

namespace {
struct SpellWindow : UIWindow {};

struct SpellItemTest : TestUI {
  static void SetUpTestSuite() {
    // Static, so that the rows outlive this function and are there for the tests.
    static TestTables tables;
    Layouts::AddText("spell_item_test.ui", "window SpellWindow\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n900\n");
    tables.Add<ResDef::XianFaBaseConfig>(
        "XianFaID\tShowType\tActiveItemID\tActiveItemNum\n1\t1\t900\t1\n2\t1\t900\t1\n");
    tables.Add<ResDef::XianFaSlotConfig>("SlotID\tUnlockType\tUnlockCondition\n1\t1\t1\n2\t1\t9\n3\t1\t30\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    SetCurPlayer(MakeRef<PlayerData>());
    GameEvent::AddListener<&SpellItemTest::OnNew>(IFashionUI_Event::ActiveAoShuSuccessResult, this);
    auto told = ProtoUtil::New<net::CSNotifyXianFaData>();
    told->XianFaCnt = 1;
    told->XianFaList[0]->XianFaID = told->XianFaList[0]->XianFaLevel = 1;
    told->XianFaSlotCnt = 2;
    told->XianFaSlotList[0]->SlotID = 1;
    told->XianFaSlotList[0]->XianFaID = 1;
    // XianFaID isn't set here, which makes slot 2 unlocked but empty.
    told->XianFaSlotList[1]->SlotID = 2;
    AoShuData().UpdateAoShuData(told);
    Item = Mgr().ShowWindow<SpellWindow>()->CreateWidgetByType<AoShuItemWidget>();
  }
  // Keeps the spell that the success event carries. While New is 0, no spell has been celebrated.
  void OnNew(Ptr<const ResDef::XianFaBaseConfig> spell) { New = spell->XianFaID; }
  // Puts a single piece into the bag, just what ActiveItemNum asks for in both spell rows. It
  // needs the player that SetUp has set.
  static void Give(uint32_t item) {
    auto bag = ProtoUtil::New<net::CSBagData>();
    bag->ItemCnt = 1;
    bag->ItemData[0]->ItemGID = bag->ItemData[0]->ItemID = item;
    bag->ItemData[0]->StackCnt = bag->ItemData[0]->ItemType = 1;
    CurPlayer()->EquipData->UpdateBagItemData(*bag);
  }
  static Ptr<const ResDef::XianFaBaseConfig> Spell(int32_t id) { return AoShuTables().GetAoShuBaseConfig(id); }

  ScriptedConnection Server;
  Handle<AoShuItemWidget> Item;
  int32_t New = 0;
};

TEST_F(SpellItemTest, ASlotIsFilledFreeOrLocked) {
  const auto& slots = AoShuTables().GetAllAoShuSlotCfgs();
  struct Case {
    size_t Slot;
    uint32_t Spell;
    const char* Sign;
  };
  // Slot is an index into the rows, not a SlotID: index 0 is slot 1 with spell 1, index 1 the free
  // slot 2, index 2 the locked slot 3.
  for (const Case& c : {Case{0, 1, "btn_add1"}, Case{1, 0, "btn_add1"}, Case{2, 0, "ty_lock1"}}) {
    Item->Init(slots[c.Slot]);
    EXPECT_EQ(Item->AoShuId(), c.Spell);
    EXPECT_EQ(Item->m_goLock->Active(), c.Spell == 0);
    EXPECT_EQ(Item->m_imgLock->Shows.Name(), c.Sign);
  }
}

TEST_F(SpellItemTest, AChosenSpellStillTellsMore) {
  Item->Init(Spell(1), false, false, true);
  // Must follow Init, which switches this mark off.
  Item->SetShowMaskCheck(true);
  EXPECT_NO_THROW(Pointer::Tap(*Item->m_btnDetails->GetNode()));
}

TEST_F(SpellItemTest, ANewSpellIsCelebratedOnceTheServerGrantsIt) {
  // The item has to be in the bag before Init, which works out the unlock button from it.
  Give(900);
  Item->Init(Spell(2), true, false, true);
  EXPECT_TRUE(Item->m_btnCanUnLock->GetNode()->Active() && Item->m_tfRedPoint->Active());
  Item->OnClickCanUnLockBtn();
  // The tap only sends the request; the event waits for the reply.
  EXPECT_EQ(New, 0);
  // The reply names no spell, yet the event must carry spell 2, the one that was asked for.
  Server.Reply(MakeRef<net::CSStudyXianFaRes>());
  EXPECT_EQ(New, 2);
}

TEST_F(SpellItemTest, WhatCouldBeLaidIntoAFreeSlotIsNews) {
  // Slot 2 is free, but spell 1 already stands in slot 1.
  Item->Init(Spell(1), false, false, true);
  EXPECT_FALSE(Item->m_tfRedPoint->Active()) << "it fights already";
  Item->Init(Spell(2), false, false, true);
  EXPECT_TRUE(Item->m_tfRedPoint->Active());
  // The Init with a scale turns the red point off, though slot 2 is still free.
  Item->Init(Spell(2), 1);
  EXPECT_FALSE(Item->m_tfRedPoint->Active());
}
}  // namespace
