// Lines that aren't straight: a curve between two places, the trail behind something that moves, and a component
// that turns what stands at a line's ends.
#pragma once

#include "engine/ui/sprite.h"

enum class CurveType { Ctan, Sin, Cos, Tan };
enum class LineType { TwoD, ThreeD };
constexpr std::array<std::string_view, 4> EnumNames(CurveType) { return {"Ctan", "Sin", "Cos", "Tan"}; }
constexpr std::array<std::string_view, 2> EnumNames(LineType) { return {"TwoD", "ThreeD"}; }

// Bends the line's way between its first two points: in an arc along the node's y, or as jagged as lightning.
class ComplexLineRenderController : public Line {
 public:
  static void Fields(auto&& visit) {
    using C = ComplexLineRenderController;
    Line::Fields(visit);
    visit(Field{"lineRenderInsideCount", &C::lineRenderInsideCount}, Field{"LineRenderCOunt", &C::LineRenderCOunt},
          Field{"scaleCircla", &C::scaleCircla}, Field{"circlaNum", &C::circlaNum},
          Field{"typeCurve", &C::typeCurve}, Field{"typeLine", &C::typeLine},
          Field{"StartPointOffset", &C::StartPointOffset}, Field{"EndPointOffset", &C::EndPointOffset});
  }
  float lineRenderInsideCount = 10;  // how many points the way gets, with its end
  int32_t LineRenderCOunt = 2;
  float scaleCircla = 1;  // how far the curve leaves the straight way
  float circlaNum = 1;    // how often the curve swings
  CurveType typeCurve = CurveType::Ctan;
  LineType typeLine = LineType::TwoD;
  Vec3 StartPointOffset, EndPointOffset;

  void Draw(const Spot& spot) override;
  void Bend(Vec3 start, Vec3 end, std::vector<Vec3>& way) const;

 private:
  std::vector<Vec3> m_way;
};

// A short trail behind the node objToFollow, in the world or in the space of an anchor that moves itself.
class LocalTrailRender : public Line {
 public:
  static void Fields(auto&& visit) {
    using L = LocalTrailRender;
    Line::Fields(visit);
    visit(Field{"objToFollow", &L::objToFollow}, Field{"time", &L::m_time},
          Field{"distIncrement", &L::distIncrement}, Field{"limitTrailLength", &L::limitTrailLength},
          Field{"maxPositions", &L::maxPositions});
  }
  Handle<Node> objToFollow;
  float m_time = 0.3f;  // after this time without new points the trail is gone
  float distIncrement = 0.1f;
  bool limitTrailLength = true;
  int32_t maxPositions = 10;

  // None: the trail stays in the world.
  void SetAnchorTransform(Handle<Node> anchor);

  void Start() override { Reset(); }
  void LateUpdate() override;
  void OnDisable() override { Reset(); }

 private:
  void Reset();
  void PlaceOnAnchor();
  Vec3 Followed() const;
  void Fade(float way);

  Handle<Node> m_anchorTrans;
  Quat m_anchorRotate;
  Vec3 m_lastPosition;
};

// Turns the nodes at the two ends of its node's line along that line. With `Turn` the line's ends follow the
// nodes, else the nodes follow the line.
class FollowLineRenderer : public Component {
 public:
  static void Fields(auto&& visit) {
    using F = FollowLineRenderer;
    visit(Field{"Turn", &F::Turn}, Field{"startPointTransform", &F::startPointTransform},
          Field{"endPointTransform", &F::endPointTransform});
  }
  bool Turn = false;
  Handle<Node> startPointTransform, endPointTransform;

  void Update() override;
};
