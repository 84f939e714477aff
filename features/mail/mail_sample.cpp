#include "program/window_samples.h"

static const WindowSample kLetter("MailContentUI", [](SamplePlayer& player) {
  return player.Open("MailUI") && player.Tap("MailUI/m_rectContainer/m_goMailList/Mails/m_tfMailRoot/MailItem") &&
         player.Until([] { return Walker::IsOpen("MailContentUI"); });
});
