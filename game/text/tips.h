// The one way to tell the player something short. It stands above everything for a moment and goes by itself:
//
//   ShowTip(20160011, name);
#pragma once

#include "core/service/msg_result.h"
#include "game/text/text_config_mgr.h"

void ShowTip(const std::string& text);
template <class... A>
void ShowTip(int32_t textId, const A&... values) {
  ShowTip(TextConfigMgr::GetText(textId, values...));
}
// With a sign that it has worked: what the player has just done. All others say why something doesn't.
void ShowDone(const std::string& text);
template <class... A>
void ShowDone(int32_t textId, const A&... values) {
  ShowDone(TextConfigMgr::GetText(textId, values...));
}
// That a request came back without an answer.
void ShowTip(CSMsgResult result);
// Why the server refused something.
void ShowTip(const net::ProtoResult& result);

// As long as it lives nobody is there to read tips, and none are shown.
struct NobodyReadsTips {
  NobodyReadsTips();
  ~NobodyReadsTips();
  NobodyReadsTips(const NobodyReadsTips&) = delete;
};
