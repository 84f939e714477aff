#include "program/battle_moments.h"

#include <string>
#include <vector>

#include "battle/actor/actor_data.h"
#include "battle/actor/player_entity.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_view.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_native_step_debugger.h"
#include "config/rows/chapter.h"
#include "engine/ui/text.h"
#include "features/battle/after/look_at_news.h"
#include "game/net/game_client.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/team/team_sys.h"
#include "game/text/text_config_mgr.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kNormal = 1, kForTwo = 2001, kTower = 6201;  // chapters
constexpr const char* kQuestion = "CommonButtonTipUI";

bool SeesBattle() { return Walker::IsOpen("BattleMainUI") && !Walker::IsOpen("LoadingUI"); }
bool IsAsked() { return Walker::IsOpen(kQuestion); }
bool SaysYes(Walker& player) { return player.TapText(kQuestion, G::R(texts::kOk)); }
bool StartsChapter(int32_t chapter) {
  Features().StartChapter(chapter);
  return true;
}

// Waits until the player sees a battle. If he is asked whether he wants to go on with one, he says yes.
bool GetsIntoBattle(Walker& player) {
  const auto isSomewhere = [] { return SeesBattle() || IsAsked(); };
  return player.Until(isSomewhere) && (SeesBattle() || (SaysYes(player) && player.Until(&SeesBattle)));
}

// The server is away for longer than the game tries to connect by itself, so he is asked, and wants to go on.
bool ConnectsAgain(Walker& player) {
  constexpr const char* kLineIsLost = "Tip_NetDisconn";
  constexpr int32_t kTaps = 20;
  constexpr float kLong = 120;
  for (int32_t taps = 0; taps < kTaps; ++taps) {
    if (!player.Until([] { return SeesBattle() || Walker::IsOpen(kLineIsLost); }, kLong)) return false;
    if (SeesBattle()) return true;
    const auto isGone = [] { return !Walker::IsOpen(kLineIsLost); };
    if (!player.Tap("Tip_NetDisconn/m_rectBg/Buttons/m_btnReconnect") || !player.Until(isGone)) return false;
  }
  return false;
}

bool FindsPartner(Walker& player, const std::string& account) {
  if (!WalkInAgain(player, account)) return false;
  for (const char* line : {"level 20", "chapter 2", "addmoney 1 100", "partner"}) QexUtil::ExcuteGM(line);
  return player.Until([] { return Team().IsCurRoomHasOtherPlayers(); }) && SeeWhatBattleBrought(player);
}
bool EntersBattle(Walker& player, const std::string& account) {
  return WalkInAgain(player, account) && StartsChapter(kNormal) && player.Until(&SeesBattle);
}
bool LeavesBattle(Walker& player, const std::string& account) {
  return EntersBattle(player, account) && WalkOut(player) && WalkInAgain(player, account) &&
         player.Until(&IsAsked);
}

// Who is still in play keeps what he has planted.
constexpr float kFought = 2;  // seconds
bool Fights(Walker& player) {
  player.Wait(kFought);
  return true;
}
bool FightsOn(Walker& player) {
  if (!player.Until([] { return GameClient::Instance().IsEntered(); })) return false;
  player.Wait(1);
  return SeesBattle() && ShownBattle().GetBattleTime() > kFought;
}

// --- The end of a battle

bool GivesUp(Walker&) {
  BattleSys::Instance().StopBattle(true);
  return true;
}
bool Wins(Walker& player) {
  ShownBattle().Logic()->BattleFinish(true);
  return player.Until([] { return BattleSys::Instance().CurBattleState() != ClientBattleState::InBattle; });
}
bool SeesResult(Walker& player) {
  return player.Until([] { return Walker::IsOpen("BattleResultUI"); });
}
bool SeesStage(Walker& player, int32_t stage) {
  const auto isThere = [=] {
    const BattleSys& sys = BattleSys::Instance();
    return SeesBattle() && sys.CurBattleState() == ClientBattleState::InBattle &&
           sys.DataMgr.GetCurStage() == stage;
  };
  return GetsIntoBattle(player) && player.Until(isThere);
}
bool SeesNextStage(Walker& player) { return SeesStage(player, 2); }
bool EntersLastStage(Walker& player, const std::string& account) {
  return EntersBattle(player, account) && Wins(player) && SeesStage(player, 2) && Wins(player) &&
         SeesStage(player, 3);
}
bool SeesNextFloor(Walker& player) {
  const auto isThere = [] {
    const auto chapter = BattleSys::Instance().DataMgr.ShownChapter();
    return SeesBattle() && chapter && chapter->ChapterID == kTower + 1;
  };
  return GetsIntoBattle(player) && player.Until(isThere);
}
bool ComesHome(Walker& player) {
  return player.Until([] { return !Features().IsRunningBattle() && Walker::IsOpen("GameMainUI"); });
}

// --- Payments in a battle

uint32_t Diamonds() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND); }
constexpr uint32_t kOwned = 1000, kPrice = 30;
bool IsRich() {
  QexUtil::ExcuteGM(Format("addmoney 3 {0}", kOwned - Diamonds()).c_str());
  return true;
}

struct Offer {
  const char *Window, *Button, *Price;
  bool (*IsGiven)();
};
// The player pays. If that request was lost with the line, he pays again; he may tap up to kTaps times.
bool PaysOnce(Walker& player, const Offer& offer, void (*meanwhile)()) {
  constexpr int32_t kTaps = 10;
  const auto isGiven = [&] { return SeesBattle() && GameClient::Instance().IsEntered() && offer.IsGiven(); };
  if (!GetsIntoBattle(player)) return false;
  for (int32_t taps = 0; taps < kTaps && !player.Until(isGiven, 2); ++taps) {
    Walker::IsOpen(offer.Window) ? void(player.Tap(offer.Button)) : meanwhile();
  }
  if (isGiven() && Diamonds() == kOwned - kPrice) return true;
  player.Say("He has {0} of {1} diamonds left.", Diamonds(), kOwned);
  return false;
}

// Taps the button of the offer, and checks that the player pays the price on it: a second offer may be dearer.
bool PaysPriceOf(Walker& player, const Offer& offer) {
  const uint32_t owned = Diamonds();
  const auto window = UISys::Mgr().GetUIWindowByType(offer.Window);
  const std::string price = window->m_go->Find(offer.Price)->Get<Label>()->GetText();
  if (!player.Tap(offer.Button) || !player.Until([=] { return Diamonds() < owned; })) return false;
  if (price == std::to_string(owned - Diamonds())) return true;
  player.Say("In {0}, what is offered for {1} costs {2}.", offer.Window, price, owned - Diamonds());
  return false;
}

constexpr Offer kRevival{"BattleReliveUI", "BattleReliveUI/m_rectContainer/Choices/m_btnComfirm",
                         "m_rectContainer/Choices/m_btnComfirm/m_textNum",
                         [] { return OwnBattlePlayer() && OwnBattlePlayer()->ReliveNum == 1; }};
void Die() { OwnBattlePlayer()->MainPlayerEntity()->Data->SetHP(0, false); }
bool Dies(Walker& player, const std::string& account) {
  if (!EntersBattle(player, account) || !IsRich()) return false;
  Die();
  return player.Until([] { return Walker::IsOpen(kRevival.Window) && Diamonds() == kOwned; });
}

// Pays for a revival in two stages, for a revived player wins the stage. Each revival may be dearer than the last
// one.
bool PaysWhatHeSees(Walker& player) {
  for (int32_t stage : {2, 3}) {
    if (!SeesStage(player, stage)) return false;
    OwnBattlePlayer()->MaxReliveNum = stage;  // the chapters of the stand-in server allow fewer
    const auto isOffered = [] {
      Die();
      return Walker::IsOpen(kRevival.Window);
    };
    if (!player.Until(isOffered) || !PaysPriceOf(player, kRevival)) return false;
  }
  return true;
}

bool HasDrawnOnce() {
  constexpr auto kKey = BattleCore::BattleParamFuncIdDef::StartRandomSkillCnt;
  return OwnBattlePlayer() && BattleCore::GetReRandSkillCnt(*OwnBattlePlayer(), static_cast<int32_t>(kKey)) == 1;
}
constexpr Offer kSkills{"BattleChapterRandomSkillUI", "BattleChapterRandomSkillUI/m_rectContainer/m_btnRandom",
                        "m_rectContainer/m_btnRandom/m_goCost/m_textCostCnt", &HasDrawnOnce};
bool SeesSkills(Walker& player) {
  return player.Until([] { return Walker::IsOpen(kSkills.Window) && !Walker::IsOpen("LoadingUI"); });
}
bool EntersTower(Walker& player, const std::string& account) {
  if (!WalkInAgain(player, account)) return false;
  QexUtil::ExcuteGM("level 12");
  return IsRich() && StartsChapter(kTower) &&
         player.Until([] { return Walker::IsOpen(kSkills.Window) && Diamonds() == kOwned; });
}

const Moment kMoments[] = {
    {"A battle begins", &WalkInAgain, [](Walker&) { return StartsChapter(kNormal); }, 1, 5, &GetsIntoBattle},
    {"A team's battle begins", &FindsPartner, [](Walker&) { return StartsChapter(kForTwo); }, 1, 4,
     &GetsIntoBattle},
    {"A battle goes on", &LeavesBattle, &SaysYes, 0, 3, &GetsIntoBattle},
    {"The first battle begins", &WalkToName, &GiveName, 5, 14, &GetsIntoBattle, {"restart"}, true},
    {"The first battle begins once he has connected again",
     &WalkToName,
     &GiveName,
     5,
     14,
     &ConnectsAgain,
     {"away"},
     true},
    {"A stage goes on", &EntersBattle, &Fights, 0, 0, &FightsOn, {"close"}},
    {"The next stage begins", &EntersBattle, &Wins, 0, 5, &SeesNextStage},
    {"Who wins the last stage sees the result", &EntersLastStage, &Wins, 0, 5, &SeesResult},
    {"Who logs out with the result sees it later", &EntersLastStage, &Wins, 0, 0, &SeesResult, {"silence"}},
    {"Who logs out with the result of a stage can go on", &EntersBattle, &Wins, 0, 0, &SeesNextStage, {"silence"}},
    {"The next floor of a tower begins", &EntersTower, &Wins, 0, 7, &SeesNextFloor},
    {"Who gives up sees the result", &EntersBattle, &GivesUp, 0, 3, &SeesResult},
    {"Who gives up between two stages comes home", &EntersBattle,
     [](Walker& player) { return Wins(player) && GivesUp(player); }, 0, 3, &ComesHome},
    {"Who has paid is revived",
     &Dies,
     [](Walker& player) { return player.Tap(kRevival.Button); },
     0,
     3,
     [](Walker& player) { return PaysOnce(player, kRevival, &Die) && PaysWhatHeSees(player); },
     {"close", "restart", "leave"},
     false,
     true},
    {"Who has paid gets other skills",
     &EntersTower,
     [](Walker& player) { return player.Tap(kSkills.Button); },
     0,
     3,
     [](Walker& player) {
       return PaysOnce(player, kSkills, [] {}) && SeesSkills(player) && PaysPriceOf(player, kSkills);
     },
     {"close", "restart", "leave"},
     false,
     true},
};
}  // namespace

std::span<const Moment> BattleMoments() { return kMoments; }
