// What all pages of the forge share, and those for levels and quality.
#include "features/role/gear/forge_pages.h"

#include <cmath>

#include "config/rows/equip.h"
#include "config/rows/player_level.h"
#include "core/math/qex_math.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/tips.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

using ResDef::CurrencyType;

// --- what a step brings

AttrRowData StepRow(std::string icon, std::string name, const AttrStep& step) {
  auto textOf = [&](float value, std::string_view inPercent) {
    if (!step.IsPercent) return Format("{0:0}", QexMath::NormalizeFloat(value));
    return Format(inPercent, std::round(static_cast<double>(value) * 1e6) / 1e4) + "%";
  };
  return {.Icon = std::move(icon),
          .Name = std::move(name),
          .Value = textOf(step.Now, "{0:0.00}"),
          .Next = step.HasNext ? textOf(step.Next, "{0:0.####}") : ""};
}
AttrRowData StepRow(int32_t attr, AttrStep step) {
  const auto row = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attr);
  if (!row) return {};
  step.IsPercent |= row->IsShowPercent == 1;
  return StepRow(row->Icon, row->AttrShowName, step);
}
void Strike(const char* what) { GameEvent::Get<ICommUI>().EquipShowEff(what); }

ForgePage::Steps ForgePage::StepsOf(const Impacts& shown, const Impacts& now, const Impacts& next, bool hasNext) {
  auto at = [](const Impacts& list, size_t i) { return i < list.size() ? list[i].Value : 0; };
  Steps steps;
  for (size_t i = 0; i < shown.size(); ++i) {
    AttrStep step{.Now = at(now, i), .Next = at(next, i)};
    step.HasNext = hasNext && step.Now != step.Next;
    steps.push_back(StepRow(shown[i].DataType, step));
  }
  return steps;
}

// --- all pages

void ForgePage::RegisterEvent() {
  using Actor = IActorLogicEvent_Event;
  RefreshOn<&ForgePage::Refresh>(Actor::OnMainPlayerBagDataChange, Actor::OnMainPlayerEquipChange);
  RefreshOnMoney<&ForgePage::Refresh>();
}
void ForgePage::Refresh() {
  if (!CurPlayer()) return;
  m_piece = ShareData1<Ref<EquipUIComInfo>>()->m_curShowItemInfo;
  if (ItemInfo::IsEquip(m_piece)) ShowPiece();
}

// --- levels

void EquipLvUpUI::BindMemberProperty() {
  m_money = CreateWidget<PlantUpLvCostItem>(m_itemMoney);
  m_goods = CreateWidget<PlantUpLvCostItem>(m_itemGoods);
}

void EquipLvUpUI::ShowPiece() {
  constexpr int32_t kLevel = 20360065;
  const auto now = Piece()->GetEquipUpLevelConfig(), next = Piece()->GetNextEquipLevelCfg();
  const bool isHighest = Piece()->IsMaxEquipLv();
  m_goUpgrade->SetActive(!isHighest);
  m_textMax->SetActive(isHighest);
  m_imgArrow->SetActive(!isHighest);
  m_textNextLv->SetActive(!isHighest);
  m_textCurLv->SetText(G::R(kLevel, Piece()->Level()));
  m_textNextLv->SetText(G::R(kLevel, Piece()->Level() + 1));
  if (!now) return;
  m_money->Show({.Currency = static_cast<CurrencyType>(now->MoneyType), .Needed = now->MoneyNum, .InFull = true});
  m_goods->Show({.Item = static_cast<uint32_t>(now->ItemID), .Needed = now->ItemNum, .InFull = true});

  ActorAttrImpactMgr today, then;
  today.AddAttrImpact(now->ImpactData);
  if (!isHighest) then.AddAttrImpact(next->ImpactData);
  ShowAll(m_rows, StepsOf(today.listEffect(), today.listEffect(), then.listEffect(), !isHighest), m_tfBaseAttrRoot,
          m_itemAttrShow);
}

// Ten levels at once may be asked for as soon as any piece can rise: the server decides which ones do.
void EquipLvUpUI::Raise(bool isTen) {
  constexpr int32_t kHighest = 20360063, kNoneCanRise = 20360064;
  if (!Piece() || !Piece()->EquipCfg()) return;
  if (Piece()->IsMaxEquipLv()) return ShowTip(kHighest);
  const auto row = Piece()->GetEquipUpLevelConfig();
  if (!row) return;
  if (isTen) {
    if (!CurPlayer()->EquipData->CheckCanLv()) return ShowTip(kNoneCanRise);
  } else if (!ActorHelper::CheckCurrencyEnough(static_cast<CurrencyType>(row->MoneyType),
                                               static_cast<uint32_t>(row->MoneyNum), true) ||
             !ActorHelper::CheckItemEnough(static_cast<uint32_t>(row->ItemID), static_cast<uint32_t>(row->ItemNum),
                                           true)) {
    return;
  }
  EquipNetMgr::Instance().RequestLevelUp(Piece()->ItemGID(), isTen);
  Strike("Qianghua");
}

// --- quality

namespace {
// Each quality has a few prefixes, from rough to perfect; after the last prefix comes the next quality.
struct Make {
  int32_t Quality = 0, Prefix = 0;
};
Ptr<const ResDef::EquipReforgeConfig> StepTo(const ItemInfo& piece, Make make) {
  return ItemTables().GetEquipReforgeCfg(static_cast<uint32_t>(piece.EquipPinJie()),
                                         static_cast<uint32_t>(make.Quality), static_cast<uint32_t>(make.Prefix));
}
Make NextOf(const ItemInfo& piece) {
  const Make better{piece.EquipQuality(), piece.EquipPrefix() + 1};
  return StepTo(piece, better) ? better : Make{piece.EquipQuality() + 1, 1};
}
bool HasNext(const ItemInfo& piece) { return static_cast<bool>(StepTo(piece, NextOf(piece))); }
Ptr<const ResDef::EquipPrefixParamConfig> RowOf(Make make) {
  return ItemTables().GetEquipPrefixParamCfg(static_cast<uint32_t>(make.Quality),
                                             static_cast<uint32_t>(make.Prefix));
}
}  // namespace

void EquipUpQualityUI::BindMemberProperty() { m_cost = CreateWidget<PlantUpLvCostItem>(m_itemCost); }

void EquipUpQualityUI::ShowPiece() {
  const bool hasNext = HasNext(*Piece());
  const auto suit = CurPlayer()->GetMyEquipQualitySuitConfig();
  UISpriteHelper::SetSprite(m_imgQualityShow, suit ? suit->Icon : "role_icon_pz_1");

  m_goUpgrade->SetActive(hasNext);
  m_textMax->SetActive(!hasNext);
  m_imgArrow->SetActive(hasNext);
  m_textNextQa->SetActive(hasNext);
  const auto step = Piece()->GetEquipReforgeConfig();
  m_cost->Show({.Currency = step ? static_cast<CurrencyType>(step->MoneyType) : CurrencyType::CURRENCY_GOLD,
                .Needed = step ? step->MoneyNum : 0,
                .InFull = true});
  if (!Piece()->GetEquipPrefixParamConfig()) return;
  ShowBase(hasNext);
  ShowExtras(hasNext);
}

void EquipUpQualityUI::ShowBase(bool hasNext) {
  const auto now = Piece()->GetEquipPrefixParamConfig(), next = RowOf(NextOf(*Piece()));
  const Make then = NextOf(*Piece());
  m_textCurQa->SetText(now->PrefixNameTextId);
  UICommonCfg::SetTextQualityColor(m_textCurQa, Piece()->EquipQuality(), false);
  m_textNextQa->SetText(next ? next->PrefixNameTextId : now->PrefixNameTextId);
  UICommonCfg::SetTextQualityColor(m_textNextQa, then.Quality, false);

  ActorAttrImpactMgr today, after;
  today.AddAttrImpact(Piece()->EquipCfg()->ImpactData, now->LevelParam + 1);
  if (hasNext) after.AddAttrImpact(Piece()->EquipCfg()->ImpactData, next ? next->LevelParam + 1 : 1);
  ShowAll(m_base, StepsOf(today.listEffect(), today.listEffect(), after.listEffect(), hasNext), m_tfBaseAttrRoot,
          m_itemAttrShow);
}

void EquipUpQualityUI::ShowExtras(bool hasNext) {
  const Ref<net::CSExtraAttrData>& extras = Piece()->ExtraAttrData();
  const auto now = Piece()->GetEquipPrefixParamConfig(), next = RowOf(NextOf(*Piece()));
  Steps steps;
  for (int32_t i = 0; extras && i < extras->ExtraAttrCount; ++i) {
    const net::CSExtraAttrEntry& extra = *extras->ExtraAttrList[static_cast<size_t>(i)];
    steps.push_back(StepRow(extra.AttrID, {.Now = extra.AttrValue * (now->AttachAttrParam + 1),
                                           .Next = extra.AttrValue * (next ? next->AttachAttrParam + 1 : 1),
                                           .HasNext = hasNext,
                                           .IsPercent = extra.AddType != 1}));
  }
  m_goTitleAdd->SetActive(!steps.empty());
  ShowAll(m_extras, steps, m_tfAddAttrRoot, m_itemAttrAdd);
}

void EquipUpQualityUI::OnClickUpQaBtn() {
  constexpr int32_t kTooLow = 20360071, kHighest = 20360072;
  const auto step = Piece() ? Piece()->GetEquipReforgeConfig() : nullptr;
  if (!step) return;
  if (CurPlayer()->Level() < static_cast<uint32_t>(step->MinPlayerLv)) return ShowTip(kTooLow, step->MinPlayerLv);
  if (!HasNext(*Piece())) return ShowTip(kHighest);
  if (!ActorHelper::CheckCurrencyEnough(static_cast<CurrencyType>(step->MoneyType),
                                        static_cast<uint32_t>(step->MoneyNum), true))
    return;
  EquipNetMgr::Instance().EquipReforgeReq(Piece()->ItemGID());
  Strike("Shengjie");
}
void EquipUpQualityUI::OnClickSuitBtn() {
  constexpr int32_t kQualitySuit = 1;
  OpenWindow("AddAttrDetailMainUI", {kQualitySuit});
}
