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
  const Chapter chapter = LevelTables().GetChapterCfg(chapterId);
  if (IsBoss(chapter)) return ShowResult(*chapter, reply);
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply.BootyList);
}

int32_t UsedAttempts(Chapter chapter) {
  return IsBoss(chapter) ? BossDataMgr::Of(*chapter).GetAttempts().Used : 0;
}

// The last sweep for whose answer the game has waited in vain. It may come late, and when the line was lost, the
// server tells it again. A server that has begun anew has no answer any more: then the attempts that a boss has
// cost tell whether he was swept.
struct UnheardSweep {
  uint32_t Number = 0;  // of its request; 0: there is none
  CSMsgDelegate Hear{};
  int32_t ChapterID = 0;     // 0: a whole mode
  int32_t Used = 0;          // attempts, before the sweep
  bool IsForgotten = false;  // the player has logged in anew since the last sweep began

  void Miss(UnheardSweep sweep) {
    if (!CurPlayer()) return;  // who logs out gives up all requests
    sweep.IsForgotten = IsForgotten;
    *this = std::move(sweep);
    LookAtBoss();
  }
  void OnAnswer(CSMsgResult result, Ref<net::CSPkg> answer) {
    if (Number == 0 || !answer || answer->Head->Echo != Number) return;
    const CSMsgDelegate hear = Hear;
    End();
    hear(result, answer);
  }
  void OnRoleReconnected() {
    IsForgotten = true;
    LookAtBoss();
  }
  // Another player comes, or this one fights: what a boss tells from now on doesn't come from the sweep.
  void End() { Number = 0; }
  void LookAtBoss() {
    constexpr int32_t kInBag = 21009067;
    if (Number == 0 || !IsForgotten) return;
    const Chapter chapter = LevelTables().GetChapterCfg(ChapterID);
    if (!IsBoss(chapter) || UsedAttempts(chapter) <= Used) return;
    End();
    ShowDone(kInBag);
  }
};
UnheardSweep& Unheard() {
  static UnheardSweep sweep;
  return sweep;
}

// `show` hears what the sweep has brought, however late.
template <class Reply, class T, class F>
void Sweep(Request<T>& request, int32_t chapterId, F show) {
  const auto hear = [show](CSMsgResult result, const Ref<Reply>& reply) {
    if (HasSucceeded(result, reply)) show(reply);
  };
  const auto hearLate = [hear](CSMsgResult result, const Ref<net::CSPkg>& answer) {
    request::Receive<Reply>(result, answer, hear);
  };
  const UnheardSweep sweep{.Number = request.Packet()->Head->Echo,
                           .Hear = CSMsgDelegate::Fn(&ResLevelNetMgr::Instance(), hearLate),
                           .ChapterID = chapterId,
                           .Used = UsedAttempts(LevelTables().GetChapterCfg(chapterId))};
  Unheard().IsForgotten = false;
  request.template Send<Reply>(&ResLevelNetMgr::Instance(), [=](CSMsgResult result, const Ref<Reply>& reply) {
    if (reply) Unheard().End();  // an older answer would have come before
    if (!reply && result != CSMsgResult::InternalError) Unheard().Miss(sweep);
    hear(result, reply);
  });
}
}  // namespace

void ResLevelNetMgr::Init() {
  RegCmdHandle<&ResLevelDataMgr::UpdateResLevelData>(&ResLevelDataMgr::Instance());
  for (const int32_t answer : {net::CSGamePlaySaoDangRes::kCommand, net::CSGamePlayOneKeySaoDangRes::kCommand})
    GameClient::Instance().RegCmdHandle(answer, CSMsgDelegate::Of<&UnheardSweep::OnAnswer>(&Unheard()));
  GameEvent::AddListener<&UnheardSweep::OnRoleReconnected>(ICommLogicEvent_Event::OnRoleReconnected, &Unheard());
  GameEvent::AddListener<&UnheardSweep::LookAtBoss>(IWorldBossUI_Event::OnPlayerWorldBossDataUpdate, &Unheard());
  GameEvent::AddListener<&UnheardSweep::End>(IBattleLogicEvent_Event::AfterBattleStart, &Unheard());
}
void ResLevelNetMgr::OnRoleLogout() { Unheard().End(); }

void ResLevelNetMgr::ChapterSaoDangReq(int32_t chapterId, uint64_t targetRoleId, Swept onSwept) {
  Request<net::CSGamePlaySaoDangReq> request;
  request->ChapterID = chapterId;
  request->TargetRoleID = targetRoleId;
  Sweep<net::CSGamePlaySaoDangRes>(request, chapterId, [=](const Ref<net::CSGamePlaySaoDangRes>& reply) {
    onSwept ? onSwept(reply) : ShowSwept(chapterId, *reply);
  });
}

void ResLevelNetMgr::SendOneKeySweep(ResDef::ChapterType mode, bool isBuy, int32_t param) {
  Request<net::CSGamePlayOneKeySaoDangReq> request;
  request->ChapterType = ToInt(mode);
  request->IsUseBuy = isBuy;
  request->param = std::max(param, 0);
  Sweep<net::CSGamePlayOneKeySaoDangRes>(request, 0, [](const Ref<net::CSGamePlayOneKeySaoDangRes>& reply) {
    GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList);
  });
}
