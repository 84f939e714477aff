/*
 * Works out which widgets a window needs and announces them, so that a web build can fetch them
 * before the window is built. Load fills two tables from text assets: how classes depend on each
 * other, and which windows must be built at once. GetUIDepend walks the first table on demand and
 * keeps its answers, so Load has to succeed before the first question: an answer given earlier
 * isn't worked out again. The preload methods turn class names into paths below UI/ and announce
 * them between BeginPreload and EndPreload.
 */
#include "core/resources/web/ui_widget_depend_mgr.h"

#include "base/text.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/resources/vq_resources.h"

namespace {
std::string PathOf(const std::string& className) { return "UI/" + className; }

// Gives an empty list when the key holds no array. Values that aren't strings and repeated names
// are dropped, and the order stays: ["Row", "Icon", "Row"] gives Row, Icon.
List<std::string> NamesIn(const VqJsonData& entry, std::string_view key) {
  List<std::string> names;
  auto list = AssetBundleUtil::ReadJsonKey<Ref<VqJsonData>>(entry, key);
  if (!list || !list->IsArrayType()) return names;
  for (const JsonValue& value : *list->m_listData) {
    const auto* name = std::get_if<std::string>(&value);
    if (name && !names.Contains(*name)) names.push_back(*name);
  }
  return names;
}
}  // namespace

Ref<WebGLHelperPreloadAsyncOper> VqUIDepend::PreloadUIDepend(const std::string& uiWindowName,
                                                             const std::string& uiResPath,
                                                             const List<std::string>& customPreloadList,
                                                             int32_t maxCountOnce,
                                                             IWebGLHelper::LoadFailed onLoadFailed) {
  // Leaves before BeginPreload, so that no round is begun without its EndPreload.
  if (!m_imp) return nullptr;
  // The use count of -1 ties the assets to the group of the window: they stay until that group is
  // cleared, however often they are loaded.
  auto add = [&](const std::string& path) { VqWebGLHelper::AddPreloadAsset(uiWindowName, path, -1, false); };
  VqWebGLHelper::BeginPreload();
  if (!uiResPath.empty()) add(uiResPath);
  for (const std::string& path : customPreloadList) add(path);
  for (const std::string& name : m_imp->GetUIDepend(uiWindowName)) add(PathOf(name));
  return VqWebGLHelper::EndPreload(maxCountOnce, std::move(onLoadFailed));
}

bool UIWidgetDependMgr::Load() {
  // A failed try can be repeated without doubling anything: classes are stored by name, and the
  // window list grows only in a try that succeeds.
  if (!m_inited) m_inited = LoadUIWidgetDepend() && LoadForceSyncLoadUIList();
  return m_inited;
}

bool UIWidgetDependMgr::LoadUIWidgetDepend() {
  constexpr char ConfigPath[] = "Config/CacheConfig/webgl_ui_widget_depend";
  std::optional<std::string> text = VqResources::LoadTextResource(ConfigPath);
  std::string ignored;
  Ref<VqJsonData> list = text ? AssetBundleUtil::ReadJsonList(ConfigPath, *text, ignored) : nullptr;
  if (!list) return false;
  for (const JsonValue& value : *list->m_listData) {
    const auto* entry = std::get_if<Ref<VqJsonData>>(&value);
    if (!entry || !*entry) continue;
    UIDependData data;
    data.m_className = AssetBundleUtil::ReadJsonKey<std::string>(**entry, "class");
    data.m_parentName = AssetBundleUtil::ReadJsonKey<std::string>(**entry, "parent");
    data.m_dependClassNames = NamesIn(**entry, "depends");
    data.m_onlyUseDependClassNames = NamesIn(**entry, "uses");
    m_dictDepend[data.m_className] = data;
  }
  return true;
}

bool UIWidgetDependMgr::LoadForceSyncLoadUIList() {
  std::optional<std::string> text = VqResources::LoadTextResource("Config/CacheConfig/webgl_force_sync_load_ui");
  if (!text || text->empty()) return false;
  for (std::string_view line : Split(*text, '\n')) {
    line = Trim(line);
    if (!line.empty()) m_forceSyncLoadUIList.emplace_back(line);
  }
  return true;
}

// The reference points into m_depResultCache and stays valid while other classes are added, as an
// unordered_map doesn't move its elements. An unknown class gets an empty list, which is kept too.
const List<std::string>& UIWidgetDependMgr::GetUIDepend(const std::string& clsName) {
  auto known = m_depResultCache.find(clsName);
  if (known != m_depResultCache.end()) return known->second;
  Walk walk;
  // The class starts in both sets, so a cycle that leads back to it neither lists it nor walks it
  // again.
  walk.Collected = walk.Consulted = {clsName};
  CollectDependResult(clsName, walk);
  return m_depResultCache[clsName] = std::move(walk.Result);
}

void UIWidgetDependMgr::CollectDependResult(const std::string& clsName, Walk& walk) const {
  auto found = m_dictDepend.find(clsName);
  if (found == m_dictDepend.end()) return;
  const UIDependData& data = found->second;
  for (const std::string& name : data.m_dependClassNames) {
    // Collected holds what is in the result, Consulted what was merely looked through. They are
    // separate because a class seen first as a parent may still turn out to be made by another,
    // and must then be listed. Each step down follows a successful insert, which ends the
    // recursion even in cycles.
    if (!walk.Collected.insert(name).second) continue;
    walk.Result.push_back(name);
    CollectDependResult(name, walk);
  }
  const std::string& parent = data.m_parentName;
  if (!parent.empty() && !walk.Collected.contains(parent) && walk.Consulted.insert(parent).second) {
    CollectDependResult(parent, walk);
  }
  for (const std::string& name : data.m_onlyUseDependClassNames) {
    if (walk.Consulted.insert(name).second) CollectDependResult(name, walk);
  }
}

Ref<WebGLHelperPreloadAsyncOper> UIWidgetDependMgr::PreloadSyncLoadUI() {
  constexpr int32_t kMostAtOnce = 10;
  // Shared by all windows, so that a widget which several of them make is announced once.
  std::unordered_set<std::string> added;
  auto add = [&](const std::string& className) {
    if (!added.insert(className).second) return;
    VqWebGLHelper::AddPreloadAsset("QEX_UI_SYNC_LOAD", PathOf(className), 0, false);
  };
  VqWebGLHelper::BeginPreload();
  for (const std::string& window : m_forceSyncLoadUIList) {
    add(window);
    for (const std::string& widget : GetUIDepend(window)) add(widget);
  }
  return VqWebGLHelper::EndPreload(kMostAtOnce, {});
}
