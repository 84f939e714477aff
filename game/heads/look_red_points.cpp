// What the buttons of the role's page have to tell about his looks.
#include "game/event/IActorLogicEvent.h"
#include "game/event/IFashionUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IGunUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/heads/head_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/red_point/red_points.h"

using ResDef::FuncType;

namespace {
// The player is checked first because the skins are reached through him; with nobody logged in
// there is no news.
bool HasNewsOfGuns() { return CurPlayer() && CurPlayer()->FashionData->CheckGunFashionRedPoint(); }
bool HasNewsOfClothes() {
  return CurPlayer() && (CurPlayer()->FashionData->CheckClothFashionRedPoint() ||
                         CurPlayer()->FashionData->CheckYuanFenRedPoint());
}
// Not again after the player has looked, until his next login.
bool HasNewsOfStyle() {
  const HeadDataMgr& heads = HeadDataMgr::Instance();
  return !heads.IsStyleBtnRedViewedOnce && heads.CheckRoleHeadRedPoint();
}
}  // namespace

void AddLookRedPoints() {
  using Actor = IActorLogicEvent_Event;
  using Skins = IFashionUI_Event;
  // All three buttons share one list of events, and each of these has the button's own check asked
  // again. A check that comes to depend on something else needs its event here, or the mark stays
  // as it was. `isRed` is a plain function pointer, so a check can't capture anything and has to
  // fetch its managers itself.
  auto add = [](FuncType place, bool (*isRed)()) {
    AddRedPoint(place, isRed, Skins::UpdateFashionData, Skins::UpdateFashionYuanFenData,
                Skins::OnFashionNewSkillRedStateChange, Actor::OnPlayerOtherCurrencyChange,
                IRoleStyleSettingUI_Event::UpdateHeadInfo, IRoleStyleSettingUI_Event::ShowRoleStyleSettingUI,
                Actor::OnMainPlayerBagDataChange, Actor::OnMainPlayerCurrencyChange,
                Actor::OnMainPlayerLevelChange, IFuncOpenLogic_Event::OnFuncOpenDataChange);
  };
  add(FuncType::FUNC_TYPE_GUN, &HasNewsOfGuns);
  // Only the gun button has to follow this event as well.
  RedPoints::Instance().MarkAfter(IGunUI_Event::UpdateGunData, FuncType::FUNC_TYPE_GUN);
  add(FuncType::FUNC_TYPE_FASHION, &HasNewsOfClothes);
  add(FuncType::FUNC_TYPE_ROLE_STYLE, &HasNewsOfStyle);
}
