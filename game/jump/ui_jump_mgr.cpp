/*
 * Brings the player from a way, a list of numbers or a window with its page to the action for it.
 * JumpUI checks a way and hands its numbers to Trigger, which runs the action or, while the
 * battle's result is shown, keeps them and asks to leave. A later JumpUIWithDelay with the same id
 * picks them up. Both delayed calls share one timer, so the newer replaces the older.
 */
#include "game/jump/ui_jump_mgr.h"

#include <array>

#include "config/rows/activity.h"
#include "config/rows/goods.h"
#include "core/service/upcalls.h"
#include "game/data/activity_data_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/jump/jump_actions.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/tips.h"

using ResDef::GetGoodsWayConfig;

bool UIJumpMgr::CheckFuncValid(Ptr<const GetGoodsWayConfig> config) {
  // A FuncID of 0 sets no condition; a null way counts as closed.
  return config && (config->FuncID == 0 || FuncOpenMgr::Instance().CheckFuncOpen(config->FuncID, true));
}

bool UIJumpMgr::CheckActivityValid(Ptr<const GetGoodsWayConfig> config) {
  return config && (config->ActivityID == 0 || ActivityDataMgr::Instance().IsActivtyOpenAndDelay(
                                                   static_cast<ResDef::ActivityType>(config->ActivityID)));
}

bool UIJumpMgr::IsWayOpen(Ptr<const GetGoodsWayConfig> way) {
  // A null way ends here, so the tip below is only for a way whose activity is closed.
  if (!CheckFuncValid(way)) return false;
  bool isOpen = CheckActivityValid(way);
  if (!isOpen) ShowTip(21001022);
  return isOpen;
}

bool UIJumpMgr::JumpUI(uint32_t wayId) {
  Ptr<const GetGoodsWayConfig> way = ItemTables().GetGetGoodsWayConfig(wayId);
  return IsWayOpen(way) && JumpUI(ParamsOf(*way));
}

bool UIJumpMgr::JumpUI(const JumpParams& params) {
  if (params[0] == 0) return false;
  Trigger(params);
  return true;
}

void UIJumpMgr::Trigger(const JumpParams& params) {
  ActionJump action = FindJumpAction(params[0]);
  if (!action) return;
  if (!Upcall<IUiUpcalls>().HasWindow("BattleResultUI")) return action(params);
  // Nothing is kept while the hook runs; the numbers are stored once it has returned.
  m_keptParams = {};
  Features().LeaveBattleResult(params[0]);
  m_keptParams = params;
}

void UIJumpMgr::StartTimer(float delay, GameTimerAction action) {
  CancelTimer();
  m_delayJumpTimer = GameTimerMgr::Instance().CreateOnceTimer("UIJumpDelay", delay, std::move(action));
}

void UIJumpMgr::JumpUIWithDelay(uint32_t jumpID, float delay) {
  StartTimer(delay, GameTimerAction::Fn(this, [this, jumpID] {
               CancelTimer();
               // Taken out whether it matches or not, so a kept jump serves at most once. With
               // nothing kept its id reads as 0.
               JumpParams kept = std::exchange(m_keptParams, {});
               bool isKept = kept[0] == jumpID;
               // Otherwise the number is tried as a way first and, if that fails, as a bare jump
               // id: 90 is no way in the test's table, but is the jump to MainTourUI.
               if (!isKept && JumpUI(jumpID)) return;
               ActionJump action = FindJumpAction(jumpID);
               if (action) action(isKept ? kept : JumpParams(std::span(&jumpID, 1)));
             }));
}

void UIJumpMgr::JumpPageUI(UiWindowIdEnum jumpID, GameMainButton pageID, float delay) {
  std::array<uint32_t, 2> list = {static_cast<uint32_t>(jumpID), static_cast<uint32_t>(pageID)};
  // Asked now, not when the delay is over.
  if (!IsWayOpen(ItemTables().GetGetGoodsWayConfigByParam(list, true))) return;
  JumpParams params(list);
  StartTimer(delay, GameTimerAction::Fn(this, [this, params] { Trigger(params); }));
}
