#include "ui/gift/how_many.h"

#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

void AskHowMany(const HowMany& what) {
  const WindowClass* window = FindWindowClass("ShopBuyGoodsUI");
  Handle<UIWindow> shown = window ? window->Show(UISys::Mgr(), false, {}) : nullptr;
  if (auto* asks = dynamic_cast<AsksHowMany*>(shown.Get())) asks->Ask(what);
}
