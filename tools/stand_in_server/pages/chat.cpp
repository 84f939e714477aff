// What players say. The world costs diamonds after the first few messages of a day.
#include "proto/chat.h"
#include "game/chat/chat_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/level.h"
#include "proto/role.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/days.h"
#include "tools/stand_in_server/farm.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/team_rooms.h"
#include "tools/stand_in_server/voices.h"

namespace stand_in {
namespace {
using Channel = net::CS_CHAT_TYPE;
constexpr uint8_t kPrivate = 3;
constexpr uint32_t kClover = 15006, kSoup = 15007, kSunflowers = 15001;

class Chat {
 public:
  using Fill = std::function<void(net::CSChatItemData& message)>;

  explicit Chat(GameServer& server) : m_server(server) {}
  void TellFrom(
      uint64_t role, uint8_t channel, const std::string& text, const Fill& more = [](auto&) {});
  void Say(uint64_t role, Channel channel, const std::string& text, Saying how);
  void TellCard(uint64_t role);  // for the first chapter of two players, if there is any
  bool FillTeam(uint64_t role);
  void LetRecruit();  // now and then, while the player is at home and has no partner himself
  void Greet();
  void LetFriendInvite();  // to his farm, once a day
  void Read(uint64_t role) {
    for (const Line& line : m_past[m_server.Asking()]) {
      if (IsWith(line, role)) line->IsRead = 1;
    }
  }
  void Delete(uint64_t role) {
    std::erase_if(m_past[m_server.Asking()], [role](const Line& line) { return IsWith(line, role); });
  }
  void Speak(const net::CSChatSpeakReq& asked, net::CSChatSpeakRes& reply);
  void Mute(bool isMuted) {
    isMuted ? void(m_muted.insert(m_server.Asking())) : void(m_muted.erase(m_server.Asking()));
  }

 private:
  struct Day {
    int32_t World = 0, Local = 0;  // messages of the day
    bool IsInvited = false;        // to a friend's farm
  };
  using Line = Ref<net::CSChatItemData>;
  static bool IsWith(const Line& line, uint64_t role) {
    return line->ChatType == kPrivate && line->RoleBaseData->RoleID == role;
  }
  struct Recruits {  // who looks for a partner
    uint32_t CalledAt = 0;
    std::map<uint64_t, Line> Cards{};  // the last one of each
  };
  void Tell(uint8_t channel, const std::string& text, const Fill& more);
  void Keep(net::CSChatItemData& message);
  void TellAgain(const Line& line);
  // The game itself knows only some time after the login whom the player has blocked.
  bool IsBlocked(uint64_t role) { return m_server.Of<Friendships>().Has(role, Bond::Blocked); }
  static Fill As(Saying how) {
    return [how](auto& message) { message.TextType = static_cast<uint8_t>(how); };
  }

  static constexpr int32_t kFree = 3, kPaid = 10, kLocal = 50;
  static constexpr uint32_t kBetweenCards = 240;  // seconds
  GameServer& m_server;
  OfDay<Day> m_today{m_server};
  std::map<uint32_t, std::vector<Line>> m_past;
  std::map<uint32_t, Recruits> m_recruits;
  std::set<uint32_t> m_muted;
  uint64_t m_lastId = 0;
};

void Chat::Tell(uint8_t channel, const std::string& text, const Fill& more) {
  stand_in::Tell<net::CSChatNotifySpeak>(m_server, [&](auto& notify) {
    notify.ChatItmeCnt = 1;
    net::CSChatItemData& message = *notify.ChatItemData[0];
    message.MsgID = ++m_lastId;
    message.ChatType = channel;
    message.Time = m_server.Now();
    message.Text = text;
    more(message);
    const bool mayEnd = channel >= static_cast<uint8_t>(Channel::CS_CHAT_RECRUIT);  // with a team or league
    if (!mayEnd) Keep(message);
  });
}

// The last lines of each conversation are told again at each login. A game that was never closed knows them by
// their numbers, but only as many as it shows itself.
void Chat::Keep(net::CSChatItemData& message) {
  constexpr int64_t kMost = 50;
  std::vector<Line>& past = m_past[m_server.Asking()];
  const auto isBefore = [&](const Line& line) {
    return line->ChatType == message.ChatType &&
           (message.ChatType != kPrivate || IsWith(line, message.RoleBaseData->RoleID));
  };
  if (std::ranges::count_if(past, isBefore) >= kMost) past.erase(std::ranges::find_if(past, isBefore));
  message.CopyTo(past.emplace_back(MakeRef<net::CSChatItemData>()));
}

void Chat::TellAgain(const Line& line) {
  if (IsBlocked(line->RoleBaseData->RoleID)) return;
  stand_in::Tell<net::CSChatNotifySpeak>(m_server, [&](auto& notify) {
    notify.ChatItmeCnt = 1;
    notify.ChatItemData.Set(0, line);
  });
}

void Chat::TellFrom(uint64_t role, uint8_t channel, const std::string& text, const Fill& more) {
  Tell(channel, text, [&](net::CSChatItemData& message) {
    ShowPlayer(*message.RoleBaseData, *Known(FindOtherPlayer(role), "nobody has that role"));
    more(message);
  });
}

void Chat::Say(uint64_t role, Channel channel, const std::string& text, Saying how) {
  if (role != m_server.AskingRole()) return TellFrom(role, static_cast<uint8_t>(channel), text, As(how));
  Tell(static_cast<uint8_t>(channel), text, [&](net::CSChatItemData& message) {
    ShowSelf(*message.RoleBaseData, m_server);
    As(how)(message);
  });
}

void Chat::TellCard(uint64_t role) {
  constexpr double kUntilFull = 20;
  constexpr auto kType = static_cast<int32_t>(ResDef::ChapterType::CHAPTER_TYPE_TEAM_WORK);
  const auto& chapters = LevelTables().GetChapterCfgsByChapterType(kType);
  if (chapters.empty()) return;
  TellFrom(role, static_cast<uint8_t>(Channel::CS_CHAT_RECRUIT), "来一个会种向日葵的队友！", [&](auto& message) {
    message.TeamCardData->ChapterInfo->ChapterID = chapters[0]->ChapterID;
    message.TeamCardData->ChapterInfo->Difficult = chapters[0]->Difficult;
    message.TeamCardData->CreatTime = static_cast<int32_t>(m_server.Now());
    message.CopyTo(m_recruits[m_server.Asking()].Cards[role] = MakeRef<net::CSChatItemData>());
  });
  m_recruits[m_server.Asking()].CalledAt = m_server.Now();
  m_server.Later(kUntilFull, [=, this] { FillTeam(role); });
}

// Somebody joins the player who has looked for a partner, which his card tells; false if another was faster.
bool Chat::FillTeam(uint64_t role) {
  const Line card = m_recruits[m_server.Asking()].Cards[role];
  if (!card) return true;
  if (std::exchange(card->TeamCardData->Status, kFullTeam) == kFullTeam) return false;
  TellAgain(card);
  return true;
}

void Chat::LetRecruit() {
  constexpr uint32_t kTeams = 110;
  constexpr uint64_t kCallers[] = {kClover, kSunflowers, kSoup};
  GameServer::Role& player = m_server.AskingPlayer();
  const bool isFree = !player.Of<OwnTeam>().Room && !IsFighting(m_server);
  const bool canJoin = m_server.HasOpened(kTeams) && isFree;
  if (canJoin && m_server.Now() >= m_recruits[m_server.Asking()].CalledAt + kBetweenCards)
    TellCard(kCallers[m_server.Now() / kBetweenCards % std::size(kCallers)]);
}

void Chat::Greet() {
  constexpr auto kLocalWorld = static_cast<uint8_t>(Channel::CS_CHAT_LOCAL_WORLD);
  const bool isNewcomer = m_server.AskingPlayer().IsNewcomer;  // he can't join anybody yet, and has no friends
  bool isCalled = false;
  for (const auto& [role, card] : m_recruits[m_server.Asking()].Cards) {
    if (!card || m_server.Now() >= card->Time + kBetweenCards) continue;
    TellAgain(card);
    isCalled = true;
  }
  if (!isCalled && !isNewcomer && !IsBlocked(kClover)) TellCard(kClover);
  const std::vector<Line>& past = m_past[m_server.Asking()];
  for (const Line& line : past) TellAgain(line);
  if (!past.empty()) return;
  TellFrom(kClover, kLocalWorld, "谁有多余的向日葵？[向日葵]");
  TellFrom(kSunflowers, kLocalWorld, "[向日葵]", As(Saying::BigEmoji));
  TellFrom(kSoup, kLocalWorld, "第三关怎么过？怪物太多了，我的仙人掌都挡不住，有没有人可以教教我？");
  TellFrom(kSunflowers, static_cast<uint8_t>(Channel::CS_CHAT_WORLD), "我种出了[3|向日葵|101|4|3|0]！",
           [](auto& message) { message.RoleBaseData->ChatFrame = 9002; });
  TellFrom(kSunflowers, kLocalWorld, "看看我的新帽子：[1|花冠|900001|3|0|15001]");
  if (!isNewcomer && m_server.Of<Friendships>().Has(kMoss)) TellFrom(kMoss, kPrivate, "谢谢你送的体力 [爱心]");
}

void Chat::LetFriendInvite() {
  Day& today = m_today.Mine();
  if (today.IsInvited || !Farm::Of(m_server).IsGiftTaken) return;  // first he sees his own
  std::vector<uint64_t> hosts = m_server.Of<Friendships>().Friends();
  std::erase_if(hosts, [](uint64_t role) { return FarmLevelOf(*FindOtherPlayer(role)) == 0; });
  if (hosts.empty()) return;
  today.IsInvited = true;
  const bool isMoss = std::ranges::count(hosts, uint64_t{kMoss}) > 0;  // who always has time
  Say(isMoss ? kMoss : hosts.front(), Channel{kPrivate}, "欢迎来我的农场做客", Saying::FarmLink);
}

void Chat::Speak(const net::CSChatSpeakReq& asked, net::CSChatSpeakRes& reply) {
  constexpr size_t kLongest = 255;
  constexpr uint32_t kMuted = 2829, kNoMore = 20070035;
  constexpr int32_t kPrices = 23;
  const bool isPrivate = asked.ChatType == kPrivate;
  Require(!asked.Text.empty() && asked.Text.size() <= kLongest, "nothing or too much is said");
  Require(isPrivate == (asked.ToRoleID != 0), "a channel and a partner");
  Day& today = m_today.Mine();
  RefuseUnless(!m_muted.contains(m_server.Asking()), kMuted);
  if (asked.ChatType == static_cast<uint8_t>(Channel::CS_CHAT_LOCAL_WORLD)) {
    RefuseUnless(today.Local < kLocal, kNoMore);
    ++today.Local;
  }
  if (asked.ChatType == static_cast<uint8_t>(Channel::CS_CHAT_WORLD)) {
    RefuseUnless(today.World < kFree + kPaid, kNoneToday);
    if (today.World >= kFree) {
      Pay(m_server, LadderPrice(ChatConfigMgr::Instance().GetChatParam(kPrices), today.World - kFree + 1));
    }
    ++today.World;
  }
  Tell(asked.ChatType, asked.Text, [&](net::CSChatItemData& message) {
    message.IsSender = 1;
    if (isPrivate) {
      ShowPlayer(*message.RoleBaseData, *Known(FindOtherPlayer(asked.ToRoleID), "nobody has that role"));
    } else {
      message.RoleBaseData->RoleID = m_server.AskingRole();
    }
  });
  if (isPrivate) {
    constexpr const char* kAnswers[] = {"我在浇花，等一下！", "哈哈 [爱心]", "先去照顾花园啦，回头聊 [星星]"};
    TellFrom(asked.ToRoleID, kPrivate, kAnswers[m_lastId % std::size(kAnswers)]);
  }
  reply.LeftLocalWorldChatNum = kLocal - today.Local;
  reply.LeftWorldChatNum = std::max(kFree - today.World, 0);
  reply.WorldChatCostNum = std::max(today.World - kFree, 0);
  reply.LeftWorldChatCostNum = kPaid - reply.WorldChatCostNum;
}

}  // namespace

void Page_chat(GameServer& server) {
  auto chat = std::make_shared<Chat>(server);
  server.Of<Voices>().Say = [=](uint64_t role, Channel channel, const std::string& text, Saying how) {
    chat->Say(role, channel, text, how);
  };
  server.Of<Voices>().FillTeam = [=](uint64_t role) { return chat->FillTeam(role); };
  server.OnEnter([=] { chat->Greet(); });
  server.OnSecond([=] {
    chat->LetFriendInvite();
    chat->LetRecruit();
  });
  Answer<net::CSChatSpeakReq, net::CSChatSpeakRes>(
      server, [=](const auto& asked, auto& reply) { chat->Speak(asked, reply); });
  server.Hear(net::CSChatIsRead::kCommand,
              [=](const Packet& request) { chat->Read(Unpacked<net::CSChatIsRead>(request)->RoleID); });
  Answer<net::CSChatDelReq, net::CSChatDelRes>(server,
                                               [=](const auto& asked, auto&) { chat->Delete(asked.RoleID); });
  Answer<net::CSChatReportReq, net::CSChatReportRes>(server, [](const auto&, auto&) {});
  // "say 2 hello": somebody speaks in a channel; "card 15002": that player looks for a partner; "mute 1": the
  // player may not speak; "announce hello": the text runs over everybody's screen.
  server.Gm("say", [=](const GmWords& words) {
    chat->TellFrom(kClover, static_cast<uint8_t>(NumberIn(words, 0)), words.size() > 1 ? words[1] : "hello");
  });
  server.Gm("card", [=](const GmWords& words) { chat->TellCard(NumberIn(words, 0, kClover)); });
  server.Gm("announce", [&server](const GmWords& words) {
    server.Push(net::CSBroadcastNotifyRes::kCommand, Packed<net::CSBroadcastNotifyRes>([&](auto& told) {
                  told.Msg = words.empty() ? "花园里的植物都长大了，快来看看吧！" : words[0];
                }));
  });
  server.Gm("mute", [=](const GmWords& words) { chat->Mute(NumberIn(words, 0) != 0); });
}

}  // namespace stand_in
