// Without a league the player looks for one: he looks at it, applies, withdraws, founds his own. Then its town is
// open to him, until he is sent away.
#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "game/func_open/func_open_mgr.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "proto/league.h"
#include "proto/role.h"

namespace {
constexpr const char* kMain = "GameMainUI";
const std::string kList =
    "GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/LeaguePage/m_tfTopWidget/LeagueListUI/";

// Finds so many leagues by what he writes.
bool Finds(Walker& player, const std::string& name, int32_t count) {
  if (!player.Type(kList + "Case/m_inputFile", name)) return false;
  player.Press(Key::Enter);
  return player.Until([=] { return LeagueData().GetLeagueList().Count() == count; });
}

bool LooksAtLeagues(Walker& player) {
  if (!player.Until([] { return LeagueData().GetLeagueList().Count() == 6; })) return false;
  if (!Finds(player, "番茄", 1) || !Finds(player, "", 6) || !Finds(player, " 番茄", 1)) return false;
  const uint64_t id = LeagueData().GetLeagueList()[0]->LeagueID;
  if (!player.TapText(kMain, "申请") || !player.Until([=] { return LeagueData().CheckIsApplied(id); }))
    return false;
  if (!player.TapText(kMain, "撤回") || !player.Until([=] { return !LeagueData().CheckIsApplied(id); }))
    return false;
  LeagueNetMgr::Instance().GetLeagueDataReq(id);
  if (!player.Tap("LeagueDetailMessageUI/Back/m_btnClose")) return false;
  // A player who comes back to the tab finds there what he has searched for, until he empties the field.
  return player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT) && player.TapMain(ResDef::FuncType::FUNC_TYPE_LEAGUE) &&
         player.Wait(1) && LeagueData().GetLeagueList().Count() == 1 && Finds(player, "", 6);
}

// The player likes the second league in the ranking.
bool LikesOne(Walker& player) {
  const int32_t before = PlayerRankData().GetTodayLikeRemain();
  return player.Tap(kList + "m_btnRank") &&
         player.Tap(
             "LeagueRankUI/m_rectContainer/m_tfPageNode/LeagueFightRankPage/m_itemPodium/m_tfSecond/"
             "m_itemRankUIShowModel/Step/m_rectRankInfo/m_itemLike/m_btnLike") &&
         player.TapBeside("GetRewardUI") &&
         player.Until([=] { return PlayerRankData().GetTodayLikeRemain() == before - 1; }) &&
         player.Tap("LeagueRankUI/m_rectContainer/m_btnClose");
}

// A league lets the player in while he looks for a name of his own league.
bool IsLetIntoOne(Walker& player) {
  if (!player.TapText(kMain, "创建联盟") || !player.Until([] { return Walker::IsOpen("CreateLeagueUI"); }))
    return false;
  QexUtil::ExcuteGM("league 4");
  if (!player.Until([] { return LeagueData().HaveOwnLeagueData() && !Walker::IsOpen("CreateLeagueUI"); }))
    return false;
  QexUtil::ExcuteGM("kicked");
  return player.Until([] { return !LeagueData().HaveOwnLeagueData(); });
}

bool FoundsOne(Walker& player) {
  if (!player.TapText(kMain, "创建联盟") || !player.Tap("CreateLeagueUI/Back/m_btnCreate")) return false;
  if (!player.Read("请输入联盟名字")) return false;
  return player.Type("CreateLeagueUI/Back/m_inputNode", "豌豆之家") &&
         player.Tap("CreateLeagueUI/Back/m_btnCreate") &&
         player.Until([] { return LeagueData().HaveOwnLeagueData() && !Walker::IsOpen("CreateLeagueUI"); }) &&
         LeagueData().LeagueBaseData()->Fight > 0 &&
         ActorHelper::IsSelfRoleId(LeagueData().LeagueBaseData()->CreatorRoleData->RoleID);
}
}  // namespace

bool Walk_league(Walker& player) {
  for (const char* line : {"level 20", "addmoney 3 1000"}) QexUtil::ExcuteGM(line);
  constexpr auto kLeague = ResDef::FuncType::FUNC_TYPE_LEAGUE;
  if (!player.Until([] { return FuncOpenMgr::Instance().CheckFuncOpen(kLeague); }) ||
      !SeeWhatBattleBrought(player) || !player.TapMain(kLeague)) {
    return false;
  }
  if (!LooksAtLeagues(player) || !LikesOne(player) || !IsLetIntoOne(player) || !FoundsOne(player)) return false;
  player.Say("{0} is a league now.", LeagueData().LeagueBaseData()->LeagueName);
  QexUtil::ExcuteGM("kicked");
  return player.Until([] { return !LeagueData().HaveOwnLeagueData(); }) &&
         player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
