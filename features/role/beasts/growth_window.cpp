// The window in which a beast grows: levels, stars and refining.
#include <algorithm>

#include "config/rows/attribute.h"
#include "config/rows/build.h"
#include "config/rows/divine_beast.h"
#include "config/rows/goods.h"
#include "engine/ui/arrange.h"
#include "engine/ui/scroll_view.h"
#include "features/role/beasts/beast_growth.h"
#include "game/event/IShengWuUI.h"
#include "game/player/actor_helper.h"
#include "game/player/beasts/sheng_wu_net_mgr.h"
#include "game/player/features.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/attr/attr_helper.h"
#include "ui/beast_item/beast_quality.h"
#include "ui/currency/currency_display_block.h"
#include "ui/item/booty_helper.h"
#include "ui/item/item_tip.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

namespace {
constexpr int32_t kLevelText = 20290010;
constexpr int32_t kNeedsStar = 21960013, kRefined = 21960014;
using Impact = ResDef::ResAttrImpactData;

// The prices of a level or a star.
template <class Row>
List<Price> PricesOf(const Row& row) {
  List<Price> prices;
  if (row.CostCurrencyType >= 1 && row.CostCurrencyCnt > 0) {
    prices = Prices(0, 0, static_cast<uint32_t>(row.CostCurrencyType), row.CostCurrencyCnt);
  }
  for (const ResDef::CostItem& item : row.CostItemArr) {
    if (item.ItemID != 0 && item.ItemCnt != 0)
      prices.push_back({.Item = item.ItemID, .Needed = item.ItemCnt, .InFull = true});
  }
  return prices;
}
// The player reads which items are missing before he is offered money.
bool CanPayItems(List<Price> prices) {
  std::erase_if(prices, [](const Price& price) { return price.Item == 0; });
  return CanPay(prices);
}
}  // namespace

List<AttrRowData> HeroRows(std::span<const Impact> now, std::span<const Impact> next) {
  List<AttrRowData> rows;
  const std::span<const Impact> shown = next.empty() ? now : next;
  for (size_t i = 0; i < shown.size(); ++i) {
    auto info = AttrHelper::GetAttrDisplayInfo(shown[i]);
    if (shown[i].DataType == 0 || shown[i].Value <= 0 || !info) continue;
    AttrRowData row{.Icon = info->iconName, .Name = G::R(texts::kHero) + info->attrName, .Value = info->strVal};
    if (!next.empty()) {
      auto present = i < now.size() ? AttrHelper::GetAttrDisplayInfo(now[i]) : std::nullopt;
      row.Next = std::exchange(row.Value, present ? present->strVal : "0");
    }
    rows.push_back(row);
  }
  return rows;
}
Color QualityOn(const Text& text, int32_t quality) {
  const std::string color = UICommonCfg::GetQualityColorText(quality);
  return Readable(text, ReadColor(color, kNoColor), House::Ink);
}
void ShowBeastQuality(Handle<Text> text, int32_t quality) {
  text->SetText(ShengWuHelper::GetShengWuQualityName(quality));
  text->Tint = ShengWuHelper::GetShengWuQualityColor(quality);
  VqUIUitl::SetQexOutlineColor(text->GetNode(), ShengWuHelper::GetShengWuQualityOutLineColor(quality));
}
void ShowBeastSkill(Handle<Text> text, Handle<Image> picture, Ptr<const ResDef::ShengWuUpStarConfig> star) {
  auto build = star ? SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(star->BuildID)) : nullptr;
  if (!build) return;
  text->SetText(Format(build->Desc, build->DescVal));
  if (picture) UISpriteHelper::SetSprite(picture, build->Icon);
}

// --- the upper half: the beast

void BeastTop::ShowBeast(const Ref<ShengWuData>& beast) {
  auto row = beast->ConfigData.BaseConfig;
  if (!row) return;
  if (!m_item) m_item = CreateWidget<ShengWuItem>(m_itemShengWu);
  m_item->Show(beast->IsActive);
  m_item->InitItem(beast, ScrollType::Main, true);
  ShowName(row->ItemName, row->Quality, UICommonCfg::GetQualityBgIcon(row->Quality));
  m_textName->Tint = QualityOn(*m_textName, row->Quality);
  ShowBeastQuality(m_textQuality, row->Quality);
  m_textDesc->SetText(row->TextDesc);
}

void ShengWuUpUI::RegisterEvent() {
  GrowthWindow::RegisterEvent();
  RefreshOn<&GrowthWindow::Refresh>(IShengWuUI_Event::OnUpdateShengWuData);
  AddUIEvent<&ShengWuUpUI::OnLevel>(IShengWuUI_Event::OnShengWuUpLevelSucc);
  AddUIEvent<&ShengWuUpUI::OnStar>(IShengWuUI_Event::OnShengWuUpStarSucc);
}
void ShengWuUpUI::OnCreate() {
  using enum ResDef::CurrencyType;
  GrowthWindow::OnCreate();
  m_purse->SetShowType(CURRENCY_GOLD, CURRENCY_DIAMOND);
  m_fight->Show(false);
  m_pages->BindChildPage<BeastLevelPage>(Level, texts::kLevelUp);
  m_pages->BindChildPage<BeastRefinePage>(Refine, 21210088);
  m_pages->BindChildPage<BeastStarPage>(Star, 20360089);
  m_pages->CreatTab<SwitchTabItem>(Level, m_itemTab, false, false);
  m_top = MakeTop<BeastTop>();
  m_top->ShowArrows(false, false);
}

void ShengWuUpUI::Init(int32_t beast) {
  m_id = beast;
  Refresh();
  if (m_pages->GetCurShowType() == SwitchPageMgr::kNone) m_pages->SwichPage(Level);
}
void ShengWuUpUI::Refresh() {
  Ref<ShengWuData> beast = ShengWuDataMgr::Instance().GetShengWuDataContainNoActive(m_id);
  if (!beast) return;
  m_top->ShowBeast(beast);
  m_pages->SetShareParam(0, beast);
  m_pages->SetTabRedNode(Level, beast->CanUpLevel());
  m_pages->SetTabRedNode(Refine, beast->CanRefineTuPo() || beast->CanRefineUpLv());
  m_pages->SetTabRedNode(Star, beast->CanUpStar());
  if (m_pages->GetCurShowType() != SwitchPageMgr::kNone) m_pages->RefreshCurrentChildPage();
}
void ShengWuUpUI::OnLevel() { m_top->Play(EffShengWuUpLevel, m_top->m_tfEffNode2); }
void ShengWuUpUI::OnStar() {
  constexpr float kSeconds = 0.4f;
  m_top->Play(EffShengWuUpStar, m_top->m_tfEffNode1);
  EndTimer(m_newStar);
  m_newStar = m_top->After<&BeastTop::PlayNewStar>("ShengWuUpUI-UpStarEff", kSeconds);
}

// --- the step

void BeastStep::ShowParts(bool isOffered, bool needsStar, bool isOver) {
  Show(true);
  m_itemChips->SetActive(false);
  if (!isOffered) AdjustIconNum(m_costs, 0, m_gridCosts->GetNode(), m_itemCost);
  m_btnOp->SetActive(isOffered);
  m_btnGoUpStar->SetActive(needsStar);
  m_textTip->SetActive(needsStar);
  m_textMaxTxt->SetActive(isOver);
}
void BeastStep::Offer(std::string_view name, const List<Price>& prices, bool isRed) {
  ShowParts(true, false, false);
  m_textOp->SetText(name);
  m_tfOpRedPoint->SetActive(isRed);
  UISys::Mgr().SetPaid(m_btnOp->GetNode(), !prices.empty());
  ShowAll(m_costs, prices, m_gridCosts->GetNode(), m_itemCost);
}
void BeastStep::OfferActivation() {
  constexpr int32_t kActivate = 21007050, kNotYet = 21960012;
  Offer(G::R(kActivate), {}, true);
  m_textTip->SetActive(true);
  m_textTip->SetText(G::R(kNotYet));
}
void BeastStep::NeedStar(std::string_view why) {
  ShowParts(false, true, false);
  m_textTip->SetText(why);
}
void BeastStep::End(std::string_view why) {
  ShowParts(false, false, true);
  m_textMaxTxt->SetText(why);
}

void BeastStep::ShowChips(const Ref<ShengWuData>& beast, int32_t needed) {
  if (!m_chips) m_chips = CreateWidget<BeastChips>(m_itemChips);
  m_itemChips->SetActive(true);
  m_chips->Init(beast, needed);
}

void BeastPage::RefreshCurrentChildPage() {
  m_beast = ShareData1<Ref<ShengWuData>>();
  Refresh();
}
Handle<BeastStep> BeastPage::MakeStep(Item<BeastStepView> place) {
  Handle<BeastStep> step = CreateWidget<BeastStep>(place);
  step->OnStep = Delegate<void()>::Of<&BeastPage::TakeStep>(this);
  step->OnToStars = Delegate<void()>::Of<&BeastPage::ToStars>(this);
  return step;
}

void BeastPage::TakeStep() {
  m_beast->CanActive() ? ShengWuNetMgr::Instance().ShengWuSvrActiveReq(m_beast->ShengWuID) : Step();
}

// --- levels

void BeastLevelPage::RegisterEvent() {
  AddUIEvent<&BeastLevelPage::PlayUp>(IShengWuUI_Event::OnShengWuUpLevelSucc);
}
void BeastLevelPage::Refresh() {
  constexpr int32_t kBreak = 21002042, kFull = 21001232, kHighest = 20720003;
  const ShengWuConfigData& rows = m_beast->ConfigData;
  const bool isLast = m_beast->IsMaxLevel();
  m_textOldLevel->SetText(isLast ? G::R(kFull) : G::R(kLevelText, m_beast->Level));
  m_textNewLevel->SetText(G::R(kLevelText, m_beast->Level + 1));
  m_imgArrow->SetActive(!isLast);
  m_textNewLevel->SetActive(!isLast);
  ShowBeastSkill(m_textCharaDesc, m_imgSkill, rows.CurStarConfig);

  auto now = rows.CurLevelConfig;
  auto next = isLast ? nullptr : rows.NextLevelConfig;
  List<AttrRowData> attributes =
      HeroRows(now ? std::span<const Impact>(now->ShengWuRoleAttr) : std::span<const Impact>(),
               next ? std::span<const Impact>(next->ShengWuRoleAttr) : std::span<const Impact>());
  ShowAll(m_attrs, attributes, m_tfAttrs, m_itemAttr);

  if (m_beast->CanActive()) return m_step->OfferActivation();
  if (isLast && m_beast->IsMaxStar()) return m_step->End(G::R(kHighest));
  if (isLast) return m_step->NeedStar(G::R(kNeedsStar));
  if (now) m_step->Offer(G::R(now->IsTuPo ? kBreak : texts::kLevelUp), PricesOf(*now), m_beast->CanUpLevel());
}
void BeastLevelPage::Step() {
  auto row = m_beast->ConfigData.CurLevelConfig;
  if (!row || !CanPay(PricesOf(*row))) return;
  ShengWuNetMgr::Instance().ShengWuUpLevelReq(m_beast->ShengWuID, m_beast->Level, row->IsTuPo != 0,
                                              row->ShengQuality);
}

// The attributes sparkle one after another.
void BeastLevelPage::PlayUp() {
  constexpr float kEach = 0.3f;
  if (!Visible()) return;
  Replay(m_flashes[0], EffShengWuLevelChange1, m_tfEffLevel);
  Replay(m_flashes[1], EffShengWuLevelChange2, m_tfEffLevel);
  StopSparks();
  m_sparkling = Every<&BeastLevelPage::Spark>("ShengwuUpUI-ShengWuUpUIAttrItem", kEach);
  Spark();
}
void BeastLevelPage::Spark() {
  if (m_nextSpark >= m_attrs.size()) return StopSparks();
  m_sparks.resize(std::max(m_sparks.size(), m_attrs.size()));
  Replay(m_sparks[m_nextSpark], EffShengWuMsgChange1, m_attrs[m_nextSpark]->m_go);
  ++m_nextSpark;
}
void BeastLevelPage::StopSparks() {
  EndTimer(m_sparkling);
  m_nextSpark = 0;
}
void BeastLevelPage::OnClickHelpBtn() { ShowNote(21001231); }
void BeastLevelPage::OnClickHelpCharacBtn() { ShowNote(21108062); }

// --- stars

void ShengWuUpStarItem::Init(const ResDef::ShengWuUpStarConfig& star, bool isLocked) {
  ShowStars(*this, m_stars, m_tfStarLevel, static_cast<uint32_t>(star.ShengWuStar),
            star.ShengWuStar == 0 ? StarRow::Five : StarRow::Lit);
  m_goSuo->SetActive(isLocked);
  ShowBeastSkill(m_textStarMsg, nullptr, &star);
}

void BeastChips::Init(const Ref<ShengWuData>& beast, int32_t needed) {
  m_item->InitItem(beast, ScrollType::Main, false);
  m_item->SetLevelComponentVail(false);
  m_item->SetRefineLevelTxt(0);
  m_item->SetNumTxt("");
  m_item->BindClickAction(Delegate<void()>::Fn(this, [id = static_cast<uint32_t>(beast->ShengWuID)] {
    ShowItemTip("ItemTipsUI", {.Info = BootyHelper::GetShengWuBaseShowData(
                                   id, 1, ResDef::BootyItemType::BOOTY_ITEM_TYPE_SHENGWU)});
  }));
  m_textCost->SetText(needed > 0 ? ShengWuHelper::GetEnoughStr(beast->ChipNum, needed)
                                 : Format("x{0}", beast->ChipNum));
}

void BeastStarPage::OnPageShowed(int32_t, int32_t) {
  UISys::Mgr().SetNewlyPaid(m_step->m_btnOp->GetNode());  // it comes where he has just raised levels
  RefreshCurrentChildPage();
}
void BeastStarPage::Refresh() {
  constexpr int32_t kStarUp = 20360089, kHighest = 21007049;
  auto row = m_beast->ConfigData.CurStarConfig;
  const bool isLast = m_beast->IsMaxStar();
  auto star = static_cast<uint32_t>(m_beast->StarLv);
  ShowStars(*this, m_oldStars, m_tfOldStar, star, star == 0 ? StarRow::Five : StarRow::Lit);
  m_goArrow->SetActive(!isLast);
  m_tfNewStar->SetActive(!isLast);
  if (!isLast) ShowStars(*this, m_newStars, m_tfNewStar, star + 1);
  ShowAllStars();
  if (!row) return;
  ShowAttributes();
  m_textNextUpStarTip->SetText(row->UpStarEffectDesc);
  if (m_beast->CanActive()) return m_step->OfferActivation();
  isLast ? m_step->End(G::R(kHighest)) : m_step->Offer(G::R(kStarUp), PricesOf(*row), m_beast->CanUpStar());
  if (isLast || row->CostChipNum > 0) m_step->ShowChips(m_beast, isLast ? 0 : row->CostChipNum);
}
void BeastStarPage::ShowAttributes() {
  constexpr size_t kShown = 2;
  auto next = m_beast->ConfigData.NextStarConfig;
  const std::span<const Impact> now = m_beast->ConfigData.CurStarConfig->ShengWuUpStarAttr;
  List<AttrRowData> rows =
      HeroRows(now.first(kShown),
               next ? std::span<const Impact>(next->ShengWuUpStarAttr).first(kShown) : std::span<const Impact>());
  ShowAll(m_attrs, rows, m_tfAttrs, m_itemAttr);
}
// Lists what each star brings. When the star has changed, the present one is scrolled to the top.
void BeastStarPage::ShowAllStars() {
  const auto& rows = ShengWuTables().GetStarConfigList(m_beast->ShengWuID);
  AdjustIconNum(m_levels, rows.Count(), m_tfStarEff, m_itemStarUp);
  int32_t present = 0;
  for (size_t i = 0; i < m_levels.size(); ++i) {
    m_levels[i]->Init(*rows[i], m_beast->StarLv < rows[i]->ShengWuStar);
    if (rows[i]->ShengWuStar <= m_beast->StarLv) present = static_cast<int32_t>(i);
  }
  const bool isSame = std::exchange(m_seenBeast, m_beast->ShengWuID) == m_beast->ShengWuID;
  if (std::exchange(m_seenStar, m_beast->StarLv) == m_beast->StarLv && isSame) return;
  constexpr float kRow = 70;
  PlaceNow(*m_go);  // the rows have no height yet, and a list without any doesn't scroll
  const float hidden =
      std::max(static_cast<float>(rows.Count()) * kRow - m_scrollUpStarEff->GetNode()->Size().y, 1.0f);
  m_scrollUpStarEff->SetNormalizedPosition({0, std::max(1 - static_cast<float>(present) * kRow / hidden, 0.0f)});
}
void BeastStarPage::Step() {
  auto row = m_beast->ConfigData.CurStarConfig;
  if (!row || !CanPayItems(PricesOf(*row))) return;
  const auto id = static_cast<uint32_t>(m_beast->ShengWuID);
  const auto chips = static_cast<uint32_t>(std::max(row->CostChipNum, 0));
  if (chips > 0 && !ActorHelper::CheckShengWuEnough(id, chips, true)) return;
  if (CanPay(PricesOf(*row))) ShengWuNetMgr::Instance().ShengWuUpStarReq(m_beast->ShengWuID);
}

// --- refining

void BeastRefinePage::BindMemberProperty() {
  m_step = MakeStep(m_itemStep);
  m_smelt = CreateWidget<SmeltPanel>(m_itemSmelt);
  m_smelt->OnChoose = Delegate<void()>::Of<&BeastRefinePage::ShowMaterial>(this);
  m_smelt->OnTapAgain = Delegate<void(uint32_t)>::Fn(
      this, [](uint32_t item) { Features().ShowItemSources(item, ActorHelper::GetItemCountByItemId(item), {}); });
}
void BeastRefinePage::Refresh() {
  constexpr int32_t kRefineLevel = 21210092;
  auto row = m_beast->ConfigData.CurRefineConfig;
  if (!row) return;
  m_textRefineLv->SetText(G::R(kRefineLevel, row->RefineLevelName));
  ShowAttributes();
  if (m_beast->CanActive()) {
    m_smelt->ShowMaterials(false);
    m_goRefine->SetActive(false);
    m_textCostTips->SetActive(false);
    m_step->Show(true);
    return m_step->OfferActivation();
  }
  const bool isFull = m_beast->IsFullyRefined();
  const bool isOver = isFull && !m_beast->ConfigData.NextRefineConfig;
  m_goRefine->SetActive(!isFull);
  m_step->Show(isFull);
  if (!isFull) UISys::Mgr().SetNewlyPaid(m_step->m_btnOp->GetNode());  // it comes where he has just refined
  m_textCostTips->SetActive(!isOver);
  if (isOver) {
    m_smelt->ShowMaterials(false);
    return m_step->End(G::R(kRefined));
  }
  if (isFull) return ShowBreakthrough();
  List<SmeltPanel::Material> materials;
  uint32_t owned = 0;  // the first one that he has
  for (const ResDef::ShengWuRefineItemEntry& item : row->RefineItemList) {
    materials.push_back({item.ItemID, item.ItemCnt});
    if (owned == 0 && ActorHelper::GetItemCountByItemId(item.ItemID) > 0) owned = item.ItemID;
  }
  m_smelt->ShowMaterials(std::move(materials), owned);
  ShowMaterial();
}

void BeastRefinePage::ShowAttributes() {
  constexpr int32_t kOfHero = 21210045;
  List<SmeltAttribute> attributes;
  for (const ResDef::ShengWuRefineAttrEntry& attr : m_beast->ConfigData.CurRefineConfig->RefineAttr) {
    const auto type = static_cast<ActorAttrDataType>(attr.DataType);
    const auto addType = static_cast<ActorAttrAddType>(attr.AddType);
    auto info = attr.DataType != 0 ? AttrHelper::GetAttrDisplayInfo(type, 1, addType) : std::nullopt;
    if (!info) continue;
    const bool isOfGuns = type == ActorAttrDataType::GunAtk || type == ActorAttrDataType::GunAtkAddition;
    const float now = m_beast->GetAttrValue(attr.DataType, attr.Value), most = attr.MaxValue + attr.Value;
    attributes.push_back({.Icon = info->iconName,
                          .Name = isOfGuns ? info->attrName : G::R(kOfHero) + info->attrName,
                          .Now = now,
                          .Most = most,
                          .Text = Format("{0}/{1}", AttrHelper::GetAttrValString(type, now, addType),
                                         AttrHelper::GetAttrValString(type, most, addType))});
  }
  m_smelt->ShowAttributes(attributes);
}
void BeastRefinePage::ShowMaterial() {
  constexpr int32_t kRaises = 21210091, kFive = 5;
  const int32_t owned = ActorHelper::GetItemCountByItemId(m_smelt->Chosen());
  m_tfRefineOneRedPoint->SetActive(owned >= 1);
  m_tfRefineFiveRedPoint->SetActive(owned >= kFive);
  auto goods = ItemTables().GetGoodsConfig(m_smelt->Chosen());
  for (const ResDef::ShengWuRefineItemEntry& item : m_beast->ConfigData.CurRefineConfig->RefineItemList) {
    if (!goods || item.ItemID != m_smelt->Chosen()) continue;
    const std::string name = Colored(QualityOn(*m_textCostTips, goods->Quality), goods->NameTextId);
    m_textCostTips->SetText(G::R(kRaises, name, item.AddAttrCnt));
  }
}

// Shows what the breakthrough will add at once.
void BeastRefinePage::ShowBreakthrough() {
  constexpr int32_t kBreak = 21002042, kNeedStar = 21210089, kGain = 21210090;
  const ResDef::ShengWuRefineConfig &now = *m_beast->ConfigData.CurRefineConfig,
                                    &next = *m_beast->ConfigData.NextRefineConfig;
  m_smelt->ShowMaterials(false);
  m_textCostTips->SetActive(m_beast->StarLv >= next.NeedShengWuStarLv);
  if (m_beast->StarLv < next.NeedShengWuStarLv) return m_step->NeedStar(G::R(kNeedStar, next.NeedShengWuStarLv));
  std::string gains;
  for (size_t i = 0; i < static_cast<size_t>(now.RefineAttr.Count()); ++i) {
    const ResDef::ShengWuRefineAttrEntry& attr = now.RefineAttr[i];
    const float gain = next.RefineAttr[i].Value - attr.Value;
    auto info = AttrHelper::GetAttrDisplayInfo(static_cast<ActorAttrDataType>(attr.DataType), gain,
                                               static_cast<ActorAttrAddType>(attr.AddType));
    if (info && gain > 0) gains += G::R(kGain, info->attrName, info->strVal);
  }
  m_textCostTips->SetText(gains);
  m_step->Offer(G::R(kBreak), Prices(now.NeedItemID, now.NeedItemCnt, now.NeedCurrencyType, now.NeedCurrencyCnt),
                m_beast->CanRefineTuPo());
}

void BeastRefinePage::RefineTimes(int32_t times) {
  constexpr int32_t kChoose = 21210093, kFive = 5;
  const uint32_t item = m_smelt->Chosen();
  if (item == 0) return ShowTip(kChoose);
  if (ActorHelper::CheckItemEnough(item, static_cast<uint32_t>(times), true)) {
    ShengWuNetMgr::Instance().ShengWuRefineReq(m_beast->ShengWuID, times == kFive, item);
  }
}
void BeastRefinePage::Step() {
  auto row = m_beast->ConfigData.CurRefineConfig;
  if (!row || !m_beast->IsFullyRefined()) return;
  if (CanPay(Prices(row->NeedItemID, row->NeedItemCnt, row->NeedCurrencyType, row->NeedCurrencyCnt))) {
    ShengWuNetMgr::Instance().ShengWuRefineTuPoReq(m_beast->ShengWuID, m_beast->RefineLv);
  }
}
void BeastRefinePage::OnClickRefineHelpCharacBtn() { ShowNote(21190032); }
