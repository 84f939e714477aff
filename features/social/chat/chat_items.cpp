#include "features/social/chat/chat_items.h"

#include "base/text.h"
#include "config/rows/title.h"
#include "core/package/base_config_info.h"
#include "features/social/chat/chat_voice.h"
#include "features/social/chat/chat_windows.h"
#include "game/event/IChatUI.h"
#include "game/event/game_event.h"
#include "game/tables/head_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/level.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/player_head/player_head_item.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/x_ui_sprite_switch_loop.h"

namespace {
constexpr uint8_t kBigEmoji = 1;  // the text type of messages that are a single emoji
constexpr int32_t kFull = 2;      // the state of a card whose team has found somebody
}  // namespace

void ShowRedNumber(Node& badge, Text& number, int32_t count) {
  constexpr int32_t kMost = 99;
  badge.SetActive(count > 0);
  number.SetText(count > kMost ? Format("{0}+", kMost) : Format("{0}", count));
}

ChatShowData ShownWith(const net::CSRoleBaseShowData& partner) {
  ChatShowData shown;
  shown.chatType = kPrivateChat;
  shown.roleID = partner.RoleID;
  shown.worldID = static_cast<uint32_t>(partner.WorldID);
  shown.uin = partner.Uin;
  return shown;
}

// --- Messages

std::string_view ChatItem::LayoutOf(const ChatData& data) {
  if (data.IsSystemLine()) return data.JoinsLeague() ? "ChatJoinLeagueItem" : "ChatSystemItem";
  return data.isSender ? "ChatSelfItem" : "ChatItem";
}

void ChatItem::BindMemberProperty() {
  m_head = CreateWidget<PlayerHeadItem>(m_itemHead);
  m_head->BinkAction(Delegate<void()>::Of<&ChatItem::OnClickHead>(this));
  m_spriteLoop = CreateWidget<XUISpriteSwitchLoop>(m_itemVoice);
  m_richTextContent->UpdateFrameStrideTime(1);
}

void ChatItem::Show(const Ref<ChatData>& data) {
  m_chatData = data;
  LoopItem->About = data->Message->MsgID;
  if (data->IsSystemLine()) return ShowSystemLine();
  const bool isRecruit = data->Channel() == kRecruitChat;
  m_goRecruit->SetActive(isRecruit);
  m_dimgContent->SetActive(!isRecruit);
  ShowSpeaker();
  if (isRecruit) return ShowRecruit();
  ShowBubble();
  ShowWords();
}

void ChatItem::ShowSystemLine() {
  m_head->Show(false);
  m_textChannel->SetText(ChannelName(kSystemChat));
  m_richTextContent->SetText(m_chatData->ShownText());
}

void ChatItem::ShowSpeaker() {
  constexpr Color kName = "a25846"_rgb;
  const net::CSRoleBaseShowData& speaker = *m_chatData->Speaker;
  m_head->SetValue(m_chatData->Speaker, true);
  m_textName->SetText(m_chatData->Channel() == kLocalWorldChat
                          ? speaker.RoleName
                          : SetPlayerNameFormat(speaker.RoleName, speaker.WorldID));
  m_textName->Tint = kName;
  if (speaker.IsBuyYueKa == 1) UICommonCfg::SetRoleNameTXZColor(m_textName, true);
  const auto title =
      m_chatData->IsPrivate() || speaker.TitleID == 0 ? nullptr : HeadTables().GetTitleFrameCfg(speaker.TitleID);
  m_imgTitle->SetActive(title != nullptr);
  if (!title) return;
  UISpriteHelper::SetSprite(m_imgTitle, title->TitleIcon);
  m_textChengHao->SetText(title->TitleName);
  VqUIUitl::SetGradientColor(m_textChengHao->GetNode(), ReadColor(title->ColorTop), ReadColor(title->ColorBottom));
}

// The common bubble has a picture for each side of the chat.
void ChatItem::ShowBubble() {
  HeadConfigMgr& frames = HeadTables();
  const int32_t worn = m_chatData->Speaker->ChatFrame;
  auto frame = worn != 0 ? frames.GetChatFrameCfg(worn) : nullptr;
  const bool isPlain = !frame || frame->ActiveType == 0;
  if (isPlain) frame = frames.GetChatSelfDefaultFrameCfg();
  const std::string_view plain = m_chatData->isSender ? "lt_frame_mine" : "lt_frame_other";
  UISpriteHelper::SetSprite(m_dimgContent, isPlain ? plain : frame->Icon);
  if (frame) m_richTextContent->Tint = ReadColor(frame->TextColor);
}

void ChatItem::ShowWords() {
  constexpr float kIcon = 44, kBigIcon = 100, kWidest = 400, kEdges = 40, kVoice = 260, kBesideHead = 98;
  constexpr float kButton = 90;
  const net::CSChatItemData& message = *m_chatData->Message;
  const bool isVoice = m_chatData->IsVoice();
  m_goVoice->SetActive(isVoice);
  m_spriteLoop->state = false;
  m_goRed->SetActive(false);
  if (isVoice) ShowVoice();
  m_richTextContent->SetActive(!isVoice || !message.Text.empty());
  m_richTextContent->IconSize = message.TextType == kBigEmoji ? kBigIcon : kIcon;
  m_richTextContent->SetText(m_chatData->ShownText());

  const bool isForeign = BaseConfigInfo::LocalAreaType == LocalAreaType::US && !m_chatData->isSender;
  m_btnTranslate->SetActive(isForeign && !message.Text.empty() && message.TextType != kBigEmoji);
  const float buttons =
      (m_chatData->isSender ? 0 : kButton) + (m_btnTranslate->GetNode()->ActiveSelf() ? kButton : 0);
  const float room = std::min(kWidest, m_go->Size().x - kBesideHead - buttons);
  const float words = m_richTextContent->PreferredWidth() + kEdges;
  m_dimgContent->GetNode()->GetRect()->SizeDelta.x = std::min(room, isVoice ? std::max(words, kVoice) : words);
}

// Shows a voice message, in the colour of the words.
void ChatItem::ShowVoice() {
  constexpr int32_t kSeconds = 20010121;
  const Color color = m_richTextContent->Tint;
  m_textVoiceTime->SetText(Format("{0}{1}", m_chatData->Message->VoiceTime, G::R(kSeconds)));
  m_textVoiceTime->Tint = color;
  for (const Node* each : m_itemVoice->Children()) {
    Color& tint = each->Get<Image>()->Tint;
    tint = {color.r, color.g, color.b, tint.a};
  }
}

// --- Cards of players who look for a partner

void ChatItem::ShowRecruit() {
  struct Look {
    const char *Card, *Title, *Join;
    Color TitleColor, TextColor, JoinColor, JoinOutline;
    int32_t JoinText;
  };
  constexpr Look kGood = {"lt_frame_zudui_y", "lt_frame_title_y", "lt_frame_join_y", "744812"_rgb,
                          "935938"_rgb,       "ffe853"_rgb,       "aa562e"_rgb,      21001063};
  constexpr Look kExpired = {"lt_frame_zudui_g", "lt_frame_title_g", "lt_frame_join_g", "f8f4f0"_rgb,
                             "76685d"_rgb,       "eaeaea"_rgb,       "7b7b7b"_rgb,      21001062};
  const bool isExpired = m_chatData->IsCurTeamCardInvalid();
  const Look& look = isExpired ? kExpired : kGood;
  const net::CSTeamCardData& card = *m_chatData->Message->TeamCardData;
  const auto chapter = LevelTables().GetChapterCfg(card.ChapterInfo->ChapterID);
  const bool isHell = TeamSys::TryGetTeamPlayTypeByChapterID(card.ChapterInfo->ChapterID) == TeamPlayType::EmTeam;

  m_imgChapterIcon->SetSprite(!isHell ? look.Card : isExpired ? "lt_frame_zudui_emg" : "lt_frame_zudui_em");
  m_imgRcTitleBg->SetSprite(isHell && !isExpired ? "lt_title_em" : look.Title);
  m_imgJoin->SetSprite(look.Join);
  m_imgMemberMax->SetActive(card.Status == kFull);
  m_textRecruitTitle->SetText(chapter ? G::R(20360039, chapter->Name) : "");
  UISpriteHelper::SetSprite(m_imgChapter, chapter ? chapter->IconName : "");
  m_imgChapter->SetGray(isExpired);
  m_textDesc->SetText(m_chatData->ShownText());
  m_textPower->SetText(TextConfigMgr::Numdispose(m_chatData->Speaker->FightVal));
  m_textJoin->SetText(G::R(look.JoinText));
  m_goRcArwImg->SetActive(!isExpired);
  m_textRecruitTitle->Tint = look.TitleColor;
  m_textDesc->Tint = look.TextColor;
  m_textPower->Tint = look.TextColor;
  m_textJoin->Tint = look.JoinColor;
  m_textJoin->OutlineColor = look.JoinOutline;
  m_btnJoin->Interactable = !isExpired;
  m_btnTranslate->SetActive(false);
}

// Whether the team still looks for somebody. If not, the player is told.
static bool CheckIsOpen(const ChatData& card) {
  constexpr int32_t kIsExpired = 21001062, kIsFull = 20360151;
  const bool isExpired = card.IsCurTeamCardInvalid();
  const bool isOpen = !isExpired && card.Message->TeamCardData->Status != kFull;
  if (!isOpen) ShowTip(isExpired ? kIsExpired : kIsFull);
  return isOpen;
}

void ChatItem::OnClickJoinBtn() {
  const net::ChapterInfo& chapter = *m_chatData->Message->TeamCardData->ChapterInfo;
  const uint64_t sender = m_chatData->Speaker->RoleID;
  Team().CheckCurHasRoomAndLeaveToJoinNew(
      [sender, card = TeamChapterInfo{chapter.ChapterID, chapter.Difficult}] {
        TeamworkNetMgr::Instance().SendAcceptRecruitTeamCardReq(sender, card);
      },
      sender, [card = m_chatData] { return CheckIsOpen(*card); });
}

// --- What the player does with a message

void ChatItem::OnClickHead() {
  const net::CSRoleBaseShowData& role = *m_chatData->Speaker;
  if (m_chatData->isSender) return ShowTip(texts::kThatIsYou);
  GameEvent::Get<IChatUI>().ShowPlayerDetail(role.RoleID, role.WorldID, role.Uin, role.RoleName);
}

void ChatItem::OnClickPlayVoiceBtn() {
  m_spriteLoop->state = true;
  const auto onEnd = [this, played = m_chatData](bool isPlayed) {
    constexpr int32_t kFailed = 20070014;
    if (!isPlayed) ShowTip(kFailed);
    if (m_chatData != played) return;  // the row shows another one by now
    m_spriteLoop->state = false;
    m_goRed->SetActive(!isPlayed);
  };
  ChatVoiceMgr::Instance().PlayChatVoice(*m_chatData, Delegate<void(bool)>::Fn(this, onEnd));
}

// Shows the translation or the original text, in turn; the translation may have to come first.
void ChatItem::OnClickTranslateBtn() {
  if (m_chatData->translateText.empty()) return m_chatData->RequestTranslate();
  m_chatData->IsTranslated = !m_chatData->IsTranslated;
  GameEvent::Get<IChatUI>().OnChatTranslate(m_chatData);
}

void ChatItem::OnClickReportBtn() { ReportMessage(m_chatData); }

// --- The player's conversations

void ChatPrivateItem::BindMemberProperty() {
  m_head = CreateWidget<PlayerHeadItem>(m_itemHead);
  m_head->BinkAction(Delegate<void()>::Of<&ChatPrivateItem::Choose>(this));
  BindClickEvent(Click::Fn(this, [this](Handle<ChatPrivateItem>) { Choose(); }));
}

void ChatPrivateItem::Show(const Ref<ChatData>& last, uint64_t selected) {
  constexpr int32_t kLongest = 7;
  constexpr size_t kKept = 4;
  m_chatData = last;
  const net::CSRoleBaseShowData& role = last->Partner();
  const bool isSelected = role.RoleID == selected;
  LoopItem->About = role.RoleID;
  std::string name = SetPlayerNameFormat(role.RoleName, role.WorldID);
  if (utf::Len16(name) > kLongest) name = utf::FromU16(utf::ToU16(name).substr(0, kKept)) + "...";
  m_head->SetValue(last->Message->RoleBaseData, role.Level != 0);
  m_textName->SetText(name);
  m_textName->Tint = isSelected ? "542805"_rgb : "353f4d"_rgb;
  m_goSelect->SetActive(isSelected);
  ShowRedNumber(*m_goRed, *m_textRedNum, isSelected ? 0 : ChatSys::Instance().UnReadCount(role.RoleID));
}

void ChatPrivateItem::Choose() { OpenChat(ShownWith(m_chatData->Partner())); }
