// Skills that nobody would write: random elements with random values, cast by everybody at once. Whatever they do,
// the battle goes on, and goes the same way twice.
#include <gtest/gtest.h>

#include <cstring>
#include <random>

#include "base/codec/record_codec.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/config/buff.h"
#include "battle/display/skill_disp.h"
#include "battle/player/battle_player.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using ProtoBase::Field;
using ProtoBase::FieldForm;
using ProtoBase::FieldType;
using ProtoBase::RecordTable;

// Fills skills by way of the field tables, so a new field is tried without a change here. All
// choices come from one generator, so the seed decides the skill.
class RandomSkill {
 public:
  explicit RandomSkill(uint32_t seed) : m_random(seed) {}

  // The limit must not be 0. std::mt19937 yields the same numbers on every platform, which the
  // standard distributions do not promise.
  uint32_t Below(uint32_t limit) { return m_random() % limit; }

  SkillDispData Elements() {
    SkillDispData skill;
    auto* bytes = reinterpret_cast<char*>(&skill);
    for (uint32_t i = 0, count = 1 + Below(8); i < count; ++i) {
      const Field& kind = SkillDispData::kTable.Fields[Below(SkillDispData::kTable.FieldCount)];
      // The list is set to one record, so a kind that is picked twice does not get a second one.
      Change(*kind.Nested, static_cast<char*>(kind.List->Resize(bytes + kind.Offset, 1)));
    }
    return skill;
  }

 private:
  // Most values stay as authors find them.
  void Change(const RecordTable& table, char* record) {
    // Lists and text are left alone. Nested records are entered each time, so the chance of one in
    // four applies to each number by itself.
    for (uint32_t i = 0; i < table.FieldCount; ++i) {
      const Field& field = table.Fields[i];
      if (field.Form != FieldForm::One || field.Type == FieldType::Text) continue;
      char* place = record + field.Offset;
      if (field.Type == FieldType::Record) {
        Change(*field.Nested, place);
      } else if (Below(4) == 0) {
        SetNumber(field, place);
      }
    }
  }

  // Later lines overrule earlier ones: 0 to 3 for plain numbers, one of `times` for fixed point, 0
  // or 1 for a byte without names, and a listed value where there are names. The last copy takes
  // the first bytes of the 64-bit value, which are the low ones on a little-endian machine.
  void SetNumber(const Field& field, char* place) {
    const FP times[] = {0, FP::EN1, FP::Half, 1, 2, 5, -1, 90};
    int64_t value = Below(4);
    if (field.Type == FieldType::Fp) std::memcpy(&value, &times[Below(std::size(times))], sizeof value);
    if (field.Type == FieldType::U8 && !field.Names) value = Below(2);
    if (field.Names) value = field.Names->Values[Below(field.Names->Count)].Number;
    std::memcpy(place, &value, ProtoBase::NumberSize(field.Type));
  }

  std::mt19937 m_random;
};

struct Outcome {
  uint64_t hash = 0;
  std::string error;
};

Outcome Play(uint32_t seed) {
  RandomSkill random(seed);
  TestWorld world;
  std::vector<uint32_t> skills;
  for (int32_t i = 0; i < 3; ++i) {
    SkillBaseConfg config;
    config.SkillType = static_cast<SkillType>(random.Below(3));
    config.NoTargetCaster = 1;
    config.SkillDurationTime = 1;
    config.SkillCD = 1;
    config.AttrDamageData[0].AttrType = 1;
    config.AttrDamageData[0].Param1 = FP::EN1;
    skills.push_back(world.Skill(random.Elements(), config));
    world.Row<SubSkillConfg>([&](auto& row) {
      row.SkillID = skills.back();
      row.SkillDispID = static_cast<int32_t>(skills.back());
    });
  }
  const ActorAttrData strong{.Atk = 50, .Hp = 1000, .HitRatio = 1};
  for (int32_t i = 0; i < 5; ++i) world.Monster(strong, {FP::Half * i, 0, 1 - FP::Half * i});
  for (BuffStateID state :
       {BuffStateID::BUFF_STATE_STUN, BuffStateID::BUFF_STATE_BURN, BuffStateID::BUFF_STATE_NONE}) {
    world.Buff(world.Monster(strong), {.state = state, .seconds = 1});
  }
  std::vector<ActorEntity*> casters{&world.Hero(strong)};
  for (ActorEntity* monster : world.Context().actorMgr->GetAllActorsBySide(ActorEntitySide::SideDef)) {
    casters.push_back(monster);
  }
  const auto anySkill = [&] { return skills[random.Below(skills.size())]; };
  Outcome outcome;
  // Unless the battle breaks, there are 15 turns to cast, at frames 0, 10 and so on to 140, and
  // four merged skills, at 20, 60, 100 and 140.
  for (int32_t frame = 0; frame < 150 && !world.Start().IsBroken(); ++frame) {
    if (frame % 10 == 0) {
      ActorEntity& caster = *casters[random.Below(casters.size())];
      // May be the caster itself, or an actor that has already gone.
      const ActorRef target = casters[random.Below(casters.size())];
      if (!caster.IsDestroyed()) caster.Caster->PlaySkill(anySkill(), target);
    }
    if (frame % 40 == 20) {
      SubSkillMgr& subSkills = casters[0]->Caster->SubSkills;
      subSkills.StartMergeSkill(anySkill());
      subSkills.AddSubSkill(anySkill());
      subSkills.EndMergeSkill();
    }
    world.Frames(1);
    // The factor makes the order of the frames count, and a difference in one frame still shows at
    // the end when later states agree again. The sum may wrap around.
    outcome.hash = outcome.hash * 31 + world.Start().StateHash();
  }
  // Messages from a battle that has not broken are ignored, so complaints about odd values do not
  // fail the test.
  if (world.Start().IsBroken()) outcome.error = world.Reported();
  return outcome;
}

TEST(RandomSkills, NeverBreakABattle) {
  constexpr uint32_t kSeeds = 200;  // 3,000 take a few seconds, and are worth it after a change of the frameworks
  for (uint32_t seed = 0; seed < kSeeds; ++seed) {
    SCOPED_TRACE(seed);
    const Outcome first = Play(seed);
    EXPECT_EQ(first.error, "");
    // The second run builds its skills and its world anew, so a different hash means that
    // something besides the seed had a say.
    EXPECT_EQ(first.hash, Play(seed).hash);
  }
}

}  // namespace
}  // namespace BattleCore
