#include "features/plants/summons/draw_buttons.h"

#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "config/rows/build.h"
#include "config/rows/player_level.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/summons/draw_card_data_mgr.h"
#include "game/summons/draw_card_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "ui/confirm/draw_plant_box_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

// --- draws

void ShowTickets(CurrencyDisplayBlock& purse, ResDef::DrawPanelType panel) {
  std::vector<int32_t> tickets;
  for (const DrawCardDataMgr::Box& box : DrawCardData().GetUnlockBuyBoxCfgList(panel)) {
    if (std::find(tickets.begin(), tickets.end(), box->CostItemID) == tickets.end()) {
      tickets.push_back(box->CostItemID);
    }
  }
  purse.SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND);
  purse.SetShowItemType(tickets);
}

void DrawButtons::BindMemberProperty() {
  m_one = CreateWidget<DrawButton>(m_itemOne);
  m_ten = CreateWidget<DrawButton>(m_itemTen);
  m_one->BindClickEvent<&DrawButtons::OnDraw>(this);
  m_ten->BindClickEvent<&DrawButtons::OnDraw>(this);
}
void DrawButtons::RegisterEvent() {
  AddUIEvent<&DrawButtons::Refresh>(IShopLogicEvent_Event::OnBuyBoxSrvCfgChange);
  AddUIEvent<&DrawButtons::Refresh>(IShopLogicEvent_Event::OnBuyBoxSrvDataChange);
  AddUIEvent<&DrawButtons::Refresh>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void DrawButtons::Init(int32_t boxID, bool isAgain) {
  m_boxID = boxID;
  m_isAgain = isAgain;
  Refresh();
}
void DrawButtons::Refresh() {
  const DrawCardDataMgr& boxes = DrawCardData();
  DrawCardDataMgr::Box box = boxes.GetDrawCardPoolCfgEntry(m_boxID);
  if (!box) return;
  const auto look = boxes.GetDrawCardResourceCfgEntry(box->ResourceID);
  const bool isLimited = look && look->DrawCardPanelType == ToInt(ResDef::DrawPanelType::DRAW_PANEL_TYPE_UP);
  const int32_t kOne = m_isAgain ? 21002056 : isLimited ? 21002058 : 20370002, kTen = kOne + 1;
  if (boxes.IsBoxFree(m_boxID)) {
    m_one->ShowFree();
  } else {
    m_one->ShowPrice(G::R(kOne), box->CostItemID, box->CostItemCnt);
  }
  m_ten->ShowPrice(G::R(kTen), box->TenCostItemID, box->TenCostItemCnt);
}
void DrawButtons::OnDraw(Handle<DrawButton> button) {
  DrawPlantBoxHelper::DrawCardReq(m_boxID, button == m_ten, m_isAgain);
}

// --- the blessing

void BlessingSlot::BindMemberProperty() {
  m_plant = CreateWidget<CommHeadItem>(m_itemPlant, false);
  BindClickEvent<&BlessingSlot::OnTap>(this);
}
void BlessingSlot::RegisterEvent() {
  AddUIEvent<&BlessingSlot::Refresh>(IShopLogicEvent_Event::OnBuyBoxSrvCfgChange);
  AddUIEvent<&BlessingSlot::Refresh>(IShopLogicEvent_Event::OnBuyBoxSrvDataChange);
}
void BlessingSlot::Init(int32_t boxID) {
  m_boxID = boxID;
  Refresh();
}
void BlessingSlot::Refresh() {
  constexpr int32_t kNever = -1;
  const DrawCardDataMgr& boxes = DrawCardData();
  DrawCardDataMgr::Box box = boxes.GetDrawCardPoolCfgEntry(m_boxID);
  DrawCardDataMgr::Record record = boxes.GetDrawCardPoolData(m_boxID);
  Show(box && record && box->UnLockWishBlessPlantCnt != kNever);
  if (!Visible()) return;
  const bool isOpen = boxes.GetIsOpenWishBless(m_boxID, false);
  const int32_t plant = isOpen ? record->BlessPlantData->BlessPlantID : 0;
  m_goLocked->SetActive(!isOpen);
  m_goEmpty->SetActive(isOpen && plant == 0);
  m_plant->Show(plant != 0);
  if (plant != 0 && CurPlayer() && CurPlayer()->PlantDataMgr->GetPlantData(plant)) {
    m_plant->RefreshPlantSimpleData(plant, CommHeadItem::ClickId::Of<&BlessingSlot::OnTapPlant>(this));
  }
  // The bar is a shade that goes away while the blessing fills.
  m_sliderBlessing->SetActive(isOpen);
  if (isOpen)
    m_sliderBlessing->SetValue(1 - static_cast<float>(record->BlessPlantData->BlessValue) /
                                       static_cast<float>(box->BlessingCnt));
  m_textProgress->SetText(isOpen ? Format("{0}/{1}", record->BlessPlantData->BlessValue, box->BlessingCnt)
                                 : Format("{0}/{1}", record->WishPlantData->BuyCnt, box->UnLockWishBlessPlantCnt));
  m_goRed->SetActive(boxes.CheckBlessRed(m_boxID));
}
void BlessingSlot::Choose() {
  const DrawCardDataMgr& boxes = DrawCardData();
  DrawCardDataMgr::Box box = boxes.GetDrawCardPoolCfgEntry(m_boxID);
  DrawCardDataMgr::Record record = boxes.GetDrawCardPoolData(m_boxID);
  if (!box || !record || !boxes.GetIsOpenWishBless(m_boxID, true)) return;
  const bool isFull = static_cast<int32_t>(record->BlessPlantData->BlessValue) >= box->BlessingCnt;
  if (isFull && record->BlessPlantData->BlessPlantID != 0) {
    return DrawCardNetMgr::Instance().SendAwardBlessHreo(m_boxID);
  }
  OpenWindow("DrawPlantBlessingUI", {m_boxID});
}
