/*
 * Holds the realm state that the server told last, joined with the table rows for its level, and
 * answers whether the player can practise or break through. The rows are looked up once for each
 * notice, and the checks read them from JingJieData. ExpCfg can be null, so each check tests it
 * before use or relies on one that does.
 */
#include "game/realm/jing_jie_sys_data_mgr.h"

#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "config/rows/realm.h"
#include "game/event/IJingJieUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/jing_jie_config_mgr.h"
#include "game/text/tips.h"
#include "proto/realm.h"

Ptr<const ResDef::JingJieExpConfig> JingJieState::NextLevel() const {
  return JingJieTables().GetExpConfigByLevel(Level + 1);
}
bool JingJieState::IsAtBreakthrough() const { return ExpCfg && ExpCfg->Operate == 1 && Exp >= ExpCfg->UpNeed; }

void JingJieSysDataMgr::OnRoleLogout() {
  JingJieData = {};
  AwakeLv = 0;
}

void JingJieSysDataMgr::UpdateJingJieData(const net::CSJingJieDataNotify& notify) {
  JingJieData.Exp = notify.Exp;
  JingJieData.StateId = notify.State;
  JingJieData.Level = notify.Level;
  JingJieData.ExpCfg = JingJieTables().GetExpConfigByLevel(notify.Level);
  if (JingJieData.ExpCfg) {
    JingJieData.JingJieID = static_cast<uint32_t>(JingJieData.ExpCfg->JingJieID);
    JingJieData.ThroughCfg = JingJieTables().GetDuJieConfigById(JingJieData.JingJieID);
  }
  AwakeLv = notify.AwakeLevel;
  GameEvent::Get<IJingJieUI>().UpdateJingJieData();
}

bool JingJieSysDataMgr::CheckIsReachXiuLianLevelLimit(bool showTip) const {
  if (!JingJieData.ExpCfg || !CurPlayer()) return false;
  const int32_t needed = JingJieData.ExpCfg->MinPlayerLevel;
  // Compared as signed 64-bit numbers, so a negative MinPlayerLevel can't turn into a huge
  // unsigned one.
  const bool isReached = static_cast<int64_t>(CurPlayer()->Level()) >= needed;
  if (!isReached && showTip) ShowTip(21001019, needed);
  return isReached;
}

static uint32_t Own(ResDef::CurrencyType type) { return CurPlayer() ? CurPlayer()->GetMoney(type) : 0; }

bool JingJieSysDataMgr::CanPractise(uint32_t steps) const {
  using enum ResDef::CurrencyType;
  // Has to come first: it is false without ExpCfg, which the next two lines read. The products are
  // 64-bit because 10 steps at 500000000 each would overflow 32 bits.
  return CheckIsReachXiuLianLevelLimit(false) &&
         Own(CURRENCY_XIUWEI) >= uint64_t{steps} * JingJieData.ExpCfg->UpCost &&
         Own(CURRENCY_GOLD) >= uint64_t{steps} * JingJieData.ExpCfg->UpGoldCost;
}
// One that needs no item is always possible.
bool JingJieSysDataMgr::HasBreakthroughItems() const {
  if (!JingJieData.ThroughCfg) return false;
  const ResDef::JingJieTupoCfgEntry& cost = JingJieData.ThroughCfg->TupoCfg[0];
  return ActorHelper::HasItems(cost.ItemID, cost.ItemNum);
}

bool JingJieSysDataMgr::CheckXiuLianRed() const {
  constexpr uint32_t kSteps = 10;
  if (!FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_JINGJIE)) return false;
  // On the last level there is nothing left to pay for, so the dot stays dark.
  if (!JingJieData.ExpCfg || !JingJieData.NextLevel()) return false;
  if (!JingJieData.IsAtBreakthrough()) return CanPractise(kSteps);
  // The breakthrough takes its items and UpGoldCost once, not ten times.
  return HasBreakthroughItems() && Own(ResDef::CurrencyType::CURRENCY_GOLD) >= JingJieData.ExpCfg->UpGoldCost;
}
