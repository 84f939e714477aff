/*
 * Builds the main page for plants, with child pages for normal plants, hybrids and weapons, and
 * registers it together with its red point. The free functions work out from the player's data and
 * the handbook whether something is new; nothing is cached. PlantPage uses them for the marks on
 * its tabs and its manual button, and IsPlantTabRed joins the same checks for the mark on the main
 * button. InGame_plants ties both to the game.
 */
#include "config/rows/function.h"
#include "features/plants/growth/plant_lists.h"
#include "features/plants/weapons/weapon_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IPlantExcWeapon.h"
#include "game/event/IPlantUI.h"
#include "game/event/ITuJianUI.h"
#include "game/func_open/func_open_mgr.h"
#include "game/handbook/tu_jian_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/plant_weapons/plant_exc_weapon_data_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/red_point/red_points.h"
#include "proto/handbook.h"
#include "proto/plant.h"
#include "ui/main_button/main_buttons.h"
#include "ui/tabs/switch_page_mgr.h"

namespace {
// These numbers are the page ids in SwitchPageMgr, and ShowPart passes its argument through as one
// of them, so renumbering changes which page a caller opens.
enum PlantPageTabType : int32_t { NORMAL_PLANT, HYBRID_PLANT, EXC_WEAPON };

using enum net::PlantType;

bool CanPlantsRise(net::PlantType plantType) {
  if (!CurPlayer()) return false;
  const PlantDataMgr& plants = *CurPlayer()->PlantDataMgr;
  // Stars are asked about for normal plants only; a hybrid counts by its level alone.
  return plants.IsShowPlantUpLvRedPoint(plantType) ||
         (plantType == PLANT_TYPE_NORMAL && plants.IsShowPlantUpStarRedPoint());
}

bool CanWeaponsRise() {
  if (!CurPlayer()) return false;
  const PlantExcWeaponDataMgr& weapons = *CurPlayer()->PlantExcWeaponDataMgr;
  return weapons.CheckPlantExcRedNoteState() || weapons.HaveRedPoint();
}

// Whether the handbook has news on its pages of plants, which open from here; it has other pages, too.
bool HasHandbookNews() {
  const TuJianDataMgr& handbook = TuJianDataMgr::Instance();
  return handbook.CheckNormalPlantRedPoint() || handbook.CheckHybridPlantRedPoint();
}

struct PlantPage : Bound<PlantPage, PlantPageView, MainPage> {
  void RegisterEvent() override {
    RefreshOn<&PlantPage::ShowNews>(
        IPlantUI_Event::RefreshPlayerPlantData, IActorLogicEvent_Event::OnMainPlayerBagDataChange,
        IPlantExcWeapon_Event::UpdatePlantExcPage, ITuJianUI_Event::UpdateNotifyTuJianData,
        IFuncOpenLogic_Event::OnFuncOpenDataChange);
    // Lets the marks follow a change of money that comes without a change of the bag.
    RefreshOnMoney<&PlantPage::ShowNews>();
  }
  void OnCreate() override {
    m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageNode, this);
    m_pages->BindChildPage<NormalPlantPage>(NORMAL_PLANT, 21001130);
    m_pages->BindChildPage<HybridPlantPage>(HYBRID_PLANT, 21001131);
    m_pages->BindChildPage<ExcWeaponPage>(EXC_WEAPON, 21210053);
    m_pages->CreatTab<SwitchTabItem>(NORMAL_PLANT, m_itemTab);
    m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&PlantPage::OnSwitchPage>(this));
    // Asked for last, since ShowNews needs m_pages and looks up the weapon tab in it.
    RefreshSoon<&PlantPage::ShowNews>();
  }
  void ShowPart(int32_t part) override { m_pages->SwichPage(part); }

  void OnClickManualBtn() { GameEvent::Get<ITuJianUI>().ShowTuJianUI(net::TuJianType::TUJIAN_TYPE_PLANT); }

 private:
  void ShowNews() {
    m_pages->SetTabRedNode(NORMAL_PLANT, CanPlantsRise(PLANT_TYPE_NORMAL));
    m_pages->SetTabRedNode(HYBRID_PLANT, CanPlantsRise(PLANT_TYPE_HYBRID));
    m_pages->SetTabRedNode(EXC_WEAPON, CanWeaponsRise());
    m_tfManualRedPoint->SetActive(HasHandbookNews());
    // The weapon tab stays hidden until its function is open; OnFuncOpenDataChange in
    // RegisterEvent makes it appear during play.
    m_pages->GetTabById(EXC_WEAPON)
        ->Show(FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_PLANT_EXCLUSIVE));
  }
  // The second argument is the page now shown; the handbook button has no place beside the
  // weapons.
  void OnSwitchPage(int32_t, int32_t page) { m_btnManual->SetActive(page != EXC_WEAPON); }

  Ref<SwitchPageMgr> m_pages;
};

bool IsPlantTabRed() {
  // The player is checked here as well because PlantDataMgr is dereferenced directly. The mark for
  // plants that can join the fight is on no tab of PlantPage; NormalPlantPage shows it inside.
  return CurPlayer() &&
         (CanPlantsRise(PLANT_TYPE_NORMAL) || CanPlantsRise(PLANT_TYPE_HYBRID) ||
          CurPlayer()->PlantDataMgr->IsShowCanEmbattlePlantRedPoint() || CanWeaponsRise() || HasHandbookNews());
}
}  // namespace

void AddPlantWindows();  // plant_window.cpp

void InGame_plants() {
  using enum ResDef::FuncType;
  AddPlantWindows();
  AddMainPage<PlantPage>(GameMainButton::BtnPlant);
  using Actor = IActorLogicEvent_Event;
  // These events must cover whatever IsPlantTabRed reads, or the mark goes stale.
  // RefreshFightPlantData is here but not in PlantPage, because only this check looks at the fight
  // plan.
  AddRedPoint(FUNC_TYPE_PLANT, &IsPlantTabRed, Actor::OnMainPlayerBagDataChange, Actor::OnMainPlayerCurrencyChange,
              Actor::OnPlayerOtherCurrencyChange, IPlantUI_Event::RefreshPlayerPlantData,
              IPlantUI_Event::RefreshFightPlantData, IPlantExcWeapon_Event::UpdatePlantExcPage,
              ITuJianUI_Event::UpdateNotifyTuJianData, IFuncOpenLogic_Event::OnFuncOpenDataChange);
}
