#include "client/challenges/res_level_net_mgr.h"

#include <utility>

#include "base/number.h"
#include "client/challenges/res_level_data_mgr.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IWorldBossUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/tips.h"
#include "proto/chapter_result.h"
#include "proto/game_play.h"
#include "proto/game_play_notify.h"
#include "proto/level.h"

namespace {
using Chapter = Ptr<const ResDef::ChapterConfig>;

bool IsBoss(Chapter chapter) {
  using enum ResDef::ChapterType;
  return chapter && (chapter->ChapterType == ToInt(CHAPTER_TYPE_WORLD_BOSS) ||
                     chapter->ChapterType == ToInt(CHAPTER_TYPE_CROSS_WORLD_BOSS));
}

// Shows the result of a sweep in the window for battles.
void ShowResult(const ResDef::ChapterConfig& boss, const net::CSGamePlaySaoDangRes& reply) {
  auto result = MakeRef<net::CSNotifyFinChapter>();
  result->Chapter->ChapterID = boss.ChapterID;
  result->Chapter->Difficult = boss.Difficult;
  result->IsFinChapter = 1;
  result->BootyAwardList = reply.BootyList;
  result->Stage = WorldBossDataMgr::Instance().LastStage();
  GameEvent::Get<IBattleUI>().ShowBattleResultUI(result, false);
}

void ShowSwept(int32_t chapterId, const net::CSGamePlaySaoDangRes& reply) {
  const Chapter chapter = LevelCfgMgr::Instance().GetChapterCfg(chapterId);
  if (IsBoss(chapter)) return ShowResult(*chapter, reply);
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply.BootyList);
}

// A sweep whose answer was lost with the line. When the line is back, the server tells it again. A server that has
// begun anew has no answer any more: then the attempts that a boss has cost tell whether he was swept.
struct UnheardSweep {
  int32_t ChapterID = 0;     // 0: there is none
  int32_t Used = 0;          // attempts, before the sweep
  bool IsForgotten = false;  // the player has logged in anew since

  void Begin(int32_t chapterId) {
    const Chapter chapter = LevelCfgMgr::Instance().GetChapterCfg(chapterId);
    *this = {.Used = IsBoss(chapter) ? BossDataMgr::Of(*chapter).GetAttempts().Used : 0};
  }
  void Miss(int32_t chapterId) {
    if (!CurPlayer()) return;  // who logs out gives up all requests
    ChapterID = chapterId;
    LookAtBoss();
  }
  void OnAnswer(CSMsgResult, const Ref<net::CSGamePlaySaoDangRes>& reply) {
    const int32_t chapter = std::exchange(ChapterID, 0);
    if (chapter != 0 && reply && reply->Result->Ret == 0) ShowSwept(chapter, *reply);
  }
  void OnRoleReconnected() {
    IsForgotten = true;
    LookAtBoss();
  }
  // Another player comes, or this one fights: what a boss tells from now on doesn't come from the sweep.
  void End() { ChapterID = 0; }
  void LookAtBoss() {
    constexpr int32_t kInBag = 21009067;
    if (ChapterID == 0 || !IsForgotten) return;
    const Chapter chapter = LevelCfgMgr::Instance().GetChapterCfg(ChapterID);
    if (!IsBoss(chapter) || BossDataMgr::Of(*chapter).GetAttempts().Used <= Used) return;
    End();
    ShowDone(kInBag);
  }
};
UnheardSweep& Unheard() {
  static UnheardSweep sweep;
  return sweep;
}
}  // namespace

void ResLevelNetMgr::Init() {
  RegCmdHandle<&ResLevelDataMgr::UpdateResLevelData>(&ResLevelDataMgr::Instance());
  RegCmdHandle<&UnheardSweep::OnAnswer>(&Unheard());
  GameEvent::AddListener<&UnheardSweep::OnRoleReconnected>(ICommLogicEvent_Event::OnRoleReconnected, &Unheard());
  GameEvent::AddListener<&UnheardSweep::LookAtBoss>(IWorldBossUI_Event::OnPlayerWorldBossDataUpdate, &Unheard());
  GameEvent::AddListener<&UnheardSweep::End>(IBattleLogicEvent_Event::AfterBattleStart, &Unheard());
}
void ResLevelNetMgr::OnRoleLogout() { Unheard().End(); }

void ResLevelNetMgr::ChapterSaoDangReq(int32_t chapterId, uint64_t targetRoleId, Swept onSwept) {
  Request<net::CSGamePlaySaoDangReq> request;
  request->ChapterID = chapterId;
  request->TargetRoleID = targetRoleId;
  Unheard().Begin(chapterId);
  const auto hear = [=](CSMsgResult result, const Ref<net::CSGamePlaySaoDangRes>& reply) {
    if (!reply && !onSwept && result != CSMsgResult::InternalError) Unheard().Miss(chapterId);
    if (!HasSucceeded(result, reply)) return;
    onSwept ? onSwept(reply) : ShowSwept(chapterId, *reply);
  };
  request.Send<net::CSGamePlaySaoDangRes>(this, hear);
}

void ResLevelNetMgr::SendOneKeySweep(ResDef::ChapterType mode, bool isBuy, int32_t param) {
  Request<net::CSGamePlayOneKeySaoDangReq> request;
  request->ChapterType = ToInt(mode);
  request->IsUseBuy = isBuy;
  request->param = std::max(param, 0);
  request.Send<&ResLevelNetMgr::OnOneKeySweepRes>(this);
}
void ResLevelNetMgr::OnOneKeySweepRes(const Ref<net::CSGamePlayOneKeySaoDangRes>& reply) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList);
}
