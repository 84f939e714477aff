#include "client/challenges/res_level_net_mgr.h"

#include "base/number.h"
#include "client/challenges/res_level_data_mgr.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/tables/level_cfg_mgr.h"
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

// As if the boss had been fought.
void ShowResult(const ResDef::ChapterConfig& boss, const net::CSGamePlaySaoDangRes& reply) {
  auto result = MakeRef<net::CSNotifyFinChapter>();
  result->Chapter->ChapterID = boss.ChapterID;
  result->Chapter->Difficult = boss.Difficult;
  result->IsFinChapter = 1;
  result->BootyAwardList = reply.BootyList;
  result->Stage = WorldBossDataMgr::Instance().LastStage();
  GameEvent::Get<IBattleUI>().ShowBattleResultUI(result, false);
}
}  // namespace

void ResLevelNetMgr::Init() { RegCmdHandle<&ResLevelDataMgr::UpdateResLevelData>(&ResLevelDataMgr::Instance()); }

void ResLevelNetMgr::ChapterSaoDangReq(int32_t chapterId, uint64_t targetRoleId, Swept onSwept) {
  Request<net::CSGamePlaySaoDangReq> request;
  request->ChapterID = chapterId;
  request->TargetRoleID = targetRoleId;
  const Chapter chapter = LevelCfgMgr::Instance().GetChapterCfg(chapterId);
  request.Send<net::CSGamePlaySaoDangRes>(this, [=](const Ref<net::CSGamePlaySaoDangRes>& reply) {
    if (onSwept) return onSwept(reply);
    if (IsBoss(chapter)) return ShowResult(*chapter, *reply);
    GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList);
  });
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
