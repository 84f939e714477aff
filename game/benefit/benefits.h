// What players get who have paid: month cards, VIP levels, and the privileges that come with them.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSMonthCardCfgEntry;
struct CSMonthCardDataEntry;
struct CSMonthCardScoreCfgEntry;
struct CSNotifyMonthCardCfg;
struct CSNotifyMonthCardData;
struct CSNotifyPrivilegeData;
struct CSNotifyVipCfg;
struct CSNotifyVipData;
struct CSPrivilegeCfgEntry;
struct CSPrivilegeEntry;
struct CSVipGiftCfgEntry;
struct CSVipLevelCfgEntry;
}  // namespace net

// --- Month cards, by their type (net::MonthlyCardType). Times are those of the server's zone.

class MonthlyCardDataMgr : public DataCenterModule<MonthlyCardDataMgr> {
 public:
  using CardConfig = Ref<net::CSMonthCardCfgEntry>;
  using Data = Ref<net::CSNotifyMonthCardData>;

  void OnUpdate() override;
  void OnRoleLogout() override { ClearData(); }
  void ClearData();
  void OnNotifyMonthlyCardData(const Data& data);
  void OnNotifyMonthlyCardCfg(const Ref<net::CSNotifyMonthCardCfg>& config);

  const Data& MonthlyCardData() const { return m_monthlyCardData; }  // none until the server tells it
  const Ref<net::CSNotifyMonthCardCfg>& MonthlyCardCfg() const { return m_monthlyCardCfg; }
  bool HaveBuyYueKa(uint32_t type) const { return HaveBuyYueKa(m_monthlyCardData, type); }
  // Static and given the data, so that a new message can be asked before it is stored, side by
  // side with the old one.
  static bool HaveBuyYueKa(const Data& data, uint32_t type);
  uint32_t GetEndTime(uint32_t type) const { return GetEndTime(m_monthlyCardData, type); }
  static uint32_t GetEndTime(const Data& data, uint32_t type);  // 0: never had
  // 0 as well while the card's config hasn't arrived.
  uint32_t GetRemainDay(uint32_t type) const;
  bool IsGetDailyReward(uint32_t type) const;  // today
  CardConfig GetMonthCardCfg(uint32_t type) const;
  List<Ref<net::CSPrivilegeCfgEntry>> GetPrivilegeListByType(uint32_t type) const;
  List<Ref<net::CSMonthCardScoreCfgEntry>> GetScoreCfgList() const;
  // Due when the score has reached a mark above the highest one taken; holding a card isn't asked
  // for.
  bool CheckHaveScoreAward() const;
  bool CheckHaveRed() const;
  static bool CheckActiveIsOpen();

 private:
  static Ref<net::CSMonthCardDataEntry> EntryOf(const Data& data, uint32_t type);

  // Null before the first data and after a logout; OnNotifyMonthlyCardData takes what comes next
  // as a login, not a purchase.
  Data m_monthlyCardData;
  Ref<net::CSNotifyMonthCardCfg> m_monthlyCardCfg;
  struct Shown {
    // Days of the server's zone, so it changes at that zone's midnight. The comparison covers all
    // three fields, and a difference in one of them is enough for an event.
    uint32_t Day = 0;
    bool HasNormal = false, HasLuxury = false;
    bool operator==(const Shown&) const = default;
  };
  Shown m_shown;  // what the clock had changed when windows last heard of it
};
inline MonthlyCardDataMgr& MonthlyCards() { return MonthlyCardDataMgr::Instance(); }

class MonthlyCardNetMgr : public DataCenterModule<MonthlyCardNetMgr> {
 public:
  void Init() override;
  void MonthlyCardBuyReq(uint32_t type);  // today's reward; cards are bought in the shop
  void MonthlyCardScoreReq();
};

// --- Privileges

enum class PrivilegeType : int32_t {
  // Only the first has a written value; the rest run on to 9, so one put in between would shift
  // those behind it. A number has to fit a byte, as GetPrivilegeData looks at no more.
  PRIVILEGE_TYPE_EXTRAL_TOUR_AWARD = 1,
  PRIVILEGE_TYPE_ADD_TOUR_TIME,
  PRIVILEGE_TYPE_FREE_AD,
  PRIVILEGE_TYPE_ADD_STMA_LIMIT,
  PRIVILEGE_TYPE_BATTLE_SPEED,
  PRIVILEGE_TYPE_QUIK_TOUR,
  PRIVILEGE_TYPE_FREE_REFRESH_CNT,
  PRIVILEGE_TYPE_MORE_BATTLE_SAVE,
  PRIVILEGE_TYPE_BUILD_ID
};

class PrivilegeDataMgr : public DataCenterModule<PrivilegeDataMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override { ClearData(); }
  void ClearData() { m_svrNotifyPrivilegeData = nullptr; }
  Ref<net::CSPrivilegeEntry> GetPrivilegeData(int32_t pType) const;  // none without it

 private:
  void OnPrivilegeData(const Ref<net::CSNotifyPrivilegeData>& data);
  Ref<net::CSNotifyPrivilegeData> m_svrNotifyPrivilegeData;
};

// --- VIP levels

enum class VIPPrivType : int32_t {
  // GetVIPFloatAddition maps these to fields of the level's config. NONE, TOUR_HERO_EXP and
  // DISPATCH have no case there and give 0, as would a new value until it gets one.
  NONE,
  TOUR_GOLD,
  TOUR_HERO_EXP,
  DISPATCH,
  TOUR_TIME,
  TRIPLE_SPEED,
  STMA_BUY_COUNT,
  STMA_MAX_ADD,
  SHOP_REFRESH_COUNT,
  BATTLE_ITEM_1,
  BATTLE_ITEM_2,
  BATTLE_ITEM_3,
  BATTLE_ITEM_4,
  RES_REPLICA_BUY,
  RES_REPLICA_SWEEP,
  RES_ELITE_CHALLENGE
};

class VIPDataMgr : public DataCenterModule<VIPDataMgr> {
 public:
  // Drops configs and gifts. VipLevel stays but finds no config, so additions are 0 until a new
  // one comes.
  void OnRoleLogout() override;
  // Config and player data may come in either order: nothing is computed until somebody asks for
  // an addition.
  void UpdateVipCfg(const Ref<net::CSNotifyVipCfg>& config);
  void UpdateVipData(const Ref<net::CSNotifyVipData>& data);

  Ref<net::CSVipLevelCfgEntry> GetVipCfgByLevel(uint32_t lv) const { return m_dicVipLevelCfgs.Get(lv); }
  // What the player's level gives; 0 for nothing.
  float GetVIPFloatAddition(VIPPrivType type) const;
  // Cuts the fraction off: a multiplier of 1.5 becomes 1, so multipliers need the float form.
  uint32_t GetVIPUIntAddition(VIPPrivType type) const { return static_cast<uint32_t>(GetVIPFloatAddition(type)); }

  // Key into m_dicVipLevelCfgs, taken from the server's data by UpdateVipData.
  uint32_t VipLevel = 0;
  uint32_t VipScore = 0;

 private:
  bool m_isGetDailyGift = true;
  List<uint32_t> m_giftList;
  List<uint32_t> m_vipLevelList;  // rising
  Dict<uint32_t, Ref<net::CSVipLevelCfgEntry>> m_dicVipLevelCfgs;
  Dict<uint32_t, Ref<net::CSVipGiftCfgEntry>> m_dicVipGiftCfgs;
};

class VIPNetMgr : public DataCenterModule<VIPNetMgr> {
 public:
  void Init() override;
};
