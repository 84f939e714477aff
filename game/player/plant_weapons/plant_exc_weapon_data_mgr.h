// The weapons of the player's plants, and how far he has come in collecting them.
//
//   Ref<PlantExcWeaponEntry> weapon = CurPlayer()->PlantExcWeaponDataMgr->GetPlantExcWeaponEntry(plantId);
#pragma once

#include <utility>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

struct ActorAttrImpactMgr;
struct ExtraGlobalAttrData;
namespace ResDef {
struct PlantExclusiveConfig;
}
namespace net {
struct CSNotifyPlantExclusiveData;
struct CSPlantExclusiveEntry;
}  // namespace net

struct PlantExcWeaponEntry : RefCounted {
  void Update(const net::CSPlantExclusiveEntry& entry);

  bool IsActive() const { return ExclusiveLev > 0; }
  int32_t Quality() const;
  bool IsMaxLv() const;
  bool IsMaxStar() const;
  // Whether the player has what it needs.
  bool CanActPlantExcWeapon() const;
  bool CanPlantExcWeaponUpLevel() const;
  bool CanPlantExcWeaponUpStar() const;
  bool HasRedPoint() const;  // any of these can be done now: it is woken first

  uint32_t PlantId = 0;
  int32_t ExclusiveLev = 0;  // 0 until it is woken
  int32_t ExclusiveStar = 0;
  int32_t ExclusiveFight = 0;
  Ptr<const ResDef::PlantExclusiveConfig> ExclusiveCfg;  // none: the plant has no weapon
};

struct PlantExcWeaponDataMgr : RefCounted {
  using Entry = Ref<PlantExcWeaponEntry>;

  // Weapons that the notice doesn't name stay as they are.
  void UpdateData(const net::CSNotifyPlantExclusiveData& notify);

  const Dict<uint32_t, Entry>& Data() const { return m_dict; }
  Entry GetPlantExcWeaponEntry(int32_t plantId) const { return m_dict.Get(static_cast<uint32_t>(plantId)); }
  // The weapons that the player may see: his own first, then the best.
  List<Entry> GetExcWeaponDataList() const;

  // --- Red points
  bool CheckPlantExcRedNoteState() const;  // a weapon can be woken or raised
  bool CheckHaveLvRed() const;             // a step of the collection can be taken: by levels, by stars
  bool CheckHaveStarRed() const;
  bool HaveRedPoint() const;  // either of the two above

  // --- The collection: what all weapons have together, and what of it the player has taken
  int32_t GetAllLevel() const;
  int32_t GetAllStar() const;
  int32_t ActiveTotalLv() const { return m_activeTotalLv; }
  int32_t ActiveTotalStar() const { return m_activeTotalStar; }
  // What the next step needs, and whether all steps have been taken.
  std::pair<int32_t, bool> GetNextStateNeedLevel() const;
  std::pair<int32_t, bool> GetNextStateNeedStar() const;
  int32_t CollectLevel = 0;  // the last step taken
  int32_t CollectStar = 0;

  // --- What they give: to their plant, and to all plants
  void AddExcWeaponPlantAttr(ActorAttrImpactMgr& impacts, int32_t plantId) const;
  List<ExtraGlobalAttrData> GetGlobAttr() const;
  static void AddPlantAttrSources();  // once, when the game starts

 private:
  Dict<uint32_t, Entry> m_dict;  // by plant
  int32_t m_activeTotalLv = 0;
  int32_t m_activeTotalStar = 0;
};
