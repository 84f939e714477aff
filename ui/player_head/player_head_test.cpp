/*
 * Shows heads in a bare window, with small tables in place of the real ones, and checks which
 * picture, frame and level come out. The tables and the layout are added once and shared by the
 * tests, while each test gets a new widget from SetUp.
 */
#include "config/rows/title.h"
#include "config/tables/test_tables.h"
#include "game/net/proto_util.h"
#include "game/player/player_data.h"
#include "proto/role.h"
#include "ui/player_head/player_head_item.h"
#include "ui/window/test_ui.h"

namespace {
struct HeadWindow : UIWindow {};

struct Heads : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    // SetUp runs before each test, but the initializer of a static runs only once, so no row or
    // layout is added twice.
    static const bool done = [] {
      // Head 1001 has a row for each sex, 7 only for sex 2, and 8 has sex 0, which fits both.
      s_tables.Add<ResDef::HeadConfig>(
          "HeadID\tSex\tIcon\tScale\n1001\t1\thero\t1\n1001\t2\theroine\t1\n7\t2\tqueen\t2\n8\t0\tbee\t1\n");
      s_tables.Add<ResDef::HeadFrameConfig>("HeadFrameID\tIcon\n8001\tplain\n8002\troses\n");
      Layouts::AddText("player_head_test.ui", "window HeadWindow\n");
      return true;
    }();
    ASSERT_TRUE(done);
    Head = Mgr().ShowWindow<HeadWindow>()->CreateWidgetByType<PlayerHeadItem>();
  }
  Handle<PlayerHeadItem> Head;
};

TEST_F(Heads, WhoeverHasNoPictureLooksLikeEveryWomanOrMan) {
  auto role = ProtoUtil::New<net::CSRoleBaseShowData>();
  role->Sex = 2;
  role->Level = 30;
  // Frame 0 has no row and leaves the layout's own picture on the default image. Frame 8001 uses
  // the same image but draws its row's icon.
  for (auto [head, frame, picture, frameNode, framePicture] :
       {std::tuple{0, 0, "heroine", "m_imgDefaultbiankuang", "pz_B1"},
        {7, 8002, "queen", "m_imgBiankuang", "roses"},
        {0, 8001, "heroine", "m_imgDefaultbiankuang", "plain"}}) {
    role->Head = static_cast<uint16_t>(head);
    role->HeadSex = 2;
    role->HeadFrame = frame;
    Head->SetValue(role, true);
    EXPECT_EQ(Head->m_imgIcon->Shows.Name(), picture);
    EXPECT_TRUE(Head->FindChild(frameNode)->ActiveSelf());
    EXPECT_EQ(Head->FindChildComponent<Image>(frameNode)->Shows.Name(), framePicture);
  }
  EXPECT_EQ(Head->m_textLv->GetText(), "30");
}

TEST_F(Heads, OnePictureMayFitBothSexesAndAnotherOnlyOne) {
  auto role = ProtoUtil::New<net::CSRoleBaseData>();
  role->Sex = 2;
  // 99 is in no row, so it falls back to 1001 of sex 2.
  for (auto [head, picture] : {std::pair{8, "bee"}, {7, "queen"}, {99, "heroine"}}) {
    role->Head = head;
    PlayerData self;
    self.UpdateRoleBaseData(*role, false);
    Head->SetValue(self);
    EXPECT_EQ(Head->m_imgIcon->Shows.Name(), picture);
  }
}

TEST_F(Heads, AFriendsRecordTellsNothingOfHisAccount) {
  auto role = ProtoUtil::New<net::CSRoleBaseShowData>();
  role->RoleID = 5;
  Head->SetValue(role);
  auto other = ProtoUtil::New<net::CSRoleBaseShowData>();
  other->RoleID = 6;
  Head->SetContact(other, true);
  EXPECT_EQ(Head->RoleID(), 5u);
}
}  // namespace
