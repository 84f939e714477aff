#include "game/chat/chat_data.h"

#include <algorithm>

#include "base/format.h"
#include "base/words.h"
#include "core/language/localization_manager.h"
#include "core/routine/coroutine_mgr.h"
#include "game/benefit/benefits.h"
#include "game/event/IChatUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/player_head_info.h"
#include "game/tables/head_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/login_award.h"

namespace {
Ref<net::CSRoleBaseShowData> ThePlayer() {
  const PlayerData& player = *CurPlayer();
  auto role = MakeRef<net::CSRoleBaseShowData>();
  role->RoleID = player.roleid;
  role->RoleName = player.roleName;
  role->Uin = player.SvrUin;
  role->WorldID = static_cast<int32_t>(player.WorldID);
  role->Sex = static_cast<uint8_t>(player.BodyType);
  role->Level = player.Level();
  role->FightVal = player.FightVal;
  role->TitleID = player.TitleID;
  role->Head = static_cast<uint16_t>(player.HeadInfo->HeadID >> 32);
  role->HeadSex = static_cast<uint8_t>(player.HeadInfo->HeadID);
  role->HeadFrame = player.HeadInfo->HeadFrameiD;
  role->ChatFrame = player.HeadInfo->ChatFrameID;
  const auto hasCard = [](net::MonthlyCardType type) { return MonthlyCards().HaveBuyYueKa(ToInt(type)); };
  role->IsBuyYueKa = hasCard(net::MonthlyCardType::Normal) || hasCard(net::MonthlyCardType::Luxury);
  return role;
}

// Players may colour their words. Other tags are read as letters: none begins with the end of a line, which isn't
// drawn.
std::string WithoutTags(std::string text) {
  for (size_t at = text.find('<'); at != text.npos; at = text.find('<', at + 1)) {
    const std::string_view rest = std::string_view(text).substr(at + 1);
    if (!rest.starts_with("color=") && !rest.starts_with("/color>")) text.insert(at + 1, 1, '\r');
  }
  return text;
}
}  // namespace

std::string ChannelName(int32_t channel) {
  constexpr int32_t kNames[] = {0, 20070008, 20070027, 20070028, 20070013, 21001061, 21108019, 21150040};
  return channel > 0 && channel < std::ssize(kNames) ? G::R(kNames[channel]) : "";
}

std::string SetPlayerNameFormat(const std::string& name, int32_t worldID) { return G::R(20070030, name, worldID); }

ChatBaseData ChatPartner(const net::CSRoleBaseShowData& role) {
  ChatBaseData partner;
  partner.roleId = role.RoleID;
  partner.roleName = role.RoleName;
  partner.WorldID = static_cast<uint32_t>(role.WorldID);
  partner.bodyType = role.Sex;
  partner.level = role.Level;
  partner.HeadID = HeadConfigMgr::HeadKey(role.Head, role.HeadSex);
  partner.HeadFrameiD = role.HeadFrame;
  return partner;
}

ChatData::ChatData(Ref<net::CSChatItemData> message) {
  SetDataByNew(std::move(message));
  if (Channel() == kRecruit) CreateTeamCardTimer();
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
  role.Head = static_cast<uint16_t>(partner.HeadID >> 32);
  role.HeadSex = static_cast<uint8_t>(partner.HeadID);
  role.HeadFrame = partner.HeadFrameiD;
  Speaker = Message->RoleBaseData;
}

void ChatData::SetDataByNew(Ref<net::CSChatItemData> message) {
  Message = std::move(message);
  isSender = Message->IsSender == 1 || ActorHelper::IsSelfRoleId(roleID());
  Speaker = isSender && CurPlayer() ? ThePlayer() : Ref<net::CSRoleBaseShowData>(Message->RoleBaseData);
  isPrivateRead = Message->IsRead == 1;
  IsTranslated = false;
  translateText.clear();
}

bool ChatData::IsFarmLink() const {
  constexpr uint8_t kFarm = 4;
  return IsPrivate() && Message->TextType == kFarm;
}
bool ChatData::JoinsLeague() const { return Channel() == kLeague && Message->TextType == 2; }
bool ChatData::IsSystemLine() const { return showAsSys || Channel() == kSystem || JoinsLeague(); }

std::string ChatData::ShownText() const {
  constexpr int32_t kFarmLink = 4;
  if (IsFarmLink()) return G::R(21009001, kFarmLink, Speaker->RoleID);
  std::string text = IsTranslated ? translateText : Message->Text;
  // Nobody can type line ends, but a changed client sends them: one message would push away all others.
  if (Channel() != kSystem) std::ranges::replace(text, '\n', ' ');
  return JoinsLeague() ? G::R(21150041, words::AsLetters(std::move(text))) : WithoutTags(std::move(text));
}

std::string ChatData::InOneLine() const {
  constexpr int32_t kVoice = 20070003;
  const std::string name = SetPlayerNameFormat(Speaker->RoleName, Speaker->WorldID);
  if (IsFarmLink()) return G::R(21104003, name);
  if (IsSystemLine()) return ShownText();
  return Format("{0}：{1}", name, Message->Text.empty() ? G::R(kVoice) : ShownText());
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

// The answer keeps this message alive until it has come.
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
