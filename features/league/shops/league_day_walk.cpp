// What members of a league do on a day: a task, research, the price of the gift, and the shop.
#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "game/event/IChatUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_systems.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/player_data.h"
#include "proto/league_member.h"

namespace {
bool Enters(Walker& player, LeagueTitleType building, const char* window) {
  OpenLeagueSystem(building);
  return player.Until([window] { return Walker::IsOpen(window); });
}
// The player writes to the others, as that is one of the tasks.
bool Speaks(Walker& player) {
  constexpr int32_t kTask = 8;
  GameEvent::Get<IChatUI>().ShowLeagueChat();
  return player.Type("ChatUI/m_rectContainer/m_itemInput/m_inputChat", "Good morning!") &&
         player.Tap("ChatUI/m_rectContainer/m_itemInput/m_btnSend") &&
         player.Until([] { return LeagueData().GetTaskEntry(kTask)->CompleteTime != 0; }) &&
         player.Tap("ChatUI/m_rectContainer/m_btnClose");
}
bool DoesTasks(Walker& player) {
  return Enters(player, LeagueTitleType::Mission, "LeagueMissionUI") &&
         player.TapText("LeagueMissionUI", "全部领取") && player.TapBeside("GetRewardUI") &&
         player.Until([] { return LeagueData().TaskActive() > 0 && !LeagueData().CheckHasTaskCanGet(); }) &&
         player.Tap("LeagueMissionUI/Panel/m_btnClose");
}
// A skill that can't be learned yet leads to the one that comes before it. What the player learns makes him
// stronger.
bool Researches(Walker& player) {
  const uint32_t strength = CurPlayer()->FightVal;
  const std::string tree =
      "LeagueTechTreeUI/m_rectContainer/Case/m_tfPageContent/LeaguePrivateSkillPage/m_scrollTree/m_tfContent/"
      "m_itemRow[3]/";
  const std::string tip = "LeagueSkillLvUpTipsUI/m_rectBg/";
  return Enters(player, LeagueTitleType::KeJi, "LeagueTechTreeUI") &&
         player.Tap(tree + "m_itemLevelTalentItem2/m_btnIconBg") && player.Tap(tip + "m_goGo/m_btnGo") &&
         player.Tap(tip + "m_btnLevelUp") && player.Until([] { return LeagueData().GetSkillLevel(1, 1) == 1; }) &&
         player.Until([=] { return CurPlayer()->FightVal > strength; }) &&
         player.TapBeside("LeagueSkillLvUpTipsUI") &&
         player.Tap("LeagueTechTreeUI/m_rectContainer/Case/m_btnClose");
}
bool Haggles(Walker& player) {
  const std::string store = "LeagueDiscountStoreUI/Bg/";
  return Enters(player, LeagueTitleType::KanYiDao, "LeagueDiscountStoreUI") &&
         player.Tap(store + "m_btnDiscount") && player.Until([] { return !LeagueData().IsCanPassPrice(); }) &&
         player.Tap(store + "m_btnBuy") && player.TapBeside("GetRewardUI") &&
         player.Until([] { return LeagueData().GetLeagueRoleData()->BuyDiscountGiftTime != 0; }) &&
         player.Tap(store + "m_btnClose");
}
}  // namespace

bool Walk_league_day(Walker& player) {
  for (const char* line : {"level 20", "addmoney 3 1000", "addmoney 22 500", "league 4 4"})
    QexUtil::ExcuteGM(line);
  if (!player.Until([] { return LeagueData().HaveOwnLeagueData() && CurPlayer()->Level() == 20; }) ||
      !SeeWhatBattleBrought(player))
    return false;
  if (!Speaks(player) || !DoesTasks(player) || !Researches(player) || !Haggles(player)) return false;
  player.Say("The price fell by {0}.", LeagueData().GetDiscountPrice());
  return Enters(player, LeagueTitleType::Shop, "LeagueShop") && player.Tap("LeagueShop/Case/m_btnClose");
}
