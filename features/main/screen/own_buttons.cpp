// The main buttons that belong to no feature of their own: the one that shows more of them, the notices, and the
// service.
#include "features/main/screen/own_buttons.h"
#include "client/login/login_sys.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "engine/platform/platform.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IMailUI.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "ui/main_button/main_buttons.h"

void AddOwnMainButtons() {
  using enum ResDef::FuncType;
  AddMainButton(FUNC_TYPE_MORE, {MainButtonPlace::TopRight, 80},
                {.Click = [] { GameEvent::Get<ICommUI>().ShowMoreUI(true); }});
  AddRedPoint(
      FUNC_TYPE_MORE, [] { return IsRed(FUNC_TYPE_MAIL); }, IMailUI_Event::UpdateMail,
      IActorLogicEvent_Event::OnMainPlayerLevelChange);
  AddMainButton(FUNC_TYPE_NOTIFY, {MainButtonPlace::More, 30},
                {.Click = [] { LoginSys::Instance().LoadNotify(true); }, .IsShown = &MiniGameLib::IsMiniGame});
  AddMainButton(FUNC_TYPE_KE_FU, {MainButtonPlace::More, 20},
                {.Click = [] { Platform::Get().OpenAddress(G::R(21004001)); },
                 .IsShown = [] { return BaseConfigInfo::LocalAreaType == LocalAreaType::TW; }});
}
