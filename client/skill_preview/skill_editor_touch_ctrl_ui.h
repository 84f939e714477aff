// Takes all drags beside the buttons while skills are tried, so that nothing behind receives them.
#pragma once

#include "engine/ui/event_trigger.h"
#include "ui/window/ui_window.h"
#include "ui/window/ui_window_widget.h"

struct EditorTouchView : UIWindowWidget {
  void OnCreate() override;
  void OnDrag(const PointerEvent&) {}
};

struct SkillEditorTouchCtrlUI : UIWindow {
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool PopsIn() override { return false; }
  void OnCreate() override { CreateWidget<EditorTouchView>("ContentAnchorNode/StaticCanvas"); }
};
