#include "game/event/ICommUI.h"
#include "game/event/embattle_page_type.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"

namespace {
bool Show(EmbattlePageType page) {
  GameEvent::Get<ICommUI>().ShowEmbattleUI(static_cast<net::FIGHT_PLAN_TYPE>(1), page, {});
  return UISys::Mgr().GetUIWindowByType("EmbattleUI");
}
const WindowSample kSamples[] = {
    {"EmbattleUI/plants", [](SamplePlayer&) { return Show(EmbattlePageType::Plant); }},
    {"EmbattleUI/pets", [](SamplePlayer&) { return Show(EmbattlePageType::Pet); }},
    {"EmbattleUI/transformations", [](SamplePlayer&) { return Show(EmbattlePageType::HuaShen); }},
    {"SaveAllEmBattleUI",
     [](SamplePlayer& player) {
       return Show(EmbattlePageType::Plant) &&
              player.Tap("EmbattleUI/m_rectContainer/m_tfPageNode/EmbattlePlantPage/m_btnSynEmbattle");
     }},
};
}  // namespace
