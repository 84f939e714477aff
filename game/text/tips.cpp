#include "game/text/tips.h"

#include "core/service/upcalls.h"

void ShowTip(const std::string& text) { Upcall<IUiUpcalls>().ShowTipMsg(text); }

void ShowDone(const std::string& text) { Upcall<IUiUpcalls>().ShowDoneMsg(text); }

void ShowTip(CSMsgResult result) {
  constexpr int32_t kMsgResultText = 20020002;
  ShowTip(kMsgResultText, static_cast<int32_t>(result));
}

void ShowTip(const net::ProtoResult& result) { ShowTip(TextConfigMgr::GetText(result)); }
