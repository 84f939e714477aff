// A singleton that is a component, for services that need the engine's own callbacks. Each lives on a node of its
// own, named "_" and its full class name, below one root that survives the loading of scenes.
#pragma once

#include "core/singleton/singleton.h"
#include "engine/scene/node.h"

struct UBehhaviourRoot {
  // The root is made on first use, and again after somebody has destroyed it.
  static Node& GetRootGo();
  // The node for a class; made when there is none yet.
  static Node& GetGo(std::string_view fullTypeName);
};

template <class T>
class BBehaviourSingleton : public Component {
 public:
  // Null once the component was destroyed: it is made only once.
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
