#include "game/chat/emoji.h"

#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "proto/battle_report.h"
#include "proto/guide.h"

void EmojiNetMgr::Init() {
  RegCmdHandle<&EmojiNetMgr::NotifyUsingEmojiData>(this);
  RegCmdHandle<&EmojiNetMgr::NotifyEmojiData>(this);
}

void EmojiNetMgr::NotifyEmojiData(const Ref<net::CSNotifyEmojiData>& notify) {
  if (CurPlayer()) CurPlayer()->UpdateEmojiData(notify);
}

void EmojiNetMgr::NotifyUsingEmojiData(const Ref<net::CSNotifyUsingEmojiData>& notify) {
  if (CurPlayer()) CurPlayer()->UpdateUsingEmojiData(notify);
}

void BattleEmojiDataMgr::UpdataUnlockEmjioList(const Ref<net::CSBattleZoneNotifyGifData>& data) {
  for (const auto& entry : Entries(data->GifList, data->GifCnt)) {
    if (entry->IsActive == 1 && !IsUnlocked(entry->GifID)) m_unlockEmjioList.push_back(entry->GifID);
  }
  GameEvent::Get<IBattleUI>().UpdateUnlockLevelEmojiData();
}

void BattleEmojiNetMgr::Init() {
  RegCmdHandle<&BattleEmojiDataMgr::UpdataUnlockEmjioList>(&BattleEmojiDataMgr::Instance());
  RegCmdHandle<&BattleEmojiNetMgr::NotifyBattleEmojiTriggerRes>(this);
}

void BattleEmojiNetMgr::NotifyBattleEmojiTriggerRes(const Ref<net::CSBattleZoneNotifyGif>& notify) {
  GameEvent::Get<IBattleUI>().OnUpdateBattleRoleEmojiShow(notify);
}

void BattleEmojiNetMgr::SendBattleEmojiGifReq(int32_t gifID) {
  Request<net::CSBattleZoneSendGifReq> request;
  request->GifID = m_sentGif = gifID;
  request.Send<&BattleEmojiNetMgr::HandBattleEmojiGifRes>(this);
}

void BattleEmojiNetMgr::HandBattleEmojiGifRes(const Ref<net::CSBattleZoneSendGifRes>&) {
  GameEvent::Get<IBattleUI>().OnSelectEmojiInBattle(m_sentGif);
  GameEvent::Get<IBattleUI>().OnCloseBattleEmojiUI();
}
