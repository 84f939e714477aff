#include "ui/language/parts.h"

#include <algorithm>

#include "core/package/base_config_info.h"
#include "engine/scene/node.h"
#include "engine/ui/text.h"

namespace {

constexpr float kSmallestFit = 10;

// The node's text, where it has to fit another language.
Text* TextToFit(const Component& part) {
  return BaseConfigInfo::IsOtherLanguageAreaType() ? part.GetNode()->Get<Text>() : nullptr;
}

}  // namespace

void FitText(Text& text, bool wrap, bool cut) {
  text.Wrap = wrap;
  text.CutLines = cut;
  text.SmallestSize = text.SmallestSize > 0 ? std::min(text.SmallestSize, kSmallestFit) : kSmallestFit;
}

void SetFontSize(Text& text, int32_t size) {
  text.Size = static_cast<float>(size);
  if (text.SmallestSize > 0) text.SmallestSize = static_cast<float>(size / 2);
}

void UIOtherLanguageHide::Awake() {
  if (BaseConfigInfo::IsOtherLanguageAreaType()) GetNode()->SetActive(false);
}

void UIOtherLanguageTfWidth::Awake() {
  Rect* rect = GetNode()->GetRect();
  if (!rect || !BaseConfigInfo::IsOtherLanguageAreaType()) return;
  rect->SizeDelta.x += m_width - GetNode()->Size().x;  // the anchors stay
}

void UITextAreaTypeFit::Awake() {
  if (Text* text = TextToFit(*this)) FitText(*text, m_isHorWrap, m_isVerTruncate);
}

void UITextAreaTypeFontSize::Awake() {
  if (Text* text = TextToFit(*this)) SetFontSize(*text, m_fontSize);
}

void UITextAreaTypeSpacing::Awake() {
  if (Text* text = TextToFit(*this)) text->LineSpacing = m_value;
}

void RegisterLanguageParts() {
  RegisterComponent<UIOtherLanguageHide>();
  RegisterComponent<UIOtherLanguageTfWidth>();
  RegisterComponent<UITextAreaTypeFit>();
  RegisterComponent<UITextAreaTypeFontSize>();
  RegisterComponent<UITextAreaTypeSpacing>();
}
