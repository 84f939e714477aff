// The windows beside the chat: emoji to put into a message, and the reasons for a report.
#include "features/social/chat/chat_ui.h"
#include "features/social/chat/chat_windows.h"
#include "game/chat/chat_config_mgr.h"
#include "game/chat/chat_sys.h"
#include "game/event/IChatUI.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "ui/window/ui_event_item.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

struct ChatReportItem : Bound<ChatReportItem, ChatReportItemView, UIWindowWidget> {
  int32_t Value = 0;
};

struct ChatReportUI : Bound<ChatReportUI, ChatReportUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalType; }
  void RegisterEvent() override { AddUIEvent<&ChatReportUI::OnReported>(IChatUI_Event::OnReportSuccess); }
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
    constexpr int32_t kWhy = 20070038;
    if (reason == 0) return ShowTip(kWhy);
    ChatSys::Instance().ChatReportReq(reason, Reported->Message);
  }
  void OnReported() {
    constexpr int32_t kThanks = 20070039;
    ShowDone(kThanks);
    Close();
  }

  Ref<ChatData> Reported;

 private:
  std::vector<Handle<ChatReportItem>> m_reasons;
};

void ReportMessage(const Ref<ChatData>& message) {
  constexpr int32_t kWait = 20070036;
  const int32_t left = ChatSys::Instance().LastReportTime() - TimeUtil::GetServerSeconds() + 1;
  if (left > 0) return ShowTip(kWait, left);
  UISys::Mgr().ShowWindowAsync<ChatReportUI>([&](auto window) { window->Reported = message; });
}

struct ChatLinkEmojiItem : Bound<ChatLinkEmojiItem, ChatLinkEmojiItemView, UIEventItem<ChatLinkEmojiItem>> {};

struct ChatLinkUI : Bound<ChatLinkUI, ChatLinkUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  void RegisterEvent() override { AddUIEvent<&ChatLinkUI::Close>(IChatUI_Event::OnSendMsgSuccess); }
  void OnCreate() override {
    const List<std::string>& emoji = ChatConfigMgr::Instance().GetChatFaceFormats();
    ShowAll(m_listEmojiItem, emoji, m_tfEmojiRoot, [&](ChatLinkEmojiItem& item, auto& each) {
      item.m_richTextEmoji->SetText(each);
      item.BindClickEvent<&ChatLinkUI::OnClickEmojiItem>(this, each);
    });
  }

 private:
  void OnClickEmojiItem(Handle<ChatLinkEmojiItem> item) {
    std::string emoji = item->EventParam1<std::string>();
    GameEvent::Get<IChatUI>().AddInput(emoji, emoji);
  }
  std::vector<Handle<ChatLinkEmojiItem>> m_listEmojiItem;
};

void ToggleEmoji(Handle<Node> input) {
  if (Handle<ChatLinkUI> emoji = UISys::Mgr().GetWindow<ChatLinkUI>()) return emoji->Close();
  UISys::Mgr().ShowWindowAsync<ChatLinkUI>([&](auto emoji) { emoji->LetTapsThrough(input); });
}

void RegisterChatExtras() { RegisterWindows<ChatLinkUI, ChatReportUI>(); }
