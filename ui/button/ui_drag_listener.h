// Hands drags and presses of its node to callbacks. Set them by name:
//
//   m_go->GetOrAdd<UIDragListener>().OnDragAction = ...;
#pragma once

#include "engine/ui/pointer_event.h"
#include "engine/ui/ui_part.h"

class UIDragListener : public UiPart, public PressHandler, public DragHandler {
 public:
  using Listener = Delegate<void(const PointerEvent&)>;
  Listener OnBeginDragAction;
  Listener OnEndDragAction;
  Listener OnDragAction;
  Listener OnPointerDownAction;
  Listener OnPointerUpAction;

  void OnBeginDrag(const PointerEvent& event) override { OnBeginDragAction(event); }
  void OnEndDrag(const PointerEvent& event) override { OnEndDragAction(event); }
  void OnDrag(const PointerEvent& event) override { OnDragAction(event); }
  void OnPointerDown(const PointerEvent& event) override { OnPointerDownAction(event); }
  void OnPointerUp(const PointerEvent& event) override { OnPointerUpAction(event); }
};
