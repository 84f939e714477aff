/*
 * Reads the text files that tell the build how to group assets, and installs the rule that holds
 * them. InitConfig makes a fresh rule, lets it fill its lists and puts it in place of the old
 * ones. Files come in two forms: JSON arrays of objects go through ReadEntries, plain lists
 * through ReadLines. Both report a missing file as false, but Init passes over these answers, so
 * one bad file doesn't keep the others from being read.
 */
#include "core/bundle/asset_bundle_rule.h"

#include <algorithm>
#include <optional>

#include "base/format.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/strings/string_utility.h"
#include "engine/content/content.h"

namespace {
// Has no ending, which ReadAsset adds: "ResourceDir" is read from
// "Config/AbEditorConfig/ResourceDir.txt".
std::string AssetPath(std::string_view name) {
  return Format("{0}/{1}", AssetBunldeEffectCommRule::abEditorConfigPath, name);
}

std::optional<std::string> ReadAsset(std::string_view name) {
  std::optional<std::string> bytes = Content::Read(AssetPath(name) + ".txt");
  if (!bytes) return {};
  return StringUtility::UTF8BytesToString(*bytes);
}

// Calls add(entry) for each object in a JSON array. False when the file is missing or broken. When an entry is no
// object, a warning is written that begins with `failure`.
template <class Add>
bool ReadEntries(std::string_view name, std::string_view failure, Add&& add) {
  std::optional<std::string> text = ReadAsset(name);
  if (!text) return false;
  std::string ignored;
  Ref<VqJsonData> list = AssetBundleUtil::ReadJsonList(name, *text, ignored);
  if (!list) {
    BLogger::Warning("parse depends json error: {0}", AssetPath(name));
    return false;
  }
  for (int32_t i = 0; i < list->ArrayCount(); ++i) {
    const auto* entry = std::get_if<Ref<VqJsonData>>(&(*list->m_listData)[static_cast<size_t>(i)]);
    if (!entry || !(*entry)->IsTableType()) {
      BLogger::Warning("{0}entry {1} is no object", failure, i);
      // Entries before this one have already been handed to `add` and stay with the caller.
      return false;
    }
    add(**entry);
  }
  return true;
}

std::string TextOf(const VqJsonData& entry, std::string_view key) {
  return AssetBundleUtil::ReadJsonKey<std::string>(entry, key);
}
int32_t NumberOf(const VqJsonData& entry, std::string_view key) {
  return static_cast<int32_t>(AssetBundleUtil::ReadJsonKey<int64_t>(entry, key));
}
}  // namespace

void AssetBundleConfig::InitConfig(bool runTime, bool useWebGL) {
  auto rule = std::make_unique<AssetBunldeEffectCommRule>();
  rule->Init(runTime, useWebGL);
  // The old rules go only after the new one has been filled.
  AssetBundleRuleMgr::Instance().Reset();
  AssetBundleRuleMgr::Instance().AddBundleRule(std::move(rule));
}

bool AssetBunldeEffectCommRule::Init(bool runTime, bool useWebGL) {
  // The running game gets a rule whose lists are all empty.
  if (runTime) return true;
  ReadPackInDirRuleFromFile(useWebGL ? "PackToDirRule_WebGL" : "PackToDirRule");
  if (useWebGL) {
    ReadPreloadWebGLConfig();
    ReadLines("PackToDirFileNameHeadWebGL", m_listPack2FileNameHead);
  }
  // ReadLines appends, so a second Init on the same rule would double these lists. InitConfig
  // avoids that by making a new rule each time.
  ReadLines("NeverExpireDir", m_listDirNeverExpire);
  ReadLines("ResourceDir", m_listResourceDir);
  ReadLines("SharedDependAsset", m_listSharedDependAsset);
  ReadLines("PackToDirNumExt", m_listPack2DirNumExt);
  ReadLines("IgnorAsset", m_listIgnorAsset);
  return true;
}

bool AssetBunldeEffectCommRule::ReadPackInDirRuleFromFile(std::string_view ruleCfgFile) {
  m_listPack2Dir.clear();
  bool whole = ReadEntries(ruleCfgFile, "PackToDirRule failed: ", [&](const VqJsonData& entry) {
    m_listPack2Dir.push_back({TextOf(entry, "asset"), NumberOf(entry, "priority"), NumberOf(entry, "deep")});
  });
  // Stable, so folders of equal priority keep the order of the file: A with 2, B with 1 and C with
  // 1 become B, C, A. What was read before a broken entry is sorted too.
  std::stable_sort(m_listPack2Dir.begin(), m_listPack2Dir.end(),
                   [](const auto& a, const auto& b) { return a.m_priority < b.m_priority; });
  return whole;
}

bool AssetBunldeEffectCommRule::ReadPreloadWebGLConfig() {
  return DoLoadPreloadWebGLList(m_listPreloadResourceWebGL, "NeedPreloadResourceWebGL") &&
         DoLoadPreloadWebGLList(m_listPreloadSceneWebGL, "NeedPreloadSceneWebGL");
}

bool AssetBunldeEffectCommRule::DoLoadPreloadWebGLList(List<EditorAbPreloadWebGLItem>& listResult,
                                                       std::string_view path) {
  // Cleared before reading, so a missing file leaves the list empty instead of keeping old items.
  listResult.clear();
  return ReadEntries(path, "ReadPreloadWebGLConfig failed: ", [&](const VqJsonData& entry) {
    listResult.push_back({TextOf(entry, "asset"), NumberOf(entry, "use_count")});
  });
}

bool AssetBunldeEffectCommRule::ReadLines(std::string_view name, List<std::string>& lines) {
  std::optional<std::string> text = ReadAsset(name);
  // Leaves `lines` as it was when the file is missing.
  if (!text) return false;
  List<std::string> read = AssetBundleUtil::ReadTextStringList(*text);
  lines.insert(lines.end(), read.begin(), read.end());
  return true;
}
