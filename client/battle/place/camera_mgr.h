// The camera of battles: it fits the design to the shape of the screen, changes its size and height smoothly and
// trails the hero where he walks.
#pragma once

#include "engine/ui/camera.h"

class CameraMgr {
 public:
  ~CameraMgr();
  // The root of the camera, off until a battle begins.
  void Init(Handle<Node> root);
  void OnEnterBattle();
  void OnLeaveBattle();

  Handle<Camera> GetCamera() const { return m_cam; }
  float BaseCameraSize() const { return m_baseSize; }
  // Half the height that is seen, in units of the world. Below 0 seconds: at once.
  void SetOrthographicSize(float size, float seconds);
  void SetPosY(float offset, float seconds);
  void SetBkgHeight(int32_t pixels);  // of the battle's background; 0 changes nothing

  void SetControllActor(Handle<Node> actor) { m_controllActor = actor; }
  void UpdateCamera();  // once in each late update

 private:
  // From one value to another.
  struct Easing {
    float From = 0, To = 0, Seconds = -1;  // below 0: none
    double Begin = 0;
    float Now();
  };

  void OnDesignSceneChange();
  void FollowActor();

  Handle<Node> m_root;
  Handle<Camera> m_cam;
  Vec3 m_home;  // of the root
  float m_baseSize = Camera::kDesignHalfHeight;
  Easing m_size, m_height;
  int32_t m_bkgHeight = 0;
  Handle<Node> m_controllActor;
  float m_followSpeed = 0;
};
