#include "game/chat/chat_config_mgr.h"

ChatConfigMgr::ChatConfigMgr() {
  LoadChatFaceConfig();
  LoadBattleEmojiRes();
}

// Several rows with one format are the pictures of an emoji that moves.
void ChatConfigMgr::LoadChatFaceConfig() {
  for (Ptr<const ResDef::ChatExpressionConfig> row : m_chatFaces.RawList()) {
    bool isOffered = row->IsChat == 1 && !m_chatFacesList.Contains(row->FormatStr);
    if (isOffered) m_chatFacesList.push_back(row->FormatStr);
  }
}

void ChatConfigMgr::LoadBattleEmojiRes() {
  for (Ptr<const ResDef::MultiplayerExpressionConfig> row : m_battleEmoji.RawList()) {
    if (row->FrameNo == 1 && row->ChatType == 0) m_battleEmojiList.push_back(row);
  }
}

List<EmojiPicture> ChatConfigMgr::GetEmojiPictures() {
  List<EmojiPicture> pictures;
  auto add = [&](const auto& row) { pictures.push_back({row.FormatStr, row.IconName, row.FrameNo}); };
  for (Ptr<const ResDef::ChatExpressionConfig> row : m_chatFaces.RawList()) add(*row);
  for (Ptr<const ResDef::MultiplayerExpressionConfig> row : m_battleEmoji.RawList()) add(*row);
  return pictures;
}

int32_t ChatConfigMgr::GetChatParam(int32_t id) {
  Ptr<const ResDef::ChatParamConfig> row = m_paramConfigs.TryGetValue(id);
  return row ? static_cast<int32_t>(row->FuncVal) : 0;
}

Ptr<const ResDef::MultiplayerExpressionConfig> ChatConfigMgr::GetBattleEmojiCfgByGifId(int32_t gifId) const {
  for (auto row : m_battleEmojiList) {
    if (row->GifID == gifId) return row;
  }
  return nullptr;
}

Ptr<const ResDef::MultiplayerExpressionConfig> ChatConfigMgr::GetMultiplayerExpressionConfig(int32_t gifId) {
  for (Ptr<const ResDef::MultiplayerExpressionConfig> row : m_battleEmoji.RawList()) {
    if (row->GifID == gifId) return row;
  }
  return nullptr;
}
