/*
 * Shows the festival's gifts in the list that other activities share. Three events lead to the
 * same Refresh, which fills the list again and dresses its tiles, while the animation is started
 * only by OnCreate.
 */
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "features/events/festival/look.h"
#include "features/events/festival/pages.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"

void HolidayLevelLimitGiftUI::RegisterEvent() {
  AddUIEvent<&HolidayLevelLimitGiftUI::Refresh>(IHolidayActUI_Event::UpdataLimitChargeData);  // bought
  AddUIEvent<&HolidayLevelLimitGiftUI::Refresh>(IWelfareUI_Event::UpdataLevelLimitGift);      // offered
  AddUIEvent<&HolidayLevelLimitGiftUI::Refresh>(IHolidayActUI_Event::OnFestActCfgChange);     // look
}
void HolidayLevelLimitGiftUI::OnCreate() {
  Refresh();
  // Has to follow Refresh, as it animates the rows already in the list.
  LetComeIn(m_comesIn, *m_gifts);
  GameEvent::Get<IFuncOpenLogic>().OnFuncOpen(ResDef::FuncType::FUNC_TYPE_HOLIDAY_ACT);
}
void HolidayLevelLimitGiftUI::Refresh() {
  ShowGifts(*m_gifts, ResDef::ActivityType::ACTIVITY_TYPE_FESTIVAL_LIMIT_GIFT_ACT, [](GiftTile& tile) {
    tile.AdvertsGiveRedPoint = false;
    Dress(tile);
  });
}
