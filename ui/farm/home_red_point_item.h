// The bubble above somebody on a farm: a picture of what he has, or growing dots when he wants to talk.
#pragma once

#include "base/number.h"
#include "game/tables/home_config_mgr.h"
#include "ui/farm/farm_ui.h"
#include "ui/window/ui_event_item.h"

struct HomeRedPointItem : Bound<HomeRedPointItem, HomeRedPointItemView, UIEventItem<HomeRedPointItem>> {
  void OnCreate() override { SetHomeRedPointType(ToInt(HomeRedPointType::HOME_RED_POINT_ASSIST)); }
  void OnDestroy() override { ShowDots(false); }

  void SetHomeRedPointType(int32_t type);  // HomeRedPointType

 private:
  void ShowDots(bool on);
  void AddDot();

  std::string m_dots;
  Handle<GameTimer> m_dotTimer;
};
