// What other pages let players say in the chat of the player who asks:
//
//   server.Of<Voices>().Say(kMoss, net::CS_CHAT_TYPE::CS_CHAT_TEAM, "Moss加入了队伍", Saying::TeamNews);
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "proto/chat.h"

namespace stand_in {

// CSChatItemData::TextType: how the game draws a message.
enum class Saying : uint8_t { Words, BigEmoji, NewMember, FarmLink = 4, TeamNews };

constexpr int32_t kFullTeam = 2;  // the status of a card by which somebody has found a partner

struct Voices {
  // `role`: one of the others, or the player himself. New members are told by their names.
  std::function<void(uint64_t role, net::CS_CHAT_TYPE channel, const std::string& text, Saying how)> Say;
  std::function<bool(uint64_t role)> FillTeam;  // whoever looks for a partner there has one; false if he had
};

}  // namespace stand_in
