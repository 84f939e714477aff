// Effects of a level's ground that the battle itself knows nothing of: those of the map, portals where monsters
// come from, a flash where a monster jumps onto another way, the level's opening, and the boss who waits to be
// fought.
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
  // Call it when a level begins: it replaces the effects of the level before.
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

  // Shows the boss on the ground until his wave begins, or until the end of a battle in which he only watches.
  void ShowBoss();
  bool DoesBossStay() const;
  void RemoveBoss(Removal when);
  void OnGamePlayStart();
  void OnStartSpawnMonster();

  Ptr<const ResDef::LevelMapConfig> m_mapCfg;
  Effects m_mapEffList, m_bornPortalEffList;
  // Flashes, found by: the way's group, whether the monster walks forward, and which of its two flashes it is.
  std::map<std::tuple<uint32_t, bool, int32_t>, Handle<EffectObject>> m_telePortTriggerEff;
  Handle<EffectObject> m_levelEventEffect;
  Handle<GameTimer> m_startLevelEffectTimer;
  Handle<Node> m_boss;
  Handle<EffectObject> m_bossMarker;  // tells before he comes where he will stand
};
