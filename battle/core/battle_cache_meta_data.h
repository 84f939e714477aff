// What the client loads before a battle begins: resources, sounds and icons, each named once.
#pragma once

#include "base/list.h"

namespace BattleCore {

class BattleCacheMetaData {
 public:
  void AddResPath(const std::string& path) { AddName(ResList, path); }
  void AddIconName(const std::string& name) { AddName(IconList, name); }
  void AddSound(int32_t soundId) {
    if (soundId >= 1 && !SoundList.Contains(soundId)) SoundList.push_back(soundId);
  }

  List<std::string> ResList;
  List<int32_t> SoundList;
  List<std::string> IconList;

 private:
  static void AddName(List<std::string>& names, const std::string& name) {
    if (!name.empty() && !names.Contains(name)) names.push_back(name);
  }
};

}  // namespace BattleCore
