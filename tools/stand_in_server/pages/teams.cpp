// Chapters and waves for two. An invited player comes after a moment and gets ready; the sunflower's mother never
// has time. Robots invite, too, recruit in the chat, and are found for players who look for a partner.
//
//   partner [ROLE] [CHAPTER]     he stands in the room, ready     leave       he goes away
//   invites [ROLE]               he invites the player            nomatch     the next search finds nobody
//   wave 12                      so many waves in the endless mode
//   liked [ROLE]                 he liked to fight beside the player
#include <algorithm>
#include <cmath>

#include "config/rows/chapter.h"
#include "config/rows/player_level.h"
#include "config/rows/team_hell.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/battle_check.h"
#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/chat.h"
#include "proto/friend.h"
#include "proto/game_play.h"
#include "proto/game_play_notify.h"
#include "proto/handbook.h"
#include "proto/level.h"
#include "proto/match.h"
#include "proto/matchmaking.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "proto/team_room.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/chapters.h"
#include "tools/stand_in_server/days.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/modes.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/rankings.h"
#include "tools/stand_in_server/team_rooms.h"
#include "tools/stand_in_server/voices.h"

namespace stand_in {
namespace {
constexpr uint32_t kChapters = 110, kEndless = 130;  // functions
constexpr int32_t kChapterChallenge = 3, kEndlessChallenge = 8;
constexpr uint32_t kTeamTicket = 3830;
constexpr uint32_t kCoins = 18;  // a reward
constexpr uint64_t kBusy = 15001;
constexpr double kMoment = 1.2;
constexpr uint32_t kNotReady = 21001271, kNotCaptain = 21001270, kInviteExpired = 21001062;

int32_t FirstChapter(ResDef::ChapterType type) {
  const auto& all = LevelTables().GetChapterCfgsByChapterType(static_cast<int32_t>(type));
  return all.empty() ? 0 : all.front()->ChapterID;
}

class Teams {
 public:
  explicit Teams(GameServer& server) : m_server(server) {}

  // --- the room

  TeamRoom* Room() const { return m_server.AskingPlayer().Of<OwnTeam>().Room.get(); }
  TeamRoom& Need() const {
    RefuseUnless(Room() != nullptr && Room()->Partner != 0, kNobody);
    return *Room();
  }
  void TellRoom() {
    Tell<net::CSNotifyTeamPlayerData>(m_server, [&](auto& told) {
      const TeamRoom* room = Room();
      if (!room) return;
      told.Chapter->ChapterID = room->Chapter;
      told.Chapter->Difficult = 1;
      const OtherPlayer* partner = FindOtherPlayer(room->Partner);
      told.PlayerCount = partner ? 2 : 1;
      const size_t own = room->IsCaptain ? 0 : 1;
      net::CSBattleTeamPlayerEntry& self = *told.TeamPlayerData[own];
      ShowSelf(*self.RoleBaseData, m_server);
      self.IsCaptain = room->IsCaptain;
      self.IsBattlePrepare = room->IsReady;
      if (!partner) return;
      net::CSBattleTeamPlayerEntry& other = *told.TeamPlayerData[1 - own];
      ShowPlayer(*other.RoleBaseData, *partner);
      other.IsCaptain = !room->IsCaptain;
      other.IsBattlePrepare = room->IsPartnerReady;
      told.FightRatio = FightRatio(*partner);
    });
    Mine().ToldStrength = m_server.Strength();
  }
  // The score depends on how strong both are now.
  void SeeStrength() {
    if (Room() && Room()->Partner != 0 && Mine().ToldStrength != m_server.Strength()) TellRoom();
  }
  void Enter(const TeamRoom& room) {
    m_server.AskingPlayer().Of<OwnTeam>().Room = std::make_shared<TeamRoom>(room);
    TellRoom();
    const OtherPlayer* partner = FindOtherPlayer(room.Partner);
    if (!partner || !room.IsCaptain) return;
    CloseCard();
    m_server.Of<Voices>().Say(partner->Role, net::CS_CHAT_TYPE::CS_CHAT_TEAM,
                              std::string(partner->Name) + "加入了队伍", Saying::TeamNews);
    LetGetReady();
  }
  void Disband() {
    m_server.AskingPlayer().Of<OwnTeam>().Room.reset();
    Mine().Card = nullptr;
    TellRoom();
  }
  // The partner leaves; the player stays in his room.
  void LosePartner() {
    if (!Room()) return;
    *Room() = {.Chapter = Room()->Chapter};
    TellRoom();
  }
  void Choose(const net::ChapterInfo& chapter) {
    if (!Room()) return;  // a player who is alone tells nobody
    if (LevelTables().GetChapterType(chapter.ChapterID) == kNormalChapter) return;
    RefuseUnless(Room()->IsCaptain, kNotCaptain);
    Room()->Chapter = chapter.ChapterID;
    TellRoom();
  }
  void Prepare(bool isReady) {
    TeamRoom& room = Need();
    Require(!room.IsCaptain, "the captain begins");
    if (isReady) RefuseUnlessReady(m_server, room.Chapter);
    room.IsReady = isReady;
    TellRoom();
    if (isReady) m_server.Later(3 * kMoment, [this] { LetBegin(); });
  }
  // Ends the player's readiness, which leads to one battle: whichever he begins.
  void EndReady() {
    ++Mine().Waits;
    if (Room() && std::exchange(Room()->IsReady, false)) TellRoom();
  }
  void Urge() {
    if (!Room() || Room()->Partner == 0) return;
    Room()->IsCaptain ? GetReady() : LetBegin();
  }

  // --- players who come into the room

  // An invitation out of a room ends with that room.
  void Invite(uint64_t role, int32_t chapter) {
    m_server.Later(kMoment, [this, role, chapter, from = m_server.AskingPlayer().Of<OwnTeam>().Room] {
      if (from && from != m_server.AskingPlayer().Of<OwnTeam>().Room) return;
      const OtherPlayer* asked = FindOtherPlayer(role);
      const bool isFull = Room() && Room()->Partner != 0;
      if (!asked || isFull) return;
      if (role != kBusy) return Enter({.Chapter = chapter, .Partner = role});
      Tell<net::CSNotifyRefuseInviteBattle>(m_server, [&](auto& refusal) {
        refusal.RefuseRoleID = role;
        refusal.RefuseRoleName = asked->Name;
      });
    });
  }
  void InvitePlayer(uint64_t role) {
    Mine().Inviters.insert(role);
    Tell<net::CSNotifyInviteBattle>(m_server, [&](auto& told) {
      ShowPlayer(*told.InviteRoleBaseData, *Known(FindOtherPlayer(role), "there is no such player"));
      told.Chapter->ChapterID = FirstChapter(ResDef::ChapterType::CHAPTER_TYPE_TEAM_WORK);
      told.Chapter->Difficult = 1;
    });
  }
  // A friend who always has time asks now and then. In a battle the player wouldn't see it, so his friend waits
  // until he has been at home for a moment.
  void LetFriendInvite() {
    constexpr uint32_t kBetween = 1200, kMomentAtHome = 20;
    if (IsFighting(m_server))
      Mine().InvitedAt = std::max(Mine().InvitedAt, m_server.Now() + kMomentAtHome - kBetween);
    if (m_server.Now() < Mine().InvitedAt + kBetween) return;
    Mine().InvitedAt = m_server.Now();
    if (m_server.HasOpened(kChapters) && !Room() && m_server.Of<Friendships>().Has(kMoss)) InvitePlayer(kMoss);
  }
  void Arrive() { Mine().InvitedAt = std::max(Mine().InvitedAt, m_server.Now()); }
  void Accept(uint64_t role, int32_t chapter) {
    RefuseUnless(Mine().Inviters.erase(role) > 0, kInviteExpired);
    Enter({.Chapter = chapter, .Partner = role, .IsCaptain = false});
  }
  // Nobody asks him again today.
  void Decline(uint64_t role) {
    Mine().Inviters.erase(role);
    Mine().InvitedAt = m_server.Midnight();
  }
  void TellCard() { m_server.Tell(net::CSChatNotifySpeak::kCommand, Packed(*Mine().Card)); }
  // Somebody has come: the player's card says that nobody else can.
  void CloseCard() {
    if (!Mine().Card) return;
    Mine().Card->ChatItemData[0]->TeamCardData->Status = kFullTeam;
    TellCard();
    Mine().Card = nullptr;
  }
  void Recruit(const net::ChapterInfo& chapter) {
    constexpr uint8_t kRecruitChannel = 5;
    Mine().Card = MakeRef<net::CSChatNotifySpeak>();
    net::CSChatItemData& card = *Mine().Card->ChatItemData[Mine().Card->ChatItmeCnt++];
    card.MsgID = kFirstCard + ++m_cards;
    card.ChatType = kRecruitChannel;
    card.Time = m_server.Now();
    card.IsSender = 1;
    card.WorldID = 1;
    ShowSelf(*card.RoleBaseData, m_server);
    card.Text = "来一起战斗吧！";
    card.TeamCardData->ChapterInfo->ChapterID = chapter.ChapterID;
    card.TeamCardData->ChapterInfo->Difficult = chapter.Difficult;
    card.TeamCardData->CreatTime = static_cast<int32_t>(m_server.Now());
    TellCard();
    if (!Room()) Enter({.Chapter = chapter.ChapterID});
    constexpr uint64_t kClover = 15006;
    Invite(kClover, chapter.ChapterID);
  }
  void AcceptCard(uint64_t role, int32_t chapter) {
    constexpr uint32_t kFull = 20360151;
    RefuseUnless(FindOtherPlayer(role) != nullptr, kInviteExpired);
    RefuseUnless(m_server.Of<Voices>().FillTeam(role), kFull);
    Enter({.Chapter = chapter, .Partner = role, .IsCaptain = false});
  }

  // --- a partner whom the server finds

  void Search(uint32_t chapter) {
    const uint32_t search = ++Mine().Searches;
    m_server.Later(3 * kMoment, [this, chapter, search] {
      if (search != Mine().Searches) return;
      if (std::exchange(m_findsNobody, false)) {
        return Tell<net::CSNotifyMatchFailed>(m_server, [](auto& told) { told.Result->Ret = kNobody; });
      }
      Tell<net::CSNotifyMatchSucc>(m_server, [&](auto& told) {
        told.ChapterID = chapter;
        told.TeamData->PlayerCount = 2;
        ShowSelf(*told.TeamData->PlayerData[0]->PlayerData->RoleBaseShowData, m_server);
        ShowPlayer(*told.TeamData->PlayerData[1]->PlayerData->RoleBaseShowData, *FindOtherPlayer(kMoss));
      });
    });
  }
  void CancelSearch() { ++Mine().Searches; }
  void FindNobody() { m_findsNobody = true; }

  // --- lists of players who can be invited

  // Friends who are there come first.
  void FillFriends(net::CSFriendInviteDataRes& reply) const {
    std::vector<Acquaintance> all = m_server.Of<Friendships>().All();
    std::ranges::stable_sort(all, {}, &Acquaintance::HoursAway);
    for (const Acquaintance& each : all) {
      if (each.Is == Bond::Friend) AddContact(*reply.InviteData[reply.InviteCnt++], each);
    }
  }
  void FillOnline(net::CSRefreshOnlineListRes& reply) const {
    constexpr uint8_t kMost = 5;
    for (const Acquaintance& each : m_server.Of<Friendships>().All()) {
      const bool isShown = each.Is == Bond::Stranger && each.HoursAway == 0 && reply.PlayerCnt < kMost;
      if (isShown) AddContact(*reply.OnlineList[reply.PlayerCnt++], each);
    }
  }

  // --- battles

  void BeforeFight() const { RefuseUnless(Need().MayBegin(), kNotReady); }
  void BeforeEndless() {
    BeforeFight();
    const bool pays = Room()->IsCaptain;
    if (pays) Pay(m_server, {.Item = kTeamTicket, .Items = 1});
    Mine().HasPaid = pays;
  }
  void GiveTicketBack() {
    if (Mine().HasPaid) GiveItems(m_server, kTeamTicket, 1);
  }
  // As many of these coins as the player may still gain today: his room tells the limit.
  uint32_t LeftToday(uint32_t coins) {
    constexpr auto kCurrency = static_cast<uint32_t>(ResDef::CurrencyType::CURRENCY_TEAMWORK);
    const auto level = LevelRow(m_server.AskingPlayer().Level);
    if (!level) return coins;
    const auto limit = std::ranges::find(level->CurrencyLimit, kCurrency, &ResDef::CurrencyLimit::Type);
    if (limit == std::end(level->CurrencyLimit)) return coins;
    const auto most = static_cast<uint32_t>(limit->Num);
    return std::min(coins, most - std::min(Bag::Of(m_server).Gained(kCurrency), most));
  }
  // Whoever is much stronger than his partner is rewarded for that, so often a day.
  bool IsRewardedForHelp() {
    const auto& params = ParamConfigMgr::Instance();
    const OtherPlayer* partner = Room() ? FindOtherPlayer(Room()->Partner) : nullptr;
    return partner && m_today.Mine().Helped < params.GetIntParam(FuncIdDef::TeamCanGetRewardMaxCnt) &&
           static_cast<float>(m_server.Strength()) >=
               static_cast<float>(partner->Fight) * params.GetFloatParam(FuncIdDef::TeamMutualRewardFightingRatio);
  }
  void AfterChapter(net::CSNotifyFinChapter& result, bool isWon) {
    if (isWon) {
      const int32_t chapter = result.Chapter->ChapterID;
      const bool isFirst = Mine().FirstPass.emplace(chapter, m_server.Now()).second;
      const bool isHelping = Mine().IsHelping && !isFirst;
      uint32_t coins = isHelping ? kHelpersCoins : 10;
      if (IsRewardedForHelp()) {
        ++m_today.Mine().Helped;
        coins += kCoinsForHelp;
      }
      AddReward(*result.BootyAwardList, kCoins, 0, LeftToday(coins));
      if (!isHelping) AddChapterRewards(*result.BootyAwardList, chapter);
      m_server.TellRolePart(RolePart::Levels);
    }
    AfterFight();
  }
  void AfterEndless(net::CSNotifyFinChapter& result, const net::CSBattleRunCheckData& end) {
    const auto waves = static_cast<int32_t>(end.PlayerRunData[0]->VisualWave);
    result.VisualWave = waves;
    result.IsFinChapter = 1;  // nobody comes to its end: who did the most is honoured all the same
    AddFloors(result, waves);
    const auto chapter = LevelTables().GetChapterCfg(result.Chapter->ChapterID);
    if (end.IsFinishHideWave) AddRewards(*result.BootyAwardList, static_cast<uint32_t>(chapter->HideWaveBootyID));
    RaiseCoins(*result.BootyAwardList, result.PlayerStatDataList[1]->PlayerShowData->RoleID);
    Reach(waves, result.PlayerStatDataList[1]->PlayerShowData->RoleID);
    AfterFight();
  }
  // Two who are about as strong get more coins: their room tells how many times as many.
  void RaiseCoins(net::CSBootyAwardList& rewards, uint64_t partner) {
    constexpr int32_t kEndlessCoins = 28;  // a reward
    const OtherPlayer* other = FindOtherPlayer(partner);
    if (!other) return;
    const float times = TeamHellConfigMgr::Instance().GetScoreByFightValOffset(FightRatio(*other));
    for (int32_t i = 0; i < rewards.AwardItemCnt; ++i) {
      net::CSBootyAwardItem& reward = *rewards.AwardItem[static_cast<size_t>(i)];
      if (reward.AwardItemType == kEndlessCoins)
        reward.AwardItemCnt = static_cast<int32_t>(std::lround(static_cast<float>(reward.AwardItemCnt) * times));
    }
  }
  // Adds the rewards for waves: the highest floor pays each time, each floor below it once.
  void AddFloors(net::CSNotifyFinChapter& result, int32_t waves) {
    int32_t highest = 0;
    for (auto floor : TeamHellConfigMgr::Instance().GetAllBaseConfig()) {
      if (floor->ShowLayer > waves) break;
      highest = floor->LayerRewardID;
      if (floor->ShowLayer > Mine().FirstWave)
        AddRewards(*result.FirstBootyAwardList, static_cast<uint32_t>(floor->FirstRewardID));
    }
    if (highest != 0) AddRewards(*result.BootyAwardList, static_cast<uint32_t>(highest));
    GiveRewards(m_server, *result.FirstBootyAwardList);
  }
  void Reach(int32_t waves, uint64_t partner) {
    Progress& mine = Mine();
    const auto raise = [&](int32_t& best, RankId ranking) {
      if (waves <= best) return;
      best = waves;
      m_server.AskingPlayer().Of<Ranked>().Scores[ranking] = static_cast<uint64_t>(waves);
      m_server.AskingPlayer().Of<Ranked>().Partners[ranking] = partner;
    };
    raise(m_today.Mine().BestWave, RANKID_TEAM_HELL_DAILY);
    raise(mine.WeekWave, RANKID_TEAM_HELL_WEEK);
    mine.FirstWave = std::max(mine.FirstWave, waves);
    TellEndless();
  }

  void TellChapters() {
    Tell<net::CSNotifyDifficultyLevelData>(
        m_server, [&](auto& told) { told.DailyHelpAwardCnt = static_cast<int16_t>(m_today.Mine().Helped); });
    Tell<net::CSNotifyTeamWorkData>(m_server, [&](auto& told) {
      for (const auto& [chapter, since] : Mine().FirstPass) {
        if (told.ChapterCount >= told.ChapterList.Max()) break;
        net::CSTeamWorkEntry& entry = *told.ChapterList[static_cast<size_t>(told.ChapterCount++)];
        entry.ChapterID = chapter;
        entry.MaxStage = 1;
        entry.FirstPassTime = since;
      }
    });
  }
  void TellEndless() {
    Tell<net::CSNotifyTeamHellData>(m_server, [&](auto& told) {
      const Progress& mine = Mine();
      told.DailyMaxWave = m_today.Mine().BestWave;
      told.WeekMaxWave = mine.WeekWave;
      told.FirstMaxWave = mine.FirstWave;
      told.ChapterID = told.NextChapterID = FirstChapter(ResDef::ChapterType::CHAPTER_TYPE_TEAM_HELL);
      told.NextChapterTime = static_cast<int32_t>(m_server.Monday());
      told.DailyFreeTicket = m_today.Mine().HasTicket;
      told.ResetFreeTicketTime = told.ResetCurrencyTime = static_cast<int32_t>(m_server.Midnight());
    });
  }
  void TakeTicket(net::CSBootyAwardList& rewards) {
    RefuseUnless(!std::exchange(m_today.Mine().HasTicket, true), kTakenAlready);
    AddReward(rewards, kItem, kTeamTicket, 1);
    GiveRewards(m_server, rewards);
    TellEndless();
  }

  // --- won chapters in which the player helps others

  void TellHelping() {
    Tell<net::CSNotifyXiaKeRoadValueConfig>(m_server, [](auto& told) {
      for (auto row : LevelTables().GetChapterCfgsByChapterType(
               static_cast<int32_t>(ResDef::ChapterType::CHAPTER_TYPE_TEAM_WORK))) {
        net::CSXiaKeRoadValueConfigEntry& entry = *told.XiaKeRoadValueCfg[static_cast<size_t>(told.CfgCnt++)];
        entry.ChapterID = static_cast<uint32_t>(row->ChapterID);
        entry.PassCurrencyID = static_cast<int32_t>(ResDef::CurrencyType::CURRENCY_TEAMWORK);
        entry.PassCurrencyCnt = kHelpersCoins;
      }
    });
    TellIsHelping();
  }
  void Help(uint32_t chapter, bool isHelping) {
    constexpr uint32_t kWinItFirst = 20360150;
    RefuseUnless(!isHelping || Mine().FirstPass.contains(static_cast<int32_t>(chapter)), kWinItFirst);
    Mine().IsHelping = isHelping;
    TellIsHelping();
  }
  bool IsHelping() { return Mine().IsHelping; }

 private:
  static constexpr uint32_t kHelpersCoins = 15, kCoinsForHelp = 10;
  static constexpr uint64_t kFirstCard = 5'000'000;
  static constexpr int32_t kNormalChapter = 1;

  struct Progress {
    std::map<int32_t, uint32_t> FirstPass{};  // when each chapter was first passed
    bool IsHelping = false;
    // With which he looks for a partner in the chat, until one has come.
    Ref<net::CSChatNotifySpeak> Card{};
    int32_t WeekWave = 0, FirstWave = 0;
    uint32_t Week = 0;              // to which WeekWave belongs
    bool HasPaid = false;           // for his last endless battle, as its captain
    std::set<uint64_t> Inviters{};  // players whose invitation waits
    uint32_t InvitedAt = 0;         // when a friend has asked, or the player came
    uint32_t ToldStrength = 0;      // his own, when he heard of the room last
    uint32_t Waits = 0;             // for him to begin: his partner urges him only in the last one
    uint32_t Searches = 0;          // how many there were: only the last one may still find somebody
  };
  struct Today {
    int32_t Helped = 0;  // how many weaker partners
    int32_t BestWave = 0;
    bool HasTicket = false;
  };
  Progress& Mine() {
    Progress& mine = m_progress[m_server.Asking()];
    const uint32_t week = GameServer::WeekOf(m_server.Now());
    if (std::exchange(mine.Week, week) != week) mine.WeekWave = 0;
    return mine;
  }
  float FightRatio(const OtherPlayer& partner) {
    const auto [weaker, stronger] = std::minmax({std::max(m_server.Strength(), 1u), partner.Fight});
    return static_cast<float>(stronger) / static_cast<float>(weaker);
  }
  void TellIsHelping() {
    Tell<net::CSNotifyXiaKeRoadData>(m_server, [&](auto& told) { told.IsXiaKe = Mine().IsHelping; });
  }
  static void AddContact(net::CSOneFriendData& contact, const Acquaintance& player) {
    constexpr uint64_t kTired = 15003;
    ShowPlayer(*contact.RoleBaseData, *FindOtherPlayer(player.Role));
    contact.RoleBaseData->Stma = player.Role == kTired ? 2 : 60;
    contact.IsOnline = player.HoursAway == 0;
  }
  void LetGetReady() {
    m_server.Later(kMoment, [this] { GetReady(); });
  }
  void GetReady() {
    const bool isHere = Room() && Room()->Partner != 0 && Room()->IsCaptain;
    if (!isHere || std::exchange(Room()->IsPartnerReady, true)) return;
    TellRoom();
    constexpr double kPatience = 20;
    m_server.Later(kPatience, [this, wait = ++Mine().Waits] { UrgePlayer(wait); });
  }
  // His partner is ready, and he doesn't begin.
  void UrgePlayer(uint32_t wait) {
    constexpr int32_t kBegin = 20360119;
    const bool isWaiting = wait == Mine().Waits && Room() && Room()->IsCaptain && Room()->MayBegin();
    if (isWaiting) Tell<net::CSNotifyUrgeBattleStart>(m_server, [](auto& told) { told.Result->Ret = kBegin; });
  }
  void LetBegin() {
    if (!Room() || Room()->IsCaptain || !Room()->IsReady) return;
    const bool hasBegun = IsGranted([this] { StartBattle(m_server, Room()->Chapter); });
    hasBegun ? EndReady() : m_server.Later(3 * kMoment, [this] { LetBegin(); });  // he has spent his stamina
  }
  // Both players come back into their room, and get ready again.
  void AfterFight() {
    TeamRoom* room = Room();
    if (!room) return;
    room->IsReady = room->IsPartnerReady = false;
    TellRoom();
    if (room->IsCaptain) LetGetReady();
  }

  GameServer& m_server;
  std::map<uint32_t, Progress> m_progress;  // by account
  OfDay<Today> m_today{m_server};
  uint64_t m_cards = 0;
  bool m_findsNobody = false;
};

void AddModes(GameServer& server, const std::shared_ptr<Teams>& teams) {
  AddMode(server,
          {.Function = kChapters,
           .Challenge = kChapterChallenge,
           .FirstChapter = FirstChapter(ResDef::ChapterType::CHAPTER_TYPE_TEAM_WORK),
           .CostsNoStamina = [=] { return teams->IsHelping(); },
           .Tell = [=] { teams->TellChapters(); },
           .BeforeFight = [=](int32_t) { teams->BeforeFight(); },
           .AfterFight = [=](auto& result, const auto& end) { teams->AfterChapter(result, end.IsWin != 0); }});
  AddMode(server, {.Function = kEndless,
                   .Challenge = kEndlessChallenge,
                   .FirstChapter = FirstChapter(ResDef::ChapterType::CHAPTER_TYPE_TEAM_HELL),
                   .Ticket = kTeamTicket,
                   .Tell = [=] { teams->TellEndless(); },
                   .BeforeFight = [=](int32_t) { teams->BeforeEndless(); },
                   .GiveBack = [=] { teams->GiveTicketBack(); },
                   .AfterFight = [=](auto& result, const auto& end) { teams->AfterEndless(result, end); }});
}

void AnswerRoom(GameServer& server, const std::shared_ptr<Teams>& teams) {
  Answer<net::CSInviteFriendBattleReq, net::CSInviteFriendBattleRes>(server, [=](const auto& asked, auto&) {
    for (int32_t i = 0; i < asked.RoleCnt; ++i) teams->Invite(asked.RoleList[i]->RoleID, asked.Chapter->ChapterID);
  });
  Answer<net::CSAccpetInviteBattleReq, net::CSAccpetInviteBattleRes>(
      server, [=](const auto& asked, auto&) { teams->Accept(asked.RoleID, asked.Chapter->ChapterID); });
  server.Hear(net::CSRefuseInviteBattleReq::kCommand, [=](const Packet& packet) {
    teams->Decline(Unpacked<net::CSRefuseInviteBattleReq>(packet)->RoleID);
  });
  Answer<net::CSKickBattleTeamPlayerReq, net::CSKickBattleTeamPlayerRes>(server, [=](const auto&, auto&) {
    RefuseUnless(teams->Need().IsCaptain, kNotCaptain);
    teams->LosePartner();
  });
  Answer<net::CSLeaveBattleTeamReq, net::CSLeaveBattleTeamRes>(server,
                                                               [=](const auto&, auto&) { teams->Disband(); });
  Answer<net::CSRecycleTeamCardReq, net::CSRecycleTeamCardRes>(server,
                                                               [=](const auto&, auto&) { teams->Disband(); });
  Answer<net::CSTeamChangeSelectChapterReq, net::CSTeamChangeSelectChapterRes>(
      server, [=](const auto& asked, auto&) { teams->Choose(*asked.Chapter); });
  Answer<net::CSBattlePrepareReq, net::CSBattlePrepareRes>(server, [=](const auto& asked, auto& reply) {
    teams->Prepare(asked.IsPrepare != 0);
    reply.IsPrepare = asked.IsPrepare;
  });
  server.Hear(net::CSUrgeBattleStartReq::kCommand, [=](const Packet&) { teams->Urge(); });
  server.After(net::CSStartChapterReq::kCommand, [=] { teams->EndReady(); });
  Answer<net::CSSendTeamCardReq, net::CSSendTeamCardRes>(
      server, [=](const auto& asked, auto&) { teams->Recruit(*asked.ChapterInfo); });
  Answer<net::CSAcceptTeamCardReq, net::CSAcceptTeamCardRes>(server, [=](const auto& asked, auto&) {
    teams->AcceptCard(asked.SendRoleID, asked.ChapterInfo->ChapterID);
  });
}

void AnswerSearches(GameServer& server, const std::shared_ptr<Teams>& teams) {
  Answer<net::CSStartMatchReq, net::CSStartMatchRes>(server, [=, &server](const auto& asked, auto& reply) {
    RefuseUnlessReady(server, static_cast<int32_t>(asked.ChapterID));
    reply.ChapterID = asked.ChapterID;
    teams->Search(asked.ChapterID);
  });
  Answer<net::CSConfirmMatchReq, net::CSConfirmMatchRes>(server, [=](const auto& asked, auto& reply) {
    reply.ChapterID = asked.ChapterID;
    teams->Enter({.Chapter = static_cast<int32_t>(asked.ChapterID), .Partner = kMoss});
  });
  Answer<net::CSCancelMatchReq, net::CSCancelMatchRes>(server, [=](const auto&, auto&) { teams->CancelSearch(); });
  Answer<net::CSFriendInviteDataReq, net::CSFriendInviteDataRes>(
      server, [=](const auto&, auto& reply) { teams->FillFriends(reply); });
  Answer<net::CSRefreshOnlineListReq, net::CSRefreshOnlineListRes>(
      server, [=](const auto&, auto& reply) { teams->FillOnline(reply); });
  Answer<net::CSSetNotAcceptInviteReq, net::CSSetNotAcceptInviteRes>(
      server, [](const auto& asked, auto& reply) { reply.IsNotAccept = asked.IsSetAccept == 0; });
}
}  // namespace

void Page_teams(GameServer& server) {
  auto teams = std::make_shared<Teams>(server);
  AddModes(server, teams);
  AnswerRoom(server, teams);
  AnswerSearches(server, teams);
  server.OnEnter([=] {
    teams->CancelSearch();  // a search from before the player left the game
    teams->Arrive();
    teams->TellHelping();
    if (teams->Room()) teams->TellRoom();
  });
  server.OnRole([=] { teams->SeeStrength(); });
  server.OnSecond([=] { teams->LetFriendInvite(); });
  Answer<net::CSSetXiaKeStateReq, net::CSSetXiaKeStateRes>(server, [=](const auto& asked, auto& reply) {
    teams->Help(asked.ChapterID, asked.IsXiaKe != 0);
    reply.IsXiaKe = asked.IsXiaKe;
  });
  Answer<net::CSGameDailyFreeTicketReq, net::CSGameDailyFreeTicketRes>(
      server, [=](const auto& asked, auto& reply) {
        Require(asked.ChallengeID == kEndlessChallenge, "no other mode has free tickets");
        teams->TakeTicket(*reply.BootyList);
      });
  const auto addLikeOf = [&server](const OtherPlayer& partner) {
    Tell<net::CSNotifyTeamWorkLikData>(server, [&](auto& told) { told.RoleName = partner.Name; });
    ++server.AskingPlayer().Of<Likes>().Received;
    server.TellRole();
  };
  Answer<net::CSTeamWorkLikeReq, net::CSTeamWorkLikeRes>(server, [=, &server](const auto& asked, auto& reply) {
    constexpr double kTimeToThank = 2;
    const OtherPlayer& partner = *Known(FindOtherPlayer(asked.RoleID), "there is no such player");
    const bool isFirst = server.AskingPlayer().Of<Likes>().Given[asked.RoleID]++ == 0;
    reply.LikeCnt = LikesOf(partner, server);
    if (isFirst) server.Later(kTimeToThank, [=] { addLikeOf(partner); });
  });

  const auto role = [](const GmWords& words) { return uint64_t{NumberIn(words, 0, kMoss)}; };
  server.Gm("partner", [=](const GmWords& words) {
    const int32_t first = FirstChapter(ResDef::ChapterType::CHAPTER_TYPE_TEAM_WORK);
    const auto chapter = static_cast<int32_t>(NumberIn(words, 1, static_cast<uint32_t>(first)));
    teams->Enter({.Chapter = chapter, .Partner = role(words), .IsPartnerReady = true});
  });
  server.Gm("leave", [=](const GmWords&) { teams->LosePartner(); });
  server.Gm("invites", [=](const GmWords& words) { teams->InvitePlayer(role(words)); });
  server.Gm("liked", [=](const GmWords& words) {
    addLikeOf(*Known(FindOtherPlayer(role(words)), "there is no such player"));
  });
  server.Gm("nomatch", [=](const GmWords&) { teams->FindNobody(); });
  server.Gm("wave", [=](const GmWords& words) { teams->Reach(static_cast<int32_t>(NumberIn(words, 0)), kMoss); });
}

}  // namespace stand_in
