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

  int32_t TextId = 0;  // above 0: begins with that text of the text table
  TextPlace Place = TextPlace::Middle;
  bool Hug = false;                // the node is as high as the text
  bool HugWidth = false;           // and as wide
  float OutlineWidth = 0;          // above 0: at least as wide as letters of that size need; below: switched off
  Color OutlineColor{0, 0, 0, 0};  // clear: that of the box on which the text stands
  Color Shadow{0, 0, 0, 0};
  bool GradientPerLetter = false;  // else over the whole text

  // What its letters stand out from: their outline, else the box below them.
  Color Ground() const;

  float PreferredWidth();  // in one line

  // The value of a link that was tapped.
  Event<const std::string&> OnLink;

  // Answers the texts of the text table; set by the room that has it.
  static Delegate<std::string(int32_t id)> TextOfId;

  Axes Hugs() const override;
  Vec2 ContentSize(Vec2 given) override;
  void Draw(const Spot& spot) override;
  bool Catches(Vec2 local) const override;
  bool TakesClicks() const override { return !m_shape.Get().Links.empty() && HearsLinks(); }
  void OnPointerClick(const PointerEvent& event) override;

 protected:
  void Awake() override;
  // Classes that understand more than tags make from the text what is drawn.
  virtual const std::string& Drawn() { return m_text; }
  // Names of players may hold links, too: where nobody hears them, a tap means what lies below.
  virtual bool HearsLinks() const { return !OnLink.Empty(); }
  virtual void OnLinkClick(const std::string& value) { OnLink(value); }
  // The letters in their places, for a node of that size. Classes may place them in another way.
  virtual const TextShape& ShapeFor(Vec2 size) { return m_shape.Update(Drawn(), *this, BoxFor(size)); }

 private:
  const TextLink* LinkAt(Vec2 local) const;
  Vec2 BoxFor(Vec2 size) const;
  Color OutlineOn(const Picture* box) const;
  void AddOutline(Look& look, Color& tint, float size, const Picture* box) const;

  std::string m_text;
  ShapedText m_shape;    // as it is drawn
  ShapedText m_oneLine;  // only where somebody asks for the width
};

// White with an outline: what stands on buttons. A box may say that letters on it look otherwise.
class Label : public Text {
 public:
  Label();
};
