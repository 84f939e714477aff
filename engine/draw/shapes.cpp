/*
 * Turns pictures, plain areas, rings and lines into quads of a draw list. An area in the
 * drawable's space becomes one or more pieces, each cut to what the fill style leaves, and
 * QuadMaker writes their corners with place, texture, tint and share of the whole. DrawPicture
 * picks the way: a placeholder, a box of stretched parts, a pie or a single quad, and then calls
 * itself for an icon. Layers are added from the lowest to the topmost.
 */
#include "engine/draw/shapes.h"

#include <cmath>
#include <numbers>

namespace {
// A part of a drawable and of its texture. Textures count from the top, drawables from the bottom: v is turned
// here.
struct Piece {
  Area Where;
  Area Uv;  // Min belongs to the bottom left
};

// The bytes are subtracted as int, so b may be smaller than a: 200 to 100 at 0.25 gives 175.5, cut
// to 175. `part` must lie from 0 to 1, or the result may not fit a byte.
uint8_t Mix(uint8_t a, uint8_t b, float part) {
  return static_cast<uint8_t>(static_cast<float>(a) + static_cast<float>(b - a) * part + 0.5f);
}
Color Mix(Color a, Color b, float part) {
  return {Mix(a.r, b.r, part), Mix(a.g, b.g, part), Mix(a.b, b.b, part), Mix(a.a, b.a, part)};
}

// Writes quads whose tint and Across refer to the whole drawable, so a piece that is cut off keeps
// its share of a gradient. It holds references to the area and the tints: both must outlive it,
// and temporaries do only within one statement.
class QuadMaker {
 public:
  QuadMaker(DrawList& list, const Area& whole, const Tints& tint) : m_list(list), m_whole(whole), m_tint(tint) {
    Vec2 size = whole.Size();
    m_perUnit = {size.x != 0 ? 1 / size.x : 0, size.y != 0 ? 1 / size.y : 0};
  }

  // The corners go clockwise from the bottom left, the order in which DrawLine fills its quads
  // too.
  void Add(VertexKind kind, const Texture* texture, const Piece& piece) {
    const Area& where = piece.Where;
    const Area& uv = piece.Uv;
    std::span<Vertex, 4> quad = m_list.AddQuad(kind, texture);
    Set(quad[0], where.Min, uv.Min);
    Set(quad[1], {where.Min.x, where.Max.y}, {uv.Min.x, uv.Max.y});
    Set(quad[2], where.Max, uv.Max);
    Set(quad[3], {where.Max.x, where.Min.y}, {uv.Max.x, uv.Min.y});
  }

  void Set(Vertex& vertex, Vec2 at, Vec2 uv) {
    Vec2 part = (at - m_whole.Min) * m_perUnit;
    vertex.At = m_list.Where().Point(at);
    vertex.Uv = uv;
    vertex.Tint = m_tint.At(part);
    // The outside margins of a box lie beyond the whole area, where `part` leaves 0 to 1, and
    // converting such a value to uint16_t would be undefined. A quarter of the way gives 16383.
    vertex.Across[0] = static_cast<uint16_t>(std::clamp(part.x, 0.0f, 1.0f) * 65535);
    vertex.Across[1] = static_cast<uint16_t>(std::clamp(part.y, 0.0f, 1.0f) * 65535);
  }

 private:
  DrawList& m_list;
  const Area& m_whole;
  const Tints& m_tint;
  Vec2 m_perUnit;
};

// What a fill style leaves to see: everything, also around the area, except beyond the edge where the fill ends.
Area SeenPart(const Area& area, const PictureStyle& style) {
  constexpr float kAround = 1000;
  float amount = std::clamp(style.Amount, 0.0f, 1.0f);
  Area seen = area.Grown(kAround);
  if (amount == 1) return seen;
  // For an area from x = 10 to 110 and an amount of 0.3, FromLeft ends at 40 and FromRight begins
  // at 80.
  Vec2 size = area.Size() * amount;
  switch (style.How) {
    case PictureStyle::Fill::FromLeft: seen.Max.x = area.Min.x + size.x; break;
    case PictureStyle::Fill::FromRight: seen.Min.x = area.Max.x - size.x; break;
    case PictureStyle::Fill::FromBottom: seen.Max.y = area.Min.y + size.y; break;
    case PictureStyle::Fill::FromTop: seen.Min.y = area.Max.y - size.y; break;
    // Whole and Clockwise cut nothing here; DrawPie does the work for the latter.
    default: break;
  }
  return seen;
}

// Cuts the piece down to what is seen. False when nothing is left.
bool CutPiece(Piece& piece, const Area& seen) {
  Area cut = piece.Where.Cut(seen);
  if (cut.Empty()) return false;
  if (cut == piece.Where) return true;
  Vec2 size = piece.Where.Size();
  Vec2 uvSize = piece.Uv.Size();
  // Keeps the texture in step with the cut: if a piece from 0 to 100 shows u from 0.2 to 0.6, a
  // cut at 25 begins at 0.3. It works for v as well, which falls from bottom to top.
  auto uvAt = [&](Vec2 p) {
    Vec2 part = p - piece.Where.Min;
    return piece.Uv.Min + Vec2{part.x / size.x, part.y / size.y} * uvSize;
  };
  // Both calls read the old piece, so they have to be done before it is overwritten.
  piece = {cut, {uvAt(cut.Min), uvAt(cut.Max)}};
  return true;
}

// The columns or rows of a stretched picture: where each begins in the drawable, and where in the picture.
struct Cuts {
  float At[4];
  float Part[4];
};

struct Side {
  float Outside, Edge;
};

// `scale` shrinks the margins in the drawable only, never their share of the picture. With an area
// from 0 to 100, 4 outside and an edge of 10 on both sides, size 32 and scale 1, the cuts lie at
// -4, 10, 90 and 104; of the whole 40 they are 0, 0.35, 0.65 and 1.
Cuts CutSide(float from, float to, Side first, Side last, float size, float scale) {
  float whole = first.Outside + size + last.Outside;
  return {
      {from - first.Outside * scale, from + first.Edge * scale, to - last.Edge * scale, to + last.Outside * scale},
      {0, (first.Outside + first.Edge) / whole, 1 - (last.Outside + last.Edge) / whole, 1}};
}

// How much the edges have to shrink in a box that is too small for them: evenly, so that its corners stay round.
float EdgeScale(const Margins& edges, Vec2 size) {
  float width = std::max(edges.Left + edges.Right, 1.0f);
  float height = std::max(edges.Top + edges.Bottom, 1.0f);
  // The 1 keeps edges from growing in a large box. Two edges of 20 in a box 30 wide give 0.75, so
  // they meet in the middle instead of overlapping.
  return std::min({1.0f, size.x / width, size.y / height});
}

// Lays out three by three pieces: corners keep their form, sides stretch in one direction and the
// middle in both.
void DrawStretched(QuadMaker& quads, const Picture& picture, const Area& area, const Area& seen, float scale) {
  const Margins& edges = picture.Edges;
  const Margins& outside = picture.Outside;
  Cuts columns = CutSide(area.Min.x, area.Max.x, {outside.Left, edges.Left}, {outside.Right, edges.Right},
                         picture.Size.x, scale);
  Cuts rows = CutSide(area.Min.y, area.Max.y, {outside.Bottom, edges.Bottom}, {outside.Top, edges.Top},
                      picture.Size.y, scale);
  // Such a picture holds its left side only: the first column runs through it, the middle repeats
  // its last texels, and the last column runs back.
  if (picture.Mirrored) std::ranges::copy(std::array<float, 4>{0, 1, 1, 0}, columns.Part);
  Vec2 corner{picture.Spot.Min.x, picture.Spot.Max.y};
  // The height is negative, because v falls while the rows are counted from the bottom up.
  Vec2 size{picture.Spot.Max.x - picture.Spot.Min.x, picture.Spot.Min.y - picture.Spot.Max.y};
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      if (picture.Hollow && row == 1 && column == 1) continue;
      Piece piece{{{columns.At[column], rows.At[row]}, {columns.At[column + 1], rows.At[row + 1]}},
                  {corner + size * Vec2{columns.Part[column], rows.Part[row]},
                   corner + size * Vec2{columns.Part[column + 1], rows.Part[row + 1]}}};
      if (CutPiece(piece, seen)) quads.Add(VertexKind::Picture, picture.Spot.Page, piece);
    }
  }
}

// Draws the middle of the picture, as large as it takes to fill the area without being stretched.
void DrawScene(DrawList& list, const Picture& named, const Area& area, const Area& seen, const Tints& tint) {
  const Picture& scene = Pictures::ForHeight(named, area.Size().y * list.Where().Scale());
  if (!scene.Spot.Page) return;
  const Vec2 size = area.Size();
  // The larger ratio fills both directions: a scene of 400 by 400 in an area of 200 by 100 takes
  // 0.5 and becomes 200 by 200, of which 50 are cut off at the top and at the bottom.
  const float scale = std::max(size.x / scene.Size.x, size.y / scene.Size.y);
  const Vec2 half = scene.Size * (scale / 2);
  const Atlas::Spot& spot = scene.Spot;
  Piece piece{{area.Center() - half, area.Center() + half}, {{spot.Min.x, spot.Max.y}, {spot.Max.x, spot.Min.y}}};
  // The scene may be larger than the area, hence the second cut. The tint spreads over the area
  // and not over the scene.
  if (CutPiece(piece, seen.Cut(area))) QuadMaker(list, area, tint).Add(VertexKind::Picture, spot.Page, piece);
}

// Draws the coloured body, then its scene, then the picture itself on top. All share one scale,
// taken from the picture's own edges, and one seen part, so that they shrink together and a fill
// ends at the same place in each.
void DrawBox(DrawList& list, const Picture& picture, const Area& area, const PictureStyle& style) {
  float scale = EdgeScale(picture.Edges, area.Size());
  Area seen = SeenPart(area, style);
  if (const Picture::TwoColored& body = picture.Below; body.Shape) {
    const Margins& inset = body.Inset;
    Area inside{area.Min + Vec2{inset.Left, inset.Bottom} * scale,
                area.Max - Vec2{inset.Right, inset.Top} * scale};
    Tints colors = style.Tint * Tints::TopToBottom(body.Top, body.Bottom);
    QuadMaker quads(list, inside, colors);
    DrawStretched(quads, *body.Shape, inside, seen, scale);
    if (picture.Scene) DrawScene(list, *picture.Scene, inside, seen, style.Tint);
  }
  QuadMaker quads(list, area, style.Tint);
  DrawStretched(quads, picture, area, seen, scale);
}

// Draws a part of the picture clockwise from the top, in quads that reach from the middle to an eighth of the
// edge.
void DrawPie(DrawList& list, QuadMaker& quads, const Picture& picture, const Area& area, float amount) {
  constexpr float kTurn = 2 * std::numbers::pi_v<float>;
  // Goes clockwise from the top, hence sine for x. Dividing by the longer side moves the point
  // from a circle to the square: 45 degrees gives 1,1, the top right corner.
  auto onEdge = [](float angle) {
    Vec2 to{std::sin(angle), std::cos(angle)};
    return to * (0.5f / std::max(std::abs(to.x), std::abs(to.y))) + Vec2{0.5f, 0.5f};
  };
  auto set = [&](Vertex& vertex, Vec2 part) {
    Vec2 uv = picture.Spot.Min + (picture.Spot.Max - picture.Spot.Min) * Vec2{part.x, 1 - part.y};
    quads.Set(vertex, area.Min + area.Size() * part, uv);
  };
  float end = std::clamp(amount, 0.0f, 1.0f) * kTurn;
  // Each quad covers a quarter turn: the middle, its start, the corner of the square halfway, and
  // its end. Where the amount ends earlier, the last points fall together: 0.1 is 36 degrees, so
  // the first quad becomes a triangle and the loop stops before the second. An amount of 0 adds no
  // quad.
  for (int eighth = 0; eighth < 8; eighth += 2) {
    float from = kTurn / 8 * static_cast<float>(eighth);
    if (from >= end) break;
    std::span<Vertex, 4> quad = list.AddQuad(VertexKind::Picture, picture.Spot.Page);
    set(quad[0], {0.5f, 0.5f});
    set(quad[1], onEdge(from));
    set(quad[2], onEdge(std::min(from + kTurn / 8, end)));
    set(quad[3], onEdge(std::min(from + kTurn / 4, end)));
  }
}

// Shows a coloured box with the picture's name, so that developers see what is missing.
void DrawPlaceholder(DrawList& list, const Picture& picture, const Area& area, const Tints& tint) {
  static const Color kColors[] = {Color::Hex(0x7FB8D9), Color::Hex(0x9CCB8A), Color::Hex(0xE8C27A),
                                  Color::Hex(0xE09A8F), Color::Hex(0xB59AD6), Color::Hex(0xA9A3B5)};
  // The same name keeps its colour for as long as the program runs.
  size_t choice = std::hash<std::string>()(picture.Name) % std::size(kColors);
  DrawColor(list, area, Tints(kColors[choice] * tint.TopLeft));
  // Shared by all calls and never emptied, so that each name keeps its shaped text from one call
  // to the next.
  static std::unordered_map<std::string, ShapedText> names;
  TextStyle style{.Size = 18, .SmallestSize = 7, .Align = TextAlign::Center, .Bold = false, .Tags = false};
  Area inside = area.Grown(-2);
  if (inside.Empty()) return;
  TextPaint paint{.Tint = Color::Hex(0x3A2A4D) * tint.TopLeft};
  DrawText(list, names[picture.Name].Update(picture.Name, style, inside.Size()), inside, paint);
}
}  // namespace

Color operator*(Color a, Color b) {
  // Adding 127 rounds to the nearest, and 255 leaves the other factor as it is: (128 * 255 + 127)
  // / 255 is 128.
  auto times = [](uint8_t x, uint8_t y) { return static_cast<uint8_t>((x * y + 127) / 255); };
  return {times(a.r, b.r), times(a.g, b.g), times(a.b, b.b), times(a.a, b.a)};
}

Tints operator*(const Tints& a, const Tints& b) {
  Tints tints;
  tints.BottomLeft = a.BottomLeft * b.BottomLeft;
  tints.TopLeft = a.TopLeft * b.TopLeft;
  tints.TopRight = a.TopRight * b.TopRight;
  tints.BottomRight = a.BottomRight * b.BottomRight;
  return tints;
}

Tints Tints::TopToBottom(Color top, Color bottom) {
  Tints tints(top);
  tints.BottomLeft = tints.BottomRight = bottom;
  return tints;
}

Color Tints::Between(Vec2 part) const {
  float x = std::clamp(part.x, 0.0f, 1.0f);
  float y = std::clamp(part.y, 0.0f, 1.0f);
  // Without a change from left to right, one blend does instead of three.
  if (BottomLeft == BottomRight && TopLeft == TopRight) return Mix(BottomLeft, TopLeft, y);
  return Mix(Mix(BottomLeft, BottomRight, x), Mix(TopLeft, TopRight, x), y);
}

void DrawPicture(DrawList& list, const Picture& named, const Area& area, const PictureStyle& style) {
  if (area.Empty()) return;
  const Picture& picture = Pictures::ForHeight(named, area.Size().y * list.Where().Scale());
  if (!picture.Spot.Page) {
    if (Pictures::NamesMissing) DrawPlaceholder(list, picture, SeenPart(area, style).Cut(area), style.Tint);
    return;
  }
  // Edges are checked before the fill, so a picture with edges never reaches DrawPie and is shown
  // whole when asked for Clockwise.
  if (picture.Edges != Margins()) {
    DrawBox(list, picture, area, style);
  } else {
    QuadMaker quads(list, area, style.Tint);
    const Atlas::Spot& spot = picture.Spot;
    Piece piece{area, {{spot.Min.x, spot.Max.y}, {spot.Max.x, spot.Min.y}}};
    if (style.How == PictureStyle::Fill::Clockwise) {
      DrawPie(list, quads, picture, area, style.Amount);
    } else if (CutPiece(piece, SeenPart(area, style))) {
      quads.Add(VertexKind::Picture, spot.Page, piece);
    }
  }
  if (picture.Icon) {
    Vec2 middle = area.Center() + Vec2{0, picture.Lip / 2};
    // The icon's square takes 64 percent of the shorter side: 38.4 in an area of 100 by 60. It
    // gets the tint but not the fill, so it is whole even on a half filled picture.
    float half = std::min(area.Size().x, area.Size().y) * 0.32f;
    DrawPicture(list, *picture.Icon, Area{middle, middle}.Grown(half), {.Tint = style.Tint});
  }
}

void DrawColor(DrawList& list, const Area& area, const Tints& tint) {
  if (!area.Empty()) QuadMaker(list, area, tint).Add(VertexKind::Plain, nullptr, {area, {}});
}

void DrawRing(DrawList& list, const Area& area, float hollow, Color color) {
  if (!area.Empty()) {
    // A ring has no texture, so u carries the hollow part to the shader, equal at all corners so
    // that it stays constant between them.
    QuadMaker(list, area, Tints(color)).Add(VertexKind::Ring, nullptr, {area, {{hollow, 0}, {hollow, 0}}});
  }
}

void DrawLine(DrawList& list, const LineEnd& from, const LineEnd& to, bool isPart) {
  const Vec2 along = to.At - from.At;
  const float length = along.Length();
  // Without a length there is no direction, and the division below would fail. One of the widths
  // may be 0, which gives a pointed end.
  if (length == 0 || std::max(from.Width, to.Width) <= 0) return;
  // Half a unit long and at a right angle to the line: from 0,0 to 10,0 it is 0,0.5, and a width
  // of 4 puts the corners at -2 and 2.
  const Vec2 side = Vec2{-along.y, along.x} * (0.5f / length);
  const Vec2 corners[4] = {from.At - side * from.Width, from.At + side * from.Width, to.At + side * to.Width,
                           to.At - side * to.Width};
  std::span<Vertex, 4> quad = list.AddQuad(VertexKind::Line);
  for (int i = 0; i < 4; ++i) {
    quad[i].At = list.Where().Point(corners[i]);
    quad[i].Tint = i < 2 ? from.Tint : to.Tint;
    // The shader softens a line where Across nears 0 or 1. The half, 32768, at both ends keeps it
    // away from them, so joined parts show no seam; the long sides stay soft either way.
    quad[i].Across[0] = isPart ? 32768 : i < 2 ? 0 : 65535;
    quad[i].Across[1] = i == 0 || i == 3 ? 0 : 65535;
  }
}
