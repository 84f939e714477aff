#include <tuple>
#include <utility>

#include "engine/ui/pointer.h"
#include "features/challenges/grid_line_up/grid_pages.h"
#include "game/event/IPlantUI.h"
#include "game/event/IPvpUI.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/text/tips.h"
#include "proto/plant.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/style/ui_common_cfg.h"

bool IsBetterHybrid(const PlantData& a, const PlantData& b) {
  const auto worth = [](const PlantData& plant) {
    return std::tuple(plant.PlantQuality, plant.FightVal, plant.PlantLevel, plant.PlantID);
  };
  return worth(a) > worth(b);
}

void GridEmbattlePlantItem::OnClickMaskBtn() { ShowTip(21210156); }

void PvpEbHybPlantPage::RegisterEvent() {
  AddUIEvent<&PvpEbHybPlantPage::RefreshGridFightPlan>(IPlantUI_Event::RefreshGridFightPlan);
  AddUIEvent<&PvpEbHybPlantPage::RefreshHybridPlantList>(IPlantUI_Event::RefreshPlayerPlantData);
  AddUIEvent<&PvpEbHybPlantPage::OnStopScrolling>(IPvpUI_Event::OnPvpEbScrollAct);
}
void PvpEbHybPlantPage::OnInitData() {
  m_owner = ShareData1<Handle<GridEmbattleWidget>>();
  const bool isDuel = m_owner->FightPlanData()->PlanType == BattleFightPlanType::PVP;
  m_btnSavePlan->SetActive(isDuel);
  m_goRoom->SetActive(!isDuel);
  m_textTips->SetText(G::R(21150180));
  m_scroll = m_scrollPlant->GetNode()->Get<ScrollView>();
  m_list = CreateWidget<UILoopListViewWidget<EbPlantItemGroup>>(m_scrollPlant->GetNode());
  CreateWidgetByType<PlantAttrTypeTabWidget>(m_tfAttrNode)
      ->Init(PlantAttrTypeTabWidget::Chosen::Of<&PvpEbHybPlantPage::OnClickAttrTab>(this));
  RefreshPvpInPlanPlantInfo();
}

void PvpEbHybPlantPage::OnClickAttrTab(ResDef::ActorAttrDataType type) {
  m_curMagicType = UICommonCfg::GetSkillMagicTypeByAttrType(static_cast<int32_t>(type));
  RefreshHybridPlantList();
}

void PvpEbHybPlantPage::RefreshGridFightPlan(BattleFightPlanType type) {
  if (m_owner && type == m_owner->FightPlanData()->PlanType) RefreshPvpInPlanPlantInfo();
}
void PvpEbHybPlantPage::RefreshPvpInPlanPlantInfo() {
  const int32_t count = m_owner->FightPlanData()->InPvpPlanPlantId.Count();
  m_textInBtFieldCnt->SetText(G::R(21150161, count, BattleFightPlanData::MAX_EMBATTLE_PLANT()));
  m_btnDownAll->SetActive(count > 0);
  m_btnEmbattleAll->SetActive(count == 0);
  m_list->LoopRectView->RefreshAllShownItem();
}

void PvpEbHybPlantPage::RefreshHybridPlantList() {
  if (!m_owner || !CurPlayer()) return;
  const Ref<BattleFightPlanData>& plan = m_owner->FightPlanData();
  PlantDataMgr::Plants plants =
      CurPlayer()->PlantDataMgr->GetActivePlantData(net::PlantType::PLANT_TYPE_HYBRID, m_curMagicType);
  std::ranges::sort(plants, [&](const Ref<PlantData>& a, const Ref<PlantData>& b) {
    const bool canA = plan->CanPlantUpPlan(a->PlantID), canB = plan->CanPlantUpPlan(b->PlantID);
    return canA != canB ? canA : IsBetterHybrid(*a, *b);
  });
  m_goEmpty->SetActive(plants.empty());
  ShowGrid(*m_list, std::move(plants), 4,
           [this](GridEmbattlePlantItem& item, const Ref<PlantData>& plant) { ShowCard(item, plant); });
}

// The card of a plant that fights already has to be held a little longer, as holding it takes the plant off the
// board.
void PvpEbHybPlantPage::ShowCard(GridEmbattlePlantItem& item, const Ref<PlantData>& plant) {
  constexpr float kLonger = 0.1f;
  const BattleFightPlanData& plan = *m_owner->FightPlanData();
  const bool canJoin = plan.CanPlantUpPlan(plant->PlantID), isIn = plan.CheckPlantIdIsInPvpPlan(plant->PlantID);
  PlantCardItem& card = *item.CardItem;
  card.RefreshData(plant);
  card.SetNeedLvUpArrowShow(false);
  card.SetShowMaskCheck(isIn);
  item.m_btnMask->SetActive(!canJoin);
  card.BindPressEventEx(canJoin ? PlantCardItem::Press::Of<&PvpEbHybPlantPage::OnPressCurPlantItem>(this)
                                : nullptr);
  card.m_go->Get<QexButton>()->durationThreshold =
      BattleFightPlanData::DEFAULT_LONG_PRESS_INTERVAL_TIME() + (isIn ? kLonger : 0);
}

// A finger that scrolls doesn't choose. A slow one seems to hold its card at first: the plant that it has taken
// off goes back to its cell as soon as the finger moves on.
void PvpEbHybPlantPage::OnPressCurPlantItem(Handle<PlantCardItem> card, bool isPressed) {
  if (isPressed && m_scroll->IsDragged()) return;
  const int32_t plantId = card->PlantID();
  const bool hasTakenOff = std::exchange(m_takenOff, 0) == plantId;
  if (const int32_t* cell = m_owner->FightPlanData()->InPvpPlanPlantId.Find(plantId)) {
    if (!isPressed) return;
    m_takenOff = plantId;
    m_takenFrom = *cell;
    return m_owner->TakeOff(plantId);
  }
  const bool movesOn = !isPressed && Pointer::IsDown(Pointer::FingerOn(*card->m_go));
  if (hasTakenOff && movesOn) m_owner->Add(plantId, m_takenFrom);
  card->OnSetLongPressCdShow(
      isPressed, BattleFightPlanData::DEFAULT_LONG_PRESS_TIME(),
      Delegate<void(Handle<PlantCardItem>)>::Of<&PvpEbHybPlantPage::OnLongPressEndCallBack>(this));
}
void PvpEbHybPlantPage::OnLongPressEndCallBack(Handle<PlantCardItem> card) {
  if (!m_scroll->IsDragged()) m_owner->CreateDragMoveItem(*card->m_go, card->PlantID());
}
