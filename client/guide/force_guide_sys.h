// Which guides of the tutorial the player has been through, and which one may begin. The server remembers groups
// of guides; a group is passed with the last of its guides.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/guide/guide_trigger.h"
#include "config/rows/guide.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSForceGuideNotify;
}  // namespace net

template <class T>
class Request;

// Opens one guide of the farm when its trigger comes, or takes it for done when the farm is past it.
class ForceGuideOpenChecker {
 public:
  explicit ForceGuideOpenChecker(Ptr<const ResDef::ForceGuideConfig> cfg);
  void CheckCanStarGuide();
  void Destroy();
  int32_t GuideID() const { return m_guideCfg->GuideID; }
  bool IsFinish = false;

 private:
  void Open();
  void Pass();

  Ptr<const ResDef::ForceGuideConfig> m_guideCfg;
  ForceGuideTrigger m_trigger;
};

class ForceGuideSys : public DataCenterModule<ForceGuideSys> {
 public:
  // A guide of the farm begins. Who shows guides listens.
  static inline Event<int32_t> OnGuideOpens;
  // The farm is past what it teaches, perhaps in the middle of it.
  static inline Event<int32_t> OnGuideIsOver;

  void Init() override;
  void OnRoleLogout() override;

  // Until the server has told about them none is passed.
  bool CheckGuidePassByGroupID(int32_t groupID) const;
  bool HavePassGuide(int32_t guideID) const;
  // The first guide that opens that way and may begin now; 0: none.
  int32_t CheckStartGuide(ResDef::ForceGuideOpenType type);
  void FinishGuide(int32_t guideID);
  void PassGuideByGroupID(int32_t groupID);

 private:
  void HandleForceGuideNotify(const Ref<net::CSForceGuideNotify>& notify);
  void OnReconnected();
  void UpdateGroupGuideFinish();
  void UpdateChecker();
  bool CheckCanStartGuide(const ResDef::ForceGuideConfig& guide);
  bool IsGroupFinished(int32_t groupID) const;

  bool m_dataReady = false;
  int32_t m_getWishChipCnt = 0;  // guides about chips since the login
  List<uint32_t> m_finishGroupIDList;
  List<int32_t> m_finishGuideList;
  std::vector<std::unique_ptr<ForceGuideOpenChecker>> m_openCheckerList;
};

// Tells the server what the player has passed, until it answers.
class ForceGuideNetMgr : public Singleton<ForceGuideNetMgr> {
 public:
  void ForceGuideCompleteReq(uint32_t typeID);
  void FinGuideReq();
  void TellAgain();  // the line is back
  void Forget() { m_untold.clear(); }

 private:
  template <class Reply, class T>
  void Tell(Request<T> request, const std::function<void()>& again);

  std::vector<std::function<void()>> m_untold;  // what couldn't be sent
};
