#include "game/chat/chat_sys.h"

#include <algorithm>

#include "core/package/mini_game_lib.h"
#include "core/singleton/game_parts.h"
#include "game/chat/chat_config_mgr.h"
#include "game/chat/emoji.h"
#include "game/event/IChatUI.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/friends/friend_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/save/save_records.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/level.h"

using enum ChatData::Kind;

namespace {
constexpr size_t kMostMessages = 60;
constexpr uint64_t kLastPublic = 4;  // of the keys under which unread messages are kept
// What the game itself says isn't counted, it has no tab; and there may be no private conversation.
constexpr uint64_t kNoBadge = ~0ull;

const ChatList& None() {
  static const ChatList none;
  return none;
}

bool IsHidden(int32_t channel) {
  constexpr int32_t kWorldIsOpen = 24;
  constexpr uint32_t kTeamCards = 213;
  if (channel == kWorld)
    return MiniGameLib::IsMiniGame() || ChatConfigMgr::Instance().GetChatParam(kWorldIsOpen) != 1;
  if (channel == kRecruit) return !FuncOpenMgr::Instance().CheckFuncOpen(kTeamCards);
  if (channel == kTeam) return !Features().HasTeamRoom();
  if (channel == kLeague) return !Features().HasLeague();
  return false;
}

// Some channels wait for a chapter.
bool CheckOpenChapter(int32_t channel) {
  constexpr int32_t kChapter = 25, kNotYet = 20070037;
  if (channel != kLocalWorld) return true;
  int32_t chapter = ChatConfigMgr::Instance().GetChatParam(kChapter);
  bool isOpen =
      chapter == 0 || CurPlayer()->GetMaxPassChapterID(ResDef::LevelDifficultType::DifficultNormal,
                                                       ResDef::ChapterType::CHAPTER_TYPE_NORMAL) >= chapter;
  if (!isOpen) ShowTip(kNotYet);
  return isOpen;
}

// The player would never see what he says to somebody whom he has blocked.
bool CheckNotBlocked(uint64_t role) {
  constexpr int32_t kIsBlocked = 20070016;
  const bool isBlocked = FriendMgr::Instance().IsBlack(role);
  if (isBlocked) ShowTip(kIsBlocked);
  return !isBlocked;
}
}  // namespace

bool ChatSys::OnInit() {
  RegCmdHandle<&ChatSys::HandleChatNotifySpeak>(this);
  RegCmdHandle<&ChatSys::HandleChatMsgRes>(this);
  return true;
}

void ChatSys::OnRoleLogout() {
  m_chatDataDic.Clear();
  m_privateChatDic.Clear();
  m_realtimeChatList.clear();
  m_unReadChatDic.Clear();
  m_chatIdSet.clear();
  curChatChannel = kSystem;
  m_left = nullptr;
  m_speech.End();
}

// --- Channels and conversations

List<int32_t> ChatSys::GetChatTypeList() const {
  List<int32_t> channels = {kLocalWorld, kWorld, kPrivate, kRecruit, kTeam, kLeague};
  std::erase_if(channels, &IsHidden);
  return channels;
}

const ChatList& ChatSys::GetChatData(int32_t channel) const {
  const ChatList* list = m_chatDataDic.Find(channel);
  return list ? *list : None();
}

const ChatList& ChatSys::GetPrivateChatData(uint64_t roleId) const {
  const ChatList* list = m_privateChatDic.Find(roleId);
  return list ? *list : None();
}

// A player who comes back to the channel may be told the same messages again, so their ids are forgotten, too.
void ChatSys::ClearChannel(int32_t channel) {
  for (const Ref<ChatData>& each : GetChatData(channel)) m_chatIdSet.erase(each->Message->MsgID);
  m_chatDataDic.Remove(channel);
  std::erase_if(m_realtimeChatList, [=](const Ref<ChatData>& each) { return each->Channel() == channel; });
  RemoveUnRead(UnReadKey(channel, 0));
  GameEvent::Get<IChatUI>().AddChatDetailMsg();
}

ChatList ChatSys::GetPrivateChannalListData() const {
  ChatList last;
  for (const auto& [role, list] : m_privateChatDic) {
    if (!list.empty()) last.push_back(list.back());
  }
  std::stable_sort(last.begin(), last.end(),
                   [](const auto& a, const auto& b) { return a->Message->Time > b->Message->Time; });
  return last;
}

bool ChatSys::CreatePrivateChatChannal(const ChatBaseData& peer) {
  if (!CheckNotBlocked(peer.roleId)) return false;
  if (!m_privateChatDic.Contains(peer.roleId)) m_privateChatDic[peer.roleId].push_back(MakeRef<ChatData>(peer));
  return true;
}

void ChatSys::RemovePrivateChatChannal(uint64_t roleID) {
  Request<net::CSChatDelReq> request;
  request->RoleID = roleID;
  request.Send<&ChatSys::HandleChatDeleteRes>(this);
  RemoveUnRead(roleID);
  m_privateChatDic.Remove(roleID);
  m_realtimeChatList.clear();
  GameEvent::Get<IChatUI>().AddChatDetailMsg();
  if (roleID != 0) GameEvent::Get<IChatUI>().OnPrivateChatUpdate();
}

void ChatSys::RequestSetReadChat(uint64_t roleID) {
  Request<net::CSChatIsRead> request;
  request->RoleID = roleID;
  request.Send();
  for (const Ref<ChatData>& each : GetPrivateChatData(roleID)) each->isPrivateRead = true;
}

// --- Unread

uint64_t ChatSys::UnReadKey(int32_t channel, uint64_t roleID) {
  switch (channel) {
    case kSystem: return kNoBadge;
    case kLocalWorld: return 0;
    case kWorld: return 1;
    case kRecruit: return 2;
    case kTeam: return 3;
    case kLeague: return 4;
    default: return roleID != 0 ? roleID : kNoBadge;
  }
}

int32_t ChatSys::UnReadCount(uint64_t key) const {
  const ChatList* list = m_unReadChatDic.Find(key);
  return list ? list->Count() : 0;
}

int32_t ChatSys::UnAllPrivateReadCount() const {
  int32_t count = 0;
  for (const auto& [key, list] : m_unReadChatDic) count += key > kLastPublic ? list.Count() : 0;
  return count;
}

static void TellUnRead(uint64_t key) {
  GameEvent::Get<IChatUI>().FreshUnRrad();
  if (key > kLastPublic) GameEvent::Get<IChatUI>().OnPrivateChatUpdate();
}
void ChatSys::RemoveUnRead(uint64_t key) {
  if (m_unReadChatDic.Remove(key)) TellUnRead(key);
}
void ChatSys::RemoveUnRead(uint64_t key, const Ref<ChatData>& seen) {
  ChatList* unread = m_unReadChatDic.Find(key);
  if (!unread || std::erase(*unread, seen) == 0) return;
  if (unread->empty()) m_unReadChatDic.Remove(key);
  TellUnRead(key);
}

// --- Messages arrive

void ChatSys::HandleChatNotifySpeak(const Ref<net::CSChatNotifySpeak>& notify) {
  if (!CurPlayer()) return;
  bool has[kLeague + 1] = {};
  for (const auto& message : Entries(notify->ChatItemData, notify->ChatItmeCnt)) {
    if (message->ChatType <= kLeague && TakeMessage(message)) has[message->ChatType] = true;
  }
  const IChatUI& tell = GameEvent::Get<IChatUI>();
  bool isWorld = has[kSystem] || has[kWorld] || has[kLocalWorld] || has[kRecruit];
  if (has[kPrivate]) tell.OnPrivateChatUpdate();
  if (isWorld) tell.OnWorldChatUpdate();
  if (has[kRecruit]) tell.OnRecruitChatUpdate();
  if (has[kTeam]) tell.OnTeamChatUpdate();
  if (has[kLeague]) tell.OnLeagueChatUpdate();
  if (isWorld || has[kPrivate] || has[kTeam] || has[kLeague]) tell.AddChatDetailMsg();
}

// Nobody is asked into a chapter that he can't play yet.
static bool IsForPlayer(const net::CSTeamCardData& card) {
  const int32_t chapter = card.ChapterInfo->ChapterID;
  if (chapter == 0 || card.ChapterInfo->Difficult == 0) return true;
  using ResDef::ChapterType;
  const auto type = static_cast<ChapterType>(LevelTables().GetChapterType(chapter));
  if (type == ChapterType::CHAPTER_TYPE_TEAM_HELL)
    return FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_TEAM_HELL);
  return CurPlayer()->GetCurUnlockChapterID(ResDef::LevelDifficultType::DifficultNormal,
                                            ChapterType::CHAPTER_TYPE_TEAM_WORK, 0) >= chapter;
}
bool ChatSys::TakeMessage(const Ref<net::CSChatItemData>& message) {
  constexpr uint8_t kSystemLine = 5;
  if (message->Text.empty() && message->VoiceUrl.empty()) return false;
  if (FriendMgr::Instance().IsBlack(message->RoleBaseData->RoleID)) return false;
  if (message->ChatType == kRecruit && !IsForPlayer(*message->TeamCardData)) return false;
  if (!m_chatIdSet.insert(message->MsgID).second) {
    UpdateRecruit(message);
    return false;
  }
  auto data = MakeRef<ChatData>(message);
  data->showAsSys = message->ChatType == kTeam && message->TextType == kSystemLine;
  AddUnRead(data);
  AddChatData(data);
  return true;
}

// A team that is full or gone is told with the same number.
void ChatSys::UpdateRecruit(const Ref<net::CSChatItemData>& message) {
  if (message->ChatType != kRecruit || message->TeamCardData->Status <= 0) return;
  for (const Ref<ChatData>& each : GetChatData(kRecruit)) {
    if (each->Message->MsgID != message->MsgID) continue;
    if (each->Message->TeamCardData->Status == message->TeamCardData->Status) continue;
    each->SetDataByNew(message);
    GameEvent::Get<IChatUI>().OnWorldChatUpdate();
    return GameEvent::Get<IChatUI>().OnRecruitChatUpdate();
  }
}

void ChatSys::SetCurPlayerAllRecruitInValid() {
  for (const Ref<ChatData>& each : GetChatData(kRecruit)) {
    if (each->isSender) each->OnTeamCardTimerOut();
  }
}

void ChatSys::AddUnRead(const Ref<ChatData>& data) {
  if (data->Channel() == kSystem || (data->IsPrivate() && data->isPrivateRead)) return;
  if (data->isSender) return GameEvent::Get<IChatUI>().SendChatInfo();
  m_unReadChatDic[UnReadKey(data->Channel(), data->roleID())].push_back(data);
}

void ChatSys::AddChatData(const Ref<ChatData>& data) {
  AddTo(m_realtimeChatList, data, false);
  if (data->IsPrivate()) return m_privateChatDic[data->roleID()].push_back(data);
  AddTo(m_chatDataDic[data->Channel()], data, true);
}

void ChatSys::AddTo(ChatList& list, const Ref<ChatData>& data, bool isChannel) {
  if (list.size() > kMostMessages) {
    const Ref<ChatData> oldest = list.front();
    list.erase(list.begin());
    if (isChannel) {
      m_chatIdSet.erase(oldest->Message->MsgID);
      RemoveUnRead(UnReadKey(oldest->Channel(), 0), oldest);  // nobody can read it any more
    }
  }
  list.push_back(data);
}

// --- The player speaks

// The player's message isn't shown at once: the server sends it back as it does everybody's.
bool ChatSys::SendChatMsgReq(const ChatMsgParam& param) {
  if (!CheckOpenChapter(param.chatType) || !CheckNotBlocked(param.toRoleId)) return false;
  Request<net::CSChatSpeakReq> request;
  request->ChatType = static_cast<uint8_t>(param.chatType);
  request->Text = param.text;
  request->ToRoleID = param.toRoleId;
  request->ToWorldID = static_cast<int32_t>(param.toWorldId);
  request->ToUin = static_cast<int32_t>(param.toUin);
  request->VoiceID = param.voiceId;
  request->VoiceUrl = param.url;
  request->VoiceTime = param.time;
  const bool isSent = request.SendFor<net::CSChatSpeakRes>();
  if (isSent) m_speech.Begin();
  return isSent;
}

// Known only after the player's first message of the day: the server tells it with each of them.
Ref<net::CSChatSpeakRes> ChatSys::Left() const {
  return TimeUtil::IsTheSameDay(m_leftTime, TimeUtil::GetSvrLocalSec()) ? m_left : nullptr;
}

// The device remembers it: else the first message after each login would cost him something unseen.
int32_t ChatSys::NextPaidChat() {
  const auto& kept = Saved<ActorSaveData>();
  return TimeUtil::IsToday(kept.NextPaidChatTime) ? kept.NextPaidChat : 0;
}
static void KeepNextPaidChat(const net::CSChatSpeakRes& left) {
  const bool isPaid = left.LeftWorldChatNum < 1 && left.LeftWorldChatCostNum > 0;
  auto& kept = Saved<ActorSaveData>();
  kept.NextPaidChat = isPaid ? left.WorldChatCostNum + 1 : 0;
  kept.NextPaidChatTime = TimeUtil::GetServerSeconds();
  kept.Save();
}

void ChatSys::HandleChatMsgRes(CSMsgResult result, const Ref<net::CSChatSpeakRes>& reply) {
  constexpr int32_t kToldInWindow = 2829;
  m_speech.End();
  if (result != CSMsgResult::NoError) return;
  if (reply->Result->Ret == kToldInWindow) {
    auto message = MakeRef<ButtonTipTitleConfirmUIParam>(TextConfigMgr::GetText(*reply->Result), "", "");
    message->m_arrBtnName[0] = "确定";
    return GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(message);
  }
  if (IsRefused(*reply->Result)) return;
  m_left = reply;
  m_leftTime = TimeUtil::GetSvrLocalSec();
  KeepNextPaidChat(*reply);
  GameEvent::Get<IChatUI>().OnSendMsgSuccess();
}

// --- Reports

int32_t ChatSys::LastReportTime() const { return Saved<ChatSaveData>().LastReportTime; }

void ChatSys::ChatReportReq(int32_t reason, const Ref<net::CSChatItemData>& item) {
  Request<net::CSChatReportReq> request;
  request->ReportReason = reason;
  request->ChatItemData = item;
  request.Send<&ChatSys::OnReported>(this);
}

void ChatSys::OnReported(const Ref<net::CSChatReportRes>&) {
  Saved<ChatSaveData>().LastReportTime = TimeUtil::GetServerSeconds();
  Saved<ChatSaveData>().Save();
  GameEvent::Get<IChatUI>().OnReportSuccess();
}

void InGame_game_chat() {
  AddSystem<ChatSys, BattleEmojiDataMgr>();
  AddModule<EmojiNetMgr, BattleEmojiNetMgr>();
  Features().HasUnreadChat = [](uint64_t roleId) { return ChatSys::Instance().HasUnReadPrivateChatData(roleId); };
}
