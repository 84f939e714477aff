// What the ground of a level shows by itself: its own effects, portals where monsters come from, a flash where one
// jumps onto another way, the effect that a level begins with, and the boss who waits there to be fought. The
// battle knows nothing of it.
#pragma once

#include <map>
#include <tuple>
#include <vector>

#include "client/effect/effect_sys.h"
#include "config/rows/level.h"
#include "config/rows/wave.h"

class GameTimer;
namespace BattleCore {
struct EntityJumpPointParam;
}

class BattleMapEffMgr {
 public:
  void Init();
  // A level begins: what the one before has shown goes.
  void DisplayMapSceneItemEffect();
  void Destroy();

 private:
  using Effects = std::vector<Handle<EffectObject>>;
  enum class Removal { AtOnce, Soon };

  void DisplayBornPortalEffect();
  std::vector<Vec3> Entrances() const;
  void OnEntityJumpPoint(const BattleCore::EntityJumpPointParam* jump);
  void ShowBattleStartLevelEffect(int32_t effectId);
  void DestroyStartLevelEffect();

  // The boss stands there until he really comes, or until he is beaten where he only watches.
  void ShowBoss();
  bool DoesBossStay() const;
  void RemoveBoss(Removal when);
  void OnGamePlayStart();
  void OnStartSpawnMonster();

  Ptr<const ResDef::LevelMapConfig> m_mapCfg;
  Effects m_mapEffList, m_bornPortalEffList;
  // By the group of the way, whether it was walked forward, and which of the two flashes it may have at a time.
  std::map<std::tuple<uint32_t, bool, int32_t>, Handle<EffectObject>> m_telePortTriggerEff;
  Handle<EffectObject> m_levelEventEffect;
  Handle<GameTimer> m_startLevelEffectTimer;
  Handle<Node> m_boss;
};
