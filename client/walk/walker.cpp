/*
 * Drives the game frame by frame in place of a player. Actions are tried again in Until, which
 * plays a frame between two attempts, so a walk needs no waits of its own for windows that open
 * late. A tap that isn't possible yet shows itself as a GameError, which TapWith turns into
 * another attempt. Game time passes only in PlayFrame, which also collects the tips that Read
 * later looks for.
 */
#include "client/walk/walker.h"

#include <chrono>
#include <thread>

#include "base/error.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "engine/sound/speaker.h"
#include "engine/ui/input.h"
#include "engine/ui/keys.h"
#include "engine/ui/pointer.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "engine/window/typed_keys.h"
#include "game/func_open/func_open_mgr.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr float kFrame = 1.0f / 60;
}  // namespace

// Called after each frame. A tip that stays for many frames is recorded once, as m_tip remembers
// it; when it disappears, m_tip becomes empty, so the same words count again the next time they
// are shown.
void Walker::LookAtTips() {
  UIWindow* window = UISys::Mgr().GetUIWindowByType("TipUI");
  Handle<Text> text = window ? window->FindChildComponent<Text>("BgImg/m_textTip") : nullptr;
  std::string tip = text && text->GetNode()->Active() ? text->GetText() : "";
  if (tip == m_tip) return;
  m_tip = tip;
  if (tip.empty()) return;
  Say("The player reads: {0}", tip);
  m_tips.push_back(tip);
}

bool Walker::Tap(std::string_view path) {
  return TapWith([&] { Pointer::Tap(path); });
}
bool Walker::Tap(const Node& node) {
  return TapWith([&] { Pointer::Tap(node); });
}

// Searches depth first and gives the first active node whose text is exactly `words`. Hidden
// copies are passed over.
static Node* FindText(Node& root, std::string_view words) {
  const Text* text = root.Get<Text>();
  if (text && text->GetText() == words && root.Active()) return &root;
  for (Node* child : root.Children()) {
    if (Node* found = FindText(*child, words)) return found;
  }
  return nullptr;
}
bool Walker::TapText(std::string_view place, std::string_view words) {
  return TapWith([&] {  // looks for the text again each time: the window may close meanwhile
    // The part before the first slash names the window, the rest is a path inside it. Without a
    // slash the whole of `place` is the window's name, and the search starts at its root.
    const size_t slash = std::min(place.find('/'), place.size());
    UIWindow* open = UISys::Mgr().GetUIWindowByType(place.substr(0, slash));
    Node* part = open && slash < place.size() ? open->m_go->Find(place.substr(slash + 1))
                 : open                       ? open->m_go.Get()
                                              : nullptr;
    const Node* found = part ? FindText(*part, words) : nullptr;
    if (!found) throw GameError(Format("{0} doesn't read {1}", place, words));
    // The button is the parent of the text, or the node above that.
    try {
      Pointer::Tap(*found->Parent());
    } catch (const GameError&) {
      Pointer::Tap(*found->Parent()->Parent());
    }
  });
}

// Gives the nearest scroll view above the button, or null when the button doesn't lie in one.
static ScrollView* ListAround(const Node& button) {
  for (Node* node = button.Parent(); node; node = node->Parent()) {
    if (auto* list = node->Get<ScrollView>()) return list;
  }
  return nullptr;
}
bool Walker::TapMain(ResDef::FuncType function) {
  using enum ResDef::FuncType;
  auto find = [](ResDef::FuncType type) {
    return FuncOpenMgr::Instance().GetTransform(static_cast<uint32_t>(type));
  };
  // The button of a function that has just opened appears a little later.
  const auto isThere = [&] { return find(function) && find(function)->ActiveSelf(); };
  if (!Until(isThere)) {
    Say("The main screen has no button for function {0}.", static_cast<int32_t>(function));
    return false;
  }
  if (!find(function)->Active() && find(FUNC_TYPE_MORE) && !Tap(*find(FUNC_TYPE_MORE))) return false;
  // Columns with many buttons scroll: the player looks for the button from the top down.
  ScrollView* column = ListAround(*find(function));
  if (column) column->SetNormalizedPosition({0, 1});
  return TapWith([&] {
    try {
      Pointer::Tap(*find(function));
    } catch (const GameError&) {
      // A button that appeared only after the player had passed its place is found on the next way down.
      if (column && column->NormalizedPosition().y <= 0) {
        column->SetNormalizedPosition({0, 1});
      } else if (column) {
        column->Wheel({0, -1});
      }
      throw;
    }
  });
}

bool Walker::TapRole(std::string_view words) {
  constexpr const char* kWays =
      "GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/EquipPage/m_rectContainer/m_rectFunctions";
  if (!TapMain(ResDef::FuncType::FUNC_TYPE_ROLE)) return false;
  return Until([&] {
    // Cuts off the eleven characters of "GameMainUI/", as Find starts inside that window.
    Node* ways = UISys::Mgr().GetUIWindowByType("GameMainUI")->m_go->Find(std::string_view(kWays).substr(11));
    Node* name = ways ? FindText(*ways, words) : nullptr;
    if (!name) return false;
    try {
      Pointer::Tap(*name->Parent());
      return true;
    } catch (const GameError&) {
      // The button may lie further to the right: go on by one step if that is possible, and look
      // again in the next frame.
      Node* right = ways->Find("m_btnRight");
      if (right && right->Active()) Pointer::Tap(*right);
      return false;
    }
  });
}

// `tap` must throw a GameError when it can't tap; other exceptions end the walk's call. Only the
// reason of the last attempt is printed, as earlier ones are often just a window that was still
// opening.
bool Walker::TapWith(const std::function<void()>& tap) {
  std::string why;
  auto isPossible = [&] {
    try {
      tap();
      return true;
    } catch (const GameError& error) {
      why = error.what();
      return false;
    }
  };
  bool isTapped = Until(isPossible);
  if (!isTapped) Say("The player can't tap it: {0}", why);
  return isTapped;
}

bool Walker::TapBeside(std::string_view window) {
  constexpr Vec2 kCorner{30, 30};
  if (!Until([&] { return IsOpen(window); })) return false;
  PlayFrame();  // until the window is drawn, taps would reach what lies below
  return Until([&] {
    // Tapped again in each frame until the window is gone, as one tap may come too early to close
    // it.
    if (IsOpen(window)) Pointer::Tap(kCorner);
    return !IsOpen(window);
  });
}

// The tap must give the focus to an input field, because Edited is used right after it. The old
// text is cleared first, so `text` replaces it.
bool Walker::Type(std::string_view path, const std::string& text) {
  if (!Tap(path)) return false;
  Input::Edited()->SetText("");
  InputState typed;
  typed.Typed = text;
  Input::Read(typed);
  return true;
}

void Walker::Press(Key key) {
  InputState pressed;
  pressed.Pressed.set(static_cast<size_t>(key));
  pressed.Typed = typed::Of(key);
  Keys::Read(pressed);
  Input::Read(pressed);
  PlayFrame();
  // Lets the key go after one frame; otherwise it would still count as pressed in the next ones.
  Keys::Read({});
}

// Also accepts a tip that came before this call, if it came after the last Read. All collected
// tips are dropped, even on failure: when two have come, only one of them can be read, and the
// other must be shown anew.
bool Walker::Read(const std::string& text) {
  bool isRead = Until([&] { return m_tips.Contains(text); });
  if (!isRead) Say("Nobody tells the player: {0}", text);
  m_tips.clear();
  return isRead;
}

void Walker::Drag(Vec2 from, Vec2 to, float hold) {
  Pointer::Take({.What = Touch::Phase::Began, .At = from});
  for (float held = 0; held < hold; held += kFrame) PlayFrame();
  // Moves in three steps with a frame for each, so that the game sees a movement and not a jump:
  // from x = 0 to 100 the finger is at 30, 70 and 100.
  for (float part : {0.3f, 0.7f, 1.0f}) {
    Pointer::Take({.What = Touch::Phase::Moved, .At = from + (to - from) * part});
    PlayFrame();
  }
  Pointer::Take({.What = Touch::Phase::Ended, .At = to});
  PlayFrame();
}

// These frames take less time than real ones. A message to the server on this machine takes real time, so a longer
// wait also lets real time pass.
bool Walker::Until(const std::function<bool()>& holds, float patience) {
  // Counted in game time. With a patience of 30, about 28 seconds or 1680 frames sleep for a
  // millisecond each, which gives a server at least 1.7 real seconds to answer. A condition that
  // holds at once costs no frame.
  constexpr float kLong = 2;
  for (float waited = 0; !holds(); waited += kFrame) {
    if (waited > patience) return false;
    if (waited > kLong) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    PlayFrame();
  }
  return true;
}

bool Walker::Wait(float seconds) {
  // Even a wait of 0 plays one frame.
  for (float waited = 0; waited <= seconds; waited += kFrame) PlayFrame();
  return true;
}

void Walker::PlayFrame() {
  static const bool isFast = Settings::Has("stand_in");
  Frame::Run(kFrame);
  Speaker::Update(kFrame);
  // Must follow Frame::Run, to see the tips as this frame leaves them. Code that ran frames
  // without PlayFrame could miss a short tip.
  LookAtTips();
  if (!isFast) std::this_thread::sleep_for(std::chrono::duration<float>(kFrame));
}

bool Walker::IsOpen(std::string_view window) { return UISys::Mgr().GetUIWindowByType(window); }
