// Shows a part of a larger content. A finger drags the content; it glides on and stops at its ends. In a view that
// lies in another one, a drag moves the inner one only in directions in which that can scroll.
#pragma once

#include <optional>

#include "engine/ui/pointer_event.h"
#include "engine/ui/ui_part.h"

struct Area;
struct EdgeFade;

class ScrollView : public UiPart, public PressHandler, public DragHandler {
 public:
  static constexpr uint8_t kRole = kPart | kChanges | kDraws;
  static void Fields(auto&& visit) {
    visit(Field{"content", &ScrollView::Content}, Field{"vertical", &ScrollView::Vertical},
          Field{"horizontal", &ScrollView::Horizontal}, Field{"inertia", &ScrollView::Inertia},
          Field{"fades", &ScrollView::Fades}, Field{"comesIn", &ScrollView::RowsComeIn},
          Field{"more", &ScrollView::More});
  }

  Handle<Node> Content;  // the node that scrolls; lies below this one
  bool Vertical = true;
  bool Horizontal = false;
  bool Inertia = true;
  bool Fades = true;       // the content fades towards edges behind which it goes on
  bool RowsComeIn = true;  // rows appear one after another when they are first seen
  Handle<Node> More;       // a sign that is shown while something lies below the view
  // The content has moved; hands over NormalizedPosition.
  Event<Vec2> OnChange;

  // From 0 to 1; 0,0 shows the bottom left end of the content, 0,1 its top.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  // Scrolls no further than it takes to show the node whole, and the edges of those beside it. It lies below
  // Content.
  void Reveal(const Node& node);
  void StopMovement() { m_speed = m_dragWay = {}; }
  bool IsDragged() const { return m_finger.has_value(); }
  // Whether it glides so fast that nobody can aim at what lies on it.
  bool Rushes() const;

  void OnEnable() override {
    m_cameIn = !RowsComeIn;
    StopMovement();
  }
  void LateUpdate() override;
  void Change(Spot& spot) override;
  void Draw(const Spot& spot) override;
  void OnPointerDown(const PointerEvent&) override {}  // the pointer stops all lists below it
  void OnPointerUp(const PointerEvent&) override {}
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  // For the mouse wheel over this view: above 0 is up. As with drags, the view that moves may be one around it.
  void Wheel(Vec2 notches);

 private:
  // Along one axis: how much of the content is hidden, and how far its low end lies below that of the view.
  struct Range {
    float Hidden;
    float Below;
  };
  Range RangeAlong(int axis) const;
  void MoveBy(Vec2 way);
  void Roll(Vec2 notches);
  EdgeFade FadeOn(const Spot& spot, const Area& view) const;
  bool MovesAlong(int axis) const;
  ScrollView* Outer() const;              // the view around this one
  ScrollView* NearestAlong(int axis);     // this view or one around it: the first that moves along the axis
  ScrollView* DraggedBy(int64_t finger);  // the same, for the one that follows the finger
  void MeasureDrag(float seconds);

  Vec2 m_speed;                     // units a second
  Vec2 m_last;                      // where the finger that drags was last, in the view's space
  Vec2 m_dragWay;                   // how far the finger has dragged in this frame
  std::optional<int64_t> m_finger;  // that drags: of several the one that has begun last
  bool m_cameIn = false;
};
