/*
 * Checks BattleHelper against messages and snapshots that are filled from a fixed random seed, so
 * a failure repeats. A start message goes to the battle's form and back, and the two messages are
 * compared as printed text. For the end of a battle, a snapshot is written into a message, one
 * value of the message is changed, and the comparison has to name that change. Captured log text
 * shows which values were reported.
 */
#include "client/battle/wire/battle_helper.h"

#include <gtest/gtest.h>

#include <set>
#include <sstream>

#include "base/codec/pb_print.h"
#include "base/codec/record_codec.h"
#include "base/codec/record_samples.h"
#include "core/log/b_logger.h"
#include "core/log/test_log.h"
#include "proto/attribute.h"
#include "proto/battle_check.h"
#include "proto/battle_player.h"
#include "proto/battle_run.h"
#include "proto/battle_start.h"

namespace {

using namespace BattleCore;

// Collects what BLogger writes while it lives. Where it is declared in a test matters: lines
// logged before it are not in its text.
struct CoreLog : TestLog {
  CoreLog() {
    BLogger::SetLogHandler(this);
    BLogger::SetLevel(31);
    Take();
  }
  ~CoreLog() override { BLogger::SetLevel(0); }
};

std::vector<std::string> Lines(const ProtoBase::ProtoBaseStruct& record) {
  ProtoBase::PbPrintBuf shown;
  ProtoBase::PrintRecord(shown, record.Table(), &record, 0, u'\n');
  std::istringstream text(shown.getVisualBuf());
  std::vector<std::string> lines;
  for (std::string line; std::getline(text, line);) lines.push_back(line);
  return lines;
}

// The names of all fields in which the two records differ.
std::string Different(const ProtoBase::ProtoBaseStruct& a, const ProtoBase::ProtoBaseStruct& b) {
  // Lines are matched by position, so the names are reliable only if both records print equally
  // many lines. The set sorts the names and drops repeats, and a space follows each one, also the
  // last.
  const auto before = Lines(a), after = Lines(b);
  EXPECT_EQ(before.size(), after.size());
  std::set<std::string> names;
  for (size_t i = 0; i < std::min(before.size(), after.size()); ++i) {
    const std::string& line = before[i];
    // The name starts after the indentation and ends at a colon, a bracket or a space: "  Level:
    // 5" would give "Level".
    const size_t name = line.find_first_not_of(' ');
    if (line != after[i]) names.insert(line.substr(name, line.find_first_of(":[ ", name) - name));
  }
  std::string all;
  for (const std::string& name : names) all += name + " ";
  return all;
}

// Except for fields that the battle doesn't use, and for numbers that have fewer bits there.
TEST(BattleHelper, AStartComesBackAsItWas) {
  net::CSBattleLevelStartParam sent, back;
  std::mt19937 random(1);
  ProtoBase::FillRecord(sent.Table(), &sent, random);
  // Flags have to be 1 to survive the trip. The next test sends IsGuide as 2 and gets 0.
  sent.IsGuide = sent.MultiPlayerBattle = 1;
  sent.GamePlayData->WorldBossData->HpBarNumBase = -5;
  for (int32_t i = 0; i < sent.PlayerCount; ++i) {
    net::CSBattlePlayerBaseData& base = *sent.PlayerData[i]->PlayerBaseData;
    base.BattleEquipGemData->EquipCnt = base.TalentData->SpecialCount = 0;
    base.FuWeiCnt = 64;
    net::CSLevelActorRunData& run = *sent.PlayerData[i]->PlayerRunData;
    run.GPSkillCacheCnt = 30;
    run.CacheSkillCnt = 0;
    // Gives -1, -2 and so on. run_check.cpp compares such keys as uint64_t, so the sign bit must
    // not get lost on the way.
    for (int32_t j = 0; j < run.BuildGroupKeyCount; ++j) run.BuildGroupKeyLists[j] = -1 - j;
    for (int32_t j = 0; j < run.PetRunDataCnt; ++j) run.PetRunDataList[j]->IsDead = 1;
  }
  BattleHelper::ConvertInputParamToCsParam(BattleHelper::CreateBattleParam(sent), back);
  // Fps and RandomSeed are here because ConvertInputParamToCsParam leaves them to its caller. A
  // new name in this list means that a field no longer survives the trip.
  EXPECT_EQ(Different(sent, back), "BagFashionID Fps MaxNormalID PlayerIsXiaKe RandomSeed WallFashionID ");
}

TEST(BattleHelper, MessagesThatNobodyPackedAreReadWithinBounds) {
  net::CSBattleLevelStartParam start;
  start.IsGuide = 2;
  start.PlayerCount = 3;
  start.LevelConfig->FreqLimitCfgCnt = 99;
  net::CSLevelActorRunData& run = *start.PlayerData[0]->PlayerRunData;
  run.PlantRunDataCnt = 1;
  // Both entries keep the same monster, so they are merged into one with the damage 5 + 5 = 10.
  run.PlantRunDataList[0]->DamageCnt = 2;
  for (int32_t i : {0, 1}) run.PlantRunDataList[0]->DamageDataList[i]->Damage = 5;
  const StartLevelParam param = BattleHelper::CreateBattleParam(start);
  EXPECT_EQ(param.IsGuide, 0);
  ASSERT_EQ(param.m_battlePlayerCreateParam.Count(), 2);
  EXPECT_EQ(param.m_freqLimitCfgList.Count(), 20);
  const List<MonsterDamageData>& damages = param.m_battlePlayerCreateParam[0].PlantRunData[0].DamageDataList;
  ASSERT_EQ(damages.Count(), 1) << "one kind of monster";
  EXPECT_EQ(damages[0].Damage, 10);
}

// A snapshot and the message made from it. They agree at first, so a test that changes one value
// knows the only difference.
struct Ended {
  BattleRuntimeCheckSnap snap;
  net::CSBattleRunCheckData check;

  Ended() {
    std::mt19937 random(1);
    ProtoBase::FillRecord(BattleRuntimeCheckSnap::kTable, &snap, random, 2);
    for (BattlePlayRuntimeData& player : snap.m_listPlayerData) {
      // The second key has all 64 bits set, which checks keys that don't fit a signed number. The
      // case "a build" changes this one.
      player.m_buildGroupKeyLists = {7, ~0ull};
      player.m_plantRunData.resize(1);
      player.m_plantRunData[0].DamageDataList.resize(2);
      player.m_petEntityRunData.resize(1);
      // The comparison takes only a recorded 1 as dead, so the pets have to be dead here for the
      // case that records a 2 to differ.
      for (PetRunData& pet : player.m_petEntityRunData) pet.IsDead = 1;
    }
    // Has to come last: the message must contain the lists set above.
    BattleHelper::ConvSnap2Cs(snap, check);
  }
};

TEST(BattleHelper, ListsThatAreTooLongStayEmpty) {
  // Declared before Ended, whose constructor already converts a snapshot. That conversion must not
  // log anything.
  CoreLog log;
  Ended ended;
  ASSERT_EQ(ended.check.PlayerCount, 2);
  EXPECT_EQ(log.Take(), "");
  BattlePlayRuntimeData& player = ended.snap.m_listPlayerData[0];
  player.m_AwaitingItemList.resize(51);
  // Exactly as many as fit, so this list is kept, while the 51 waiting items above are dropped as
  // a whole.
  player.m_gridPlantData.resize(50);
  player.m_plantRunData.resize(1);
  player.m_plantRunData[0].DamageDataList.resize(4);
  net::CSBattleRunCheckData check;
  BattleHelper::ConvSnap2Cs(ended.snap, check);
  const net::CSBattlePlayerRunData& data = *check.PlayerRunData[0];
  EXPECT_EQ(data.AwaitItemCnt, 0);
  EXPECT_EQ(data.GridPlantCnt, 50);
  EXPECT_EQ(data.PlantRunDataList[0]->DamageCnt, 0);
  // A list that was dropped doesn't stop the conversion: the other fields are still written.
  EXPECT_EQ(data.TaskEventData->WishCnt, player.TaskEventData.WishCnt);
  EXPECT_EQ(log.Take(),
            "WARNING:memData.m_AwaitingItemList.Count > csData.AwaitItemList.Length. 51:50\n"
            "WARNING:DamageCnt > csDataDamageDataList.Length. 4:3\n");
}

TEST(BattleHelper, TheFirstDifferenceOfARepeatedBattleIsFound) {
  using enum net::CSBattleCheckResult;
  const struct {
    const char* name;
    void (*change)(Ended&);
    net::CSBattleCheckResult result;
    // The number of log lines. Values compared as a group are logged together, so one wrong key of
    // a limit gives four.
    int32_t warnings;
  } kCases[] = {
      {"the same", [](Ended&) {}, CS_BATTLE_CHECK_OK, 0},
      {"gold before level", [](Ended& e) { ++e.check.PlayerRunData[0]->Gold, ++e.check.PlayerRunData[0]->Level; },
       CS_BATTLE_CHECK_PLAYER_GOLD_ERR, 1},
      {"players before monsters", [](Ended& e) { ++e.check.MonsterCount, ++e.check.PlayerRunData[1]->Chip; },
       CS_BATTLE_CHECK_PLAYER_CHIP_ERR, 1},
      {"monsters", [](Ended& e) { ++e.check.MonsterCount; }, CS_BATTLE_CHECK_MONSTER_COUNT_ERR, 1},
      {"a limit", [](Ended& e) { ++e.check.PlayerRunData[0]->FreqLimitList[0]->Key; },
       CS_BATTLE_CHECK_PLAYER_FREQLIMITRUNDATA_ERR, 4},
      {"a build", [](Ended& e) { ++e.check.PlayerRunData[0]->BuildGroupKeyLists[1]; },
       CS_BATTLE_CHECK_PLAYER_BUILDGROUPKEYLISTS_ERR, 1},
      {"a damage", [](Ended& e) { ++e.check.PlayerRunData[0]->PlantRunDataList[0]->DamageDataList[0]->Damage; },
       CS_BATTLE_CHECK_PLAYER_FIGHT_PLANT_DAMAGE_ERR, 1},
      {"a pet that is half dead", [](Ended& e) { e.check.PlayerRunData[0]->PetRunDataList[0]->IsDead = 2; },
       CS_BATTLE_CHECK_PET_ENTITY_HP_ERR, 1},
      {"a task", [](Ended& e) { ++e.check.PlayerRunData[1]->RewardTaskDataList[1]->State; },
       CS_BATTLE_CHECK_REWARD_TASK_ERR, 1},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.name);
    Ended ended;
    each.change(ended);
    CoreLog log;
    // 103 against 100 frames is still within the tolerance, so the result comes from the changed
    // value.
    EXPECT_EQ(BattleHelper::CheckResult(ended.snap, 103, 100, ended.check), each.result);
    const std::string lines = log.Take();
    EXPECT_EQ(std::count(lines.begin(), lines.end(), '\n'), each.warnings) << lines;
    // With four frames too many, the frame count is reported whatever else differs, because it is
    // checked first.
    EXPECT_EQ(BattleHelper::CheckResult(ended.snap, 104, 100, ended.check), CS_BATTLE_CHECK_FRAMECOUNT_ERR);
  }
}

}  // namespace
