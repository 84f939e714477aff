// The one way to tell the player something short. It stands above everything for a moment and goes by itself:
//
//   ShowTip(20160011, name);
#pragma once

#include "core/service/msg_result.h"
#include "game/text/text_config_mgr.h"

// Why something doesn't work.
void ShowTip(const std::string& text);
template <class... A>
void ShowTip(int32_t textId, const A&... values) {
  ShowTip(TextConfigMgr::GetText(textId, values...));
}
// That it has worked: what the player has just done.
void ShowDone(const std::string& text);
template <class... A>
void ShowDone(int32_t textId, const A&... values) {
  ShowDone(TextConfigMgr::GetText(textId, values...));
}
// Only how things are, for who asks what something means.
void ShowNote(const std::string& text);
template <class... A>
void ShowNote(int32_t textId, const A&... values) {
  ShowNote(TextConfigMgr::GetText(textId, values...));
}
// How a try has gone that the player may repeat at once: it takes the place of how the one before it has.
void ShowOutcome(bool hasSucceeded, int32_t textId);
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
