// Settings of the resource layer: whether it reads bundles or the folders of the sources, whether this is a web
// build, and its limits. The program's start and VqResources change some; others may change at any time.
#pragma once

#include <cstdint>

struct GameCoreConfig {
  static inline bool UseAssetBundle = false;
  static inline int32_t PersistCachePoolCount = 30;  // pool size for paths that only need_persist_list names
  static inline bool RunLuaMode = false;
  static inline bool s_runWebGLPlatform = false;
  static inline bool s_runInstant = false;                        // a mini-game build
  static inline int32_t WebGLAssetBundleLoadTimeout = 20;         // seconds for one web request
  static inline int32_t WebGLAssetBundleRetryCount = 2;           // after so many tries the player is asked
  static inline int32_t WebGLAssetBundleFailConfirmTimeout = 20;  // seconds until no answer counts as "no"
  static inline int32_t ResourceMaxAsyncLoadNum = 5;
  static inline bool EnableResourceAsyncLimit = true;
  static inline bool DisableWarmupShader = false;
  static inline bool InitWarmupShader = true;

  static void SetRunWebGL(bool on) { s_runWebGLPlatform = on; }
  static bool RunInstant() { return s_runInstant; }
  // Whether bundles and index files come from a web server.
  static bool RunWebGLMode() { return s_runWebGLPlatform || s_runInstant; }
};
