// What a stage can show, loaded before it begins: read in the middle of a battle it would hold up a frame. The
// waves are asked for their monsters, monsters and players for their skills, and those for all that flies, glows
// and sounds.
#pragma once

#include <set>
#include <string>

namespace BattleCore {
class ConfigSet;
struct StartLevelParam;
}  // namespace BattleCore

struct BattleCacheMetaData {
  std::set<std::string> m_resList, m_iconList;
  std::set<int32_t> m_soundList;
};

class BattleCorePreCache {
 public:
  static BattleCacheMetaData CollectPreloadList(const BattleCore::ConfigSet& config,
                                                const BattleCore::StartLevelParam& start);
  static void SyncPreloadAsset(const BattleCacheMetaData& found);
};
