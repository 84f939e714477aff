/*
 * Shows a piece of gear in three windows: one for a single piece with its strength and buttons,
 * one for a clicked piece beside the worn one, and one that only displays. Each ShowItem closes
 * its window if the goods are no gear, and otherwise fills a GearHead and an attribute page,
 * choosing by GearTold how much the page tells. The widgets are made in BindMemberProperty, which
 * therefore has to run before ShowItem. The buttons send a request to wear the piece or go to the
 * forge through OpenForge.
 */
#include "features/role/gear_tips/gear_tips.h"

#include <cmath>

#include "config/rows/equip.h"
#include "core/math/qex_math.h"
#include "engine/ui/arrange.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/other_player_data.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/item.h"
#include "ui/equip_slot/equip_stars.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
constexpr int32_t kLevelPage = 1, kBreakDownPage = 5, kEndOfPages = 6;  // of the forge

// The player may come from two pieces side by side. When he is back, they wouldn't be true any more: they close.
void OpenForge(int32_t page, int32_t place) {
  OpenFullWindow("EquipDevelopMainUI", {page, place, 1, kEndOfPages});
  // Closes only the window with two pieces; EquipTipsUI closes itself after its call.
  UISys::Mgr().CloseWindow<EquipCompareTipsUI>();
}

// Empty for a piece that gets its quality only with its owner.
std::string QualityOf(const ItemInfo& piece) {
  constexpr int32_t kQuality = 20360055;
  std::string name = UICommonCfg::GetQualityName(piece.EquipQuality());
  return name.empty() ? "" : G::R(kQuality, name);
}

// The strength of the piece, worked out from the numbers that the tip shows, as they are rounded there.
float FightOf(const ItemInfo& piece) {
  // An attribute with id 0 or without a config row weighs 0 and so adds nothing to the strength.
  auto weightOf = [](int32_t attr) {
    auto row = attr != 0 ? AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attr) : nullptr;
    return row ? row->FightValWeight : 0;
  };
  auto prefix = piece.GetEquipPrefixParamConfig();
  // The prefix has two bonuses, one for base attributes and one for extra ones; without a prefix
  // both factors are 1.
  float ofBase = 1 + (prefix ? prefix->LevelParam : 0), ofExtra = 1 + (prefix ? prefix->AttachAttrParam : 0);
  float fight = 0;
  if (auto equip = piece.EquipCfg()) {
    for (const ResDef::ResAttrImpactData& attr : equip->ImpactData) {
      // Base values are rounded up: 1.25 times 10 is 12.5 and counts as 13. The weight is applied
      // after the rounding, so it multiplies whole numbers.
      fight += weightOf(attr.DataType) * std::ceil(QexMath::NormalizeFloat(ofBase * attr.Value));
    }
  }
  if (const Ref<net::CSExtraAttrData>& extra = piece.ExtraAttrData()) {
    for (int32_t i = 0; i < extra->ExtraAttrCount; ++i) {
      const net::CSExtraAttrEntry& attr = *extra->ExtraAttrList[i];
      // Extra values go to the nearest whole number, unlike the base values above; by default
      // nearbyint takes a half to the even side, so 12.5 counts as 12.
      fight += weightOf(attr.AttrID) * std::nearbyint(QexMath::NormalizeFloat(ofExtra * attr.AttrValue));
    }
  }
  if (auto level = piece.GetEquipUpLevelConfig()) {
    // What the level gives is added as it stands, without the prefix and without rounding.
    for (const ResDef::ResAttrImpactData& attr : level->ImpactData) fight += weightOf(attr.DataType) * attr.Value;
  }
  return fight;
}
}  // namespace

// --- the head of all these tips

void GearHead::BindMemberProperty() {
  m_frame = CreateWidget<TipFrame>(m_itemFrame);
  m_equipItem = CreateWidget<SlotEquipItem>(m_itemEquip);
}

// The last line of the head is left to the caller: EquipTipsUI puts the level there, the other two
// windows the quality.
void GearHead::ShowPiece(const Ref<ItemInfo>& piece, std::string_view lastText) {
  constexpr int32_t kWithPrefix = 20360053, kGrade = 20360054;
  auto prefix = piece->GetEquipPrefixParamConfig();
  m_textName->SetText(prefix ? G::R(kWithPrefix, prefix->PrefixNameTextId, piece->ItemName()) : piece->ItemName());
  m_textEquipPj->SetText(G::R(kGrade, piece->EquipPinJie()));
  m_textEquipQa->SetText(lastText);
  m_equipItem->RefreshData(piece);
  int32_t quality = piece->EquipQuality();
  m_frame->SetQuality(quality, UICommonCfg::GetCompareTipsQualityImgName(quality));
  TipFrame::SetOutlines(quality, {m_textName, m_textEquipPj, m_textEquipQa});
}

// --- a player's own piece, or another one's

void EquipTipsUI::BindMemberProperty() {
  m_head = CreateWidget<GearHead>(m_itemHead);
  m_head->TakeNoTaps();  // a tap on the head would open this tip again, as that of a piece from nowhere
  m_attrPage = CreateWidget<EquipTipsNormalAttrPage>(m_itemAttrPage);
  m_comFightWidget = CreateWidgetByType<CommonFightInfoWidget>(m_tfFight);
  m_grant = CreateWidget<GmGrant>(m_itemGrant, false);
}

void EquipTipsUI::ShowItem(const ItemTipAsk& ask) {
  constexpr int32_t kLevel = 20360070;
  if (!ItemInfo::IsEquip(ask.Goods)) return Close();
  m_itemInfo = ask.Goods;
  m_head->ShowPiece(m_itemInfo, G::R(kLevel, m_itemInfo->Level()));
  // Marks a piece whose quality has risen since it was made: first 2 and now 3 shows the mark, 2
  // and 2 doesn't.
  m_goUpQa->SetActive(static_cast<int32_t>(m_itemInfo->InitQuality()) < m_itemInfo->EquipQuality());
  ShowEquipStars(*this, m_starList, m_tfStars, m_itemStar, m_itemInfo);
  m_comFightWidget->SetAttrShowActive(false);
  m_comFightWidget->UpdateFight(FightOf(*m_itemInfo), true);
  // The owner goes along so that the suit is counted from his pieces, not from those of the player
  // who looks.
  m_attrPage->UpdatePage(m_itemInfo, GearTold::Whole, ask.Owner);
  // This is the one ShowItem here that reads ask.Info, so whoever opens this window has to set it.
  m_grant->Grants(*ask.Info);

  // A request without an owner counts as the player's own piece.
  bool isOwn = !ask.Owner || ActorHelper::IsSelfRoleId(ask.Owner->roleid);
  bool isWorn = isOwn && ItemInfo::IsWearing(m_itemInfo);
  // At most one button is shown. A worn piece of his own can be developed, one from his bag can be
  // put on, and for another player's piece the whole container is hidden.
  bool canWear = isOwn && !isWorn && ask.IsFromBag;
  m_goBtnContainer->SetActive(isWorn || canWear);
  m_btnEquip->SetActive(canWear);
  m_btnDevelopment->SetActive(isWorn);
}

void EquipTipsUI::OnClickEquipBtn() {
  // The window doesn't wait for the server's answer; it closes as soon as the request is sent.
  EquipNetMgr::Instance().WearEquipReq(m_itemInfo->ItemGID());
  Close();
}
void EquipTipsUI::OnClickDevelopmentBtn() {
  OpenForge(kLevelPage, ToInt(m_itemInfo->EquipPos()));
  Close();
}

// --- two pieces side by side

void EquipCompareTipsWidget::BindMemberProperty() {
  m_head = CreateWidget<GearHead>(m_itemHead);
  m_attrPage = CreateWidget<EquipTipsNormalAttrPage>(m_itemAttrPage);
}

// Both sides of the comparison use this widget. Whether the piece is worn decides everything that
// differs: how the page counts it, the mark, and which buttons are there.
void EquipCompareTipsWidget::Init(const Ref<ItemInfo>& info) {
  m_curInfo = info;
  bool isWearing = ItemInfo::IsWearing(info);
  m_head->ShowPiece(info, QualityOf(*info));
  m_attrPage->UpdatePage(info, isWearing ? GearTold::Worn : GearTold::InBag);
  m_goWearing->SetActive(isWearing);
  m_btnDevelopment->SetActive(isWearing);
  m_btnBreakDown->SetActive(!isWearing);
  m_btnEquip->SetActive(!isWearing);
}

void EquipCompareTipsWidget::OnClickBreakDownBtn() {
  // The clicked piece isn't passed on: whichever it was, the forge opens at the hat's place.
  OpenForge(kBreakDownPage, ToInt(ResDef::EquipPosDefine::EquipHat));
}
void EquipCompareTipsWidget::OnClickEquipBtn() {
  EquipNetMgr::Instance().WearEquipReq(m_curInfo->ItemGID());
  // Closes the window that holds this widget, so it comes last, after m_curInfo has been read.
  UISys::Mgr().CloseWindow<EquipCompareTipsUI>();
}
void EquipCompareTipsWidget::OnClickDevelopmentBtn() { OpenForge(kLevelPage, ToInt(m_curInfo->EquipPos())); }

void EquipCompareTipsUI::BindMemberProperty() {
  m_curEquipTips = CreateWidget<EquipCompareTipsWidget>(m_itemCurEquip);
  m_clickEquipTips = CreateWidget<EquipCompareTipsWidget>(m_itemClickEquip);
}

void EquipCompareTipsUI::ShowItem(const ItemTipAsk& ask) {
  if (!ItemInfo::IsEquip(ask.Goods)) return Close();
  // The comparison is with what is worn at the same position. If nothing is, that side is hidden
  // and only the clicked piece is filled in.
  Ref<ItemInfo> worn =
      CurPlayer() ? CurPlayer()->EquipData->GetEquippedEquipDataByPos(ask.Goods->EquipPos()) : nullptr;
  m_curEquipTips->Show(ItemInfo::IsEquip(worn));
  if (ItemInfo::IsEquip(worn)) m_curEquipTips->Init(worn);
  m_clickEquipTips->Init(ask.Goods);
  // Both pieces begin at the same height, so the higher one decides where that is.
  PlaceNow(*m_go);
  // The sizes are read after PlaceNow, because Init has just changed the rows. Heights of 400 and
  // 520 make the container 520 high.
  m_rectContainer->GetRect()->SizeDelta.y =
      std::max(m_curEquipTips->m_go->Size().y, m_clickEquipTips->m_go->Size().y);
}

// --- a piece that is only shown

void EquipDetailTipsUI::BindMemberProperty() {
  m_head = CreateWidget<GearHead>(m_itemHead);
  m_attrPage = CreateWidget<EquipTipsNormalAttrPage>(m_itemAttrPage);
}

void EquipDetailTipsUI::ShowItem(const ItemTipAsk& ask) {
  if (!ItemInfo::IsEquip(ask.Goods)) return Close();
  m_head->ShowPiece(ask.Goods, QualityOf(*ask.Goods));
  // Relies on the default GearTold::Piece: levels get rows of their own, stones are left out, and
  // the suit is listed without a count.
  m_attrPage->UpdatePage(ask.Goods);
}

void InGame_gear_tips() { RegisterWindows<EquipTipsUI, EquipCompareTipsUI, EquipDetailTipsUI>(); }
