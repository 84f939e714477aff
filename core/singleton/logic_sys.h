// The two shapes of the game's long-lived parts. Logic systems take part in every phase of the frame; data modules
// keep what the server tells about the player who is logged in. Both override only what they need.
#pragma once

#include "core/singleton/singleton.h"

class ILogicSys {
 public:
  virtual ~ILogicSys() = default;
  virtual bool OnInit() = 0;  // false: the system isn't ready, and none of its functions is called any more
  virtual void OnDestroy() = 0;
  virtual void OnStart() = 0;
  virtual void OnUpdate() = 0;
  virtual void OnLateUpdate() = 0;
  virtual void OnFixedUpdate() = 0;
  virtual void OnRoleLogout() = 0;
  virtual void OnApplicationPause(bool pause) = 0;
};

template <class T>
class BaseLogicSys : public Singleton<T>, public ILogicSys {
 public:
  bool OnInit() override { return true; }
  void OnDestroy() override {}
  void OnStart() override {}
  void OnUpdate() override {}
  void OnLateUpdate() override {}
  void OnFixedUpdate() override {}
  void OnRoleLogout() override {}
  void OnApplicationPause(bool) override {}
};

class IDataCenterModule {
 public:
  virtual ~IDataCenterModule() = default;
  virtual void Init() = 0;          // called once; registers handlers for the module's messages
  virtual void OnRoleLogout() = 0;  // drops all data that belongs to the player
  virtual void OnUpdate() = 0;      // every frame while a player is logged in
};

// A class named XNetMgr sends and receives the messages of a feature, XDataMgr keeps its data.
template <class T>
class DataCenterModule : public Singleton<T>, public IDataCenterModule {
 public:
  void Init() override {}
  void OnRoleLogout() override {}
  void OnUpdate() override {}
};
