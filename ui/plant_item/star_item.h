// One star of a row.
#pragma once

#include "config/rows/plant_display.h"
#include "ui/plant_item/plant_item_ui.h"
#include "ui/window/ui_event_item.h"

struct StarItem : Bound<StarItem, StarItemView, UIEventItem<StarItem>> {
  void OnDestroy() override;

  // Nothing without a row. With `animate` each star of a list appears a little after the one before it.
  void UpdateItem(Ptr<const ResDef::StarQualityConfig> cfg, bool isGray = false, int32_t index = 0,
                  bool animate = false);
  void SetStarIcon(std::string_view name);
  void CreatePetUpStarSuccessEffect(Delegate<void()> callback, float delay);

 private:
  void Appear();

  Handle<GameTimer> m_gameTimer;
  Handle<GameTimer> m_goPetStarTimer;
  Handle<UIEffectGo> m_goPetStar;
};
