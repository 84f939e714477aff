/*
 * Sends the player's tower requests, shows the rewards from the replies, and connects the server's
 * tower message to the data singleton. After a won floor, StartNextChapterReq works out the
 * following one and asks the battle side to begin it. Without a following floor it sends nothing
 * and returns false.
 */
#include "client/challenges/element_tower_net_mgr.h"

#include "base/number.h"
#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "client/challenges/element_tower_data_mgr.h"
#include "core/log/vq_logger.h"
#include "core/service/upcalls.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/chapter_result.h"
#include "proto/element_tower.h"
#include "proto/game_play.h"
#include "proto/level.h"

namespace {
// The floor after the one that was won; 0 when this was no floor, a defeat, or the highest floor.
int32_t FloorAfter(const net::CSNotifyFinChapter& result) {
  LevelCfgMgr& levels = LevelTables();
  // Chapter is read before the victory is checked, so a defeat must carry it as well.
  const int32_t chapterId = result.Chapter->ChapterID, next = chapterId + 1;
  // This check also protects the lookup below, which uses the chapter's row without a test for
  // null.
  if (result.IsFinChapter != 1 ||
      levels.GetChapterType(chapterId) != ToInt(ResDef::ChapterType::CHAPTER_TYPE_ELEMENT_TOWER))
    return 0;
  // The next number may be the first floor of another tower, so the tower's own floors are searched.
  const auto& floors = levels.GetChapterCfgListByChallengeID(levels.GetChapterCfg(chapterId)->ChallengeID);
  // If a tower has the floors 1001 to 1050, winning 1049 gives 1050, while winning 1050 gives 0,
  // as 1051 isn't in its list.
  return std::ranges::any_of(floors, [next](const auto& floor) { return floor->ChapterID == next; }) ? next : 0;
}
}  // namespace

void ElementTowerNetMgr::Init() {
  RegCmdHandle<&ElementTowerDataMgr::UpdateElementTowerData>(&ElementTowerDataMgr::Instance());
}
void ElementTowerNetMgr::ElementTowerRecvAchieveReq(int32_t challengeID) {
  Request<net::CSElementTowerRecvAchieveReq> request;
  request->ChallengeID = challengeID;
  request.Send<&ElementTowerNetMgr::ElementTowerRecvAchieveRes>(this);
}
void ElementTowerNetMgr::ElementTowerRecvAchieveRes(const Ref<net::CSElementTowerRecvAchieveRes>& reply) {
  // Only shows the reward. The claim itself is noted when the server sends the tower data again,
  // so until then IsClaimed answers as before.
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList);
}

void ElementTowerNetMgr::OneKeyPassChapterReq(int32_t challengeID, Delegate<void()> onPassed) {
  Request<net::CSGamePlayOneKeyPassChapterReq> request;
  request->ChallengeID = challengeID;
  // The callback is captured by value, because the reply comes after this method has returned.
  request.Send<net::CSGamePlayOneKeyPassChapterRes>(this, [onPassed](const auto& reply) {
    // An empty reward opens no window, but onPassed runs in both cases.
    if (reply->BootyList->AwardItemCnt > 0) GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList);
    onPassed();
  });
}

bool ElementTowerNetMgr::StartNextChapterReq(const Ref<net::CSNotifyFinChapter>& won) {
  // A null result counts as no next floor, too.
  const int32_t next = won ? FloorAfter(*won) : 0;
  if (next == 0) return false;
  const auto onFailed = [won](CSMsgResult result) {
    VqLogger::Warning("StartChapterReqError! result:{0}", result);
    const bool hasLeft = BattleResultDataMgr::Instance().GetFinData() != won;
    if (result != CSMsgResult::NoError || hasLeft) return;
    // Opens the window directly: its event would ask for the next floor first.
    Upcall<IUiUpcalls>().ShowWindow("BattleResultUI", false, {});
  };
  BattleNetMgr::Instance().StartChapterReq({.id = next, .isBegin = false, .isAwaited = true}, nullptr,
                                           Delegate<void(CSMsgResult)>::Fn(this, onFailed));
  return true;
}
