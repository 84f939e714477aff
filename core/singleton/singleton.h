// Managers exist once, are made when somebody first asks for them, and stay until the process ends: there is no
// order of destruction to get wrong.
//
//   class MailDataMgr : public Singleton<MailDataMgr> { ... };
//   MailDataMgr::Instance().RefreshAll();
#pragma once

#include "base/error.h"
#include "base/type_name.h"

// Raises when a constructor asks for the instance that it is making, maybe through others: that would never end.
template <class T>
T* MakeSingle() {
  static bool isMaking = false;
  if (isMaking) throw GameError("making " + std::string(TypeName<T>()) + " needs it already");
  isMaking = true;
  struct Done {
    ~Done() { isMaking = false; }
  } done;
  return new T;
}

template <class T>
class Singleton {
 public:
  static T& Instance() {
    if (!sInstance) sInstance = MakeSingle<T>();
    return *sInstance;
  }

 private:
  static inline T* sInstance = nullptr;
};

// The name that the framework's code uses for it.
template <class T>
using BSingleton = Singleton<T>;
