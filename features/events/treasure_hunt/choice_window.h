// The choice of the prizes that the player plays for: one of this floor, and the final one.
#pragma once

#include <array>

#include "features/events/treasure_hunt/catacombs_treasure_data_mgr.h"
#include "features/events/treasure_hunt/treasure_hunt_ui.h"
#include "ui/roulette/prize_choice.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/ui_window.h"

constexpr int32_t kFloorPrize = 21150001, kFinalPrize = 21150002;  // their names

struct TreasureSelectPopUI : Bound<TreasureSelectPopUI, TreasureSelectPopUIView, UIWindow> {
  using Pool = CatacombsTreasureDataMgr::Pool;

  ModalType GetModalType() override { return ModalType::UndertintHaveClose; }
  void OnCreate() override;
  void SwitchPage(Pool pool);

  void OnClickNextBtn();
  void OnClickSureBtn();

 private:
  void OnTab(Handle<SwitchTabItem> tab) { SwitchPage(tab->EventParam1<Pool>()); }
  void OnClickAvailableItem(int32_t place);
  uint32_t& Pending(Pool pool) { return m_pending[static_cast<size_t>(pool)]; }
  void Send(Pool pool);

  Pool m_curAwardType = Pool::Floor;
  std::array<uint32_t, 2> m_pending{};  // chosen but not sent yet, by pool; the first prize is 1
  std::array<Handle<SwitchTabItem>, 2> m_tabItems;
  Handle<PrizeChoice> m_choice;
};
