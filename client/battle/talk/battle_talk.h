// Where a battle stands with the server: what both still owe each other for one chapter, from the moment when it
// is asked for until he is home. Whoever does or hears something tells it, and learns what follows.
// ARCHITECTURE.md has the same as a table.
#pragma once

#include <cstdint>
#include <limits>
#include <utility>

#include "base/delegate.h"
#include "base/ref.h"
#include "client/battle/talk/battle_payments.h"

namespace net {
struct CSNotifyUnFinishLevelData;
struct CSPkg;
enum class BattleStatus : int32_t;
}  // namespace net

enum class ClientBattleState : int32_t {
  None = 0,  // no battle since the start of the program
  Loading = 1,
  LoadingErr = 2,
  InBattle = 3,
  WaitFinStage = 4,  // the server was told how the stage has ended: it has to say what comes after it
  WaitGoNext = 5,    // it has to open the next one
  EndBattle = 6,     // it has promised that one, or ended the chapter
  GivenUp = 7,       // as WaitFinStage, but he wants nothing more of it
  Home = 8,          // whatever begins is welcome
  Left = 9,          // home, and the rest of the last chapter isn't welcome: a stage of it may be on its way
};

class BattleTalk {
 public:
  using State = ClientBattleState;
  // What follows, for who has told something.
  enum class Next {
    Nothing,
    Begin,  // the stage
    TellResult,
    AskForNextStage,
    GoOn,  // with the stage that the server has: it opens that anew
    OfferAtHome,
    GoHome,
    GoHomeForNow,  // the server keeps the next stage for him
    AskWhatIsLeft,
    SayItIsOver,  // and home
    EnterAgain,
    LogInAgain,
    SayLogInAgain,
  };

  State CurState() const { return m_state; }
  // From the cover of his first stage until he is home.
  bool IsRunning() const { return m_state >= State::Loading && m_state <= State::GivenUp; }

  // --- What he does
  void Want(int32_t chapter);
  void GoOn();                     // with what the server has of it
  void DontWant(int32_t chapter);  // who is at home
  void BeginStage();
  // Who is in no battle changes nothing by it.
  void Become(State state);
  Next Stop(bool hasGivenUp);
  void Leave();
  void LeaveForNow();
  void LogOut();  // what is under way for this role is settled when he is back

  // --- What he waits for. A request is sent again until the server says something.
  void Await(State state, const Ref<net::CSPkg>& request, double now);
  bool IsAwaiting() const { return static_cast<bool>(m_request); }
  bool IsAwaitingResult() const;
  Ref<net::CSPkg> TakeLate(double now, double patience);  // none: it isn't time
  void SendAgain() { m_sentAt = -kNever; }
  // The one thing that he sees nothing without: asked for again when the line is back.
  using AskAgain = Delegate<void(bool isKept)>;
  void AwaitStage(AskAgain ask) { m_ask = std::move(ask); }
  bool IsAwaitingStage() const { return static_cast<bool>(m_ask); }
  // `isKept`: the server has kept the role, else it has logged it in anew.
  void OnLineIsBack(bool isKept);

  BattlePayments Payments;

  // --- What the server says
  // `isCalled`: a captain calls his team into a new battle.
  Next OnStage(int32_t chapter, bool isCalled);
  Next OnResultAnswered(bool isAccepted, bool isChapterOver);
  void OnNextStageAnswered(bool isAccepted);
  void OnChapterOver();
  // It has a stage that isn't over. `isSame`: the one that runs here.
  Next OnUnfinished(const Ref<net::CSNotifyUnFinishLevelData>& level, bool isSame);
  const Ref<net::CSNotifyUnFinishLevelData>& Unfinished() const { return m_unfinished; }
  Next OnStatus(net::BattleStatus status, bool isSameChapter, bool isAlone);
  Next OnAskedWhatIsLeft(bool isThere) const;

  // --- What he is offered at home: to go on with a level that isn't over. He is asked as long as the server has
  // it, and neither twice at once nor in a battle. An answer to an earlier offer than the current one is old news.
  uint32_t CurOffer() const { return m_offerNumber; }
  Next OnOffered(int32_t chapter);
  bool AskHim();  // false: there is nothing to ask
  void AcceptOffer();
  int32_t EndOffer();  // the chapter that it was for
  Next OnNoBattle(uint32_t offer);
  Next OnAskedWhatIsLeft(uint32_t offer, bool isThere);

 private:
  enum class Offer { None, Due, Asked, Accepted };
  static constexpr double kNever = std::numeric_limits<double>::infinity();
  bool IsOwn() const;  // not of the one who has played here before
  void SetOffer(Offer offer);

  State m_state = State::None;
  int32_t m_chapter = 0;  // that he has asked for, or that has begun
  uint64_t m_role = 0;    // who
  Ref<net::CSPkg> m_request;
  double m_sentAt = 0;
  AskAgain m_ask;
  Ref<net::CSNotifyUnFinishLevelData> m_unfinished;
  Offer m_offer = Offer::None;
  uint32_t m_offerNumber = 0;  // grows with each change
  int32_t m_offeredChapter = 0;
};

// The one of this game.
BattleTalk& Talk();
