// A text with pictures, emoji that move, and links. Besides the tags of every text it understands what messages
// hold in brackets: [icon_gold] and emoji. Layouts make one of each m_rich... node.
//
//   m_richPrice->UpdateLabel(UICommonCfg::GetCurrencyIconName(type, true) + "300");
#pragma once

#include "engine/ui/text.h"
#include "ui/rich_text/rich_text_cfg_helper.h"

// All that a text and its look need, for texts that no layout has styled.
struct RTIParam {
  std::string Content;
  TextAlign PivotType = TextAlign::Center;
  int32_t FontSize = 22;
  int32_t IconSize = 24;
  bool RichText = true;      // has tags
  int32_t TextSpaceY = 0;    // between the lines
  int32_t OneLineWidth = 0;  // of the longest line; 0: there is one line
  bool m_shadowEffect = false;
  bool m_outlineEffect = false;
  Color EffColor{0, 0, 0, 255};  // of shadow and outline
  Color TextColor{0, 0, 0, 255};
};

class RichTextItem : public Text {
 public:
  static void Fields(auto&& visit) {
    Text::Fields(visit);
    visit(Field{"icons", &RichTextItem::IconSize}, Field{"line", &RichTextItem::LineWidth});
  }
  float IconSize = 0;   // height of pictures and emoji; 0: as the letters beside them
  Vec2 IconOffset;      // of pictures from their places; emoji stay in theirs
  float LineWidth = 0;  // above 0: lines end there, and the node is as wide as the longest

  void SetText(std::string_view text) override;
  void UpdateLabel(std::string_view content) { SetText(content); }
  // `bUsePrefabData`: the look stays that of the layout.
  void UpdateLabel(const RTIParam& param, bool bUsePrefabData = false);
  void SetOneLineWidth(int32_t width);
  // What the next text hands to its links.
  void UpdateExData(std::any parmValue) { m_exData = std::move(parmValue); }
  void UpdateFrameStrideTime(float seconds) { m_frameTime = seconds > 0 ? seconds : m_frameTime; }
  int32_t ContentRowNum();

  void LateUpdate() override;
  Axes Hugs() const override { return LineWidth > 0 ? static_cast<Axes>(kAxisX | kAxisY) : Text::Hugs(); }
  Vec2 ContentSize(Vec2 given) override;
  const TextShape& ShapeFor(Vec2 size) override;

 protected:
  const std::string& Drawn() override;
  bool HearsLinks() const override { return !m_links.empty() || Text::HearsLinks(); }
  void OnLinkClick(const std::string& value) override;

 private:
  // A piece of the text, or an emoji, whose pictures change.
  struct Piece {
    std::string Text;
    const ExpressionFrameData* Emoji = nullptr;
  };
  void ShowAnew(std::string_view text);
  void Read(std::string_view text);
  std::string ReadBrackets(const std::string& inside);
  std::string PictureTag(const std::string& name) const;
  void Compose();
  bool IsEmoji(const std::string& picture) const;

  std::vector<Piece> m_pieces;
  std::vector<std::shared_ptr<IQexLinkParam>> m_links;
  std::any m_exData;
  std::string m_drawn;
  ShapedText m_inLines;  // only where lines have a width
  TextShape m_shifted;   // only where pictures have an offset
  float m_frameTime = 0.15f;
  float m_runTime = 0;
  size_t m_frame = 0;
  bool m_moves = false;
};

// Registers these components, so that layouts can name them.
void RegisterRichTextParts();
