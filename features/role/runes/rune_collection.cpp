#include "features/role/runes/rune_collection.h"

#include <cmath>

#include "base/dict.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/rune.h"
#include "game/event/IFuWenUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/runes/fu_wen_data_mgr.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/tips.h"
#include "ui/attr/attr_helper.h"
#include "ui/item/booty_helper.h"
#include "ui/item/price.h"
#include "ui/look/ui_sprite_helper.h"

// --- what the runes give

namespace {
constexpr uint32_t kHero = 0, kAllPlants = 7;  // receivers besides the elements
std::string NameOf(uint32_t receiver) {
  constexpr int32_t kNames = 21002019;
  return receiver > kHero && receiver <= kAllPlants ? G::R(kNames + static_cast<int32_t>(receiver)) : "";
}

struct Effect {
  std::string Text;
  uint32_t Numbers[2];
};

// The sum as a text; empty for less than one whole, unless it is a share.
std::string SumText(float sum, bool isShare) {
  if (!isShare) return sum < 1 ? "" : Format("+{0}", static_cast<int64_t>(std::floor(sum)));
  constexpr double kDecimals = 10000;
  return Format("+{0:0.##}%", std::round(static_cast<double>(sum) * 100 * kDecimals) / kDecimals);
}
}  // namespace

RuneSums SumOfRunes(const RowList<ResDef::FuWenBaseConfig>& runes) {
  Dict<uint32_t, Dict<int32_t, float>> attributes;  // by receiver and attribute
  Dict<uint32_t, Effect> effects;                   // by group
  for (Ptr<const ResDef::FuWenBaseConfig> rune : runes) {
    if (rune->SpecialProperty == 1) {
      Effect* known = effects.Find(rune->FuWenGroupID);
      if (!known && rune->SpecialDesc.empty()) continue;
      if (!known) known = &(effects[rune->FuWenGroupID] = {rune->SpecialDesc, {}});
      known->Numbers[0] += rune->SpecialDescNum1;
      known->Numbers[1] += rune->SpecialDescNum2;
      continue;
    }
    for (const ResDef::ResAttrImpactData& impact : rune->ImpactData) {
      if (!AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(impact.DataType)) continue;
      attributes[rune->AttrObjectType != 0 ? rune->MagicType : kHero][impact.DataType] += impact.Value;
    }
  }
  RuneSums sums;
  for (const auto& [receiver, values] : attributes) {
    for (const auto& [attribute, sum] : values) {
      auto row = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(attribute);
      std::string name = NameOf(receiver) + row->AttrShowName;
      sums.Attributes.push_back({.Icon = row->Icon,
                                 .Name = name,
                                 .Value = SumText(sum, row->IsShowPercent == 1),
                                 .Title = name,
                                 .Description = row->AttrDesc});
    }
  }
  for (const auto& [group, effect] : effects) {
    sums.Effects.push_back(Format(effect.Text, effect.Numbers[0], effect.Numbers[1]));
  }
  return sums;
}

void FuWenPropertyUI::OnVisible() {
  const RuneSums sums = SumOfRunes(FuWenData().SlotActiveCfgs());
  m_textNone->SetActive(FuWenData().SlotActiveCfgs().empty());
  ShowAll(m_rows, sums.Attributes, m_rectAllProperty, m_itemRow);
  ShowTexts(*this, m_effects, m_rectSpecialProperty, m_itemSpecial, sums.Effects);
}

// --- the resonance of the runes

void FuWenResonanceUI::RegisterEvent() {
  AddUIEvent<&FuWenResonanceUI::Refresh>(IFuWenUI_Event::OnSlotDataUpdate);
  AddMoneyEvent<&FuWenResonanceUI::RefreshCost>();
}

void FuWenResonanceUI::Refresh() {
  const uint32_t level = FuWenData().ResonanceLevel(), total = FuWenData().FuWenTotalLevel();
  auto now = level != 0 ? FuWenTables().GetResonanceCfg(level) : nullptr;
  auto next = FuWenTables().GetResonanceCfg(level + 1);
  m_textTitleUp->SetText(G::R(21001109));
  m_goNothingYet->SetActive(level == 0 && next);
  if (next) m_textUpTip->SetText(G::R(20754024, next->FuWenTotalLevel));
  ShowAttributes(now, m_tfUpContent, m_now);

  m_textDownTip->SetActive(!next);
  m_textDownTip->SetText(G::R(21001112));
  if (next) {
    const Color color = total < next->FuWenTotalLevel ? House::Missing : House::Enough;
    const std::string sum = Colored(color, TextConfigMgr::Numdispose(total));
    m_textTitleDown->SetText(G::R(21001110, next->FuWenTotalLevel, sum));
  } else {
    m_textTitleDown->SetText(G::R(21001111));
  }
  ShowAttributes(next, m_tfDownContent, m_next);
  RefreshCost();
}

void FuWenResonanceUI::ShowAttributes(Ptr<const ResDef::FuWenResonanceConfig> row, Handle<Node> place,
                                      Rows& rows) {
  List<AttrRowData> shown;
  for (const ResDef::ResAttrImpactData& impact : row ? row->ImpactData : decltype(row->ImpactData){}) {
    auto attribute = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(impact.DataType);
    if (impact.DataType < 1 || impact.Value == 0 || !attribute) continue;
    auto adds = static_cast<ActorAttrAddType>(impact.AddType);
    const bool isWhole = attribute->IsShowPercent != 1 && adds == ActorAttrAddType::ABSOLUTE_VAL;
    std::string value = AttrHelper::GetAttrValString(static_cast<ActorAttrDataType>(impact.DataType), impact.Value,
                                                     adds, isWhole ? AttrHelper::kWhole : AttrHelper::kOneDecimal);
    shown.push_back({.Icon = attribute->Icon, .Name = attribute->AttrShowName, .Value = "+" + value});
  }
  ShowAll(rows, shown, place, m_itemAttr);
}

void FuWenResonanceUI::RefreshCost() {
  auto now = FuWenTables().GetResonanceCfg(FuWenData().ResonanceLevel());
  auto currency = now ? ItemTables().GetCurrencyTypeCfg(static_cast<int32_t>(now->CostMoneyType)) : nullptr;
  m_goCost->SetActive(currency && CurPlayer() && FuWenTables().GetResonanceCfg(FuWenData().ResonanceLevel() + 1));
  if (!m_goCost->ActiveSelf()) return;
  UISpriteHelper::SetSprite(m_imgCurrency, currency->Icon);
  const Price price{.Currency = static_cast<ResDef::CurrencyType>(now->CostMoneyType),
                    .Needed = now->CostMoneyCnt};
  m_textCost->SetText(price.Write(*m_textCost));
  m_tfRedPoint->SetActive(FuWenData().CheckResonanceRed());
}
void FuWenResonanceUI::OnClickCurrencyBtn() {
  if (auto now = FuWenTables().GetResonanceCfg(FuWenData().ResonanceLevel())) {
    auto currency = static_cast<ResDef::CurrencyType>(now->CostMoneyType);
    BootyHelper::CommonClickFunc(BootyHelper::GetCurrencyBaseShowData(currency));
  }
}
void FuWenResonanceUI::OnClickActiveBtn() {
  auto now = FuWenTables().GetResonanceCfg(FuWenData().ResonanceLevel());
  if (!now) return ShowTip(21001108);
  auto currency = static_cast<ResDef::CurrencyType>(now->CostMoneyType);
  if (ActorHelper::CheckCurrencyEnough(currency, now->CostMoneyCnt, true)) {
    FuWenNetMgr::Instance().FuWenResonanceActiveReq();
  }
}

// --- the collection

void FuWenTuJianItem::BindMemberProperty() {
  m_icon = CreateWidget<RewardItem>(m_itemReward);
  BindClickEvent<&FuWenTuJianItem::OnTap>(this);
}
void FuWenTuJianItem::Refresh(Ptr<const ResDef::FuWenBaseConfig> rune) {
  constexpr int32_t kCore = 2;
  m_rune = rune->FuWenID;
  m_icon->InitItem(m_rune, 1, BootyItemType::BOOTY_ITEM_TYPE_FU_WEN, false);
  m_icon->SetFrameState(false);
  m_icon->SetIntParamForCmpt(IconSys::IconType::Unique, 0, kCore);
  m_icon->RefreshComponent();
  m_textName->SetText(rune->Name);
  m_textDesc->SetText(rune->Desc);
  UISpriteHelper::SetSprite(m_imgBg, rune->FuWenType == kCore ? "fw_frame_hexin" : "fw_frame_pt");
}
void FuWenTuJianItem::OnTap(Handle<FuWenTuJianItem>) {
  ShowRuneTip({.Scene = FuWenTipScene::TuJian, .FuWenID = m_rune});
}

void FuWenTuJianUI::OnCreate() {
  constexpr uint32_t kPhysical = 1;
  m_textTitle->SetText(G::R(21002027));
  m_list = CreateWidget<UILoopListViewWidget<FuWenTuJianItemGroup>>(m_scrollFuWen->GetNode());
  m_tabs = CreateWidget<RuneElementTabs>(m_itemTabs);
  m_tabs->Init(Delegate<void(uint32_t)>::Of<&FuWenTuJianUI::RefreshPage>(this));
  RefreshPage(kPhysical);
}
// Cores come first on each page.
void FuWenTuJianUI::RefreshPage(uint32_t page) {
  if (page == m_curPage) return;
  m_curPage = page;
  m_tabs->Select(page);
  auto runes = FuWenTables().GetTargetMagicFuWenCfgList(page, 0, true);
  std::stable_sort(runes.begin(), runes.end(), [](auto a, auto b) {
    return std::tuple(-a->FuWenType, a->FuWenID) < std::tuple(-b->FuWenType, b->FuWenID);
  });
  ShowGrid(*m_list, std::move(runes), 2, &FuWenTuJianItem::Refresh);
  m_list->LoopRectView->MovePanelToItemIndex(0);
}
