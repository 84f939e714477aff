// Replaces the present scene by another one. Persistent nodes stay.
#pragma once

#include <string>

#include "base/delegate.h"
#include "base/routine.h"
#include "core/singleton/singleton.h"

// Loads the bundles of scenes.
class SceneAssetLoader : public BSingleton<SceneAssetLoader> {
 public:
  bool LoadSceneAssetBundle(const std::string& sceneName, bool persist);
  Routine LoadSceneAssetBundleAsync(std::string sceneName, Delegate<void(float)> progress);
  // A scene is also entered when its bundle is missing, so there is never an error.
  bool haveError() const { return false; }
};

struct ZundaSceneLoader {
  static void LoadScene(const std::string& sceneName, bool persist);
  // Progress goes from 0 to 1. Its first half is for bundles, if the scene has any.
  static Routine LoadSceneAsync(std::string sceneName, Delegate<void(float)> sceneProgress,
                                Delegate<void()> onLoaded);
};
