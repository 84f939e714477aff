#include "features/role/realm/realm_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IJingJieUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/attributes/actor_attributes.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/window/ui_sys.h"

using ResDef::AwakeConfig;
using ResDef::FuncType;

namespace {

// The name of the percentage that an awakening gives; empty for functions without one.
std::string BonusName(FuncType function) {
  const bool isKnown =
      function >= FuncType::FUNC_TYPE_TALENT_AWAKE && function <= FuncType::FUNC_TYPE_PHYSIQUE_AWAKE;
  return isKnown ? G::R(static_cast<int32_t>(function) + 21199731) : "";
}
std::string BonusText(const AwakeConfig& row) { return G::R(20290013, row.AddAttrPre * 100); }

std::string Value(const ResDef::ResAttrImpactData& impact) {
  return AttrHelper::GetAttrValString(static_cast<ActorAttrDataType>(impact.DataType), impact.Value,
                                      static_cast<ActorAttrAddType>(impact.AddType), "{0:0.###}");
}
}  // namespace

AttrRowData SumRow(const ResDef::ResAttrImpactData& sum) {
  if (sum.Value == 0) return {};
  const auto attr = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(sum.DataType);
  if (!attr) return {};
  const std::string value = Value(sum);
  return {.Icon = attr->Icon,
          .Name = attr->AttrShowName,
          .Value = value.empty() ? "" : "+" + value,
          .Title = attr->AttrShowName,
          .Description = attr->AttrDesc};
}

// --- the way to an awakening

void AwakeEnterItem::RegisterEvent() {
  using Actor = IActorLogicEvent_Event;
  AddUIEvent<&AwakeEnterItem::UpdateData>(Actor::UpdateTalentData);
  AddUIEvent<&AwakeEnterItem::UpdateData>(IJingJieUI_Event::UpdateJingJieData);
  AddUIEvent<&AwakeEnterItem::UpdateData>(IJingJieUI_Event::OnDanYaoDataChange);
  AddUIEvent<&AwakeEnterItem::UpdateData>(Actor::OnMainPlayerBagDataChange);
  AddMoneyEvent<&AwakeEnterItem::UpdateData>();
  m_go->Get<UIButton>()->OnClick.Add<&AwakeEnterItem::Jump>(this);
}
void AwakeEnterItem::Init(FuncType function) {
  m_funcType = function;
  const auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(function));
  if (!row) return;
  m_textName->SetText(row->FuncNameID);
  UpdateSelectState({});
  UpdateData();
}
void AwakeEnterItem::UpdateData() {
  const Awakening* line = FindAwakening(m_funcType);
  m_textLv->SetText(std::to_string(line ? line->Level() : 0));
  m_tfRedNode->SetActive(AwakeRed(m_funcType));
}
void AwakeEnterItem::UpdateSelectState(FuncType selected) {
  const bool isIt = selected == m_funcType;
  m_imgSelect->SetActive(isIt);
  if (const auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(m_funcType))) {
    UISpriteHelper::SetSprite(m_imgIcon, isIt ? row->FuncSelectIcon : row->FuncIcon);
  }
  m_textName->Tint = isIt ? "fbff81"_rgb : "fdf2df"_rgb;
  VqUIUitl::SetQexOutlineColor(m_textName->GetNode(), isIt ? "9d4403"_rgb : "513b2b"_rgb);
  UISpriteHelper::SetSprite(m_imgLvBg, isIt ? "role_img_dengjie_p" : "role_img_dengjie");
}
void AwakeEnterItem::Jump() {
  constexpr uint32_t kAwakePage = 4;
  UIJumpHelper::JumpEquipPageFuncBtn(EquipBtnType::JingJie, kAwakePage, static_cast<uint32_t>(m_funcType));
}

void ShowAwakening(UIWindowBase& page, Item<AwakeEnterItemView> place, Handle<AwakeEnterItem>& entry,
                   FuncType function) {
  const bool isOpen = FuncOpenMgr::Instance().CheckFuncOpen(function);
  place->SetActive(isOpen);
  if (!isOpen || entry) return;
  entry = page.CreateWidget<AwakeEnterItem>(place);
  entry->Init(function);
}

// --- the page

void AttrAwakeUI::BindMemberProperty() {
  m_actorModel = CreateWidgetByType<UIActorWidget>(m_tfModelNode);
  m_actorModel->UpdateMainPlayerModel();
  AdjustIconNum(m_attrItems, 3, m_tfAttrNode, m_itemProperty);
  for (const auto& row : m_attrItems) row->Show({});
  m_costItem = CreateWidget<CostItem>(m_itemCostItem);
  m_costMoney = CreateWidget<CostItem>(m_itemCostMoney);
  const std::vector<Awakening> open = OpenAwakenings();
  ShowAll(m_awakeEnterItems, open, m_tfTabNode, m_itemEnter,
          [&](auto& item, auto& each) { item.Init(each.Function); });
  if (!open.empty()) Init(open.back().Function);
}
void AttrAwakeUI::RegisterEvent() {
  RefreshOn<&AttrAwakeUI::UpdateData>(IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                                      IActorLogicEvent_Event::UpdateTalentData,
                                      IJingJieUI_Event::OnDanYaoDataChange, IJingJieUI_Event::UpdateJingJieData);
  RefreshOnMoney<&AttrAwakeUI::UpdateData>();
  AddUIEvent<&AttrAwakeUI::Init>(IJingJieUI_Event::OnAwakePageSelect);
}

void AttrAwakeUI::Init(FuncType function) {
  m_funcType = function;
  const auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(function));
  if (!row) return;
  m_textName->SetText(row->FuncNameID);
  for (const auto& item : m_awakeEnterItems) item->UpdateSelectState(function);
  UpdateData();
}

void AttrAwakeUI::UpdateData() {
  const Awakening* line = FindAwakening(m_funcType);
  const Ptr<const AwakeConfig> now = line ? AwakeRow(*line) : nullptr;
  if (!now) return;
  const Ptr<const AwakeConfig> next = AwakeRow(*line, 1);
  constexpr int32_t kLevel = 20230019;
  m_textCur->SetText(G::R(kLevel, line->Level()));
  m_imgArrow->SetActive(next != nullptr);
  m_textNext->SetActive(next != nullptr);
  if (next) m_textNext->SetText(G::R(kLevel, next->Level));
  ShowAttrs(*now, next);

  m_goMaxNode->SetActive(next == nullptr);
  m_btnInfuse->SetActive(next != nullptr);
  m_goCost->SetActive(next != nullptr);
  if (!next) return;
  m_tfInfuseRed->SetActive(AwakeRed(m_funcType));
  m_costItem->Show(now->CostItemID != 0);
  m_costMoney->Show(now->CostCurrencyID != 0);
  m_costItem->Show({.Item = now->CostItemID, .Needed = now->CostItemCnt});
  m_costMoney->Show(
      {.Currency = static_cast<ResDef::CurrencyType>(now->CostCurrencyID), .Needed = now->CostCurrencyCnt});
}

// The last row shows the percentage.
void AttrAwakeUI::ShowAttrs(const AwakeConfig& now, Ptr<const AwakeConfig> next) {
  for (size_t i = 0; i + 1 < m_attrItems.size(); ++i) {
    const ResDef::ResAttrImpactData& impact = now.AttrList[i];
    const auto attr = AttrDataConfigMgr::Instance().GetAttrDataConfigByAttrID(impact.DataType);
    AttrRowData row;
    if (impact.DataType != 0 && attr) {
      row = {.Icon = attr->Icon, .Name = attr->AttrShowName, .Value = Value(impact)};
      if (next) row.Next = Value(next->AttrList[i]);
    }
    m_attrItems[i]->Show(row);
  }
  m_attrItems.back()->Show({.Icon = "star",
                            .Name = BonusName(m_funcType),
                            .Value = BonusText(now),
                            .Next = next ? BonusText(*next) : ""});
}

void AttrAwakeUI::OnClickRuleBtn() {
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(21200001), G::R(21200002));
}
void AttrAwakeUI::OnClickGobalAttrBtn() { UISys::Mgr().ShowWindowAsync<AwakeGobalAttrUI>(); }
void AttrAwakeUI::OnClickInfuseBtn() {
  if (const Awakening* line = FindAwakening(m_funcType)) line->AskForNext();
}

// --- all of them together

void AwakeGobalAttrUI::OnCreate() {
  ExtraGlobalAttrData sums;
  std::vector<AttrRowData> bonuses;
  for (const Awakening& line : OpenAwakenings()) {
    const Ptr<const AwakeConfig> row = AwakeRow(line);
    if (!row) continue;
    sums.AddAttrData(row->AttrList);
    if (row->AddAttrPre > 0) {
      bonuses.push_back({.Icon = "star", .Name = BonusName(line.Function), .Value = BonusText(*row)});
    }
  }
  std::vector<AttrRowData> rows;
  for (const auto& sum : sums.attrData) rows.insert(rows.begin(), SumRow(sum));  // the newest sum first
  rows.insert(rows.end(), bonuses.begin(), bonuses.end());
  std::erase_if(rows, [](const AttrRowData& row) { return row.Value.empty(); });
  m_textNone->SetActive(rows.empty());
  ShowAll(m_itemList, rows, m_tfAttrList, m_itemAttrInfo);
}
