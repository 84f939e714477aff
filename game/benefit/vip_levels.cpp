/*
 * Holds privileges and VIP levels as the server tells them, and turns the player's level into
 * numbers. The handlers store a message, then raise an event for the windows. GetVIPFloatAddition
 * works on demand: it takes the config of VipLevel and picks the field for the type asked.
 * InGame_game_benefit adds the modules and offers privilege values to other code through Features.
 */
#include "base/number.h"
#include "config/rows/player_level.h"
#include "core/singleton/game_parts.h"
#include "game/benefit/benefits.h"
#include "game/event/IVIPUI.h"
#include "game/event/ImonthlyCard.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/features.h"
#include "proto/role_data.h"
#include "proto/vip.h"

// --- privileges

void PrivilegeDataMgr::Init() { RegCmdHandle<&PrivilegeDataMgr::OnPrivilegeData>(this); }
void PrivilegeDataMgr::OnPrivilegeData(const Ref<net::CSNotifyPrivilegeData>& data) {
  m_svrNotifyPrivilegeData = data;
  GameEvent::Get<ImonthlyCard>().OnPrivilegeDataChange();
}
Ref<net::CSPrivilegeEntry> PrivilegeDataMgr::GetPrivilegeData(int32_t pType) const {
  const Ref<net::CSNotifyPrivilegeData>& data = m_svrNotifyPrivilegeData;
  for (uint32_t i = 0; data && i < data->PrivilegeCnt; ++i) {
    // Only the low byte of pType is compared: 259 is 256 + 3 and finds type 3.
    if (data->PrivilegeList[i]->PrivilegeType == static_cast<uint8_t>(pType)) return data->PrivilegeList[i];
  }
  return nullptr;
}

// --- VIP levels

void VIPDataMgr::OnRoleLogout() {
  m_dicVipLevelCfgs.Clear();
  m_dicVipGiftCfgs.Clear();
  m_vipLevelList.clear();
  m_giftList.clear();
}
void VIPDataMgr::UpdateVipCfg(const Ref<net::CSNotifyVipCfg>& config) {
  // A config replaces the former one whole, so levels it leaves out are gone. m_giftList stays, as
  // it comes with the player's data.
  m_dicVipLevelCfgs.Clear();
  m_dicVipGiftCfgs.Clear();
  m_vipLevelList.clear();
  for (const auto& entry : Entries(config->LevelCfgList, config->LevelCfgCnt)) {
    uint32_t level = entry->VipLevel;
    m_dicVipLevelCfgs[level] = entry;
    m_vipLevelList.push_back(level);
  }
  // The loop keeps the order of the message, but m_vipLevelList has to be rising.
  std::sort(m_vipLevelList.begin(), m_vipLevelList.end());
  for (const auto& entry : Entries(config->GiftCfgList, config->GiftCfgCnt)) {
    m_dicVipGiftCfgs[entry->VipLevel] = entry;
  }
  GameEvent::Get<IVIPUI>().UpdateConfig();
}
void VIPDataMgr::UpdateVipData(const Ref<net::CSNotifyVipData>& data) {
  VipLevel = data->VipLevel;
  VipScore = data->VipScore;
  m_isGetDailyGift = data->IsRecvDaily == 1;
  m_giftList = Entries(data->GiftList, data->GiftCnt);
  GameEvent::Get<IVIPUI>().UpdateInfo();
}

static float TourGold(const net::CSVipLevelCfgEntry& level) {
  const auto& gains = level.HangDropCurrencyMulti;
  // Goes through the slots up to Max, not up to a count of filled ones; the first that is gold
  // decides, whichever place it has.
  for (int32_t i = 0; i < gains.Max(); ++i) {
    if (gains[i]->Type == ToInt(ResDef::CurrencyType::CURRENCY_GOLD)) return gains[i]->Multi;
  }
  return 0;
}
float VIPDataMgr::GetVIPFloatAddition(VIPPrivType type) const {
  // None when the config hasn't come or has no entry for VipLevel; the player then gets 0 for
  // every type.
  Ref<net::CSVipLevelCfgEntry> level = GetVipCfgByLevel(VipLevel);
  if (!level) return 0;
  // Counts from 0 while the items count from 1: BATTLE_ITEM_3 reads FreeSkill[2].
  auto skill = [&](size_t index) { return static_cast<float>(level->FreeSkill[index]->Cnt); };
  switch (type) {
    case VIPPrivType::TOUR_GOLD: return TourGold(*level);
    case VIPPrivType::TOUR_TIME: return static_cast<float>(level->TourGuanJiTime);
    case VIPPrivType::TRIPLE_SPEED: return static_cast<float>(level->TripleSpeed);
    case VIPPrivType::STMA_BUY_COUNT: return static_cast<float>(level->DailyStmaBuyCnt);
    case VIPPrivType::STMA_MAX_ADD: return static_cast<float>(level->MaxStmaAdd);
    case VIPPrivType::SHOP_REFRESH_COUNT: return static_cast<float>(level->ShopRefreshCnt);
    case VIPPrivType::BATTLE_ITEM_1: return skill(0);
    case VIPPrivType::BATTLE_ITEM_2: return skill(1);
    case VIPPrivType::BATTLE_ITEM_3: return skill(2);
    case VIPPrivType::BATTLE_ITEM_4: return skill(3);
    case VIPPrivType::RES_REPLICA_BUY: return static_cast<float>(level->ResourceChallengeBuyCnt);
    case VIPPrivType::RES_REPLICA_SWEEP: return static_cast<float>(level->ResourceChallengeSaoDang);
    case VIPPrivType::RES_ELITE_CHALLENGE: return static_cast<float>(level->EliteChallengeBuyCnt);
    default: return 0;
  }
}

void VIPNetMgr::Init() {
  // These handlers are registered from outside their class, so they must be public there, unlike
  // OnPrivilegeData, which its own class registers.
  RegCmdHandle<&VIPDataMgr::UpdateVipCfg>(&VIPDataMgr::Instance());
  RegCmdHandle<&VIPDataMgr::UpdateVipData>(&VIPDataMgr::Instance());
}

void InGame_game_benefit() {
  AddModule<MonthlyCardDataMgr, MonthlyCardNetMgr, PrivilegeDataMgr, VIPDataMgr, VIPNetMgr>();
  // Looks the privilege up at each call, so it follows new data and a logout. A missing privilege
  // and one with value 0 give the same 0.
  Features().PrivilegeValue = [](int32_t type) -> uint32_t {
    Ref<net::CSPrivilegeEntry> privilege = PrivilegeDataMgr::Instance().GetPrivilegeData(type);
    return privilege ? privilege->Val : 0;
  };
}
