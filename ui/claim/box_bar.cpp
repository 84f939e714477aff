/*
 * Lays boxes along a progress bar and lets each be tapped to claim it or to see what it holds.
 * BoxBar keeps the boxes of the last Show, and an item's tap brings back its index into them, so
 * items and boxes have to stay in step. BoxBarItem draws one box as a chest, a picture or its
 * reward. BoxStrip works out places for a wider bar, hands the boxes on to BoxBar and then scrolls
 * to where the player is.
 */
#include "ui/claim/box_bar.h"

#include <algorithm>

#include "base/format.h"
#include "engine/effects/clips.h"
#include "engine/motion/tween.h"
#include "engine/ui/arrange.h"
#include "engine/ui/camera.h"
#include "proto/item.h"
#include "proto/result.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/reward/box_windows.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

void PlaceAlong(Node& mark, float part) {
  // Both anchors at one fraction and no offset put the mark's middle there, and it stays there
  // when the bar changes its width. Its height on the bar is left alone.
  Rect& place = *mark.GetRect();
  place.AnchorMin.x = place.AnchorMax.x = part;
  place.Pivot.x = 0.5f;
  place.Anchored.x = 0;
}

// The reward that stands in the box's place, if the box shows it in place of a chest.
static Ref<net::CSBootyAwardItem> ShownReward(const BoxBar::Box& box) {
  const int32_t count = box.Rewards ? box.Rewards->AwardItemCnt : 0;
  // With OnlyReward a list of two still gives a chest; FirstReward takes the first of however many
  // there are. An empty or absent list gives a chest in either case.
  const bool isShown = box.Shows == BoxBar::Box::OnlyReward ? count == 1 : box.Shows != BoxBar::Box::Chest;
  return isShown && count > 0 ? box.Rewards->AwardItem[0] : nullptr;
}

// The bar reaches as far between two boxes as the player has come from one to the other.
static float FillOf(int32_t value, const std::vector<BoxBar::Box>& boxes, const std::vector<float>& places) {
  if (boxes.empty()) return 0;
  std::vector<int32_t> marks;
  for (const BoxBar::Box& box : boxes) marks.push_back(box.Needed);
  const float passed = UICommonCfg::GetSliderProgressValue(value, marks) * static_cast<float>(marks.size());
  // At the last mark `passed` equals the number of boxes, which is no index any more. With four
  // boxes, 4 becomes box 3 with a whole step, which ends at that box's place. With equal places,
  // 2.5 gives 0.5 + 0.25 * 0.5 = 0.625.
  const size_t next = std::min(static_cast<size_t>(passed), marks.size() - 1);
  const float from = next == 0 ? 0 : places[next - 1];
  return from + (places[next] - from) * (passed - static_cast<float>(next));
}

// Chests get better towards the end of the bar.
static std::string ChestAt(size_t place, size_t count, bool isOpen) {
  constexpr const char* kUsual[] = {"chest_wood", "chest_iron", "chest_gold"};
  // The last box is taken out first, so a single box never divides by zero and the index stays
  // below 3. Five boxes give wood, wood, iron, gold, royal.
  const std::string chest = place + 1 == count ? "chest_royal" : kUsual[place * 3 / (count - 1)];
  return isOpen ? chest + "_open" : chest;
}

// How much smaller boxes have to be so that their numbers stand side by side.
static float ScaleFor(const std::vector<float>& places, float width) {
  constexpr float kNeeded = 76, kSmallest = 0.6f;
  float least = 1;
  // The narrowest gap decides for all boxes, so that they keep one size. A gap of 0.125 on a width
  // of 400 is 50, and 50 / 76 gives about 0.66.
  for (size_t i = 1; i < places.size(); ++i) least = std::min(least, places[i] - places[i - 1]);
  return std::clamp(least * width / kNeeded, kSmallest, 1.0f);
}

void BoxBar::Show(int32_t value, std::vector<Box> boxes, std::vector<float> places) {
  m_boxes = std::move(boxes);
  const size_t count = m_boxes.size();
  // Only places that the caller left out are filled in: four boxes without any stand at 0.25, 0.5,
  // 0.75 and 1.
  for (size_t i = places.size(); i < count; ++i) {
    places.push_back(static_cast<float>(i + 1) / static_cast<float>(count));
  }
  AdjustIconNum(m_items, static_cast<int32_t>(count), m_tfBoxes, m_itemBox);
  const float scale = ScaleFor(places, m_tfBoxes->Size().x);
  for (size_t i = 0; i < count; ++i) {
    BoxBarItem& item = *m_items[i];
    // Has to come before item.Show, which draws the picture as it finds it.
    if (m_boxes[i].Picture.empty()) m_boxes[i].Picture = ChestAt(i, count, m_boxes[i].Is == Claimed);
    item.Show(m_boxes[i]);
    item.BindClickEvent<&BoxBar::Tap>(this, static_cast<int32_t>(i));
    PlaceAlong(*item.m_go, places[i]);
    item.m_go->Scale = {scale, scale, 1};
  }
  ShowValue(value, places);
}
// The bar goes on behind the last box, and is full once that box is reached.
void BoxBar::ShowValue(int32_t value, const std::vector<float>& places) {
  // Places are shares of the boxes' width, but the slider may be longer. With 500 against 400 this
  // is 1.25, and a place of 0.625 becomes a slider value of 0.5.
  const float behind = m_sliderValue->GetNode()->Size().x / m_tfBoxes->Size().x;
  const bool isFull = !m_boxes.empty() && value >= m_boxes.back().Needed;
  m_sliderValue->SetValue(isFull ? 1 : FillOf(value, m_boxes, places) / behind);
}

void BoxBar::Tap(Handle<BoxBarItem> item) {
  if (CanTap && !CanTap()) return;
  auto place = item->EventParam1<int32_t>();
  const Box& box = m_boxes[static_cast<size_t>(place)];
  // Claiming goes before any tip, so a claimable box never shows what it holds, even when its
  // reward stands there itself.
  if (box.Is == CanClaim) return OnClaim(place);
  if (const auto reward = ShownReward(box)) {
    return BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(*reward));
  }
  Vec2 at = MiddleOnScreen(*item->m_go);
  UISys::Mgr().ShowWindowAsync<CommonBoxInfoUI>([&](Handle<CommonBoxInfoUI> window) {
    constexpr float kAbove = 60;
    box.Rewards ? window->SetValue(box.Rewards, kAbove, at, box.MovingFrame)
                : window->SetValue(box.RewardId, kAbove, at);
  });
}

void BoxBarItem::Show(const BoxBar::Box& box) {
  m_textNeeded->SetText(box.Words.empty() ? Format("{0}", box.Needed) : box.Words);
  // Items are filled again and again, so without a color of its own a box has to get back the one
  // remembered at binding.
  m_textNeeded->Tint = box.WordsColor.a > 0 ? box.WordsColor : m_usualWords;
  ShowReward(box);
  UISpriteHelper::SetSprite(m_imgBox, box.Picture);
  m_imgBox->SetGray(box.Greys && box.Is == BoxBar::Claimed);
  ShowShine(box.Shines && box.Is == BoxBar::CanClaim);
  UISpriteHelper::SetSprite(m_imgPlate, box.Plate);
  m_imgPlate->SetActive(!box.Plate.empty() && m_imgPlate->Shows);
  m_tfRedPoint->SetActive(box.Is == BoxBar::CanClaim);
  // The flag is set at the first filling, with or without a delay, so later updates never hide a
  // box that is already seen.
  if (!std::exchange(m_isFilled, true) && box.ComesAfter > 0) ComeAfter(box.ComesAfter);
}
void BoxBarItem::ComeAfter(float seconds) {
  m_go->SetActive(false);
  // The tween has nothing to move and serves as a clock: the box is seen again when it is done.
  Tween::Value(m_go.Get(), 0, 1, seconds, {})
      .Done(Delegate<void()>::Fn(this, [this] { m_go->SetActive(true); }))
      .Start();
}
void BoxBarItem::ShowReward(const BoxBar::Box& box) {
  const auto reward = ShownReward(box);
  m_imgBox->SetActive(!reward);
  m_goClaimed->SetActive(!reward && box.Is == BoxBar::Claimed);
  // Made when first needed and then kept. When the item later shows a chest, the widget is only
  // hidden.
  if (reward && !m_reward) m_reward = CreateWidget<RewardItem>(m_itemReward);
  if (m_reward) m_reward->Show(static_cast<bool>(reward));
  if (!reward) return;
  m_reward->InitItem(reward, false, true);  // a tap is for the box
  m_reward->SetNumStr(std::to_string(reward->AwardItemCnt));
  m_reward->SetKeLingQuBuffEffActive(box.Is == BoxBar::CanClaim);
  m_reward->ShowFinishIcon(box.Is == BoxBar::Claimed);
}
void BoxBarItem::ShowShine(bool shines) {
  constexpr uint32_t kShine = 349;
  if (shines && !m_shine) m_shine = CreateUIEffect(kShine, m_tfShine);
  if (m_shine) m_shine->SetActive(shines);
  const std::string clip = shines ? "ui_eff_baoxiang_loop_anim" : "Idle";
  Clips& acts = *m_imgBox->GetNode()->Get<Clips>();
  // Playing the same clip again at every update would start the rocking anew.
  if (acts.Playing() != clip) acts.Play(clip);
}

void BoxStrip::BindMemberProperty() {
  m_bar = CreateWidget<BoxBar>(m_itemBar);
  // The strip's OnClaim is looked up at the tap, so the owner may set it after binding.
  m_bar->OnClaim = Delegate<void(int32_t)>::Fn(this, [this](int32_t place) { OnClaim(place); });
}
void BoxStrip::Show(int32_t value, std::vector<BoxBar::Box> boxes) {
  const auto findLast = [&](BoxBar::State state) {
    return std::ranges::find(boxes.rbegin(), boxes.rend(), state, &BoxBar::Box::Is);
  };
  auto last = findLast(BoxBar::CanClaim);
  if (last == boxes.rend()) last = findLast(BoxBar::Claimed);
  // Counted from the back, the distance to the end is the index plus one: with claimed, claimable,
  // ahead, ahead it is 2. When neither state is found it is 0.
  const auto passed = static_cast<int32_t>(boxes.rend() - last);
  Show(value, std::move(boxes), passed);
}
void BoxStrip::Show(int32_t value, std::vector<BoxBar::Box> boxes, int32_t passed) {
  constexpr float kBeforeFirst = 0.18f, kAfterLast = 0.06f;
  const auto count = static_cast<int32_t>(boxes.size());
  // Of more than four, half of the next one is seen: else the four would look like all.
  const float steps = count > 4 ? 3.5f : 3, step = (1 - kBeforeFirst - kAfterLast) / steps;
  // Seven boxes have a step of 0.76 / 3.5, about 0.217, which makes the bar about 1.54 times as
  // wide as the strip. Four give exactly 1, and fewer give a shorter bar.
  const float whole = 1 + step * (static_cast<float>(count - 1) - steps);  // 1: as wide as what is seen
  m_bar->m_go->GetRect()->SizeDelta.x = m_go->Size().x * whole;
  std::vector<float> places;
  // Divided by `whole`, since BoxBar wants shares of the widened bar and not of the strip.
  for (int32_t i = 0; i < count; ++i) places.push_back((kBeforeFirst + step * static_cast<float>(i)) / whole);
  m_bar->Show(value, std::move(boxes), std::move(places));
  // The new count is stored even when nothing moves. An update with the same count leaves the
  // strip where the player has scrolled it.
  if (std::exchange(m_passed, passed) == passed || count == 0) return;
  PlaceNow(*m_go);
  // Two of seven passed scrolls to 2 / 7, about 0.29; from six on it goes to the very end.
  m_scrollBoxes->SetNormalizedPosition(
      {passed < count - 1 ? static_cast<float>(passed) / static_cast<float>(count) : 1, 0});
}
