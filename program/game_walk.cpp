#include "program/game_walk.h"

#include <algorithm>
#include <optional>

#include "base/file.h"
#include "base/number.h"
#include "battle/player/player_view.h"
#include "client/audio/audio_sys.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_native_step_debugger.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "core/log/vq_logger.h"
#include "core/resources/vq_resources.h"
#include "core/service/key_store.h"
#include "core/settings/settings.h"
#include "engine/ui/stage.h"
#include "engine/web/curl_web.h"
#include "features/battle/after/look_at_news.h"
#include "features/battle/main/battle_walk.h"
#include "features/main/guide/follow_guide.h"
#include "game/advert/ad_data_mgr.h"
#include "game/net/game_client.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/shop/charge.h"
#include "game/text/text_config_mgr.h"
#include "program/broken_lines.h"
#include "program/changed_accounts.h"
#include "program/climb.h"
#include "program/late_answers.h"
#include "program/missing_answers.h"
#include "program/offline_taps.h"
#include "program/random_taps.h"
#include "program/shell/base_lib_mgr.h"
#include "program/shell/game_layouts.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"
#include "proto/battle_request.h"
#include "proto/chapter_run.h"
#include "proto/game_play.h"
#include "proto/login.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/payments.h"
#include "ui/window/ui_sys.h"

namespace {
class Walk : Walker {
 public:
  explicit Walk(const std::string& bundles) {
    if (Settings::Has("stand_in")) {
      m_standIn.emplace(OpenedFile(Settings::Get("stand_in")).ReadAll());
      Say("The stand-ins of this machine serve.");
    } else {
      Web::Use(MakeCurlWeb());
    }
    Stage::Open();
    bundles.empty() ? OpenGameLayouts() : OpenStartupLayouts(bundles);
    BaseLibMgr::InitLib();
    VqKeyStore::RegistImp(nullptr);  // so nothing of this run is saved
    VqResources::LoadScene(bundles.empty() ? "SceneMain" : "SceneRelease", false);
  }

  bool Run(std::string_view feature, int32_t seed, int32_t request) {
    constexpr size_t kAllWindows = 10'000;
    constexpr int32_t kManyTaps = 5000, kManyButtons = 15;
    if (!WalkIn(*this)) return false;
    HidePackets();
    // On real servers "taps" could spend real money, so it needs the stand-in server.
    if (feature == "taps" && m_standIn) return TapAtRandom(*this, seed, kManyTaps);
    if (feature == "haste") return Leave() && DrawInHaste();
    if (feature == "late" && m_standIn) return TryLateAnswers(*m_standIn, seed, kManyButtons);
    if (feature == "offline" && m_standIn) return TapOffline(*m_standIn, seed, kAllWindows);
    if (feature == "accounts" && m_standIn) return Leave() && ChangeAccounts(*m_standIn, seed, kSessions);
    if (feature == "climb" && m_standIn) return Leave() && BeginClimb(seed);
    if (feature == "lines" && m_standIn) return Leave() && BreakLinesInBattle(*m_standIn);
    if (feature == "silent" && m_standIn) {
      m_standIn->Server().LuckOfRequests = static_cast<uint32_t>(seed);
      bool isGood = Leave() && MissAnswers(*m_standIn, request);
      isGood &= MissAnswersInWindows(*m_standIn, seed, request);
      const bool hasTried = m_standIn->Server().Troubles.HasReadLate;
      if (!hasTried) Say("The game never sends request {0}, or it can't be tried.", request);
      return isGood && hasTried;
    }
    if (feature == "beginners") return Leave() && LearnTheGame();
    if (feature == "features" && m_standIn) return SeeFeatures(seed);
    if (feature == "troubles" && m_standIn) return Leave() && MeetTroubles(seed);
    if (!feature.empty()) return TakeOnly(feature);
    if (!m_standIn) return Leave();
    return SeeFeatures(seed) && BreakLinesInBattle(*m_standIn) && MeetTroubles(seed);
  }

 private:
  static constexpr int32_t kSessions = 12;
  static constexpr uint32_t kGift = 999;
  static uint32_t Gold() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD); }

  // Each packet as text would take longer than all that the players do. The developers' console shows them again.
  static void HidePackets() { VqLogger::SetLevel(ToInt(VqLogLevel::ALL) - ToInt(VqLogLevel::DEBUG)); }

  // All features, by players who then lose a line at one moment or another, and by newcomers. Ends at the login.
  bool SeeFeatures(int32_t seed) {
    constexpr int32_t kFewTaps = 400;
    return std::all_of(Walks().begin(), Walks().end(),
                       [this](const auto& walk) { return Take(walk) && BecomeNewcomer(); }) &&
           TapAtRandom(*this, seed, kFewTaps) && BecomeNewcomer() && ReceiveGold() && ComeBack() && Leave() &&
           EnterAsSomebodyElse() && Leave() && GoOnFighting() && Leave() && BeginOverALostLine() &&
           PayOverALostLine() && Leave() && MissTheResult() && MissTheSweep() && MissThePurchase() && Leave() &&
           DrawInHaste() && Leave() && LearnTheGame();
  }
  // Players who follow each other, and answers that never come or come late: a little of each. Begins and ends at
  // the login.
  bool MeetTroubles(int32_t seed) {
    constexpr size_t kFewWindows = 40;
    constexpr int32_t kFewButtons = 3;
    return ChangeAccounts(*m_standIn, seed, kSessions) && MissAnswers(*m_standIn) &&
           TapOffline(*m_standIn, seed, kFewWindows) && TryLateAnswers(*m_standIn, seed, kFewButtons);
  }

  // Takes one walk. True when it succeeds and ends at the main screen.
  bool Take(const Found<bool(Walker&)>& walk) {
    bool isBack = walk.Call(*this) && Until([] { return UISys::Mgr().IsGameMainInTop(); });
    if (isBack) return GetsQuiet(walk.Name);
    const Handle<UIWindow> top = UISys::Mgr().GetWindowInReach();
    Say("The walk '{0}' doesn't come back to the main screen; {1} is open.", walk.Name,
        top ? top->name() : "nothing");
    return false;
  }

  // What windows sound like ends soon after them.
  bool GetsQuiet(std::string_view walk) {
    if (Until([] { return AudioSys::GameMgr().IsOnlyMusicHeard(); })) return true;
    Say("After the walk '{0}' a sound never ends.", walk);
    return false;
  }

  // Logs in as a new player, so that each walk begins as it does alone, and not with what others have earned or
  // spent.
  bool BecomeNewcomer() {
    HidePackets();
    return Leave() && WalkInAgain(*this, std::to_string(++m_newcomer));
  }

  bool TakeOnly(std::string_view feature) {
    auto walk = std::ranges::find(Walks(), feature, &Found<bool(Walker&)>::Name);
    if (walk != Walks().end()) return Take(*walk);
    Say("There is no walk '{0}'.", feature);
    return false;
  }

  bool ReceiveGold() {
    QexUtil::ExcuteGM(Format("gold {0}", kGift));
    bool isThere = Until([] { return Gold() == kGift; });
    if (isThere) Say("{0} gold arrive.", kGift);
    return isThere;
  }

  bool ComeBack() {
    Say("The server sends a damaged frame.");
    m_standIn->Server().Troubles.Misbehave(stand_in::Mischief::Damage);
    m_standIn->Server().Push(2028, stand_in::Out().U32(0).U32(0).U32(0).Done());
    GameClient& client = GameClient::Instance();
    if (!Until([&] { return !client.IsEntered(); })) return false;
    Say("The client has left the connection.");
    return Until([&] { return client.IsEntered(); });
  }

  bool Leave() { return WalkOut(*this); }
  bool EnterAsSomebodyElse() { return WalkInAgain(*this, "8") && Gold() != kGift; }

  // A player who has left in the middle of a battle is asked whether he goes on with it.
  bool GoOnFighting() {
    return WalkInAgain(*this, "12") && BeginBattle(*this) && Leave() && WalkInAgain(*this, "12") &&
           TapText("CommonButtonTipUI", G::R(texts::kOk)) && Until([] { return IsOpen("BattleMainUI"); });
  }

  // Answers take a second here: the player taps twice, and begins a battle before he sees what he has drawn.
  bool DrawInHaste() {
    constexpr uint32_t kAccount = 15, kTicket = 3003;
    constexpr int32_t kChapter = 1, kAll = 1'000'000;
    const auto tickets = [] { return ActorHelper::GetItemCountByItemId(kTicket); };
    stand_in::GameServer& server = m_standIn->Server();
    if (!WalkInAgain(*this, std::to_string(kAccount))) return false;
    for (const char* gift : {"level 12", "additem 3003 20"}) QexUtil::ExcuteGM(gift);
    if (!Until([&] { return tickets() >= 20; }) || !SeeWhatBattleBrought(*this) ||
        !TapMain(ResDef::FuncType::FUNC_TYPE_NATURE_CALL) || !TapText("DrawCardMainUI", "召唤"))
      return false;
    const int32_t owned = tickets();
    server.Troubles.Misbehave(stand_in::Mischief::Delay, kAll);
    for (int32_t taps = 0; taps < 2; ++taps) {
      if (!Tap("DrawCardMainUI/m_rectContent/m_tfActivityNodeContent/DrawPlantBoxPage/m_itemDraws/m_itemTen"))
        return false;
      Wait(0.4f);
    }
    server.Troubles.Misbehave(stand_in::Mischief::None);
    server.ServeAs(kAccount, [&] { stand_in::StartBattle(server, kChapter); });
    if (!Until([] { return IsOpen("BattleMainUI"); })) return false;
    BattleSys::Instance().BackToHome();
    if (!Until([] { return IsOpen("GetRewardUI"); })) return false;
    Say("After the battle he sees what he has drawn, and has {0} of {1} tickets left.", tickets(), owned);
    return tickets() == owned - 10;
  }

  // `seconds`: the time between the player's moves in battles.
  bool BeginClimb(int32_t seconds) {
    constexpr uint32_t kLastLevel = 30;
    m_standIn->Server().BeginRoles({.Level = 1, .IsNewcomer = true});
    return WalkInAgain(*this, "17") && Climb(*this, static_cast<float>(seconds), kLastLevel);
  }

  // The line breaks before the answer to the next request of this kind. `how`: "restart" makes the server forget
  // all players.
  void LoseAnswerTo(uint16_t command, const char* how = "close") {
    m_standIn->Server().After(command, [this, how, isDue = true]() mutable {
      if (std::exchange(isDue, false)) m_standIn->Server().Command(how);
    });
  }

  // When the line breaks after the stamina for a battle was paid, the battle still begins, and is paid only once.
  bool BeginOverALostLine() {
    constexpr int32_t kNormal = 1;
    const auto stamina = [] { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_STMA); };
    if (!WalkInAgain(*this, "13")) return false;
    const auto before = stamina();
    LoseAnswerTo(net::CSStartChapterReq::kCommand);
    Features().StartChapter(kNormal);
    if (!TapText("CommonButtonTipUI", G::R(texts::kOk)) || !Until([] { return IsOpen("BattleMainUI"); }))
      return false;
    Say("The battle begins for {0} of {1} stamina, though the line broke.", before - stamina(), before);
    return before > stamina();
  }

  // The player gets the skills that he has paid for, also when the line breaks and the tower begins anew.
  bool PayOverALostLine() {
    constexpr int32_t kTower = 6201,
                      kKey = static_cast<int32_t>(BattleCore::BattleParamFuncIdDef::StartRandomSkillCnt);
    for (const char* how : {"close", "restart"}) {
      if (!BecomeNewcomer()) return false;
      for (const char* line : {"refuse 0", "level 12", "addmoney 3 100"}) QexUtil::ExcuteGM(line);
      Features().StartChapter(kTower);
      LoseAnswerTo(net::CSGamePlayReRandSkillReq::kCommand, how);
      const auto areOthers = [] {
        const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
        return player && GameClient::Instance().IsEntered() && BattleCore::GetReRandSkillCnt(*player, kKey) == 1;
      };
      if (!Tap("BattleChapterRandomSkillUI/m_rectContainer/m_btnRandom") || !Until(areOthers)) return false;
    }
    Say("Other skills come though the line broke.");
    return true;
  }

  // The line breaks before the battle's result arrives: the player sees it later, and has the rewards.
  bool MissTheResult() {
    constexpr int32_t kGift = 3001;
    constexpr float kLong = 65;  // who gives up before a minute is over gets nothing
    const auto isFighting = [] { return BattleSys::Instance().CurBattleState() == ClientBattleState::InBattle; };
    const auto gifts = [] { return ActorHelper::GetItemCountByItemId(kGift); };
    if (!WalkInAgain(*this, "16") || !FightBattle(*this, kLong) || !Until(isFighting)) return false;
    const int32_t before = gifts();
    LoseAnswerTo(net::CSLevelFinStageReq::kCommand);
    BattleSys::Instance().StopBattle(true);
    if (!Until([] { return IsOpen("BattleResultUI"); }) || !Until([&] { return gifts() > before; })) return false;
    Say("The result of his battle comes when the line is back.");
    return true;
  }

  // The same for the rewards of a sweep.
  bool MissTheSweep() {
    const WorldBossDataMgr& boss = WorldBossDataMgr::Instance();
    constexpr int32_t kInBag = 21009067;
    for (const bool isKept : {true, false}) {
      if (!BecomeNewcomer()) return false;
      QexUtil::ExcuteGM("bossdamage 250000");
      if (!Until([&] { return boss.GetSaoDangDamage() > 0; })) return false;
      const int32_t before = boss.GetAttempts().Left();
      LoseAnswerTo(net::CSGamePlaySaoDangReq::kCommand, isKept ? "close" : "restart");
      boss.SaoDangReq();
      const bool isTold = isKept ? Until([] { return IsOpen("BattleResultUI"); }) : Read(G::R(kInBag));
      if (!isTold || !Until([&] { return boss.GetAttempts().Left() == before - 1; })) return false;
    }
    return true;
  }

  // He pays real money, and what that brings is lost with the line: he has it all the same.
  bool MissThePurchase() {
    constexpr int32_t kAll = 1'000'000;
    const AdFreeCardDataMgr& card = AdFreeCardDataMgr::Instance();
    stand_in::GameServer& server = m_standIn->Server();
    if (!BecomeNewcomer() || card.HasBuy()) return false;
    std::function<void()>& onSold = server.Of<stand_in::ForMoney>().All.at(card.ShopId()).OnSold;
    const std::function<void()> sell = onSold;
    bool isSold = false;
    onSold = [&] {
      sell();
      server.Troubles.Misbehave(stand_in::Mischief::Drop, kAll);
      isSold = true;
    };
    Charge::Buy(card.ShopId());
    const bool isPaid = Until([&] { return isSold; });
    onSold = sell;
    server.Troubles.Misbehave(stand_in::Mischief::None);
    server.CloseAll();
    if (!isPaid || card.HasBuy() || !Until([&] { return card.HasBuy(); })) return false;
    Say("What he has paid for is his, though the line broke.");
    return true;
  }

  // New players begin in a battle that shows them the game. One follows it and comes back later, another skips it.
  bool LearnTheGame() {
    m_standIn->Server().TeachNewRoles();
    return WalkIntoFirstBattle(*this, "9") && FollowGuide(*this) && BeginFast(*this) && FightUntilGuide(*this) &&
           Win(*this) && CurPlayer()->Level() == 2 && FollowHand(*this) && LearnToWish(*this) &&
           LearnToFarm(*this) && Leave() && WalkInAgain(*this, "9") && Leave() &&
           WalkIntoFirstBattle(*this, "10") && SkipGuide(*this) && Leave() && WalkInAgain(*this, "10") &&
           Leave() && LoseTheThread() && LoseTheLine();
  }

  // The line breaks while a newcomer's role is being loaded, and again while his first battle is.
  bool LoseTheLine() {
    LoseAnswerTo(net::CSRoleLoginReq::kCommand);
    LoseAnswerTo(net::CSStartChapterReq::kCommand);
    return WalkIntoFirstBattle(*this, "14") && FollowGuide(*this) && Leave();
  }

  // The connection breaks in the middle of a step of the tutorial. The player leaves there, and begins anew when
  // he comes back.
  bool LoseTheThread() {
    const auto isAsked = [] { return IsOpen("ForceGuideUI") && !IsOpen("LoadingUI"); };
    if (!WalkIntoFirstBattle(*this, "11") || !Until(isAsked)) return false;
    m_standIn->Server().CloseAll();
    GameClient& client = GameClient::Instance();
    return Until([&] { return !client.IsEntered(); }) && Until([&] { return client.IsEntered(); }) &&
           Until(isAsked) && Leave() && !IsOpen("ForceGuideUI") && WalkIntoBattle(*this, "11") &&
           FollowGuide(*this) && Leave();
  }

  std::optional<StandInWorld> m_standIn;
  int32_t m_newcomer = 100;
};
}  // namespace

bool WalkGame(const std::string& bundles, std::string_view feature, int32_t seed, int32_t request) {
  // Never destroyed, because the game may call it as long as the program runs.
  static Walk& walk = *new Walk(bundles);
  BattleNativeStepDebugger::IsOn = true;
  bool isGood = walk.Run(feature, seed, request);
  if (const std::string& difference = BattleNativeStepDebugger::Difference; !difference.empty()) {
    Walker::Say("A battle wouldn't go the same way again: {0}", difference);
    isGood = false;
  }
  GameClient::Instance().Shutdown();
  Walker::Say(isGood ? "The game works." : "The player didn't get through.");
  return isGood;
}
