// Leagues: looking for one, founding, joining and leading it. A newcomer has none; the line `league 1` makes him
// the leader of one (2 deputy, 3 elder, 4 member), `kicked` ends that.
#include "tools/stand_in_server/leagues.h"

#include <algorithm>

#include "base/text.h"
#include "config/rows/league.h"
#include "game/tables/league_config_mgr.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/voices.h"

namespace stand_in {
namespace {
using enum net::LEAGUE_LOG_TYPE;

// A level without a row in the tables counts as full. With a limit of 50, a league of 49 has room
// and one of 50 has none.
bool HasRoom(League& league) {
  const auto level = LeagueTables().GetLeagueGradeConfig(league.Base().Level);
  return level && league.Members().MemberCnt < level->PlayerNumLimit;
}

// Full leagues come last.
template <class Reply>
void List(Reply& reply, Leagues& leagues, const std::string& wanted) {
  // Pointers are sorted instead of the leagues themselves, whose own order stays. The partition is
  // stable, so leagues with room keep their order among themselves, as full ones do.
  std::vector<League*> all;
  for (const auto& league : leagues.All()) all.push_back(league.get());
  std::stable_partition(all.begin(), all.end(), [](League* league) { return HasRoom(*league); });
  for (League* league : all) {
    // Once the reply is full the rest is dropped, which hits full leagues first because they were
    // moved to the end.
    if (reply.LeagueCnt == reply.LeagueList.Max()) return;
    net::LeagueBaseData& base = league->Base();
    // Finds the words anywhere in the name, whatever their case: "ros" finds "Rose".
    if (ToLower(base.LeagueName).find(ToLower(wanted)) == std::string::npos) continue;
    net::LeagueShowData& shown = *reply.LeagueList[static_cast<size_t>(reply.LeagueCnt++)];
    league->Show(shown);
    shown.LeagueNotice = base.LeagueNotice;
    base.JoinCondition->CopyTo(shown.JoinCondition);
  }
}

// One page serves all players, and its methods act for the one whose request or timer is running.
// Whatever happens later through m_server.Later looks the league up again, because the player may
// have left it or it may have ended by then.
class Page {
 public:
  explicit Page(GameServer& server) : m_server(server), m_leagues(Leagues::Of(server)) {}

  void Enter() {
    m_leagues.TellRole();
    m_leagues.TellAll();
    const Leagues::Role& me = m_leagues.Mine();
    // Starts the wait for applications that are still open. A second timer for the same one does
    // no harm: Decide does nothing once the application has ended.
    for (int32_t i = 0; i < me.ApplyLeagueCnt; ++i) AwaitAnswer(me.ApplyLeagueList[static_cast<size_t>(i)]);
  }
  void Found(const std::string& name) {
    constexpr uint32_t kPrice = 500;
    Require(!name.empty(), "a league without a name");
    RefuseMembers();
    RefuseTaken(name);
    // Paid only after all the refusals, so that nobody loses diamonds for a name that is taken or
    // while he has a league.
    Pay(m_server, {kDiamonds, kPrice});
    League& league = m_leagues.Found(name);
    league.Base().JoinCondition->CheckType = 1;  // the leader decides, until he wants it otherwise
    m_leagues.Join(league, Leagues::kLeader);
    constexpr double kSoon = 30;  // seconds until other players have heard of a request
    // Keeps the id and not the league, which may be gone after the wait. If the player is no
    // longer in this league, nobody applies.
    m_server.Later(kSoon, [this, id = m_leagues.Need().Base().LeagueID] {
      if (m_leagues.Mine().LeagueID != id) return;
      AddApplications(m_leagues.Need());
      m_leagues.TellChanges();
    });
  }
  // Either joins at once or leaves an application, depending on the league's CheckType. All
  // refusals come first, so they hold for both ways.
  void Apply(uint64_t id) {
    Leagues::Role& me = m_leagues.Mine();
    League& league = m_leagues.Find(id);
    const net::CSLeagueJoinCondition& needs = *league.Base().JoinCondition;
    RefuseMembers();
    Require(me.ApplyLeagueCnt < me.ApplyLeagueList.Max(), "he waits for enough of them");
    RefuseUnless(m_server.AskingPlayer().Level >= needs.Level, kTooLow);
    RefuseWhoHasLeft();
    RefuseUnless(HasRoom(league), kFull);
    // With CheckType 0 the league asks nobody, and no application is stored.
    if (needs.CheckType == 0) return Join(league);
    me.ApplyLeagueList[static_cast<size_t>(me.ApplyLeagueCnt++)] = id;
    m_leagues.TellRole();
    AwaitAnswer(id);
  }
  // Takes the player into a league that asks nobody: not the one that he has left, if there is another.
  void JoinAny() {
    RefuseMembers();
    RefuseWhoHasLeft();
    // Gives 0 for a player who has no entry yet.
    const uint64_t left = m_lastLeagues[m_server.Asking()];
    League* found = nullptr;
    for (const auto& league : m_leagues.All()) {
      const net::CSLeagueJoinCondition& needs = *league->Base().JoinCondition;
      const bool takesHim = needs.CheckType == 0 && m_server.AskingPlayer().Level >= needs.Level;
      // A league found earlier gives way only if it is the one he has left. If he left 101 and
      // 101, 102 and 103 all take him, 101 is found first, 102 replaces it and 103 changes
      // nothing. If 101 alone takes him, he goes back there.
      const bool isFirst = !found || found->Base().LeagueID == left;
      if (takesHim && HasRoom(*league) && isFirst) found = league.get();
    }
    // Also the answer when there is room but his level is too low for every league that asks
    // nobody.
    RefuseUnless(found != nullptr, kFull);
    Join(*found);
  }

  // Answers applications to the player's league. Players come in as long as there is room, and they have found no
  // other one since.
  void Answer(const net::CSLeagueApplyProcReq& asked) {
    m_leagues.Require(Leagues::kElder);
    League& league = m_leagues.Need();
    net::LeagueApplyData& waiting = *league.Data->LeagueApplyData;
    // The applications that remain are gathered in a new list, which replaces the old one after
    // the loop. So the loop never removes from the list it walks through.
    const auto all = MakeRef<net::LeagueApplyData>();
    for (int32_t i = 0; i < waiting.ApplyCnt; ++i) {
      const auto entry = waiting.ApplyList[static_cast<size_t>(i)];
      const uint64_t role = entry->RoleBaseData->RoleID;
      // Without IsAll only the named player is dealt with and all others go on waiting.
      if (asked.IsAll == 0 && role != asked.RoleID) {
        all->ApplyList.Set(static_cast<size_t>(all->ApplyCnt++), entry);
      } else if (asked.Proc == 1 && HasRoom(league) && m_leagues.NameOfLeagueWith(role).empty()) {
        auto& members = league.Members();
        const auto member = members.MemberList[static_cast<size_t>(members.MemberCnt++)];
        entry->RoleBaseData->CopyTo(member->RoleBaseData);
        member->Pos = Leagues::kMember;
        member->Online = entry->Online;
        member->LastOnlineTime = entry->LastOnlineTime;
        member->JoinTime = m_server.Now();
        league.Log(LEAGUE_LOG_TYPE_MEMBER_JOIN, m_server.Now(), {member->RoleBaseData->RoleName});
        Say(role, member->RoleBaseData->RoleName, Saying::NewMember);
      }
    }
    league.Data->LeagueApplyData = all;
    m_leagues.TellChanges();
  }
  // Now and then somebody else who has come far enough wants to join a player's league. He waits for an answer if
  // the league asks for that.
  void Attract() {
    constexpr uint32_t kBetween = 600;
    const uint32_t now = m_server.Now();
    // This runs every second, and the condition holds in one second out of 600. At 4500 the
    // remainder is 300, so somebody may come, and 4500 / 600 = 7 picks the player at place 7,
    // counted round the list.
    League* const league = now % kBetween == kBetween / 2 ? m_leagues.Own() : nullptr;
    // Only the leader's own turn counts, so a league with several players in it doesn't attract
    // one for each of them. Answer below also needs his rank.
    if (!league || m_leagues.OwnEntry().Pos != Leagues::kLeader) return;
    const OtherPlayer& player = OtherPlayers()[now / kBetween % OtherPlayers().size()];
    const net::CSLeagueJoinCondition& needs = *league->Base().JoinCondition;
    const bool isFarEnough = static_cast<int32_t>(player.Level) >= needs.Level;
    if (player.World != kThisServer || !isFarEnough || !HasRoom(*league)) return;
    // Adds nothing if he is in a league or waits already. The welcome below then finds no new
    // entry for him.
    AddApplication(*league, player.Role);
    if (needs.CheckType != 0) return;
    // Goes through Answer, so that he is logged and greeted like anybody whom the leader accepts
    // by hand.
    net::CSLeagueApplyProcReq welcome;
    welcome.RoleID = player.Role;
    welcome.Proc = 1;
    Answer(welcome);
  }
  // Replaces flag, totem and the whole join condition together, so a request has to carry the
  // values that shall stay as well.
  void Change(const net::CSLeagueChangeInfoReq& asked) {
    m_leagues.Require(Leagues::kDeputy);
    net::LeagueBaseData& base = m_leagues.Need().Base();
    base.LeagueFlag = asked.LeagueFlag;
    base.LeagueTotem = asked.LeagueTotem;
    asked.JoinCondition->CopyTo(base.JoinCondition);
    m_leagues.TellChanges();
  }
  // Positions count downwards: 1 leads, 4 is a plain member, and a smaller number stands higher.
  void Appoint(uint64_t role, uint32_t pos) {
    constexpr uint32_t kNoPlace = 21210159;
    m_leagues.Require(Leagues::kDeputy);
    Require(pos > 0 && pos <= Leagues::kMember, "there is no such position");
    RefuseUnless(HasPlace(m_leagues.Need(), static_cast<int32_t>(pos)), kNoPlace);
    const int32_t own = m_leagues.OwnEntry().Pos, next = static_cast<int32_t>(pos);
    net::LeagueMemberEntry& member = m_leagues.Member(m_leagues.Need(), role);
    // He may only give positions below his own, and only to those who stand below him. A deputy
    // (2) makes a member (4) an elder (3), but neither appoints another deputy nor moves one. A
    // leader can't give away 1 here either; that takes HandOver.
    RefuseUnless(own < next && own < member.Pos, kNoRight);
    // The old position decides what the log says: 4 to 3 is an appointment, 3 to 4 a move.
    const int32_t before = std::exchange(member.Pos, next);
    m_leagues.Need().Log(next < before ? LEAGUE_LOG_TYPE_APPOINT : LEAGUE_LOG_TYPE_MOVE_POS, m_server.Now(),
                         {m_server.AskingPlayer().Name, member.RoleBaseData->RoleName,
                          LeagueTables().GetLeaguePrivilegeConfig(next)->CareerName});
    m_leagues.TellChanges();
  }
  void Kick(uint64_t role) {
    // This comparison is the whole check of rank. It is strict, so nobody removes himself or an
    // equal, and an elder may remove plain members.
    RefuseUnless(m_leagues.Member(m_leagues.Need(), role).Pos > m_leagues.OwnEntry().Pos, kNoRight);
    m_leagues.Remove(m_leagues.Need(), role, LEAGUE_LOG_TYPE_KICK);
    m_leagues.TellChanges();
  }
  void HandOver(uint64_t role) {
    m_leagues.Require(Leagues::kLeader);
    // Whoever is not in the league is refused here, before any position changes. The old leader
    // then becomes a plain member, not a deputy.
    net::LeagueMemberEntry& next = m_leagues.Member(m_leagues.Need(), role);
    next.Pos = Leagues::kLeader;
    m_leagues.OwnEntry().Pos = Leagues::kMember;
    m_leagues.Need().Log(LEAGUE_LOG_TYPE_TRANSFER, m_server.Now(),
                         {m_server.AskingPlayer().Name, next.RoleBaseData->RoleName});
    m_leagues.TellChanges();
  }
  void Rename(const std::string& name) {
    constexpr uint32_t kPrice = 500;
    m_leagues.Require(Leagues::kDeputy);
    // Comes before the payment, so a name that is taken costs nothing.
    RefuseTaken(name);
    Pay(m_server, {kDiamonds, kPrice});
    m_leagues.Need().Base().LeagueName = name;
    m_leagues.Need().Log(LEAGUE_LOG_TYPE_RENAME, m_server.Now(), {m_server.AskingPlayer().Name, name});
    m_leagues.TellChanges();
  }

  // Puts the tester into a league without the checks and the price that players meet. He leaves
  // his present league first, and a new one is founded only if none has room.
  void Place(const GmWords& words) {
    if (m_leagues.Own()) m_leagues.Leave();
    League* const open = WithRoom();  // none once enough of them were dissolved
    League& league = open ? *open : m_leagues.Found("向日葵花园");
    const auto pos = static_cast<Leagues::Pos>(NumberIn(words, 0));
    // The member in the first place steps down for the tester.
    if (pos == Leagues::kLeader) league.Members().MemberList[0]->Pos = Leagues::kMember;
    // A second number in the line sets the league's level; without it the level is 3.
    league.Base().Level = static_cast<int32_t>(NumberIn(words, 1, 3));
    league.Data->LeagueApplyData = MakeRef<net::LeagueApplyData>();  // each tester finds the same applicants
    AddApplications(league);
    // Clears the time of his last leaving, so that RefuseWhoHasLeft doesn't hold him up
    // afterwards.
    m_leagues.Mine().LastLeaveTime = 0;
    m_leagues.Join(league, pos);
  }
  // Somebody answers the player's words in the league's chat, now and then.
  void Hear(const net::CSChatSpeakReq& said) {
    constexpr uint32_t kBetween = 60;
    constexpr const char* kAnswers[] = {"好的！", "我也这么想 [爱心]", "今天的联盟任务别忘了 [星星]"};
    uint32_t& last = m_answeredAt[m_server.Asking()];
    const uint32_t now = m_server.Now();
    // At most one answer a minute for each player. After an answer at 1000, words at 1059 get none
    // and words at 1060 do. A player without an entry has 0 here and is answered at once.
    if (net::CS_CHAT_TYPE{said.ChatType} != kChannel || now < last + kBetween) return;
    last = now;
    // The minute picks the words: 1060 / 60 = 17, and 17 % 3 = 2 takes the third.
    LetMemberSay(kAnswers[now / kBetween % std::size(kAnswers)], Saying::Words);
  }

  // Ends an application. False when it was answered already.
  bool EndApplication(uint64_t id) {
    Leagues::Role& me = m_leagues.Mine();
    int32_t left = 0;
    for (int32_t i = 0; i < me.ApplyLeagueCnt; ++i) {
      const uint64_t each = me.ApplyLeagueList[static_cast<size_t>(i)];
      // Closes the gap in place. left never overtakes i, so nothing is overwritten before it is
      // read: 5, 7, 9 without 7 becomes 5, 9 with a count of 2.
      if (each != id) me.ApplyLeagueList[static_cast<size_t>(left++)] = each;
    }
    // An unchanged count means that the id was not there, and then the player is told nothing.
    if (std::exchange(me.ApplyLeagueCnt, left) == left) return false;
    m_leagues.TellRole();
    return true;
  }

 private:
  static constexpr uint32_t kFull = 21210160;
  static constexpr auto kChannel = net::CS_CHAT_TYPE::CS_CHAT_LEAGUE;

  // For those who come in as plain members through a request or a leader's yes. Founders and
  // testers call Leagues::Join directly and so get no greeting.
  void Join(League& league) {
    m_lastLeagues[m_server.Asking()] = league.Base().LeagueID;
    m_leagues.Join(league, Leagues::kMember);
    Say(m_server.AskingRole(), m_server.AskingPlayer().Name, Saying::NewMember);
    LetMemberSay("[向日葵]", Saying::BigEmoji);
  }
  void Say(uint64_t role, const std::string& text, Saying how) {
    m_server.Of<Voices>().Say(role, kChannel, text, how);
  }
  // After a moment, one who is there and no player. Nobody: the league has none.
  void LetMemberSay(const std::string& text, Saying how) {
    constexpr double kMoment = 3;
    // The words are copied, because the caller's string may be gone after the wait. The league is
    // asked for only then, so somebody who has left meanwhile hears nothing.
    m_server.Later(kMoment, [=, this] {
      League* const league = m_leagues.Own();
      for (int32_t i = 0; league && i < league->Members().MemberCnt; ++i) {
        const net::LeagueMemberEntry& member = *league->Members().MemberList[static_cast<size_t>(i)];
        const uint64_t role = member.RoleBaseData->RoleID;
        // Players are passed over, since FindOtherPlayer knows only the made-up ones. The first of
        // those who is online speaks.
        if (member.Online != 0 && FindOtherPlayer(role)) return Say(role, text, how);
      }
    });
  }
  // Refuses players who have a league: one that they have applied to may just have taken them in.
  void RefuseMembers() { RefuseUnless(!m_leagues.Own(), kHasLeague); }
  // Also the name that his league has already: he would pay for nothing.
  void RefuseTaken(const std::string& name) {
    constexpr uint32_t kTaken = 20170026;
    // Compares exactly, unlike the search: "rose" is free while "Rose" is taken.
    const auto has = [&](const auto& league) { return league->Base().LeagueName == name; };
    RefuseUnless(std::ranges::none_of(m_leagues.All(), has), kTaken);
  }
  // A player who has left a league waits before he may join the next one.
  void RefuseWhoHasLeft() {
    constexpr uint32_t kWait = 21150078, kMinute = 60;
    const float wait = LeagueTables().GetFuncParam(ResDef::LeagueParamType::LEAGUE_DISSOLVE_OR_EXIT_CD);
    // For a time of 0 this lies far in the past, so he need not wait.
    const uint32_t until = m_leagues.Mine().LastLeaveTime + static_cast<uint32_t>(wait);
    if (until <= m_server.Now()) return;
    // Minutes are rounded up, so the player never reads 0: 61 seconds left give (61 + 59) / 60 =
    // 2, and 1 second gives 1.
    throw Refused(kWait, std::to_string((until - m_server.Now() + kMinute - 1) / kMinute) + "分钟");
  }
  void AwaitAnswer(uint64_t id) {
    constexpr double kSeconds = 20;
    m_server.Later(kSeconds, [this, id] { Decide(id); });
  }
  // A leader lets in a player who still waits, as long as there is room.
  void Decide(uint64_t id) {
    // The application ends before the league is looked for, so it is gone even if the league has
    // ended or filled up. One that was withdrawn makes EndApplication return false, and nobody
    // joins.
    if (m_leagues.Own() || !EndApplication(id)) return;
    for (const auto& league : m_leagues.All()) {  // it may have ended since
      if (league->Base().LeagueID == id && HasRoom(*league)) return Join(*league);
    }
  }
  League* WithRoom() {
    const auto found = std::ranges::find_if(m_leagues.All(), [](const auto& each) { return HasRoom(*each); });
    return found == m_leagues.All().end() ? nullptr : found->get();
  }
  // Plain members are limited by HasRoom alone, and a level without a row sets no limit here.
  static bool HasPlace(League& league, int32_t pos) {
    const auto level = LeagueTables().GetLeagueGradeConfig(league.Base().Level);
    if (!level || pos == Leagues::kMember) return true;
    int32_t count = 0;
    for (int32_t i = 0; i < league.Members().MemberCnt; ++i)
      count += league.Members().MemberList[static_cast<size_t>(i)]->Pos == pos;
    // Counted before the appointment, hence strictly less: with a limit of 2, one deputy leaves a
    // place and two leave none.
    return count < (pos == Leagues::kDeputy ? level->DeputyNumLimit : level->ElderNumLimit);
  }
  void AddApplications(League& league) {
    for (uint64_t role : {15001, 15006, 15007}) AddApplication(league, role);
  }
  // The role has to be one that FindOtherPlayer knows, as the result is used unchecked. Calling it
  // again for the same role adds no second entry.
  void AddApplication(League& league, uint64_t role) {
    if (!m_leagues.NameOfLeagueWith(role).empty()) return;
    net::LeagueApplyData& waiting = *league.Data->LeagueApplyData;
    for (int32_t i = 0; i < waiting.ApplyCnt; ++i) {
      if (waiting.ApplyList[static_cast<size_t>(i)]->RoleBaseData->RoleID == role) return;
    }
    net::LeagueApplyEntry& entry = *waiting.ApplyList[static_cast<size_t>(waiting.ApplyCnt++)];
    entry.ApplyTime = static_cast<int32_t>(m_server.Now());
    // Odd roles are shown as online: 15001 and 15007 are there, 15006 is not.
    entry.Online = role % 2;
    entry.LastOnlineTime = m_server.Now() - 5000;
    ShowPlayer(*entry.RoleBaseData, *FindOtherPlayer(role));
  }

  GameServer& m_server;
  Leagues& m_leagues;
  std::map<uint32_t, uint32_t> m_answeredAt;   // when a member answered each player in the chat, by account
  std::map<uint32_t, uint64_t> m_lastLeagues;  // the one that each player has joined last, by account
};
}  // namespace

void Page_leagues(GameServer& server) {
  // The handlers hold copies of this pointer. The timers inside Page keep only a plain this and
  // rely on those copies to keep it alive.
  auto page = std::make_shared<Page>(server);
  Leagues& leagues = Leagues::Of(server);
  server.OnNewDay([&leagues] { leagues.NewDay(); });
  server.EachDay([=] { page->Enter(); });
  server.OnRole([&leagues] { leagues.TellChanges(); });
  server.OnSecond([=, &leagues] {
    // Comes before TellChanges, so that a newcomer is told in the same second.
    page->Attract();
    leagues.TellChanges();  // of other players
  });
  server.Gm("league", [=](const GmWords& words) { page->Place(words); });
  server.Gm("kicked", [&leagues](const GmWords&) { leagues.Leave(); });

  Answer<net::CSRefreshLeagueListReq, net::CSRefreshLeagueListRes>(
      server, [&leagues](const auto&, auto& reply) { List(reply, leagues, ""); });
  Answer<net::CSSearchLeagueReq, net::CSSearchLeagueRes>(
      server, [&leagues](const auto& asked, auto& reply) { List(reply, leagues, asked.LeagueName); });
  Answer<net::CSGetLeagueDataReq, net::CSGetLeagueDataRes>(server, [&leagues](const auto& asked, auto& reply) {
    League& league = leagues.Find(asked.LeagueID);
    league.Data->LeagueBaseData->CopyTo(reply.LeagueBaseData);
    league.Data->LeagueMemberData->CopyTo(reply.LeagueMemberData);
  });
  Answer<net::CSCreateLeagueReq, net::CSCreateLeagueRes>(
      server, [=](const auto& asked, auto&) { page->Found(asked.LeagueName); });
  Answer<net::CSLeagueApplyReq, net::CSLeagueApplyRes>(
      server, [=](const auto& asked, auto&) { page->Apply(asked.LeagueID); });
  // The result is ignored: withdrawing an application that has been answered already is no error.
  Answer<net::CSLeagueCancleApplyReq, net::CSLeagueCancleApplyRes>(
      server, [=](const auto& asked, auto&) { page->EndApplication(asked.LeagueID); });
  Answer<net::CSLeagueRandEnterReq, net::CSLeagueRandEnterRes>(server,
                                                               [=](const auto&, auto&) { page->JoinAny(); });

  Answer<net::CSLeagueRenameReq, net::CSLeagueRenameRes>(
      server, [=](const auto& asked, auto&) { page->Rename(asked.LeagueName); });
  Answer<net::CSLeagueChangeNoticeReq, net::CSLeagueChangeNoticeRes>(server, [&leagues](const auto& asked, auto&) {
    leagues.Require(Leagues::kDeputy);
    leagues.Need().Base().LeagueNotice = asked.Notice;
    leagues.TellChanges();
  });
  Answer<net::CSLeagueChangeInfoReq, net::CSLeagueChangeInfoRes>(
      server, [=](const auto& asked, auto&) { page->Change(asked); });
  Answer<net::CSLeagueApplyProcReq, net::CSLeagueApplyProcRes>(
      server, [=](const auto& asked, auto&) { page->Answer(asked); });
  Answer<net::CSLeagueAppointReq, net::CSLeagueAppointRes>(
      server, [=](const auto& asked, auto&) { page->Appoint(asked.RoleID, asked.Pos); });
  Answer<net::CSLeagueKickReq, net::CSLeagueKickRes>(
      server, [=](const auto& asked, auto&) { page->Kick(asked.KickRoleID); });
  Answer<net::CSLeagueLeaderTransferReq, net::CSLeagueLeaderTransferRes>(
      server, [=](const auto& asked, auto&) { page->HandOver(asked.TransferRoleID); });
  Answer<net::CSLeagueLeaveReq, net::CSLeagueLeaveRes>(server, [&leagues](const auto&, auto&) {
    constexpr uint32_t kHandOverFirst = 21150081;  // to be read by a member whom the leader has just made his heir
    // Checked only here. The tester's line `kicked` calls Leave directly and so takes out a leader
    // too.
    RefuseUnless(leagues.OwnEntry().Pos != Leagues::kLeader, kHandOverFirst);
    leagues.Leave();
  });
  Answer<net::CSLeagueDissolveReq, net::CSLeagueDissolveRes>(server, [&leagues](const auto&, auto&) {
    leagues.Require(Leagues::kLeader);
    leagues.Dissolve();
  });
  // Only listens to what is said; the request itself is not answered here.
  server.After(net::CSChatSpeakReq::kCommand,
               [=](const Packet& said) { page->Hear(*Unpacked<net::CSChatSpeakReq>(said)); });
}

}  // namespace stand_in
