// A singleton that is a component, for services that need the engine's own callbacks. Each lives on a node of its
// own, named "_" and its full class name, below one root that survives the loading of scenes.
#pragma once

#include "core/singleton/singleton.h"
#include "engine/scene/node.h"

struct UBehhaviourRoot {
  // Made on first use, and again when somebody destroyed it.
  static Node& GetRootGo();
  // The node for a class, which may be there already.
  static Node& GetGo(std::string_view fullTypeName);
};

template <class T>
class BBehaviourSingleton : public Component {
 public:
  // None once the component was destroyed: it is not made a second time.
  static Handle<T> Instance() {
    if (!sHaveInstanced) {
      sInstance = &UBehhaviourRoot::GetGo(FullTypeName<T>()).template GetOrAdd<T>();
      sHaveInstanced = true;
    }
    return sInstance;
  }
  static bool HasInstance() { return static_cast<bool>(sInstance); }

 private:
  static inline bool sHaveInstanced = false;
  static inline Handle<T> sInstance;
};
