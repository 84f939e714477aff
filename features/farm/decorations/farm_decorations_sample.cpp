#include "config/rows/home_decoration.h"
#include "features/battle/after/look_at_news.h"
#include "features/farm/decorations/decoration_windows.h"
#include "features/farm/decorations/editor.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/tables/home_config_mgr.h"
#include "program/window_samples.h"
#include "ui/item/booty_helper.h"

namespace {
constexpr int32_t kCastle = 23, kHedgehog = 72, kNight = 12;

// Opens the editor over the farm itself.
template <int32_t parentType>
bool Edit(SamplePlayer& player) {
  for (const char* line : {"level 20", "addmoney 20 700"}) QexUtil::ExcuteGM(line);
  if (!SeeWhatBattleBrought(player) || !player.TapMain(ResDef::FuncType::FUNC_TYPE_HOME) ||
      !player.Until([] { return !HomeData().GetAllUnlockDecorationList().empty(); })) {
    return false;
  }
  if (HomeData().HasInitGift() && !player.Tap("HomeGiftUI/Panel/m_btnClose")) return false;
  GameEvent::Get<IHomeUI>().ShowHomeDecorationUI(parentType, 0);
  return true;
}
template <int32_t decoration>
bool Celebrate(SamplePlayer& player) {
  return player.Show<HomeDecorationActiveUI>(
      [](auto& window) { window.InitUI(*HomeTables().GetDecorationConfig(decoration)); });
}
template <int32_t decoration>
bool Tell(SamplePlayer&) {
  const auto row = HomeTables().GetDecorationConfig(decoration);
  BootyHelper::SimpleClickFunc(static_cast<uint32_t>(row->CostItemID), BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  return true;
}

const WindowSample kSamples[] = {
    {"HomeDecorationUI", &Edit<1>},
    {"HomeDecorationUI/buildings", &Edit<2>},
    {"HomeDecorationUI/animals", &Edit<3>},
    {"HomeDecorationUI/looks", &Edit<4>},
    {"HomeDecorationActiveUI", &Celebrate<kCastle>},
    {"HomeDecorationActiveUI/animal", &Celebrate<kHedgehog>},
    {"HomeDecorationActiveUI/scenery", &Celebrate<kNight>},
    {"HomeDecorationItemTipsUI", &Tell<kCastle>},
    {"HomeDecorationItemTipsUI/animal", &Tell<kHedgehog>},
    {"HomeBgDecorationItemTipsUI", &Tell<kNight>},
};
}  // namespace
