// What gives pictures, texts and buttons their look.
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "engine/ui/canvas.h"
#include "ui/language/parts.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/style/ui_common_cfg.h"

namespace {
bool IsEnglishArea() { return BaseConfigInfo::IsOtherLanguageAreaType(); }

// Leaves 1 to 7, the qualities that have colour texts. For others the getters return empty texts,
// which the setters must not apply.
bool IsQuality(int32_t quality) { return quality > COLOR_NONE && quality < COLOR_MAX; }

// `colors`: "top/bottom", or one colour for both ends. False, and nothing changes, when that is no colour.
bool SetTwoColors(Text& text, std::string_view colors) {
  // Without a slash this is npos, and the substr below then takes the whole text as the top
  // colour.
  const size_t slash = colors.find('/');
  Color top, bottom;
  // Both colours are read before the node is touched, so one bad half can't leave a text with half
  // a new look.
  if (!ParseColor(colors.substr(0, slash), top) ||
      !ParseColor(slash == colors.npos ? colors : colors.substr(slash + 1), bottom)) {
    VqLogger::Warning("TextColor Set Error");
    return false;
  }
  VqUIUitl::SetGradientColor(text.GetNode(), top, bottom);
  return true;
}

void SetOutline(Text& text, bool isSetOutLine, const std::string& color) {
  if (!isSetOutLine) return VqUIUitl::DisableOutlineColor(text.GetNode());
  VqUIUitl::SetQexOutlineColor(text.GetNode(), UICommonCfg::ParseColor(color));
}
}  // namespace

void UICommonCfg::SetSprite(Handle<Image> image, std::string_view spriteName, bool bSetNativeSize) {
  UISpriteHelper::SetSprite(image, spriteName, bSetNativeSize);
}

void UICommonCfg::SetAlpha(Handle<Graphic> graphic, bool isActive) {
  // Only the alpha changes and the colour itself stays. A graphic that was half transparent comes
  // back fully opaque.
  if (graphic) graphic->Tint.a = isActive ? 255 : 0;
}
void UICommonCfg::SetAlpha(Handle<CanvasGroup> canvasGroup, bool isActive) {
  if (!canvasGroup) return;
  canvasGroup->Alpha = isActive ? 1.0f : 0.0f;
  // A hidden group must also stop taking taps, or it would catch them unseen.
  canvasGroup->BlocksTaps = isActive;
}

void UICommonCfg::SetTextQualityColor(Handle<Text> text, int32_t quality, bool isSetOutLine) {
  if (!text || !IsQuality(quality)) return;
  std::string color = GetQualityColorText(quality);
  if (quality == COLOR_CAI) {
    // If the colours can't be read, the outline is left alone too, so the text keeps its old look
    // as a whole.
    if (!SetTwoColors(*text, color)) return;
  } else {
    // Texts are used again for other items: a gradient left from the rainbow has to be switched
    // off before the plain tint is set.
    VqUIUitl::DisableGradientColor(text->GetNode());
    text->Tint = ParseColor(color);
  }
  SetOutline(*text, isSetOutLine, GetQualityOutlineColorText(quality));
}

void UICommonCfg::SetStyleItemQualityNameColor(Handle<Text> text, int32_t quality, bool isSetOutLine) {
  // Here every quality goes through the two colours, not just the rainbow. The conditions run in
  // this order, so the colours are set only for an existing text and a valid quality, and the
  // outline only after they were read.
  if (!text || !IsQuality(quality) || !SetTwoColors(*text, GetStyleQualityColorText(quality))) return;
  SetOutline(*text, isSetOutLine, GetStyleQualityOutlineText(quality));
}

void UICommonCfg::SetRoleNameTXZColor(Handle<Text> text, bool) {
  if (!text) return;
  VqUIUitl::DisableGradientColor(text->GetNode());
  VqUIUitl::DisableOutlineColor(text->GetNode());
  text->Tint = {0, 0, 0, 255};
}

void UICommonCfg::SetExcWeaponItemQaBg(Handle<Image> image1, Handle<Image> image2, int32_t quality) {
  // Purple, orange and red are 4 to 6 and become 2 to 4; other qualities share the first pair of
  // pictures.
  int32_t grade = quality >= COLOR_ZI && quality <= COLOR_RED ? quality - 2 : 1;
  UISpriteHelper::SetSprite(image1, Format("pz_r{0}_1", grade));
  UISpriteHelper::SetSprite(image2, Format("pz_r{0}_2", grade));
}

void UICommonCfg::SetBtnGrayFormat(Handle<Node> btnGo, bool isGray, CommonButtonColor defaultColor,
                                   Color letters) {
  if (!btnGo) return;
  UISpriteHelper::SetGray(btnGo, isGray);
  CommonButtonColor shown = isGray ? CommonButtonColor::GREY : defaultColor;
  Color outline = ParseColor(GetButtonOutlineColorText(shown));
  for (Text* text : btnGo->GetAll<Text>()) {
    // The outline is set before the check for IgnoreIsGray, so marked texts get the new outline as
    // well and keep only the colour of their letters.
    VqUIUitl::SetQexOutlineColor(text->GetNode(), outline);
    if (text->GetNode()->Get<IgnoreIsGray>()) continue;
    // An alpha of 0, the default of `letters`, means that no colour was given.
    bool hasOwnColor = !isGray && letters.a != 0;
    // Letters in the colour of their outline can't be read.
    Color plain = text->OutlineWidth > 0 ? Color() : ParseColor(GetButtonTextColor(shown));
    text->Tint = hasOwnColor ? letters : plain;
  }
}

void UICommonCfg::SetBtnColorFormat(Handle<Node> btnGo, CommonButtonColor commonButtonColor) {
  if (!btnGo) return;
  UISpriteHelper::SetGray(btnGo, commonButtonColor == CommonButtonColor::GREY);
  // Only the first text gets the outline, and the letters keep their colour, unlike in
  // SetBtnGrayFormat, which goes through all texts.
  std::vector<Text*> texts = btnGo->GetAll<Text>();
  if (texts.empty()) return;
  VqUIUitl::SetQexOutlineColor(texts[0]->GetNode(), ParseColor(GetButtonOutlineColorText(commonButtonColor)));
}

void UICommonCfg::SetAreaTypeFit(Handle<Text> text, bool isHorWrap, bool isVerTruncate) {
  if (text && IsEnglishArea()) FitText(*text, isHorWrap, isVerTruncate);
}
void UICommonCfg::SetAreaTypeFit(Handle<Node> object, bool isHorWrap, bool isVerTruncate) {
  // The node may have no text; the overload for texts checks that.
  if (object) SetAreaTypeFit(object->Get<Text>(), isHorWrap, isVerTruncate);
}

void UICommonCfg::SetOtherLanguageTfWidth(Handle<Node> object, float width) {
  if (!object || !IsEnglishArea() || !object->GetRect()) return;
  Rect& rect = *object->GetRect();
  // SizeDelta needn't equal the actual size, so the missing part is added instead of writing the
  // width: a node 80 wide that should be 100 gets 20 more.
  rect.SizeDelta.x += width - object->Size().x;
}
void UICommonCfg::SetAreaTypeLineSpacing(Handle<Text> text, float value) {
  if (text && IsEnglishArea()) text->LineSpacing = value;
}
void UICommonCfg::SetAreaTypeFontSize(Handle<Text> text, int32_t fontSize) {
  if (text && IsEnglishArea()) SetFontSize(*text, fontSize);
}
void UICommonCfg::SetAreaTypeGoSize(Handle<Node> object, float x, float y) {
  if (object && IsEnglishArea() && object->GetRect()) object->GetRect()->SizeDelta = {x, y};
}
void UICommonCfg::SetTextAreaGoSize(Handle<Text> text, float width, float height) {
  if (!text || !IsEnglishArea()) return;
  Vec2 size = text->GetNode()->Size();
  // A width or height that isn't above 0 keeps the current measure: 0 and 40 on a text of 200 by
  // 30 give 200 by 40.
  text->GetNode()->GetRect()->SizeDelta = {width > 0 ? width : size.x, height > 0 ? height : size.y};
}
