// The player's spells, which are called AoShu, and XianFa in tables and messages: which ones he has, at which
// level, and which two he takes into battles. He has a spell as soon as the server lists it.
#pragma once

#include "base/list.h"
#include "config/tables/row_list.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
struct XianFaBaseConfig;
}
namespace net {
struct CSNotifyXianFaData;
struct CSXianFaEntry;
struct CSXianFaSlotEntry;
}  // namespace net

class AoShuDataMgr : public DataCenterModule<AoShuDataMgr> {
 public:
  using Row = Ptr<const ResDef::XianFaBaseConfig>;

  void OnRoleLogout() override { m_aoShuData = nullptr; }
  void UpdateAoShuData(const Ref<net::CSNotifyXianFaData>& data);

  List<Ref<net::CSXianFaEntry>> GetAllUnLockAoShuEntrys() const;
  List<uint32_t> GetAllUnLockAoShuEntryIDs() const;
  bool CheckAoShuIsUnLock(uint32_t aoShuId) const;
  uint32_t GetUnLockAoShuEntryLevel(uint32_t aoShuId) const;  // 1 while he doesn't have it

  // The slots for spells; slot 0 is none of them.
  List<Ref<net::CSXianFaSlotEntry>> GetAllUnLockAoShuSlotEntrys() const;
  Ref<net::CSXianFaSlotEntry> GetUnLockAoShuSlotEntry(uint32_t slotID) const;
  bool CheckSlotIsUnLock(uint32_t slotID) const { return static_cast<bool>(GetUnLockAoShuSlotEntry(slotID)); }
  uint32_t GetEmbattleAoShuSlotId(uint32_t aoShuId) const;
  bool CheckAoShuIsEmbattle(uint32_t aoShuId) const { return GetEmbattleAoShuSlotId(aoShuId) != 0; }
  uint32_t GetCanEmbattleSlotId() const;
  bool CheckHasEmptySlot() const { return GetCanEmbattleSlotId() != 0; }

  // What the player could do now.
  bool CheckAoShuCanUnLock(Row cfg) const;
  bool CheckAoShuCanUpLevel(Row cfg) const;
  bool CheckHasCanUpLevelAoShu() const;
  bool CheckHasCanUnLockAoShu() const;
  bool CheckHasCanEmbattleAoShu() const;
  bool CheckNeedShowRedPoint() const { return CheckHasCanUpLevelAoShu() || CheckHasCanEmbattleAoShu(); }

  RowList<ResDef::XianFaBaseConfig> GetCanShowAoShuCfgs() const;  // what the compendium lists
  // Whether `a` comes first: on the page of those who fight, and in the compendium.
  bool SortEmbattlePageAoShu(Row a, Row b) const;
  bool SortTuJianAoShu(Row a, Row b) const;

 private:
  Ref<net::CSNotifyXianFaData> m_aoShuData;  // none counts as empty
};
inline AoShuDataMgr& AoShuData() { return AoShuDataMgr::Instance(); }

class AoShuNetMgr : public DataCenterModule<AoShuNetMgr> {
 public:
  void Init() override;
  // The replies bring nothing: what has changed comes with the server's next notice.
  void StudyAoShuReq(uint32_t aoShuId);
  void UpAoShuLevelReq(uint32_t aoShuId);
  void InstallAoShuReq(uint32_t aoShuId, uint8_t slotID);
  void UnInstallAoShuReq(uint8_t slotID);
};
