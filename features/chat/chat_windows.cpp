#include "features/chat/chat_windows.h"

#include "core/package/base_config_info.h"
#include "features/chat/chat_ui.h"
#include "features/chat/chat_ui_controller.h"
#include "game/chat/chat_config_mgr.h"
#include "game/chat/chat_sys.h"
#include "game/chat/emoji.h"
#include "game/event/IChatUI.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "ui/player_head/player_head_item.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
ChatSys& Chat() { return ChatSys::Instance(); }

int32_t ChannelName(int32_t channel) {
  constexpr int32_t kNames[] = {0, 20070008, 20070027, 20070028, 20070013, 21001061, 21108019, 21150040};
  return kNames[channel];
}
}  // namespace

// --- Reports

struct ChatReportItem : Bound<ChatReportItem, ChatReportItemView, UIWindowWidget> {
  int32_t Value = 0;
};

struct ChatReportUI : Bound<ChatReportUI, ChatReportUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalType; }
  void RegisterEvent() override { AddUIEvent<&ChatReportUI::OnClickCloseBtn>(IChatUI_Event::OnReportSuccess); }
  void OnCreate() override {
    const auto& reasons = ChatConfigMgr::Instance().GetReportReasonDict();
    AdjustIconNum(m_reasons, reasons.Count(), m_tfContent);
    for (int32_t i = 0; i < reasons.Count(); ++i) {
      m_reasons[i]->m_textReason->SetText(reasons.At(i).Value->ReportReason);
      m_reasons[i]->Value = 1 << (reasons.At(i).Key - 1);
    }
  }
  void OnClickReportBtn() {
    int32_t reason = 0;
    for (Handle<ChatReportItem> each : m_reasons) reason += each->m_toggleWidget->IsOn() ? each->Value : 0;
    if (!Reported) return Close();
    if (reason != 0) Chat().ChatReportReq(reason, Reported->Message);
  }
  void OnClickCloseBtn() { Close(); }

  Ref<ChatData> Reported;

 private:
  std::vector<Handle<ChatReportItem>> m_reasons;
};

// --- Emoji

struct ChatLinkEmojiItem : Bound<ChatLinkEmojiItem, ChatLinkEmojiItemView, UIEventItem<ChatLinkEmojiItem>> {};

struct ChatLinkUI : Bound<ChatLinkUI, ChatLinkUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  void OnCreate() override {
    const List<std::string>& emoji = ChatConfigMgr::Instance().GetChatFaceFormats();
    AdjustIconNum(m_listEmojiItem, emoji.Count(), m_tfEmojiRoot);
    for (size_t i = 0; i < emoji.size(); ++i) {
      m_listEmojiItem[i]->m_richTextEmoji->SetText(emoji[i]);
      m_listEmojiItem[i]->BindClickEvent<&ChatLinkUI::OnClickEmojiItem>(this, emoji[i]);
    }
  }

 private:
  void OnClickEmojiItem(Handle<ChatLinkEmojiItem> item) {
    std::string emoji = item->EventParam1<std::string>();
    GameEvent::Get<IChatUI>().AddInput(emoji, emoji);
  }
  std::vector<Handle<ChatLinkEmojiItem>> m_listEmojiItem;
};

// --- Messages

struct ChatItem : Bound<ChatItem, ChatItemView, UILoopItemWidget<ChatItem>> {
  static std::string_view LayoutOf(const ChatData& data) {
    return data.IsSystemLine() ? "ChatSystemItem" : data.isSender ? "ChatSelfItem" : "ChatItem";
  }
  void BindMemberProperty() override {
    m_head = CreateWidget<PlayerHeadItem>(m_itemHead);
    m_head->BinkAction(Delegate<void()>::Of<&ChatItem::OnClickHead>(this));
  }
  void Show(const Ref<ChatData>& data) {
    m_chatData = data;
    const net::CSRoleBaseShowData& role = data->Partner();
    if (data->isSender && CurPlayer()) {
      m_head->SetSelfValue();
      m_textName->SetText(CurPlayer()->roleName);
    } else {
      m_head->SetValue(data->Message->RoleBaseData);
      m_textName->SetText(role.RoleName);
    }
    m_richTextContent->SetText(data->ShownText());
    constexpr float kWidest = 400, kEdges = 40, kBesideHead = 98, kButton = 90;
    m_head->Show(!data->IsSystemLine());
    if (data->IsSystemLine()) return;
    bool isForeign = BaseConfigInfo::LocalAreaType == LocalAreaType::US && !data->isSender;
    m_btnTranslate->SetActive(isForeign && !data->Message->Text.empty());
    float buttons = (data->isSender ? 0 : kButton) + (m_btnTranslate->GetNode()->ActiveSelf() ? kButton : 0);
    float room = m_go->Size().x - kBesideHead - buttons;
    m_rectContent->GetRect()->SizeDelta.x =
        std::min({kWidest, room, m_richTextContent->PreferredWidth() + kEdges});
  }
  // Back and forth, once the translation is there.
  void OnClickTranslateBtn() {
    if (m_chatData->translateText.empty()) return m_chatData->RequestTranslate();
    m_chatData->IsTranslated = !m_chatData->IsTranslated;
    GameEvent::Get<IChatUI>().OnChatTranslate(m_chatData);
  }
  void OnClickReportBtn() {
    constexpr int32_t kWait = 20070036;
    int32_t left = Chat().LastReportTime() - TimeUtil::GetServerSeconds() + 1;
    if (left > 0) return ShowTip(kWait, left);
    UISys::Mgr().ShowWindowAsync<ChatReportUI>([&](auto window) { window->Reported = m_chatData; });
  }

 private:
  void OnClickHead() {
    constexpr int32_t kIsYou = 20070019;
    const net::CSRoleBaseShowData& role = m_chatData->Partner();
    if (m_chatData->isSender) return ShowTip(kIsYou);
    GameEvent::Get<IChatUI>().ShowPlayerDetail(role.RoleID, role.WorldID, role.Uin, role.RoleName);
  }
  Ref<ChatData> m_chatData;
  Handle<PlayerHeadItem> m_head;
};

// With whom the player talks.
struct ChatPrivateItem : Bound<ChatPrivateItem, ChatPrivateItemView, UILoopItemWidget<ChatPrivateItem>> {
  void BindMemberProperty() override {
    m_head = CreateWidget<PlayerHeadItem>(m_itemHead);
    m_head->BinkAction(Delegate<void()>::Of<&ChatPrivateItem::OnClickHead>(this));
  }
  void Show(const Ref<ChatData>& last, uint64_t selected) {
    const net::CSRoleBaseShowData& role = last->Partner();
    m_chatData = last;
    m_head->SetValue(last->Message->RoleBaseData);
    m_textName->SetText(role.RoleName);
    m_goSelect->SetActive(role.RoleID == selected);
    m_goRed->SetActive(role.RoleID != selected && Chat().HasUnReadPrivateChatData(role.RoleID));
  }

 private:
  void OnClickHead() {
    const net::CSRoleBaseShowData& role = m_chatData->Partner();
    auto shown = MakeRef<ChatShowData>();
    shown->chatType = kPrivateChat;
    shown->roleID = role.RoleID;
    shown->worldID = static_cast<uint32_t>(role.WorldID);
    shown->uin = role.Uin;
    GameEvent::Get<IChatUI>().SeletChatTbale(shown);
  }
  Ref<ChatData> m_chatData;
  Handle<PlayerHeadItem> m_head;
};

// --- The window

struct ChatUI : Bound<ChatUI, ChatUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_messages = CreateWidget<UILoopListViewWidget<ChatItem>>(Handle<Node>(m_scrollChat->GetNode()));
    m_partners = CreateWidget<UILoopListViewWidget<ChatPrivateItem>>(Handle<Node>(m_scrollPrivate->GetNode()));
    m_messages->LoopRectView->InitListView(0, LoopListView::Supplier::Of<&ChatUI::CreateChatItem>(this));
    m_channels = Chat().GetChatTypeList();
    AdjustIconNum(m_tables, m_channels.Count(), m_tfChanlist, Handle<Node>(m_itemChatTable));
    for (size_t i = 0; i < m_channels.size(); ++i) {
      m_tables[i]->UpdateTabName(G::R(ChannelName(m_channels[i])), false);
      m_tables[i]->BindClickEvent<&ChatUI::OnClickTable>(this, m_channels[i]);
    }
  }
  void RegisterEvent() override {
    AddUIEvent<&ChatUI::OnSelect>(IChatUI_Event::SeletChatTbale);
    AddUIEvent<&ChatUI::UpdateChatInfo>(IChatUI_Event::AddChatDetailMsg);
    AddUIEvent<&ChatUI::OnSent>(IChatUI_Event::OnSendMsgSuccess);
    AddUIEvent<&ChatUI::OnEmoji>(IChatUI_Event::AddInput);
    AddUIEvent<&ChatUI::OnTranslate>(IChatUI_Event::OnChatTranslate);
  }
  void OnCreate() override {
    constexpr int32_t kOpenSound = 1000;
    Show({});
    UIButton::PlaySound(kOpenSound);
  }

  // Without a channel the first one.
  void Show(const ChatShowData& shown) {
    m_channel = shown.chatType ? static_cast<int32_t>(shown.chatType) : m_channels[0];
    m_target = {.chatType = m_channel,
                .text = {},
                .toRoleId = shown.roleID,
                .toWorldId = shown.worldID,
                .toUin = shown.uin};
    Chat().curChatChannel = m_channel;
    if (IsPrivate() && shown.roleID != 0) Chat().RequestSetReadChat(shown.roleID);
    UpdateChatInfo();
  }

  void OnClickCloseBtn() { Close(); }
  // Typing and sending go on beside the emoji.
  void OnClickLinkBtn() {
    if (Handle<ChatLinkUI> emoji = UISys::Mgr().GetWindow<ChatLinkUI>()) return emoji->Close();
    UISys::Mgr().ShowWindowAsync<ChatLinkUI>([this](auto emoji) { emoji->LetTapsThrough(m_goInput); });
  }
  void OnClickSendBtn() {
    m_target.text = m_inputChat->GetText();
    constexpr size_t kLongest = 255;
    constexpr int32_t kTooLong = 20070025;
    if (m_target.text.size() > kLongest) return ShowTip(kTooLong);
    bool hasPartner = !IsPrivate() || m_target.toRoleId > 1;
    if (!m_target.text.empty() && hasPartner) Chat().SendChatMsgReq(m_target);
  }
  void OnClickDownUnreadBtn() { UpdateChatInfo(); }
  void OnClickPrivateDeletBtn() {
    auto question = MakeRef<CommonButtonTipUIParam>(G::R(20070018), G::R(20070017));
    question->BtnName = {G::R(20010082), G::R(20010081)};
    question->BtnColor = {CommonButtonColor::BLUE, CommonButtonColor::ORANGE};
    question->BtnAction[1] = Delegate<void()>::Of<&ChatUI::DeleteConversation>(this);
    GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
  }

 private:
  bool IsPrivate() const { return m_channel == kPrivateChat; }
  void DeleteConversation() {
    Chat().RemovePrivateChatChannal(std::exchange(m_target.toRoleId, 0));
    UpdateChatInfo();
  }
  void OnSelect(Ref<ChatShowData> shown) { Show(*shown); }
  void OnSent() {
    m_inputChat->SetText("");
    UISys::Mgr().CloseWindow<ChatLinkUI>();
  }
  void OnEmoji(const std::string& link, const std::string&) {
    m_inputChat->SetText(m_inputChat->GetText() + link);
  }
  void OnTranslate(Ref<ChatData>) { m_messages->LoopRectView->RefreshAllShownItem(); }

  // A conversation begins with the latest one.
  void OnClickTable(Handle<SwitchTabItem> tab) {
    ChatShowData shown;
    shown.chatType = static_cast<uint32_t>(tab->EventParam1<int32_t>());
    ChatList partners = Chat().GetPrivateChannalListData();
    if (shown.chatType == kPrivateChat && !partners.empty()) {
      const net::CSRoleBaseShowData& role = partners[0]->Partner();
      shown.roleID = role.RoleID;
      shown.worldID = static_cast<uint32_t>(role.WorldID);
      shown.uin = role.Uin;
    }
    Show(shown);
  }

  // What is in sight counts as read.
  void UpdateChatInfo() {
    Chat().RemoveUnRead(ChatSys::UnReadKey(m_channel, m_target.toRoleId));
    m_shown = IsPrivate() ? Chat().GetPrivateChatData(m_target.toRoleId) : Chat().GetChatData(m_channel);
    std::erase_if(m_shown, [](const auto& each) { return each->Message->MsgID == 0; });  // nothing was said yet
    ShowPartners();
    m_messages->LoopRectView->SetListItemCount(m_shown.Count());
    m_messages->LoopRectView->RefreshAllShownItem();
    if (!m_shown.empty()) m_messages->LoopRectView->MovePanelToItemIndex(m_shown.Count() - 1);
    m_goNull->SetActive(m_shown.empty());
    m_btnDownUnread->SetActive(false);
    for (size_t i = 0; i < m_tables.size(); ++i) {
      bool isShown = m_channels[i] == m_channel;
      m_tables[i]->SetState(isShown);
      m_tables[i]->SetRedNote(!isShown && UnRead(m_channels[i]) > 0);
    }
  }
  static int32_t UnRead(int32_t channel) {
    return channel == kPrivateChat ? Chat().UnAllPrivateReadCount()
                                   : Chat().UnReadCount(ChatSys::UnReadKey(channel, 0));
  }
  void ShowPartners() {
    constexpr float kWide = 658, kBesidePartners = 500;
    m_scrollPrivate->GetNode()->SetActive(IsPrivate());
    m_btnPrivateDelet->SetActive(IsPrivate() && m_target.toRoleId != 0);
    m_scrollChat->GetNode()->GetRect()->SizeDelta.x = IsPrivate() ? kBesidePartners : kWide;
    if (!IsPrivate()) return;
    m_partners->ShowAll(Chat().GetPrivateChannalListData(),
                        [selected = m_target.toRoleId](ChatPrivateItem& row, const Ref<ChatData>& last) {
                          row.Show(last, selected);
                        });
  }
  LoopListItem* CreateChatItem(LoopListView&, int32_t index) {
    Handle<ChatItem> row = m_messages->CreateItem(ChatItem::LayoutOf(*m_shown[index]));
    row->Show(m_shown[index]);
    return row->LoopItem.Get();
  }

  Handle<UILoopListViewWidget<ChatItem>> m_messages;
  Handle<UILoopListViewWidget<ChatPrivateItem>> m_partners;
  std::vector<Handle<SwitchTabItem>> m_tables;
  List<int32_t> m_channels;
  ChatList m_shown;
  ChatMsgParam m_target;
  int32_t m_channel = 0;
};

void OpenChat(const ChatShowData& shown) {
  UISys::Mgr().ShowWindowAsync<ChatUI>([&](auto window) { window->Show(shown); });
}

void InGame_chat() {
  RegisterWindows<ChatUI, ChatLinkUI, ChatReportUI>();
  AddController<ChatUIController>();
}
