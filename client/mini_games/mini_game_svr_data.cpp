/*
 * Each game's levels live in a dictionary for lookup and in a list sorted by LevelId, and both
 * share the same objects. AddLevelData keeps the two in step, and CloneForm rebuilds them through
 * it, so a copy shares no level with its source.
 */
#include "client/mini_games/mini_game_svr_data.h"

#include <algorithm>

void MiniGameSvrData::AddLevelData(const MiniGameLevelSvrData& data) {
  auto copy = MakeRef<MiniGameLevelSvrData>(data);
  if (!DicMiniGameLevelSvrData.Add(data.LevelId, copy)) return;
  // With 1 and 3 in the list, a 2 goes in before the 3.
  const auto next = std::ranges::upper_bound(ListMiniGameLevelSvrData, data.LevelId, {},
                                             [](const Ref<MiniGameLevelSvrData>& each) { return each->LevelId; });
  ListMiniGameLevelSvrData.insert(next, copy);
}

void MiniGameSvrData::CloneForm(const MiniGameSvrData& data) {
  const List<Ref<MiniGameLevelSvrData>> levels = data.ListMiniGameLevelSvrData;  // `data` may be this object
  GameId = data.GameId;
  LeftChallengeCnt = data.LeftChallengeCnt;
  MaxFinishLevelId = data.MaxFinishLevelId;
  MaxUnlockLevelId = data.MaxUnlockLevelId;
  DicMiniGameLevelSvrData.Clear();
  ListMiniGameLevelSvrData.clear();
  for (const Ref<MiniGameLevelSvrData>& level : levels) AddLevelData(*level);
}
