#include "ui/claim/box_bar.h"

#include "base/format.h"
#include "engine/ui/camera.h"
#include "ui/reward/box_windows.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

void PlaceAlong(Node& mark, float part) {
  Rect& place = *mark.GetRect();
  place.AnchorMin.x = place.AnchorMax.x = part;
  place.Pivot.x = 0.5f;
  place.Anchored.x = 0;
}

void BoxBar::Show(int32_t value, std::vector<Box> boxes) {
  m_boxes = std::move(boxes);
  auto count = static_cast<int32_t>(m_boxes.size());
  AdjustIconNum(m_items, count, m_tfBoxes, m_itemBox);
  std::vector<int32_t> marks;
  for (int32_t i = 0; i < count; ++i) {
    const Box& box = m_boxes[static_cast<size_t>(i)];
    marks.push_back(box.Needed);
    BoxBarItem& item = *m_items[static_cast<size_t>(i)];
    item.Show(box);
    item.BindClickEvent<&BoxBar::Tap>(this, i);
    PlaceAlong(*item.m_go, static_cast<float>(i + 1) / static_cast<float>(count));
  }
  m_sliderValue->SetValue(UICommonCfg::GetSliderProgressValue(value, marks));
}

void BoxBar::Tap(Handle<BoxBarItem> item) {
  auto place = item->EventParam1<int32_t>();
  const Box& box = m_boxes[static_cast<size_t>(place)];
  if (box.Is == CanClaim) return OnClaim(place);
  Vec2 at = LocalToScreen(*item->m_go, {});
  UISys::Mgr().ShowWindowAsync<CommonBoxInfoUI>([&](Handle<CommonBoxInfoUI> window) {
    constexpr float kAbove = 60;
    box.Rewards ? window->SetValue(box.Rewards, kAbove, at) : window->SetValue(box.RewardId, kAbove, at);
  });
}

void BoxBarItem::Show(const BoxBar::Box& box) {
  m_textNeeded->SetText(Format("{0}", box.Needed));
  m_imgBox->SetGray(box.Is == BoxBar::Claimed);
  m_goClaimed->SetActive(box.Is == BoxBar::Claimed);
  m_tfRedPoint->SetActive(box.Is == BoxBar::CanClaim);
}
