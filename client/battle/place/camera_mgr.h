// The camera of battles. It fits the design to the shape of the screen, changes its size and height smoothly, and
// follows the hero in modes where he walks.
#pragma once

#include "engine/ui/camera.h"

class CameraMgr {
 public:
  ~CameraMgr();
  // `root`: the node above the camera, which is inactive until a battle begins.
  void Init(Handle<Node> root);
  void OnEnterBattle();
  void OnLeaveBattle();

  Handle<Camera> GetCamera() const { return m_cam; }
  float BaseCameraSize() const { return m_baseSize; }
  // `size`: half the height that is shown, in units of the world. With `seconds` below 0 it changes at once.
  void SetOrthographicSize(float size, float seconds);
  void SetPosY(float offset, float seconds);
  void SetBkgHeight(int32_t pixels);  // height of the background; 0 changes nothing
  void SetRise(float pixels);  // of the field: else the tray, which a device's bar lifts, covers its lowest plants

  void SetControllActor(Handle<Node> actor) { m_controllActor = actor; }
  void UpdateCamera();  // call it once in each late update

 private:
  // A value that changes smoothly.
  struct Easing {
    float From = 0, To = 0, Seconds = -1;  // Seconds below 0: it doesn't change
    double Begin = 0;
    float Now();
  };

  void OnDesignSceneChange();
  void FollowActor();

  Handle<Node> m_root;
  Handle<Camera> m_cam;
  Vec3 m_home;  // where the root stands
  float m_baseSize = Camera::kDesignHalfHeight;
  Easing m_size, m_height;
  int32_t m_bkgHeight = 0;
  float m_rise = 0;
  Handle<Node> m_controllActor;
  float m_followSpeed = 0;
};
