// The two bosses that everybody fights: that of this server, and that of all servers. Windows ask both in the same
// way:
//
//   BossDataMgr& boss = isOfAllServers ? CrossWorldBossDataMgr::Instance() : WorldBossDataMgr::Instance();
//   if (boss.GetAttempts().Left() < 1) ...
//
// IWorldBossUI.OnPlayerWorldBossDataUpdate tells that something has changed for one of them.
#pragma once

#include "base/ref.h"
#include "client/challenges/attempts.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class ActivityType : int32_t;
enum class FuncType : int32_t;
struct ChallengeConfig;
}  // namespace ResDef
namespace net {
struct CSNotifyCrossWorldBossData;
struct CSNotifyWorldBossData;
}  // namespace net

class BossDataMgr {
 public:
  BossDataMgr(ResDef::FuncType function, ResDef::ActivityType activity) : Function(function), Activity(activity) {}
  virtual ~BossDataMgr() = default;
  const ResDef::FuncType Function;
  const ResDef::ActivityType Activity;

  // Before the first notice nothing is used and nothing was done.
  virtual Attempts GetAttempts() const = 0;
  virtual int32_t ChapterID() const = 0;  // of the boss that can be fought now; 0: nobody has told
  virtual int64_t GetTotalDamage() const = 0;
  virtual int64_t GetSaoDangDamage() const = 0;  // what a sweep does to him

  Ptr<const ResDef::ChallengeConfig> ChallengeCfg() const;
  bool CheckRedPoint() const;  // he can be fought now

  void SaoDangReq() const;
  void BuyBattleCountReq() const;  // one more attempt
};

class WorldBossDataMgr : public BaseLogicSys<WorldBossDataMgr>, public BossDataMgr {
 public:
  WorldBossDataMgr();
  void OnRoleLogout() override { m_worldBossData = nullptr; }
  void UpdatePlayerWorldBossData(const Ref<net::CSNotifyWorldBossData>& notify);

  Attempts GetAttempts() const override;
  int32_t ChapterID() const override;
  int64_t GetTotalDamage() const override;
  int64_t GetSaoDangDamage() const override;
  int32_t LastStage() const;

 private:
  Ref<net::CSNotifyWorldBossData> m_worldBossData;
};

class CrossWorldBossDataMgr : public BaseLogicSys<CrossWorldBossDataMgr>, public BossDataMgr {
 public:
  CrossWorldBossDataMgr();
  void OnRoleLogout() override { m_crossWorldBossData = nullptr; }
  void UpdatePlayerCrossWorldBossData(const Ref<net::CSNotifyCrossWorldBossData>& notify);

  Attempts GetAttempts() const override;
  int32_t ChapterID() const override;
  int64_t GetTotalDamage() const override;
  int64_t GetSaoDangDamage() const override;
  // Also which boss comes next, and when. None before the first notice.
  const Ref<net::CSNotifyCrossWorldBossData>& GetCurCrossWorldBossData() const { return m_crossWorldBossData; }

 private:
  Ref<net::CSNotifyCrossWorldBossData> m_crossWorldBossData;
};

class WorldBossNetMgr : public DataCenterModule<WorldBossNetMgr> {
 public:
  void Init() override;
};
