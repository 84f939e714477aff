// The towers of the elements: floors, rewards and looks (config/rows/element.h).
#pragma once

#include <functional>
#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct ElementTowerAchieveConfig;
struct ElementTowerChapterConfig;
struct ElementTowerSaoDangBootyConfig;
struct ElementTowerShowConfig;
}  // namespace ResDef

class ElementTowerConfigMgr : public Singleton<ElementTowerConfigMgr> {
 public:
  ElementTowerConfigMgr();
  ~ElementTowerConfigMgr();

  // A floor is a chapter. None, with a line in the log, when there is no such floor.
  Ptr<const ResDef::ElementTowerChapterConfig> GetElementTowerChapterConfig(int32_t chapterID);
  // From some floors a run may start: whether this is one, and the last one up to this floor.
  bool CheckElementTowerChapterConfigIsRecord(int32_t chapterID);
  Ptr<const ResDef::ElementTowerChapterConfig> GetLastMostRecentRecordCfg(int32_t initChapterID,
                                                                          int32_t chapterID);

  // The floor after the last one that was won, the first one for who has won no more than two; none at the top.
  Ptr<const ResDef::ElementTowerChapterConfig> GetNextElementTowerChapterCfg(int32_t initChapterID,
                                                                             int32_t chapterID);

  // The rewards of a tower in the order of the table.
  const RowList<ResDef::ElementTowerAchieveConfig>& GetElementTowerAchieveConfigList(int32_t challengeID);
  // What can still be claimed goes first, then by floor. The towers know what has been claimed.
  RowList<ResDef::ElementTowerAchieveConfig> GetElementTowerAchieveConfigList(
      int32_t challengeID, const std::function<bool(const ResDef::ElementTowerAchieveConfig&)>& isClaimed);

  const RowList<ResDef::ElementTowerShowConfig>& GetElementTowerShowConfigList();
  const RowList<ResDef::ElementTowerSaoDangBootyConfig>& GetElementTowerSaoDangBootyConfigList();

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
