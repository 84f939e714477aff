// The window in which a transformation grows, and its tip.
#include <cmath>

#include "config/rows/goods.h"
#include "config/rows/transformation.h"
#include "features/role/transformations/transformation_windows.h"
#include "game/event/IBianShenUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/transformations/bian_shen_net_mgr.h"
#include "game/tables/attr_data_config_mgr.h"
#include "game/tables/bian_shen_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/attr/attr_helper.h"
#include "ui/currency/currency_display_block.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/ui_common_cfg.h"

// --- The upper half: the transformation

void BianShenTop::ShowInfo(const BianShenInfo& info) {
  auto row = info.GetBianShenBaseConfig();
  if (!row) return;
  ShowName(row->BianShenName, row->Quality, UICommonCfg::GetPlantQualityImgNameJ(row->Quality));
  ShowStarRow(info.StarLv, StarRow::Lit);
  m_goStars->SetActive(info.ViewStarCount > 0);
  UISpriteHelper::SetSprite(m_imgAttr,
                            UICommonCfg::GetSkillMagicTypeImgName(static_cast<int32_t>(row->MagicType)));
  ShowGlow(row->Quality);
  if (std::exchange(m_type, info.BianShenType) == info.BianShenType) return;
  ShowBianShenFigure(*this, m_model, m_tfModel, *row);
}

void BianShenFosterMainUI::RegisterEvent() {
  GrowthWindow::RegisterEvent();
  RefreshOn<&GrowthWindow::Refresh>(IBianShenUI_Event::UpdateBianShenData, IBianShenUI_Event::UpdateWearSchemeUI);
}
void BianShenFosterMainUI::OnCreate() {
  using enum ResDef::CurrencyType;
  GrowthWindow::OnCreate();
  m_purse->SetShowType(CURRENCY_STMA, CURRENCY_GOLD, CURRENCY_DIAMOND);
  m_pages->BindChildPage<BianShenGrowthPage>(UP_LV, 20400008);
  m_pages->BindChildPage<BianShenGrowthPage>(UP_STAR, 20400009);
  m_pages->BindChildPage<BianShenSmeltPage>(SMELT, 20400010);
  m_pages->CreatTab<SwitchTabItem>(UP_LV, m_itemTab, false, false);
  m_pages->SetTabIcon(UP_LV, "plant_yq_shengji01", "plant_yq_shengji02");
  m_pages->SetTabIcon(UP_STAR, "hs_icon_sx_pre", "hs_icon_sx_nor");
  m_pages->SetTabIcon(SMELT, "hs_icon_sjie_pre", "hs_icon_sjie_nor");
  m_top = MakeTop<BianShenTop>();
}

// The window stays empty until the player owns a transformation.
void BianShenFosterMainUI::InitUI(uint32_t bianshenType) {
  if (!CurPlayer()) return;
  m_infos.Begin(CurPlayer()->BianShenData->GetBianShenActiveInfos(),
                [&](const Ref<BianShenInfo>& info) { return info->BianShenType == bianshenType; });
  Ref<BianShenInfo> info = CurPlayer()->BianShenData->GetBianShenInfo(bianshenType);
  if (!info || !info->IsActive) return;
  Show(info);
  m_pages->SwichPage(UP_LV);
}
void BianShenFosterMainUI::Show(const Ref<BianShenInfo>& info) {
  m_info = info;
  m_pages->SetShareParam(0, info);
  Refresh();
}
void BianShenFosterMainUI::Browse(bool back) {
  const int32_t before = m_infos.Place;
  if (!m_infos.Step(back)) return;
  GameEvent::Get<IBianShenUI>().OnClickFosterChangeShowItem(before);
  Show(m_infos.Current());
}
void BianShenFosterMainUI::Refresh() {
  if (!m_info) return;
  m_top->ShowInfo(*m_info);
  m_top->ShowArrows(m_infos.HasBefore(), m_infos.HasAfter());
  m_fight->UpdateFight(std::floor(m_info->GetFight()), true);
  if (m_pages->GetCurShowType() != SwitchPageMgr::kNone) m_pages->RefreshCurrentChildPage();
}

// --- The lower half: levels and stars

void BianShenGrowthPage::OnPageShowed(int32_t, int32_t way) {
  m_way = static_cast<BianShenFosterType>(way);
  RefreshCurrentChildPage();
}
void BianShenGrowthPage::RefreshCurrentChildPage() {
  m_info = ShareData1<Ref<BianShenInfo>>();
  ShowStep();
  ShowAttrs();
  ShowCosts();
}

void BianShenGrowthPage::ShowStep() {
  bool isLevel = m_way == UP_LV;
  bool canRise = !IsHighest();
  m_goLevels->SetActive(isLevel);
  m_goStars->SetActive(!isLevel);
  m_tfSkillNode->SetActive(isLevel);
  m_textDefineValue->SetActive(!isLevel);
  if (isLevel) {
    m_textLv->SetText(G::R(20220002, m_info->Level));
    m_textNextLv->SetText(G::R(20220002, m_info->Level + 1));
    m_textNextLv->SetActive(canRise);
    m_imgLvArrow->SetActive(canRise);
    return ShowBianShenSkills(*this, m_skills, m_tfSkillNode, m_itemSkill, m_info->BianShenType, m_info->Level);
  }
  ShowStars(*this, m_curStars, m_tfCurStars, m_info->StarLv);
  m_imgStarArrow->SetActive(canRise);
  m_tfNextStars->SetActive(canRise);
  if (canRise) ShowStars(*this, m_nextStars, m_tfNextStars, m_info->StarLv + 1);
  auto star = m_info->GetBianShenUpStarLvConfig();
  m_textDefineValue->SetText(star ? BianShenTables().GetBuffDesc(star->BuffID) : "");
}

namespace {
// Rows for the attributes of `now`, with their next values, which stand at the same places in `next`.
template <class Row>
void AddAttributes(List<AttrRowData>& rows, const Row& now, Ptr<const Row> next) {
  size_t place = 0;
  for (const ResDef::ResAttrImpactData& attr : now.AttrList) {
    auto info = AttrHelper::GetAttrDisplayInfo(attr);
    float later = next ? next->AttrList[place].Value : 0;
    ++place;
    if (!info) continue;
    std::string text = later == 0
                           ? ""
                           : AttrHelper::GetAttrValString(static_cast<ActorAttrDataType>(attr.DataType), later,
                                                          static_cast<ActorAttrAddType>(attr.AddType));
    rows.push_back({.Icon = info->iconName, .Name = info->attrName, .Value = info->strVal, .Next = text});
  }
}
}  // namespace

void BianShenGrowthPage::ShowAttrs() {
  constexpr int32_t kTime = 21950003;
  List<AttrRowData> rows;
  uint32_t type = m_info->BianShenType;
  auto base = m_info->GetBianShenBaseConfig();
  auto star = m_info->GetBianShenUpStarLvConfig();
  if (m_way == UP_LV) {
    if (auto level = m_info->GetBianShenLevelConfig()) {
      AddAttributes(rows, *level, BianShenTables().GetBianShenLevelConfig(m_info->Level + 1, type));
    }
  } else if (base && star) {
    auto next = BianShenTables().GetBianShenUpStarLvConfig(type, m_info->StarLv + 1);
    if (const float time = base->BianShenTime + star->BianShenAddTime; time > 0) {
      rows.push_back({.Icon = "hourglass",
                      .Name = G::R(kTime),
                      .Value = Format("{0}", time),
                      .Next = next ? Format("{0}", base->BianShenTime + next->BianShenAddTime) : ""});
    }
    AddAttributes(rows, *star, next);
  }
  ShowAll(m_attrs, rows, m_tfAttrNode, m_itemAttr);
}

// A star costs one of two items; the rare one is taken first.
static List<BianShenInfo::Price> StarPrices(const BianShenInfo& info) {
  List<BianShenInfo::Price> prices = {info.BreakSpecItem(), info.BreakNormalItem()};
  std::erase_if(prices, [](const BianShenInfo::Price& price) { return price.Item == 0; });
  return prices;
}

void BianShenGrowthPage::ShowCosts() {
  constexpr int32_t kStarUp = 20360089;
  bool isLevel = m_way == UP_LV;
  m_goUpgrade->SetActive(!IsHighest());
  m_textHighest->SetActive(IsHighest());
  m_textHighest->SetText(G::R(isLevel ? 21007056 : 21007049));
  m_textUp->SetText(G::R(isLevel ? texts::kLevelUp : kStarUp));
  if (IsHighest()) return;
  const List<BianShenInfo::Price> prices = isLevel ? List<BianShenInfo::Price>() : StarPrices(*m_info);
  m_goOr->SetActive(prices.Count() > 1);
  if (isLevel) {
    auto level = m_info->GetBianShenLevelConfig();
    if (!level) return;
    ShowAll(m_costs, Prices(level->NeedItemID, level->NeedItemCnt, level->NeedMoneyType, level->NeedMoneyCnt),
            m_tfCostNode, m_itemCost);
    bool hasMoney =
        CurPlayer() && CurPlayer()->CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(level->NeedMoneyType),
                                                        level->NeedMoneyCnt, false, {});
    return m_tfUpRed->SetActive(hasMoney && m_info->ActiveOrLvUpItem().IsThere());
  }
  ShowAll(m_costs, prices, m_tfCostNode, m_itemCost, [&](auto& item, auto& price) {
    item.Show({.Item = price.Item, .Needed = price.Count, .InFull = true});
  });
  m_tfUpRed->SetActive(
      m_info->Level >= m_info->BreakNeedLevel() &&
      std::any_of(prices.begin(), prices.end(), [](const auto& price) { return price.IsThere(); }));
}

// The server decides on levels, and says what is missing.
void BianShenGrowthPage::OnClickUpBtn() {
  m_way == UP_LV ? BianShenNetMgr::Instance().BianShenUpLvReq(m_info->BianShenType) : RequestStar();
}
// When both items are missing, a window tells where to get the usual one.
void BianShenGrowthPage::RequestStar() {
  constexpr int32_t kNeedsLevel = 20750014;
  const List<BianShenInfo::Price> prices = StarPrices(*m_info);
  if (!m_info->IsActive || m_info->IsMaxStarLv() || prices.empty()) return;
  if (m_info->Level < m_info->BreakNeedLevel()) return ShowTip(kNeedsLevel, m_info->BreakNeedLevel());
  auto price = std::find_if(prices.begin(), prices.end(), [](const auto& each) { return each.IsThere(); });
  if (price == prices.end()) {
    ActorHelper::CheckItemEnough(prices.back().Item, prices.back().Count, true);
    return;
  }
  BianShenNetMgr::Instance().BianShenUpStarLvReq(m_info->BianShenType, price->Item);
}

// --- Refining

void BianShenSmeltPage::BindMemberProperty() {
  m_smelt = CreateWidget<SmeltPanel>(m_itemSmelt);
  m_smelt->OnTapAgain = Delegate<void(uint32_t)>::Fn(this, [](uint32_t item) {
    BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(item, ActorHelper::GetItemCountByItemId(item),
                                                              BootyItemType::BOOTY_ITEM_TYPE_GOODS));
  });
}
void BianShenSmeltPage::RefreshCurrentChildPage() {
  auto info = ShareData1<Ref<BianShenInfo>>();
  auto row = info->GetBianShenSmeltConfig();
  List<SmeltAttribute> attributes;
  bool canRefine = false;
  if (row) {
    for (const ResDef::BianShemSmeltAttrEntry& attr : row->SmeltAttr) {
      auto look = attr.DataType != 0
                      ? AttrDataConfigMgr::Instance().GetAttrDataCfgFromAllCfgsByAttrType(attr.DataType)
                      : nullptr;
      if (!look) continue;
      float now = std::floor(attr.Value + info->GetSmeltValue(attr.DataType).value_or(0));
      canRefine = canRefine || now < static_cast<float>(attr.MaxValue);
      attributes.push_back({look->Icon, look->AttrShowName, now, static_cast<float>(attr.MaxValue)});
    }
  }
  bool canBreak = row && !canRefine && static_cast<int32_t>(info->Level) >= row->NeedBianShenLevel &&
                  static_cast<int32_t>(info->StarLv) >= row->NeedBianShenStarLv;
  m_smelt->ShowAttributes(attributes);
  List<SmeltPanel::Material> materials;
  for (size_t i = 0; canRefine && i < 4; ++i) materials.push_back({.Item = row->SmeltItemList[i].ItemID});
  m_smelt->ShowMaterials(std::move(materials));
  m_goUpStar->SetActive(canRefine);
  m_goTuPo->SetActive(canBreak);
  m_goMaxLv->SetActive(!canRefine && !canBreak);
  m_tfUpRedPoint->SetActive(BianShenData::CheckBianShenCanSmelt(*info, false));
  m_tfUpLvMultip->SetActive(BianShenData::CheckBianShenCanSmelt(*info, true));
  m_tfTuPoRed->SetActive(BianShenData::CheckBianShenCanSmeltTuPo(*info));
}

void BianShenSmeltPage::SayNotYet() {
  constexpr int32_t kNotOpenYet = 20010165;
  ShowTip(kNotOpenYet);
}

// --- Its tip

void BianShenItemTipsUI::InitUI(uint32_t type, bool canUse) {
  m_btnUse->SetActive(canUse);
  m_goGetWay->SetActive(!canUse);
  ShowBianShenSkills(*this, m_skills, m_tfSkillNode, m_itemSkill, type, 0);
  auto row = BianShenTables().GetBianShenBaseConfig(type);
  if (!row) return;
  m_textName->SetText(row->BianShenName);
  m_textGetWay->SetText(row->GetTipDesc);
  ShowBianShenFigure(*this, m_model, m_goModel, *row);
  CreateWidget<GmGrant>(m_itemGrant)->Grants("additem", static_cast<int32_t>(row->ActivateItemID));
}
