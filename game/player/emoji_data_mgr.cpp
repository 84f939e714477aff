/*
 * Copies what the server tells of emojis into id lists: owned ones add up over messages until one
 * with Total 1 starts anew, used ones replace the old list.
 */
#include "game/player/emoji_data_mgr.h"

#include "game/net/entries.h"
#include "game/tables/emoji_config_mgr.h"
#include "proto/guide.h"

void EmojiDataMgr::UpdateEmojiData(const Ref<net::CSNotifyEmojiData>& data) {
  if (data->Total == 1) m_hasEmojiList.clear();
  for (uint32_t emoji : Entries(data->EmojiList, data->EmojiCnt)) m_hasEmojiList.push_back(emoji);
}

void EmojiDataMgr::UpdateUsingData(const Ref<net::CSNotifyUsingEmojiData>& data) {
  const auto places = static_cast<uint32_t>(EmojiConfigMgr::Instance().EquipEmojiCnt);
  m_useEmojiList.clear();
  // With 5 ids told and 3 places, the last two are dropped.
  for (uint32_t i = 0; i < std::min(data->UsingEmojiCnt, places); ++i) {
    m_useEmojiList.push_back(data->UsingEmojiList[i]);
  }
}
