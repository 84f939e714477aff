#include "core/service/upcalls.h"
#include "features/battle/after/look_at_news.h"
#include "game/chat/chat_data.h"
#include "game/event/IChatUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/features.h"
#include "program/window_samples.h"
#include "proto/level.h"

namespace {
using Channel = net::CS_CHAT_TYPE;
using Messages = std::vector<std::function<void(net::CSChatItemData& message)>>;

// Others say this in that channel, and the channel is shown.
bool Show(SamplePlayer& player, Channel channel, const Messages& messages) {
  static uint64_t id = 1ull << 40;
  for (const auto& fill : messages) {
    auto notify = MakeRef<net::CSChatNotifySpeak>();
    notify->ChatItmeCnt = 1;
    net::CSChatItemData& message = *notify->ChatItemData[0];
    message.MsgID = ++id;
    message.ChatType = static_cast<uint8_t>(channel);
    message.Time = 1u << 31;  // cards stay good
    message.Text = "来一个会种向日葵的队友！";
    net::CSRoleBaseShowData& role = *message.RoleBaseData;
    role.RoleID = 15001;
    role.RoleName = "向日葵妈妈";
    role.Sex = 2;
    role.Level = 32;
    role.WorldID = 1;
    role.FightVal = 128000;
    fill(message);
    if (!player.Hear(notify)) return false;
  }
  auto shown = MakeRef<ChatShowData>();
  shown->chatType = static_cast<uint32_t>(channel);
  GameEvent::Get<IChatUI>().SeletChatTbale(shown);
  return Walker::IsOpen("ChatUI");
}

void Card(net::CSChatItemData& message) { message.TeamCardData->ChapterInfo->ChapterID = 1; }
}  // namespace

static const WindowSample kWorld("ChatUI/world", [](SamplePlayer& player) {
  return Show(player, Channel::CS_CHAT_WORLD,
              {[](auto& message) {
                 message.Text = "我种出了[3|向日葵|101|4|3|0]！";
                 message.RoleBaseData->TitleID = 3;
                 message.RoleBaseData->ChatFrame = 9002;
               },
               [](auto& message) {
                 message.Text = "晚安";
                 message.VoiceTime = 7;
                 message.VoiceUrl = "https://voice.example/7";
                 message.RoleBaseData->ChatFrame = 9005;
               },
               [](auto& message) {
                 message.Text = "[星星]";
                 message.TextType = 1;
               },
               [](auto& message) {
                 message.Text = "我也有一朵 [向日葵] <size=90>大</size>";
                 message.IsSender = 1;
               }});
});

static const WindowSample kRecruit("ChatUI/recruit", [](SamplePlayer& player) {
  return Show(player, Channel::CS_CHAT_RECRUIT,
              {Card,
               [](auto& message) {
                 Card(message);
                 message.Time = 1;
                 message.RoleBaseData->TitleID = 5;
               },
               [](auto& message) {
                 Card(message);
                 message.TeamCardData->Status = 2;
               }});
});

// All channels that a player can have without a team.
static const WindowSample kLeague("ChatUI/league", [](SamplePlayer& player) {
  for (const char* line : {"level 20", "league 1 3"}) QexUtil::ExcuteGM(line);
  return player.Until([] { return Features().HasLeague(); }) && SeeWhatBattleBrought(player) &&
         Show(player, Channel::CS_CHAT_LEAGUE,
              {[](auto& message) {
                 message.TextType = 2;
                 message.Text = "仙人掌先生";
               },
               [](auto& message) { message.Text = "欢迎！"; }});
});

static const WindowSample kTeam("ChatUI/team", [](SamplePlayer& player) {
  return Show(player, Channel::CS_CHAT_TEAM,
              {[](auto& message) {
                 message.TextType = 5;
                 message.Text = "向日葵妈妈加入了队伍";
               },
               [](auto& message) { message.Text = "准备好了吗？"; }});
});

// Two players have written; the shown conversation goes on.
static const WindowSample kPrivate("ChatUI/private", [](SamplePlayer& player) {
  const auto answer = [](auto& message) {
    message.IsSender = 1;
    message.Text = "我马上来 [向日葵]";
  };
  const auto farm = [](auto& message) { message.TextType = 4; };
  const auto other = [](auto& message) {
    message.RoleBaseData->RoleID = 15002;
    message.RoleBaseData->RoleName = "Moss";
    message.RoleBaseData->Sex = 1;
    message.Time = 1;
  };
  return Show(player, Channel(kPrivateChat), {other, [](auto&) {}, answer, farm}) &&
         player.TapText("ChatUI/m_rectContainer/m_tfChanlist", "世界") &&
         player.TapText("ChatUI/m_rectContainer/m_tfChanlist", "私聊");
});

static const WindowSample kSystem("ChatUI/system", [](SamplePlayer& player) {
  return Show(player, Channel::CS_CHAT_SYSTEM, {[](auto& message) {
                message.RoleBaseData->RoleID = 0;
                message.Text = "今晚十点花园维护，请提前收好你的植物，维护大约需要一个小时。";
              }});
});

static const WindowSample kEmoji("ChatLinkUI", [](SamplePlayer& player) {
  return player.Open("ChatUI") &&
         player.Type("ChatUI/m_rectContainer/m_itemInput/m_inputChat", "一起来种花吧 [向日葵] ") &&
         player.Tap("ChatUI/m_rectContainer/m_itemInput/m_btnLink");
});
