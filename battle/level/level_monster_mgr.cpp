/*
 * Turns the rows of a level's wave table into running waves and follows their monsters. OnUpdate
 * first updates the groups in m_triggerFuncList. Only when none is left does the clock
 * m_triggerTimer move on and let due rows become LevelWave objects. The waves are updated after
 * that, and ended ones leave the list. Actor events keep m_monsters and the path group counts
 * current, and kills bring drops and experience. Updates do nothing until StartSpawn has been
 * called.
 */
#include "battle/level/level_monster_mgr.h"

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/monster_entity.h"
#include "battle/board/battle_drop_item_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_wave.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {

LevelMonsterMgr::LevelMonsterMgr(BattleLevelLogic& logic, uint32_t levelID)
    : m_ownLogic(logic), m_context(logic.Context()) {
  // Only pointers to the rows are kept, so the table has to outlive this object. The list shrinks
  // as waves begin, which is why the total is taken right away.
  for (const LevelWaveConfig* row : m_context.cfg->Level.GetLevelWaves(levelID)) m_levelWaveConfigs.Add(row);
  m_totalWaveNum = m_levelWaveConfigs.Count();
  // A duel may have no rows and still gets its paths. For other levels this is fatal, and the path
  // list stays empty.
  if (m_levelWaveConfigs.Empty() && !logic.IsDuel()) {
    m_context.Report(ReportLevel::Fatal, Format("get level {0} monster wave fail", levelID));
    return;
  }
  InitPaths();
}
LevelMonsterMgr::~LevelMonsterMgr() = default;

void LevelMonsterMgr::InitPaths() {
  if (const ChapterConfig* chapter = m_ownLogic.GetCurChapterConfig()) {
    if (const LevelMapConfig* map = m_context.cfg->Level.GetMapCfg(chapter->MapID)) {
      for (uint32_t path : map->PathList) {
        if (path != 0) m_pathSortList.Add(path);
      }
    }
    if (m_pathSortList.Empty() && m_context.reporter) {
      m_context.reporter->ReportException("LevelMonsterMgr",
                                          Format("地图配置表:{0}, 没有配置任何路径点", chapter->MapID));
    }
  }
  // The safe path is the answer when there is nothing to choose from. It is the first row's path,
  // or the map's first path if that is 0 or there are no rows.
  if (!m_levelWaveConfigs.Empty()) m_safePathID = m_levelWaveConfigs[0]->PathID;
  if (m_safePathID == 0 && !m_pathSortList.Empty()) m_safePathID = m_pathSortList[0];
}

void LevelMonsterMgr::StartSpawn() {
  if (m_levelWaveConfigs.Empty()) return;
  m_triggerTimer = FP::Zero;
  m_startSpawn = true;
}

void LevelMonsterMgr::OnUpdate() {
  if (!m_startSpawn) return;
  // Running waves go on while the clock stands still. A wave created in this update also gets its
  // first update in it.
  if (!UpdateTriggerFuncs()) {
    m_triggerTimer += m_context.deltaTime;
    CreateDueWaves();
  }
  UpdateWaves();
}

// Updates the groups of waves. True while one of them holds the level's clock.
bool LevelMonsterMgr::UpdateTriggerFuncs() {
  for (int32_t i = 0; i < m_triggerFuncList.Count();) {
    // An ended group goes without another update, and i stays because the next group moves into
    // its place. If it was the last one, the clock runs again in this same update.
    if (m_triggerFuncList[i]->End()) {
      m_triggerFuncList.RemoveAt(i);
    } else {
      m_triggerFuncList[i++]->OnUpdate();
    }
  }
  return !m_triggerFuncList.Empty();
}

// Of rows that are due together the last one becomes a wave first.
void LevelMonsterMgr::CreateDueWaves() {
  // Going backwards lets RemoveAt drop a row without shifting those still to be checked. With rows
  // 1 and 2 both due at 1 second, wave 2 enters the list before wave 1.
  for (int32_t i = m_levelWaveConfigs.Count() - 1; i >= 0; --i) {
    const LevelWaveConfig& row = *m_levelWaveConfigs[i];
    if (m_triggerTimer < row.TriggerTime) continue;
    CreateWave(row);
    m_levelWaveConfigs.RemoveAt(i);
  }
}

void LevelMonsterMgr::CreateWave(const LevelWaveConfig& row) {
  int32_t number = 0;
  for (BattlePlayer* player : m_context.playerMgr->Players()) {
    ++number;
    // BelongIdx counts players from 1, and 0 means everybody. With two players, 0 makes two waves,
    // while 2 makes one for the second player.
    if (row.BelongIdx != 0 && row.BelongIdx != number) continue;
    m_levelWaveList.Add(std::make_unique<LevelWave>(*this, row, *player));
  }
}

void LevelMonsterMgr::UpdateWaves() {
  for (int32_t i = 0; i < m_levelWaveList.Count();) {
    if (!m_levelWaveList[i]->End()) {
      m_levelWaveList[i++]->OnUpdate();
      continue;
    }
    // The list may also run empty between two waves, so the flag needs both: this is the last wave
    // and no row is waiting.
    if (m_levelWaveList.Count() == 1 && m_levelWaveConfigs.Empty()) m_isFnish = true;
    const LevelWave& wave = *m_levelWaveList[i];
    // This has to happen before RemoveAt destroys the wave. A closed hidden wave isn't finished
    // and leaves no entry, so IsWaveFinish answers false for it.
    if (wave.IsFinish()) m_finishedWaves.Add({&wave.CurWaveCfg(), &wave.OwnPlayer()});
    m_levelWaveList.RemoveAt(i);
  }
}

// Creation passes 1 and death passes -1, so each entry is the number of living monsters of a
// group. Paths without a config or with group 0 aren't counted.
void LevelMonsterMgr::CountPath(const ActorEntity& monster, int32_t change) {
  const auto* path = m_context.cfg->Level.GetMonsterPathConfig(monster.CreateData.m_monsterParam->m_pathID);
  if (path && path->GroupID != 0) m_pathGroupNumDic[path->GroupID] += change;
}

void LevelMonsterMgr::OnActorCreate(ActorEntity& actor) {
  if (actor.ActorType() != ActorEntityType::eMonster) return;
  m_monsters.Add(&actor);
  CountPath(actor, 1);
  m_ownLogic.SendVisualEvent(EntityVisualEvent::LEVEL_LIVING_MONSTER_CNT_CHG, Queueing::Merge);
}

void LevelMonsterMgr::OnActorDie(ActorEntity& actor) {
  if (actor.ActorType() != ActorEntityType::eMonster) return;
  m_monsters.Remove(&actor);
  CountPath(actor, -1);
  m_ownLogic.SendVisualEvent(EntityVisualEvent::LEVEL_LIVING_MONSTER_CNT_CHG, Queueing::Merge);
}

void LevelMonsterMgr::OnActorKill(ActorRef, ActorEntity& victim) {
  if (!ActorEntityHelper::IsMonsterActor(victim)) return;
  // This random number once decided about gold, and nothing reads it now. Drawing it keeps all later draws as they
  // are.
  m_context.Next01();
  // The killer plays no part: each player on a side hostile to the victim gets the full
  // experience, and a drop for one of them is enough to set the flag.
  for (BattlePlayer* player : m_context.playerMgr->Players()) {
    if (!ActorEntityHelper::IsEnemySide(player->Side(), victim.Side)) continue;
    if (player->m_dropItemMgr->OnActorDie(victim)) m_waitToCollectDrop = true;
    player->AddExp(victim.CreateData.m_monsterParam->m_exp);
  }
}

bool LevelMonsterMgr::CheckAllNormalWaveEnd() const {
  if (CheckAllWaveEnd()) return true;
  for (const auto& wave : m_levelWaveList.Items()) {
    if (!wave->CheckWaveIsHideWave()) return false;
  }
  return true;
}

void LevelMonsterMgr::CheckWaveWarningCome() {
  for (const LevelWaveConfig* row : m_levelWaveConfigs) {
    if (row->WaveWarning != 1 && row->WaveWarning != 2) continue;
    m_ownLogic.SendVisualEvent(
        row->WaveWarning == 1 ? EntityVisualEvent::LEVEL_BOSS_COME : EntityVisualEvent::LEVEL_ELITE_MONSTER_COME,
        Queueing::Merge);
    return;
  }
}

void LevelMonsterMgr::AddBufToAllMonster(int32_t buffId) {
  for (ActorEntity* monster : m_monsters) monster->BuffMgr->AddBuff(buffId, *monster, BuffSource::None);
}

uint32_t LevelMonsterMgr::GetMaxMonsterNumPathID() const {
  uint32_t fullest = m_safePathID;
  int32_t most = 0;
  for (uint32_t path : m_pathSortList) {
    const int32_t count = m_pathGroupNumDic.Get(path);
    // A tie goes to the path listed first: counts of 2, 3 and 3 pick the second path. If no count
    // is above 0, the safe path stays.
    if (count <= most) continue;
    most = count;
    fullest = path;
  }
  return fullest;
}

uint32_t LevelMonsterMgr::GetRandomMonsterPathID() {
  if (m_pathSortList.Empty()) return m_safePathID;
  return m_pathSortList[m_context.Next(0, m_pathSortList.Count())];
}

bool LevelMonsterMgr::CheckHideWaveCanOpen() const {
  return m_curHideWaveOpenPlayerCnt >= m_context.playerMgr->GetPlayerCnt();
}

bool LevelMonsterMgr::CheckFinishHideWave() const {
  return m_curHideWaveFinishPlyaerCnt >= m_context.playerMgr->GetPlayerCnt();
}

void LevelMonsterMgr::CountHideWave(int32_t& count, bool inTime) {
  if (inTime) {
    ++count;
    return;
  }
  // One player who is too late closes the hidden waves of all players. Waves of other kinds ignore
  // the call.
  for (const auto& wave : m_levelWaveList.Items()) wave->TryCloseHideWave();
}

// Drops the waiting rows before the target and moves the clock to the earliest row left. With
// visual wave 2 at 200 and 3 at 300, a jump to 3 removes the first row and sets a clock of 5 to
// 300. Waves already running aren't touched.
void LevelMonsterMgr::JumpToVisualWave(int32_t toVisualID) {
  const int32_t old = m_ownLogic.GetCurVisualWave();
  FP earliest = FP::MaxValue;
  for (int32_t i = 0; i < m_levelWaveConfigs.Count();) {
    if (m_levelWaveConfigs[i]->VisualWaveID < toVisualID) {
      m_levelWaveConfigs.RemoveAt(i);
    } else {
      earliest = TSMath::Min(earliest, m_levelWaveConfigs[i++]->TriggerTime);
    }
  }
  // Max keeps the clock from going back to a row that was due earlier. With no rows left, earliest
  // is still FP::MaxValue and must not reach the clock.
  if (!m_levelWaveConfigs.Empty()) m_triggerTimer = TSMath::Max(m_triggerTimer, earliest);
  m_ownLogic.OnJumpVisualWave(old, toVisualID);
}

bool LevelMonsterMgr::IsWaveFinish(const LevelWaveConfig& row, const BattlePlayer& player) const {
  for (const auto& wave : m_levelWaveList.Items()) {
    if (&wave->CurWaveCfg() == &row && &wave->OwnPlayer() == &player) return wave->IsFinish();
  }
  return m_finishedWaves.Contains({&row, &player});
}

bool LevelMonsterMgr::IsWaveFuncLimitType(uint32_t waveID) const {
  for (const auto& wave : m_levelWaveList.Items()) {
    if (wave->CurWaveCfg().WaveID == waveID) return wave->WaveFunc().IsLimitTimeType();
  }
  return false;
}

LimitTimeInfo LevelMonsterMgr::GetWaveFuncLimitTimeInfo(uint32_t waveID) const {
  LimitTimeInfo info;
  for (const auto& wave : m_levelWaveList.Items()) {
    if (waveID != 0 && wave->CurWaveCfg().WaveID == waveID) info = wave->WaveFunc().GetLimitTimeInfo();
  }
  return info;
}

// The longest time for which a group still holds the clock. False when a group holds it for as long as its waves
// live.
bool LevelMonsterMgr::TryGetLeftStopTime(FP& leftStopTime) const {
  FP longest;
  if (m_triggerFuncList.Empty()) leftStopTime = longest;
  if (m_triggerFuncList.Empty()) return false;
  for (const auto& func : m_triggerFuncList.Items()) {
    // A single group that isn't in its waiting time makes the answer false and leaves leftStopTime
    // as it was. Otherwise the longest wait counts: 1 and 3 left give 3.
    if (!func->IsWaitTimeEnd()) return false;
    FP left;
    if (func->TryGetLeftStopTime(left)) longest = TSMath::Max(longest, left);
  }
  leftStopTime = longest;
  return true;
}

void LevelMonsterMgr::DestroyAll() {
  m_isFnish = m_startSpawn = false;
  // The member list is emptied first, so a call that comes back here from a wave's destructor
  // can't meet a half-destroyed wave.
  auto waves = std::exchange(m_levelWaveList, {});
  for (auto& wave : waves.Items()) wave.reset();  // in this order: the last wave of a group ends the group
  // A copy, because OnActorDie takes monsters out of m_monsters and would disturb the loop.
  // Destructibles aren't killed here, only forgotten by the Clear below.
  const OrderedList<ActorEntity*> monsters = m_monsters;
  for (ActorEntity* monster : monsters) {
    if (!ActorEntityHelper::IsDied(monster) && monster->CreateData.m_monsterParam->m_destructibleId == 0)
      KillMonster(*monster);
  }
  m_monsters.Clear();
  m_levelWaveConfigs.Clear();
  m_triggerFuncList.Clear();
  m_totalWaveNum = 0;
}

void LevelMonsterMgr::KillMonster(ActorEntity& monster) {
  monster.Data->SetHpValue(0);
  monster.Data->SetHpCount(0);
  MonsterCreateParam& drops = *monster.CreateData.m_monsterParam;
  // The drops have to be gone before the die event is sent, since whoever handles the death may
  // read them.
  drops.m_dropItemGroupID = drops.m_dropItemCount = 0;
  drops.m_dropItemRatio = FP::Zero;
  // The stage may be over before the corpse is gone.
  if (auto* thief = dynamic_cast<MonsterEntity*>(&monster)) thief->GoBackStealingPlant();
  monster.SendStateEvent(ActorStateEvent::Actor_Die);
}

}  // namespace BattleCore
