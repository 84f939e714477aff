// A singleton that runs in every frame. Awake is called when it is made, Start at the beginning of the next frame,
// and from then on Update, before all other systems.
#pragma once

#include "core/singleton/singleton.h"

class BaseBehaviourSingleton {
 public:
  virtual ~BaseBehaviourSingleton() = default;
  virtual void Awake() {}
  // Asked once, after Start.
  virtual bool IsHaveLateUpdate() { return false; }
  virtual void Start() {}
  virtual void Update() {}
  virtual void LateUpdate() {}

 protected:
  static void RegSingleton(BaseBehaviourSingleton& inst);
};

template <class T>
class BehaviourSingleton : public BaseBehaviourSingleton {
 public:
  static T& Instance() {
    if (!sInstance) {
      sInstance = MakeSingle<T>();
      sInstance->Awake();
      RegSingleton(*sInstance);
    }
    return *sInstance;
  }

 private:
  static inline T* sInstance = nullptr;
};
