// A question to the player. Whoever asks sends it to the user interface:
//
//   auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
//   question->m_content = G::R(20010215);
//   question->SetClickAction(1, Delegate<void()>::Of<&HomeUI::Unlock>(this));
//   GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
#pragma once

#include <array>
#include <string>

#include "base/delegate.h"
#include "base/ref.h"
#include "engine/text/shape.h"

struct ButtonTipTitleConfirmUIParam : RefCounted {
  static constexpr int32_t kMostButtons = 3;
  template <class T>
  using Each = std::array<T, kMostButtons>;  // a value for each button

  // Cancel and confirm.
  ButtonTipTitleConfirmUIParam();
  // A message with one button.
  ButtonTipTitleConfirmUIParam(std::string content, std::string title, std::string smallTipsContent);

  Each<std::string> m_arrBtnName;
  // The picture of the button itself. With m_isRichButton: what stands before its name, a picture or a tag such as
  // [icon_gold].
  Each<std::string> m_arrBtnIcon;
  Each<std::string> m_arrBtnCostIcon;  // a small picture below its name, such as the currency of a price
  Each<std::string> m_arrBtnTip;       // a small text below its name, such as the price
  Each<bool> m_clickNoClose{};         // the dialog stays open
  Each<Delegate<void()>> m_arrBtnAction;
  std::string m_content;
  std::string m_title;
  std::string m_smallTipsContent;
  bool m_showCloseButton = true;
  int32_t m_btnNum = 2;                       // the last one agrees
  int32_t m_oneLineWidth = 0;                 // of the question; 0: as wide as the dialog allows
  int32_t m_iconSize = 0;                     // of pictures in it; 0: as high as its letters
  TextAlign m_pivotType = TextAlign::Center;  // of its lines and of rich names of buttons
  int32_t m_contentVLayTop = 30;              // free space above and below the question
  int32_t m_contentVLayBtm = 36;
  // Unless empty, the player may choose not to be asked again under this name, until the game ends.
  std::string m_showOnceTag;
  uint32_t m_showOncePrice = 0;  // what he agrees to: if it costs more later he is asked all the same
  std::string m_showOnceText;
  bool m_defaultIsOn = true;
  Delegate<void()> m_closeExtraAction;  // after the dialog's cross, or a tap beside it, has closed it
  bool m_isRichText = true;             // the question has tags for colours and pictures
  bool m_isRichButton = false;          // the names of the buttons have such tags, too
  bool m_isNewlyPaid = false;           // the last button waits until he has seen that it is free no longer

  void SetClickAction(int32_t btnIndex, Delegate<void()> clickAction);
  // The player may tick that he doesn't want to be asked this again, until the game ends.
  void LetSkip(std::string_view tag);
};

// Whether the player saves the line-up that he has changed, before he leaves it. He may also stay, or drop his
// changes.
Ref<ButtonTipTitleConfirmUIParam> MakeSaveQuestion(Delegate<void()> drop, Delegate<void()> save);
