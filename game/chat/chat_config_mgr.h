// The tables of the chat: its limits, its emoji, and why somebody can be reported.
#pragma once

#include "base/list.h"
#include "config/rows/chat.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

// One of the pictures that an emoji shows in turn.
struct EmojiPicture {
  std::string Format;  // the emoji as messages hold it, with its brackets
  std::string Icon;
  int32_t FrameNo = 0;
};

class ChatConfigMgr : public Singleton<ChatConfigMgr> {
 public:
  ChatConfigMgr();

  int32_t GetChatParam(int32_t id);  // 0 for an unknown one
  const Dict<uint8_t, Ptr<const ResDef::ReportReasonConfig>>& GetReportReasonDict() {
    return m_reportReasonDict.Data();
  }

  // The pictures of all emoji, of the chat and of battles, in the order of the tables.
  List<EmojiPicture> GetEmojiPictures();
  // The emoji that the chat offers, as messages hold them.
  const List<std::string>& GetChatFaceFormats() const { return m_chatFacesList; }
  // One row for each that players can send in a battle.
  const List<Ptr<const ResDef::MultiplayerExpressionConfig>>& GetBattleEmojiList() const {
    return m_battleEmojiList;
  }
  Ptr<const ResDef::MultiplayerExpressionConfig> GetBattleEmojiCfgByGifId(int32_t gifId) const;
  // The first row of any emoji, offered or not.
  Ptr<const ResDef::MultiplayerExpressionConfig> GetMultiplayerExpressionConfig(int32_t gifId);

 private:
  void LoadChatFaceConfig();
  void LoadBattleEmojiRes();

  List<std::string> m_chatFacesList;
  List<Ptr<const ResDef::MultiplayerExpressionConfig>> m_battleEmojiList;
  ResList<ResDef::ChatExpressionConfig> m_chatFaces;
  ResList<ResDef::MultiplayerExpressionConfig> m_battleEmoji;
  ResDictionary<int32_t, ResDef::ChatParamConfig> m_paramConfigs{&ResDef::ChatParamConfig::FuncID};
  ResDictionary<uint8_t, ResDef::ReportReasonConfig> m_reportReasonDict{&ResDef::ReportReasonConfig::Bit};
};
