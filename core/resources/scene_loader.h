// Puts a scene in place of the present one. What is persistent stays.
#pragma once

#include <string>

#include "base/delegate.h"
#include "base/routine.h"
#include "core/singleton/singleton.h"

// The bundles of scenes.
class SceneAssetLoader : public BSingleton<SceneAssetLoader> {
 public:
  bool LoadSceneAssetBundle(const std::string& sceneName, bool persist);
  Routine LoadSceneAssetBundleAsync(std::string sceneName, Delegate<void(float)> progress);
  // A scene whose bundle is missing is loaded all the same, so there is never an error here.
  bool haveError() const { return false; }
};

struct ZundaSceneLoader {
  static void LoadScene(const std::string& sceneName, bool persist);
  // Progress goes from 0 to 1: the first half is for bundles, when there are any.
  static Routine LoadSceneAsync(std::string sceneName, Delegate<void(float)> sceneProgress,
                                Delegate<void()> onLoaded);
};
