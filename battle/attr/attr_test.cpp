/*
 * Checks in which order impacts change an attribute and that impacts taken back leave the base
 * values. Both tests apply the impacts to a record and compare what it then holds.
 */
#include <gtest/gtest.h>

#include "battle/attr/attr_impact.h"

namespace BattleCore {
namespace {

using Type = ActorAttrDataType;
constexpr auto kAdd = ActorAttrAddType::ABSOLUTE_VAL;
constexpr auto kShare = ActorAttrAddType::SUM_PERCENT_VAL;
constexpr auto kTimes = ActorAttrAddType::MUL_PERCENT_VAL;

struct Change {
  ActorAttrAddType addType;
  FP value;
};

TEST(Attributes, ImpactsApplyInThreeStages) {
  struct Case {
    Type type;
    FP base;
    std::vector<Change> changes;
    FP expected;
  };
  const FP tenth = FP::EN1;
  // Shares of one kind add up: 0.1 and 0.2 give 1.3, not 1.1 * 1.2 = 1.32. The second case lists
  // its changes backwards, as the kind alone sets the order: (1 + 1) * 1.5 * 1.5 = 4.5. For whole
  // attributes, 9.5 becomes 9, and 3 * 1.5 is cut to 4 before the next share makes it 6.
  const Case cases[] = {
      {Type::SkillCD, 1, {{kShare, tenth}, {kShare, 2 * tenth}}, 1 + 3 * tenth},
      {Type::SkillCD, 1, {{kTimes, FP::Half}, {kShare, FP::Half}, {kAdd, 1}}, FP(45) / 10},
      {Type::Atk, 10, {{kAdd, FP::Half}}, 10},                      // whole ones are cut down,
      {Type::Atk, 10, {{kAdd, -FP::Half}}, 9},                      // also below a whole number
      {Type::Atk, 3, {{kShare, FP::Half}, {kTimes, FP::Half}}, 6},  // and after each stage
      {Type::Atk, 10, {{ActorAttrAddType::INVAL_VAL, 5}, {ActorAttrAddType::SUM_OTHER_PERCENT_VAL, 5}}, 10},
      {Type::ShowAtkSpeed, 0, {{kAdd, 5}}, 0},
  };
  for (const Case& each : cases) {
    ActorAttrData record;
    record.SetAttr(each.type, each.base);
    ActorAttrImpactMgr impacts;
    for (const Change& change : each.changes) impacts.AddAttrImpact(each.type, change.addType, change.value);
    impacts.RefreshFinalAttr(record);
    EXPECT_EQ(record.GetAttr(each.type), each.expected) << static_cast<int>(each.type);
  }
}

TEST(Attributes, AnImpactTakenBackLeavesNothing) {
  // The templates accept any row type with these three members. The defaults add a half to
  // attribute 13, CritRatio.
  struct Row {
    int16_t DataType = 13;
    uint8_t AddType = 1;
    FP Value = FP::Half;
  };
  // The second row has a value but names no attribute, so it is dropped. The third adds 7 to Atk.
  const Row rows[] = {Row(), {.DataType = 0}, {.DataType = 1, .Value = 7}};
  ActorAttrImpactMgr impacts;
  impacts.AddAttrImpact(rows);
  ActorAttrData record;
  impacts.RefreshFinalAttr(record);
  EXPECT_EQ(record.CritRatio, FP::Half);
  EXPECT_EQ(record.Atk, 7);
  for (const Row& row : rows) impacts.RmvAttrImpact(row);
  // Resets the record but not the impacts: their entries remain with sums of zero, and applying
  // them must change nothing.
  record.ClearAttr();
  impacts.RefreshFinalAttr(record);
  EXPECT_EQ(record, ActorAttrData());
}

}  // namespace
}  // namespace BattleCore
