#include "client/guide/guide_targets.h"
#include "config/rows/home_decoration.h"
#include "core/singleton/game_parts.h"
#include "features/farm/decorations/decoration_windows.h"
#include "features/farm/decorations/editor.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/home_config_mgr.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
struct FarmDecorationsController : IUiController {
  using Self = FarmDecorationsController;

  void RegUIMessage() override {
    GameEvent::AddListener<&Self::ShowEditor>(IHomeUI_Event::ShowHomeDecorationUI, this);
    GameEvent::AddListener<&Self::Celebrate>(IHomeUI_Event::OnHomeDecorationUnlock, this);
  }
  void ShowEditor(uint8_t parentType, uint8_t type) {
    UISys::Mgr().ShowNoTweenWindow<HomeDecorationUI>([&](auto window) { window->InitUI(parentType, type); });
  }
  void Celebrate(int32_t id) {
    const auto decoration = HomeTables().GetDecorationConfig(id);
    if (!decoration || decoration->IsShowGet != 1) return;
    HomeDecorationActiveUI::Celebrate([decoration](auto& window) { window.InitUI(*decoration); });
  }
};

// Steps of the tutorial name the editor's tabs and cards by these numbers.
Handle<Node> FindTab(const std::string& parentType) {
  const auto editor = UISys::Mgr().GetWindow<HomeDecorationUI>();
  return editor ? editor->GetBigTabItem(std::atoi(parentType.c_str())) : nullptr;
}
Handle<Node> FindCard(const std::string& decorationID) {
  const auto editor = UISys::Mgr().GetWindow<HomeDecorationUI>();
  return editor ? editor->GetCardItem(std::atoi(decorationID.c_str())) : nullptr;
}
}  // namespace

void InGame_farm_decorations() {
  RegisterWindows<HomeDecorationUI, HomeDecorationActiveUI, HomeDecorationItemTipsUI,
                  HomeBgDecorationItemTipsUI>();
  AddController<FarmDecorationsController>();
  AddGuideTarget(ForceGuideTriggerType::SELECT_HOMEDECORATION_TAB, FindGuideTarget::Plain<&FindTab>());
  AddGuideTarget(ForceGuideTriggerType::SELECT_HOMEDECORATION_ITEM, FindGuideTarget::Plain<&FindCard>());
  AddRedPoint(
      ResDef::FuncType::FUNC_TYPE_HOME, [] { return HomeData().CheckHasNewUnlockDecoration(); },
      IHomeUI_Event::OnHomeDecorationNewUnlockStateChange);
}
