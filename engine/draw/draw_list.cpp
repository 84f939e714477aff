#include "engine/draw/draw_list.h"

#include "engine/pictures/picture.h"

namespace {
// Usually a drawable looks like one of the last few ones, so only these are compared.
constexpr size_t kRowsCompared = 6;

bool CanShare(const Texture* a, const Texture* b) { return !a || !b || a == b; }

bool IsInside(const Vec2 (&corners)[4], Vec2 point) {
  bool left = false;
  bool right = false;
  for (int i = 0; i < 4; ++i) {
    Vec2 side = corners[(i + 1) % 4] - corners[i];
    Vec2 to = point - corners[i];
    float turn = side.x * to.y - side.y * to.x;
    left |= turn > 0;
    right |= turn < 0;
  }
  return left != right;
}

// Whatever a look may do beside tinting and clipping counts, except the settings of effects that are off.
bool HasEffect(Look look) {
  const Look none;
  look.Tint = none.Tint;
  look.Clipped = none.Clipped;
  look.Clip = none.Clip;
  if (look.OutlineWidth == 0) look.Outline = none.Outline;
  if (look.HighlightAmount == 0) look.Highlight = none.Highlight;
  if (look.Hole.Empty()) look.HoleIsRound = none.HoleIsRound;
  return look != none;
}
}  // namespace

void DrawList::Clear() {
  m_entries.clear();
  m_tapAreas.clear();
  m_vertices.clear();
  m_lookRows.clear();
  m_plainRows.clear();
  m_indices.clear();
  m_batches.clear();
  m_entryOpen = false;
}

void DrawList::Begin(const DrawState& state) {
  m_key = state.Key;
  m_where = state.Where;
  m_clip = state.Colors.Clipped ? state.Clip.Cut(state.Colors.Clip) : state.Clip;
  m_fade = state.Fade;
  m_mask = state.Colors.Mask ? Pictures::ForHeight(*state.Colors.Mask, 0).Spot : Atlas::Spot();
  m_hasOutline = state.Colors.OutlineWidth > 0;
  m_lookRow = RowFor(state.Colors);
  m_entryOpen = false;
}

uint16_t DrawList::RowFor(const Look& look) {
  auto part = [](uint8_t channel) { return static_cast<float>(channel) / 255; };
  // The hole counts as unturned: no drawable with a hole is ever turned.
  Vec2 holeCenter = look.Hole.Empty() ? Vec2{} : m_where.Point(look.Hole.Center());
  Vec2 holeHalf = look.Hole.Empty() ? Vec2{} : look.Hole.Size() * (0.5f * m_where.Scale());
  float holeForm = look.HoleIsRound ? 1.0f : 0.0f;
  if (m_mask.Page) {
    holeForm = 2;
    holeCenter = (m_mask.Min + m_mask.Max) * 0.5f;
    holeHalf = (m_mask.Max - m_mask.Min) * 0.5f;
  }
  const Color &tint = look.Tint, &line = look.Outline, &light = look.Highlight;
  LookRow row{m_clip.Min.x,
              m_clip.Min.y,
              m_clip.Max.x,
              m_clip.Max.y,
              part(tint.r),
              part(tint.g),
              part(tint.b),
              part(tint.a),
              part(line.r),
              part(line.g),
              part(line.b),
              part(line.a),
              part(light.r),
              part(light.g),
              part(light.b),
              look.HighlightAmount,
              look.Gray,
              look.Circle ? 1.0f : 0.0f,
              look.OutlineWidth * m_where.Scale(),
              holeForm,
              holeCenter.x,
              holeCenter.y,
              holeHalf.x,
              holeHalf.y,
              m_fade.Low,
              m_fade.High,
              m_fade.Width,
              static_cast<float>(m_fade.Axis)};
  for (size_t i = 0; i < std::min(m_lookRows.size(), kRowsCompared); ++i) {
    size_t known = m_lookRows.size() - 1 - i;
    if (m_lookRows[known] == row) return static_cast<uint16_t>(known);
  }
  if (m_lookRows.size() <= UINT16_MAX) {
    m_lookRows.push_back(row);
    m_plainRows.push_back(m_fade.Width == 0 && !HasEffect(look));
  }
  return static_cast<uint16_t>(m_lookRows.size() - 1);
}

std::span<Vertex, 4> DrawList::AddQuad(VertexKind kind, const Texture* texture) {
  Entry& entry = EntryFor(texture);
  ++entry.QuadCount;
  entry.HasOutlines |= m_hasOutline && kind == VertexKind::Picture;
  size_t first = m_vertices.size();
  m_vertices.resize(first + 4);
  std::span<Vertex, 4> quad(&m_vertices[first], 4);
  for (Vertex& vertex : quad) {
    vertex.LookRow = m_lookRow;
    vertex.Kind = kind;
  }
  return quad;
}

// A batch has one texture of a kind, so a drawable that uses several becomes several entries with the same key.
DrawList::Entry& DrawList::EntryFor(const Texture* texture) {
  bool isLetters = texture && texture->GetKind() == Texture::Kind::Distances;
  if (m_entryOpen) {
    Entry& open = m_entries.back();
    const Texture*& used = isLetters ? open.Letters : open.Colors;
    if (CanShare(used, texture)) {
      if (texture) used = texture;
      return open;
    }
  }
  m_entryOpen = true;
  uint32_t firstQuad = static_cast<uint32_t>(m_vertices.size() / 4);
  m_entries.push_back({m_key, firstQuad, 0, isLetters ? nullptr : texture, isLetters ? texture : m_mask.Page});
  return m_entries.back();
}

void DrawList::AddTapArea(int32_t id, const Area& area) {
  auto corner = [&](float x, float y) { return m_where.Point({x, y}); };
  m_tapAreas.push_back({m_key,
                        id,
                        m_clip,
                        {corner(area.Min.x, area.Min.y), corner(area.Min.x, area.Max.y),
                         corner(area.Max.x, area.Max.y), corner(area.Max.x, area.Min.y)}});
}

void DrawList::Finish() {
  m_order.clear();
  for (uint32_t i = 0; i < m_entries.size(); ++i) m_order.push_back({m_entries[i].Key, i});
  // Walking the tree mostly adds drawables in the order of their keys already.
  if (!std::is_sorted(m_order.begin(), m_order.end())) std::sort(m_order.begin(), m_order.end());

  m_batches.clear();
  m_indices.resize(m_vertices.size() / 4 * 6);
  uint32_t* index = m_indices.data();
  for (const Place& place : m_order) {
    const Entry& entry = m_entries[place.Entry];
    if (m_batches.empty() || m_batches.back().HasOutlines != entry.HasOutlines ||
        !CanShare(m_batches.back().Colors, entry.Colors) || !CanShare(m_batches.back().Letters, entry.Letters)) {
      m_batches.push_back(
          {nullptr, nullptr, static_cast<uint32_t>(index - m_indices.data()), 0, entry.HasOutlines});
    }
    Batch& batch = m_batches.back();
    if (entry.Colors) batch.Colors = entry.Colors;
    if (entry.Letters) batch.Letters = entry.Letters;
    batch.IndexCount += entry.QuadCount * 6;
    for (uint32_t vertex = entry.FirstQuad * 4; vertex < (entry.FirstQuad + entry.QuadCount) * 4; vertex += 4) {
      for (uint32_t corner : {0, 1, 2, 0, 2, 3}) *index++ = vertex + corner;
    }
  }
}

int32_t DrawList::TapAt(Vec2 point, const std::function<bool(int32_t id)>& accepts) const {
  const TapArea* top = nullptr;
  for (const TapArea& area : m_tapAreas) {
    if (top && area.Key < top->Key) continue;
    if (area.Clip.Contains(point) && IsInside(area.Corners, point) && accepts(area.Id)) top = &area;
  }
  return top ? top->Id : 0;
}
