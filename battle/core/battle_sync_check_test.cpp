#include "battle/core/battle_sync_check.h"

#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/player/battle_player.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

using Result = BattleDebugerCheckResult;

struct BattleSync : testing::Test {
  BattleSync() {
    for (BoardWorld* world : {&first, &second}) {
      world->Set("5:101 | 101 301");
      world->Monster({.Hp = 50});
    }
  }
  Result Check() { return CheckBattleSync(first.Start(), second.Start()); }

  BoardWorld first, second;
};

TEST_F(BattleSync, BattlesThatWentTheSameWayAreEqual) {
  for (BoardWorld* world : {&first, &second}) world->Do("item 0 to cell 5");
  EXPECT_EQ(Check(), Result::CheckOK);
}

TEST_F(BattleSync, TheFirstDifferenceCounts) {
  second.Context().actorMgr->GetAllActors()[0]->Data->SetHpValue(7);
  EXPECT_EQ(Check(), Result::ActorHP);
  second.Player().m_mergeMgr->AllAwitingItemDatas()[0]->MergeLv = 2;
  EXPECT_EQ(Check(), Result::AwaitItemDataMergeLvError);
  second.Player().Level = 9;
  EXPECT_EQ(Check(), Result::ActorLevel);
  EXPECT_EQ(first.Reported(), "");
}

TEST_F(BattleSync, ABattleWithAnotherMonsterDiffers) {
  second.Monster();
  EXPECT_EQ(Check(), Result::ActorMgrActorCnt);
}

TEST_F(BattleSync, LinesTellWhichBulletDiffers) {
  SkillDamageAttr attr;
  SkillElemBullet elem;
  FlyBullet* last = nullptr;
  for (BoardWorld* world : {&first, &second}) {
    CreatFlyBulletParam param;
    param.elemData = &elem;
    ActorEntity& caster = *world->Context().actorMgr->GetAllActors()[0];
    last =
        world->Context().bulletMgr->CreateFlyBullet(BulletMgr::CreateBaseParam(caster, 7, attr, nullptr), param);
  }
  EXPECT_EQ(Check(), Result::CheckOK);
  last->transform.SetPosition({1, 0, 0});
  EXPECT_EQ(Check(), Result::BulletPos);
  EXPECT_EQ(first.Reported(),
            "bullet pos err: (0.0, 0.0, 0.0), (1.0, 0.0, 0.0). skillId:7\n"
            "actor FlyBullet vs FlyBullet not match ret:BulletPos\n"
            "CheckBulletMgr failed: BulletPos, frameId is 5\n");
  second.Context().bulletMgr->ClearBullet();
  EXPECT_EQ(Check(), Result::BulletCnt);
  EXPECT_EQ(first.Reported(),
            "listBullet1Cnt 1 vs 0 not match ret:BulletCnt\n"
            "bulletList1:[7|]\n"
            "bulletList2:[]\n"
            "CheckBulletMgr failed: BulletCnt, frameId is 5\n");
}

}  // namespace
}  // namespace BattleCore
