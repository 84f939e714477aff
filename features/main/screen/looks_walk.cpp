#include "client/walk/walker.h"
#include "config/rows/fashion.h"
#include "engine/ui/image.h"
#include "game/heads/head_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr auto kCloth = ResDef::FashionType::ClothFashionType;
constexpr uint32_t kRoyal = 3, kRoyalHead = 1003;

const Node* OnPage(std::string_view part) {
  const UIWindow* window = UISys::Mgr().GetUIWindowByType("GameMainUI");
  const Node* page =
      window ? window->m_go->Find("m_rectContent/m_rectInfo/m_rectPageParent/MainLevelPage") : nullptr;
  return page ? page->Find(part) : nullptr;
}

std::string HeadOnMainScreen() {
  const Node* icon = OnPage("m_itemRoleNode/m_tfHeadIcon/PlayerHeadItem/m_goIcon/m_imgIcon");
  return icon ? icon->Get<Image>()->Shows.Name() : "";
}

// The left column has more buttons than fit there: the arrow below it leads to the last one.
bool ScrollsOn(Walker& player) {
  constexpr int32_t kMostTaps = 5;
  const auto goesOn = [] { return OnPage("m_btnBelowLeft")->Active(); };
  QexUtil::ExcuteGM("celebrate 5");
  if (!player.Until(goesOn)) return false;
  for (int32_t taps = 0; taps < kMostTaps && goesOn(); ++taps) {
    if (!player.Tap(*OnPage("m_btnBelowLeft"))) return false;
    player.Until([&] { return !goesOn(); }, 0.5f);
  }
  return !goesOn();
}
}  // namespace

// New clothes arrive while the player stands on the main screen: he wears them, and gets the head that comes with
// them. Then he looks through the buttons.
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
  return isWorn && ScrollsOn(player);
}
