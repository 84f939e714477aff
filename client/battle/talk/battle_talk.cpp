#include "client/battle/talk/battle_talk.h"

#include <algorithm>

#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "net/packet/cs_pkg.h"
#include "proto/battle_request.h"
#include "proto/chapter_run.h"
#include "proto/level.h"

using State = ClientBattleState;
using Next = BattleTalk::Next;

BattleTalk::Owed& BattleTalk::Own() { return m_owed[CurPlayer() ? CurPlayer()->roleid : 0]; }

// --- What the player does

void BattleTalk::Ask(int32_t chapter) {
  Own().Asked = chapter;
  Own().IsAnswerDue = true;
  m_isAskedAnew = true;
}

// The stage may have come before this answer. Then he may have paid for something in it already.
void BattleTalk::OnAskAnswered(int32_t chapter, bool isAccepted) {
  if (Own().Asked != chapter) return;
  if (!isAccepted) return Own().Asked.reset();
  Payments().Forget();
  Want(chapter);
}

// With a new chapter, or his own way into the old one, whatever he has asked for before is over.
void BattleTalk::Want(int32_t chapter) {
  if (m_state == State::Left) m_state = State::Home;
  m_chapter = chapter;
  Own().Asked.reset();
  Own().Request = nullptr;
}

void BattleTalk::GoOn() {
  Want(m_chapter);
  m_isAskedAnew = true;
  Payments().OnGoesOn();
}

void BattleTalk::DontWant(int32_t chapter) {
  Want(chapter);
  m_state = State::Left;
}

void BattleTalk::BeginStage() {
  m_state = State::Loading;
  Own().Request = nullptr;
}

void BattleTalk::OnStageLoaded() {
  if (m_state == State::Loading) m_state = State::InBattle;
}

void BattleTalk::Become(State state) {
  if (IsRunning()) m_state = state;
}

// A stage that has ended can't be given up any more: its result is on the way, and is told again after a refusal.
// Between two stages, and while one loads, there is nothing to tell and to wait for.
Next BattleTalk::Stop(bool hasGivenUp) {
  const bool isBetween = m_state == State::WaitGoNext || m_state == State::EndBattle || m_state == State::Loading;
  if (isBetween) return Next::GoHomeForNow;
  if (hasGivenUp) Become(State::GivenUp);
  if (Own().SentAt == kNever) SendAgain();
  return IsAwaiting() ? Next::Nothing : Next::TellResult;
}

// A player who has given up may be home before the server has his result. Its answer must not lead him to another
// stage.
void BattleTalk::Leave() {
  m_state = m_state == State::GivenUp ? State::Left : State::Home;
  m_unfinished = nullptr;
  if (!IsAwaitingResult()) Own().Request = nullptr;  // at home no next stage is wanted
}

// The stage that is on its way may be that of the next floor.
void BattleTalk::LeaveForNow() { DontWant(Own().Asked.value_or(m_chapter)); }

// No stage of this chapter can come any more. The server offers the next one after the next login.
void BattleTalk::LogOut() {
  OnLineIsAway();
  if (m_state == State::Left) m_state = State::Home;
  Own().Asked.reset();
  if (!IsAwaitingResult()) Own().Request = nullptr;
  m_read = {};
  m_unfinished = nullptr;
  EndOffer();
  Payments().OnLogout();
}

// --- What the player waits for

void BattleTalk::Await(State state, const Ref<net::CSPkg>& request, double now) {
  if (m_state != State::GivenUp) Become(state);
  Owed& own = Own();
  own.Request = request;
  own.For = state;
  own.Chapter = m_chapter;
  own.Stage = m_stage;
  own.SentAt = now;
  own.Copies = own.Offers = own.Promises = 0;
  own.MayBeLost = false;
}

// A battle that was asked for may have begun: then the server would take the result for that one's.
Ref<net::CSPkg> BattleTalk::TakeLate(double now, double patience) {
  Owed& own = Own();
  const bool mayHaveBegun = own.Asked && own.IsAnswerDue;
  const bool isOnItsWay = own.Promises > 0 && !own.MayBeLost;
  if (!IsAwaiting() || mayHaveBegun || isOnItsWay || now <= own.SentAt + patience) return nullptr;
  own.SentAt = now;
  ++own.Copies;
  return own.Request;
}

// What was asked for or promised may be lost with the line, and what the server has told may be told again.
void BattleTalk::OnLineIsAway() {
  m_mayBeLoggedOut = true;
  m_read.Copies = std::max(m_read.Copies, 1);
  Own().MayBeLost = true;
  SendAgain();
}

// --- What the server says

Next BattleTalk::OnStage(int32_t chapter, int32_t stage, bool isCalled, bool isCopy) {
  if (isCopy && IsRunning() && !BeginsAnew()) return Next::Nothing;
  m_unfinished = nullptr;
  const bool isAsked = Own().Asked == chapter || Own().Asked == 0;
  const bool isWanted = isCalled || chapter != m_chapter || isAsked;
  if (m_state == State::Left && !isWanted) return Next::Nothing;
  if (m_state == State::GivenUp) return Next::GoHomeForNow;
  if (isAsked) Payments().Forget();
  Want(chapter);
  m_stage = stage;
  m_isAskedAnew = m_mayBeLoggedOut = false;
  m_read.HasGoneOn = true;
  return Next::Begin;
}

// At home he has logged in again since the stage ended: then the server has offered what is left of the chapter.
// The line may break between the promise of a result and the result itself. A server that doesn't know it any more
// refuses the request, or only promises again.
Next BattleTalk::OnResultAnswered(const Ref<net::CSPkg>& request, bool isAccepted, bool isChapterOver) {
  constexpr int32_t kTries = 3;
  if (!IsAwaiting(request)) return Next::Nothing;
  const bool isOver = isAccepted && isChapterOver;
  if (isOver) m_unfinished = nullptr;
  if (isOver && ++Own().Promises <= kTries) return Next::Nothing;
  Own().Request = nullptr;
  if (Own().Promises > 0) return IsRunning() ? Next::SayItIsOver : Next::Nothing;
  const bool isOffered = static_cast<bool>(m_unfinished);
  if (isAccepted && IsRunning()) m_unfinished = nullptr;
  if (!IsRunning()) return isOffered ? Next::OfferAtHome : Next::Nothing;
  const bool hasGivenUp = m_state == State::GivenUp;  // then he has no window of the battle any more
  if (isAccepted) return hasGivenUp ? Next::GoHomeForNow : Next::AskForNextStage;
  return hasGivenUp ? Next::GoHome : isOffered ? Next::GoOn : Next::Nothing;
}

// The next stage itself may have come before this answer. After a refusal none comes: he has ended the battle on
// another device, or the server is busy. So it is asked from home what is left, and he is offered that.
Next BattleTalk::OnNextStageAnswered(const Ref<net::CSPkg>& request, bool isAccepted) {
  if (!IsAwaiting(request)) return Next::Nothing;
  if (!isAccepted) {
    Own().Request = nullptr;
    if (m_state != State::WaitGoNext) return Next::Nothing;
    m_offeredChapter = m_chapter;
    AcceptOffer();
    return Next::GoHome;
  }
  Own().Promises = 1;
  Own().MayBeLost = false;
  if (m_state == State::WaitGoNext) m_state = State::EndBattle;
  return Next::Nothing;
}

// What was told twice is answered twice, and a server may repeat what it has told before the line broke. After a
// new stage of the chapter such a copy is known by its statistics, unless a result is promised: two battles that
// were given up at once have the same. If it was that of the new one, it comes once more. A surrender counts until
// the player has seen the result: whatever follows is a new decision.
bool BattleTalk::OnChapterOver(int32_t chapter, const std::string& deeds) {
  const bool isSame = !deeds.empty() && deeds == m_read.Deeds && m_read.Copies > 0 && !IsResultPromised();
  if (chapter != 0 && chapter == m_read.Chapter && (isSame || !m_read.HasGoneOn)) {
    --m_read.Copies;
    --Own().Copies;
    Own().MayBeLost = true;
    return false;
  }
  m_read = {chapter, deeds, std::exchange(Own().Copies, 0)};
  Own().Request = nullptr;
  m_unfinished = nullptr;
  if (m_offer == Offer::Due) EndOffer();
  if (m_state != State::GivenUp) Become(State::EndBattle);
  return true;
}

// After a new login the stage begins anew, unless it has ended here and the server hasn't heard of that yet. A
// result that it asks for again and again is of another battle for the same stage: he has played on another device
// since. If the line was there all the time, only the login's answer has come twice, and he plays on.
Next BattleTalk::OnUnfinished(const Ref<net::CSNotifyUnFinishLevelData>& level, bool isSame) {
  constexpr int32_t kTries = 3;
  m_unfinished = level;
  Own().Asked.reset();
  Owed& own = Own();
  const bool isSameStage = level->Chapter->ChapterID == own.Chapter && level->Stage == own.Stage;
  const bool isSettled = IsResultPromised();  // then it has begun that stage anew
  if (IsAwaitingResult() && isSameStage && !isSettled && ++own.Offers <= kTries) {
    SendAgain();
    return Next::Nothing;
  }
  own.Request = nullptr;  // the server is somewhere else, so it would refuse that
  if (!isSame || m_state == State::GivenUp) return Next::OfferAtHome;
  const bool isPlaying = (m_state == State::Loading || m_state == State::InBattle) && level->Stage == m_stage;
  return isPlaying && !BeginsAnew() ? Next::SayHeIsIn : Next::GoOn;
}

// When client and server are in different places, the client follows the server, or leaves the battle.
Next BattleTalk::OnStatus(net::BattleStatus status, bool isSameChapter, bool isAlone) {
  const bool isFighting = m_state == State::InBattle, hasGivenUp = m_state == State::GivenUp;
  const bool hasEnded = m_state == State::WaitFinStage || hasGivenUp;
  if (!isFighting && !hasEnded && m_state != State::WaitGoNext) return Next::Nothing;
  const bool isFree = status == net::BattleStatus::BATTLE_STATUS_FREE;
  if (isFree && IsResultPromised()) return Next::Nothing;
  if (isFree && isAlone && !isFighting) {
    Own().SentAt = kNever;
    return Next::AskWhatIsLeft;
  }
  Own().Request = nullptr;
  if (!isSameChapter) return Next::SayItIsOver;
  if (isFree) return Next::LogInAgain;
  if (isFighting) {
    m_isAskedAnew = true;
    return Next::EnterAgain;
  }
  if (status != net::BattleStatus::BATTLE_STATUS_FIN_STAGE || !hasEnded || !isAlone) return Next::SayLogInAgain;
  return hasGivenUp ? Next::GoHomeForNow : Next::AskForNextStage;
}

Next BattleTalk::OnAskedWhatIsLeft(bool isThere) {
  if (isThere) return m_state == State::GivenUp ? Next::GoHomeForNow : Next::Nothing;
  Own().Request = nullptr;
  return Next::SayItIsOver;
}

// --- The offer at home to go on with a stage

void BattleTalk::SetOffer(Offer offer) {
  m_offer = offer;
  ++m_offerNumber;
}

// Also when the player waits for the battle already: then the line has broken, and the server offers it by itself.
Next BattleTalk::OnOffered(int32_t chapter) {
  if (m_offer == Offer::Asked) return Next::Nothing;
  m_offeredChapter = chapter;
  SetOffer(Offer::Due);
  return Next::OfferAtHome;
}

bool BattleTalk::AskHim() {
  if (m_offer != Offer::Due || IsAwaitingResult()) return false;
  SetOffer(Offer::Asked);
  return true;
}

void BattleTalk::AcceptOffer() { SetOffer(Offer::Accepted); }

int32_t BattleTalk::EndOffer() {
  SetOffer(Offer::None);
  return m_offeredChapter;
}

// The server has refused, or the way into the battle has led back home. When another battle has begun meanwhile,
// that has closed the offer. The server may still have the stage, so it is asked.
Next BattleTalk::OnNoBattle(uint32_t offer) {
  const bool isOpen = m_offer == Offer::Asked || m_offer == Offer::Accepted;
  if (!isOpen || offer != m_offerNumber) return Next::Nothing;
  EndOffer();
  return Next::AskWhatIsLeft;
}

Next BattleTalk::OnAskedWhatIsLeft(uint32_t offer, bool isThere) {
  const bool isOldNews = offer != m_offerNumber || IsRunning();
  return isThere && !isOldNews ? OnOffered(m_offeredChapter) : Next::Nothing;
}

// --- The object of this game

BattleTalk& Talk() {
  static BattleTalk& talk = *[] {
    auto* made = new BattleTalk;
    for (auto isBack : {ICommLogicEvent_Event::OnRoleResumed, ICommLogicEvent_Event::OnRoleReconnected}) {
      GameEvent::AddListener(isBack, Delegate<void()>::Fn(made, [made] { made->Payments().Doubt(); }));
    }
    GameEvent::AddListener(ICommUI_Event::OnRoleDataUpdate,
                           Delegate<void()>::Fn(made, [made] { made->Payments().LookIntoPurse(); }));
    GameEvent::AddListener<&BattleTalk::OnKeptInPlay>(ICommLogicEvent_Event::OnRoleResumed, made);
    return made;
  }();
  return talk;
}
