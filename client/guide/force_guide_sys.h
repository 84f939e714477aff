// Which guides of the tutorial the player has passed, and which one may begin. The server remembers groups of
// guides: a group is passed when its last guide is.
#pragma once

#include <memory>
#include <vector>

#include "client/guide/guide_trigger.h"
#include "config/rows/guide.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSForceGuideNotify;
}  // namespace net

// Opens a guide of the farm when its trigger comes. It counts as done if the farm is further than it teaches.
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
  // Raised when a guide of the farm opens: the room that shows guides listens.
  static inline Event<int32_t> OnGuideOpens;
  // Raised when the farm is further than the guide teaches, maybe in the middle of that guide.
  static inline Event<int32_t> OnGuideIsOver;

  void Init() override;
  void OnRoleLogout() override;

  // Until the server has told which groups are passed, these answer false.
  bool CheckGuidePassByGroupID(int32_t groupID) const;
  bool HavePassGuide(int32_t guideID) const;
  // The first guide with this way of opening that may begin now; 0: none.
  int32_t CheckStartGuide(ResDef::ForceGuideOpenType type);
  void FinishGuide(int32_t guideID);
  void PassGuideByGroupID(int32_t groupID);

 private:
  void HandleForceGuideNotify(const Ref<net::CSForceGuideNotify>& notify);
  void UpdateGroupGuideFinish();
  void UpdateChecker();
  bool CheckCanStartGuide(const ResDef::ForceGuideConfig& guide);
  bool IsGroupFinished(int32_t groupID) const;

  bool m_dataReady = false;
  int32_t m_getWishChipCnt = 0;  // how many guides about chips were shown since the login
  List<uint32_t> m_finishGroupIDList;
  List<int32_t> m_finishGuideList;
  std::vector<std::unique_ptr<ForceGuideOpenChecker>> m_openCheckerList;
};

// Tells the server which guides the player has passed, again and again until it answers.
class ForceGuideNetMgr : public Singleton<ForceGuideNetMgr> {
 public:
  void ForceGuideCompleteReq(uint32_t typeID);
  void FinGuideReq();
};
