// The player's engravings: one for each element. Each has slots for plants, which grow stronger there.
//
//   for (const Ref<net::CSElementEngraveEntry>& entry : KeYinDataMgr::Instance().GetElementEngraveEntrys()) ...
#pragma once

#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"
#include "core/time/game_timer.h"

namespace net {
struct CSElementEngraveBattleEntry;
struct CSElementEngraveEntry;
struct CSNotifyElementEngraveData;
}  // namespace net

class KeYinDataMgr : public DataCenterModule<KeYinDataMgr> {
 public:
  using Entry = Ref<net::CSElementEngraveEntry>;
  using Slot = Ref<net::CSElementEngraveBattleEntry>;

  void OnRoleLogout() override;
  void UpdateElementEngraveData(const Ref<net::CSNotifyElementEngraveData>& data);

  const List<Entry>& GetElementEngraveEntrys() const {
    return m_elementEngraveEntrys;
  }                                                                  // as the server orders them
  Entry GetElementEngraveEntryByEngraveID(int32_t engraveID) const;  // none
  static List<Slot> SlotsOf(const Entry& entry);
  static List<int32_t> PlantsIn(const Entry& entry);
  // Until when an empty slot takes no plant, by the server's clock.
  static int32_t WaitsUntil(const Slot& slot);

  bool CanUpLevel(int32_t engraveID) const;
  bool HasPlantFor(int32_t engraveID) const;  // of its element, in none of its slots
  bool CanEmbattle(int32_t engraveID) const;  // there is a free slot, and a plant for it
  bool NeedShowRedPoint() const;              // for any of them

 private:
  void AwaitSlot();
  void OnSlotFree();

  List<Entry> m_elementEngraveEntrys;
  Handle<GameTimer> m_waiting;  // until the next slot is free, which counts as news
};

// Sends the requests. The engravings change only by what the server tells afterwards.
class KeYinNetMgr : public DataCenterModule<KeYinNetMgr> {
 public:
  void Init() override;
  void BattleElementEngraveReq(int32_t slotId, int32_t engraveID, int32_t plantID);
  void ExitBattleElementEngraveReq(int32_t slotId, int32_t engraveID, int32_t plantID);
  void ElementEngraveUpLevelReq(int32_t engraveID);
  void RefreshElementEngraveCDReq(int32_t slotId, int32_t engraveID);  // ends the waiting, for its price

 private:
  void NotifyElementEngraveData(const Ref<net::CSNotifyElementEngraveData>& data);
  void SendBattle(int32_t slotId, int32_t engraveID, int32_t plantID, uint8_t operate);
};
