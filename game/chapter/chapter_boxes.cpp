/*
 * Finds out which chapter boxes a player can take and asks the server for them. A box is due when
 * it is reached, by the progress ActorHelper knows, and not yet received, by SelectChapterDataMgr;
 * nothing is kept here.
 */
#include "game/chapter/chapter_boxes.h"

#include "game/chapter/select_chapter_data_mgr.h"
#include "game/net/request.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/chapter_box.h"

bool ChapterBoxes::IsReceived(const ResDef::ChapterBoxConfig& box, int32_t difficult) {
  return SelectChapterDataMgr::Instance().ChectChapterBoxRecvByBoxCfg(&box, difficult);
}

// Whoever has got on to a later chapter has passed all stages of this one.
bool ChapterBoxes::IsReached(const ResDef::ChapterBoxConfig& box, int32_t difficult) {
  if (!CurPlayer()) return false;
  auto kind = static_cast<ResDef::LevelDifficultType>(difficult);
  int32_t furthest = ActorHelper::GetMaxPassChapterID(kind, static_cast<ResDef::ChapterType>(box.ChapterType));
  // With chapter 5 the furthest, a box of chapter 3 is reached and one of 7 isn't; only for 5
  // itself does the stage decide.
  if (box.ChapterID != furthest) return box.ChapterID < furthest;
  return ActorHelper::GetMaxPassStage(box.ChapterID, kind) >= box.ChapterPro;
}

void ChapterBoxes::Claim(int32_t type, int32_t difficult) {
  // Names no single box: type and difficulty are all that is filled in.
  Request<net::CSRecvChapterBoxAwardReq> request;
  request->ChapterType = type;
  request->Difficult = difficult;
  request.Claim<net::CSRecvChapterBoxAwardRes>();
}

int32_t ChapterBoxes::FindClaimable(int32_t type, int32_t difficult, int32_t beforeGroup) {
  LevelCfgMgr& tables = LevelTables();
  int32_t found = 0;
  for (Ptr<const ResDef::ChapterConfig> chapter : tables.GetDiffcultAllChapterCfgs(difficult, type)) {
    if (chapter->ChapterGroupID >= beforeGroup) continue;
    for (Ptr<const ResDef::ChapterBoxConfig> box : tables.GetChapterBoxCfg(chapter->ChapterID)) {
      // No early return: a later hit overwrites the earlier one, so the last chapter in the
      // table's order wins.
      if (CanClaim(*box, difficult)) found = chapter->ChapterID;
    }
  }
  return found;
}
