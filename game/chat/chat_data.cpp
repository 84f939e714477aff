#include "game/chat/chat_data.h"

#include "base/format.h"
#include "core/language/localization_manager.h"
#include "core/routine/coroutine_mgr.h"
#include "game/event/IChatUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"

ChatData::ChatData(Ref<net::CSChatItemData> message) {
  SetDataByNew(std::move(message));
  if (Channel() == static_cast<int32_t>(net::CS_CHAT_TYPE::CS_CHAT_RECRUIT)) CreateTeamCardTimer();
}

ChatData::ChatData(const ChatBaseData& partner) : Message(MakeRef<net::CSChatItemData>()) {
  Message->ChatType = kPrivateChat;
  net::CSRoleBaseShowData& role = *Message->RoleBaseData;
  role.RoleID = partner.roleId;
  role.RoleName = partner.roleName;
  role.WorldID = static_cast<int32_t>(partner.WorldID);
  role.Uin = partner.Uin;
  role.Sex = static_cast<uint8_t>(partner.bodyType);
  role.Level = partner.level;
}

void ChatData::SetDataByNew(Ref<net::CSChatItemData> message) {
  Message = std::move(message);
  isSender = Message->IsSender == 1 || ActorHelper::IsSelfRoleId(roleID());
  isPrivateRead = Message->IsRead == 1;
  IsTranslated = false;
  translateText.clear();
}

std::string ChatData::ShownText() const {
  constexpr uint8_t kJoinsLeague = 2, kFarm = 4;
  bool isLeague = Channel() == static_cast<int32_t>(net::CS_CHAT_TYPE::CS_CHAT_LEAGUE);
  if (IsPrivate() && Message->TextType == kFarm) return Format("[4|{0}|{1}|0|0|0]", Partner().RoleName, roleID());
  if (isLeague && Message->TextType == kJoinsLeague) return G::R(21150041, Message->Text);
  if (Message->Text.empty()) return G::R(20070003);  // a voice
  return IsTranslated ? translateText : Message->Text;
}

bool ChatData::IsSystemLine() const {
  bool isLeague = Channel() == static_cast<int32_t>(net::CS_CHAT_TYPE::CS_CHAT_LEAGUE);
  return showAsSys || Channel() == static_cast<int32_t>(net::CS_CHAT_TYPE::CS_CHAT_SYSTEM) ||
         (isLeague && Message->TextType == 2);
}

void ChatData::CreateTeamCardTimer() {
  DestroyTeamCardTimer();
  int64_t lasts = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::SendTeamCardDuration);
  int64_t left = Message->Time + lasts - TimeUtil::GetServerSeconds();
  m_isCurTeamCardInvalid = left <= 0;
  if (m_isCurTeamCardInvalid) return;
  m_teamCardTimer = GameTimerMgr::Instance().CreateUnscaleOnceTimer(
      Format("{0}_{1}_TeamCardTimer", roleID(), Message->Time), static_cast<float>(left),
      GameTimerAction::Of<&ChatData::OnTeamCardTimerOut>(this));
}

void ChatData::DestroyTeamCardTimer() { GameTimerMgr::Instance().DestroyTimer(m_teamCardTimer); }

void ChatData::OnTeamCardTimerOut() {
  DestroyTeamCardTimer();
  m_isCurTeamCardInvalid = true;
  GameEvent::Get<ITeamUI>().OnTeamCardTimeOutInvalid();
}

// It stays until the answer is there.
void ChatData::RequestTranslate() {
  auto onAnswer = [self = Ref<ChatData>(this)](const std::string& text) { self->OnTranslate(text); };
  CoroutineMgr::Instance().StartGlobalCoroutine(
      "translate chat",
      LocalizationManager::Translate(Message->Text, Delegate<void(const std::string&)>::Fn(this, onAnswer)));
}

void ChatData::OnTranslate(const std::string& text) {
  if (text.empty()) return;
  translateText = text;
  IsTranslated = true;
  GameEvent::Get<IChatUI>().OnChatTranslate(Ref<ChatData>(this));
}
