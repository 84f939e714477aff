// Layouts are drawn for Chinese texts. These components change their node where texts are in another language:
// they act once, when the node first appears, and do nothing in the Chinese areas.
//
//   +UIOtherLanguageTfWidth width=300
#pragma once

#include "engine/scene/component_type.h"

class Text;

// Hides the node.
class UIOtherLanguageHide : public Component {
 private:
  void Awake() override;
};

class UIOtherLanguageTfWidth : public Component {
 public:
  static void Fields(auto&& visit) { visit(Field{"width", &UIOtherLanguageTfWidth::m_width}); }
  float m_width = 0;

 private:
  void Awake() override;
};

// The node's text gets as small as it must to fit.
class UITextAreaTypeFit : public Component {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"wrap", &UITextAreaTypeFit::m_isHorWrap}, Field{"cut", &UITextAreaTypeFit::m_isVerTruncate});
  }
  bool m_isHorWrap = true;
  bool m_isVerTruncate = true;

 private:
  void Awake() override;
};

class UITextAreaTypeFontSize : public Component {
 public:
  static void Fields(auto&& visit) { visit(Field{"size", &UITextAreaTypeFontSize::m_fontSize}); }
  int32_t m_fontSize = 24;

 private:
  void Awake() override;
};

class UITextAreaTypeSpacing : public Component {
 public:
  static void Fields(auto&& visit) { visit(Field{"spacing", &UITextAreaTypeSpacing::m_value}); }
  float m_value = 1;

 private:
  void Awake() override;
};

// What the components do, for code that fits texts of its own. These act in every area.
void FitText(Text& text, bool wrap, bool cut);
void SetFontSize(Text& text, int32_t size);

void RegisterLanguageParts();
