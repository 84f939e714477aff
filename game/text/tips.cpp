/*
 * Hands short texts to the UI with a sign for their kind, as long as no NobodyReadsTips object is
 * alive; overloads that take a number or a result look up the text first.
 */
#include "game/text/tips.h"

#include "core/service/upcalls.h"

// A count and no flag, so that the objects may overlap: with two alive it is 2, and tips come back
// when both are gone.
static int32_t absences = 0;
NobodyReadsTips::NobodyReadsTips() { ++absences; }
NobodyReadsTips::~NobodyReadsTips() { --absences; }

static void Show(const std::string& text, TipSign sign) {
  if (absences == 0) Upcall<IUiUpcalls>().ShowTipMsg(text, sign);
}

void ShowTip(const std::string& text) { Show(text, TipSign::Refused); }
void ShowDone(const std::string& text) { Show(text, TipSign::Done); }
void ShowNote(const std::string& text) { Show(text, TipSign::Explains); }
void ShowOutcome(bool hasSucceeded, int32_t textId) {
  Show(TextConfigMgr::GetText(textId), hasSucceeded ? TipSign::Succeeded : TipSign::Failed);
}

void ShowTip(CSMsgResult result) {
  constexpr int32_t kMsgResultText = 20020002;
  ShowTip(kMsgResultText, static_cast<int32_t>(result));
}

void ShowTip(const net::ProtoResult& result) { ShowTip(TextConfigMgr::GetText(result)); }
