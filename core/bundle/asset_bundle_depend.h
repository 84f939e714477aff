// The index of all bundles: which bundle holds an asset, and what must be loaded before it. Filled once while the
// bundle loader starts, from the index files beside the bundles. Bundles are named without ".ab".
#pragma once

#include <string>
#include <unordered_map>
#include <unordered_set>

#include "base/dict.h"
#include "base/list.h"
#include "base/routine.h"
#include "core/bundle/asset_preload_item.h"
#include "core/bundle/async_text_file_set.h"
#include "core/json/vq_json_data.h"
#include "core/singleton/singleton.h"

class AssetBundleDepend : public BSingleton<AssetBundleDepend> {
 public:
  using Names = List<std::string>;

  // Takes at least one frame. When a file is missing or broken, its part of the index stays empty. In web builds
  // that may also end the work before IsInited is true.
  Routine Init();
  bool IsInited() const { return m_inited; }

  // The bundle that holds the resource; empty when none does.
  std::string GetOwnerAbHashPathFromResourcePath(const std::string& resPath) const;
  // These answer null when the index has no entry for the bundle.
  const Names* GetAssetDeps(const std::string& md5Path) const;
  const Names* GetIncResourceNameListInAb(const std::string& abMd5Path) const;
  // The bundle itself, then all bundles that it needs, the nearest first. Worked out once for each bundle.
  const Names& GetAssetAllDeps(const std::string& md5Path);
  Names CalcAssetAllDeps(const std::string& assetMd5Path) const;
  bool IsNeverExpireAb(const std::string& abMd5Path) const { return m_neverExpireAbSet.contains(abMd5Path); }
  // The name that the shader has in the bundle of all shaders; empty when it isn't there.
  std::string GetShaderFileName(const std::string& shaderName) const;
  const List<Ref<AssetPreloadResWebGLItem>>& GetWebGLPreloadResouceList() const { return m_listPreloadWebGLItem; }
  void PrintShaderDebug() const;

 private:
  using NameMap = std::unordered_map<std::string, Names>;

  void Clear();
  std::string ReadTextFile(const std::string& fileName) const { return m_fileSet->GetFileContent(fileName); }
  JsonValue ReadJsonFile(const std::string& fileName) const;
  void LoadResources();
  void LoadDeps();
  void LoadResourceDir();
  void LoadNeverExpireMap();
  void LoadShaders();

  NameMap m_allDepends;
  NameMap m_allNestDeps;
  std::unordered_map<std::string, std::string> m_mapAsset2AbHash;
  NameMap m_mapResourceDirList;
  std::unordered_set<std::string> m_neverExpireAbSet;
  Dict<std::string, std::string> m_mapShaderNameInfo;
  List<Ref<AssetPreloadResWebGLItem>> m_listPreloadWebGLItem;
  Ref<AsyncTextFileSet> m_fileSet;  // only while the index is being loaded
  bool m_inited = false;
};
