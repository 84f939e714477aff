// What the player does with his runes. New slots and the runes in the bag come by notifies, before or after the
// reply; IFuWenUI tells the windows of both.
#pragma once

#include <cstdint>
#include <span>

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
enum class ComposeFuWenType : int32_t;
struct CSFuWenComposeRes;
struct CSFuWenInlayRes;
struct CSFuWenReplaceRes;
struct CSItemDetailRes;
struct CSRemoveFuWenRes;
}  // namespace net

struct RunePortion {
  uint32_t FuWenID = 0;
  uint32_t Count = 0;
};

class FuWenNetMgr : public DataCenterModule<FuWenNetMgr> {
 public:
  struct Inlay {
    uint32_t ItemGID = 0;  // the stack that it is taken from
    int32_t SlotID = 0;
  };
  void Init() override;

  void FuWenInlayReq(Inlay inlay);
  void FuWenInlayOneKeyReq(std::span<const Inlay> inlays);  // one for each slot at most
  void FuWenRemoveReq(int32_t slotId);
  // A reroll offers another rune for one in the bag, or in a slot; replacing accepts it.
  void FuWenXiLianReq(uint8_t type, Inlay rune);
  void FuWenXiLianReplaceReq(uint8_t type, Inlay rune);
  void FuWenXiLianDetialReq(uint64_t roleId, uint32_t itemGid);
  // Of more than 64 stacks only the first 64.
  void FuWenComposeReq(std::span<const RunePortion> runes, net::ComposeFuWenType type);
  void FuWenLockReq(uint32_t itemId);
  void FuWenUnLockReq(uint32_t itemId);
  void FuWenResonanceActiveReq();

 private:
  void OnInlay(const Ref<net::CSFuWenInlayRes>&);
  void OnRemove(const Ref<net::CSRemoveFuWenRes>&);
  void OnXiLianReplace(const Ref<net::CSFuWenReplaceRes>&);
  void OnXiLianDetial(const Ref<net::CSItemDetailRes>& reply);
  void OnCompose(const Ref<net::CSFuWenComposeRes>& reply);
};
