// A text with pictures, emoji that move, and links. Besides the tags of every text it understands what messages
// hold in brackets: [icon_gold] and emoji. Layouts make one of each m_rich... node.
//
//   m_richPrice->UpdateLabel(UICommonCfg::GetCurrencyIconName(type, true) + "300");
#pragma once

#include "engine/ui/text.h"
#include "ui/rich_text/rich_text_cfg_helper.h"

class RichTextItem : public Text {
 public:
  static constexpr auto Fields() { return Text::Fields(); }

  void SetText(std::string_view text) override;
  void UpdateLabel(std::string_view content) { SetText(content); }
  // What the next text hands to its links.
  void UpdateExData(std::any parmValue) { m_exData = std::move(parmValue); }
  void SetEmojiSpeed(float secondsOfAFrame) { m_frameTime = secondsOfAFrame; }
  int32_t ContentRowNum();

  void LateUpdate() override;

 protected:
  const std::string& Drawn() override { return m_drawn; }
  void OnLinkClick(const std::string& value) override;

 private:
  // A part of the text that stays, or an emoji behind it.
  struct Piece {
    std::string Text;
    const ExpressionFrameData* Emoji = nullptr;
  };
  void Read(std::string_view text);
  std::string ReadBrackets(const std::string& inside);
  void Compose();

  std::vector<Piece> m_pieces;
  std::vector<std::shared_ptr<IQexLinkParam>> m_links;
  std::any m_exData;
  std::string m_drawn;
  float m_frameTime = 0.15f;
  float m_runTime = 0;
  size_t m_frame = 0;
  bool m_moves = false;
};

// Makes it known to layout texts.
void RegisterRichTextParts();
