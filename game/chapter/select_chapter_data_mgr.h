// The chapter that the player has chosen on the main screen, which ones the server keeps locked, and what he has
// taken from the boxes of chapters.
#pragma once

#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
struct ChapterBoxConfig;
}
namespace net {
struct CSChapterBoxDataEntry;
struct CSNotifyChapterBoxData;
struct CSNotifyChapterCfg;
}  // namespace net

class SelectChapterDataMgr : public DataCenterModule<SelectChapterDataMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override;

  void ChangeSelectChpater(int32_t chapterId, bool isUpdateUI);

  bool CheckCurChapterCfgIsLock(int32_t chapterId) const { return m_lockChpIdList.Contains(chapterId); }
  // Asked by ChapterBoxes.
  bool ChectChapterBoxRecvByBoxCfg(Ptr<const ResDef::ChapterBoxConfig> chapterBoxConfig, int32_t difficult) const;

  int32_t CurSelectChapterId = 0;  // 0: none
  int32_t CurSelectChapterGroupId = 0;
  int32_t LastMaxChapterID = 0;  // the newest one that the choice has followed; stays at the logout

 private:
  void UpdateChapterBoxData(const Ref<net::CSNotifyChapterBoxData>& retData);
  void UpdateNotifyChpCfgEntryList(const Ref<net::CSNotifyChapterCfg>& cfgData);
  void InitData();

  List<int32_t> m_lockChpIdList;
  List<Ref<net::CSChapterBoxDataEntry>> m_chapterBoxEntryList;
};
