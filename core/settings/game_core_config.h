// How the resource layer runs: from bundles or built-in resources, as a web build or not, and its limits. The
// start-up and the resource facade change a few of them; a new value holds from the next check on.
#pragma once

#include <cstdint>

struct GameCoreConfig {
  static inline bool UseAssetBundle = false;
  static inline int32_t PersistCachePoolCount = 30;  // pool size of a path that only the persist list covers
  static inline bool RunLuaMode = false;
  static inline bool s_runWebGLPlatform = false;
  static inline bool s_runInstant = false;                        // a mini-game build
  static inline int32_t WebGLAssetBundleLoadTimeout = 20;         // seconds for one web request
  static inline int32_t WebGLAssetBundleRetryCount = 2;           // before the player is asked
  static inline int32_t WebGLAssetBundleFailConfirmTimeout = 20;  // seconds that the question waits
  static inline int32_t ResourceMaxAsyncLoadNum = 5;
  static inline bool EnableResourceAsyncLimit = true;
  static inline bool DisableWarmupShader = false;
  static inline bool InitWarmupShader = true;

  static void SetRunWebGL(bool on) { s_runWebGLPlatform = on; }
  static bool RunInstant() { return s_runInstant; }
  // Bundles and index files come from a web server.
  static bool RunWebGLMode() { return s_runWebGLPlatform || s_runInstant; }
};
