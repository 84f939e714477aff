#include "client/walk/walker.h"
#include "game/heads/head_data_mgr.h"
#include "game/net/qex_util.h"

namespace {
const std::string kWindow = "RoleStyleSettingUI/m_rectContent/Case/";
const std::string kDecorations = kWindow + "m_tfPanelNode/DecorationSettingPage/";

bool Wears(HeadUIType kind, uint32_t id) {
  auto worn = HeadDataMgr::Instance().GetCurUseHeadParamByType(kind);
  return worn && worn->ID() == id;
}
bool UseHead(Walker& player) {
  return player.TapText(kDecorations + "m_scrollHeads", "园丁") && player.Tap(kDecorations + "m_btnChange") &&
         player.Until([] { return Wears(HeadUIType::Head_IconPage, 1); });
}
// The player buys a frame with ten shards, and puts it on.
bool BuyFrame(Walker& player) {
  constexpr uint32_t kRoses = 8003;
  return player.Tap(kDecorations + "m_tfKinds/m_itemTab[1]") &&
         player.TapText(kDecorations + "m_scrollHeads", "玫瑰头像框") &&
         player.Tap(kDecorations + "m_btnUnLock") &&
         player.Until([] { return HeadDataMgr::Instance().IsActiveItem(HeadUIType::head_BorderPage, kRoses); }) &&
         player.TapText(kDecorations + "m_scrollHeads", "玫瑰头像框") &&
         player.Tap(kDecorations + "m_btnChange") &&
         player.Until([] { return Wears(HeadUIType::head_BorderPage, kRoses); });
}
bool BuyTitle(Walker& player) {
  const std::string titles = kWindow + "m_tfPanelNode/TitleSettingPage/";
  return player.Tap(kWindow + "m_tfTabNode/m_itemTab[2]") && player.TapText(titles + "m_scrollPage", "金币大亨") &&
         player.Tap(titles + "m_btnUnLock") && player.Tap(titles + "m_btnChange") &&
         player.Until([] { return HeadDataMgr::Instance().GetWearTitleID == 5; });
}
}  // namespace

// The player chooses another head, and buys a frame for shards and a title for gold.
bool Walk_role_style(Walker& player) {
  QexUtil::ExcuteGM("openfunc 226 227 228 229");
  for (const char* line : {"additem 2111 10", "addmoney 2 5000"}) QexUtil::ExcuteGM(line);
  if (!player.TapRole("形象") || !UseHead(player) || !BuyFrame(player) || !BuyTitle(player)) return false;
  player.Say("The player's card has another head, frame and title.");
  return player.Tap("RoleStyleSettingUI/m_rectContent/m_btnClose") &&
         player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
