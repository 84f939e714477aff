// What client and server still owe each other for one chapter, from the moment when the player asks for it until
// he is home. Whoever does or hears something calls a function here, which answers what follows. ARCHITECTURE.md
// has all of it as a table. What a role has asked for and paid for stays its own: the next player of this device
// neither tells nor gets it.
#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <optional>
#include <string>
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
  None = 0,  // no battle since the program's start
  Loading = 1,
  LoadingErr = 2,
  InBattle = 3,
  WaitFinStage = 4,  // the result is told; the server has to say what comes after the stage
  WaitGoNext = 5,    // the server has to open the next stage
  EndBattle = 6,     // the server has promised the next stage, or ended the chapter
  GivenUp = 7,       // like WaitFinStage, but the player wants no further stage
  Home = 8,          // home; any battle may begin
  Left = 9,          // home, but no stage of the last chapter may begin, though one may be on its way
};

class BattleTalk {
 public:
  using State = ClientBattleState;
  // What the caller has to do now.
  enum class Next {
    Nothing,
    Begin,  // the stage
    TellResult,
    AskForNextStage,
    GoOn,       // go on with the server's stage: it opens that anew
    SayHeIsIn,  // in the stage that the server offers
    OfferAtHome,
    GoHome,
    GoHomeForNow,  // the server keeps the next stage for the player
    AskWhatIsLeft,
    SayItIsOver,  // and go home
    EnterAgain,
    LogInAgain,
    SayLogInAgain,
  };

  State CurState() const { return m_state; }
  // True from the loading window of the first stage until the player is home.
  bool IsRunning() const { return m_state >= State::Loading && m_state <= State::GivenUp; }

  // --- What the player does
  // He asks for the battle of a chapter. Until the server has agreed, what is left of the last one stays: a result
  // that it hasn't heard of, and that he wanted no further stage.
  void Ask(int32_t chapter);
  void OnAskAnswered(int32_t chapter, bool isAccepted);
  void OnAskUnanswered() { Own().IsAnswerDue = false; }  // a late stage may still begin
  void GoOn();                                           // with the stage that the server has
  void DontWant(int32_t chapter);                        // for a player who is at home
  void BeginStage();
  void OnStageLoaded();  // unless something has ended it meanwhile
  // He sees how the chapter has ended. After a surrender, too, what follows is a new decision.
  void OnEndShown() { Become(State::EndBattle); }
  Next Stop(bool hasGivenUp);
  void Leave();
  void LeaveForNow();
  // While the role is still known. A result that the server hasn't heard of is told when it logs in again.
  void LogOut();

  // --- What the player waits for. A request is sent again until the server says something.
  void OnResultTold(const Ref<net::CSPkg>& request, double now) { Await(State::WaitFinStage, request, now); }
  void OnNextStageAsked(const Ref<net::CSPkg>& request, double now) { Await(State::WaitGoNext, request, now); }
  bool IsAwaiting() { return static_cast<bool>(Own().Request); }
  bool IsAwaiting(const Ref<net::CSPkg>& request) { return IsAwaiting() && Own().Request == request; }
  bool IsAwaitingResult() { return IsAwaiting() && Own().For == State::WaitFinStage; }
  Ref<net::CSPkg> TakeLate(double now, double patience);  // null: it isn't time yet
  void SendAgain() { Own().SentAt = -kNever; }
  // Told as long as it is away, for a server may offer its stage before it has answered the new login.
  void OnLineIsAway();
  void OnKeptInPlay() { m_mayBeLoggedOut = false; }  // the line is back without a new login

  BattlePayments& Payments() { return Own().Payments; }

  // --- What the server says
  // `isCalled`: the captain has called his team into a new battle. `isCopy`: it is the stage that came last, for a
  // request was repeated whose answer was only late.
  Next OnStage(int32_t chapter, int32_t stage, bool isCalled, bool isCopy = false);
  // These two do nothing unless `request` is still awaited: it was repeated, and one answer has led on already, or
  // the answer is that late. What a yes promises, the result or the next stage, comes by itself: the request is
  // repeated only if that may have been lost.
  Next OnResultAnswered(const Ref<net::CSPkg>& request, bool isAccepted, bool isChapterOver);
  Next OnNextStageAnswered(const Ref<net::CSPkg>& request, bool isAccepted);
  // The result is there. False for a copy of the one that he has read last. `deeds`: the statistics, by which a
  // copy is known also while he fights for the same chapter again.
  bool OnChapterOver(int32_t chapter, const std::string& deeds = {});
  // The server has a stage that isn't over. `isSame`: the stage that runs here.
  Next OnUnfinished(const Ref<net::CSNotifyUnFinishLevelData>& level, bool isSame);
  const Ref<net::CSNotifyUnFinishLevelData>& Unfinished() const { return m_unfinished; }
  Next OnStatus(net::BattleStatus status, bool isSameChapter, bool isAlone);
  Next OnAskedWhatIsLeft(bool isThere);

  // --- The offer at home to go on with a stage. It is made as long as the server has the stage, never twice at
  // the same time, and never in a battle or before the server knows how the stage has ended. Answers with the
  // number of an earlier offer don't count.
  uint32_t CurOffer() const { return m_offerNumber; }
  Next OnOffered(int32_t chapter);
  bool AskHim();  // false: there is nothing to ask
  void AcceptOffer();
  int32_t EndOffer();  // returns the chapter of the offer
  Next OnNoBattle(uint32_t offer);
  Next OnAskedWhatIsLeft(uint32_t offer, bool isThere);

 private:
  enum class Offer { None, Due, Asked, Accepted };
  static constexpr double kNever = std::numeric_limits<double>::infinity();
  // What a role waits for, also when it logs out and somebody else plays.
  struct Owed {
    std::optional<int32_t> Asked;  // a chapter, while the server may still agree; 0: any
    bool IsAnswerDue = false;      // to that
    Ref<net::CSPkg> Request;
    State For{};  // WaitFinStage: it tells how the stage has ended
    int32_t Chapter = 0, Stage = 0;
    double SentAt = 0;
    int32_t Copies = 0;  // of its result that may come beside the first, for it was sent again
    int32_t Offers = 0;  // how often the server has asked for it since
    // How often it has said yes, without the result or the stage that this promises.
    int32_t Promises = 0;
    bool MayBeLost = false;  // what it promises: the line was away, or a result was taken for a copy
    BattlePayments Payments;
  };
  Owed& Own();  // of the role that is logged in
  bool IsResultPromised() { return IsAwaitingResult() && Own().Promises > 0; }
  void Want(int32_t chapter);
  // Whether the stage that runs here begins anew when the server offers or opens it once more.
  bool BeginsAnew() const { return m_isAskedAnew || m_mayBeLoggedOut; }
  void Become(State state);  // changes nothing while no battle runs
  void Await(State state, const Ref<net::CSPkg>& request, double now);
  void SetOffer(Offer offer);
  // What he has read last.
  struct Result {
    int32_t Chapter = 0;
    std::string Deeds{};
    int32_t Copies = 0;      // that may still come
    bool HasGoneOn = false;  // a stage has begun since
  };

  State m_state = State::None;
  int32_t m_chapter = 0;  // the one that was agreed on, or has begun
  int32_t m_stage = 0;
  // Since that stage came, one was asked for, or the line was away.
  bool m_isAskedAnew = false, m_mayBeLoggedOut = false;
  std::map<uint64_t, Owed> m_owed;  // by role
  Result m_read;
  Ref<net::CSNotifyUnFinishLevelData> m_unfinished;
  Offer m_offer = Offer::None;
  uint32_t m_offerNumber = 0;  // changes with each step of the offer
  int32_t m_offeredChapter = 0;
};

// The object of this game.
BattleTalk& Talk();
