/*
 * Leads a newcomer through the tasks for beginners in their order, to show that each can be done
 * with what he has by then. For each task he wins its chapter if it names one, does the deed
 * listed under its name, wins more battles if his level is too low, and claims the reward. Later
 * deeds use what earlier ones brought, so the state is kept over the whole run. A second test
 * looks at a single task that an advert fulfils.
 */
#include "tools/stand_in_server/beginner_tasks.h"

#include "proto/chapter_result.h"
#include "proto/friend.h"
#include "proto/game_play.h"
#include "proto/mission.h"
#include "proto/plant.h"
#include "proto/shop.h"
#include "proto/tour.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// Does what the tasks of beginners ask for, with no more than he has got by then.
struct BeginnersTest : NewcomerTest {
  // Sends a request with these fields: Do(&net::CSPetUpLevelReq::PetID, 1)
  template <class Request, class Field, class... More>
  void Do(Field Request::*field, int32_t value, More... more) {
    const auto request = MakeRef<Request>();
    Fill(*request, field, value, more...);
    Send(request);
  }
  // Ends the recursion when no pair of field and value is left.
  template <class Request>
  static void Fill(Request&) {}
  template <class Request, class Field, class... More>
  static void Fill(Request& request, Field Request::*field, int32_t value, More... more) {
    // The fields differ in type, so the value is cast to the type of each.
    request.*field = static_cast<Field>(value);
    Fill(request, more...);
  }
  void Raise(int32_t plant, int32_t levels) {
    Do(&net::CSPlantUpLevelReq::PlantID, plant, &net::CSPlantUpLevelReq::UpCnt, levels);
  }
  void Win(int32_t chapter) {
    constexpr int64_t kDamage = 100;
    Say("addmoney 1 60");  // he has waited for stamina
    // A new result is known by a higher count, as the messages of earlier chapters are still
    // counted.
    const int64_t before = Count<net::CSNotifyFinChapter>();
    // Only the first Start begins the chapter; the later ones go on with it. The loop ends with
    // the result or when Start is refused. A refusal is no failure here, so a deed may try a
    // chapter that isn't open.
    for (bool isBegin = true; Start(chapter, 0, isBegin) == 0; isBegin = false) {
      End(true, true, kDamage);
      if (Count<net::CSNotifyFinChapter>() != before) return;
    }
  }
  const Bag& Things() const { return *Player().Of<std::shared_ptr<Bag>>(); }

  // By the tasks' names. Chapters are won, and levels come with victories.
  const std::map<std::string_view, std::function<void()>> kDeeds = {
      {"升级植物", [this] { Raise(101, 1); }},
      {"召唤植物", [this] { Do(&net::CSNatureCallReq::Rate, 1); }},  // a box would do, too
      {"穿上装备", [this] { Send(MakeRef<net::CSOneClickWearEquipReq>()); }},
      {"领取巡逻奖励",
       [this] {
         // The clock goes on by two hours first, so that a reward has gathered.
         Server.SetTime(Server.Now() + 7200);
         Send(MakeRef<net::CSDrawHangTourBootyReq>());
       }},
      {"给好友送体力",
       [this] {
         constexpr int32_t kAcceptAll = 4;
         // The applications are accepted first, so that there is a friend to send to.
         Do(&net::CSFriendApplyProcReq::Proc, kAcceptAll);
         Send(MakeRef<net::CSFriendSendTiLiReq>());
       }},
      {"培育金盏花", [this] { Raise(101, 3), Raise(104, 4); }},
      {"在农场播种",
       [this] {
         const auto sow = MakeRef<net::CSFarmSeedReq>();
         // One kind of seed on one piece of land, the first.
         sow->SeedID = sow->LandCnt = sow->LandList[0] = 1;
         Send(sow);
       }},
      {"打赢资源关卡", [this] { Win(3001); }},
      {"升级装备",
       [this] {
         constexpr int32_t kStones = 104;
         // The stones are bought before they are needed for the three levels below.
         Do(&net::CSBuyShopItemReq::ShopID, kStones, &net::CSBuyShopItemReq::BuyNum, 1);
         // Finds the first place where something is worn. One has to be filled by then, as the
         // result is used without a test.
         const auto worn = std::ranges::find_if(Things().Worn(), [](const auto& each) { return each != nullptr; });
         for (int32_t i = 0; i < 3; ++i)
           Do(&net::CSUpEquipLevelReq::ItemGID, static_cast<int32_t>((*worn)->ItemGID));
       }},
      {"加入联盟", [this] { Send(MakeRef<net::CSLeagueRandEnterReq>()); }},
      {"打赢元素之塔", [this] { Win(6001); }},
      {"升级宠物", [this] { Do(&net::CSPetUpLevelReq::PetID, 1); }},
      {"更换头像", [this] { Do(&net::CSSetHeadFrameReq::HeadFrameID, 8002); }},
      {"孵化植物",
       [this] {
         for (int32_t i = 0; i < 3; ++i) Do(&net::CSNatureCallReq::Rate, 1);
       }},
      {"挑战世界首领", [this] { Win(5001); }},
      {"镶嵌宝石",
       [this] {
         using Set = net::CSGemInlayReq;
         Do(&Set::ItemID, 5101, &Set::Page, 1, &Set::Part, 1, &Set::OrderID, 1);
       }},
      {"打赢三星挑战", [this] { Win(7001); }},
      {"激活天赋", [this] { Do(&net::CSActiviteSpecialTalentReq::TalentID, 1); }},
      {"升级神兽", [this] { Do(&net::CSShengwuUpLevelReq::ShengwuID, 501); }},
      {"守护无尽果树",
       [this] {
         // The ticket and the partner have to be there before the chapter is begun.
         Do(&net::CSGameDailyFreeTicketReq::ChallengeID, 8);
         Say("partner 15002 10001");
         Win(10001);
       }},
      {"更换服装", [this] { Do(&net::CSWearFashionReq::FashionID, 2); }},
      {"升级奥术", [this] { Do(&net::CSUpXianFaLvReq::XianFaID, 1); }},
      {"提升武器精通", [this] { Send(MakeRef<net::CSGunUpLevelReq>()); }},
      {"挑战跨服首领", [this] { Win(8001), Win(8002); }},  // one of them is there
      {"镶嵌符文",
       [this] {
         // Takes the first rune of this kind in the bag, and needs its GID, since the request
         // names a single item and not its kind.
         const auto rune =
             std::ranges::find(Things().Items(), 6111u, [](const auto& each) { return each->ItemID; });
         Do(&net::CSFuWenInlayReq::ItemGID, static_cast<int32_t>((*rune)->ItemGID), &net::CSFuWenInlayReq::SlotID,
            11);
       }},
      {"激活专属武器", [this] { Do(&net::CSPlantExclusiveActiveReq::PlantID, 101); }},
      {"服用丹药", [this] { Send(MakeRef<net::CSDanYaoUseAllReq>()); }},
      {"升级铭刻", [this] { Do(&net::CSElementEngraveUpLevelReq::EngraveID, 1); }},
      {"升级化身", [this] { Do(&net::CSBianShenUpLvReq::BianShenType, 1); }}};
};

TEST_F(BeginnersTest, CanDoWhatEachTaskAsksFor) {
  constexpr int32_t kLastChapter = 12;
  for (const BeginnerTask& task : kBeginnerTasks) {
    // The chapter comes first, because its victory may bring what the deed needs.
    if (task.Chapter != 0) Win(task.Chapter);
    // A task without a deed has to be done by victories alone.
    if (const auto deed = kDeeds.find(task.Name); deed != kDeeds.end()) deed->second();
    // Ten victories are the most, so a level out of reach shows as a refused claim and not as an
    // endless loop.
    for (int32_t i = 0; i < 10 && Player().Level < task.Level; ++i) Win(kLastChapter);
    Wait(1);
    ASSERT_EQ(Ask<net::CSRecvNewGuideTaskAwardRes>(MakeRef<net::CSRecvNewGuideTaskAwardReq>()), 0) << task.Name;
  }
  // After the last claim the number of the task lies beyond the list.
  EXPECT_GT(Last<net::CSNotifyNewGuidTaskData>()->TaskID, std::ssize(kBeginnerTasks)) << "no task is left";
}

TEST_F(NewcomerTest, WhoSummonsAPlantForAnAdvertHasDoneTheTaskForIt) {
  constexpr int32_t kSummoning = 3;
  // Completes and claims the two tasks before, which leaves the third as the current one.
  for (int32_t task = 1; task < kSummoning; ++task) {
    Say("task");
    ASSERT_EQ(Ask<net::CSRecvNewGuideTaskAwardRes>(MakeRef<net::CSRecvNewGuideTaskAwardReq>()), 0);
  }
  Say("watchad 13");
  // The number stays 3 because the reward hasn't been claimed; that the task is done shows in
  // CompleteTime.
  EXPECT_EQ(Last<net::CSNotifyNewGuidTaskData>()->TaskID, kSummoning);
  EXPECT_NE(Last<net::CSNotifyNewGuidTaskData>()->CompleteTime, 0u);
}
}  // namespace
}  // namespace stand_in
