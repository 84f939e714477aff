/*
 * Keeps a list of contacts for each account and answers the pages about friends from it: lists,
 * applications, blocks, gifts of stamina and the cards of players. The bond of a contact decides
 * in which list he appears, so most requests change bonds or marks in the asking player's list and
 * then tell him the lists anew. The other players are not real and answer late: Give() and Apply()
 * leave marks, and GiveBack() and Agree() act on them after some seconds, or on his return if he
 * has left by then.
 */
#include <algorithm>
#include <utility>

#include "config/rows/param.h"
#include "config/tables/res_dictionary.h"
#include "proto/fashion.h"
#include "proto/friend.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/days.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/gear.h"
#include "tools/stand_in_server/leagues.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/other_players.h"

namespace stand_in {
namespace {
constexpr uint32_t kUnknownName = 20160040;

// A contact as one account sees him: what other pages may know, too, is in the base, and the state
// of gifts and applications is here.
struct Contact : Acquaintance {
  bool GivesFirst = false;  // stamina, each day; all others give some back
  // Takes its start from the field above, which therefore has to be declared first: a contact
  // written with `true` has a gift waiting from the beginning.
  bool HasGift = GivesFirst;
  // 0 or 1, since Give() lets through one gift a day.
  uint16_t GiftsToHim = 0;
  bool IsGrateful = false;  // for one, and gives some back soon
  bool IsAsked = false;     // to become a friend, and agrees soon

  // Dereferences without a check, so contacts may be made just for roles that FindOtherPlayer
  // knows. Meet() sees to that.
  const OtherPlayer& Who() const { return *FindOtherPlayer(Role); }
};

// The players whom everybody knows at first.
const std::vector<Contact> kKnown = {
    {{15001, 0, Bond::Friend}, true}, {{15002, 0, Bond::Friend}, true}, {{15003, 200, Bond::Friend}},
    {{15004, 0, Bond::Applies}},      {{15005, 26, Bond::Applies}},     {{15006, 0, Bond::Stranger}},
    {{15007, 1, Bond::Stranger}},     {{15008, 500, Bond::Blocked}},
};
// Copied for each new account. It is built from kKnown when the program starts, so it has to stay
// below it in this file.
const std::vector<Contact> kPlayers = [] {
  std::vector<Contact> all = kKnown;
  for (const OtherPlayer& each : OtherPlayers()) {
    const bool isKnown =
        std::any_of(kKnown.begin(), kKnown.end(), [&](auto& known) { return known.Role == each.Role; });
    // Spreads the players over online (0), one and two hours away: 6005 % 3 = 2, so that one left
    // two hours ago.
    const auto hoursAway = static_cast<uint32_t>(each.Role % 3);
    if (!isKnown) all.push_back({{each.Role, hoursAway, Bond::Stranger}});
  }
  return all;
}();

void Fill(net::CSRoleBaseShowData& shown, const Contact& player, uint32_t now) {
  ShowPlayer(shown, player.Who());
  // The time moves along with the clock: who is 26 hours away has always left 93600 seconds before
  // now.
  shown.LastLogoutTime = now - player.HoursAway * 3600;
}
void Fill(net::CSOneFriendData& shown, const Contact& player, uint32_t now) {
  Fill(*shown.RoleBaseData, player, now);
  shown.IsOnline = player.HoursAway == 0;
  shown.SendCnt = player.GiftsToHim;
}

// One object serves all accounts. Apart from NewDay(), the methods that touch contacts work on the
// list of the player who is asking, which Mine() finds.
class Friends {
 public:
  explicit Friends(GameServer& server) : m_server(server) {}

  // Everybody may give stamina again, and the same friends have given some.
  void NewDay() {
    // Goes through every account and not through Mine(), because a new day belongs to no single
    // player.
    for (auto& [uin, players] : m_players) {
      for (Contact& each : players) {
        each.GiftsToHim = 0;
        // A gift that wasn't fetched stays, but doesn't become two. Those who don't give first
        // need a new gift from the player before they give again.
        each.HasGift = each.HasGift || each.GivesFirst;
      }
    }
  }

  // Copies just the base part of each contact, so other pages can't change the list.
  std::vector<Acquaintance> All() { return {Mine().begin(), Mine().end()}; }
  void TellFriends() {
    Tell<net::CSFriendDataRes>(m_server, [&](auto& notify) {
      notify.IsAll = 1;
      // Counts the gifts to all contacts, whatever they are now, so deleting a friend doesn't
      // lower today's total.
      for (const Contact& each : Mine())
        notify.SendTotalCnt = static_cast<uint16_t>(notify.SendTotalCnt + each.GiftsToHim);
      notify.GetTiLiVal = m_received.Mine();
      FillAll(notify.FriendData, notify.FriendCnt, Bond::Friend);
    });
  }
  void TellApplications() {
    Tell<net::CSFriendApplyListRes>(m_server, [&](auto& notify) {
      notify.IsAll = 1;
      FillAll(notify.ApplyList, notify.ApplyCnt, Bond::Applies);
    });
  }
  // Each time the next strangers, until he has seen all of them.
  void TellRecommended() {
    Tell<net::CSFriendRecommendRes>(m_server, [&](auto& notify) {
      constexpr size_t kMost = 10;
      std::vector<Contact> strangers = Mine();
      std::erase_if(strangers, [](const Contact& each) { return each.Is != Bond::Stranger; });
      // Grows without end and is taken modulo the number of strangers. With 25 of them, the calls
      // show 0 to 9, 10 to 19, then 20 to 24 and 0 to 4. Without strangers the loop isn't entered,
      // so nothing is divided by 0.
      size_t& next = m_recommended[m_server.Asking()];
      for (size_t i = 0; i < std::min(kMost, strangers.size()); ++i)
        Fill(*notify.RecommendFriendList[notify.PlayerCnt++], strangers[next++ % strangers.size()],
             m_server.Now());
    });
  }
  void TellBlocked() {
    Tell<net::CSQueryBlackListDataRes>(
        m_server, [&](auto& notify) { FillAll(notify.BlackList, notify.BlackListCnt, Bond::Blocked); });
  }
  void TellGifts() {
    Tell<net::CSFriendTiLiListRes>(m_server, [&](auto& notify) {
      notify.IsAll = 1;
      for (const Contact& each : Mine()) {
        // Leaves the lambda alone: the message still goes out, with as many gifts as fit. The
        // others show up once some have been fetched.
        if (notify.PlayerCnt == notify.FriendList.Max()) return;
        if (!each.HasGift || each.Is != Bond::Friend) continue;
        net::CSFriendTiLiData& gift = *notify.FriendList[notify.PlayerCnt++];
        Fill(*gift.RoleBaseData, each, m_server.Now());
        gift.IsOnline = each.HoursAway == 0;
        gift.RecvCnt = 1;
      }
    });
  }

  // The card of a player, which everybody may see. The clothes of others go with their heads.
  std::string Card(uint64_t role) {
    const std::string league = Leagues::Of(m_server).NameOfLeagueWith(role);
    if (role == m_server.AskingRole()) return m_server.OwnCard(league);
    const OtherPlayer* found = FindOtherPlayer(role);
    return Packed<net::CSRoleDetailRes>([&](net::CSRoleDetailRes& reply) {
      // The client gets an answer with an error code here, since the player may have been looked
      // up by a role that nobody has.
      if (!found) return void(reply.Result->Ret = kUnknownName);
      const OtherPlayer& player = *found;
      net::CSRoleBaseData& base = *reply.RoleData->BaseData;
      base.RoleID = player.Role;
      base.RoleNO = 1;
      base.WorldID = player.World;
      base.Uin = static_cast<uint32_t>(player.Role);
      base.RoleName = player.Name;
      base.LeagueName = league;
      base.Sex = base.HeadSex = player.Sex;
      base.Level = static_cast<uint16_t>(player.Level);
      base.FightVal = player.Fight;
      base.Head = player.Head;
      base.HeadFrame = static_cast<int32_t>(player.HeadFrame);
      reply.RoleData->LikeCnt = LikesOf(player, m_server);
      base.TitleID = player.Title;
      ShowProgress(*reply.RoleData, player);
      Dress(*reply.RoleData->EquipData, player.Level);
      ShowPlants(*reply.RoleData->ShowPlantData, player);
      constexpr uint32_t kFirstBackground = 31, kBackgrounds = 3;
      // Picks one of three by level: level 50 gives 31 + 50 % 3 = 33.
      const uint32_t background = kFirstBackground + player.Level % kBackgrounds;
      reply.RoleData->FashionData->FashionCount = 3;
      for (auto [at, skin] : {std::pair{0, ClothesOf(player)}, {1, WeaponOf(player)}, {2, background}}) {
        net::CSFashionEntry& entry = *reply.RoleData->FashionData->FashionList[static_cast<size_t>(at)];
        entry.FashionID = static_cast<int32_t>(skin);
        entry.IsWear = entry.StarLevel = 1;
      }
    });
  }
  void Give(uint64_t role) {
    constexpr double kUntilThanks = 10;
    int32_t given = 0;
    for (Contact& each : Mine()) {
      // The role 0 means all friends, here as in Receive() and Change().
      bool isMeant = each.Is == Bond::Friend && (role == 0 || each.Role == role);
      // The exchange both asks whether he got a gift today and notes this one. It has to stay
      // behind `!isMeant ||`, or contacts who aren't meant would be marked as well.
      if (!isMeant || std::exchange(each.GiftsToHim, 1) != 0) continue;
      // Who gives first each day doesn't thank in addition.
      each.IsGrateful = !each.GivesFirst;
      ++given;
    }
    // Told before the return below, so that a repeated request still brings the list.
    TellFriends();
    if (given == 0) return;
    for (const auto& hear : m_server.Of<Deeds>().AfterGifts) hear(given);
    // GiveBack() works on Mine(), so the delayed call relies on running for the same player.
    m_server.Later(kUntilThanks, [this] { GiveBack(); });
  }
  // Also when the player comes back: he may have left before his friends could thank him.
  void GiveBack() {
    for (Contact& each : Mine()) {
      // The mark is cleared first and in any case: who is no longer a friend gives nothing, now or
      // later, and a second call finds nothing to do.
      if (std::exchange(each.IsGrateful, false) && each.Is == Bond::Friend) each.HasGift = true;
    }
    TellGifts();
  }
  void Receive(uint64_t role) {
    const int32_t most = Limit(ResDef::FriendFuncIdDef::DailyTiLiMaxCnt);
    uint16_t& received = m_received.Mine();
    // At the limit the whole request is refused; below it, the loop takes what still fits.
    RefuseUnless(received < most, kNoneToday);
    for (Contact& each : Mine()) {
      bool isMeant = role == 0 || each.Role == role;
      // The limit is tested before the exchange, so gifts beyond it keep their mark for another
      // day. With room for two and five gifts waiting, two are taken and three stay.
      if (!isMeant || received >= most || !std::exchange(each.HasGift, false)) continue;
      ++received;
      GiveMoney(m_server, kStamina, Limit(ResDef::FriendFuncIdDef::SendTiLiVal));
    }
    TellFriends();  // with how many were received today
  }
  void Search(const std::string& name, net::CSOneFriendData& found) {
    const OtherPlayer* player = OtherPlayerNamed(name);
    RefuseUnless(player != nullptr, kUnknownName);
    // Puts him into the list if he isn't there, so the search in the next line finds him.
    Meet(player->Role);
    Fill(found, *std::ranges::find(Mine(), player->Role, &Contact::Role), m_server.Now());
  }
  // The player whom this one asks agrees when he has seen it.
  void Apply(uint64_t role) {
    constexpr double kSeconds = 10;
    constexpr uint32_t kIsBlocked = 20070016;
    // 0 stands for everyone in other requests, but an application needs one person.
    Require(role != 0, "nobody is asked");
    Meet(role);
    const auto isBlocked = [role](const Contact& each) { return each.Role == role && each.Is == Bond::Blocked; };
    RefuseUnless(std::ranges::none_of(Mine(), isBlocked), kIsBlocked);
    // `|=` keeps the marks of earlier applications that still wait. The first timer to run out
    // answers all of them together.
    for (Contact& each : Mine()) each.IsAsked |= each.Role == role;
    m_server.Later(kSeconds, [this] {
      Agree();
      TellApplications();  // who has applied to him, too, no longer waits for an answer
    });
  }
  // Also when the player comes back: he may have left before they could answer.
  void Agree() {
    for (Contact& each : Mine()) {
      // Looked at when he answers, not when he was asked: whom the player has blocked in the
      // meantime stays blocked.
      const bool canAgree = each.Is == Bond::Stranger || each.Is == Bond::Applies;
      if (std::exchange(each.IsAsked, false) && canAgree) each.Is = Bond::Friend;
    }
    TellFriends();
  }
  // Answers an application: 1 and 3 refuse it, 2 and 4 accept it; the role 0 means all.
  void AnswerApplication(uint8_t how, uint64_t role) {
    // Just the parity counts, so 0 accepts as well. Bonds other than an application stay as they
    // are.
    Change(role, Bond::Applies, how % 2 == 0 ? Bond::Friend : Bond::Stranger);
  }
  void Delete(const net::CSFriendDelReq& request) {
    Require(request.DelRoleIDCnt > 0, "no friends to delete");
    for (uint32_t i = 0; i < request.DelRoleIDCnt; ++i) {
      // Each call tells the lists again, so three deleted friends bring them three times.
      Change(request.DelRoleIDList[i], Bond::Friend, Bond::Stranger);
    }
  }
  void Block(uint64_t role, bool isBlocked) {
    // Somebody who isn't in the list yet can be blocked, too.
    Meet(role);
    for (Contact& each : Mine()) {
      // The old bond isn't remembered: a friend who is blocked and then unblocked is a stranger.
      if (each.Role == role) each.Is = isBlocked ? Bond::Blocked : Bond::Stranger;
    }
    TellFriends();
    TellApplications();
    TellBlocked();
  }

 private:
  static int32_t Limit(ResDef::FriendFuncIdDef which) {
    static ResDictionary<int32_t, ResDef::FriendParamConfig> limits{&ResDef::FriendParamConfig::FuncID};
    const auto row = limits.TryGetValue(static_cast<int32_t>(which), true);
    // Without a row the limit is 0, and Receive() then refuses every gift.
    return row ? static_cast<int32_t>(row->FuncVal) : 0;
  }
  // Those whom the player knows. A new player knows nobody, but two want to know him.
  std::vector<Contact>& Mine() {
    // Copies kPlayers just for an account that has no list yet. The map doesn't move its lists, so
    // the reference returned stays good when other accounts are added.
    const auto [mine, isNew] = m_players.try_emplace(m_server.Asking(), kPlayers);
    if (isNew && m_server.AskingPlayer().IsNewcomer) {
      for (Contact& each : mine->second) {
        // Replaces the whole contact, which also takes away the gift of those who give first. The
        // two who have applied stay as they are.
        if (each.Is != Bond::Applies) each = {{each.Role, each.HoursAway, Bond::Stranger}};
      }
    }
    return mine->second;
  }
  // The player knows a member of a league, or a neighbour, once he turns to him.
  void Meet(uint64_t role) {
    std::vector<Contact>& all = Mine();
    const bool isKnown = std::ranges::any_of(all, [role](const Contact& each) { return each.Role == role; });
    // An unknown role adds nothing. Adding may move the contacts in memory, so call this before
    // taking references to any of them.
    if (!isKnown && FindOtherPlayer(role)) all.push_back({{role, 2, Bond::Stranger}});
  }
  // Fills in those who are to the player what `bond` says.
  void FillAll(auto& list, auto& count, Bond bond) {
    for (const Contact& each : Mine()) {
      if (each.Is == bond) Fill(*list[count++], each, m_server.Now());
    }
  }
  void Change(uint64_t role, Bond from, Bond to) {
    for (Contact& each : Mine()) {
      // `from` guards the change: deleting somebody who isn't a friend, or answering somebody who
      // hasn't applied, does nothing.
      if (each.Is == from && (role == 0 || each.Role == role)) each.Is = to;
    }
    TellFriends();
    TellApplications();
  }

  GameServer& m_server;
  std::map<uint32_t, std::vector<Contact>> m_players;  // by account
  OfDay<uint16_t> m_received{m_server};                // gifts
  std::map<uint32_t, size_t> m_recommended;            // how many strangers
};
}  // namespace

void Page_friends(GameServer& server) {
  auto all = std::make_shared<Friends>(server);
  server.Of<Friendships>().All = [=] { return all->All(); };
  server.OnNewDay([=] { all->NewDay(); });
  // Makes up for the timers that ran out while the player was away. Both calls also tell their
  // lists when nothing was waiting, so he has them from the start.
  server.EachDay([=] {
    all->Agree();
    all->GiveBack();
  });
  server.Hear(net::CSFriendDataReq::kCommand, [=](const Packet&) { all->TellFriends(); });
  server.Hear(net::CSFriendRecommendReq::kCommand, [=](const Packet&) { all->TellRecommended(); });
  server.Hear(net::CSFriendTiLiListReq::kCommand, [=](const Packet&) { all->TellGifts(); });
  server.Hear(net::CSFriendApplyListReq::kCommand, [=](const Packet&) { all->TellApplications(); });
  server.Hear(net::CSQueryBlackListDataReq::kCommand, [=](const Packet&) { all->TellBlocked(); });
  server.Answer(net::CSRoleDetailReq::kCommand, net::CSRoleDetailRes::kCommand,
                [=](const Packet& asked) { return all->Card(Unpacked<net::CSRoleDetailReq>(asked)->RoleID); });
  Answer<net::CSFriendSendTiLiReq, net::CSFriendSendTiLiRes>(
      server, [=](const auto& asked, auto&) { all->Give(asked.RoleID); });
  Answer<net::CSFriendGetTiLiReq, net::CSFriendGetTiLiRes>(server, [=](const auto& asked, auto& reply) {
    all->Receive(asked.RoleID);
    reply.GetedRoleID = asked.RoleID;
  });
  Answer<net::CSFriendDelReq, net::CSFriendDelRes>(server, [=](const auto& asked, auto& reply) {
    all->Delete(asked);
    reply.DelRoleIDCnt = asked.DelRoleIDCnt;
    reply.DelRoleIDList = asked.DelRoleIDList;
  });
  Answer<net::CSFriendSearchReq, net::CSFriendSearchRes>(
      server, [=](const auto& asked, auto& reply) { all->Search(asked.Name, *reply.SearchRoleData); });
  Answer<net::CSFriendApplyReq, net::CSFriendApplyRes>(
      server, [=](const auto& asked, auto&) { all->Apply(asked.ApplyRoleID); });
  Answer<net::CSFriendApplyProcReq, net::CSFriendApplyProcRes>(server, [=](const auto& asked, auto& reply) {
    all->AnswerApplication(asked.Proc, asked.RoleID);
    reply.Proc = asked.Proc;
    reply.RoleID = asked.RoleID;
  });
  Answer<net::CSAddBlackListReq, net::CSAddBlackListRes>(
      server, [=](const auto& asked, auto&) { all->Block(asked.RoleID, true); });
  Answer<net::CSDelBlackListReq, net::CSDelBlackListRes>(
      server, [=](const auto& asked, auto&) { all->Block(asked.RoleID, false); });
}

}  // namespace stand_in
