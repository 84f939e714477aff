// ChatUI shows a channel or a conversation; from it open the emoji and the reports.
#pragma once

#include "base/object.h"
#include "base/ref.h"

class Node;
struct ChatData;
struct ChatShowData;

void OpenChat(const ChatShowData& shown);
// Taps on that place still reach it: the player goes on writing beside the emoji.
void ToggleEmoji(Handle<Node> input);
void ReportMessage(const Ref<ChatData>& message);

void RegisterChatVoice();
void RegisterChatExtras();
void InGame_chat();
