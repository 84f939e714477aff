#include "ui/window/ui_window.h"

#include <algorithm>

#include "core/log/vq_logger.h"
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/input.h"
#include "engine/ui/pointer_event.h"
#include "ui/button/ui_button.h"
#include "ui/window/ui_assets.h"
#include "ui/window/ui_manager.h"
#include "ui/window/way_out.h"

namespace {
constexpr float kPopSeconds = 0.3f;
constexpr float kPopFrom = 0.5f;
constexpr int32_t kCloseSound = 201;

struct Modal {
  float Alpha;
  bool Closes;
};
Modal ModalOf(ModalType type) {
  // A shade of 0.01 can't be seen but still takes the taps.
  constexpr Modal kModals[] = {{1, false}, {0.01f, false}, {0.75f, false}, {0.4f, true}, {1, true}, {0.01f, true}};
  size_t index = static_cast<size_t>(type);
  return index < std::size(kModals) ? kModals[index] : Modal{0, false};
}

// A tap beside a window closes it. The one that puts the keyboard away does only that: what he has written stays.
struct Shade : Button {
  void OnPointerClick(const PointerEvent& event) override {
    if (!Input::WasLeftBy(event)) Button::OnPointerClick(event);
  }
};

Color WhiteWith(float alpha) { return {255, 255, 255, static_cast<uint8_t>(alpha * 255 + 0.5f)}; }
}  // namespace

ModalType UIWindow::GetModalType() {
  bool seesThrough = IsFullScreen() || GetWindowType() == UIWindowType::WindowTop;
  return seesThrough ? ModalType::TransparentType : ModalType::NormalType;
}

bool UIWindow::Create(UIManager& uiMgr, Node* uiGo) {
  if (!CreateBase(uiGo)) return false;
  m_canvas = uiGo->Get<Canvas>();
  if (!m_canvas) {
    VqLogger::Error("{0} have not a canvas!!", name());
    return false;
  }
  m_ownUIManager = &uiMgr;
  m_canvas->OverrideSorting = true;
  // A window may close itself while it is filled, such as for a reward that was taken already. That is no failure.
  if (!FillNew()) return true;
  SetModalState(GetModalType());
  if (m_TweenPop) TweenPop();
  return true;
}

void UIWindow::SetModalState(ModalType type) {
  Modal modal = ModalOf(type);
  m_CurModalAlpha = m_ExtraSetModalAlpha > 0 ? m_ExtraSetModalAlpha : modal.Alpha;
  if (m_CurModalAlpha <= 0) return;
  Node* behind = InstantiateUI("UI/ModalSprite", m_go.Get());
  if (!behind) return;
  behind->SetIndex(0);
  // The window has its order already when it closed or opened others while it was filled: then the shade gets it
  // now.
  behind->Get<Canvas>()->SortingOrder += SortingOrder();
  m_ModalSprite = &behind->GetOrAdd<Image>();
  m_ModalSprite->Tint = WhiteWith(m_TweenPop ? 0 : m_CurModalAlpha);
  if (!modal.Closes) return;
  Button& button = behind->Add<Shade>();
  button.Shades = false;
  // A window without a visible shade only tells something: a tap beside it closes it without pressing its button.
  const bool isQuestion = type != ModalType::TransparentHaveClose && !dynamic_cast<ShadeOnlyCloses*>(this);
  button.OnClick.Add(Delegate<void()>::Fn(this, [this, isQuestion] {
    if (!isQuestion || !TakeWayOut(*this)) Close();
  }));
}

void UIWindow::GoOnByAnyTap(const Delegate<void()>& goOn) {
  Button& whole = m_go->Add<Button>();
  whole.Shades = false;
  whole.OnClick.Add(goOn);
}

void UIWindow::SetModalAlphaImmediatly(float alpha) {
  if (m_ModalSprite) m_ModalSprite->Tint = WhiteWith(alpha);
}

void UIWindow::LetTapsThrough(Handle<Node> place) {
  if (m_ModalSprite) m_ModalSprite->Hole = place;
}

void UIWindow::TweenPop() {
  if (m_TweenPopIng || !m_go) return;
  m_TweenPopIng = true;
  m_go->Scale = {kPopFrom, kPopFrom, kPopFrom};
  Tween::Cancel(m_go.Get());
  Tween::Scale(m_go.Get(), {1, 1, 1}, kPopSeconds)
      .Curve(Ease::OutBack)
      .Unscaled()
      .Done(Delegate<void()>::Fn(this, [this] { OnTweenPopComplete(); }))
      .Start();
  if (!m_ModalSprite) return;
  // One shade is enough: the new window takes over the shade of a window below, and leaves it to one that opens
  // above meanwhile.
  auto isShadedBy = [this](auto&& isMeant) {
    std::vector<Handle<UIWindow>> windows =
        UIMgr() ? UIMgr()->GetAllWindowList() : std::vector<Handle<UIWindow>>();
    return std::any_of(windows.begin(), windows.end(), [&](Handle<UIWindow> each) {
      return each.Get() != this && each->Visible() && each->m_CurModalAlpha >= m_CurModalAlpha && isMeant(*each);
    });
  };
  bool isShaded = isShadedBy([](UIWindow&) { return true; });
  auto show = [this, isShadedBy](float alpha) {
    if (!isShadedBy([this](UIWindow& each) { return each.SortingOrder() > SortingOrder(); })) {
      SetModalAlphaImmediatly(alpha);
    }
  };
  Tween::Value(m_go.Get(), isShaded ? m_CurModalAlpha : 0, m_CurModalAlpha, kPopSeconds,
               Delegate<void(float)>::Fn(this, show))
      .Unscaled()
      .Start();
}

int32_t UIWindow::SortingOrder() const { return m_canvas ? m_canvas->SortingOrder : 0; }

void UIWindow::SetSortingOrder(int32_t value) {
  int32_t shift = value - SortingOrder();
  if (!m_canvas || shift == 0) return;
  for (Canvas* canvas : m_go->GetAll<Canvas>()) canvas->SortingOrder += shift;
  if (m_visible) {
    AnnounceSortingOrder();
  } else {
    m_sortingDirty = true;
  }
}

void UIWindow::Close() {
  if (m_isOpenCloseAudio) UIButton::PlaySound(kCloseSound);
  m_TweenPopIng = false;
  Tween::Cancel(m_go.Get());
  if (UIManager* manager = UIMgr()) manager->CloseWindow(this);
}
