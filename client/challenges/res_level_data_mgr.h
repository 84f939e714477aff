// The levels that give resources: a page for each kind, with attempts of its own.
#pragma once

#include "base/dict.h"
#include "base/ref.h"
#include "client/challenges/attempts.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class FuncType : int32_t;
}
namespace net {
struct CSNotifyReplicaChallengeData;
struct CSReplicaChallengeEntry;
}  // namespace net

class ResLevelDataMgr : public BaseLogicSys<ResLevelDataMgr> {
 public:
  void OnRoleLogout() override { m_resLevelDataList.Clear(); }
  void UpdateResLevelData(const Ref<net::CSNotifyReplicaChallengeData>& notify);

  // Whether the server has told about this page. A page without data has no attempts.
  bool HasData(ResDef::FuncType page) const;
  Attempts GetAttempts(ResDef::FuncType page) const;
  bool GetRedBySysID(ResDef::FuncType page) const { return GetAttempts(page).Left() > 0; }
  bool CheckResLevelRedPoint() const;  // whether any page has a red point

  int32_t EnterResLevelPage = 0;  // the page that the player has seen last, for his return from a battle

 private:
  Dict<int32_t, Ref<net::CSReplicaChallengeEntry>> m_resLevelDataList;  // by page
};
