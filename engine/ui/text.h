// A text in a user interface or in the world. Tags colour parts of it, make links and hold pictures: see
// engine/text/shape.h, also for size, alignment and the like.
#pragma once

#include <array>

#include "engine/draw/shapes.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointer_event.h"

constexpr std::array<std::string_view, 3> EnumNames(TextAlign) { return {"left", "center", "right"}; }
constexpr std::array<std::string_view, 3> EnumNames(TextPlace) { return {"top", "middle", "bottom"}; }

class Text : public Graphic, public TextStyle, public ClickHandler {
 public:
  static constexpr uint8_t kRole = Graphic::kRole | kArranges;
  static void Fields(auto&& visit) {
    Graphic::Fields(visit);
    visit(Field{"text", &Text::m_text}, Field{"id", &Text::TextId}, Field{"size", &TextStyle::Size},
          Field{"fit", &TextStyle::SmallestSize}, Field{"align", &TextStyle::Align}, Field{"place", &Text::Place},
          Field{"bold", &TextStyle::Bold}, Field{"wrap", &TextStyle::Wrap}, Field{"cut", &TextStyle::CutLines},
          Field{"tags", &TextStyle::Tags}, Field{"spacing", &TextStyle::LineSpacing}, Field{"hug", &Text::Hug},
          Field{"hugWidth", &Text::HugWidth}, Field{"outline", &Text::OutlineWidth},
          Field{"outlineColor", &Text::OutlineColor}, Field{"shadow", &Text::Shadow});
  }
  Text();

  virtual const std::string& GetText() const { return m_text; }
  virtual void SetText(std::string_view text) { m_text = text; }

  int32_t TextId = 0;  // above 0: the text is that of the text table, until SetText
  TextPlace Place = TextPlace::Middle;
  bool Hug = false;                // makes the node as high as the text
  bool HugWidth = false;           // makes the node as wide as the text
  float OutlineWidth = 0;          // above 0: at least what letters of that size need; below 0: no outline
  Color OutlineColor{0, 0, 0, 0};  // clear: the colour that the box below the text wants
  Color Shadow{0, 0, 0, 0};
  bool GradientPerLetter = false;  // false: one gradient over the whole text

  // The colour from which the letters stand out: that of their outline, or of the box below them.
  Color Ground() const;

  float PreferredWidth();  // of the text in one line
  // The letters in their places, for a node of this size. Classes may override it to place them otherwise.
  virtual const TextShape& ShapeFor(Vec2 size) { return m_shape.Update(Drawn(), *this, BoxFor(size)); }

  // The player has tapped a link; hands over its value.
  Event<const std::string&> OnLink;

  // Answers a text of the text table; set by the room that has that table.
  static Delegate<std::string(int32_t id)> TextOfId;

  Axes Hugs() const override;
  Vec2 ContentSize(Vec2 given) override;
  void Draw(const Spot& spot) override;
  bool Catches(Vec2 local) const override;
  bool TakesClicks() const override { return !m_shape.Get().Links.empty() && HearsLinks(); }
  void OnPointerClick(const PointerEvent& event) override;

 protected:
  void Awake() override;
  // The text that is drawn. Classes that understand more than tags override it.
  virtual const std::string& Drawn() { return m_text; }
  // Whether the text takes taps on its links. Without a listener the tap goes on.
  virtual bool HearsLinks() const { return !OnLink.Empty(); }
  virtual void OnLinkClick(const std::string& value) { OnLink(value); }

 private:
  const TextLink* LinkAt(Vec2 local) const;
  Vec2 BoxFor(Vec2 size) const;
  Vec2 SeenMiddle(const Spot& spot, const Area& box, Vec2 letters) const;
  bool IsPlainOn(const Picture* box) const;
  Color OutlineOn(const Picture* box) const;
  Color GroundOn(const Picture* box) const;
  void AddOutline(Look& look, Color& tint, float size, const Picture* box) const;

  std::string m_text;
  Color m_ground{0, 0, 0, 0};  // on which a text with an outline was last drawn
  ShapedText m_shape;          // the text as it is drawn
  ShapedText m_oneLine;        // used only by PreferredWidth
};

// A text with an outline, white unless the box below wants other letters: for buttons.
class Label : public Text {
 public:
  Label();
};
