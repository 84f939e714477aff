#include "game/text/tips.h"

#include "core/service/upcalls.h"

static int32_t absences = 0;
NobodyReadsTips::NobodyReadsTips() { ++absences; }
NobodyReadsTips::~NobodyReadsTips() { --absences; }

void ShowTip(const std::string& text) {
  if (absences == 0) Upcall<IUiUpcalls>().ShowTipMsg(text);
}

void ShowDone(const std::string& text) { Upcall<IUiUpcalls>().ShowSignedMsg(text, TipSign::Done); }
void ShowNote(const std::string& text) { Upcall<IUiUpcalls>().ShowSignedMsg(text, TipSign::Explains); }

void ShowTip(CSMsgResult result) {
  constexpr int32_t kMsgResultText = 20020002;
  ShowTip(kMsgResultText, static_cast<int32_t>(result));
}

void ShowTip(const net::ProtoResult& result) { ShowTip(TextConfigMgr::GetText(result)); }
