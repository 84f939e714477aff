#include "client/walk/walker.h"
#include "engine/ui/image.h"
#include "game/heads/head_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kCloth = 1;
constexpr uint32_t kRoyal = 3, kRoyalHead = 1003;

std::string HeadOnMainScreen() {
  UIWindow* window = UISys::Mgr().GetUIWindowByType("GameMainUI");
  Handle<Image> icon = window ? window->FindChildComponent<Image>(
                                    "m_rectContent/m_rectInfo/m_rectPageParent/MainLevelPage/m_itemRoleNode/"
                                    "m_tfHeadIcon/PlayerHeadItem/m_goIcon/m_imgIcon")
                              : nullptr;
  return icon ? icon->Shows.Name() : "";
}
}  // namespace

// New clothes arrive while the player stands on the main screen: he wears them, and gets the head that comes with
// them.
bool Walk_looks(Walker& player) {
  std::string before = HeadOnMainScreen();
  for (const char* line : {"wear 3", "head 3"}) QexUtil::ExcuteGM(line);
  bool isWorn = player.Until([&] {
    auto head = HeadDataMgr::Instance().GetCurUseHeadParamByType(HeadUIType::Head_IconPage);
    return CurPlayer()->FashionData->GetWearingFashionIdByFashionType(kCloth) == kRoyal && head &&
           head->ID() == kRoyalHead && HeadOnMainScreen() != before;
  });
  if (isWorn)
    player.Say("The player is dressed anew: his head was {0}, now it is {1}.", before, HeadOnMainScreen());
  return isWorn;
}
