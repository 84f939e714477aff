#include "client/mini_games/mini_game_play_data_mgr.h"

#include <optional>

#include "client/mini_games/mini_game_play_sys.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/IMiniGamePlayLogicEvent.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/text/tips.h"

void MiniGamePlayDataMgr::Init() {
  RegCmdHandle<&MiniGamePlayDataMgr::NotifyMiniGameConfig>(this);
  RegCmdHandle<&MiniGamePlayDataMgr::NotifyMiniGameData>(this);
  VqMiniGamePlay::RegistImp(&MiniGamePlaySys::Instance());
  for (auto isBack : {ICommLogicEvent_Event::OnRoleReconnected, ICommLogicEvent_Event::OnRoleResumed}) {
    GameEvent::AddListener<&MiniGamePlayDataMgr::OnReconnected>(isBack, this);
  }
}

void MiniGamePlayDataMgr::OnRoleLogout() {
  m_dicSvrMiniGameConfig.Clear();
  m_dicSvrMiniGameData.Clear();
  m_untold.clear();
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

void MiniGamePlayDataMgr::FinMiniGameReq(int32_t gameId, int32_t finLevelId, bool isWin) {
  Tell({gameId, finLevelId, isWin});
}
void MiniGamePlayDataMgr::Tell(const Result& result) {
  Request<net::CSFinMiniGameReq> request;
  request->GameID = result.Game;
  request->FinLevelID = result.IsWin ? result.Level : 0;
  const auto hear = [=, this](CSMsgResult answer, const Ref<net::CSFinMiniGameRes>& reply) {
    std::optional<NobodyReadsTips> silence;
    if (result.HasGoneOn) silence.emplace();
    if (QexUtil::CheckHaveError<net::CSFinMiniGameRes>(answer, reply)) {
      if (answer == CSMsgResult::InternalError) m_untold.push_back(result);
      if (answer == CSMsgResult::MsgTimeOut) OnNoAnswer(result);  // the player may also have logged out
    } else if (!IsRefused(*reply->Result)) {
      EndLevel(result);
    }
  };
  request.Send<net::CSFinMiniGameRes>(this, hear, !result.HasGoneOn);
}
void MiniGamePlayDataMgr::EndLevel(const Result& result) {
  if (!result.HasGoneOn) MiniGamePlaySys::Instance().FinLevelRes();
}
// The player goes on. The server may have got the result: then a victory shows in its data. A defeat isn't told
// again, because that could cost the player a second try.
void MiniGamePlayDataMgr::OnNoAnswer(Result result) {
  EndLevel(result);
  result.HasGoneOn = true;
  if (result.IsWin && !MiniGamePlaySys::Instance().IsLevelFinish(result.Game, result.Level)) Tell(result);
}
void MiniGamePlayDataMgr::OnReconnected() {
  for (const Result& each : std::exchange(m_untold, {})) Tell(each);
}
