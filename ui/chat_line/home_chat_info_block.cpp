#include "ui/chat_line/home_chat_info_block.h"

#include "core/time/game_time.h"
#include "game/chat/chat_sys.h"
#include "game/event/IChatUI.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "ui/style/festival_theme_change_helper.h"
#include "ui/style/ui_common_cfg.h"

namespace {
constexpr int32_t kLocalWorld = 4, kTeam = 6;

// Each channel has a colour of its own.
const char* TagOf(int32_t channel) {
  constexpr const char* kTags[] = {"tag_grey",   "tag_grey",  "tag_blue",  "tag_red",
                                   "tag_violet", "tag_green", "tag_green", "tag_gold"};
  return channel < std::ssize(kTags) ? kTags[channel] : kTags[0];
}
}  // namespace

void HomeChatInfoBlock::RegisterEvent() {
  AddUIEvent<&HomeChatInfoBlock::UpdateInfo>(IChatUI_Event::AddChatDetailMsg);
  AddUIEvent<&HomeChatInfoBlock::RefreshFestivalIcon>(ICommUI_Event::OnActivityOpenChg);
}

void HomeChatInfoBlock::OnCreate() {
  m_richTextMsg->UpdateExData(true);  // links are on dark ground here
  UpdateInfo();
  RefreshFestivalIcon();
}

void HomeChatInfoBlock::RefreshFestivalIcon() {
  FestivalThemeChangeHelper::CheckImageChangeFestivalTexture(m_imgDi);
}

// Shows the newest message of all channels, but for the team's: teams talk among themselves.
void HomeChatInfoBlock::UpdateInfo() {
  const ChatList& all = ChatSys::Instance().GetHomePageChatData();
  auto newest = std::find_if(all.rbegin(), all.rend(), [](const auto& each) { return each->Channel() != kTeam; });
  m_newest = newest == all.rend() ? nullptr : *newest;
  m_goChat->SetActive(static_cast<bool>(m_newest));
  m_goEmpty->SetActive(!m_newest);
  if (!m_newest) return;
  const int32_t channel = m_newest->Channel();
  m_dimgType->SetSprite(TagOf(channel));
  m_textChannlType->SetText(ChannelName(channel));
  const std::string sex = UICommonCfg::GetRichIconName(UICommonCfg::GetSexIcon(m_newest->Speaker->Sex));
  m_richTextMsg->SetText((m_newest->IsPrivate() ? sex : "") + m_newest->InOneLine());
}

// A private message to the player blinks until he answers.
void HomeChatInfoBlock::OnUpdate() {
  constexpr float kBlink = 0.5f;
  bool isDim = m_newest && m_newest->IsPrivate() && !m_newest->isSender &&
               static_cast<int32_t>(GameTime::unscaledTime / kBlink) % 2 == 1;
  m_dimgType->Tint.a = isDim ? 51 : 255;
}

void HomeChatInfoBlock::OnClick(Handle<HomeChatInfoBlock>) {
  auto shown = MakeRef<ChatShowData>();
  shown->chatType = static_cast<uint32_t>(m_newest ? m_newest->Channel() : kLocalWorld);
  if (m_newest && m_newest->IsPrivate()) {
    const net::CSRoleBaseShowData& partner = m_newest->Partner();
    shown->roleID = partner.RoleID;
    shown->worldID = static_cast<uint32_t>(partner.WorldID);
    shown->uin = partner.Uin;
  }
  GameEvent::Get<IChatUI>().SeletChatTbale(shown);
}
