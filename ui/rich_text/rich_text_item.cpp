/*
 * Turns a message with brackets into the tagged string that the base class shapes. Read cuts it
 * into pieces, each a run of text that may end in an emoji, and writes icons and links as tags on
 * the way. Compose then joins the pieces with the current picture of each emoji into m_drawn.
 * LateUpdate only composes again, so a moving emoji neither reads the text anew nor makes new
 * links.
 */
#include "ui/rich_text/rich_text_item.h"

#include <algorithm>

#include "base/format.h"
#include "base/text.h"
#include "core/time/game_time.h"
#include "ui/rich_text/vertical_text.h"

namespace {
constexpr float kOutline = 2;

// "[3|a name|1|2|3|4]": a number, a text, four numbers.
bool IsLink(std::string_view inside) {
  // The outer characters are the brackets. A name may hold bars itself, so only the first part and
  // the last four must be numbers: "[3|a|b|1|2|3|4]" has seven parts and is a link.
  std::vector<std::string_view> parts = Split(inside.substr(1, inside.size() - 2), '|');
  if (parts.size() < 6 || (parts.size() == 6 && parts[1].empty())) return false;
  auto isNumber = [](std::string_view text) {
    return !text.empty() && text.find_first_not_of("0123456789") == text.npos;
  };
  return isNumber(parts[0]) && std::all_of(parts.end() - 4, parts.end(), isNumber);
}
}  // namespace

void RichTextItem::SetText(std::string_view text) {
  // A text with links is read again even if it is the same, because its links may be due other
  // data from UpdateExData.
  if (text != GetText() || !m_links.empty()) ShowAnew(text);
}

void RichTextItem::ShowAnew(std::string_view text) {
  Text::SetText(text);
  Read(text);
  m_runTime = 0;
  m_frame = 0;
  Compose();
}

// The text as it is drawn. It may have been set by a layout, or by copying the node, without UpdateLabel.
const std::string& RichTextItem::Drawn() {
  // Read leaves at least one piece even for an empty text, so none means that nothing was read
  // yet.
  if (m_pieces.empty()) ShowAnew(std::string(GetText()));
  return m_drawn;
}

void RichTextItem::UpdateLabel(const RTIParam& param, bool bUsePrefabData) {
  if (!bUsePrefabData) {
    Align = param.PivotType;
    Size = static_cast<float>(param.FontSize);
    IconSize = static_cast<float>(param.IconSize);
    // TextSpaceY is a distance but LineSpacing a factor: size 20 with 5 between the lines gives 25
    // / 20 = 1.25. A size of 0 must not become the divisor.
    LineSpacing = param.FontSize > 0 ? static_cast<float>(param.FontSize + param.TextSpaceY) / Size : 1;
    Tags = param.RichText;
    Tint = param.TextColor;
    OutlineWidth = param.m_outlineEffect ? kOutline : 0;
    OutlineColor = param.EffColor;
    Shadow = param.m_shadowEffect ? param.EffColor : Color{0, 0, 0, 0};
    // Comes after Size and IconSize, which it reads. ShowAnew below needs IconSize too, for its
    // picture tags.
    SetOneLineWidth(param.OneLineWidth);
  }
  ShowAnew(param.Content);
  Tags |= m_drawn != param.Content;  // pictures and links are tags
}

// Pictures and letters are made no wider than a line.
void RichTextItem::SetOneLineWidth(int32_t width) {
  Hug = true;
  HugWidth = true;
  Wrap = width >= 1;
  LineWidth = Wrap ? std::max({static_cast<float>(width), Size, IconSize}) : 0;
}

Vec2 RichTextItem::ContentSize(Vec2 given) {
  if (LineWidth > 0 && given.x == 0) given.x = std::ceil(m_inLines.Update(Drawn(), *this, {LineWidth, 0}).Size.x);
  return Text::ContentSize(given);
}

void RichTextItem::Read(std::string_view text) {
  m_pieces.assign(1, {});
  m_links.clear();
  m_moves = false;
  for (size_t at = 0; at < text.size();) {
    // A bracket that is never closed, or that a carriage return follows, is an ordinary letter.
    size_t end = text[at] == '[' && !text.substr(at + 1).starts_with('\r') ? text.find(']', at) : text.npos;
    if (end == text.npos) {
      text[at] == '\t' ? m_pieces.back().Text.append(4, ' ') : m_pieces.back().Text.append(1, text[at]);
      ++at;
      continue;
    }
    std::string inside(text.substr(at, end + 1 - at));
    if (const ExpressionFrameData* emoji = RichTextCfgHelper::GetExpressionData(inside)) {
      // An emoji ends its piece; what follows it gathers in a new one.
      m_pieces.back().Emoji = emoji;
      m_pieces.push_back({});
      m_moves |= emoji->m_listFrameIcon.size() > 1;
    } else {
      m_pieces.back().Text += ReadBrackets(inside);
    }
    at = end + 1;
  }
}

std::string RichTextItem::PictureTag(const std::string& name) const {
  std::string tag = "<img=" + name + ">";
  return IconSize > 0 ? Format("<size={0}>{1}</size>", IconSize, tag) : tag;
}

std::string RichTextItem::ReadBrackets(const std::string& inside) {
  constexpr std::string_view kPrefix = RichTextCfgHelper::m_iconPrefix;
  if (inside.starts_with(kPrefix)) {
    // Cuts the prefix and the closing bracket: "[icon_gold]" has 11 characters, and 11 - 6 - 1 = 4
    // leaves "gold".
    return PictureTag(inside.substr(kPrefix.size(), inside.size() - kPrefix.size() - 1));
  }
  if (!IsLink(inside)) return inside;
  std::shared_ptr<IQexLinkParam> link = RichTextCfgHelper::CreateLinkParam(inside, m_exData);
  if (!link) return "";
  m_links.push_back(link);
  // The address is the place in m_links, which OnLinkClick turns back into the link.
  return "<a href=" + std::to_string(m_links.size() - 1) + ">" + link->GetText() + "</a>";
}

void RichTextItem::Compose() {
  m_drawn.clear();
  for (const Piece& piece : m_pieces) {
    m_drawn += piece.Text;
    if (!piece.Emoji) continue;
    const std::vector<std::string>& frames = piece.Emoji->m_listFrameIcon;
    // All emoji share one counter that is never wrapped: at 4, one of three pictures shows its
    // second and one of two its first. No list is empty, as an entry is made together with its
    // first picture.
    m_drawn += PictureTag(frames[m_frame % frames.size()]);
  }
}

bool RichTextItem::IsEmoji(const std::string& picture) const {
  return std::any_of(m_pieces.begin(), m_pieces.end(), [&](const Piece& piece) {
    return piece.Emoji && std::ranges::count(piece.Emoji->m_listFrameIcon, picture) > 0;
  });
}

const TextShape& RichTextItem::ShapeFor(Vec2 size) {
  const TextShape& shape = Text::ShapeFor(size);
  if (IconOffset == Vec2()) return shape;
  // The shape of the base stays untouched: shifting it in place would add the offset again at each
  // call.
  m_shifted = shape;
  for (PlacedLetter& letter : m_shifted.Letters) {
    const int32_t picture = shape.Marks[letter.Mark].Picture;
    if (picture >= 0 && !IsEmoji(shape.Pictures[static_cast<size_t>(picture)]))
      letter.Pen = letter.Pen + IconOffset;
  }
  return m_shifted;
}

void RichTextItem::LateUpdate() {
  if (!m_moves) return;
  if (m_runTime >= m_frameTime) {
    // The rest is carried over: 0.2 s against 0.15 leaves 0.05 for the next picture.
    m_runTime -= m_frameTime;
    ++m_frame;
    Compose();
  }
  m_runTime += GameTime::deltaTime;
}

void RichTextItem::OnLinkClick(const std::string& value) {
  uint64_t index = 0;
  if (ParseNumber(value, index) && index < m_links.size()) {
    std::shared_ptr<IQexLinkParam> link = m_links[index];  // kept alive: the link may change this text
    link->LinkOnClick();
  }
  Text::OnLinkClick(value);
}

int32_t RichTextItem::ContentRowNum() {
  if (m_drawn.empty()) return 0;
  const TextShape& shape =
      LineWidth > 0 ? m_inLines.Update(m_drawn, *this, {LineWidth, 0}) : ShapeFor(GetNode()->Size());
  return static_cast<int32_t>(shape.Lines.size());
}

void RegisterRichTextParts() {
  RegisterComponent<RichTextItem>();
  RegisterComponent<VerticalText>();
}
