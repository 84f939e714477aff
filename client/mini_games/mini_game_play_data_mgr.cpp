/*
 * Keeps the server's list of small games and the player's progress, both by game id, and reports
 * finished levels. Each of the two messages replaces its whole dictionary and then raises an
 * event. The packet of the latest result marks the level that is waiting, and an answer ends the
 * level only while that mark is unchanged.
 */
#include "client/mini_games/mini_game_play_data_mgr.h"

#include <optional>

#include "client/mini_games/mini_game_play_sys.h"
#include "game/event/IMiniGamePlayLogicEvent.h"
#include "game/event/game_event.h"
#include "game/net/owed_answers.h"
#include "game/text/tips.h"

void MiniGamePlayDataMgr::Init() {
  RegCmdHandle<&MiniGamePlayDataMgr::NotifyMiniGameConfig>(this);
  RegCmdHandle<&MiniGamePlayDataMgr::NotifyMiniGameData>(this);
  RegCmdHandle<&MiniGamePlayDataMgr::OnPrizes>(this);
  // Until this has run, VqMiniGamePlay::Host() returns an object whose requests do nothing.
  VqMiniGamePlay::RegistImp(&MiniGamePlaySys::Instance());
}

void MiniGamePlayDataMgr::OnRoleLogout() {
  // The next role must not see this one's progress, and an answer that is still under way no
  // longer matches m_awaited.
  m_dicSvrMiniGameConfig.Clear();
  m_dicSvrMiniGameData.Clear();
  m_awaited = nullptr;
}

List<Ref<net::CSMiniGameConfigEntry>> MiniGamePlayDataMgr::GetAllNeedShowOriMiniGameCfg() const {
  List<Ref<net::CSMiniGameConfigEntry>> all;
  for (const auto& game : m_dicSvrMiniGameConfig) all.push_back(game.Value);
  return all;
}

// Each message has the complete list.
void MiniGamePlayDataMgr::NotifyMiniGameConfig(const Ref<net::CSNotifyMiniGameConfig>& told) {
  m_dicSvrMiniGameConfig.Clear();
  for (int32_t i = 0; i < told->MiniGameCount; ++i) {
    m_dicSvrMiniGameConfig[told->MiniGameList[i]->GameID] = told->MiniGameList[i];
  }
  GameEvent::Get<IMiniGamePlayLogicEvent>().OnCfgChg();
}

void MiniGamePlayDataMgr::NotifyMiniGameData(const Ref<net::CSNotifyMiniGameData>& told) {
  m_dicSvrMiniGameData.Clear();
  for (int32_t i = 0; i < told->MiniGameCount; ++i) {
    m_dicSvrMiniGameData[told->MiniGameList[i]->GameID] = told->MiniGameList[i];
  }
  GameEvent::Get<IMiniGamePlayLogicEvent>().OnDataChg();
}

// Without an answer the player goes on. The server may have got the result: then a victory shows in its data. A
// defeat isn't told again, because that could cost him a second try.
void MiniGamePlayDataMgr::FinMiniGameReq(int32_t gameId, int32_t finLevelId, bool isWin) {
  Request<net::CSFinMiniGameReq> request;
  request->GameID = gameId;
  request->FinLevelID = isWin ? finLevelId : 0;
  const Ref<net::CSPkg> told = m_awaited = request.Packet();
  const auto hear = [=, this](CSMsgResult result, const Ref<net::CSFinMiniGameRes>& reply) {
    std::optional<NobodyReadsTips> silence;
    // The optional lets the guard be made under a condition and still last until the end of the
    // lambda.
    if (m_awaited != told) silence.emplace();  // he has gone on
    const bool isLate = result == CSMsgResult::MsgTimeOut;
    const bool isTold = !isWin || MiniGamePlaySys::Instance().IsLevelFinish(gameId, finLevelId);
    // A late defeat is always dropped. A late victory at level 5 is dropped only if the progress
    // already shows 5 or more; at 4 it stays owed.
    if (isLate && isTold) OwedAnswers::Instance().Forget(told);
    if ((HasSucceeded(result, reply) || isLate) && m_awaited == told) EndLevel();
  };
  const bool outlivesLogout = isWin;
  WaitUntilAnswered<net::CSFinMiniGameRes>(request, this, hear, outlivesLogout);
}
void MiniGamePlayDataMgr::EndLevel() {
  // Cleared first, because the callback may report another level at once, and that sets m_awaited
  // anew.
  m_awaited = nullptr;
  MiniGamePlaySys::Instance().FinLevelRes();
}
