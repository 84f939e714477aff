#include "ui/claim/box_bar.h"

#include <algorithm>

#include "base/format.h"
#include "engine/ui/arrange.h"
#include "engine/ui/camera.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/reward/box_windows.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

void PlaceAlong(Node& mark, float part) {
  Rect& place = *mark.GetRect();
  place.AnchorMin.x = place.AnchorMax.x = part;
  place.Pivot.x = 0.5f;
  place.Anchored.x = 0;
}

// As far as he has come between two boxes, so far the bar reaches between their places.
static float FillOf(int32_t value, const std::vector<BoxBar::Box>& boxes, const std::vector<float>& places) {
  if (boxes.empty()) return 0;
  std::vector<int32_t> marks;
  for (const BoxBar::Box& box : boxes) marks.push_back(box.Needed);
  const float passed = UICommonCfg::GetSliderProgressValue(value, marks) * static_cast<float>(marks.size());
  const size_t next = std::min(static_cast<size_t>(passed), marks.size() - 1);
  const float from = next == 0 ? 0 : places[next - 1];
  return from + (places[next] - from) * (passed - static_cast<float>(next));
}

// The better, the nearer to the end.
static std::string ChestAt(size_t place, size_t count, bool isOpen) {
  constexpr const char* kUsual[] = {"chest_wood", "chest_iron", "chest_gold"};
  const std::string chest = place + 1 == count ? "chest_royal" : kUsual[place * 3 / (count - 1)];
  return isOpen ? chest + "_open" : chest;
}

void BoxBar::Show(int32_t value, std::vector<Box> boxes, std::vector<float> places) {
  m_boxes = std::move(boxes);
  const size_t count = m_boxes.size();
  for (size_t i = places.size(); i < count; ++i) {
    places.push_back(static_cast<float>(i + 1) / static_cast<float>(count));
  }
  AdjustIconNum(m_items, static_cast<int32_t>(count), m_tfBoxes, m_itemBox);
  for (size_t i = 0; i < count; ++i) {
    BoxBarItem& item = *m_items[i];
    if (m_boxes[i].Picture.empty()) m_boxes[i].Picture = ChestAt(i, count, m_boxes[i].Is == Claimed);
    item.Show(m_boxes[i]);
    item.BindClickEvent<&BoxBar::Tap>(this, static_cast<int32_t>(i));
    PlaceAlong(*item.m_go, places[i]);
  }
  m_sliderValue->SetValue(FillOf(value, m_boxes, places));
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
  UISpriteHelper::SetSprite(m_imgBox, box.Picture);
  UISpriteHelper::SetSprite(m_imgPlate, box.Plate);
  m_imgPlate->SetActive(!box.Plate.empty() && m_imgPlate->Shows);
  m_goClaimed->SetActive(box.Is == BoxBar::Claimed);
  m_tfRedPoint->SetActive(box.Is == BoxBar::CanClaim);
}

void BoxStrip::BindMemberProperty() {
  m_bar = CreateWidget<BoxBar>(m_itemBar);
  m_bar->OnClaim = Delegate<void(int32_t)>::Fn(this, [this](int32_t place) { OnClaim(place); });
}
void BoxStrip::Show(int32_t value, std::vector<BoxBar::Box> boxes) {
  const auto last =
      std::find_if(boxes.rbegin(), boxes.rend(), [](auto& box) { return box.Is == BoxBar::CanClaim; });
  const auto passed = static_cast<int32_t>(boxes.rend() - last);
  Show(value, std::move(boxes), passed);
}
void BoxStrip::Show(int32_t value, std::vector<BoxBar::Box> boxes, int32_t passed) {
  constexpr int32_t kSeen = 4;
  constexpr float kBeforeFirst = 0.18f, kAfterLast = 0.06f, kForEachMore = 130.6f;
  const auto count = static_cast<int32_t>(boxes.size());
  const float seen = m_go->Size().x;
  const float width = seen + kForEachMore * static_cast<float>(count - kSeen);
  m_bar->m_go->GetRect()->SizeDelta.x = width;
  std::vector<float> places;
  for (int32_t i = 0; i < count; ++i) {
    const float step = (1 - kBeforeFirst - kAfterLast) / (kSeen - 1);
    places.push_back(seen / width * (kBeforeFirst + step * static_cast<float>(i)));
  }
  m_bar->Show(value, std::move(boxes), std::move(places));
  if (std::exchange(m_passed, passed) == passed || count == 0) return;
  PlaceNow(*m_go);
  m_scrollBoxes->SetNormalizedPosition(
      {passed < count - 1 ? static_cast<float>(passed) / static_cast<float>(count) : 1, 0});
}
