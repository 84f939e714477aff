#include "features/plants/nature_call/nature_call_windows.h"
#include "ui/window/window_classes.h"

void InGame_nature_call() {
  RegisterWindows<NatureCallFluashTipUI, NatureCallAutoSetting, NatureCallAutoRewardUI,
                  NatureCallAutoTargetTipUI>();
}
