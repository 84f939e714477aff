#include "program/window_samples.h"
#include "ui/function/func_open_ui.h"
#include "ui/look/ui_sprite_helper.h"

static const WindowSample kNewFunction("FuncOpenUI", [](SamplePlayer& player) {
  return player.Show<FuncOpenUI>([](auto& window) {
    UISpriteHelper::SetSprite(window.m_imgIcon, "corn");
    window.m_textName->SetText("农场 Farm");
  });
});
