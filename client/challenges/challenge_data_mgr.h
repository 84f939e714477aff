// The modes of the challenges that the server offers, with their daily limits. The server tells all of them after
// the login and whenever one changes (IBattleUI.OnPlayerChallengeDataUpdate).
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class FuncType : int32_t;
}
namespace net {
struct CSGamePlayBuyChallengeRes;
struct CSGamePlayCfgEntry;
struct CSNotifyGamePlayCfg;
}  // namespace net

class ChallengeDataMgr : public DataCenterModule<ChallengeDataMgr> {
 public:
  using Limits = Ref<net::CSGamePlayCfgEntry>;

  void OnRoleLogout() override;
  void UpdateGamePlayCfg(const Ref<net::CSNotifyGamePlayCfg>& notify);

  // Null while the server doesn't offer the mode.
  Limits GetGamePlayCfgBySysOpenID(ResDef::FuncType mode) const;
  // The first chapter of the mode; 0 without one.
  int32_t GetInitChapterID(ResDef::FuncType mode) const;
  const List<int32_t>& GetChallengeActSystemIds() const { return m_gamePlaySysIds; }

 private:
  Dict<int32_t, Limits> m_gamePlayCfg;
  List<int32_t> m_gamePlaySysIds;
};

class ChallengeNetMgr : public DataCenterModule<ChallengeNetMgr> {
 public:
  void Init() override;
  // Buys attempts of any mode (ChallengeConfig::ChallengeID). When that has worked,
  // IWorldBossUI.ChallengeActBuyCountRes is raised; the new counts come with the mode's next message.
  void ChallengeActBuyCountReq(int32_t challengeID, int32_t onceBuyCnt);

 private:
  void ChallengeActBuyCountRes(const Ref<net::CSGamePlayBuyChallengeRes>&);
};
