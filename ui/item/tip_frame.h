// What the tips of items look alike in: the band in the colours of a quality behind their heads.
//
//   m_itemFrame = TipFrame                               in the layout, the first node of the head
//   m_frame->SetQuality(quality, UICommonCfg::GetItemTipsBgQualityImgName(quality));
//   TipFrame::SetOutlines(quality, {m_textName, m_textQuaDesc});
#pragma once

#include <initializer_list>

#include "ui/effect/ui_effect_go.h"
#include "ui/item/item_ui.h"
#include "ui/window/ui_window_widget.h"

struct TipFrame : Bound<TipFrame, TipFrameView, UIWindowWidget> {
  // From orange on something glows over the picture.
  void SetQuality(int32_t quality, std::string_view picture);
  // Texts on the band, which have an outline (+Label).
  static void SetOutlines(int32_t quality, std::initializer_list<Handle<Text>> texts);

 private:
  Handle<UIEffectGo> m_glows[3];  // orange, red, rainbow
};
