// The player's progress in a small game, as the server has told it. It is a copy for whoever asks.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

struct MiniGameLevelSvrData : RefCounted {
  MiniGameLevelSvrData(int32_t levelId, const List<int32_t>& rewards) : LevelId(levelId), RewardIDList(rewards) {}
  int32_t LevelId;
  List<int32_t> RewardIDList;
};

struct MiniGameSvrData : RefCounted {
  int32_t GameId = 0;
  int32_t LeftChallengeCnt = 0;
  int32_t MaxFinishLevelId = 0;
  int32_t MaxUnlockLevelId = 0;
  Dict<int32_t, Ref<MiniGameLevelSvrData>> DicMiniGameLevelSvrData;
  List<Ref<MiniGameLevelSvrData>> ListMiniGameLevelSvrData;  // the same levels as in the dictionary

  // Adds a copy of the level. A level that is there already isn't changed.
  void AddLevelData(const MiniGameLevelSvrData& data);
  Ref<MiniGameLevelSvrData> GetLevelData(int32_t levelId) const { return DicMiniGameLevelSvrData.Get(levelId); }
  void CloneForm(const MiniGameSvrData& data);
};
