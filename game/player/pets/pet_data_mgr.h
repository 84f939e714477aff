// A player's pets: all that there are, whether he owns them or not, and which of them fight where. The player
// himself asks the module, PetDataMgr::Instance(); others whom he looks at bring an object of their own.
#pragma once

#include "base/dict.h"
#include "core/singleton/logic_sys.h"
#include "game/player/pets/pet_data.h"

namespace ResDef {
struct PetSlotConfig;
}
namespace net {
struct CSNotifyPetBattleData;
struct CSNotifyPetData;
struct CSPetBattleEntry;
struct CSShowPetData;
}  // namespace net

struct PetDataMgr : RefCounted, DataCenterModule<PetDataMgr> {
  using Pet = Ref<PetData>;
  using Pets = List<Pet>;
  using LineUp = List<Ref<net::CSPetBattleEntry>>;

  void OnRoleLogout() override;

  // --- What the server tells. PetNetMgr hears it.
  void UpdateAllPetData(const Ref<net::CSNotifyPetData>& data);
  void UpdateAllPetData(const Ref<net::CSShowPetData>& data);  // of another player
  void UpdateFightPetData(const Ref<net::CSNotifyPetBattleData>& data);

  // --- Pets
  Pet GetPetData(uint32_t petId) const { return m_allPetDictMap.Get(petId); }
  // Those who fight first, then those who can be woken, then the best.
  Pets GetAllCanShowPetDataList();
  Pets GetActivePetDataList() const;
  Pets GetSkillMagicTypePetDataList(ResDef::SkillMagicType type) const;

  // --- Who fights: FIGHT_PLAN_TYPE, of which the windows show one
  uint32_t CurFightPlan();
  void ChangeFightPlan(uint32_t plan);
  Pets GetCurFightPlanPetDataList() { return GetCurFightPlanPetDataList(CurFightPlan()); }
  Pets GetCurFightPlanPetDataList(uint32_t plan);
  bool CheckPetIsInFight(uint32_t plan, uint32_t petId) const { return GetPetSlotId(plan, petId) != 0; }
  uint32_t GetPetSlotId(uint32_t plan, uint32_t petId) const;  // 0: doesn't fight there
  static bool CheckSlotIsUnLock(uint32_t slotId);
  static bool CheckSlotIsUnLock(Ptr<const ResDef::PetSlotConfig> slot);

  // --- What the player can do now
  bool CheckCanUpLv(uint32_t petId) const;
  bool CheckCanUpStar(uint32_t petId) const;
  bool CheckCanActive(uint32_t petId) const;
  bool CheckCanActive() const;   // any pet
  bool CheckCanDevelop() const;  // raise any pet

  // --- Attributes. Call UpdatePetAttrData after a change; the values are worked out when somebody asks.
  void UpdatePetAttrData();
  void UpdatePetExtraGlobalAttrData() { m_petExtraAttrDataDirty = true; }
  // What all pets give to those of this element, if pet `petId` had that level and star.
  List<ExtraGlobalAttrData> GetPetExtraGlobalAttrListByLevel(ResDef::SkillMagicType magicType, uint32_t level,
                                                             uint32_t star, uint32_t petId);

  // Levels can be given back: the share of their cost, the price ladder, and how often it is free.
  static float PET_RESET_RETURN_RADIO();
  static int32_t PET_RESET_PRICE_ID();
  static int32_t PET_RESET_FREE_CNT();
  int32_t PetResetCnt = 0;
  uint32_t UnlockSlotCnt = 0;

 private:
  void InitAllPetData();
  void UpdateUnlockSlotCnt();
  void Sort(Pets& pets) const;
  // What all pets give, each at its own level and star, but `asked` at those given here. 0: no such pet.
  List<ExtraGlobalAttrData> Gifts(uint32_t asked, uint32_t level, uint32_t star) const;

  Dict<uint32_t, Pet> m_allPetDictMap;
  Dict<uint32_t, LineUp> m_fightPlanPetList;
  uint32_t m_curFightPlan = 0;
  bool m_isInit = false;
  List<ExtraGlobalAttrData> m_petExtraGlobalAttrDatas;
  bool m_petExtraAttrDataDirty = false;
};
