/*
 * Asks the player a question with one or two buttons. Both public ways in set whether the box
 * stays open after a click, prepare the second button and end in Show, which stores the actions
 * that the clicks run later.
 */
#include "client/startup/release_confirm_behaviour.h"

#include "client/startup/text_id_binder.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/update/startup_text.h"

using TextId = StartupTextDefine;

void ReleaseConfirmBehaviour::ShowConfirm(const std::string& content, bool showCancel,
                                          Delegate<void()> confirmAction, Delegate<void()> cancelAction) {
  m_stays = false;
  GetNode()->Find("GoButton/ButtonCancel")->SetActive(showCancel);
  Show(content, std::move(confirmAction), std::move(cancelAction));
}

void ReleaseConfirmBehaviour::ShowConfirmWithHelp(const std::string& content, Delegate<void()> confirmAction,
                                                  Delegate<void()> helpAction) {
  // The box stays after a click, so a player who has opened the help can still answer.
  m_stays = true;
  GetNode()->Find("GoButton/ButtonCancel/Title")->Get<StartupUITextIDBinder>()->SetLabel(TextId::ID_HELP);
  Show(content, std::move(confirmAction), std::move(helpAction));
}

void ReleaseConfirmBehaviour::Show(const std::string& content, Delegate<void()> confirmAction,
                                   Delegate<void()> secondAction) {
  GetNode()->Find("Words/Content")->Get<Text>()->SetText(content);
  m_confirmAction = std::move(confirmAction);
  m_secondAction = std::move(secondAction);
  SetActive(true);
  // The buttons are hooked up only the first time; a further hook would run the action twice per
  // click. Later calls just replace the stored actions.
  if (std::exchange(m_listens, true)) return;
  using Self = ReleaseConfirmBehaviour;
  GetNode()->Find("GoButton/ButtonConfirm")->Get<Button>()->OnClick.Add<&Self::ConfirmOnClick>(this);
  GetNode()->Find("GoButton/ButtonCancel")->Get<Button>()->OnClick.Add<&Self::SecondOnClick>(this);
}

// Hidden first, because the action may show the next question.
void ReleaseConfirmBehaviour::Run(Delegate<void()> action) {
  if (!m_stays) SetActive(false);
  // The parameter is this call's own delegate, so a new question can replace the stored ones while
  // it runs.
  action();
}
