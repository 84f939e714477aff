#include "features/role/runes/rune_tip.h"

#include "config/rows/rune.h"
#include "features/role/runes/rune_bag.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/IFuWenUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/runes/fu_wen_data_mgr.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "proto/rune.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

using enum FuWenTipScene;
using RuneCfg = Ptr<const ResDef::FuWenBaseConfig>;

namespace {
constexpr auto kRune = BootyItemType::BOOTY_ITEM_TYPE_FU_WEN;

Ptr<const ResDef::FuWenXiLianConfig> RerollOf(uint32_t id) {
  RuneCfg rune = FuWenTables().GetFuWenBaseCfg(id);
  return rune ? FuWenTables().GetXiLianCfg(rune->FuWenType, rune->Quality) : nullptr;
}

// The rune that a reroll has offered for one in the bag; 0: none.
uint32_t OfferFor(const net::CSItemData& item) {
  const Ref<net::CSFuWenDetail>& detail = item.Detail->FuWenDetail;
  return detail ? static_cast<uint32_t>(detail->XiLianFuwenID) : 0;
}

std::string ElementName(uint32_t magicType) {
  constexpr int32_t kNames[] = {0, 20754001, 20754002, 20754003, 20754004, 0, 20754005};
  return magicType < std::size(kNames) && kNames[magicType] != 0 ? G::R(kNames[magicType]) : "";
}
}  // namespace

void FuWenTipWidget::BindMemberProperty() {
  m_frame = CreateWidget<TipFrame>(m_itemFrame);
  m_icon = CreateWidget<RewardItem>(m_itemIcon);
  m_grant = CreateWidget<GmGrant>(m_itemGrant, false);
}
void FuWenTipWidget::RegisterEvent() {
  AddUIEvent<&FuWenTipWidget::OnBag>(IActorLogicEvent_Event::UpdateBagItemData);
  AddUIEvent<&FuWenTipWidget::OnXiLianDetial>(IFuWenUI_Event::OnXiLianDetialUpdate);
}

void FuWenTipWidget::Init(const FuWenTipAsk& ask) {
  m_ask = ask;
  SetSelectTip(false);
  if (RuneCfg rune = FuWenTables().GetFuWenBaseCfg(ask.FuWenID)) ShowRune(*rune);
  if (ask.Scene != m_scene) ShowButtons(ask.Scene);
  m_scene = ask.Scene;
}

void FuWenTipWidget::ShowRune(const ResDef::FuWenBaseConfig& rune) {
  constexpr uint8_t kCore = 2;
  Ref<BootyBaseShowData> shown = BootyHelper::GetBaseShowData(rune.FuWenID, 1, kRune);
  m_icon->InitItem(shown, false);
  m_icon->SetIntParamForCmpt(IconSys::IconType::FuWenIcon, 0, static_cast<int32_t>(m_ask.Scene));
  m_icon->RefreshComponent();
  m_textName->SetText(rune.Name);
  m_textMagic->SetText(ElementName(rune.MagicType));
  m_goCoreTip->SetActive(rune.FuWenType == kCore);
  m_textPropertyDesc->SetText(rune.Desc);
  m_textSpecialDesc->SetActive(rune.IsUnique == 1);
  m_frame->SetQuality(rune.Quality, UICommonCfg::GetEquipTipsQualityImgName(rune.Quality));
  TipFrame::SetOutlines(rune.Quality, {m_textName, m_textMagic});
  m_grant->Grants(*shown);
}

void FuWenTipWidget::ShowButtons(FuWenTipScene scene) {
  const bool isSet = scene == SlotEquiped;
  m_btnExchange->SetActive(isSet);
  m_btnUnload->SetActive(isSet);
  m_btnReBuild->SetActive((isSet || scene == Bag) && CanRebuild());
  m_goBtnGroup->SetActive(isSet || scene == Bag);
}

bool FuWenTipWidget::CanRebuild() const {
  auto reroll = RerollOf(m_ask.FuWenID);
  return reroll && reroll->CanXiLian != 0;
}

void FuWenTipWidget::OnClickExchangeBtn() {
  RuneCfg rune = FuWenTables().GetFuWenBaseCfg(m_ask.FuWenID);
  if (m_scene != SlotEquiped || !rune) return;
  const ShowFuWenBagParam ask{FuWenBagScene::Exchange, rune->MagicType, m_ask.SlotID, m_ask.FuWenID};
  OnLeave();  // OnLeave may have destroyed this widget
  GameEvent::Get<IFuWenUI>().ShowFuWenBag(ask);
}
void FuWenTipWidget::OnClickUnloadBtn() {
  if (m_scene == SlotEquiped) FuWenNetMgr::Instance().FuWenRemoveReq(m_ask.SlotID);
}

void FuWenTipWidget::OnClickReBuildBtn() {
  if (!CanRebuild()) return ShowTip(21001116);
  if (m_scene == Bag && m_ask.Info && CurPlayer()) {
    m_asksDetail = true;
    FuWenNetMgr::Instance().FuWenXiLianDetialReq(CurPlayer()->roleid, m_ask.Info->ItemGID());
    return OnLeave();
  }
  auto slot = m_scene == SlotEquiped ? FuWenData().GetSlotEntry(m_ask.SlotID) : nullptr;
  if (!slot) return;
  const FuWenXiLian::Rune rune{{0, slot->SlotID}, slot->FuWenID, slot->XiLianFuWenID};
  OnLeave();
  UISys::Mgr().ShowWindowAsync<FuWenXiLian>([&](Handle<FuWenXiLian> window) { window->Init(rune); });
}
// For a rune in the bag only the server knows which other rune a reroll has offered: this is its answer.
void FuWenTipWidget::OnXiLianDetial(Ref<net::CSItemData> item) {
  if (!std::exchange(m_asksDetail, false) || !m_ask.Info) return;
  const FuWenXiLian::Rune rune{{m_ask.Info->ItemGID(), 0}, m_ask.Info->ItemID(), OfferFor(*item)};
  UISys::Mgr().ShowWindowAsync<FuWenXiLian>([&](Handle<FuWenXiLian> window) { window->Init(rune); });
}

void FuWenTipWidget::OnBag() {
  if (m_ask.Info && CurPlayer()) m_ask.Info = CurPlayer()->EquipData->GetFuWenItem(m_ask.FuWenID);
}

// --- the tip as a window

void FuWenDetailTipsUI::BindMemberProperty() {
  m_tip = CreateWidget<FuWenTipWidget>(m_itemTip);
  m_tip->OnLeave = Delegate<void()>::Of<&UIWindow::Close>(this);
}
void FuWenDetailTipsUI::RegisterEvent() {
  AddUIEvent<&FuWenDetailTipsUI::OnUnload>(IFuWenUI_Event::OnFuWenUnloadSucc);
  AddUIEvent<&FuWenDetailTipsUI::OnSlots>(IFuWenUI_Event::OnSlotDataUpdate);
}
void FuWenDetailTipsUI::ShowItem(const ItemTipAsk& ask) {
  Init({.Scene = Booty, .FuWenID = static_cast<uint32_t>(ask.Info->ItemId)});
}
void FuWenDetailTipsUI::Init(const FuWenTipAsk& ask) {
  m_ask = ask;
  m_tip->Init(ask);
}
void FuWenDetailTipsUI::OnUnload() {
  if (m_ask.Scene == SlotEquiped) Close();
}
// The rune may have been taken out, though the server's answer is late.
void FuWenDetailTipsUI::OnSlots() {
  if (m_ask.Scene != SlotEquiped) return;
  const auto slot = FuWenData().GetSlotEntry(m_ask.SlotID);
  if (!slot || slot->FuWenID != m_ask.FuWenID) Close();
}
void ShowRuneTip(const FuWenTipAsk& ask) {
  UISys::Mgr().ShowWindowAsync<FuWenDetailTipsUI>([&](Handle<FuWenDetailTipsUI> tip) { tip->Init(ask); });
}

// --- rerolls

void FuWenXiLian::BindMemberProperty() {
  m_now = CreateWidget<RewardItem>(m_itemCurFuWen);
  m_offer = CreateWidget<RewardItem>(m_itemNewFuWen);
}
void FuWenXiLian::RegisterEvent() {
  AddUIEvent<&FuWenXiLian::OnOffer>(IFuWenUI_Event::OnXiLianDataUpdate);
  AddUIEvent<&FuWenXiLian::Close>(IFuWenUI_Event::OnXiLianReplaceUpdate);
  AddUIEvent<&FuWenXiLian::OnBag>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  // Answers may go with the line. What the server has offered then is what the player would take.
  AddUIEvent<&FuWenXiLian::OnSlots>(IFuWenUI_Event::OnSlotDataUpdate);
  AddUIEvent<&FuWenXiLian::OnDetail>(IFuWenUI_Event::OnXiLianDetialUpdate);
  AddUIEvent<&FuWenXiLian::AskDetail>(ICommLogicEvent_Event::OnRoleResumed);
  AddUIEvent<&FuWenXiLian::AskDetail>(ICommLogicEvent_Event::OnRoleReconnected);
}

void FuWenXiLian::Init(const Rune& rune) {
  m_rune = rune;
  m_isRolling = false;
  RuneCfg now = FuWenTables().GetFuWenBaseCfg(rune.FuWenID);
  if (!now) return;
  m_now->InitItem(rune.FuWenID, 1, kRune);
  m_textCur->SetText(now->Desc);
  ShowOffer(rune.Offered);
}
void FuWenXiLian::ShowOffer(uint32_t rune) {
  constexpr int32_t kNothingYet = 21001119;
  m_rune.Offered = rune;
  RuneCfg offer = rune != 0 ? FuWenTables().GetFuWenBaseCfg(rune) : nullptr;
  m_goNewCaoWei->SetActive(!offer);
  m_offer->Show(static_cast<bool>(offer));
  if (offer) m_offer->InitItem(rune, 1, kRune);
  m_textNew->SetText(offer ? offer->Desc : G::R(kNothingYet));
  UpdateCost();
}

void FuWenXiLian::UpdateCost() {
  auto price = RerollOf(m_rune.FuWenID);
  auto item = price ? ItemConfigDataMgr::GetItemConfig(price->CostItemID) : nullptr;
  if (!item) return;
  int32_t owned = ActorHelper::GetItemCountByItemId(price->CostItemID);
  const bool isEnough = owned >= static_cast<int32_t>(price->CostItemCnt);
  UISpriteHelper::SetSprite(m_imgCost, item->IconName());
  m_textCost->SetText(
      G::R(21001120, ColorCode(isEnough ? House::Enough : House::Missing), owned, price->CostItemCnt));
  // Another roll drops the offer, so he has to see that first.
  UISys::Mgr().SetPaid(m_btnXiLian->GetNode(), true, Format("{0} {1}", m_rune.Offered, owned));
}
void FuWenXiLian::OnClickIconCostBtn() {
  if (auto price = RerollOf(m_rune.FuWenID)) {
    BootyHelper::SimpleClickFunc(price->CostItemID, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  }
}

void FuWenXiLian::OnClickXiLianBtn() {
  auto price = RerollOf(m_rune.FuWenID);
  if (!price || !ActorHelper::CheckItemEnough(price->CostItemID, price->CostItemCnt, true)) return;
  m_isRolling = true;
  FuWenNetMgr::Instance().FuWenXiLianReq(Type(), m_rune.Place);
}
void FuWenXiLian::OnOffer(int32_t rune) {
  if (!std::exchange(m_isRolling, false)) return;  // an offer for another rune, asked before this window opened
  ShowOffer(static_cast<uint32_t>(rune));
}
void FuWenXiLian::OnSlots() {
  const auto slot = IsInBag() ? nullptr : FuWenData().GetSlotEntry(m_rune.Place.SlotID);
  if (!slot) return;
  slot->FuWenID == m_rune.FuWenID ? ShowOffer(slot->XiLianFuWenID) : Close();
}
void FuWenXiLian::AskDetail() {
  if (IsInBag()) FuWenNetMgr::Instance().FuWenXiLianDetialReq(CurPlayer()->roleid, m_rune.Place.ItemGID);
}
void FuWenXiLian::OnDetail(Ref<net::CSItemData> item) {
  if (IsInBag() && item->ItemGID == m_rune.Place.ItemGID) ShowOffer(OfferFor(*item));
}
void FuWenXiLian::OnBag() {
  const Ref<ItemInfo> rune = CurPlayer()->EquipData->GetItemDataByGID(m_rune.Place.ItemGID, false);
  const bool isAnother = !rune || rune->ItemID() != m_rune.FuWenID;
  IsInBag() && isAnother ? Close() : UpdateCost();
}
void FuWenXiLian::OnClickTiHuanBtn() {
  if (m_rune.Offered == 0) return ShowTip(21001118);
  FuWenNetMgr::Instance().FuWenXiLianReplaceReq(Type(), m_rune.Place);
}
