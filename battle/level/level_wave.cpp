/*
 * Carries one wave for one player from waiting to its end. LevelWave asks its WaveFuncBase on each
 * update whether it may start, then creates a WaveRefresh, which spawns the monsters at intervals
 * and decides when the wave is over. WaveRefresh learns of births and deaths through the events of
 * the actor manager, so it sees its own monsters the same way as those of other waves. When it
 * reports the end, LevelWave tells the wave function and drops it.
 */
#include "battle/level/level_wave.h"

#include "base/format.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/player_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/player_manager.h"

namespace BattleCore {
namespace {

// The values of WaveEndType in the wave table. With any other value Finish stays false, and the
// wave doesn't end by itself.
enum WaveEndType { kAllDead = 1, kAfterSeconds = 2, kAtOnce = 3 };

}  // namespace

WaveRefresh::WaveRefresh(BattleLevelLogic& logic, BattlePlayer& ownPlayer, const LevelWaveConfig& row)
    : m_ownLogic(logic),
      m_ownPlayer(ownPlayer),
      m_curWaveBaseConfig(row),
      m_pathConfig(logic.Context().cfg->Level.GetMonsterPathConfig(row.PathID)),
      m_monsterConfig(logic.Context().cfg->Monster.GetMonsterCfg(row.MonsterID)),
      m_startTime(logic.Context().time),
      m_refreshMonsterTime(row.IntervalTime) {
  if (!m_pathConfig) {
    Context().Report(ReportLevel::Fatal, Format("找不到波次怪物路径点配置表! 路径点ID:{0}", row.PathID));
  }
  if (!m_monsterConfig && row.MonsterNum > 0) {
    Context().Report(ReportLevel::Fatal, Format("找不到波次怪物配置表! 怪物ID:{0}", row.MonsterID));
  }
  // If either config is missing the maximum stays 0, so OnUpdate returns before the null pointers
  // are used. Such a wave with end type 1 is over at once and doesn't block the level.
  if (m_pathConfig && m_monsterConfig) m_monsterNumMax = row.MonsterNum;
  Context().actorMgr->OnActorDieAction.Add<&WaveRefresh::OnActorDie>(this);
  Context().actorMgr->OnActorCreate.Add<&WaveRefresh::OnActorCreate>(this);
}

// The events hold a pointer to this object, so both handlers have to go before it does.
WaveRefresh::~WaveRefresh() {
  Context().actorMgr->OnActorDieAction.Remove<&WaveRefresh::OnActorDie>(this);
  Context().actorMgr->OnActorCreate.Remove<&WaveRefresh::OnActorCreate>(this);
}

BattleContext& WaveRefresh::Context() const { return m_ownLogic.Context(); }

// The first monster comes at once. The time beyond an interval is lost, not kept for the next one.
void WaveRefresh::OnUpdate() {
  if (m_bornMonsterNum >= m_monsterNumMax) return;
  m_refreshMonsterTime += Context().deltaTime;
  if (m_refreshMonsterTime < m_curWaveBaseConfig.IntervalTime) return;
  SpawnNextMonster();
  // The time starts again even if no monster could be created, so the next try comes a full
  // interval later.
  m_refreshMonsterTime = FP::Zero;
}

void WaveRefresh::SpawnNextMonster() {
  TSVector pos(m_pathConfig->MonsterPos.X, 0, m_pathConfig->MonsterPos.Y);
  // A shared row has one position for all players, which is mirrored to fit the player's side of
  // the map. A row for a single player is used as it stands.
  if (m_curWaveBaseConfig.BelongIdx == 0) {
    pos = m_ownLogic.GetMapInfo().PosToFlip(pos, m_ownPlayer.FlipX, m_ownPlayer.FlipY);
  }
  // Each axis gets its own offset, so the monsters scatter over a square. The draws come from the
  // battle's random numbers: x has to stay before z to keep the same results.
  pos.x += Context().Next(-m_pathConfig->MaxRadius, m_pathConfig->MaxRadius);
  pos.z += Context().Next(-m_pathConfig->MaxRadius, m_pathConfig->MaxRadius);
  SpawnMonsterNormal(pos, m_ownPlayer.MainPlayerEntity());
}

void WaveRefresh::SpawnMonsterNormal(TSVector pos, ActorRef target) {
  const LevelWaveConfig& row = m_curWaveBaseConfig;
  const MonsterCfg& monster = *m_monsterConfig;
  MonsterCreateParam param;
  param.m_monsterID = monster.MonsterID;
  param.m_isShareWave = row.BelongIdx == 0;
  // OnActorCreate recognises the monster by this number, so it has to be set before the actor is
  // created.
  param.m_waveID = row.WaveID;
  param.m_waveVisualID = row.VisualWaveID;
  if (const auto* drop = Context().cfg->DropItem.GetDropCfg(monster.DropItemID)) {
    param.m_dropItemGroupID = drop->ItemLibId;
    param.m_dropItemCount = drop->DropCnt;
    param.m_dropItemRatio = drop->DropRate;
  }
  param.m_pathID = row.PathID;
  param.m_buildPathType = BuildPathType::FromHead;
  param.m_exp = monster.DropExp;
  param.m_atkAddRate = row.AtkAddRate;
  param.m_hpAddRate = row.HpAddRate;

  auto data = ActorEntityCreateData::CreateMonsterCreateData(
      std::move(param), ActorEntityHelper::GetEnemySides(ActorEntitySide::SideAtk), m_ownPlayer);
  data.SetBornPos(pos, TSVector::back);
  ActorEntity* actor = Context().actorMgr->CreateActorEntity(std::move(data));
  // A failed creation isn't counted as born, so the wave still owes this monster and tries again.
  if (!actor) return;
  for (int32_t buffId : m_ownPlayer.m_GPSkillTempData->m_listMonsterBuffId) {
    actor->BuffMgr->AddBuff(buffId, *actor, BuffSource::None);
  }
  ++m_bornMonsterNum;
  actor->SetTarget(target);
}

bool WaveRefresh::Finish() const {
  switch (m_curWaveBaseConfig.WaveEndType) {
    // Both parts are needed: with 2 of 3 monsters born and already dead nobody is alive, but the
    // wave still has one to bring.
    case kAllDead: return m_bornMonsterNum >= m_monsterNumMax && m_monster.Count() == 0;
    // Counted from the start of the wave, not from its last monster. Monsters that weren't born by
    // then don't come any more.
    case kAfterSeconds: return Context().time - m_startTime >= FP(m_curWaveBaseConfig.EndParam);
    // LevelWave checks Finish before it updates the refresh, so a wave of this type ends without a
    // monster.
    case kAtOnce: return true;
    default: return false;
  }
}

void WaveRefresh::OnActorCreate(ActorEntity& actor) {
  const MonsterCreateParam* monster = actor.CreateData.m_monsterParam.get();
  // Actors that aren't monsters may have no monster param. The player isn't compared, so with a
  // shared row the monsters of the other players' waves count too.
  if (monster && monster->m_waveID == m_curWaveBaseConfig.WaveID) m_monster.Add(actor.ActorID);
}

void WaveRefresh::OnActorDie(ActorEntity& actor) { m_monster.Remove(actor.ActorID); }

LevelWave::LevelWave(LevelMonsterMgr& mgr, const LevelWaveConfig& row, BattlePlayer& ownPlayer)
    : m_monsterMgr(mgr),
      m_curWaveConfig(row),
      m_ownPlayer(ownPlayer),
      m_waveFunc(CreateWaveFunc(mgr, row, ownPlayer)) {}

LevelWave::~LevelWave() {
  // The refresh goes first, so that it no longer hears of actors while OnDestory runs.
  m_waveRefresh.reset();
  m_waveFunc->OnDestory();
}

void LevelWave::OnUpdate() {
  if (m_end) return;
  if (!m_isTrigger && m_waveFunc->Trigger()) CreteWave();
  if (!m_waveRefresh) return;
  if (!m_waveRefresh->Finish()) return m_waveRefresh->OnUpdate();
  // The refresh is still there during this call, so IsFinish already answers true to whoever asks
  // from inside it.
  m_waveFunc->OnWaveEnd();
  m_waveRefresh.reset();
  m_end = m_isFinish = true;
}

// Each player is paid for each wave. A row that all players share makes one wave per player, so it pays that
// often.
void LevelWave::CreteWave() {
  BattleLevelLogic& logic = m_monsterMgr.OwnLogic();
  m_isTrigger = true;
  // Set before OnWaveTrigger, which is handed this wave and may read the time.
  m_triggerTime = logic.Context().time;
  logic.OnWaveTrigger(*this);
  m_waveRefresh = std::make_unique<WaveRefresh>(logic, m_ownPlayer, m_curWaveConfig);
  if (m_curWaveConfig.AddGoldCnt <= 0) return;
  PlayerManager& players = *logic.Context().playerMgr;
  // With two players and 50 gold in a shared row, this runs once in each of the two waves, so 50
  // is paid out twice.
  players.AddGold(m_curWaveConfig.AddGoldCnt, false);
  players.SendPlayerVisualEvent(EntityVisualEvent::LEVEL_BEGIN_ADD_GOLD);
  players.SendPlayerVisualEvent(EntityVisualEvent::LEVEL_PLAYER_REFRESH_REQUIRED_CHG);
}

// m_isFinish stays false, so the manager removes the wave without noting it as beaten. Monsters it
// has already brought stay alive.
void LevelWave::TryCloseHideWave() {
  if (!CheckWaveIsHideWave()) return;
  m_waveRefresh.reset();
  m_end = true;
}

}  // namespace BattleCore
