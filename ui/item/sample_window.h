// The window in which tests and benchmarks show items. It can stand in for their tips, too.
#pragma once

#include "game/player/items/item_info.h"
#include "ui/item/booty_base_show_data.h"
#include "ui/item/item_tip.h"
#include "ui/item/sample_ui.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

struct ItemSampleUI : Bound<ItemSampleUI, ItemSampleUIView, UIWindow>, ShowsItem {
  void ShowItem(const ItemTipAsk& ask) override {
    ShownItem = ask.Info->ItemName;
    ShownGear = ask.Goods ? ask.Goods->ItemID() : 0;
  }
  std::string ShownItem;
  uint32_t ShownGear = 0;

  static void BeTheTip() { WindowClasses().push_back({"ItemTipsUI", &ShowWindowClass<ItemSampleUI>}); }
};
