/*
 * Tests the card of another player through the real window: the order of skins, whose skins the
 * plants wear, the friend buttons and the red dot of the chat. The fixture supplies a few table
 * rows and a player with role id 7; each test adds the net data it needs and then looks at which
 * nodes are active. Two tests change friends or chat while the card is open and don't call Init
 * again, so they cover the event handlers too.
 */
#include "config/rows/fashion.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/tables/test_tables.h"
#include "game/chat/chat_sys.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/friends/friend_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/skins/player_fashion_data.h"
#include "proto/fashion.h"
#include "proto/friend.h"
#include "proto/plant.h"
#include "proto/role.h"
#include "ui/player_card/player_detail_ui.h"
#include "ui/window/test_ui.h"

namespace {
struct PlayerCard : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    // SetUp runs before each test, but the rows may be added only once. The initialiser of a
    // static local runs on the first pass alone.
    static const bool done = [] {
      // Fashions 1 and 2 share type 1 with qualities 2 and 5, fashion 3 has type 2, and 41 is a
      // skin for plant 101.
      s_tables.Add<ResDef::FashionConfig>(
          "FashionID\tFashionType\tQuality\tFashionPlantID\n1\t1\t2\n2\t1\t5\n3\t2\t1\n41\t4\t1\t101\n");
      s_tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tShowCardAnim\tCardModeScale\n101\t1\t1\t1\n");
      s_tables.Add<ResDef::PlantFashionModelMatchConfig>("FashionID\tCardModelPath\n41\tUI/TulipCard\n");
      return true;
    }();
    ASSERT_TRUE(done);
    Player->roleid = 7;
    Player->LeagueName = "Garden";
  }

  Ref<OtherPlayerData> Player = MakeRef<OtherPlayerData>();
};

TEST_F(PlayerCard, ListsFashionsTheBestFirst) {
  auto fashions = ProtoUtil::New<net::CSFashionData>();
  fashions->FashionCount = 2;
  fashions->FashionList[0]->FashionID = 1;
  fashions->FashionList[1]->FashionID = 2;
  fashions->FashionList[1]->IsWear = 1;
  Player->FashionData->UpdateFashionData(fashions, false);
  // Fashion 2 was received second but has quality 5 against 2, so it leads the list.
  EXPECT_EQ(Player->FashionData->GetFashionsOfType(ResDef::FashionType::ClothFashionType), (List<uint32_t>{2, 1}));
  EXPECT_EQ(Player->FashionData->GetWearingFashionIdByFashionType(ResDef::FashionType::ClothFashionType), 2u);

  Handle<PlayerDetailUI> card = Mgr().ShowWindow<PlayerDetailUI>();
  for (int i = 0; i < 2; ++i) card->Init(Player);  // again: nothing twice
  std::vector<Node*> sections = card->m_rectGroupRoot->Children();
  sections.erase(sections.begin(), sections.begin() + 2);  // the plants and the template
  ASSERT_EQ(sections.size(), 2u);                          // beasts and pets are closed
  // The first section has two clothes and hides its text for an empty list. The second lists
  // weapon skins, of which he has none, and shows it.
  EXPECT_FALSE(sections[0]->Find("m_goZanWu")->ActiveSelf());
  EXPECT_TRUE(sections[1]->Find("m_goZanWu")->ActiveSelf());
}

TEST_F(PlayerCard, HisPlantsWearHisSkinsWhateverThoseOfTheOneWhoLooksWear) {
  auto skins = MakeRef<net::CSFashionData>();
  skins->FashionCount = 1;
  skins->FashionList[0]->FashionID = 41;
  skins->FashionList[0]->IsWear = 1;
  auto plants = MakeRef<net::CSShowPlantData>();
  plants->FightPlanNum = 1;
  plants->FightPlanList[0]->PlantID = 101;
  SetCurPlayer(MakeRef<PlayerData>());
  Player->PlantDataMgr->UpdateFightPlanData(plants);
  Handle<PlayerDetailUI> card = Mgr().ShowWindow<PlayerDetailUI>();
  // The order matters: first only the one who looks wears skin 41, and the model must stay off.
  // Then the card's player puts it on as well, and the model must appear.
  for (const Ref<PlayerDataBase>& wearer : {Ref<PlayerDataBase>(CurPlayer()), Ref<PlayerDataBase>(Player)}) {
    wearer->FashionData->UpdateFashionData(skins, false);
    card->Init(Player);
    EXPECT_EQ(card->m_tfFightInfoRoot->Children().back()->FindBelow("m_tfModelNode")->ActiveSelf(),
              wearer == Player);
  }
}

TEST_F(PlayerCard, OffersWhatIsPossible) {
  Handle<PlayerDetailUI> card = Mgr().ShowWindow<PlayerDetailUI>();
  card->Init(Player);
  auto offers = [&] {
    return std::pair(card->m_btnAdd->GetNode()->ActiveSelf(), card->m_btnDelete->GetNode()->ActiveSelf());
  };
  EXPECT_EQ(offers(), std::pair(true, false));
  auto friends = ProtoUtil::New<net::CSFriendDataRes>();
  friends->FriendCnt = 1;
  friends->FriendData[0]->RoleBaseData->RoleID = Player->roleid;
  // The open card has to swap its buttons by itself when the friends change.
  FriendMgr::Instance().UpdateFriendData(friends);
  EXPECT_EQ(offers(), std::pair(false, true));
}

TEST_F(PlayerCard, TellsOfWhatWasSaidBeforeItOpened) {
  ScriptedConnection server;
  ChatSys::Instance().OnInit();
  SetCurPlayer(MakeRef<PlayerData>());
  auto notify = MakeRef<net::CSChatNotifySpeak>();
  notify->ChatItmeCnt = 1;
  notify->ChatItemData[0]->ChatType = 3;
  notify->ChatItemData[0]->RoleBaseData->RoleID = Player->roleid;
  notify->ChatItemData[0]->Text = "hello";
  // The message arrives before the window exists, so no event can reach the card: Init itself must
  // ask for unread messages.
  server.Receive(notify);
  Handle<PlayerDetailUI> card = Mgr().ShowWindow<PlayerDetailUI>();
  card->Init(Player);
  EXPECT_TRUE(card->m_tfChatRedPoint->ActiveSelf());
  ChatSys::Instance().RemoveUnRead(Player->roleid);
  EXPECT_FALSE(card->m_tfChatRedPoint->ActiveSelf());
}
}  // namespace
