#include "game/player/emoji_data_mgr.h"

#include "game/tables/emoji_config_mgr.h"
#include "proto/guide.h"

void EmojiDataMgr::UpdateEmojiData(const Ref<net::CSNotifyEmojiData>& data) {
  if (data->Total == 1) m_hasEmojiList.clear();
  for (uint32_t i = 0; i < data->EmojiCnt; ++i) m_hasEmojiList.push_back(data->EmojiList[i]);
}

void EmojiDataMgr::UpdateUsingData(const Ref<net::CSNotifyUsingEmojiData>& data) {
  const auto places = static_cast<uint32_t>(EmojiConfigMgr::Instance().EquipEmojiCnt);
  m_useEmojiList.clear();
  for (uint32_t i = 0; i < std::min(data->UsingEmojiCnt, places); ++i) {
    m_useEmojiList.push_back(data->UsingEmojiList[i]);
  }
}
