// The attributes of an actor, or of a plant that waits, each with its picture, name and value.
#pragma once

#include "features/battle/tips/battle_tips_ui.h"
#include "ui/window/ui_window_widget.h"

namespace BattleCore {
class ActorEntity;
class BattleItemData;
}  // namespace BattleCore

struct TipAttribute {
  std::string name, value, icon;
};

struct BattleActorTipAttrWidget : Bound<BattleActorTipAttrWidget, BattleActorTipAttrWidgetView, UIWindowWidget> {
  // Whole numbers are shortened.
  void SetValue(const TipAttribute& shown);
};

struct BattleTipAttrWidget : Bound<BattleTipAttrWidget, BattleTipAttrWidgetView, UIWindowWidget> {
  void SetAttrData(const std::vector<TipAttribute>& rows);
  // Attack, life, speed and range: of a plant of the field or a pet,
  void SetActorData(BattleCore::ActorEntity& actor);
  // or of a plant as it would stand there. Nothing without a battle.
  void SetPlantAttrData(const BattleCore::BattleItemData& item);

 private:
  std::vector<Handle<BattleActorTipAttrWidget>> m_rows;
};
