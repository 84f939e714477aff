// What surrounds the running battle: the camera, the map with its ground, and the cells of all players.
#pragma once

#include "client/battle/place/camera_mgr.h"

class GameActor;

class LevelBuilder {
 public:
  void Init();
  // Call it before the battle begins: it places its first actors by what is set here.
  void EnterBattle(bool isFlipY, float middleDepth);
  void CreateLevelObj(uint32_t mapId);
  // Actors, cells and effects stay in sight as pictures until the next stage is there.
  void OnLeaveForNextStage();
  void OnDestroy();

  CameraMgr& Camera() { return m_camera; }

 private:
  void TrailHero(GameActor& actor);

  CameraMgr m_camera;
  Handle<Node> m_mapObj;
  uint32_t m_mapId = 0;
};
