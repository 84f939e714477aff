// What the player asks of the server for his pets. Their data changes only by what the server tells then.
#pragma once

#include "base/delegate.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifyPetBattleData;
struct CSNotifyPetData;
struct CSPetActiveRes;
struct CSPetBattleEntry;
struct CSPetResetRes;
struct CSPetUpLevelRes;
}  // namespace net

class PetNetMgr : public DataCenterModule<PetNetMgr> {
 public:
  void Init() override;

  void PetActiveReq(uint32_t petId);
  void PetUpStarReq(uint32_t petId);
  void PetUpLevelReq(uint32_t petId);
  void PetResetReq(uint32_t petId);  // its levels are given back
  // `then` follows once the server has saved them.
  void PetFightReq(uint32_t plan, const List<Ref<net::CSPetBattleEntry>>& entries, bool tellsSuccess,
                   const Delegate<void()>& then = {});

 private:
  void OnPetData(const Ref<net::CSNotifyPetData>& notify);
  void OnLineUp(const Ref<net::CSNotifyPetBattleData>& notify);
  void OnActive(const Ref<net::CSPetActiveRes>& reply);
  void OnUpLevel(const Ref<net::CSPetUpLevelRes>& reply);
  void OnReset(const Ref<net::CSPetResetRes>& reply);
};
