/*
 * These tests drive a SlotEquipItem inside a real window: they give it a piece or none, then look
 * at its nodes, tap it, or change the rule of its red point. The table rows and the tip are set up
 * once and shared by the tests, while window, slot and piece are made anew for each. Taps are
 * judged by ShownItem of the window, which must therefore be cleared between them.
 */
#include "config/rows/equip.h"
#include "config/tables/test_tables.h"
#include "proto/item.h"
#include "ui/equip_slot/slot_equip_item.h"
#include "ui/item/item_tip.h"
#include "ui/item/sample_window.h"
#include "ui/window/test_ui.h"

namespace {
using enum ResDef::EquipPosDefine;

struct EquipSlot : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    // The initializer of a static local runs once, so the rows aren't added again by the second
    // test.
    static const bool done = [] {
      ItemSampleUI::BeTheTip();
      s_tables.Add<ResDef::EquipConfig>("ItemID\tNameTextId\tIcon\tType\n51\tHat\thelmet\t1\n");
      s_tables.Add<ResDef::EquipTypeConfig>("Type\tSlotIcon\n1\tstraw_hat\n");
      return true;
    }();
    ASSERT_TRUE(done);
    Window = Mgr().ShowWindow<ItemSampleUI>();
    Slot = Window->CreateWidgetByType<SlotEquipItem>(Window->m_tfItemNode);
    // 51 is the ItemID of the row above, which makes this record a piece of equipment named Hat.
    Hat->UpdateData(51, 7, 1);
  }
  Handle<ItemSampleUI> Window;
  Handle<SlotEquipItem> Slot;
  Ref<ItemInfo> Hat = MakeRef<ItemInfo>();
};

TEST_F(EquipSlot, ShowsThePieceOrWhatBelongsThere) {
  Slot->RefreshData(Hat, EquipHat);
  EXPECT_FALSE(Slot->IsEmptySlot());
  EXPECT_FALSE(Slot->m_goEmpty->ActiveSelf());
  // This record isn't null, so it tests the check by ItemInfo::IsEquip rather than the one for a
  // missing piece.
  Slot->RefreshData(MakeRef<ItemInfo>(), EquipHat);  // the record of an empty place
  EXPECT_TRUE(Slot->IsEmptySlot());
  EXPECT_TRUE(Slot->m_goEmpty->ActiveSelf());
  EXPECT_FALSE(Slot->m_itemCom->ActiveSelf());
}

TEST_F(EquipSlot, OpensTheTipOfThePieceThatIsStillThere) {
  Slot->RefreshData(Hat, EquipHat);
  Run(0.5f);
  Pointer::Tap(Slot->m_go->Path());
  EXPECT_EQ(Window->ShownItem, "Hat");
  // Without this the name from the first tap would remain and hide what the second one does.
  Window->ShownItem.clear();
  Slot->RefreshData(nullptr, EquipHat);
  Run(0.5f);
  Pointer::Tap(Slot->m_go->Path());
  EXPECT_EQ(Window->ShownItem, "");
}

TEST_F(EquipSlot, HasARedPointByItsOwnersRule) {
  bool isDue = true;
  // The rule reads isDue by reference, so the changes below take effect without binding it again.
  Slot->BindRedPointFunc(SlotEquipItem::RedPointFunc::Fn(&isDue, [&](const SlotEquipItem&) { return isDue; }));
  auto isShown = [&] { return Slot->m_tfRedPoint->ActiveSelf(); };
  Slot->RefreshData(Hat, EquipHat);
  EXPECT_TRUE(isShown());
  isDue = false;
  Slot->RefreshRedPoint();
  EXPECT_FALSE(isShown());
  // The rule says yes again, so a hidden point can only come from the empty place.
  isDue = true;
  Slot->RefreshData(nullptr, EquipHat);
  EXPECT_FALSE(isShown());
}
}  // namespace
