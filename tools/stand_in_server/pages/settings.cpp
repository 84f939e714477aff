// A player's name and body, gift codes, and his messages to the makers.
#include "base/text.h"
#include "config/rows/param.h"
#include "game/text/param_config_mgr.h"
#include "proto/result.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/days.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr uint32_t kTaken = 20170026, kNoCode = 20170007, kNotToday = 20170025;
constexpr uint32_t kGiftCodes = 1;  // an activity

// All counts requests, so one that changes both name and body adds 1 to each of the three. It
// alone decides whether a change is free.
struct Changes {
  uint32_t Names = 0, Bodies = 0, All = 0;
  bool HasUsedCode = false;
};

class Settings {
 public:
  explicit Settings(GameServer& server) : m_server(server) {}

  void Tell() {
    stand_in::Tell<net::CSSettingData>(m_server, [&](auto& notify) {
      const Changes& mine = Mine();
      notify.ChangeNameCnt = static_cast<uint16_t>(mine.Names);
      notify.ChangeBodyTypeCnt = static_cast<uint16_t>(mine.Bodies);
      notify.ChangePlayerInfoCnt = static_cast<uint16_t>(mine.All);
      notify.DailyChangePlayerInfoCnt = static_cast<uint16_t>(m_today.Mine());
    });
  }

  void Change(const net::CSChangePlayerInfoReq& asked) {
    using enum ResDef::FuncIdDef;
    GameServer::Role& me = m_server.AskingPlayer();
    Changes& mine = Mine();
    const bool isNewName = asked.RoleName != me.Name, isNewBody = asked.Sex != me.Sex;
    // Sending the present name and body again costs nothing and uses up neither the free change
    // nor one of today's.
    if (!isNewName && !isNewBody) return;  // the first change stays free
    RefuseUnless(m_today.Mine() < Param(ChangeNameDailyCnt), kNotToday);
    // This is the only name that counts as taken. Names of other accounts aren't compared.
    RefuseUnless(!isNewName || asked.RoleName != "Moss", kTaken);
    // The window shows one price, whatever the player changes.
    const uint32_t price = mine.All != 0 ? Param(ChangeNameMoney) : 0;
    // Payment comes after all refusals and before the first change, so a player who can't pay
    // keeps his name, body and counts.
    Pay(m_server, {Param(ChangeNameMoneyType), price});
    mine.Names += isNewName;
    mine.Bodies += isNewBody;
    ++mine.All;
    ++m_today.Mine();
    me.Name = asked.RoleName;
    me.Sex = asked.Sex;
    m_server.TellRole();
    Tell();
  }

  // The code that the news name, also in small letters, is worth something once.
  void Give(const std::string& code, net::CSBootyAwardList& rewards) {
    RefuseUnless(ToLower(code) == "garden", kNoCode);
    // A wrong code has been refused by now, so it doesn't use up the gift. The exchange marks it
    // as used while testing it.
    RefuseUnless(!std::exchange(Mine().HasUsedCode, true), kTakenAlready);
    AddReward(rewards, kGold, 0, 200);
    AddReward(rewards, kItem, 3003, 5);
    // The same list is handed out here and goes back in the reply, so the player sees just what he
    // got.
    GiveRewards(m_server, rewards);
  }

 private:
  static uint32_t Param(ResDef::FuncIdDef id) {
    return static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(id));
  }
  Changes& Mine() { return m_changes[m_server.Asking()]; }

  GameServer& m_server;
  std::map<uint32_t, Changes> m_changes;  // by account
  // Must stay below m_server, because members are set up in the order of their declaration and
  // this one needs the server.
  OfDay<uint32_t> m_today{m_server};      // how many
};
}  // namespace

void Page_settings(GameServer& server) {
  auto settings = std::make_shared<Settings>(server);
  server.OpenActivity(kGiftCodes);
  // The message contains today's count, so it has to go out again when a new day begins.
  server.EachDay([=] { settings->Tell(); });
  Answer<net::CSChangePlayerInfoReq, net::CSChangePlayerInfoRes>(
      server, [=](const auto& asked, auto&) { settings->Change(asked); });
  Answer<net::CSGetChannelGiftReq, net::CSGetChannelGiftRes>(
      server, [=](const auto& asked, auto& reply) { settings->Give(asked.Seq, *reply.BootyAwardList); });
  // The answer is the same for whatever was sent, and nothing is kept.
  server.AnswerWeb("https://service.example/feedback", [](const auto&) { return "ok"; });
}

}  // namespace stand_in
