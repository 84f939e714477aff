#include "core/singleton/game_parts.h"
#include "features/challenges/grid_line_up/grid_embattle_widget.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {

struct PvpDuelEmbattleUI : Bound<PvpDuelEmbattleUI, PvpDuelEmbattleUIView, UIWindow>, ShowsGridPlan {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    m_gridEmbattle = CreateWidget<GridEmbattleWidget>(m_itemGridEmbattle);
    SetFit(m_itemGridEmbattle, true, 0, true, 0);
  }
  void Init(const Ref<BattleFightPlanData>& plan) override { m_gridEmbattle->Init(plan); }

 private:
  Handle<GridEmbattleWidget> m_gridEmbattle;
};

// Each mode has a window of its own, which may come from another room.
class GridLineUpUIController : public IUiController {
 public:
  void RegUIMessage() override {
    GameEvent::AddListener<&GridLineUpUIController::ShowPvpEmbattleUI>(IPvpUI_Event::ShowPvpEmbattleUI, this);
  }

 private:
  void ShowPvpEmbattleUI(Ref<BattleFightPlanData> plan) {
    if (!plan) return;
    const bool isDuel = plan->PlanType == BattleFightPlanType::PVP;
    Handle<UIWindow> shown = OpenFullWindow(isDuel ? "PvpDuelEmbattleUI" : "LeagueBossEmbattleUI");
    if (auto* lineUp = dynamic_cast<ShowsGridPlan*>(shown.Get())) lineUp->Init(plan);
  }
};
}  // namespace

void InGame_grid_line_up() {
  RegisterWindows<PvpDuelEmbattleUI>();
  AddController<GridLineUpUIController>();
}
