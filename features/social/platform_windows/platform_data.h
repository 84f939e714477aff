// What the server tells of the platform's offers: reviews, binding the account, service, surveys.
#pragma once

#include "base/ref.h"
#include "core/routine/coroutine_mgr.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBootyAwardList;
struct CSGetAccountBindActAwardRes;
struct CSGetPingLunActAwardRes;
struct CSNotifyAccountBindActCfg;
struct CSNotifyAccountBindActData;
struct CSNotifyPingLunActCfg;
struct CSNotifyPingLunActData;
struct CSNotifyVipServiceCfg;
struct CSQuestionnaireCfg;
struct CSQuestionnaireData;
struct CSStoreCommentGuideConfigNotify;
struct CSStoreCommentGuideDataNotify;
}  // namespace net

enum class CSMsgResult : int32_t;

using Rewards = Ref<net::CSBootyAwardList>;  // none before the server tells them

// The player is asked for a review of the game, until he has written one.
class StoreCommentDataMgr : public DataCenterModule<StoreCommentDataMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override;
  // True also while the server hasn't told.
  bool IsCommented() const;
  std::string Description() const;  // the server's words, when it has any
  bool IsDayOver() const;           // a day has passed since the player looked at the window
  void RememberLook();
  // The player has gone to the store: that counts as a review a few seconds later.
  void CountReview();

 private:
  void OnConfig(const Ref<net::CSStoreCommentGuideConfigNotify>& notify);
  void OnData(const Ref<net::CSStoreCommentGuideDataNotify>& notify);
  void ReqStoreCommented();

  GameCoroutine m_review;  // runs while the player writes his review
  Ref<net::CSStoreCommentGuideConfigNotify> m_config;
  Ref<net::CSStoreCommentGuideDataNotify> m_data;
};

// An activity that rewards a review.
class PingLunActNetMgr : public DataCenterModule<PingLunActNetMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override;
  // The player has gone to the store: the reward comes some seconds later.
  void GetAwardAfter(float seconds);
  void ReqGetPingLunActAward();
  Rewards PingLunActAwardList;
  int32_t GetAwardTime = 0;  // 0: the player hasn't got it yet

 private:
  void OnConfig(const Ref<net::CSNotifyPingLunActCfg>& notify);
  void OnData(const Ref<net::CSNotifyPingLunActData>& notify);
  void OnAward(CSMsgResult result, const Ref<net::CSGetPingLunActAwardRes>& reply);
  GameCoroutine m_review;  // runs while the player writes his review
  bool m_isAsking = false;
};

// An activity that rewards binding the account to the platform.
class BindAccountActNetMgr : public DataCenterModule<BindAccountActNetMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override { BindSuccess = false; }
  void ReqGetBindActAward();
  bool IsGetAwasrd() const { return m_getAwardTime > 0; }
  Rewards BindActAwardList;
  bool BindSuccess = false;

 private:
  void OnConfig(const Ref<net::CSNotifyAccountBindActCfg>& notify);
  void OnData(const Ref<net::CSNotifyAccountBindActData>& notify);
  void OnAward(const Ref<net::CSGetAccountBindActAwardRes>& reply);
  void OnBindAccountSuccess();

  int32_t m_getAwardTime = 0;
};

// Pictures that lead to the service for players.
class ServiceDataMgr : public DataCenterModule<ServiceDataMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override { m_cfg = nullptr; }
  bool IsGetServiceCfgRes() const { return static_cast<bool>(m_cfg); }
  std::string ServicePic() const;
  std::string QRCodeUrl() const;

 private:
  void OnConfig(const Ref<net::CSNotifyVipServiceCfg>& notify);
  Ref<net::CSNotifyVipServiceCfg> m_cfg;
};

class QuestionnaireDataMgr : public DataCenterModule<QuestionnaireDataMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override;
  void QuestionFinishReq();
  Ref<net::CSQuestionnaireCfg> Cfg;  // none: there is no survey
  bool IsDone = false;
  bool IsShow = true;  // the player hasn't opened the survey yet

 private:
  void OnConfig(const Ref<net::CSQuestionnaireCfg>& notify);
  void OnData(const Ref<net::CSQuestionnaireData>& notify);
};
