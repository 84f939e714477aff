// Sweeps: what the player has beaten before he wins without a battle. One service for all modes. The new counts
// come with the mode's next notice.
#pragma once

#include "base/delegate.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class ChapterType : int32_t;
}
namespace net {
struct CSGamePlayOneKeySaoDangRes;
struct CSGamePlaySaoDangRes;
}  // namespace net

class ResLevelNetMgr : public DataCenterModule<ResLevelNetMgr> {
 public:
  using Swept = Delegate<void(const Ref<net::CSGamePlaySaoDangRes>&)>;

  void Init() override;
  // One chapter. `onSwept` shows the result in its own way; without it bosses end with the window of a battle's
  // result, all others with the rewards. A duel names its opponent.
  void ChapterSaoDangReq(int32_t chapterId, uint64_t targetRoleId = 0, Swept onSwept = nullptr);
  // A whole mode. `param`: which tier, for modes that have some. `isBuy` pays for it, or for what is missing.
  void SendOneKeySweep(ResDef::ChapterType mode, bool isBuy, int32_t param = 0);

 private:
  void OnOneKeySweepRes(const Ref<net::CSGamePlayOneKeySaoDangRes>& reply);
};
