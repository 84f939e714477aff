// Cards and slots in their states.
#include "base/format.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "program/window_samples.h"
#include "proto/handbook.h"
#include "proto/plant.h"
#include "ui/attr/attr_row.h"
#include "ui/plant_card/fight_pet_item.h"
#include "ui/plant_card/fight_plant_item.h"
#include "ui/plant_card/pet_card_item.h"
#include "ui/plant_card/plant_card_item.h"
#include "ui/plant_card/tu_jian_plant_item.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/popup/common_rule_ui.h"

namespace {
// Puts widgets at chosen spots of one rule window, whose own text is just line breaks, so no words
// stand behind them. It keeps a reference, so the window must outlive it.
struct Places {
  Places(CommonRuleUI& window, std::string_view title) : Window(window) {
    window.InitContent(std::string(title), std::string(20, '\n'));
  }
  template <class T>
  T& At(float x, float y) {
    Handle<T> widget = Window.CreateWidgetByType<T>();
    Rect& rect = *widget->m_go->GetRect();
    // Read before the anchors change. With equal anchors SizeDelta.x is the real width; on a
    // stretched widget it is a difference from the parent's, so 620 is used instead. The new
    // anchors and pivot make {x, y} the distance between the two middles.
    float width = rect.AnchorMin.x == rect.AnchorMax.x ? rect.SizeDelta.x : 620;
    rect.AnchorMin = rect.AnchorMax = rect.Pivot = {0.5f, 0.5f};
    rect.SizeDelta = {width, rect.SizeDelta.y};
    rect.Anchored = {x, y};
    return *widget;
  }
  CommonRuleUI& Window;
};

void ShowCards(CommonRuleUI& window) {
  Places place(window, "PlantCardItem");
  const auto& plants = CurPlayer()->PlantDataMgr;
  int32_t i = 0;
  for (const auto& plant : plants->GetPlanDatasByMagicType(net::PlantType::PLANT_TYPE_NORMAL, 0, false)) {
    // Four columns at x -228, -76, 76 and 228. Stopping after seven normal plants leaves the last
    // place of the second row for plant 201.
    if (i >= 7) break;
    place.At<PlantCardItem>(-228 + 152 * static_cast<float>(i % 4), i < 4 ? 290.0f : 40.0f).RefreshData(plant);
    ++i;
  }
  place.At<PlantCardItem>(228, 40).RefreshData(plants->GetPlantData(201));
  for (uint32_t pet = 1; pet <= 4; ++pet) {
    // The pets land in the same columns as the plants: -380 + 152 * 1 is -228.
    place.At<PetCardItem>(-380 + 152 * static_cast<float>(pet), -220).Init(pet, 1, true);
  }
}

void ShowSlots(CommonRuleUI& window) {
  Places place(window, "FightPlantItem");
  place.At<PlantFightItemWeight>(0, 210).Show(CurPlayer()->PlantDataMgr);
  place.At<FightPetItem>(-130, -100).Init(1, 1, true);
  place.At<FightPetItem>(130, -100).Init(0u, 2, true);
  const auto& formulas = TuJianTables().GetAllHybridPlantTJCfgList();
  // An empty list must not be indexed. In the normal scene the formula turns no parent gray.
  if (!formulas.empty()) place.At<PlantHybridAddItem>(0, -310).InitItem(formulas[0], false, TuJianScene::Normal);
}

void ShowCells(CommonRuleUI& window) {
  Places place(window, "PlantItemStyle1");
  for (int32_t lv = 1; lv <= 4; ++lv) {
    // One plant at merge levels 1 to 4, at x -225, -75, 75 and 225.
    place.At<PlantItemStyle1>(-375 + 150 * static_cast<float>(lv), 320).InitItem(101, lv, true);
  }
  place.At<PlantAttrTypeTabWidget>(0, 190).Init(PlantAttrTypeTabWidget::Attr::None);
  place.At<AttrRow>(0, 100).Show(
      {.Icon = "dagger", .Name = "攻击", .Value = "1240", .Next = "1326", .Title = "攻击", .Description = "伤害"});
  // The fields left out take their defaults, so this row has no next value and no description.
  place.At<AttrRow>(0, 30).Show({.Icon = "heart", .Name = "生命", .Value = "8600"});
  for (int32_t i = 0; i < 3; ++i) {
    place.At<TuJianPlantItem>(-150 + 150 * static_cast<float>(i), -130)
        .InitItem(net::TuJianType::TUJIAN_TYPE_PLANT, 1011 + i, 101, i + 1, TuJianScene::Normal, false);
  }
}

const WindowSample kSamples[] = {
    {"CommonRuleUI/cards", [](SamplePlayer& player) { return player.Show<CommonRuleUI>(ShowCards); }},
    {"CommonRuleUI/slots", [](SamplePlayer& player) { return player.Show<CommonRuleUI>(ShowSlots); }},
    {"CommonRuleUI/cells", [](SamplePlayer& player) { return player.Show<CommonRuleUI>(ShowCells); }},
};
}  // namespace
