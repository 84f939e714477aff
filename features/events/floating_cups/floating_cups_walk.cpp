#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/welfare/welfare_data_mgr.h"

// One draw: a cup rises, and its prize is his.
bool Walk_floating_cups(Walker& player) {
  QexUtil::ExcuteGM("openfunc 724");
  constexpr uint32_t kTicket = 3823;
  for (const char* line : {"race 0", "openact 171", "additem 3823 3"}) QexUtil::ExcuteGM(line);
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kTicket) >= 3; }) ||
      !player.TapMain(ResDef::FuncType::FUNC_TYPE_QU_SHUI_LIU_SHANG) ||
      !player.Tap("QuShuiLiuShangUI/m_rectBg/m_btnDraw") || !player.TapBeside("GetRewardUI"))
    return false;
  player.Say("A cup has risen out of the stream.");
  for (const char* line : {"closeact 171", "race 302"}) QexUtil::ExcuteGM(line);  // there is room for 64
  return WelfareDataMgr::Instance().HaveDrawnThisPrize(1) && player.Tap("QuShuiLiuShangUI/m_rectBg/m_btnClose");
}
