// Sweeps: the player wins a stage that he has beaten before without a battle. All modes use these requests. The
// new counts come with the mode's next message.
#pragma once

#include "base/delegate.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class ChapterType : int32_t;
}
namespace net {
struct CSGamePlaySaoDangRes;
}  // namespace net

class ResLevelNetMgr : public DataCenterModule<ResLevelNetMgr> {
 public:
  using Swept = Delegate<void(const Ref<net::CSGamePlaySaoDangRes>&)>;

  void Init() override;
  void OnRoleLogout() override;
  // Sweeps one chapter. `onSwept` shows the result. Without it bosses show the window of a battle's result, all
  // others the rewards. For a duel `targetRoleId` is the opponent.
  void ChapterSaoDangReq(int32_t chapterId, uint64_t targetRoleId = 0, Swept onSwept = nullptr);
  // Sweeps a whole mode. `param`: the tier, if the mode has some. `isBuy`: pays for it, or for missing attempts.
  void SendOneKeySweep(ResDef::ChapterType mode, bool isBuy, int32_t param = 0);
};
