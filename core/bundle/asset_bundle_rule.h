// The rules by which the build groups assets into bundles. The running game only installs a rule; the files that
// describe them are read only when bundles are built.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/list.h"
#include "core/singleton/singleton.h"

class AssetBundleRule {
 public:
  virtual ~AssetBundleRule() = default;
};

class AssetBundleRuleMgr : public BSingleton<AssetBundleRuleMgr> {
 public:
  void Reset() { m_listRule.clear(); }
  void AddBundleRule(std::unique_ptr<AssetBundleRule> rule) { m_listRule.push_back(std::move(rule)); }
  const std::vector<std::unique_ptr<AssetBundleRule>>& Rules() const { return m_listRule; }

 private:
  std::vector<std::unique_ptr<AssetBundleRule>> m_listRule;
};

struct AssetBundleConfig {
  // Installs the rule. There is exactly one afterwards, also when there was another one before.
  static void InitConfig(bool runTime, bool useWebGL);
};

// A folder whose assets are packed together.
struct EditorAbDirPackConfigItem {
  std::string m_assetDir;
  int32_t m_priority = 0;
  int32_t m_deep = 0;
};

struct EditorAbPreloadWebGLItem {
  std::string m_assetDir;
  int32_t m_useCount = 0;
};

class AssetBunldeEffectCommRule : public AssetBundleRule {
 public:
  List<EditorAbDirPackConfigItem> m_listPack2Dir;  // by ascending priority
  List<std::string> m_listPack2DirNumExt;
  List<std::string> m_listPack2FileNameHead;
  List<std::string> m_listDirNeverExpire;
  List<std::string> m_listResourceDir;
  List<std::string> m_listSharedDependAsset;
  List<std::string> m_listIgnorAsset;
  List<EditorAbPreloadWebGLItem> m_listPreloadResourceWebGL;
  List<EditorAbPreloadWebGLItem> m_listPreloadSceneWebGL;

  static constexpr std::string_view abEditorConfigPath = "Config/AbEditorConfig";

  // With `runTime` no file is read. When a file is missing or broken, its list ends where the damage begins.
  bool Init(bool runTime, bool useWebGL);
  // These answer false when their file is missing or broken.
  bool ReadPackInDirRuleFromFile(std::string_view ruleCfgFile);
  bool ReadPreloadWebGLConfig();

 private:
  static bool DoLoadPreloadWebGLList(List<EditorAbPreloadWebGLItem>& listResult, std::string_view path);
  static bool ReadLines(std::string_view name, List<std::string>& lines);
};
