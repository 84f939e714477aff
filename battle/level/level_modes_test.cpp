/*
 * Plays short battles in the different modes and checks where their rules part: time and monster
 * limits, revivals, gold, drifting and duels. ModeWorld fills in a small level; a test adds its
 * own parameters and player data, begins the battle through Start() or Hero(), steps it by frames
 * or seconds, and then reads the outcome. Rows, parameters and player records are set before the
 * battle begins, because the rules read some of them at the start.
 */
#include "battle/level/level_modes.h"

#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/monster_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/display/bullet.h"
#include "battle/display/shoot_point.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// Three visual waves of three monsters each, a second apart. The preparation is over at once.
struct ModeWorld : TestWorld {
  // A monster limit of 0 means none. A stage other than 1 makes the level a continuation.
  explicit ModeWorld(LevelLogicType mode, int32_t monsterLimit = 0, int32_t stage = 1) {
    startParam.m_levelLogicType = static_cast<int32_t>(mode);
    startParam.m_levelID = 2;
    // One hit of 100 damage, as some tests deal, is enough to bring the hero down.
    PlayerRecord().hp = 100;
    Row<LevelBaseConfig>([&](auto& row) {
      row.LevelID = 2;
      row.ChapterID = 1;
      row.Stage = stage;
      row.BeginAddGoldCnt = 10;
      row.MaxMonsterNumLimit = monsterLimit;
      row.LimitTime = 2;
    });
    // The chapter has two seconds and a wave has one, so the moment of defeat tells which limit
    // was applied.
    Row<GamePlayBattleConfig>([](auto& row) { row.TimeLimit = 2; });
    for (uint16_t wave : {1, 2, 3}) {
      Row<LevelWaveConfig>([&](auto& row) {
        row.LevelID = 2;
        row.WaveID = row.VisualWaveID = wave;
        // The waves come at 0, 1 and 2 seconds.
        row.TriggerTime = wave - 1;
        row.LimitFinishTime = 1;
        row.WaveEndType = 1;
        row.MonsterNum = 3;
        row.PathID = row.MonsterID = 1;
      });
    }
  }
  // Tests call this on a battle that already runs, and rely on Start() giving back that same
  // battle.
  const char* Result() {
    const Battle& battle = Start();
    return !battle.Context().IsBattleFinish ? "goes on" : battle.IsBattleWin ? "won" : "lost";
  }
  void KillMonsters() {
    // A copy of the list, so that the loop isn't disturbed when a dying monster leaves the
    // manager's own list.
    const OrderedList<ActorEntity*> monsters = Context().logic->GetCurLevelMonsterMgr()->GetMonsters();
    for (ActorEntity* monster : monsters) Kill(*monster);
  }
  void Kill(ActorEntity& actor) { actor.SendStateEvent(ActorStateEvent::Actor_Die); }
};

// Nobody kills a monster here, so only the limits of a mode can end its battle.
TEST(LevelModes, EndTheirOwnWay) {
  using Mode = LevelLogicType;
  struct Case {
    Mode mode;
    FP lost;  // seconds after which the monsters have won; 0: not within four
    bool failFlag;
  };
  const Case cases[] = {
      {Mode::NormalLevelType, 0, false},  // a normal level has no limits
      {Mode::ElementTower, 0, false},     // the limit is shown, but decides nothing
      {Mode::ThreeStar, 0, false},         {Mode::TeamworkType, 0, false},
      {Mode::WorldBossType, 1, true},  // a wave took too long
      {Mode::CrossWorldBossType, 1, true}, {Mode::Replica, 1, true},
      {Mode::TeamHellType, 1, true},       {Mode::LeagueBoss, 2, false},  // the time of the chapter is over
      {Mode::CobrandDrift, 2, false},      {Mode::PVPType, 0, false},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(static_cast<int32_t>(each.mode));
    ModeWorld world(each.mode);
    world.Start();
    FP lost;
    // 120 frames are the four seconds named above, at 30 frames a second. The loop stops at the
    // first frame in which the battle is over; if that never comes, `lost` stays 0.
    for (int32_t frame = 0; frame < 120 && lost == FP::Zero; ++frame) {
      world.Frames(1);
      if (world.Context().IsBattleFinish) lost = world.Context().time;
    }
    // Half a second of tolerance allows for the frames around a limit, yet still tells a defeat
    // after one second from one after two.
    EXPECT_LT(FP::Abs(lost - each.lost), FP::Half) << lost.AsFloat();
    EXPECT_EQ(world.Player().m_failFlag, each.failFlag);
  }
}

// He has left the place where the screen was at the start. Spells come down where it is now.
TEST(LevelModes, TakeSpellsAlongWithAHeroWhoDrifts) {
  ModeWorld world(LevelLogicType::CobrandDrift);
  ActorEntity& hero = world.Hero();
  world.Seconds(1);
  // Makes sure that he has really moved. Otherwise the screen centre would still be at the origin,
  // and the check below would prove nothing about drifting.
  EXPECT_GT(hero.Position().z, 2);
  SkillDispData elements;
  elements.m_allElemShootPoint.resize(1);
  // The shoot point and the bullet both take their place from the screen centre, so both uses of
  // it are covered.
  elements.m_allElemShootPoint[0].m_position.m_type = SkillElemPositionType::FromScreenCenter;
  elements.m_allElemBullet.resize(1);
  elements.m_allElemBullet[0].m_bulletData.m_position.m_type = SkillElemPositionType::FromScreenCenter;
  SkillBaseConfg spell;
  spell.SkillType = SkillType::ATTACH_SKILL;
  spell.NoTargetCaster = 1;
  hero.Caster->PlaySkill(world.Skill(elements, spell));
  EXPECT_EQ(world.Bullets(), "0,0 0; 0,0 0; ");
}

// The first wave alone brings three monsters, which is over the limit of 2. Both modes lose by
// this, but only the replica marks the player as failed.
TEST(LevelModes, EndWithTooManyMonsters) {
  for (const auto& [mode, failFlag] :
       {std::pair(LevelLogicType::Replica, true), {LevelLogicType::TeamHellType, false}}) {
    ModeWorld world(mode, 2);
    world.Start();
    // Ten frames are a third of a second, well before a wave's limit of one second, so time can't
    // be the cause of the defeat.
    world.Frames(10);
    EXPECT_STREQ(world.Result(), "lost");
    EXPECT_EQ(world.Player().m_failFlag, failFlag);
  }
}

// Against the world boss a revival wins the battle at once, and the gold stays at the 10 of the
// start. In a team battle the fight goes on, and the revival adds 7 to make 17.
TEST(LevelModes, RevivalsWinTheLevelOrPay) {
  const struct {
    LevelLogicType mode;
    const char* result;
    int32_t gold;
  } kCases[] = {{LevelLogicType::WorldBossType, "won", 10}, {LevelLogicType::TeamworkType, "goes on", 17}};
  for (const auto& [mode, result, gold] : kCases) {
    SCOPED_TRACE(static_cast<int32_t>(mode));
    ModeWorld world(mode);
    world.Param(FuncIdDef::TeamModeReviveAddSun, 7);
    // A wait long enough that the battle is still open when the revival comes, one frame after the
    // death.
    world.Param(FuncIdDef::BattleMaxWaitReviveTime, 9);
    world.PlayerRecord().AddMaxReliveCnt = 1;
    // The comma makes Hero() run first, so the battle has begun and its logic exists before the
    // pointer is read.
    BattleLevelLogic& logic = *(world.Hero(), world.Context().logic);
    // Reviving a hero who is alive must not use up the one revival he has.
    logic.RelivePlayer(world.Player(), 1);
    EXPECT_EQ(world.Player().ReliveNum, 0) << "he lives";
    world.Hit(*world.Context().actorMgr->GetAllActorsBySide(ActorEntitySide::SideDef)[0], world.Hero(),
              {.damage = 100});
    // The death has to be processed in a frame before the revival can apply to it.
    world.Frames(1);
    logic.RelivePlayer(world.Player(), 1);
    EXPECT_FALSE(world.Player().IsDied());
    EXPECT_STREQ(world.Result(), result);
    EXPECT_EQ(world.Player().Gold(), gold);
  }
}

TEST(LevelModes, ARevivalBringsStolenPlantsAlong) {
  ModeWorld world(LevelLogicType::Replica);
  world.Param(FuncIdDef::BattleMaxWaitReviveTime, 9);
  world.PlayerRecord().AddMaxReliveCnt = 1;
  world.Start();
  ActorEntityMgr& actors = *world.Context().actorMgr;
  // The plant is created directly as an actor of the player's side, without going through the
  // board, so an item found waiting at the end must come from the revival.
  ActorEntity& plant = *actors.CreateActorEntity(
      ActorEntityCreateData::CreatePlantCreateData({}, ActorEntitySide::SideAtk, world.Player()));
  auto& thief = static_cast<MonsterEntity&>(*actors.GetAllActorsBySide(ActorEntitySide::SideDef)[0]);
  thief.StealingPlant({&plant}, 10);
  // The thief strikes the hero down while he still holds the plant.
  world.Hit(thief, world.Hero(), {.damage = 100});
  world.Frames(1);
  world.Context().logic->RelivePlayer(world.Player(), 1);
  EXPECT_STREQ(world.Result(), "won");
  EXPECT_EQ(world.Player().m_mergeMgr->SnapAwaitingItems().size(), 1);
}

// When all heroes are down, the team loses only if a wave is there; between two waves it wins.
TEST(LevelModes, TeamsFallTogether) {
  for (bool isBetweenWaves : {false, true}) {
    ModeWorld world(LevelLogicType::TeamworkType);
    PlayerEntity& hero = world.Hero();
    for (int32_t frame = 0; frame < 10; ++frame) {
      // Killing in every frame keeps the field empty. Ten frames end long before the second wave
      // comes at one second, so the hero falls between two waves.
      if (isBetweenWaves) world.KillMonsters();
      world.Frames(1);
    }
    // The team has just this one hero, so his fall is the fall of all.
    hero.Data->SetHP(0, false);
    world.Frames(1);
    EXPECT_STREQ(world.Result(), isBetweenWaves ? "won" : "lost");
  }
}

// Team hell pays 10 at the start and 5 for each further wave, up to 35 in all. A player who had 22
// stands at 32 after the start, so the next payment shrinks to 3 and the one after it to nothing:
// 10, 13, 13. The tower pays at the start alone: 10 if the climb began in chapter 1, otherwise 30
// or whatever the maximum leaves.
TEST(LevelModes, PayForWavesAndClimbs) {
  struct Case {
    LevelLogicType mode;
    int32_t beginChapter, had;
    const char* gold;  // at the start and after each second
  };
  const Case cases[] = {
      {LevelLogicType::TeamHellType, 0, 0, "10 15 20 "},  {LevelLogicType::TeamHellType, 0, 22, "10 13 13 "},
      {LevelLogicType::ElementTower, 1, 0, "10 10 10 "},  {LevelLogicType::ElementTower, 9, 0, "30 30 30 "},
      {LevelLogicType::ElementTower, 9, 15, "20 20 20 "},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.gold);
    ModeWorld world(each.mode);
    world.Param(FuncIdDef::ElementTowerAotuNextAddGold, 30);
    world.Param(FuncIdDef::ElementTowerMaxGetGoldCnt, 35);
    // Team hell reads its sums from a table of its own, not from the general parameters.
    for (const auto& [id, value] :
         {std::pair(TeamHellBattleFuncIdDef::MaxGetGoldCnt, 35), {TeamHellBattleFuncIdDef::AotuNextAddGold, 5}}) {
      world.Row<TeamHellBattleFuncConfig>([id = id, value = value](auto& row) {
        row.FuncID = id;
        row.FuncParam = value;
      });
    }
    world.startParam.m_beginChapterID = each.beginChapter;
    world.PlayerRecord().GetGoldSum = each.had;
    // Begins the battle, now that everything it reads is set.
    world.Hero();
    std::string gold;
    for (int32_t second = 0; second < 3; ++second) {
      // Read before the monsters die, so the first number is the payment at the start alone.
      gold += std::to_string(world.Player().Gold()) + " ";
      world.KillMonsters();
      world.Seconds(1);
    }
    EXPECT_EQ(gold, each.gold);
  }
}

TEST(LevelModes, LeagueBossesLeaveTimeForTheNextStage) {
  // Stage 2 isn't the first, so the limit must come from the 37 seconds carried over. The 2
  // seconds of the configuration row would have run out by now.
  ModeWorld world(LevelLogicType::LeagueBoss, 0, 2);
  world.startParam.m_leftBattleFightTime = 37;
  world.Hero();
  world.Seconds(3);
  // 37 less the 3 seconds of fighting leaves 34.
  EXPECT_EQ(world.Context().logic->SnapLeftBattleTime(), 34u);
}

TEST(LevelModes, DuelsEndWhenASideIsDown) {
  for (bool attackersFall : {false, true}) {
    ModeWorld world(LevelLogicType::PVPType);
    world.Param(FuncIdDef::PVPFightEndDelayTime, 1);
    // The second player starts as a copy of the first and needs a role ID of his own to be told
    // apart.
    world.startParam.m_battlePlayerCreateParam.resize(2, world.PlayerRecord());
    world.PlayerRecord(1).roleId = 1002;
    world.Hero();
    BattleLevelLogic& logic = *world.Context().logic;
    EXPECT_TRUE(logic.CanAttack);
    // The one who falls is brought down in every respect: the state, the HP and the HP count.
    world.Kill(*world.Player(attackersFall ? 0 : 1).MainPlayerEntity());
    world.Player(attackersFall ? 0 : 1).MainPlayerEntity()->Data->SetHP(0, true);
    world.Player(attackersFall ? 0 : 1).MainPlayerEntity()->Data->SetHpCount(0);
    world.Frames(1);
    // The fall stops the attacks at once, but the result waits for the delay of one second set
    // above.
    EXPECT_FALSE(logic.CanAttack);
    EXPECT_STREQ(world.Result(), "goes on");
    world.Seconds(1);
    world.Frames(1);
    // The result is seen from the first player's side: his fall loses the duel, and the other's
    // wins it.
    EXPECT_STREQ(world.Result(), attackersFall ? "lost" : "won");
  }
}

}  // namespace
}  // namespace BattleCore
