#include "client/walk/walker.h"
#include "game/chat/chat_sys.h"
#include "game/text/text_config_mgr.h"
#include "ui/rich_text/rich_text_cfg_helper.h"

namespace {
constexpr const char* kTabs = "ChatUI/m_rectContainer/m_tfChanlist";
constexpr const char* kInput = "ChatUI/m_rectContainer/m_itemInput/m_inputChat";
constexpr const char* kSend = "ChatUI/m_rectContainer/m_itemInput/m_btnSend";
constexpr const char* kNewest =
    "GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/MainLevelPage/m_itemHomeChatMsg";

// The last words that the player has said there.
std::string OwnWords(const ChatList& all) {
  return !all.empty() && all.back()->isSender ? all.back()->Message->Text : "";
}
// The player looks at a hat that somebody has linked.
bool LooksAtAHat(Walker& player) {
  RichTextCfgHelper::CreateLinkParam("[1|花冠|900001|3|0|15001]", {})->LinkOnClick();
  return player.Until([] { return Walker::IsOpen("EquipDetailTipsUI"); }) && player.TapBeside("EquipDetailTipsUI");
}
bool Speak(Walker& player, const std::string& words) { return player.Type(kInput, words) && player.Tap(kSend); }
}  // namespace

// The player speaks to everybody, pays for it, reports somebody, and answers a friend.
bool Walk_chat(Walker& player) {
  constexpr int32_t kWorld = 2, kLocalWorld = 4;
  ChatSys& chat = ChatSys::Instance();
  bool isSaid = player.Tap(kNewest) && player.TapText(kTabs, "本服") &&
                player.Type(kInput, "Hello, gardeners! ") &&
                player.Tap("ChatUI/m_rectContainer/m_itemInput/m_btnLink") &&
                player.Tap("ChatLinkUI/Panel/Emoji/m_tfEmojiRoot/ChatLinkEmojiItem") && player.Tap(kSend) &&
                player.Until([&] { return OwnWords(chat.GetChatData(kLocalWorld)).ends_with(']'); });
  if (!isSaid) return false;
  player.Say("Everybody reads: {0}", chat.GetChatData(kLocalWorld).back()->Message->Text);

  constexpr int32_t kWhy = 20070038, kThanks = 20070039;
  if (!LooksAtAHat(player) ||
      !player.Tap("ChatUI/m_rectContainer/m_rectSheet/m_scrollChat/Content/ChatItem/m_btnReport") ||
      !player.Tap("ChatReportUI/Panel/m_btnReport") || !player.Read(G::R(kWhy)) ||
      !player.Tap("ChatReportUI/Panel/Reasons/m_tfContent/ChatReportItem") ||
      !player.Tap("ChatReportUI/Panel/m_btnReport") || !player.Read(G::R(kThanks)) ||
      !player.Until([] { return !Walker::IsOpen("ChatReportUI"); }) || !player.TapText(kTabs, "世界")) {
    return false;
  }
  for (const char* words : {"one", "two", "three", "four"}) {
    if (!Speak(player, words) || !player.Until([&] { return OwnWords(chat.GetChatData(kWorld)) == words; }))
      return false;
  }
  player.Say("The world has heard him; {0} messages were paid.", chat.Left()->WorldChatCostNum);

  const auto hasAnswer = [&] {  // after his friend's thanks, and his own words
    const ChatList partners = chat.GetPrivateChannalListData();
    return !partners.empty() && chat.GetPrivateChatData(partners[0]->roleID()).size() > 2;
  };
  return player.TapText(kTabs, "私聊") && Speak(player, "You are welcome") && player.Until(hasAnswer) &&
         player.Tap("ChatUI/m_rectContainer/m_rectSheet/m_goPartner/m_btnPrivateDelet") &&
         player.TapText("CommonButtonTipUI", "确定") &&
         player.Until([&] { return chat.GetPrivateChannalListData().empty(); }) &&
         player.Tap("ChatUI/m_rectContainer/m_btnClose");
}
