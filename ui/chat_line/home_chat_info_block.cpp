#include "ui/chat_line/home_chat_info_block.h"

#include "core/service/upcalls.h"
#include "core/time/game_time.h"
#include "game/chat/chat_sys.h"
#include "game/event/IChatUI.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/festival_theme_change_helper.h"

namespace {
constexpr int32_t kLocalWorld = 4, kTeam = 6;

int32_t LabelOf(const ChatData& data) {
  return data.IsPrivate() ? 20070012 : data.Channel() == kLocalWorld ? 20070011 : 20070027;
}
}  // namespace

void HomeChatInfoBlock::RegisterEvent() {
  AddUIEvent<&HomeChatInfoBlock::UpdateInfo>(IChatUI_Event::AddChatDetailMsg);
  AddUIEvent<&HomeChatInfoBlock::RefreshFestivalIcon>(ICommUI_Event::OnActivityOpenChg);
}

void HomeChatInfoBlock::OnCreate() {
  UpdateInfo();
  RefreshFestivalIcon();
}

void HomeChatInfoBlock::RefreshFestivalIcon() {
  FestivalThemeChangeHelper::CheckImageChangeFestivalTexture(m_imgDi);
}

// Teams talk among themselves.
void HomeChatInfoBlock::UpdateInfo() {
  const ChatList& all = ChatSys::Instance().GetHomePageChatData();
  auto newest = std::find_if(all.rbegin(), all.rend(), [](const auto& each) { return each->Channel() != kTeam; });
  m_newest = newest == all.rend() ? nullptr : *newest;
  m_goChat->SetActive(static_cast<bool>(m_newest));
  m_goEmpty->SetActive(!m_newest);
  if (!m_newest) return;
  m_textChannlType->SetText(G::R(LabelOf(*m_newest)));
  const std::string& name =
      m_newest->isSender && CurPlayer() ? CurPlayer()->roleName : m_newest->Partner().RoleName;
  m_richTextMsg->SetText(Format("{0}：{1}", name, m_newest->ShownText()));
}

// What somebody has said to the player alone blinks until he answers.
void HomeChatInfoBlock::OnUpdate() {
  constexpr float kBlink = 0.5f;
  bool isDim = m_newest && m_newest->IsPrivate() && !m_newest->isSender &&
               static_cast<int32_t>(GameTime::unscaledTime / kBlink) % 2 == 1;
  m_cvgpType->Alpha = isDim ? 0.2f : 1;
}

void HomeChatInfoBlock::OnClick(Handle<HomeChatInfoBlock>) {
  if (!Upcall<IUiUpcalls>().ShowWindow("ChatUI", false, {}) || !m_newest) return;
  auto shown = MakeRef<ChatShowData>();
  shown->chatType = static_cast<uint32_t>(m_newest->Channel());
  shown->roleID = m_newest->IsPrivate() ? m_newest->roleID() : 0;
  shown->worldID = static_cast<uint32_t>(m_newest->Partner().WorldID);
  shown->uin = m_newest->Partner().Uin;
  GameEvent::Get<IChatUI>().SeletChatTbale(shown);
}
