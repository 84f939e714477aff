// Plants that the player may keep from his last battle. They wait here until the main screen has shown them.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifyBattleAfterData;
}

class KeepSkillDataMgr : public BaseLogicSys<KeepSkillDataMgr> {
 public:
  void OnRoleLogout() override { ClearKeepData(); }

  void UpdataKeepSkillData(const Ref<net::CSNotifyBattleAfterData>& resData) { m_keepSkillData = resData; }
  bool CheckKeepSkillOpen() const;
  const Ref<net::CSNotifyBattleAfterData>& GetKeepData() const { return m_keepSkillData; }  // may be none
  void ClearKeepData() { m_keepSkillData = nullptr; }

 private:
  Ref<net::CSNotifyBattleAfterData> m_keepSkillData;
};

class KeepSkillNetMgr : public DataCenterModule<KeepSkillNetMgr> {
 public:
  void Init() override;

 private:
  void NotifyBattleAfterData(const Ref<net::CSNotifyBattleAfterData>& notify);
};
