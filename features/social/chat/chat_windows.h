// ChatUI shows a channel or a conversation; the windows for emoji and reports open from it.
#pragma once

#include "base/number.h"
#include "base/object.h"
#include "base/ref.h"
#include "proto/chat.h"

class Node;
struct ChatData;
struct ChatShowData;

// Channels that differ from the others.
constexpr int32_t kSystemChat = ToInt(net::CS_CHAT_TYPE::CS_CHAT_SYSTEM);
constexpr int32_t kWorldChat = ToInt(net::CS_CHAT_TYPE::CS_CHAT_WORLD);
constexpr int32_t kLocalWorldChat = ToInt(net::CS_CHAT_TYPE::CS_CHAT_LOCAL_WORLD);
constexpr int32_t kRecruitChat = ToInt(net::CS_CHAT_TYPE::CS_CHAT_RECRUIT);

void OpenChat(const ChatShowData& shown);
// Opens or closes the window with emoji. Taps on `input` still reach it: the player goes on writing meanwhile.
void ToggleEmoji(Handle<Node> input);
void ReportMessage(const Ref<ChatData>& message);

void RegisterChatVoice();
void RegisterChatExtras();
void InGame_chat();
