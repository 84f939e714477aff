#include "client/battle/talk/battle_talk.h"

#include "game/event/ICommLogicEvent.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "net/packet/cs_pkg.h"
#include "proto/chapter_run.h"

using State = ClientBattleState;
using Next = BattleTalk::Next;

static uint64_t CurRole() { return CurPlayer() ? CurPlayer()->roleid : 0; }

bool BattleTalk::IsOwn() const { return m_role == CurRole(); }
bool BattleTalk::IsAwaitingResult() const {
  return m_request && (m_state == State::WaitFinStage || m_state == State::GivenUp);
}

// --- What the player does

void BattleTalk::Want(int32_t chapter) {
  if (m_state == State::Left) m_state = State::Home;
  m_chapter = chapter;
  m_role = CurRole();
}

void BattleTalk::GoOn() {
  Want(m_chapter);
  Payments.OnGoesOn();
}

void BattleTalk::DontWant(int32_t chapter) {
  Want(chapter);
  m_state = State::Left;
}

void BattleTalk::BeginStage() {
  m_state = State::Loading;
  m_request = nullptr;
}

void BattleTalk::Become(State state) {
  if (IsRunning()) m_state = state;
}

// A stage that has ended can't be given up any more: its result is on the way, and is told again after a refusal.
// Between two stages there is nothing to wait for.
Next BattleTalk::Stop(bool hasGivenUp) {
  if (m_state == State::WaitGoNext || m_state == State::EndBattle) return Next::GoHomeForNow;
  if (hasGivenUp) Become(State::GivenUp);
  if (m_sentAt == kNever) SendAgain();
  return m_request ? Next::Nothing : Next::TellResult;
}

// A player who has given up may be home before the server has his result. Its answer must not lead him to another
// stage.
void BattleTalk::Leave() {
  m_state = m_state == State::GivenUp ? State::Left : State::Home;
  m_ask = {};
  m_unfinished = nullptr;
}

void BattleTalk::LeaveForNow() {
  m_request = nullptr;
  DontWant(m_chapter);
}

void BattleTalk::LogOut() {
  m_ask = {};
  m_unfinished = nullptr;
  EndOffer();
  Payments.OnLogout();
}

// --- What the player waits for

void BattleTalk::Await(State state, const Ref<net::CSPkg>& request, double now) {
  if (m_state != State::GivenUp) Become(state);
  m_request = request;
  m_sentAt = now;
}

Ref<net::CSPkg> BattleTalk::TakeLate(double now, double patience) {
  if (!m_request || !IsOwn() || now <= m_sentAt + patience) return nullptr;
  m_sentAt = now;
  return m_request;
}

void BattleTalk::OnLineIsBack(bool isKept) {
  Payments.Doubt();
  m_ask(isKept);
}

// --- What the server says

Next BattleTalk::OnStage(int32_t chapter, bool isCalled) {
  m_unfinished = nullptr;
  if (m_state == State::Left && IsOwn() && chapter == m_chapter && !isCalled) return Next::Nothing;
  if (m_state == State::GivenUp) return Next::GoHomeForNow;
  m_ask = {};
  Want(chapter);
  return Next::Begin;
}

Next BattleTalk::OnResultAnswered(bool isAccepted, bool isChapterOver) {
  m_request = nullptr;
  if (!isAccepted) {
    if (m_state == State::GivenUp) return Next::GoHome;  // he has no window of the battle any more
    return m_unfinished && IsRunning() ? Next::GoOn : Next::Nothing;
  }
  m_unfinished = nullptr;
  if (isChapterOver) return Next::Nothing;  // the server tells by itself how the chapter has ended
  return m_state == State::GivenUp || m_state == State::Left ? Next::GoHomeForNow : Next::AskForNextStage;
}

// The next stage itself may have come before this answer.
void BattleTalk::OnNextStageAnswered(bool isAccepted) {
  m_request = nullptr;
  if (isAccepted && m_state == State::WaitGoNext) m_state = State::EndBattle;
}

// A surrender counts until the player has seen the result: whatever follows is a new decision.
void BattleTalk::OnChapterOver() {
  m_request = nullptr;
  m_unfinished = nullptr;
  m_ask = {};
  if (m_state != State::GivenUp) Become(State::EndBattle);
}

// The stage begins anew, unless it has ended here and the server hasn't heard of that yet.
Next BattleTalk::OnUnfinished(const Ref<net::CSNotifyUnFinishLevelData>& level, bool isSame) {
  m_unfinished = level;
  if (!isSame) return Next::OfferAtHome;
  if (IsAwaitingResult()) {
    SendAgain();
    return Next::Nothing;
  }
  return m_state == State::GivenUp ? Next::OfferAtHome : Next::GoOn;
}

// When client and server are in different places, the client follows the server, or leaves the battle.
Next BattleTalk::OnStatus(net::BattleStatus status, bool isSameChapter, bool isAlone) {
  const bool isFighting = m_state == State::InBattle, hasGivenUp = m_state == State::GivenUp;
  const bool hasEnded = m_state == State::WaitFinStage || hasGivenUp;
  if (!isFighting && !hasEnded && m_state != State::WaitGoNext) return Next::Nothing;
  const bool isFree = status == net::BattleStatus::BATTLE_STATUS_FREE;
  if (isFree && isAlone && !isFighting) {
    m_sentAt = kNever;
    return Next::AskWhatIsLeft;
  }
  m_request = nullptr;
  if (!isSameChapter) return Next::SayItIsOver;
  if (isFree) return Next::LogInAgain;
  if (isFighting) return Next::EnterAgain;
  if (status != net::BattleStatus::BATTLE_STATUS_FIN_STAGE || !hasEnded || !isAlone) return Next::SayLogInAgain;
  return hasGivenUp ? Next::GoHomeForNow : Next::AskForNextStage;
}

Next BattleTalk::OnAskedWhatIsLeft(bool isThere) const {
  if (!isThere) return Next::SayItIsOver;
  return m_state == State::GivenUp ? Next::GoHomeForNow : Next::Nothing;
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
  if (m_offer != Offer::Due) return false;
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
    const auto hear = [made](bool isKept) {
      return Delegate<void()>::Fn(made, [made, isKept] { made->OnLineIsBack(isKept); });
    };
    GameEvent::AddListener(ICommLogicEvent_Event::OnRoleResumed, hear(true));
    GameEvent::AddListener(ICommLogicEvent_Event::OnRoleReconnected, hear(false));
    return made;
  }();
  return talk;
}
