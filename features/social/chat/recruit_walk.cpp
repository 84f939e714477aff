#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "game/chat/chat_sys.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/team/team_sys.h"
#include "proto/role.h"
#include "proto/team_room.h"

namespace {
constexpr int32_t kRecruit = 5, kTeam = 6;
constexpr uint64_t kMoss = 15002;
const std::string kButtons = "TeamworkUI/m_rectContainer/m_itemButtons/";

const ChatList& Cards() { return ChatSys::Instance().GetChatData(kRecruit); }

bool Join(Walker& player) {
  QexUtil::ExcuteGM("card 15002");
  return player.Until([] { return !Cards().empty() && Cards().back()->roleID() == kMoss; }) &&
         player.Wait(0.5f) &&  // before that his tap would be for the message that stood there
         player.Tap("GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/MainLevelPage/m_itemHomeChatMsg") &&
         player.Tap(
             Format("ChatUI/m_rectContainer/m_rectSheet/m_scrollChat/Content/ChatItem[{0}]/m_goRecruit/m_btnJoin",
                    Cards().Count() - 1)) &&
         player.Until([] { return Team().IsCurRoomHasOtherPlayers() && Walker::IsOpen("TeamworkUI"); });
}
bool Speak(Walker& player) {
  return player.Tap(kButtons + "m_itemChatBlock") &&
         player.Type("ChatUI/m_rectContainer/m_itemInput/m_inputChat", "Ready?") &&
         player.Tap("ChatUI/m_rectContainer/m_itemInput/m_btnSend") &&
         player.Until([] { return ChatSys::Instance().GetChatData(kTeam).Count() > 0; }) &&
         player.Tap("ChatUI/m_rectContainer/m_btnClose");
}
}  // namespace

// Somebody looks for a partner: the player joins him by his card, speaks to him, and leaves again.
bool Walk_recruit(Walker& player) {
  for (const char* line : {"level 20", "chapter 2"}) QexUtil::ExcuteGM(line);
  const auto isOpen = [] { return FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_TEAM_CARD); };
  if (!player.Until(isOpen) || !SeeWhatBattleBrought(player) || !Join(player)) return false;
  player.Say("{0} has found a partner.", Team().GetOther()->RoleBaseData->RoleName);
  return Speak(player) && player.Tap(kButtons + "m_goTeammaterBtnGroup/m_btnTmGetOut") &&
         player.TapText("ButtonTipTitleConfirmUI", "确定") &&
         player.Until([] { return !Team().IsHasRoom() && !Walker::IsOpen("TeamworkUI"); });
}
