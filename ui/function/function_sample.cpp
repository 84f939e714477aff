#include "program/window_samples.h"
#include "ui/function/func_open_ui.h"

static const WindowSample kNewFunction("FuncOpenUI", [](SamplePlayer& player) {
  return player.Show<FuncOpenUI>([](auto& window) { window.InitUI(ResDef::FuncType::FUNC_TYPE_HOME); });
});
