#include "ui/item_source/item_ways.h"

#include "config/rows/goods.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/features.h"
#include "game/tables/item_config_mgr.h"
#include "ui/item_source/get_item_tips_ui.h"
#include "ui/window/ui_sys.h"
#include "ui/window/way_out.h"

// During a battle no way leads out of it before the result is shown.
static bool IsFighting() {
  return Features().IsRunningBattle() && !UISys::Mgr().GetUIWindowByType("BattleResultUI");
}

void GetitemTipsItem::InitItem(uint32_t wayId, Delegate<void()> closecallback) {
  constexpr uint8_t kHidden = 0;
  constexpr uint8_t kOnlyTold = 2;
  auto way = wayId != 0 ? ItemTables().GetGetGoodsWayConfig(wayId) : nullptr;
  Show(way && way->EventType != kHidden);
  if (!way) return;
  m_taskJump = wayId;
  m_closecallback = std::move(closecallback);
  m_textDesc->SetText(way->WayName);
  m_btnGo->SetActive(way->EventType != kOnlyTold && !IsFighting());
}

// A way that isn't open says so, and all windows stay. Closing them destroys this row, so the way is copied first.
void GetitemTipsItem::OnClickGoBtn() {
  uint32_t way = m_taskJump;
  if (!UIJumpMgr::IsWayOpen(ItemTables().GetGetGoodsWayConfig(way))) return;
  m_closecallback();
  LeaveForMainScreen();
  UISys::Mgr().CloseWindow<GetItemTipsUI>();
  UIJumpMgr::Instance().JumpUI(way);
  GameEvent::Get<ICommUI>().CloseGetItemTipsUI();
}

void ItemWays::ShowWays(std::span<const uint32_t> wayIds, const Delegate<void()>& onLeave) {
  bool hasWay = false;
  ShowAll(m_rows, wayIds, m_tfWays, m_itemTips, [&](auto& row, uint32_t way) {
    row.InitItem(way, onLeave);
    hasWay = hasWay || row.Visible();
  });
  Show(hasWay);
}

void ItemWays::ShowWaysTo(uint32_t goodsId, const Delegate<void()>& onLeave) {
  List<uint32_t> ways;
  ItemTables().TryGetJumpID(goodsId, ways);
  ShowWays(ways, onLeave);
}
