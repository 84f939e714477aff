#include <algorithm>

#include "config/rows/function.h"
#include "config/rows/plant_display.h"
#include "engine/ui/scroll_view.h"
#include "features/plants/line_up/line_up_pages.h"
#include "features/plants/line_up/share_window.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/embattle_page_type.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/popup/common_ui_controller.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/window_classes.h"

RowList<ResDef::PlantFightPlanConfig> ShownPlans() {
  RowList<ResDef::PlantFightPlanConfig> plans = PlantTables().GetPlantFightPlanConfigList();
  std::erase_if(plans, [](auto row) {
    return row->IsShow == 0 || (row->OpenSysID != 0 && !FuncOpenMgr::Instance().CheckFuncOpen(row->OpenSysID));
  });
  std::stable_sort(plans.begin(), plans.end(),
                   [](auto a, auto b) { return a->FightPlanSortID < b->FightPlanSortID; });
  return plans;
}

// The line-up: a tab for each kind of battle, a page for plants, one for pets, and one for transformations.
class EmbattleUI : public Bound<EmbattleUI, EmbattleUIView, UIWindow>, public ShowsLineUp {
 public:
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }

  void OnCreate() override {
    m_pages = MakeRef<SwitchPageMgr>(m_tfPageTabNode, m_tfPageNode, this);
    m_pages->BindChildPage<EmbattlePlantPage>(static_cast<int32_t>(EmbattlePageType::Plant), 21150063);
    m_pages->BindChildPage<EmbattlePetPage>(static_cast<int32_t>(EmbattlePageType::Pet), 21150064);
    if (FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_BIANSHEN)) {
      m_pages->BindChildPage<EmbattleHuaShenPage>(static_cast<int32_t>(EmbattlePageType::HuaShen), 20400006);
    }
    m_pages->CreatTab<SwitchTabItem>(static_cast<int32_t>(EmbattlePageType::Plant), m_itemPageTab);
    m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&EmbattleUI::OnSwitchPage>(this));
  }

  void ShowLineUp(net::FIGHT_PLAN_TYPE fightPlan, EmbattlePageType pageType,
                  const Delegate<void(Handle<EmbattleUI>)>& onShow) override {
    m_plan = static_cast<uint32_t>(fightPlan);
    m_pages->SwichPage(static_cast<int32_t>(pageType));
    onShow(this);
  }
  void OnClickCloseBtn() { Leave(Delegate<void()>::Of<&EmbattleUI::Close>(this)); }

 private:
  void OnSwitchPage(int32_t, int32_t) { Refresh(); }
  void Refresh() {
    ShowPlans();
    for (int32_t id = 0; m_pages->ContainsChildPage(id); ++id) {
      const auto page = m_pages->GetChildPageById<EmbattlePage>(id);
      if (page && !page->Shows(m_plan)) page->RefreshUI(m_plan);  // else what he has changed there would be gone
    }
  }

  void ShowPlans() {
    RowList<ResDef::PlantFightPlanConfig> plans = ShownPlans();
    m_goPlansNode->SetActive(!plans.empty());
    ShowAll(m_planTabs, plans, m_tfSwitchParent, Handle<Node>(m_itemTab), [&](SwitchTabItem& tab, auto& plan) {
      bool isShown = plan->FightPlanID == m_plan;
      tab.UpdateTabName(plan->Desc, false);
      tab.SetState(isShown);
      if (isShown) m_tfSwitchParent->GetUpwards<ScrollView>()->Reveal(*tab.m_go);
      tab.BindClickEvent<&EmbattleUI::OnTapPlan>(this, plan->FightPlanID);
    });
  }
  void OnTapPlan(Handle<SwitchTabItem> tab) {
    const auto plan = tab->EventParam1<uint32_t>();
    if (plan == m_plan) return;
    Leave(Delegate<void()>::Fn(this, [this, plan] {
      m_plan = plan;
      Refresh();
    }));
  }
  // Goes on at once, or after he has said what becomes of changes that aren't saved.
  void Leave(const Delegate<void()>& goOn) {
    const auto plants = m_pages->GetChildPage<EmbattlePlantPage>();
    const auto pets = m_pages->GetChildPage<EmbattlePetPage>();  // none before he has looked at them
    if (!plants->HasChanges() && (!pets || !pets->HasChanges())) return goOn();
    // When the server has told the plan anew while he was asked, nothing is left to save: he stays, and sees that.
    const auto save = [=] {
      if (plants->HasChanges()) {
        plants->Save(true, goOn);  // and his pets
      } else if (pets) {
        pets->SaveChanges(goOn);
      }
    };
    GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(MakeSaveQuestion(goOn, Delegate<void()>::Fn(this, save)));
  }

  uint32_t m_plan = 1;
  Ref<SwitchPageMgr> m_pages;
  std::vector<Handle<SwitchTabItem>> m_planTabs;
};

void InGame_line_up() { RegisterWindows<EmbattleUI, SaveAllEmBattleUI>(); }
