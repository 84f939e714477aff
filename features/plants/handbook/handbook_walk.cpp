#include "client/walk/walker.h"
#include "game/net/qex_util.h"

// The player finds the plants that he has merged, and takes the reward for the first.
bool Walk_handbook(Walker& player) {
  QexUtil::ExcuteGM("openfunc 206");
  using enum ResDef::FuncType;
  const std::string pages = "TuJianMainUI/m_rectContainer/m_tfPageNode";
  if (!player.TapMain(FUNC_TYPE_TUJIAN) || !player.TapText(pages, "300")) return false;
  return player.TapBeside("GetRewardUI") && player.Tap("TuJianMainUI/m_rectContainer/m_tfTabNode/m_itemTab[1]") &&
         player.Tap("TuJianMainUI/m_rectContainer/m_btnClose");
}
