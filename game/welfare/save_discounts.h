// Where the player can charge for less: a notice of the server with a web page behind it. It is shown once by
// itself.
#pragma once

#include "base/dict.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifyThreeKJGuideConfig;
struct CSThreeKJGuideConfigEntry;
}  // namespace net

class SaveDiscountsDataMgr : public DataCenterModule<SaveDiscountsDataMgr> {
 public:
  void Init() override;

  // Of an activity; none when there is nothing to tell.
  Ref<net::CSThreeKJGuideConfigEntry> GetThreeKJGuideConfig(uint32_t activityId) const {
    return m_configEntryDic.Get(activityId);
  }
  bool HasToBeShowSaveDiscountsUI() const { return !m_isShowed && !m_configEntryDic.Empty(); }
  void ShowSaveDiscountsUI() { m_isShowed = true; }  // for as long as the program runs

 private:
  void UpdateThreeKJGuideConfig(const Ref<net::CSNotifyThreeKJGuideConfig>& notify);

  Dict<uint32_t, Ref<net::CSThreeKJGuideConfigEntry>> m_configEntryDic;
  bool m_isShowed = false;
};
