// A resource or scene that a web build fetches ahead of time, with the groups that will need it.
#pragma once

#include <string>

#include "base/list.h"
#include "base/ref.h"
#include "core/json/vq_json_data.h"

enum class AssetBundleLoadFromType : int32_t { FromResource, FromScene };

struct AssetPreloadResWebGLItem : RefCounted {
  AssetBundleLoadFromType m_fromType = AssetBundleLoadFromType::FromResource;
  std::string m_resPath;
  int32_t m_useCount = 0;
  List<std::string> m_ownGroupKey;
  bool m_needLoadPrefab = false;

  void AddToGroup(const List<std::string>& toAddGroupKey) {
    for (const std::string& group : toAddGroupKey) {
      if (!m_ownGroupKey.Contains(group)) m_ownGroupKey.push_back(group);
    }
  }
  void RmvFromGroup(const std::string& groupKey) { m_ownGroupKey.Remove(groupKey); }
  bool IsInAnyGroup() const { return !m_ownGroupKey.empty(); }
};

// Reads what the game's start needs, up to the first broken entry. False when there is one, or no list.
bool ReadStartupPreloads(const JsonValue& list, List<Ref<AssetPreloadResWebGLItem>>& items);
