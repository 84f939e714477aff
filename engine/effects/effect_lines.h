// Lines that are more than straight: bent between two places, drawn behind something that moves, or leading what
// stands at their ends.
#pragma once

#include "engine/ui/sprite.h"

enum class CurveType { Ctan, Sin, Cos, Tan };
enum class LineType { TwoD, ThreeD };
constexpr std::string_view kCurveTypes[] = {"Ctan", "Sin", "Cos", "Tan"};
constexpr std::string_view kLineTypes[] = {"TwoD", "ThreeD"};
constexpr auto& EnumNames(CurveType) { return kCurveTypes; }
constexpr auto& EnumNames(LineType) { return kLineTypes; }

// Takes the way between its first two points in an arc, along the node's own y, or as jagged as lightning.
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
  float lineRenderInsideCount = 10;  // points, with the next one
  int32_t LineRenderCOunt = 2;
  float scaleCircla = 1;  // how far it leaves the straight way
  float circlaNum = 1;    // how often
  CurveType typeCurve = CurveType::Ctan;
  LineType typeLine = LineType::TwoD;
  Vec3 StartPointOffset, EndPointOffset;

  void Draw(const Spot& spot) override;
  void Bend(Vec3 start, Vec3 end, std::vector<Vec3>& way) const;

 private:
  std::vector<Vec3> m_way;
};

// A short tail behind something that moves, in the world or as seen from an anchor that moves itself.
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
  float m_time = 0.3f;  // seconds in which a tail that gets no more points is gone
  float distIncrement = 0.1f;
  bool limitTrailLength = true;
  int32_t maxPositions = 10;

  // None: the world.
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

// What stands at the two ends of its node's line looks along it. `Turn`: the line goes where they are, else they
// go where it is.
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
