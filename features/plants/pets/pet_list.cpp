#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "features/plants/pets/pet_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IPetUI.h"
#include "game/event/embattle_page_type.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/red_point/red_points.h"
#include "ui/currency/currency_display_block.h"
#include "ui/window/show_grid.h"
#include "ui/window/window_classes.h"

namespace {
constexpr int32_t kSlots = 2;
constexpr uint32_t kUsualPlan = 1;
}  // namespace

void PetMainUI::BindMemberProperty() {
  using enum ResDef::CurrencyType;
  CreateWidgetByType<CurrencyDisplayBlock>(m_tfCurrency)->SetShowType(CURRENCY_GOLD, CURRENCY_DIAMOND);
  AdjustIconNum(m_slots, kSlots, m_tfFightPets, m_itemFightPet);
  m_list = CreateWidget<UILoopListViewWidget<PetCardGroup>>(m_scrollPets->GetNode());
}
void PetMainUI::RegisterEvent() {
  RefreshOn<&PetMainUI::Refresh>(IPetUI_Event::UpdatePetData, IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  RefreshOnMoney<&PetMainUI::Refresh>();
}
void PetMainUI::OnCreate() {
  SetFit(m_rectContainer, true);
  PetDataMgr::Instance().ChangeFightPlan(kUsualPlan);
  Refresh();
}

void PetMainUI::Refresh() {
  PetDataMgr& pets = PetDataMgr::Instance();
  ShowGrid(*m_list, pets.GetAllCanShowPetDataList(), 4, [this](PetCardItem& card, const Ref<PetData>& pet) {
    card.Init(pet, kUsualPlan, true);
    card.RefreshRedPoint(true);
    card.BindClickEvent<&PetMainUI::OnClickCard>(this);
  });
  // The line-up above may show another plan meanwhile, so the usual one is named.
  PetDataMgr::Pets fighting = pets.GetCurFightPlanPetDataList(kUsualPlan);
  for (size_t i = 0; i < m_slots.size(); ++i) {
    m_slots[i]->SetClickAddAction(Delegate<void()>::Of<&PetMainUI::OnClickFightEditBtn>(this));
    m_slots[i]->Init(i < fighting.size() ? fighting[i] : nullptr, static_cast<int32_t>(i) + 1, true);
  }
}

void PetMainUI::OnClickCard(Handle<PetCardItem> card) {
  UISys::Mgr().ShowFullWindowAsync<PetFosterMainUI>(
      [&](Handle<PetFosterMainUI> window) { window->Init(card->CurPetData()); });
}
void PetMainUI::OnClickFightEditBtn() {
  GameEvent::Get<ICommUI>().ShowEmbattleUI(static_cast<net::FIGHT_PLAN_TYPE>(kUsualPlan), EmbattlePageType::Pet,
                                           {});
}

// --- what the game knows of these windows

namespace {
struct PetUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&PetUIController::OnNewPet>(IPetUI_Event::PetActive, this);
    GameEvent::AddListener<&PetUIController::OnNewStar>(IPetUI_Event::PetUpStarSucceed, this);
  }
  void OnNewPet(uint32_t pet) {
    PetActiveUI::Celebrate([pet](PetActiveUI& window) { window.Init(pet); });
  }
  void OnNewStar(uint32_t pet, uint32_t oldStar) {
    UISys::Mgr().ShowWindowAsync<PetUpStarSucceedUI>(
        [=](Handle<PetUpStarSucceedUI> window) { window->Init(pet, oldStar); });
  }
};

bool ArePetsRed() {
  const PetDataMgr& pets = PetDataMgr::Instance();
  return CurPlayer() && (pets.CheckCanActive() || pets.CheckCanDevelop());
}
}  // namespace

void InGame_pets() {
  AddController<PetUIController>();
  RegisterWindows<PetMainUI, PetFosterMainUI, ResetPetLevelUI, PetActiveUI, PetUpStarSucceedUI>();
  using Actor = IActorLogicEvent_Event;
  AddRedPoint(ResDef::FuncType::FUNC_TYPE_PET, &ArePetsRed, Actor::OnMainPlayerBagDataChange,
              Actor::OnMainPlayerCurrencyChange, Actor::OnPlayerOtherCurrencyChange, IPetUI_Event::UpdatePetData);
}
