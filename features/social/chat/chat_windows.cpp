#include "features/social/chat/chat_windows.h"

#include "engine/ui/scroll_view.h"
#include "features/social/chat/chat_input.h"
#include "features/social/chat/chat_items.h"
#include "features/social/chat/chat_ui_controller.h"
#include "features/social/chat/chat_voice.h"
#include "game/event/IChatUI.h"
#include "game/event/ICommUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/player/features.h"
#include "game/text/text_config_mgr.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
ChatSys& Chat() { return ChatSys::Instance(); }

int32_t UnRead(int32_t channel) {
  return channel == kPrivateChat ? Chat().UnAllPrivateReadCount()
                                 : Chat().UnReadCount(ChatSys::UnReadKey(channel, 0));
}
}  // namespace

struct ChatChannlItem : Bound<ChatChannlItem, ChatChannlItemView, SwitchTabItem> {
  void ShowState(bool isShown) {
    SetState(isShown);
    ShowRedNumber(*m_goRed, *m_textRedNum, isShown ? 0 : UnRead(Channel));
  }
  int32_t Channel = 0;
};

struct ChatUI : Bound<ChatUI, ChatUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_input = CreateWidget<ChatInputWidget>(m_itemInput);
    m_messages = CreateWidget<UILoopListViewWidget<ChatItem>>(Handle<Node>(m_scrollChat->GetNode()));
    m_partners = CreateWidget<UILoopListViewWidget<ChatPrivateItem>>(Handle<Node>(m_scrollPrivate->GetNode()));
    m_messages->LoopRectView->InitListView(0, LoopListView::Supplier::Of<&ChatUI::CreateChatItem>(this));
    MakeTabs();
  }
  void RegisterEvent() override {
    RefreshOn<&ChatUI::Refresh>(IChatUI_Event::AddChatDetailMsg, IChatUI_Event::OnRecruitChatUpdate,
                                ITeamUI_Event::OnTeamCardTimeOutInvalid);
    AddUIEvent<&ChatUI::OnClickDownUnreadBtn>(IChatUI_Event::SendChatInfo);
    AddUIEvent<&ChatUI::UpdateReadCount>(IChatUI_Event::FreshUnRrad);
    AddUIEvent<&ChatUI::Redraw>(IChatUI_Event::OnChatTranslate);
    AddUIEvent<&ChatUI::Redraw>(IChatUI_Event::RepositionChatDetail);
    AddUIEvent<&ChatUI::OnDeleted>(IChatUI_Event::DelePrivateChannal);
    AddUIEvent<&ChatUI::OnPartner>(IChatUI_Event::PrivateChatRefreshSelect);
  }
  void OnCreate() override {
    constexpr int32_t kOpenSound = 1000;
    UIButton::PlaySound(kOpenSound);
  }
  void OnAsked(const std::vector<int32_t>&) override { Show({}); }
  void OnUpdate() override {
    if (m_btnDownUnread->GetNode()->ActiveSelf()) ReadShown();  // he may have scrolled on
  }

  // The game's own messages have no tab: only the newest line on the main screen leads there.
  void Show(const ChatShowData& shown) {
    m_shown = shown;
    if (shown.chatType == 0) m_shown.chatType = static_cast<uint32_t>(UsualChannel());
    Chat().curChatChannel = Channel();
    m_input->SetTarget(
        {.chatType = Channel(), .toRoleId = m_shown.roleID, .toWorldId = m_shown.worldID, .toUin = m_shown.uin});
    if (IsPrivate() && m_shown.roleID != 0) Chat().RequestSetReadChat(m_shown.roleID);
    Chat().RemoveUnRead(UnReadKey());
    PlaceParts();
    m_messages->LoopRectView->SetListItemCount(0);
    m_goesToEnd = true;
    UpdateChatInfo();
  }

  void OnClickDownUnreadBtn() {
    m_goesToEnd = true;
    RefreshSoon<&ChatUI::Refresh>();
  }
  void OnClickPrivateDeletBtn() {
    auto question = MakeQuestion(G::R(20070018), G::R(20070017));
    question->BtnAction[1] = Delegate<void()>::Of<&ChatUI::DeleteConversation>(this);
    GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
  }

 private:
  int32_t Channel() const { return static_cast<int32_t>(m_shown.chatType); }
  bool IsPrivate() const { return Channel() == kPrivateChat; }
  uint64_t UnReadKey() const { return ChatSys::UnReadKey(Channel(), m_shown.roleID); }

  void MakeTabs() {
    constexpr float kAll = 646, kGap = 8, kWidest = 152;
    const List<int32_t> channels = Chat().GetChatTypeList();
    const float width = (kAll + kGap) / static_cast<float>(channels.Count()) - kGap;
    ShowAll(m_tables, channels, m_tfChanlist, Handle<Node>(m_itemChatTable),
            [&](ChatChannlItem& tab, int32_t channel) {
              tab.Channel = channel;
              tab.UpdateTabName(ChannelName(channel), false);
              tab.BindClickEvent<&ChatUI::OnClickTable>(this);
              tab.m_go->GetRect()->SizeDelta.x = std::min(width, kWidest);
            });
  }

  // The player has left the team or league whose channel he was reading.
  bool HasLostChannel() const {
    const auto isShown = [this](Handle<ChatChannlItem> tab) { return tab->Channel == Channel(); };
    return std::ranges::any_of(m_tables, isShown) && !Chat().GetChatTypeList().Contains(Channel());
  }

  // The channel with which the chat opens: the world, or the first one where the world has no tab.
  int32_t UsualChannel() const {
    return Chat().GetChatTypeList().Contains(kWorldChat) ? kWorldChat : m_tables[0]->Channel;
  }

  // Without a chosen partner the latest conversation is shown.
  static ChatShowData NewestConversation() {
    const ChatList partners = Chat().GetPrivateChannalListData();
    if (!partners.empty()) return ShownWith(partners[0]->Partner());
    ChatShowData none;
    none.chatType = kPrivateChat;
    return none;
  }
  void OnClickTable(Handle<SwitchTabItem> tab) {
    if (tab->IsSelect()) return;
    const int32_t channel = static_cast<ChatChannlItem&>(*tab).Channel;
    if (channel == kPrivateChat) return Show(NewestConversation());
    ChatShowData shown;
    shown.chatType = static_cast<uint32_t>(channel);
    Show(shown);
  }
  void DeleteConversation() {
    const uint64_t partner = m_shown.roleID;
    Chat().RemovePrivateChatChannal(partner);
    OnDeleted(partner);
  }
  void OnDeleted(uint64_t roleID) {
    IsPrivate() && m_shown.roleID == roleID ? Show(NewestConversation()) : RefreshSoon<&ChatUI::Refresh>();
  }
  // The player chooses another conversation.
  void OnPartner(const std::string&, uint64_t roleID, uint32_t) {
    if (!IsPrivate() || m_shown.roleID == roleID) return;
    for (const Ref<ChatData>& last : Chat().GetPrivateChannalListData()) {
      if (last->Partner().RoleID == roleID) return Show(ShownWith(last->Partner()));
    }
  }

  // The line to write in hides where nobody can write: among cards, which are answered, in the game's own
  // messages, and without a partner.
  void PlaceParts() {
    constexpr float kSheet = 920, kFoot = 104, kEdges = 22, kWide = 658, kBesidePartners = 500, kPartnerLine = 74;
    constexpr int32_t kHint = 20070029;
    const bool hasPartner = IsPrivate() && m_shown.roleID != 0;
    const bool isWriting = IsPrivate() ? hasPartner : Channel() != kRecruitChat && Channel() != kSystemChat;
    const float sheet = kSheet + (isWriting ? 0 : kFoot);
    m_itemInput->SetActive(isWriting);
    m_scrollPrivate->GetNode()->SetActive(hasPartner);
    m_goPartner->SetActive(hasPartner);
    if (const ChatList& said = Chat().GetPrivateChatData(m_shown.roleID); hasPartner && !said.empty()) {
      m_textPrivateHint->SetText(G::R(kHint, said.back()->Partner().RoleName, m_shown.worldID));
    }
    m_rectSheet->GetRect()->SizeDelta.y = sheet;
    m_scrollChat->GetNode()->GetRect()->SizeDelta = {hasPartner ? kBesidePartners : kWide,
                                                     sheet - kEdges - (hasPartner ? kPartnerLine : 0)};
  }

  void Refresh() {
    const bool isLost = HasLostChannel();
    if (!std::ranges::equal(m_tables, Chat().GetChatTypeList(), {}, [](const auto& tab) { return tab->Channel; }))
      MakeTabs();
    if (isLost) return Show({});
    IsPrivate() && m_shown.roleID == 0 ? Show(NewestConversation()) : UpdateChatInfo();
  }
  void Redraw() { m_messages->LoopRectView->RefreshAllShownItem(); }

  // A player who reads older messages goes on reading: the button below counts the new ones.
  void UpdateChatInfo() {
    LoopListView& list = *m_messages->LoopRectView;
    const bool isMoving = m_scrollChat->IsDragged() || m_scrollChat->Rushes();
    m_goesToEnd |= m_all.empty() || (list.IsAtEnd() && !isMoving);
    ChatList all = IsPrivate() ? Chat().GetPrivateChatData(m_shown.roleID) : Chat().GetChatData(Channel());
    std::erase_if(all, [](const auto& each) { return each->Message->MsgID == 0; });  // nothing was said yet
    const int32_t gone = m_goesToEnd ? 0 : KeepWhatIsRead(all);
    m_all = std::move(all);
    list.RefreshWithout(gone, m_all.Count());
    if (std::exchange(m_goesToEnd, false) && !m_all.empty()) list.MovePanelToItemIndex(m_all.Count() - 1);
    ReadShown();
    m_goNull->SetActive(m_all.empty());
    m_textNull->SetActive(m_itemInput->ActiveSelf());
    UpdateReadCount();
  }
  // A busy channel soon drops the messages that the player reads: they stay as long as they are shown. Answers how
  // many rows have left before them.
  int32_t KeepWhatIsRead(ChatList& all) const {
    const LoopListView& list = *m_messages->LoopRectView;
    if (all.empty() || list.ShownItemCount() == 0) return 0;
    const auto dropped = static_cast<int32_t>(std::ranges::find(m_all, all.front()) - m_all.begin());
    const int32_t from = std::min(list.GetShownItemByIndex(0)->ItemIndex, dropped);
    const int32_t to = std::min(list.GetShownItemByIndex(list.ShownItemCount() - 1)->ItemIndex + 1, dropped);
    all.insert(all.begin(), m_all.begin() + from, m_all.begin() + to);
    return from;
  }
  void UpdateReadCount() {
    constexpr int32_t kUnRead = 20070015;
    const int32_t count = Chat().UnReadCount(UnReadKey());
    m_btnDownUnread->SetActive(count > 0);
    m_textUnread->SetText(G::R(kUnRead, count));
    for (Handle<ChatChannlItem> each : m_tables) each->ShowState(each->Channel == Channel());
    m_partners->ShowAll(IsPrivate() ? Chat().GetPrivateChannalListData() : ChatList(),
                        [selected = m_shown.roleID](ChatPrivateItem& row, const Ref<ChatData>& last) {
                          row.Show(last, selected);
                        });
  }
  LoopListItem* CreateChatItem(LoopListView&, int32_t index) {
    Handle<ChatItem> row = m_messages->CreateItem(ChatItem::LayoutOf(*m_all[index]));
    row->Show(m_all[index]);
    return row->LoopItem.Get();
  }
  // Whoever sees the last message has read all. Where that is his own, the last unread one lies above it.
  void ReadShown() {
    if (Chat().UnReadCount(UnReadKey()) == 0) return;
    const LoopListView& list = *m_messages->LoopRectView;
    for (int32_t i = 0; i < list.ShownItemCount(); ++i) {
      const int32_t index = list.GetShownItemByIndex(i)->ItemIndex;
      if (!list.IsSeen(index)) continue;
      const bool isLast = index + 1 == m_all.Count();
      isLast ? Chat().RemoveUnRead(UnReadKey()) : Chat().RemoveUnRead(UnReadKey(), m_all[index]);
    }
    if (IsPrivate() && Chat().UnReadCount(UnReadKey()) == 0) Chat().RequestSetReadChat(m_shown.roleID);
  }

  Handle<ChatInputWidget> m_input;
  Handle<UILoopListViewWidget<ChatItem>> m_messages;
  Handle<UILoopListViewWidget<ChatPrivateItem>> m_partners;
  std::vector<Handle<ChatChannlItem>> m_tables;
  ChatShowData m_shown;
  ChatList m_all;  // the messages of the shown channel or conversation
  bool m_goesToEnd = false;
};

void OpenChat(const ChatShowData& shown) {
  UISys::Mgr().ShowWindowAsync<ChatUI>([&](auto window) { window->Show(shown); });
}

void InGame_chat() {
  RegisterWindows<ChatUI>();
  RegisterChatExtras();
  RegisterChatVoice();
  AddController<ChatUIController>();
  Features().OnRoleLogout.Add<&ChatVoiceMgr::OnRoleLogout>(&ChatVoiceMgr::Instance());
}
