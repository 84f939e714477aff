/*
 * Turns the attributes of an actor, of an item on the board or of given rows into lines with a
 * name, a value and an icon. Actors and items go through Rows, which asks a function for the text
 * of each shown type, and all three end in SetAttrData.
 */
#include "features/battle/tips/tip_attributes.h"

#include <charconv>

#include "base/number.h"
#include "battle/actor/actor_entity.h"
#include "battle/board/battle_item_data.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/plant_entity_attr_helper.h"
#include "client/battle/core/battle_core_sys.h"
#include "game/text/text_config_mgr.h"
#include "ui/actor_attr/actor_attr_texts.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

using BattleCore::BattleBasePlantData;

namespace {

// The order here is the order of the lines. Numbers of two enums stand in one list, as the texts
// and icons are looked up by the plain number.
constexpr std::array kShown{ToInt(BattleCore::ActorAttrDataType::Atk), ToInt(BattleCore::ActorAttrDataType::Hp),
                            ToInt(SpecialAttrDataType::AtkSpeed), ToInt(SpecialAttrDataType::AttackRange)};

template <class F>
std::vector<TipAttribute> Rows(F textOf) {
  constexpr int32_t kName = 20100022;
  std::vector<TipAttribute> rows;
  for (int32_t type : kShown) {
    const ActorAttrText text = textOf(type);
    rows.push_back({G::R(kName, text.Name), text.Value, UICommonCfg::GetAttrIconNameByDataType(type)});
  }
  return rows;
}

}  // namespace

void BattleActorTipAttrWidget::SetValue(const TipAttribute& shown) {
  uint32_t number = 0;
  const char* end = shown.value.data() + shown.value.size();
  // "1200" is read to its end and gets the game's number format; "1.5" stops at the point and
  // "fast" at once, so both stay as they are. An empty value would also be at its end, hence the
  // second test.
  const bool isWhole = std::from_chars(shown.value.data(), end, number).ptr == end && !shown.value.empty();
  m_textAttrName->SetText(shown.name);
  m_textAttrValue->SetText(isWhole ? TextConfigMgr::Numdispose(number) : shown.value);
  UISpriteHelper::SetSprite(m_imgIcon, shown.icon);
}

void BattleTipAttrWidget::SetAttrData(const std::vector<TipAttribute>& rows) {
  ShowAll(m_rows, rows, m_tfAttrContent, &BattleActorTipAttrWidget::SetValue);
}

void BattleTipAttrWidget::SetActorData(BattleCore::ActorEntity& actor) {
  SetAttrData(Rows([&](int32_t type) {
    return ActorAttrTexts::GetEntityAttrData({type, BattleCore::ActorRef(&actor)});
  }));
}

void BattleTipAttrWidget::SetPlantAttrData(const BattleCore::BattleItemData& item) {
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  // Without a player the lines stay as they were.
  if (!player) return;
  const BattleBasePlantData* own = player->m_plantMgr->GetPlantBaseData(item.ItemID);
  // A copy, so that the id and level set below don't change the player's own data. A plant the
  // player has no data for starts from the defaults.
  BattleBasePlantData plant = own ? *own : BattleBasePlantData();
  plant.PlantId = item.ItemID;
  plant.Level = static_cast<uint32_t>(player->m_plantMgr->GetPlantLv(item.ItemID));
  const BattleCore::ActorAttrData attributes =
      BattleCore::PlantEntityAttrHelper::GetPlantAttr(*player, plant, item.MergeLv);
  // The function gets the address of a local, which holds because Rows calls it before it returns
  // and keeps only the texts.
  SetAttrData(Rows([&](int32_t type) {
    return ActorAttrTexts::GetConfigActorAttrData({type, item.ItemID, &attributes});
  }));
}
