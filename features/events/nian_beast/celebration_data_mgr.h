// The beast of the new year: when it is there, what a shot costs and brings. The server tells all of it while the
// activity is open, and decides each shot.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifySpringNienConfig;
struct CSSpringNienResrcCfgEntry;
struct CSSpringNienShotRes;
}  // namespace net
namespace ResDef {
enum class SpringNienParam : int32_t;
}

// When the beast can be shot at. Its activity begins before, so that players can wait for it.
enum class NianBeastActivityType { Wait, Open, End };
NianBeastActivityType BeastPhase(const net::CSNotifySpringNienConfig& cfg, int64_t activityEnd, int64_t now);

class CelebrationDataMgr : public Singleton<CelebrationDataMgr> {
 public:
  void UpdateNianBeastCfg(const Ref<net::CSNotifySpringNienConfig>& cfg);

  uint32_t GetSpringNienFuncValue(ResDef::SpringNienParam funcID) const;  // 0 for an unknown one
  enum Model : uint32_t { kBeast = 101, kCannon, kLamp };
  Ref<net::CSSpringNienResrcCfgEntry> GetSpringNienResrcCfgEntry(Model model) const;  // none for an unknown one

  Ref<net::CSNotifySpringNienConfig> SpringNienConfig;  // none until the server has told it
};

class CelebrationNetMgr : public DataCenterModule<CelebrationNetMgr> {
 public:
  void Init() override;
  void SpringNianShotReq(int32_t activityType, int32_t shots);

 private:
  void HandleSpringNianCfg(const Ref<net::CSNotifySpringNienConfig>& notify);
  void SpringNianShotRes(const Ref<net::CSSpringNienShotRes>& reply);
};
