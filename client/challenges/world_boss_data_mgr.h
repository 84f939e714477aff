// The two bosses that all players fight together: one of this server, and one of all servers. Both answer the same
// questions:
//
//   BossDataMgr& boss = isOfAllServers ? CrossWorldBossDataMgr::Instance() : WorldBossDataMgr::Instance();
//   if (boss.GetAttempts().Left() < 1) ...
//
// IWorldBossUI.OnPlayerWorldBossDataUpdate is raised when the data of one of them has changed.
#pragma once

#include "base/ref.h"
#include "client/challenges/attempts.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class ActivityType : int32_t;
enum class FuncType : int32_t;
struct ChallengeConfig;
struct ChapterConfig;
}  // namespace ResDef
namespace net {
struct CSNotifyCrossWorldBossData;
struct CSNotifyWorldBossData;
}  // namespace net

class BossDataMgr {
 public:
  BossDataMgr(ResDef::FuncType function, ResDef::ActivityType activity) : Function(function), Activity(activity) {}
  virtual ~BossDataMgr() = default;
  static const BossDataMgr& Of(const ResDef::ChapterConfig& chapter);
  const ResDef::FuncType Function;
  const ResDef::ActivityType Activity;

  // Until the server has told about the boss, nothing counts as used or done.
  virtual Attempts GetAttempts() const = 0;
  virtual int32_t ChapterID() const = 0;  // that of the present boss; 0: the server hasn't told it
  virtual int64_t GetTotalDamage() const = 0;
  virtual int64_t GetSaoDangDamage() const = 0;  // the damage that a sweep does

  Ptr<const ResDef::ChallengeConfig> ChallengeCfg() const;
  bool CheckRedPoint() const;  // whether the boss can be fought now

  void SaoDangReq() const;
  void BuyBattleCountReq() const;  // buys one more fight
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
  // Also says which boss comes next, and when. Null until the server has told it.
  const Ref<net::CSNotifyCrossWorldBossData>& GetCurCrossWorldBossData() const { return m_crossWorldBossData; }

 private:
  Ref<net::CSNotifyCrossWorldBossData> m_crossWorldBossData;
};

class WorldBossNetMgr : public DataCenterModule<WorldBossNetMgr> {
 public:
  void Init() override;
};
