// The emoji that players can own, and how many of them they may carry.
#pragma once

#include "config/rows/chat.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class EmojiConfigMgr : public Singleton<EmojiConfigMgr> {
 public:
  EmojiConfigMgr();
  Ptr<const ResDef::EmojiConfig> GetEmojiConfig(uint32_t emojiId) { return m_emoji.TryGetValue(emojiId); }

  int32_t EquipEmojiCnt = 1;

 private:
  ResDictionary<uint32_t, ResDef::EmojiConfig> m_emoji;
};
