#include "ui/chat_line/home_chat_info_block.h"

#include "core/time/game_time.h"
#include "engine/ui/just_seen.h"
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

// The newest message of all channels at that time, but for the team's: teams talk among themselves.
Ref<ChatData> NewestAt(double time) {
  const ChatList& all = ChatSys::Instance().GetHomePageChatData();
  const auto newest = std::find_if(all.rbegin(), all.rend(), [time](const auto& each) {
    return each->Channel() != kTeam && each->HeardAt <= time;
  });
  return newest == all.rend() ? nullptr : *newest;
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

void HomeChatInfoBlock::UpdateInfo() {
  m_newest = NewestAt(GameTime::unscaledTime);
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

// Another message may come just when he taps: he means the one that he has read.
void HomeChatInfoBlock::OnClick(Handle<HomeChatInfoBlock>) {
  const Ref<ChatData> before = NewestAt(GameTime::unscaledTime - JustSeen::kMoment);
  const Ref<ChatData> read = before ? before : m_newest;
  auto shown = MakeRef<ChatShowData>();
  shown->chatType = static_cast<uint32_t>(read ? read->Channel() : kLocalWorld);
  if (read && read->IsPrivate()) {
    const net::CSRoleBaseShowData& partner = read->Partner();
    shown->roleID = partner.RoleID;
    shown->worldID = static_cast<uint32_t>(partner.WorldID);
    shown->uin = partner.Uin;
  }
  GameEvent::Get<IChatUI>().SeletChatTbale(shown);
}
