#include "ui/window/quick_taps.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "engine/scene/node.h"
#include "engine/ui/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input.h"
#include "engine/ui/loop_list_view.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"
#include "engine/ui/stage.h"
#include "engine/ui/text.h"
#include "ui/window/ui_sys.h"

static bool IsSamePlace(Vec2 a, Vec2 b) {
  constexpr float kFinger = 40;  // in units of the design
  return (a - b).Length() < kFinger * Screen::Scale();
}

// Where a list shows only a part of it, that part may be where the player has tapped last.
static bool CanBeTapped(const Node& button) {
  const auto isAt = [&](Vec2 place) {
    const Component* hit = Stage::At(place);
    return hit && Pointer::ClickTarget(*hit->GetNode()).Get() == &button;
  };
  return isAt(MiddleOnScreen(button)) || isAt(Pointer::Position());
}

// The row of a list, or the card, that the button belongs to: others beside it have the same name.
static const Node& RowOf(const Node& button) {
  for (const Node* node = &button; node->Parent(); node = node->Parent()) {
    const auto isAnother = [&](const Node* each) { return each != node && each->Name == node->Name; };
    if (std::ranges::any_of(node->Parent()->Children(), isAnother)) return *node;
  }
  return button;
}

// Leaves out numbers and their colours: they change while he raises the same thing again and again.
static void AddWords(std::string_view text, uint64_t& words) {
  bool isTag = false;
  for (const unsigned char c : text) {
    if (c == '<') isTag = true;
    if (!isTag && (c >= 0x80 || std::isalpha(c))) words = words * 31 + c;
    if (c == '>') isTag = false;
  }
}

static const Node* WindowOf(const Node* node) {
  while (node && node->Parent() != UISys::Mgr().CanvasTrans().Get()) node = node->Parent();
  return node;
}

QuickTaps::Sight QuickTaps::LookAt(Vec2 place) {
  const Component* hit = Stage::At(place);
  if (!hit) return {};
  const Handle<Node> button = Pointer::ClickTarget(*hit->GetNode());
  Sight sight{button ? button : hit->GetNode(), static_cast<bool>(button)};
  if (!button || button->Get<Canvas>()) return sight;  // any tap leads such a window on
  const LoopListView* list = button->GetUpwards<LoopListView>();
  if (list && list->Alike) return {list->GetNode(), true};  // any row will do
  // The next row may differ from the one that has gone by a number only: players call themselves so.
  const LoopListItem* row = list ? button->GetUpwards<LoopListItem>() : nullptr;
  if (row) sight.Words = row->About != 0 ? row->About : list->ItemTotalCount();
  RowOf(*button).Visit([&](const Node& node) {
    if (!node.ActiveSelf() || node.Get<Input>()) return false;  // he writes there himself
    if (const Text* text = node.Get<Text>()) AddWords(text->GetText(), sight.Words);
    return true;
  });
  return sight;
}

void QuickTaps::Begin() {
  Pointer::OnPress.Add<&QuickTaps::OnPress>(this);
  Pointer::OnRelease.Add<&QuickTaps::OnRelease>(this);
}
// A button that is shown for the first time has taken the place of none. Lists put other offers on theirs all the
// time: only the one that comes to lie under the finger may be taken for the one before.
void QuickTaps::SetPaid(Handle<Node> button, bool isPaid, std::string_view offer) {
  const auto deal = std::ranges::find(m_deals, button, &Deal::Button);
  if (deal == m_deals.end()) return m_deals.push_back({button, isPaid, std::string(offer)});
  const bool hasRolledOff = m_meant.Top == button && m_at && IsSamePlace(*m_at, Pointer::Position());
  const bool isNew = deal->Offer == offer ? !deal->IsPaid : hasRolledOff || Pointer::IsOver(*button);
  if (isPaid && isNew) deal->Price.Restart();
  deal->IsPaid = isPaid;
  deal->Offer = offer;
}
// Below a window with rewards he doesn't see the price yet.
void QuickTaps::Update() {
  LookAgain();
  m_change.Update();
  m_move.Update();
  std::erase_if(m_deals, [](const Deal& each) { return !each.Button; });
  for (Deal& deal : m_deals) {
    if (deal.Price && !CanBeTapped(*deal.Button)) deal.Price.Restart();
    deal.Price.Update();
  }
}

void QuickTaps::LookAgain() {
  if (m_list && m_list->ItemTotalCount() < std::exchange(m_rows, m_list->ItemTotalCount())) m_move.Restart();
  if (!m_at) return;
  const Sight now = LookAt(*m_at);
  m_isPressing = m_isPressing && Pointer::IsDown();  // the device may have taken the finger away
  // What has changed below his finger he sees only once it has left.
  if (now == m_seen && (!m_isPressing || now == m_meant)) return;
  // Another window counts as a whole: while it pops in, one part of it after another comes to that place.
  const Node* window = WindowOf(now.Top.Get());
  if (window != WindowOf(m_seen.Top.Get()) || window == WindowOf(m_meant.Top.Get())) {
    m_change = JustSeen();
    m_change.Restart();
  }
  m_seen = now;
}

bool QuickTaps::IsForAnother(Vec2 at) {
  constexpr double kNotices = 0.6;  // a longer wait would cost taps of those who go on at once, and mean it
  LookAgain();
  const Sight sight = LookAt(at);
  if (!sight.IsButton) return false;
  const LoopListItem* row = sight.Top->GetUpwards<LoopListItem>();
  if (row && (row->About != 0 ? row->HasJustCome() : HasMoved(*row))) return true;
  const auto deal = std::ranges::find(m_deals, sight.Top, &Deal::Button);
  const bool isPaid = deal != m_deals.end() && deal->IsPaid;
  if (isPaid && deal->Price) return true;
  if (!m_change || !m_at || !IsSamePlace(at, *m_at) || sight == m_meant) return false;
  // Such as below rewards that he has tapped away, or in a question that has opened under his finger.
  if (isPaid && WindowOf(sight.Top.Get()) != WindowOf(m_meant.Top.Get())) m_change.Lengthen(kNotices);
  return true;
}

bool QuickTaps::HasMoved(const LoopListItem& row) const {
  return m_move && row.ItemIndex >= m_moving && row.GetNode()->GetUpwards<LoopListView>() == m_list.Get();
}

void QuickTaps::OnPress(Vec2 at) {
  const Sight sight = LookAt(at);
  if (!sight.IsButton) return;  // the game waits for an answer: he still means what he tapped before
  m_at = at;
  m_isPressing = true;
  m_meant = m_seen = sight;
  m_change = m_move = JustSeen();
  WatchRowsBeside(*sight.Top);
}
void QuickTaps::WatchRowsBeside(const Node& button) {
  m_list = nullptr;
  const LoopListItem* row = button.GetUpwards<LoopListItem>();
  LoopListView* list = row ? row->GetNode()->GetUpwards<LoopListView>() : nullptr;
  if (!list) return;
  m_list = list;
  m_rows = list->ItemTotalCount();
  // Those below move up. A long list that is scrolled to its end stays there: then those above come down.
  m_moving = list->IsAtEnd() && !list->IsSeen(0) ? 0 : row->ItemIndex;
}
void QuickTaps::OnRelease(Vec2 at) {
  m_isPressing = false;
  if (m_at && !IsSamePlace(at, *m_at)) m_at.reset();  // the player has dragged something
}
