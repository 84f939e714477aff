// The player uses the free ticket of the day, leaves a battle without an end together with his partner, and sees
// their place among other teams. Then he leaves his partner for the room of chapters.
#include "client/battle/control/battle_sys.h"
#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/team/team_sys.h"
#include "game/text/text_config_mgr.h"
#include "proto/rank.h"

namespace {
using ResDef::FuncType;
constexpr uint32_t kTicket = 3830;
const std::string kRoom = "EmTeamworkUI/m_rectContainer/",
                  kStart = kRoom + "m_itemButtons/m_goCaptainBtnGroup/m_btnChallenge";

int32_t Tickets() { return ActorHelper::GetItemCountByItemId(kTicket); }

bool SeesRanking(Walker& player) {
  constexpr auto kDaily = static_cast<int32_t>(net::CSRankIDCommonList::RANKID_TEAM_HELL_DAILY);
  return player.Tap(kRoom + "Head/m_btnRank") && player.Until([] {
    const auto ranking = GetRanking(kDaily);
    return ranking && ranking->SelfRanking > 0;
  }) && player.Tap("EmTeamRankUI/m_rectContainer/Best/m_itemLike/m_btnLike") &&
         player.TapBeside("GetRewardUI") && !PlayerRankData().CheckRankRedPoint(kDaily) &&
         player.Tap("EmTeamRankUI/m_rectContainer/m_btnClose");
}
}  // namespace

bool Walk_team_hell(Walker& player) {
  for (const char* line : {"level 20", "addmoney 1 100"}) QexUtil::ExcuteGM(line);
  const auto isOpen = [] { return FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_TEAM_HELL); };
  if (!player.Until(isOpen) || !SeeWhatBattleBrought(player) || !player.TapMain(FuncType::FUNC_TYPE_TEAM_HELL) ||
      !player.Tap(kRoom + "Head/m_btnTicket") || !player.TapBeside("GetRewardUI") || Tickets() != 1)
    return false;
  QexUtil::ExcuteGM("partner 15002 10001");
  if (!player.Until([] { return Team().IsCurRoomHasOtherPlayers(); }) || !player.Tap(kStart) ||
      !player.Until([] { return Walker::IsOpen("BattleMainUI"); }, 120) || Tickets() != 0)
    return false;
  BattleSys::Instance().BackToHome();
  if (!player.Until([] { return Walker::IsOpen("EmTeamworkUI") && !Walker::IsOpen("LoadingUI"); })) return false;
  QexUtil::ExcuteGM("wave 22");
  if (!SeesRanking(player)) return false;
  player.Say("The two have their place among other teams.");
  return player.Tap(kRoom + "m_btnClose") && player.TapMain(FuncType::FUNC_TYPE_TEAM_WORK) &&
         player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk)) && player.Until([] {
           const bool playsChapters =
               TeamSys::TryGetTeamPlayTypeByChapterID(Team().CurSelectCpInfo().ChapterID) == TeamPlayType::Team;
           return Walker::IsOpen("TeamworkUI") && !Team().IsHasRoom() && playsChapters;
         }) &&
         player.Tap("TeamworkUI/m_rectContainer/m_btnClose");
}
