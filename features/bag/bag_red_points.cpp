// When the bag asks for the player's attention.
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/red_point/red_points.h"

namespace {
using ResDef::FuncType;

// A tab that the player has looked at says nothing more.
bool HasNewsInBag() {
  const EquipData& bag = *CurPlayer()->EquipData;
  auto isUnseen = [&](EquipPageTabType tab) { return !bag.IsClickedTab(tab); };
  return (isUnseen(EquipPageTabType::Stone) && (bag.CheckGemCanCompose() || bag.CheckGemCanXq())) ||
         (isUnseen(EquipPageTabType::Equip) && bag.CheckCanChangeEquip()) ||
         (isUnseen(EquipPageTabType::Material) && bag.CheckMaterialRed());
}
}  // namespace

void InGame_bag() {
  using Actor = IActorLogicEvent_Event;
  AddRedPoint(FuncType::FUNC_TYPE_ROLE, &HasNewsInBag, Actor::OnMainPlayerBagDataChange,
              Actor::OnMainPlayerEquipChange, Actor::OnMainPlayerLevelChange,
              IEquipUI_Event::NotifyEquipGemInlayData, IEquipUI_Event::ClickTab);
}
