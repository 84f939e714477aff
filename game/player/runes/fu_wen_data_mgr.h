// The player's runes: what is set in the slots of the six elements, and what he could do with those in his bag
// (EquipData has these). Nothing here tells the player anything.
//
//   FuWenData().GetSlotEntry(slotId)   // none: nothing was ever set there
#pragma once

#include "base/list.h"
#include "config/tables/row_list.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
struct FuWenBaseConfig;
struct FuWenSlotConfig;
}  // namespace ResDef
namespace net {
struct CSFuWenSlotEntry;
struct CSNotifyFuWenSlotData;
}  // namespace net

class FuWenDataMgr : public BaseLogicSys<FuWenDataMgr> {
 public:
  void OnRoleLogout() override;
  void NotifySlotData(const Ref<net::CSNotifyFuWenSlotData>& data);

  uint32_t ResonanceLevel() const;
  uint32_t FuWenTotalLevel() const;
  Ref<net::CSFuWenSlotEntry> GetSlotEntry(int32_t slotId) const;
  List<uint32_t> GetSlotEntryIDList() const;  // the rune of each slot, 0 for an empty one
  // The runes that are set, in the order of their slots.
  const RowList<ResDef::FuWenBaseConfig>& SlotActiveCfgs() const { return m_slotActiveCfgs; }

  // What keeps the player from using a slot. One may be locked without a reason to tell.
  struct Lock {
    bool IsLocked = false;
    bool IsChapterLock = false;
    bool IsLevelLimit = false;
  };
  static Lock LockOf(const ResDef::FuWenSlotConfig& slot);
  static bool IsLock(Ptr<const ResDef::FuWenSlotConfig> slot) { return slot && LockOf(*slot).IsLocked; }

  // Whether the bag has a rune of this element (0: of any) that is worth setting.
  bool CanInlay(uint32_t magicType) const;
  // Whether the next step of the resonance is reached and can be paid.
  bool CheckResonanceRed() const;

  // Plants grow stronger by the runes of their element.
  static void AddPlantAttrSources();

 private:
  bool HasSlotToInlay(const ResDef::FuWenBaseConfig& rune) const;
  bool IsGroupSet(uint32_t group) const;

  Ref<net::CSNotifyFuWenSlotData> m_slotData;  // none until the server tells it
  RowList<ResDef::FuWenBaseConfig> m_slotActiveCfgs;
};
inline FuWenDataMgr& FuWenData() { return FuWenDataMgr::Instance(); }
