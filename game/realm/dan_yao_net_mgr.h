// Asks the server for pills to be eaten. What that has changed comes with notices.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSDanYaoUseAllRes;
struct CSDanYaoUseItemRes;
}  // namespace net

class DanYaoNetMgr : public DataCenterModule<DanYaoNetMgr> {
 public:
  void Init() override;

  void DanYaoUseItemReq(uint32_t pill, int32_t count);
  void DanYaoUseAllReq();
  static void DanYaoAwakeReq();

 private:
  void OnUseItem(const Ref<net::CSDanYaoUseItemRes>&) { OnSuccess(); }
  void OnUseAll(const Ref<net::CSDanYaoUseAllRes>&) { OnSuccess(); }
  static void OnSuccess();
};
