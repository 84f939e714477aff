// The window in which tests and benchmarks show items. It can stand in for their tips, too.
#pragma once

#include "ui/item/booty_base_show_data.h"
#include "ui/item/item_tip.h"
#include "ui/item/sample_ui.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

struct ItemSampleUI : Bound<ItemSampleUI, ItemSampleUIView, UIWindow>, ShowsItem {
  void ShowItem(const ItemTipAsk& ask) override { ShownItem = ask.Info->ItemName; }
  std::string ShownItem;

  static void BeTheTip() { WindowClasses().push_back({"ItemTipsUI", &ShowWindowClass<ItemSampleUI>}); }
};
