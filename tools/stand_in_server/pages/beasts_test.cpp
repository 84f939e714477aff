/*
 * Checks the beasts of one player through his requests: his card, refining, the boxes that fill
 * with draws, and resonance. Commands first give him the materials and money, then Ask returns the
 * code of an answer, where 0 means success, and Last the state told afterwards. Expected numbers
 * follow from the steps and prices that the server uses.
 */
#include "proto/attribute.h"
#include "proto/chain_gift.h"
#include "proto/plant_box.h"
#include "proto/sheng_wu.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
constexpr int32_t kBeast = 501, kAttack = 1;
constexpr uint32_t kAsh = 3611;  // raises one attribute

TEST_F(PagesTest, HisCardShowsHisBeastsAndPets) {
  const auto asked = MakeRef<net::CSRoleDetailReq>();
  asked->RoleID = kRole;
  Send(asked);
  const auto card = Last<net::CSRoleDetailRes>()->RoleData;
  ASSERT_EQ(card->ShowShengwuData->ShengwuNum, 1u) << "the other one isn't awake";
  EXPECT_EQ(card->ShowShengwuData->ShengwuList[0]->Level, 4u);
  ASSERT_GT(card->ShowPetData->PetCnt, 0u);
  EXPECT_EQ(card->ShowPetData->PetList[0]->PetID, 1u);
}

TEST_F(PagesTest, WhatRefinesABeastRaisesWhatIsNotFull) {
  // More than the loop below can use up in its 200 rounds, so a refusal means that the beast is
  // full and not that the ash is gone.
  Say("additem 3611 500");
  const auto refine = MakeRef<net::CSShengWuSmeltReq>();
  refine->ShengWuID = kBeast;
  refine->ItemID = kAsh;
  // Adds up the refined values of all beasts in the newest message; only one of them is refined
  // here.
  const auto sum = [this] {
    float all = 0;
    const auto told = Last<net::CSNotifyShengWuData>();
    for (size_t i = 0; i < static_cast<size_t>(told->ShengWuCnt); ++i) {
      const auto attributes = told->ShengWuList[i]->SmeltAttrData;
      for (size_t k = 0; k < static_cast<size_t>(attributes->AttrItemNum); ++k)
        all += attributes->AttrItem[k]->Value;
    }
    return all;
  };
  int32_t times = 0;
  while (true) {
    const float before = sum();
    const uint32_t owned = Owned(kAsh);
    // The loop ends with the first refusal.
    if (Ask<net::CSShengWuSmeltRes>(refine) != 0) break;
    EXPECT_GT(sum(), before);
    // IsFive is unset, so a round uses one ash.
    EXPECT_EQ(owned - Owned(kAsh), 1u);
    ASSERT_LT(++times, 200);
  }
  EXPECT_GT(times, 10);
}

TEST_F(PagesTest, EachBeastThatHeDrawsFillsTheBoxes) {
  const auto draw = MakeRef<net::CSBuyPlantBoxReq>();
  draw->BoxID = 3;
  draw->BuyCnt = 10;
  // A refused draw must not fill the boxes: below, ten paid draws and one for an advert make 11.
  EXPECT_NE(Ask<net::CSBuyPlantBoxRes>(draw), 0) << "he can't pay";
  Say("additem 3801 10");
  ASSERT_EQ(Ask<net::CSBuyPlantBoxRes>(draw), 0);
  Say("watchad 51");
  EXPECT_EQ(Last<net::CSNotyfyBuyBoxProgressData>()->ActivityBuyBoxCnt, 11);
}

TEST_F(PagesTest, ResonanceGivesWhatItsStepShows) {
  const auto attack = [this] {
    GameServer::Attributes all;
    // Attributes are counted for the player being served, so this has to run as him.
    Server.ServeAs(kUin, [&] { Server.CountAttributes(all); });
    return all[kAttack];
  };
  const auto refine = MakeRef<net::CSShengWuSmeltReq>();
  refine->ShengWuID = kBeast;
  refine->ItemID = kAsh;
  refine->IsFive = 1;
  Say("additem 3611 500");
  Say("additem 3615 50");
  Say("addmoney 2 10000");
  // Refines until it is refused, since the breakthrough asks for a full beast and resonance for a
  // breakthrough.
  while (Ask<net::CSShengWuSmeltRes>(refine) == 0) {
  }
  const auto next = MakeRef<net::CSShengWuSmeltTuPoReq>();
  next->ShengWuID = kBeast;
  ASSERT_EQ(Ask<net::CSShengWuSmeltTuPoRes>(next), 0);
  // Taken after the breakthrough, so that the difference comes from resonance alone.
  const float before = attack();
  const auto resonance = MakeRef<net::CSShengWuSmeltTotalLevelReq>();
  resonance->Level = 1;
  ASSERT_EQ(Ask<net::CSShengWuSmeltTotalLevelRes>(resonance), 0);
  EXPECT_EQ(attack() - before, 20);
}

TEST_F(PagesTest, BoxesOfDrawnBeastsBeginAnewAfterTheLast) {
  Say("additem 3801 90");
  const auto draw = MakeRef<net::CSBuyPlantBoxReq>();
  draw->BoxID = 3;
  draw->BuyCnt = 10;
  // Nine times ten draws make 90.
  for (int32_t i = 0; i < 9; ++i) Send(draw);
  const auto claim = MakeRef<net::CSBuyBoxProgressArardReq>();
  claim->ActivityType = 151;
  // One claim takes all six steps and uses up 80 draws, so 10 are left.
  ASSERT_EQ(Ask<net::CSBuyBoxProgressArardRes>(claim), 0);
  EXPECT_EQ(Last<net::CSNotyfyBuyBoxProgressData>()->ActivityBuyBoxCnt, 10);
  // Ten draws reach the first step again, but it hasn't been claimed in the new round.
  EXPECT_EQ(Last<net::CSNotyfyBuyBoxProgressData>()->BuyBoxRecordList[0]->HaveDrawn, 0);
}
}  // namespace
}  // namespace stand_in
