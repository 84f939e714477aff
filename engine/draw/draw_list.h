// What a frame shows, as plain data: made without a graphics card, drawn by Renderer, asked by tests.
#pragma once

#include <compare>
#include <functional>
#include <span>
#include <vector>

#include "engine/draw/look.h"
#include "engine/pixels/atlas.h"

// The order of drawing: a greater key lies above. Equal keys keep the order in which they were added.
struct SortKey {
  uint64_t High = 0;
  uint64_t Low = 0;
  friend auto operator<=>(const SortKey&, const SortKey&) = default;
};

// Where a drawable's own space lies in the space of the list.
struct Pose {
  Vec2 X{1, 0};
  Vec2 Y{0, 1};
  Vec2 Origin{};

  Vec2 Point(Vec2 p) const { return X * p.x + Y * p.y + Origin; }
  float Scale() const { return Y.Length(); }
};

constexpr Area kEverywhere{{-1e9f, -1e9f}, {1e9f, 1e9f}};

// A scroll list that goes on beyond its view fades towards that edge.
struct EdgeFade {
  float Low = 0;  // in units of the list: here and beyond nothing is seen
  float High = 0;
  float Width = 0;   // 0: nothing fades
  int32_t Axis = 1;  // 0: the edges are left and right, 1: below and above
};

struct DrawState {
  SortKey Key{};
  Pose Where{};
  Area Clip = kEverywhere;  // in units of the list, like the clip of a look
  EdgeFade Fade{};
  Look Colors{};
};

enum class VertexKind : uint8_t { Plain, Picture, Letter, LetterShadow, Ring, Line };

struct Vertex {
  Vec2 At;  // in units of the list
  Vec2 Uv;  // in the texture; in a ring: which part of its radius is hollow
  Color Tint;
  uint16_t Across[2];  // the place within the drawable, 0 to 65535
  uint16_t LookRow;
  VertexKind Kind;
};

class DrawList {
 public:
  void Clear();  // keeps its memory for the next frame

  // Whatever is added before the next call belongs to one drawable.
  void Begin(const DrawState& state);
  const Pose& Where() const { return m_where; }
  // The corners go around; the caller sets At, Uv, Tint and Across of each. Valid until the next AddQuad.
  std::span<Vertex, 4> AddQuad(VertexKind kind, const Texture* texture = nullptr);
  // The drawable `id` takes taps in this area of its own space, whether something is drawn there or not.
  void AddTapArea(int32_t id, const Area& area);

  // Sorts the drawables, and joins neighbours that can be drawn in one call.
  void Finish();

  // The id of the topmost tap area at the point that `accepts` agrees to; 0 when there is none.
  int32_t TapAt(Vec2 point, const std::function<bool(int32_t id)>& accepts) const;

  struct Batch {
    const Texture* Colors = nullptr;
    const Texture* Letters = nullptr;  // or the mask
    uint32_t FirstIndex = 0;
    uint32_t IndexCount = 0;
    bool HasOutlines = false;  // around pictures; outlines of letters cost nothing extra
  };
  // A look as the shader reads it: clip (4 values); tint (4); outline (4); highlight (3) and its amount; grey,
  // circle, outline width, the hole's form; hole, or the mask's place in its texture (4); fade (4).
  using LookRow = std::array<float, 28>;

  const std::vector<Vertex>& Vertices() const { return m_vertices; }
  const std::vector<LookRow>& LookRows() const { return m_lookRows; }
  const std::vector<uint32_t>& Indices() const { return m_indices; }  // three for each triangle, made by Finish
  const std::vector<Batch>& Batches() const { return m_batches; }
  // Whether the quad that begins at this place of Indices is no more than a picture or a colour, tinted and
  // clipped.
  bool IsPlain(uint32_t index) const {
    const Vertex& vertex = m_vertices[m_indices[index]];
    return vertex.Kind <= VertexKind::Picture && m_plainRows[vertex.LookRow] != 0;
  }

 private:
  struct Entry {
    SortKey Key;
    uint32_t FirstQuad;
    uint32_t QuadCount;
    const Texture* Colors;
    const Texture* Letters;
    bool HasOutlines = false;
  };
  struct TapArea {
    SortKey Key;
    int32_t Id;
    Area Clip;
    Vec2 Corners[4];
  };
  struct Place {
    SortKey Key;
    uint32_t Entry;
    friend auto operator<=>(const Place&, const Place&) = default;
  };

  Entry& EntryFor(const Texture* texture);
  uint16_t RowFor(const Look& look);

  SortKey m_key;
  Pose m_where;
  Area m_clip = kEverywhere;
  EdgeFade m_fade;
  Atlas::Spot m_mask;
  uint16_t m_lookRow = 0;
  bool m_hasOutline = false;
  bool m_entryOpen = false;

  std::vector<Entry> m_entries;
  std::vector<TapArea> m_tapAreas;
  std::vector<Vertex> m_vertices;
  std::vector<LookRow> m_lookRows;
  std::vector<uint8_t> m_plainRows;  // for each of them: 1 when it has no effect
  std::vector<Place> m_order;
  std::vector<uint32_t> m_indices;
  std::vector<Batch> m_batches;
};
