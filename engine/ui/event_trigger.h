// Lets code listen to a node that is no control: to drags of items, or a press anywhere on a figure. It takes only
// events that have listeners; all others go on to the nodes above.
#pragma once

#include "engine/ui/pointer_event.h"
#include "engine/ui/ui_part.h"

class EventTrigger : public UiPart, public PressHandler, public ClickHandler, public DragHandler {
 public:
  Event<const PointerEvent&> Down, Up, Click, BeginDrag, Drag, EndDrag;
  bool FollowsPress = false;  // the smallest move is a drag

  bool TakesPresses() const override { return !Down.Empty() || !Up.Empty(); }
  void OnPointerDown(const PointerEvent& event) override { Down(event); }
  void OnPointerUp(const PointerEvent& event) override { Up(event); }
  bool TakesClicks() const override { return !Click.Empty(); }
  void OnPointerClick(const PointerEvent& event) override { Click(event); }
  bool TakesDrags() const override { return !BeginDrag.Empty() || !Drag.Empty() || !EndDrag.Empty(); }
  bool DragsAtOnce() const override { return FollowsPress; }
  void OnBeginDrag(const PointerEvent& event) override { BeginDrag(event); }
  void OnDrag(const PointerEvent& event) override { Drag(event); }
  void OnEndDrag(const PointerEvent& event) override { EndDrag(event); }
};
