/*
 * Builds the index of the bundles from its files and answers questions about it. Init waits a
 * frame, empties the old index, loads the texts into m_fileSet, and then lets one Load method
 * after another fill its own map. These methods read through m_fileSet, so they work only between
 * its loading and its release at the end of Init. Lookups then go from a resource path to the
 * bundle that holds it, and from there to all the bundles it needs.
 */
#include "core/bundle/asset_bundle_depend.h"

#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/json/json_text.h"
#include "core/log/b_logger.h"
#include "core/settings/game_core_config.h"

namespace {
constexpr char kResources[] = "resources.bytes";
constexpr char kDeps[] = "deps.bytes";
constexpr char kResourceDirs[] = "resources_dir.bytes";
constexpr char kNeverExpire[] = "never_expire.bytes";
constexpr char kShaders[] = "shader_path_info.bytes";
constexpr char kWebPreload[] = "preload_webgl.bytes";

// Calls visit(name, value) for each member, in the order of the text.
template <class Visit>
void EachMember(const JsonValue& value, Visit&& visit) {
  // The variant may hold a plain value, or nothing after a failed read; then there are no members
  // to visit, and the caller's map stays empty.
  const auto* node = std::get_if<Ref<VqJsonData>>(&value);
  if (!node || !(*node)->IsTableType()) return;
  for (const auto& [name, member] : *(*node)->m_dictData) visit(name, member);
}

// Calls visit(name, text) for each text in an object of arrays.
template <class Visit>
void EachListedText(const JsonValue& value, Visit&& visit) {
  // For {"b1": ["x", "y"]} this calls visit("b1", "x") and visit("b1", "y"). Members that are no
  // arrays and elements that are no texts are skipped.
  EachMember(value, [&](const std::string& name, const JsonValue& member) {
    const auto* list = std::get_if<Ref<VqJsonData>>(&member);
    if (!list || !(*list)->IsArrayType()) return;
    for (const JsonValue& element : *(*list)->m_listData) {
      if (const auto* found = std::get_if<std::string>(&element)) visit(name, *found);
    }
  });
}

// Points into the map, so the result is good until the entry is erased. Adding other entries to an
// unordered_map doesn't move it.
template <class Map>
auto* FindIn(const Map& map, const std::string& key) {
  auto found = map.find(key);
  return found == map.end() ? nullptr : &found->second;
}
}  // namespace

Routine AssetBundleDepend::Init() {
  m_inited = false;
  co_await NextFrame();
  Clear();
  m_fileSet = MakeRef<AsyncTextFileSet>();
  Names files = {kResources, kDeps, kResourceDirs, kNeverExpire, kShaders};
  if (GameCoreConfig::RunWebGLMode()) files.push_back(kWebPreload);
  // A missing file among these two doesn't count as an error of the load, unlike one of the
  // others.
  Names mayBeMissing = {kResourceDirs, kNeverExpire};
  Routine load = AsyncTextFileSet::StartLoad(m_fileSet, files, mayBeMissing);
  co_await std::move(load);
  // Stops with an empty index and m_inited still false.
  if (!m_fileSet->error().empty()) co_return;

  LoadResources();
  LoadDeps();
  LoadResourceDir();
  LoadNeverExpireMap();
  LoadShaders();
  if (GameCoreConfig::RunWebGLMode()) ReadStartupPreloads(ReadJsonFile(kWebPreload), m_listPreloadWebGLItem);
  if (AssetBundleUtil::traceAssetBundleDebug) PrintShaderDebug();
  // The texts have been taken over into the maps, so they can go.
  m_fileSet = nullptr;
  // Set last, so that whoever sees IsInited finds all maps filled.
  m_inited = true;
}

// m_allNestDeps is worked out from m_allDepends, so both must be emptied together. References that
// GetAssetAllDeps gave out end here.
void AssetBundleDepend::Clear() {
  m_allDepends.clear();
  m_allNestDeps.clear();
  m_mapAsset2AbHash.clear();
  m_mapResourceDirList.clear();
  m_neverExpireAbSet.clear();
  m_mapShaderNameInfo.Clear();
  m_listPreloadWebGLItem.clear();
}

// Reads a file of the index. If it was downloaded and is damaged, the file that came with the game is read
// instead.
JsonValue AssetBundleDepend::ReadJsonFile(const std::string& fileName) const {
  JsonValue value;
  std::string reason;
  if (ReadJson(ReadTextFile(fileName), value, reason)) return value;
  AssetBundleFileMgr& files = AssetBundleFileMgr::Instance();
  // The order matters: only once the download is renamed can the second read reach the file that
  // came with the game. It goes through the file manager, because m_fileSet was filled before the
  // renaming.
  if (files.PutAside(fileName)) ReadJson(files.ReadTextFile(fileName, reason), value, reason);
  return value;
}

// The file lists assets under their bundle; the map turns this around. {"b1": ["x"]} becomes "x"
// -> "b1". The assets stand there as path hashes, which is why the lookup hashes its path first.
void AssetBundleDepend::LoadResources() {
  EachListedText(ReadJsonFile(kResources), [&](const std::string& bundle, const std::string& asset) {
    // When two bundles list the same asset, the first one counts.
    if (!asset.empty()) m_mapAsset2AbHash.emplace(asset, bundle);
  });
}

void AssetBundleDepend::LoadDeps() {
  EachListedText(ReadJsonFile(kDeps), [&](const std::string& bundle, const std::string& needed) {
    m_allDepends[bundle].push_back(needed);
  });
}

void AssetBundleDepend::LoadResourceDir() {
  EachListedText(ReadJsonFile(kResourceDirs), [&](const std::string& bundle, const std::string& resource) {
    if (!resource.empty()) m_mapResourceDirList[bundle].push_back(resource);
  });
}

// This list is plain text, not JSON, so it has no second try through ReadJsonFile.
void AssetBundleDepend::LoadNeverExpireMap() {
  for (std::string& bundle : AssetBundleUtil::ReadTextStringList(ReadTextFile(kNeverExpire))) {
    m_neverExpireAbSet.insert(std::move(bundle));
  }
}

// Turned around as well: the file names the shader for each asset, and the map finds the asset by
// the shader's name. If two assets give the same name, the later one replaces the earlier, unlike
// in LoadResources.
void AssetBundleDepend::LoadShaders() {
  EachMember(ReadJsonFile(kShaders), [&](const std::string& asset, const JsonValue& shader) {
    const auto* name = std::get_if<std::string>(&shader);
    if (name && !name->empty()) m_mapShaderNameInfo[*name] = asset;
  });
}

// Stops at the first entry without an asset. The items before it stay in the list: of good, bad,
// good, one item is added and the answer is false.
bool ReadStartupPreloads(const JsonValue& list, List<Ref<AssetPreloadResWebGLItem>>& items) {
  const auto* top = std::get_if<Ref<VqJsonData>>(&list);
  const Ref<VqJsonData> entries =
      top && (*top)->IsTableType() ? AssetBundleUtil::ReadJsonKey<Ref<VqJsonData>>(**top, "list") : nullptr;
  if (!entries || !entries->IsArrayType()) return false;
  for (const JsonValue& element : *entries->m_listData) {
    const auto* entry = std::get_if<Ref<VqJsonData>>(&element);
    std::string asset = entry ? AssetBundleUtil::ReadJsonKey<std::string>(**entry, "asset") : "";
    if (asset.empty()) return false;
    auto item = MakeRef<AssetPreloadResWebGLItem>();
    item->m_resPath = std::move(asset);
    item->m_useCount = static_cast<int32_t>(AssetBundleUtil::ReadJsonKey<int64_t>(**entry, "use_count"));
    item->m_fromType =
        static_cast<AssetBundleLoadFromType>(AssetBundleUtil::ReadJsonKey<int64_t>(**entry, "from"));
    item->m_ownGroupKey = {AssetBundleUtil::GetStartupPreloadWebGLGroupName()};
    items.push_back(item);
  }
  return true;
}

std::string AssetBundleDepend::GetOwnerAbHashPathFromResourcePath(const std::string& resPath) const {
  // Shaders share one bundle, so the index isn't asked for them.
  if (AssetBundleUtil::IsShaderFile(resPath)) return AssetBundleUtil::GetShaderBundlePath();
  const std::string* bundle = FindIn(m_mapAsset2AbHash, AssetBundleUtil::GetPathHash(resPath));
  return bundle ? *bundle : "";
}

const AssetBundleDepend::Names* AssetBundleDepend::GetAssetDeps(const std::string& md5Path) const {
  return FindIn(m_allDepends, md5Path);
}

const AssetBundleDepend::Names* AssetBundleDepend::GetIncResourceNameListInAb(const std::string& abMd5Path) const {
  return FindIn(m_mapResourceDirList, abMd5Path);
}

const AssetBundleDepend::Names& AssetBundleDepend::GetAssetAllDeps(const std::string& md5Path) {
  const Names* known = FindIn(m_allNestDeps, md5Path);
  // Both branches are lvalues, so the caller gets a reference into the map and not to a temporary.
  // A bundle that needs nothing is stored too, as a list of just itself.
  return known ? *known : m_allNestDeps[md5Path] = CalcAssetAllDeps(md5Path);
}

// A breadth-first walk in which `all` is both result and queue. If A needs B and C, and B needs C
// and D, the list grows from A to A, B, C and then to A, B, C, D. `seen` keeps out duplicates and
// ends circles.
AssetBundleDepend::Names AssetBundleDepend::CalcAssetAllDeps(const std::string& assetMd5Path) const {
  Names all = {assetMd5Path};
  std::unordered_set<std::string> seen = {assetMd5Path};
  // Counts by index, because push_back may move the elements and would break iterators.
  for (size_t next = 0; next < all.size(); ++next) {
    const Names* needed = GetAssetDeps(all[next]);
    if (!needed) continue;
    for (const std::string& bundle : *needed) {
      if (seen.insert(bundle).second) all.push_back(bundle);
    }
  }
  return all;
}

std::string AssetBundleDepend::GetShaderFileName(const std::string& shaderName) const {
  return m_mapShaderNameInfo.Get(shaderName);
}

void AssetBundleDepend::PrintShaderDebug() const {
  BLogger::Info("shader map count: {0}", m_mapShaderNameInfo.Count());
  for (const auto& [shader, asset] : m_mapShaderNameInfo) BLogger::Info("{0}:{1}", shader, asset);
}
