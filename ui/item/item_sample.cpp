#include "program/window_samples.h"
#include "ui/item/booty_helper.h"

static const WindowSample kItem("ItemTipsUI", [](SamplePlayer&) {
  BootyHelper::SimpleClickFunc(3001, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  return true;
});
