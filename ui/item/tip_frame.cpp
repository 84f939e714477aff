#include "ui/item/tip_frame.h"

#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

void TipFrame::SetQuality(int32_t quality, std::string_view picture) {
  constexpr uint32_t kGlowOfOrange = 340;
  UISpriteHelper::SetSprite(m_imgQualityBg, picture);
  for (Handle<UIEffectGo>& glow : m_glows) {
    if (glow) glow->SetActive(false);
  }
  if (quality < COLOR_CHEN || quality > COLOR_CAI) return;
  auto place = static_cast<uint32_t>(quality - COLOR_CHEN);
  Replay(m_glows[place], kGlowOfOrange + place, m_tfQualityEffNode);
}

void TipFrame::SetOutlines(int32_t quality, std::initializer_list<Handle<Text>> texts) {
  Color color = ReadColor(UICommonCfg::GetQualityOutlineColorText(quality));
  for (Handle<Text> text : texts) VqUIUitl::SetQexOutlineColor(text->GetNode(), color);
}
