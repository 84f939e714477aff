// Carries one chapter of battles from the stage that the server opens to the moment when the player is back on the
// main screen: it begins each stage, tells the server how it ended, asks for the next one and keeps both in step.
#pragma once

#include "client/battle/control/battle_data_mgr.h"
#include "client/battle/control/battle_map_eff_mgr.h"
#include "client/battle/control/battle_offers.h"
#include "client/battle/control/game_speed.h"
#include "client/battle/control/level_builder.h"
#include "client/battle/control/level_logic_visual.h"
#include "client/battle/control/relay_battle_mgr.h"
#include "client/battle/control/stage_loading.h"
#include "client/battle/talk/battle_talk.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSLevelFinStageRes;
struct CSLevelOpenNextStageRes;
struct CSNotifyFinChapter;
struct CSNotifyLevelRoomStatus;
struct CSNotifyUnFinishLevelData;
struct CSPkg;
struct CSRoomInfo;
}  // namespace net

class BattleSys : public BaseLogicSys<BattleSys> {
 public:
  BattleDataMgr DataMgr;
  GameSpeed Speed;
  BattleMapEffMgr MapEffMgr;
  BattleOffers Offers;

  bool OnInit() override;
  void OnUpdate() override;
  void OnRoleLogout() override;

  // The server's messages, handed on by BattleNetMgr.
  void StartLevel(const Ref<net::CSLevelNotifyEnterStage>& stage);
  void OnStageFinRes(const Ref<net::CSPkg>& request, const net::CSLevelFinStageRes& reply);
  void OnNextStageRes(const Ref<net::CSPkg>& request, const net::CSLevelOpenNextStageRes& reply);
  void ProcessStageDisplayData(const net::CSLevelFinStageRes& reply);
  void OnBattleFinish(const Ref<net::CSNotifyFinChapter>& result);
  void OnUnfinishedLevel(const Ref<net::CSNotifyUnFinishLevelData>& level);
  void CheckServerStatusMatch(const net::CSNotifyLevelRoomStatus& room);
  bool CheckIsSameUnFinishBattle(const net::CSNotifyUnFinishLevelData& level) const;
  // Whether a stage of another chapter runs or loads.
  bool IsInOther(int32_t chapterId) const;
  // The player has given up and only waits for the server's answer: no other stage, and no next floor, begins.
  bool HasLeftChapter() const { return CurBattleState() == ClientBattleState::GivenUp; }
  // Leads home while the next stage or floor may be on its way: it begins only if the player asks for its chapter.
  void LeaveNextStage();

  // RelayBattleMgr calls it when it has connected. `battleSeq` says for which stage it did. Its loading goes on.
  void EnterLevelFromRelay(uint32_t battleSeq, const RelayBattleStartParam& relay);
  void OnBattleEnd() { ReqBattleFin(true); }
  void BeginFirstBattle(int32_t chapterId);  // that of a newcomer
  void StopBattle(bool fromFightFailed);     // the player gives up
  // Whether the battle's result is there or the player has left: questions about this battle can close then.
  bool IsOver() const;
  // Raised before the player gives up, so that the tutorial lets go of the battle first.
  static inline Event<> OnStopBattle;
  void OpenNextStage();
  void RestartRelay() { m_relayMgr.Restart(); }

  struct Leaving {
    bool jumpToMain = false;    // false: the player logs out
    bool keepsWindows = false;  // the battle's windows stay until the main screen is there
    Delegate<void()> action{};  // called once the battle is gone
    int32_t jumpId = 0;         // the page that the player has asked for; 0: that of the mode
  };
  void LeaveBattle(const Leaving& leaving);
  void BackToHome();
  void TellAndLeave(int32_t textId, Delegate<void()> leave);  // the dialog has no other button

  ClientBattleState CurBattleState() const { return Talk().CurState(); }
  bool IsRunningBattle() const { return Talk().IsRunning(); }
  bool IsSingleMode() const { return DataMgr.GetPlayerCnt() == 1; }
  bool IsInBattle() const;

  CameraMgr& Camera() { return m_levelBuilder.Camera(); }

 private:
  void Do(BattleTalk::Next next);
  void ReqBattleFin(bool isBattleEnd);
  void EndFailedBattle();
  void ResendLateRequest();
  void ShowThatHeWaits();
  void GoOnWithStage();
  void OfferAtHome();
  void LeaveForLater();
  static void LeaveLogin();

  bool JoinRelay(const net::CSRoomInfo& room);
  static Routine CortStartLevel(BattleSys* self, bool isRelay);
  static Routine LoadStage(BattleSys* self, bool isRelay);
  void BeginEnterLevel();
  void LeaveLastStage();
  void DoStartLevel(const RelayBattleStartParam& relay);
  bool IsWaitingForOthers(double patience) const;
  // Whatever ends a stage calls it, also while it loads, or while its relay connects.
  void EndStage();

  LevelLogicVisual m_logicVisual;
  LevelBuilder m_levelBuilder;
  StageLoading m_loading;
  RelayBattleMgr m_relayMgr;
  uint32_t m_currBattleSeq = 1;
  RelayBattleStartParam m_relay;  // of the stage that loads, once the relay has let the player in
  bool m_isWaitShown = false;
  double m_waitsSince = 0;  // since when he waits for the answer to his surrender
};

// A system of its own, so that the battle's camera moves before any other system looks through it.
struct CameraFirstLateUpdate : BaseLogicSys<CameraFirstLateUpdate> {
  void OnLateUpdate() override { BattleSys::Instance().Camera().UpdateCamera(); }
};
