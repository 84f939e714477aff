// Two services for VqWebGLHelper: WebGLHelperImp loads through the bundle loader, the other one only pretends to
// load, for runs without web storage.
#pragma once

#include "base/dict.h"
#include "base/routine.h"
#include "core/resources/web/vq_webgl_helper.h"
#include "core/singleton/b_behaviour_singleton.h"

// The base of both: collects the entries since the last BeginPreload.
class PreloadCollector : public IWebGLHelper {
 public:
  using Items = List<Ref<AssetPreloadResWebGLItem>>;

  void BeginPreload() override { m_listAssetList.clear(); }
  void AddPreloadAsset(Text groupKey, AssetBundleLoadFromType sourceType, Text fromSource, int32_t useCount,
                       bool needLoadObject) override;

 protected:
  Items m_listAssetList;
};

class WebGLHelperImp : public PreloadCollector {
 public:
  Ref<WebGLHelperPreloadAsyncOper> EndPreload(int32_t maxCountOnce, LoadFailed onLoadFailed) override;
  void ClearPreloadAsset(Text groupKey) override;
  bool IsCurrInPreload(Text resPath) override;
  int32_t GetPreloadResourceCount() override;
};

class ZundaResourceWebGLHelpSimImp : public PreloadCollector {
 public:
  // Everything counts as loaded a second later.
  Ref<WebGLHelperPreloadAsyncOper> EndPreload(int32_t maxCountOnce, LoadFailed onLoadFailed) override;
  void ClearPreloadAsset(Text groupKey) override;
  bool IsCurrInPreload(Text resPath) override;
  int32_t GetPreloadResourceCount() override {
    return m_dictCurrPreloadResource.Count() + m_dictCurrPreloadScene.Count();
  }
  void AddPreloaded(const Ref<AssetPreloadResWebGLItem>& item);
  // Adds all that the game's start needs. False, and nothing is added, when its list can't be read.
  bool PreloadStartupWebGLResList();

 private:
  using Preloaded = Dict<std::string, Ref<AssetPreloadResWebGLItem>>;
  Preloaded m_dictCurrPreloadResource;
  Preloaded m_dictCurrPreloadScene;
};
