// When the bag asks for the player's attention.
#include "config/rows/function.h"
#include "features/role/bag/bag.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/red_point/red_points.h"

// Needs a player, as CurPlayer() is read without a check. A tab that was clicked gives no news
// whatever the bag holds; otherwise the question depends on the tab, and the default branch serves
// materials.
bool HasNewsInTab(EquipPageTabType tab) {
  const EquipData& bag = *CurPlayer()->EquipData;
  if (bag.IsClickedTab(tab)) return false;
  switch (tab) {
    case EquipPageTabType::Equip: return bag.CheckCanChangeEquip();
    case EquipPageTabType::Stone:  // before this function opens, the tab isn't there
      return FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_GEM) &&
             (bag.CheckGemCanCompose() || bag.CheckGemCanXq());
    default: return bag.CheckMaterialRed();
  }
}

static bool HasNewsInBag() {
  return HasNewsInTab(EquipPageTabType::Stone) || HasNewsInTab(EquipPageTabType::Equip) ||
         HasNewsInTab(EquipPageTabType::Material);
}

void InGame_bag() {
  using Actor = IActorLogicEvent_Event;
  // HasNewsInBag remembers nothing, so the red point is as current as this list of events: a new
  // condition in HasNewsInTab needs its event here, too. ClickTab is among them because a click
  // alone can end the news.
  AddRedPoint(ResDef::FuncType::FUNC_TYPE_ROLE, &HasNewsInBag, Actor::OnMainPlayerBagDataChange,
              Actor::OnMainPlayerEquipChange, Actor::OnMainPlayerLevelChange,
              IEquipUI_Event::NotifyEquipGemInlayData, IEquipUI_Event::ClickTab,
              IFuncOpenLogic_Event::OnFuncOpenDataChange);
}
