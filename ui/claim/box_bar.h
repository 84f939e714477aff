// A bar that fills with what the player does, and boxes that open at its marks:
//
//   m_boxes->OnClaim = Delegate<void(int32_t)>::Of<&MissionPage::ClaimBox>(this);
//   m_boxes->Show(points, {{20, BoxBar::Claimed, rewards}, {40, BoxBar::CanClaim, others}});
//
// The boxes are chests, from wood to the royal one at the end; a claimed one stands open and empty.
// A tap on one that can't be claimed shows what it holds. In place of a chest its reward may stand there itself.
#pragma once

#include "ui/claim/claim_ui.h"
#include "ui/item/reward_item.h"
#include "ui/style/house.h"
#include "ui/window/ui_event_item.h"

namespace net {
struct CSBootyAwardList;
}

struct BoxBarItem;

// Puts a mark at its place along the bar that it lies on: 0 at the beginning, 1 at the end.
void PlaceAlong(Node& mark, float part);

struct BoxBar : Bound<BoxBar, BoxBarView, UIWindowWidget> {
  using UIWindowBase::Show;
  enum State { Ahead, CanClaim, Claimed };
  struct Box {
    int32_t Needed = 0;
    State Is = Ahead;
    Ref<net::CSBootyAwardList> Rewards{};
    uint32_t RewardId = 0;  // in place of Rewards: a reward of the tables
    std::string Picture{};  // in place of the chest of its place
    std::string Plate{};    // below its number
    enum Looks : uint8_t { Chest, OnlyReward, FirstReward };
    Looks Shows = Chest;  // OnlyReward: a chest when there are more
    std::string Words{};  // in place of its number
    Color WordsColor = kNoColor;
    bool Shines = false;       // and rocks, while it can be claimed
    bool Greys = false;        // once it is claimed: its picture shows no open chest
    bool MovingFrame = false;  // around purple and better rewards in its tip
    float ComesAfter = 0;      // seconds until the box is seen, when its place is filled for the first time
  };
  static constexpr State StateOf(bool isReached, bool isTaken) {
    return isTaken ? Claimed : isReached ? CanClaim : Ahead;
  }
  // The server names both pictures of a box by their beginning: "arrow_box". None for an empty one.
  static std::string PictureOf(const std::string& name, State is) {
    return name.empty() ? "" : name + (is == Claimed ? "_2" : "_1");
  }

  Delegate<void(int32_t place)> OnClaim;  // the first box is 0
  Delegate<bool()> CanTap;                // none: always

  // Each box has an equal share of the bar, or stands where `places` say: 0 is its beginning, 1 its end.
  void Show(int32_t value, std::vector<Box> boxes, std::vector<float> places = {});

 private:
  void Tap(Handle<BoxBarItem> item);
  void ShowValue(int32_t value, const std::vector<float>& places);

  std::vector<Box> m_boxes;
  std::vector<Handle<BoxBarItem>> m_items;
};

// The same on a strip that scrolls when there are more than four:
//
//   m_itemBoxes = BoxStrip                                     in the layout, as wide as what is seen of it
//   m_boxes->Show(spins, std::move(boxes), lastClaimable + 1);
struct BoxStrip : Bound<BoxStrip, BoxStripView, UIWindowWidget> {
  using UIWindowBase::Show;
  void BindMemberProperty() override;

  Delegate<void(int32_t place)> OnClaim;
  // The strip moves on to the last box that can be claimed; when none can, to those that follow the claimed ones.
  void Show(int32_t value, std::vector<BoxBar::Box> boxes);
  // `passed` boxes lie behind the player: the strip moves on to those that follow.
  void Show(int32_t value, std::vector<BoxBar::Box> boxes, int32_t passed);
  // Other boxes follow: the strip moves on to them even when `passed` is the same as before.
  void BeginAnew() { m_passed = -1; }

 private:
  Handle<BoxBar> m_bar;
  int32_t m_passed = -1;
};

struct BoxBarItem : Bound<BoxBarItem, BoxBarItemView, UIEventItem<BoxBarItem>> {
  using UIWindowBase::Show;
  void BindMemberProperty() override { m_usualWords = m_textNeeded->Tint; }
  void Show(const BoxBar::Box& box);

 private:
  void ShowReward(const BoxBar::Box& box);
  void ShowShine(bool shines);
  void ComeAfter(float seconds);

  Handle<RewardItem> m_reward;
  Handle<UIEffectGo> m_shine;
  Color m_usualWords;
  bool m_isFilled = false;
};
