/*
 * Runs a real battle on the smallest set of tables that lets a level begin. The constructor only
 * fills rows and the start record; the battle itself is made by the first call that needs it,
 * since actors, frames and the context are reached through Start. Rows added later set a flag, and
 * UpdateConfig turns them into a fresh ConfigSet before anything looks them up. The battle reports
 * into m_reported, and random numbers are counted as the difference from the last count seen.
 */
#include "battle/testing/test_world.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/buff.h"

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/config/level.h"
#include "battle/config/monster.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/config/player.h"
#include "battle/display/skill_disp.h"
#include "battle/display/trigger.h"
#include "battle/lut/built_lut.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {
namespace {

constexpr uint32_t kLevel = 1, kMap = 1, kPath = 1, kModel = 1;

// A bar count of 0 becomes 1, so a test may name only the attributes it cares about.
ActorAttrData WithABar(ActorAttrData attributes) {
  if (attributes.HpCount == 0) attributes.HpCount = 1;
  return attributes;
}

}  // namespace

TestWorld::TestWorld() {
  LoadBuiltLut();
  m_tables.AddEmpty<BuffConfig>();
  Param(FuncIdDef::GridSize, 1);
  Param(FuncIdDef::DefaultMaleModelID, kModel);
  Param(FuncIdDef::BattlePlayerMaxMP, 100);
  Row<LevelBaseConfig>([](auto& row) {
    row.LevelID = kLevel;
    row.ChapterID = 1;
    row.Stage = 1;
  });
  Row<ChapterConfig>([](auto& row) {
    row.ChapterID = 1;
    row.MapID = kMap;
    row.StageCount = 1;
  });
  Row<LevelMapConfig>([](auto& row) {
    row.MapID = kMap;
    row.PathList[0] = kPath;
    row.BattleZoneInfos[0].GridXY.X = row.BattleZoneInfos[0].GridXY.Y = 5;
  });
  Row<MonsterPathConfig>([](auto& row) { row.ID = kPath; });
  Row<LevelWaveConfig>([](auto& row) {  // a wave without monsters that never ends
    row.LevelID = kLevel;
    row.WaveID = 1;
    row.PathID = kPath;
  });
  Row<ModelConfig>([](auto& row) {
    row.ModelID = kModel;
    row.ModelScale = 1;
    row.CapsuleRadius = row.CapsuleHeight = FP::Half;
  });
  Row<PlayerModelPairConfig>([](auto& row) {
    row.BodyType = 1;
    row.ModelID = kModel;
  });
  Row<WeaponClothModelConfig>([](auto& row) { row.ModelID = kModel; });
  Row<MonsterCfg>([](auto& row) {
    row.MonsterID = 1;
    row.ModelID = kModel;
  });

  startParam.m_levelID = kLevel;
  startParam.m_mapID = kMap;
  startParam.m_battlePlayerCreateParam.resize(1);
  PlayerRecord().roleId = 1001;
  PlayerRecord().m_baseAttrData.Hp = 100;
}

// Members are destroyed in reverse order, so m_battle, declared last, goes while the configs, the
// step and the report text it may use still exist.
TestWorld::~TestWorld() = default;

void TestWorld::UpdateConfig() {
  // Reading the flag also clears it, so many rows added in a row cost one new set.
  if (!std::exchange(m_isConfigNew, false)) return;
  // The new set is appended and the older ones stay owned here, which keeps pointers into them
  // good. A running battle is moved over to the newest.
  m_configs.push_back(std::make_unique<ConfigSet>(m_tables));
  if (m_battle) m_battle->Context().cfg = m_configs.back().get();
}

// Only the call that begins the level uses the source; later calls bring the config up to date and
// return the same battle.
Battle& TestWorld::Start(BattleInput& source) {
  UpdateConfig();
  if (m_battle) return *m_battle;
  // Reporter is a private base, so the pointer has to be converted here, inside the class;
  // make_unique could not do it.
  m_battle = std::make_unique<Battle>(*m_configs.back(), 30, 1, static_cast<Reporter*>(this));
  if (!m_battle->StartLevel(startParam, source, step))
    throw GameError("the test's level can't begin: " + m_reported);
  // Frames calls Start again, which returns early because m_battle is already set.
  Frames(5);  // the hero appears for a tenth of a second
  // What the start itself reported and drew is dropped, so a test's first Reported and Draws cover
  // only its own doings.
  m_reported.clear();
  Draws();
  return *m_battle;
}

// Each call replaces the base attributes of the same hero, also one without arguments. They are
// marked dirty before SetInitHP, so that the hit points are filled from the new values.
PlayerEntity& TestWorld::Hero(const ActorAttrData& attributes) {
  Start();
  PlayerEntity& hero = *Player().MainPlayerEntity();
  hero.Data->BaseData() = WithABar(attributes);
  hero.Data->MarkBaseImpactDirty();
  hero.SetInitHP();
  return hero;
}

ActorEntity& TestWorld::Monster(const ActorAttrData& attributes, TSVector position, uint32_t monsterID) {
  Start();
  UpdateConfig();
  MonsterCreateParam param;
  param.m_monsterID = monsterID;
  // The monster is created as a summoned one, with its attributes handed over in the parameters
  // rather than in a table row.
  param.SkillSummon = true;
  param.m_summonAttr = std::make_unique<ActorAttrData>(WithABar(attributes));
  auto data = ActorEntityCreateData::CreateMonsterCreateData(std::move(param), ActorEntitySide::SideDef, Player());
  data.SetBornPos(position, TSVector::back);
  return *Context().actorMgr->CreateActorEntity(std::move(data));
}

BattlePlayer& TestWorld::Player(int32_t index) { return *Context().playerMgr->GetPlayerByIdx(index); }

// Each call takes the next id, from 1 on, so two buffs with equal content are still different
// kinds. Both rows must carry that id.
int32_t TestWorld::Buff(ActorEntity& bearer, const BuffRow& buff, ActorRef caster) {
  const int32_t id = ++m_lastBuffId;
  Row<BuffConfig>([&](auto& row) {
    row.BuffID = id;
    // Zero and negative durations both give a buff without end.
    row.TimeType = buff.seconds > FP::Zero ? BuffTimeType::BUFF_TIME_DURING : BuffTimeType::BUFF_TIME_INFINIT;
    row.ReplaceType = buff.replace;
    row.State.StateID = buff.state;
  });
  Row<BuffAttrConfig>([&](auto& row) {
    row.BuffID = id;
    row.StackNum = 1;
    row.DurTime = buff.seconds;
    row.DotDamageData = buff.dot;
    row.DotTickConfig = buff.tick;
    row.FuncData.FuncId = static_cast<int32_t>(buff.func);
    // Lists shorter than the row's arrays leave the remaining entries at their defaults.
    for (size_t i = 0; i < buff.params.size(); ++i) row.FuncData.FuncParam[i] = buff.params[i];
    for (size_t i = 0; i < buff.attributes.size(); ++i) row.AttrData[i] = buff.attributes[i];
  });
  // The battle must hold a config with the new id before AddBuff is given it.
  UpdateConfig();
  bearer.BuffMgr->AddBuff(id, caster ? caster : bearer, buff.source, buff.stacks);
  return id;
}

// One number serves as the skill's id and as the name of its elements: the first call gives 101
// and the record "SkillDisp/101". Ids already set in the argument are overwritten.
uint32_t TestWorld::Skill(SkillDispData elements, SkillBaseConfg skill) {
  skill.SkillID = skill.SkillDispID = ++m_lastSkillId;
  if (skill.SkillType == SkillType::ACTIVE_SKILL && elements.m_allElemAnimation.empty()) {
    elements.m_allElemAnimation.resize(1);
    elements.m_allElemAnimation[0].m_animatorId = 1;
    elements.m_allElemAnimation[0].m_animatorTime.m_durTime = 1;
  }
  m_tables.AddFile(Format("SkillDisp/{0}", skill.SkillDispID), elements);
  Row<SkillBaseConfg>([&](auto& row) { row = skill; });
  UpdateConfig();
  return skill.SkillID;
}

void TestWorld::Hit(ActorEntity& caster, ActorEntity& target, DamageInfo damage, const SkillImpactSource& source) {
  SkillImpactData impact;
  // The damage goes in as given. Note that the target comes before the caster in the call below.
  impact.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
  ActorEntityHelper::SendSkillImpacted(target, caster, damage, impact, source);
}

std::string TestWorld::Bullets() {
  const auto rounded = [](FP value) { return FP::Round(value).AsInt(); };
  std::string text;
  for (const Bullet* bullet : Context().bulletMgr->GetBullets()) {
    // A bullet 1.5 along x and 2 along z from the hero reads as 15,20.
    const TSVector pos = (bullet->transform.Position() - Hero().Position()) * 10;
    const FP heading = 90 - TSQuaternionUtil::DirToYAxisDegree(bullet->transform.Forward());
    text += Format("{0},{1} {2}; ", rounded(pos.x), rounded(pos.z), rounded(heading));
  }
  return text;
}

// The frames that Start runs for the hero's appearance are not part of the count.
void TestWorld::Frames(int32_t count) {
  Start();
  for (int32_t i = 0; i < count; ++i) step.StepNext();
}

void TestWorld::Seconds(FP seconds) { Frames((seconds * Context().fps).AsInt()); }

uint64_t TestWorld::Draws() {
  const uint64_t all = Context().random.DrawCount();
  // The new total is stored while the old one is subtracted: with 9 seen and 12 drawn it answers
  // 3, and 0 if asked again at once.
  return all - std::exchange(m_drawsSeen, all);
}

void TestWorld::Report(ReportLevel level, const std::string& text) {
  // Information is left out, so an empty text means that nothing worse was reported.
  if (level != ReportLevel::Info) m_reported += text + "\n";
}

void TestWorld::ReportException(const std::string& place, const std::string& message) {
  m_reported += place + ": " + message + "\n";
}

}  // namespace BattleCore
