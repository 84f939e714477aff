// What surrounds the running battle: how this player looks at it, its ground and everybody's cells.
#pragma once

#include "client/battle/place/camera_mgr.h"

namespace BattleCore {
class EntityVisualFactory;
}

class GameActor;

class LevelBuilder {
 public:
  void Init();
  // Before the battle begins, as its first actors are placed with it.
  void EnterBattle(bool isFlipY, float middleDepth);
  void CreateLevelObj(uint32_t mapId);
  // Everybody and everything stays in sight until the next stage is there.
  void OnLeaveForNextStage();
  void OnDestroy();

  CameraMgr& Camera() { return m_camera; }

 private:
  void TrailHero(GameActor& actor);

  CameraMgr m_camera;
  Handle<Node> m_mapObj;
  uint32_t m_mapId = 0;
};
