#include "features/role/item_tips/item_tips.h"
#include "ui/window/window_classes.h"

void InGame_item_tips() {
  RegisterWindows<ItemTipsUI, ItemDecomposeConfirmUI, UseGoodsUI, BoxCustomUseUI, PlantItemTipsUI, StyleTipsUI,
                  FashionItemTipsUI, BgFashionItemTipsUI>();
}
