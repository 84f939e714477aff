// ChatUI shows a channel or a conversation; from it open the emoji and the reports.
#pragma once

#include "base/ref.h"

struct ChatShowData;

void OpenChat(const ChatShowData& shown);
void InGame_chat();
