#include "client/battle/control/battle_map_eff_mgr.h"

#include <algorithm>
#include <cmath>

#include "battle/entity/visual_records.h"
#include "client/actor/actor_model.h"
#include "client/audio/audio_sys.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "config/rows/league.h"
#include "core/time/game_timer.h"
#include "engine/motion/tween.h"
#include "game/app/root_mgr.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/tables/league_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/monster_config_mgr.h"

using BattleCore::SkillEffectSortlayer;
using ResDef::ChapterType;

namespace {

const BattleDataMgr& Data() { return BattleSys::Instance().DataMgr; }
LevelCfgMgr& Rows() { return LevelTables(); }

Vec3 PlaceOf(const ResDef::Pos& pos) { return {pos.X, 0, pos.Y}; }

EffectParam MapEffect(uint32_t effectId) {
  EffectParam effect = EffectSys::CommonEffect(effectId);
  effect.Limit = EffectNumLimitType::MapEffects;
  return effect;
}

Handle<EffectObject> Show(const EffectParam& effect, Vec3 place) {
  return EffectSys::Instance().CreateWorldPosEffect(effect, place);
}

void DestroyAll(std::vector<Handle<EffectObject>>& effects) {
  for (const Handle<EffectObject>& effect : std::exchange(effects, {})) EffectSys::DestroyEffect(effect, true);
}
// Lets the effects stay a moment longer: the next stage often shows the same ones, and there must be no gap.
void LetGo(std::vector<Handle<EffectObject>>& effects) {
  for (const Handle<EffectObject>& effect : std::exchange(effects, {})) EffectSys::DestroyEffect(effect);
}
constexpr float kUntilTheNextAreSeen = 0.3f;

// The first wave of the level if its boss stands on the ground before the battle begins, else null.
Ptr<const ResDef::LevelWaveConfig> WaveOfShownBoss() {
  if (!Data().LevelBaseCfg) return nullptr;
  const auto level = Rows().GetLevelBaseCfg(Data().LevelBaseCfg->LevelID);
  const auto& waves = Rows().GetLevelWaves(Data().LevelBaseCfg->LevelID);
  return level && level->IsShowInPrepare == 1 && !waves.empty() ? waves.front() : nullptr;
}

uint8_t AlphaOfLeagueBoss() {
  const int32_t percent = LeagueTables().GetLeagueBossFuncValue(ResDef::LeagueBossFuncIdDef::LeagueBossModelAlpha);
  return static_cast<uint8_t>(std::clamp(percent, 0, 100) * 255 / 100);
}

}  // namespace

void BattleMapEffMgr::Init() {
  using E = IBattleLogicEvent_Event;
  GameEvent::AddListener<&BattleMapEffMgr::OnEntityJumpPoint>(E::OnEntityJumpPoint, this);
  GameEvent::AddListener<&BattleMapEffMgr::Destroy>(E::OnBattleFinish, this);
  GameEvent::AddListener<&BattleMapEffMgr::OnGamePlayStart>(E::OnGameplayStart, this);
  GameEvent::AddListener<&BattleMapEffMgr::OnStartSpawnMonster>(E::OnStartSpawnMonster, this);
  GameEvent::AddListener<&BattleMapEffMgr::ShowBattleStartLevelEffect>(E::ShowBattleStartLevelEffect, this);
}

void BattleMapEffMgr::DisplayMapSceneItemEffect() {
  LetGo(m_mapEffList);
  m_mapCfg = Data().LevelMapCfg ? Rows().GetMapCfg(Data().LevelMapCfg->MapID) : nullptr;
  if (!m_mapCfg) return DestroyAll(m_bornPortalEffList);
  for (const ResDef::MapEffectInfo& info : m_mapCfg->MapEffectInfos) {
    const EffectParam effect{.Path = info.EffectPath,
                             .Scale = Vec3(1, 1, 1) * info.Scale,
                             .DelayDestroy = kUntilTheNextAreSeen,
                             .Layer = static_cast<SkillEffectSortlayer>(info.Sortlayer),
                             .Limit = EffectNumLimitType::MapEffects};
    m_mapEffList.push_back(Show(effect, PlaceOf(info.EffectPos)));
  }
  const ResDef::TeleportEffectInfo& teleport = m_mapCfg->TeleportEffect;
  if (teleport.PermanentEffectID != 0) {
    EffectParam effect = MapEffect(teleport.PermanentEffectID);
    effect.Duration = 0;
    const int32_t count = std::min(teleport.PermanentEffectNum, teleport.EffectPosList.Count());
    for (int32_t i = 0; i < count; ++i) m_mapEffList.push_back(Show(effect, PlaceOf(teleport.EffectPosList[i])));
  }
  DisplayBornPortalEffect();
  if (ShownBattle().IsBossBattle()) ShowBoss();
}

// Where the waves come from. A wave that belongs to no single player has an entrance on each player's side.
std::vector<Vec3> BattleMapEffMgr::Entrances() const {
  constexpr float kSamePlace = 0.2f;
  std::vector<Vec3> places;
  for (const auto& wave : Rows().GetLevelWaves(Data().LevelBaseCfg->LevelID)) {
    const auto path = Rows().GetMonsterPathConfig(wave->PathID);
    if (!path) continue;
    const int32_t count = wave->BelongIdx != 0 ? 1 : Data().GetPlayerCnt();
    for (int32_t player = 0; player < count; ++player) {
      float depth = path->PortalPos.Y;
      if (Data().IsFlipYByPlayerIdx(player)) depth = 2 * Data().LevelMapCfg->BattleCenter.Y.AsFloat() - depth;
      Vec3 place = BattleCoreUtil::ToPlace(BattleCore::TSVector::FromFloat(path->PortalPos.X, 0, depth));
      if (BattleCoreUtil::IsNeedRotatePos()) place.z += path->FlipYPortalPosOffset;
      const bool isKnown = std::ranges::any_of(places, [&](Vec3 other) {
        return std::abs(other.x - place.x) + std::abs(other.z - place.z) < kSamePlace;
      });
      if (!isKnown) places.push_back(place);
    }
  }
  return places;
}

void BattleMapEffMgr::DisplayBornPortalEffect() {
  LetGo(m_bornPortalEffList);
  if (m_mapCfg->BornPosEffID == 0) return;
  EffectParam effect = EffectSys::CommonEffect(m_mapCfg->BornPosEffID);
  effect.Duration = 0;
  effect.DelayDestroy = kUntilTheNextAreSeen;
  effect.Layer = SkillEffectSortlayer::SORTLAYER_ACTOR_BACK;
  for (Vec3 place : Entrances()) m_bornPortalEffList.push_back(Show(effect, place));
}

// The flash appears on the first point of the monster's new way, or on the last point when it walks that way back.
void BattleMapEffMgr::OnEntityJumpPoint(const BattleCore::EntityJumpPointParam* jump) {
  if (!m_mapCfg || !jump) return;
  const ResDef::TeleportEffectInfo& teleport = m_mapCfg->TeleportEffect;
  const auto path = Rows().GetMonsterPathConfig(jump->curPathID);
  if (teleport.TriggerEffectID == 0 || !path || path->GroupID == 0) return;
  if (std::ranges::find(teleport.IgnoreGroupID, path->GroupID) != teleport.IgnoreGroupID.end()) return;
  ResDef::Pos place = path->MonsterPos;
  const int32_t last = path->PathCnt - 1;
  if (!jump->isForward && last >= 0 && last < path->PathList.Count()) place = path->PathList[last];
  for (int32_t slot : {0, 1}) {
    Handle<EffectObject>& flash = m_telePortTriggerEff[{path->GroupID, jump->isForward, slot}];
    if (flash) continue;
    flash = Show(MapEffect(teleport.TriggerEffectID),
                 PlaceOf(place) + Vec3(teleport.TriggerOffsetX, 0, teleport.TriggerOffsetY));
    return;
  }
}

void BattleMapEffMgr::ShowBattleStartLevelEffect(int32_t effectId) {
  constexpr int32_t kColdWind = 365, kSoundOfWind = 288;
  EffectParam effect = MapEffect(static_cast<uint32_t>(effectId));
  if (effect.Path.empty()) return;
  if (effectId == kColdWind) AudioSys::GameMgr().PlayAudioEffect(kSoundOfWind);
  const float seconds = std::exchange(effect.Duration, 0.0f);
  EffectSys::DestroyEffect(m_levelEventEffect, true);
  m_levelEventEffect = Show(effect, {});
  if (m_startLevelEffectTimer) return;
  m_startLevelEffectTimer = GameTimerMgr::Instance().CreateOnceTimer(
      "m_startLevelEffectTimer", seconds, GameTimerAction::Of<&BattleMapEffMgr::DestroyStartLevelEffect>(this));
}

void BattleMapEffMgr::DestroyStartLevelEffect() {
  GameTimerMgr::Instance().DestroyTimer(m_startLevelEffectTimer);
  EffectSys::DestroyEffect(std::exchange(m_levelEventEffect, nullptr), true);
}

void BattleMapEffMgr::ShowBoss() {
  constexpr float kGrows = 0.3f;
  constexpr uint32_t kMarker = 331;
  const auto wave = WaveOfShownBoss();
  if (!wave) return;
  const auto path = Rows().GetMonsterPathConfig(wave->PathID);
  const auto monster = MonsterConfigMgr::Instance().GetMonsterCfg(wave->MonsterID);
  if (!path || !monster) return;
  const ChapterType chapter = Data().ChapterType();
  const bool isOfLeague = chapter == ChapterType::CHAPTER_TYPE_LEAGUE_BOSS;
  if (isOfLeague && m_boss) return;
  m_bossMarker = m_mapEffList.emplace_back(Show(MapEffect(kMarker), PlaceOf(path->MonsterPos)));
  RemoveBoss(Removal::AtOnce);
  m_boss = new Node("WorldBoss", RootMgr::Instance().CreateRoot("BattleRoot").RooTransform().Get());
  m_boss->SetPosition(PlaceOf(path->MonsterPos));
  m_boss->Rotation = Quat::FromEuler({90, 0, 0});
  ActorModel& model = (new Node("Model", m_boss.Get()))->Add<ActorModel>();
  model.RefreshModelInfo(monster->ModelID);
  model.Play(chapter == ChapterType::CHAPTER_TYPE_WORLD_BOSS ? "idle2" : "idle", true);
  if (isOfLeague) model.SetColor(Color{255, 255, 255, AlphaOfLeagueBoss()});
  m_boss->Scale = {};
  Tween::Scale(m_boss.Get(), {1, 1, 1}, kGrows).Unscaled().Start();
  GameEvent::Get<IBattleUI>().OnRefreshWorldBossHpBarShow();
}

// Whether the boss only watches the battle: in leagues, when his own wave ends at once.
bool BattleMapEffMgr::DoesBossStay() const {
  constexpr uint8_t kAtOnce = 3;
  const auto wave = WaveOfShownBoss();
  return Data().ChapterType() == ChapterType::CHAPTER_TYPE_LEAGUE_BOSS && wave && wave->WaveEndType == kAtOnce;
}

void BattleMapEffMgr::OnGamePlayStart() {
  if (!DoesBossStay()) RemoveBoss(Removal::AtOnce);
}
void BattleMapEffMgr::OnStartSpawnMonster() {
  EffectSys::DestroyEffect(m_bossMarker, true);
  if (!DoesBossStay()) RemoveBoss(Removal::Soon);
}

void BattleMapEffMgr::RemoveBoss(Removal when) {
  constexpr float kUntilTheRealOneIsSeen = 0.1f;
  const Handle<Node> boss = std::exchange(m_boss, nullptr);
  if (!boss) return;
  Tween::Cancel(boss.Get());
  if (when == Removal::AtOnce) return ::Destroy(boss.Get());
  Tween::Value(boss.Get(), 0, 1, kUntilTheRealOneIsSeen, {})
      .Unscaled()
      .Done(Delegate<void()>::Fn(boss.Get(), [boss] { ::Destroy(boss.Get()); }))
      .Start();
}

void BattleMapEffMgr::Destroy() {
  DestroyAll(m_mapEffList);
  DestroyAll(m_bornPortalEffList);
  DestroyStartLevelEffect();
  RemoveBoss(Removal::AtOnce);
  for (const auto& [slot, flash] : std::exchange(m_telePortTriggerEff, {})) EffectSys::DestroyEffect(flash, true);
}
