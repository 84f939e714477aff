// A widget that others listen to: icons, rows, tabs.
//
//   struct MailItem : Bound<MailItem, MailItemView, UIEventItem<MailItem>> { ... };
//
//   row->BindClickEvent<&MailUI::OnClickMail>(this, mailId);
//   void MailUI::OnClickMail(Handle<MailItem> row) { Open(row->EventParam1<uint64_t>()); }
//
// There is one listener of each kind: a new one takes the place of the old.
#pragma once

#include <any>

#include "engine/ui/event_trigger.h"
#include "ui/button/qex_button.h"
#include "ui/button/ui_button.h"
#include "ui/window/ui_window_widget.h"

template <class T>
class UIEventItem : public UIWindowWidget {
 public:
  using Click = Delegate<void(Handle<T>)>;
  using Press = Delegate<void(Handle<T>, bool)>;  // true: held long enough, false: let go
  using Drag = Delegate<void(Handle<T>, const PointerEvent&)>;
  using Param = std::any;

  void BindClickEvent(Click clickAction, Param eParam1 = {}, Param eParam2 = {}, Param eParam3 = {});
  void BindBeginDragEvent(Drag dragAction, Param eParam1 = {}, Param eParam2 = {}, Param eParam3 = {}) {
    BindDrag(m_beginDragAction, &EventTrigger::BeginDrag, std::move(dragAction));
    SetEventParam(std::move(eParam1), std::move(eParam2), std::move(eParam3));
  }
  void BindDragEvent(Drag dragAction, Param eParam1 = {}, Param eParam2 = {}, Param eParam3 = {}) {
    BindDrag(m_dragAction, &EventTrigger::Drag, std::move(dragAction));
    SetEventParam(std::move(eParam1), std::move(eParam2), std::move(eParam3));
  }
  void BindEndDragEvent(Drag dragendAction, Param eParam1 = {}, Param eParam2 = {}, Param eParam3 = {}) {
    BindDrag(m_endDragAction, &EventTrigger::EndDrag, std::move(dragendAction));
    SetEventParam(std::move(eParam1), std::move(eParam2), std::move(eParam3));
  }
  void BindPressEventEx(Press pressAction, Param eParam1 = {}, Param eParam2 = {}, Param eParam3 = {},
                        float durationThreshold = 1);

  template <auto Method, class O, class... P>
  void BindClickEvent(O* owner, P... params) {
    BindClickEvent(Click::template Of<Method>(owner), Param(params)...);
  }

  void ClearClickEvent() { m_clickAction = nullptr; }
  const Click& MainClickAction() const { return m_clickAction; }
  // After a click, the button takes no other for that many seconds.
  void SetUIBtnProtectTime(bool isProtect, float protectTime);

  void SetEventParam(Param eParam1, Param eParam2 = {}, Param eParam3 = {}) {
    m_eventParams[0] = std::move(eParam1);
    m_eventParams[1] = std::move(eParam2);
    m_eventParams[2] = std::move(eParam3);
  }
  // What SetEventParam was given, read as the type that it had there; another type is an error.
  template <class P>
  P EventParam1() const {
    return std::any_cast<P>(m_eventParams[0]);
  }
  template <class P>
  P EventParam2() const {
    return std::any_cast<P>(m_eventParams[1]);
  }

  bool IsClickSound = true;
  int32_t ClickSoundName = 2;

 private:
  Handle<T> Self() { return static_cast<T*>(this); }
  void RunClick() { m_clickAction(Self()); }
  void RunLongPress() { m_pressAction(Self(), true); }
  void RunPressCancel() { m_pressAction(Self(), false); }
  void BindDrag(Drag& slot, Event<const PointerEvent&> EventTrigger::*event, Drag action);

  Param m_eventParams[3];
  Click m_clickAction;
  Press m_pressAction;
  Drag m_beginDragAction;
  Drag m_dragAction;
  Drag m_endDragAction;
  bool m_listensToClick = false;
  bool m_listensToPress = false;
};

template <class T>
void UIEventItem<T>::BindClickEvent(Click clickAction, Param eParam1, Param eParam2, Param eParam3) {
  m_clickAction = std::move(clickAction);
  SetEventParam(std::move(eParam1), std::move(eParam2), std::move(eParam3));
  if (std::exchange(m_listensToClick, true)) return;
  Button* button = m_go->Get<Button>();
  if (!button) button = &m_go->Add<UIButton>();
  if (UIButton* own = dynamic_cast<UIButton*>(button)) {
    own->isClickSound = IsClickSound;
    own->clickSoundName = ClickSoundName;
  }
  button->Shades = false;
  button->OnClick.template Add<&UIEventItem::RunClick>(this);
}

template <class T>
void UIEventItem<T>::BindPressEventEx(Press pressAction, Param eParam1, Param eParam2, Param eParam3,
                                      float durationThreshold) {
  m_pressAction = std::move(pressAction);
  SetEventParam(std::move(eParam1), std::move(eParam2), std::move(eParam3));
  if (std::exchange(m_listensToPress, true)) return;
  QexButton& button = m_go->GetOrAdd<QexButton>();
  button.durationThreshold = durationThreshold;
  button.onLongPress.template Add<&UIEventItem::RunLongPress>(this);
  button.onLongPressCancel.template Add<&UIEventItem::RunPressCancel>(this);
}

template <class T>
void UIEventItem<T>::BindDrag(Drag& slot, Event<const PointerEvent&> EventTrigger::*event, Drag action) {
  bool listens = static_cast<bool>(slot);
  slot = std::move(action);
  if (listens) return;
  EventTrigger& trigger = m_go->GetOrAdd<EventTrigger>();
  (trigger.*event).Clear();
  (trigger.*event).Add(Delegate<void(const PointerEvent&)>::Fn(this, [this, &slot](const PointerEvent& at) {
    slot(Self(), at);
  }));
}

template <class T>
void UIEventItem<T>::SetUIBtnProtectTime(bool isProtect, float protectTime) {
  UIButton* button = m_go->Get<UIButton>();
  if (!button) return;
  button->protect_Click = isProtect;
  button->protectTime = protectTime;
}
