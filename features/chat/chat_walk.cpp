#include "client/walk/walker.h"
#include "game/chat/chat_sys.h"

// The player speaks, with an emoji.
bool Walk_chat(Walker& player) {
  constexpr int32_t kLocalWorld = 4;
  const std::string words = "Hello, gardeners! ";
  bool isSaid =
      player.Tap("GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/MainLevelPage/m_itemHomeChatMsg") &&
      player.Tap("ChatUI/m_rectContainer/m_tfChanlist/m_itemChatTable[0]") &&
      player.Type("ChatUI/m_rectContainer/m_goInput/m_inputChat", words) &&
      player.Tap("ChatUI/m_rectContainer/m_goInput/m_btnLink") &&
      player.Tap("ChatLinkUI/Panel/Emoji/m_tfEmojiRoot/ChatLinkEmojiItem") &&
      player.Tap("ChatUI/m_rectContainer/m_goInput/m_btnSend");
  auto isHeard = [&] {
    const ChatList& all = ChatSys::Instance().GetChatData(kLocalWorld);
    return !all.empty() && all.back()->isSender && all.back()->Message->Text.size() > words.size();
  };
  if (!isSaid || !player.Until(isHeard)) return false;
  player.Say("Everybody reads: {0}", ChatSys::Instance().GetChatData(kLocalWorld).back()->Message->Text);
  return player.Tap("ChatUI/m_rectContainer/m_btnClose");
}
