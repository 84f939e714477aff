// The tables of the chat. Once this exists, every rich text draws the emoji of the tables.
#pragma once

#include "base/list.h"
#include "config/rows/chat.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class ChatConfigMgr : public Singleton<ChatConfigMgr> {
 public:
  ChatConfigMgr();

  int32_t GetChatParam(int32_t id);  // 0 for an unknown one
  static std::string GetChannelName(int32_t channel);
  const Dict<uint8_t, Ptr<const ResDef::ReportReasonConfig>>& GetReportReasonDict() {
    return m_reportReasonDict.Data();
  }

  // As messages hold them, with their brackets.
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
