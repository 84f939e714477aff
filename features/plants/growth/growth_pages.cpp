/*
 * Fills the pages on which a plant is raised by levels or by stars, and the page of a hybrid.
 * GrowthPage::Refresh takes the shared plant into m_plant and calls the page's ShowPlant, so the
 * code behind it relies on m_plant and its PlantCfg being there. Click handlers can run without a
 * plant and therefore check it themselves. A click tests Costs with CanPay and sends a request;
 * the pages don't change the plant, they are drawn again when the events of RegisterEvent come.
 */
#include "features/plants/growth/growth_pages.h"

#include <cmath>

#include "config/rows/goods.h"
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "config/rows/plant_growth.h"
#include "core/service/upcalls.h"
#include "features/plants/growth/plant_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IPlantUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/plants/plant_net_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/house.h"
#include "ui/tabs/switch_page_mgr.h"

namespace {
constexpr int32_t kNotOwned = 20750010, kHighestLevel = 20750011, kLevelOf = 20750008;

}  // namespace

// --- a row of what levels and stars give

void PlantPowerRow::RefreshItem(const PlantPower& power) {
  UISpriteHelper::SetSprite(m_imgBg, power.IsReached ? "ty_frame_07" : "ty_frame_06");
  m_textLevel->SetActive(!power.Level.empty());
  m_textLevel->SetText(Colored(power.IsReached ? House::Enough : House::Done, power.Level));
  m_textDesc->SetText(power.Text);
  // A row belongs to a level or to a star; 0 stars means that it has none to show.
  m_tfStarNode->SetActive(power.Star != 0);
  if (power.Star != 0) ShowStars(*this, m_stars, m_tfStarNode, power.Star);
}

// --- what all pages share

void GrowthPage::RegisterEvent() {
  // Bag changes are among the events because the costs and the red marks depend on what the player
  // owns.
  RefreshOn<&GrowthPage::Refresh>(IPlantUI_Event::RefreshPlantUpLvData, IPlantUI_Event::RefreshPlantUpStarData,
                                  IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void GrowthPage::Refresh() {
  m_plant = ShareData1<Ref<PlantData>>();
  // A plant without its config is not drawn, and the page keeps what it showed before.
  if (m_plant && m_plant->PlantCfg) ShowPlant();
}

void GrowthPage::ShowAttrs(Handle<Node> row, Item<PlantAttrValItemView> cell) {
  List<ResDef::ResAttrImpactData> attrs =
      ShownAttrs(*m_plant, [this](int32_t type) { return m_plant->GetAttrValue(type); });
  List<const ResDef::PlantShowAttrData*> more;
  for (const auto& shown : m_plant->PlantCfg->ShowAttrList) {
    if (!shown.ShowValue.empty()) more.push_back(&shown);
  }
  // One list of cells serves both kinds: first the computed attributes, then the config's own
  // texts. With 5 and 2 of them, cell 4 shows the last attribute and cell 5 shows more[0].
  AdjustIconNum(m_attrs, attrs.Count() + more.Count(), row, cell);
  for (size_t i = 0; i < m_attrs.size(); ++i) {
    i < attrs.size() ? m_attrs[i]->RefreshAttrItem(attrs[i]) : m_attrs[i]->RefreshItem(*more[i - attrs.size()]);
  }
}

// Shows a skill for each level that brings one; a level of a hybrid may bring two.
void GrowthPage::ShowSkills(Handle<Node> row, Item<SkillItemView> skill) {
  const auto& rows = PlantTables().GetAllUnlockBuildIDFeats(m_plant->PlantID);
  if (m_plant->IsNormal()) {
    ShowAll(m_skills, rows, row, skill, [&](auto& item, auto& each) { item.Init(m_plant, each, false, true); });
    return;
  }
  std::vector<PlantUnlockBuildConfig> skills;
  for (const auto& level : rows) {
    // A level's two builds become entries of their own, both with the level's row. An id of 0 or
    // less means that the level brings no such build.
    for (int32_t build : {level->UnlockBuildID, level->UnlockPassiveBuildID}) {
      if (build > 0) skills.push_back({level, m_plant->PlantType, m_plant->PlantLevel, build});
    }
  }
  ShowAll(m_skills, skills, row, skill, [&](auto& item, auto& each) { item.Init(each, true, true, false); });
}

void GrowthPage::ShowPowers(PowerList& list, Handle<ScrollView> place, List<PlantPower> powers) {
  constexpr int32_t kAbove = 3;
  if (!list) list = CreateWidget<UILoopListViewWidget<PlantPowerRow>>(place->GetNode());
  // Counted before the list is moved away in the next call.
  auto reached = static_cast<int32_t>(
      std::count_if(powers.begin(), powers.end(), [](const PlantPower& power) { return power.IsReached; }));
  list->ShowAll(std::move(powers), &PlantPowerRow::RefreshItem);
  std::pair news{m_plant->PlantID, reached};
  // Scrolls when the plant or the number of reached rows has changed, so that a refresh for
  // another reason, such as a bag change, doesn't pull the list from under the finger. Three
  // reached rows stay above the top: with 8 reached it goes to index 5, with 2 to index 0. This
  // counts on the reached rows coming first.
  if (std::exchange(m_scrolledTo, news) != news)
    list->LoopRectView->MovePanelToItemIndex(std::max(reached - kAbove, 0));
}

void GrowthPage::ShowDetails() {
  if (!m_plant) return;
  UISys::Mgr().ShowWindowAsync<PlantAttrInfoUI>([this](Handle<PlantAttrInfoUI> window) { window->Init(m_plant); });
}
// The plant holds its own count of chips, so it is passed along in Counted; the other prices here
// leave that out.
Price GrowthPage::Chips(int32_t needed) const {
  return {.Item = static_cast<uint32_t>(m_plant->PlantCfg->PlantChipId),
          .Needed = needed,
          .Counted = int64_t{m_plant->ChipNum}};
}

// --- levels

void PlantUpLvPage::ShowPlant() {
  m_tfRed->SetActive(m_plant->IsCanUpLv());
  m_tfRed5->SetActive(m_plant->IsCanUpLv5());
  ShowLevel();
  List<PlantPower> powers;
  for (auto row : PlantTables().GetAllExtraAttrDescStrList(m_plant->PlantID)) {
    powers.push_back({.IsReached = m_plant->PlantLevel >= row->Level,
                      .Level = G::R(20750007, row->Level),
                      .Text = row->ExtraAttrDesc});
  }
  ShowPowers(m_powers, m_scrollExtra, std::move(powers));
  ShowAttrs(m_tfAttrNode, m_itemAttr);
  ShowAll(m_costs, Costs(), m_tfCostNode, m_itemCost);
  ShowSkills(m_tfSkillNode, m_itemSkill);

  constexpr int32_t kInheritedAttack = 201;
  const ResDef::PlantConfig& row = *m_plant->PlantCfg;
  // The share is shown in percent with two decimals: 0.1234 becomes 1234 after scaling and
  // rounding, then 12.34.
  float share = m_plant->GetAttrValue(kInheritedAttack) * row.GridRatio * row.QualityRatio;
  m_textPlayerAttr->SetText(G::R(20750009, row.Name, DecimalText(std::round(share * 1e4f) / 100)));
}

// Each star allows more levels.
void PlantUpLvPage::ShowLevel() {
  // Two limits are at work: PlantMaxLevel ends the growth for good, while the MaxLevel of the star
  // row ends it until the next star.
  bool isHighest = m_plant->PlantLevel >= m_plant->PlantMaxLevel;
  m_goLvUp->SetActive(m_plant->IsActive && !isHighest);
  m_textLv->SetActive(m_plant->IsActive && !isHighest);
  m_textLvTip->SetActive(!m_plant->IsActive || isHighest);
  m_textLvTip->SetText(G::R(m_plant->IsActive ? kHighestLevel : kNotOwned));
  auto star = PlantTables().GetCurCanUpStarCfg(m_plant->PlantID, m_plant->PlantStar);
  auto next = PlantTables().GetCurCanUpStarCfg(m_plant->PlantID, m_plant->PlantStar + 1);
  if (isHighest || !star) return;
  auto most = static_cast<int32_t>(star->MaxLevel);
  m_textLv->SetText(G::R(kLevelOf, m_plant->PlantLevel, most));
  // With a star row that allows 20 levels, a plant at level 20 hides the cost and asks for the
  // next star. If no next star row exists, both parts are hidden.
  bool needsStar = m_plant->PlantLevel == most;
  m_goCost->SetActive(!needsStar);
  m_goNeedStar->SetActive(needsStar && next);
  if (!needsStar || !next) return;
  auto nextStar = static_cast<uint32_t>(next->Star);
  m_textNeedStar->SetText(G::R(20750013, ActorHelper::GetPlantStarViewCount(nextStar)));
  if (auto look = PlantTables().GetStarQualityCfg(nextStar))
    UISpriteHelper::SetSprite(m_imgNeedStar, look->StarIcon);
}

List<Price> PlantUpLvPage::Costs() const {
  auto cost = m_plant->GetUpLvCostConfigByLevel();
  // No row of costs gives an empty list, which callers have to expect.
  if (!cost) return {};
  return {Chips(cost->LvUpChipNum),
          {.Item = static_cast<uint32_t>(m_plant->PlantCfg->PlantItemId), .Needed = cost->LvUpBlueprintNum}};
}

// Raising five levels needs only the cost of one: the server raises as many as the player can pay for.
void PlantUpLvPage::Raise(int32_t levels) {
  constexpr int32_t kSound = 234;
  // The cost is worked out anew at the click instead of taken from what the page shows.
  if (!m_plant || !CanPay(Costs())) return;
  PlantNetMgr::Instance().SendLvUpPlantReq(m_plant->PlantID, static_cast<uint32_t>(m_plant->PlantType), levels);
  Upcall<IUiUpcalls>().PlaySound(kSound);
}
void PlantUpLvPage::OnClickToStarBtn() { m_curSwitchPageMgr->SwichPage(PLANT_UP_STAR); }

// --- stars

// Its button comes where the player has just raised levels.
void PlantUpStarPage::OnPageShowed(int32_t, int32_t) {
  UISys::Mgr().SetNewlyPaid(m_btnUpLv->GetNode());
  // The plant may have changed on another page, so it is read again on showing.
  Refresh();
}

void PlantUpStarPage::ShowPlant() {
  m_tfRed->SetActive(m_plant->IsCanUpStar());
  ShowLevel();
  List<PlantPower> powers;
  for (auto row : PlantTables().GetAllPlantUpStarCfgExtraAttr(m_plant->PlantID)) {
    powers.push_back({.IsReached = m_plant->PlantStar >= row->Star,
                      .Star = static_cast<uint32_t>(row->Star),
                      .Text = row->ExtraAttrDesc});
  }
  ShowPowers(m_powers, m_scrollExtra, std::move(powers));
  ShowAttrs(m_tfAttrNode, m_itemAttr);
  ShowCosts();
  ShowStarRows();
}

void PlantUpStarPage::ShowLevel() {
  bool isHighest = m_plant->PlantLevel >= m_plant->PlantMaxLevel;
  m_textLv->SetActive(m_plant->IsActive && !isHighest);
  m_textLvTip->SetActive(!m_plant->IsActive || isHighest);
  // Both cases share one text node: a plant that isn't owned says so, even if it would also count
  // as highest.
  m_textLvTip->SetText(G::R(m_plant->IsActive ? 20750012 : kNotOwned));
  auto star = PlantTables().GetCurCanUpStarCfg(m_plant->PlantID, m_plant->PlantStar);
  if (star) m_textLv->SetText(G::R(kLevelOf, m_plant->PlantLevel, star->MaxLevel));
}

void PlantUpStarPage::ShowStarRows() {
  // Three states exclude each other: a plant that isn't owned shows the lock, an owned one below
  // its last star shows the step, and an owned one at the last star shows that it is complete.
  bool isBelow = m_plant->PlantStar < m_plant->PlantMaxStar;
  bool canRise = isBelow && m_plant->IsActive;
  m_goStarUp->SetActive(canRise);
  m_goArrow->SetActive(canRise);
  m_tfCurStars->SetActive(canRise);
  m_tfNextStars->SetActive(canRise);
  m_goMaxStar->SetActive(!isBelow && m_plant->IsActive);
  m_goLock->SetActive(!m_plant->IsActive);
  if (!canRise) return;
  auto star = static_cast<uint32_t>(m_plant->PlantStar);
  // From star 2 the rows show 2 and 3. A plant at star 0 needs AtLeastOne here, while the next row
  // has at least one star by itself.
  ShowStars(*this, m_curStars, m_tfCurStars, star, StarRow::AtLeastOne);
  ShowStars(*this, m_nextStars, m_tfNextStars, star + 1);
}

void PlantUpStarPage::ShowCosts() {
  auto row = m_plant->GetNormalPlantUpStarConfig();
  if (!row || !m_plant->GetNormalPlantUpNextStarConfig()) return;
  // A star can be raised once the levels of the present star are used up. If the row allows 20, a
  // plant at level 15 sees the demand for level 20 in place of the cost.
  bool needsLevel = m_plant->PlantLevel < static_cast<int32_t>(row->MaxLevel);
  m_goNeedLv->SetActive(needsLevel);
  m_goCost->SetActive(!needsLevel);
  if (needsLevel) return m_textNeedLv->SetText(G::R(20750014, row->MaxLevel));
  ShowAll(m_costs, Costs(), m_tfCostNode, m_itemCost);
}
List<Price> PlantUpStarPage::Costs() const {
  auto row = m_plant->GetNormalPlantUpStarConfig();
  if (!row) return {};
  List<Price> costs{Chips(row->LvStarChipNum)};
  // Chips are part of the price in any case; the second item is optional, and id 0 means there is
  // none.
  const auto& more = row->LvUpNeedItem[0];
  if (more.CostItemId != 0)
    costs.push_back({.Item = static_cast<uint32_t>(more.CostItemId), .Needed = more.CostItemCnt});
  return costs;
}

void PlantUpStarPage::OnClickUpLvBtn() {
  // Despite its name, this button raises the star on this page; OnClickToLvBtn leads to the
  // levels.
  if (m_plant && CanPay(Costs())) PlantNetMgr::Instance().SendStarUpPlantReq(m_plant->PlantID);
}
void PlantUpStarPage::OnClickToLvBtn() { m_curSwitchPageMgr->SwichPage(PLANT_UP_LV); }

// --- hybrids

void PlantHybridDetailMainPage::ShowPlant() {
  List<PlantPower> powers;
  for (auto row : PlantTables().GetHybridUpLevelConfigByPlantId(m_plant->PlantID)) {
    // Levels without a text bring nothing to tell and get no row.
    if (row->ExtraAttrDesc.empty()) continue;
    powers.push_back({.IsReached = m_plant->PlantLevel >= row->Level,
                      .Level = G::R(21001181, row->Level),
                      .Text = row->ExtraAttrDesc});
  }
  ShowPowers(m_powers, m_scrollExtra, std::move(powers));
  ShowAttrs(m_tfAttrNode, m_itemAttr);
  ShowSkills(m_tfSkillNode, m_itemSkill);

  bool isBelow = m_plant->PlantLevel < m_plant->GetHybridPlantMaxLv();
  m_textLv->SetActive(isBelow && m_plant->IsActive);
  m_textLv->SetText(G::R(21001183, m_plant->PlantLevel));
  m_textLvTip->SetActive(!isBelow || !m_plant->IsActive);
  m_textLvTip->SetText(G::R(isBelow ? 21001182 : 21001111));

  // An empty reason means that nothing locks the plant. The text therefore also decides between
  // the lock and the button for raising, which further asks that the plant is owned and has
  // parents.
  std::string why = WhyLocked();
  m_goLock->SetActive(!why.empty());
  // A hybrid that no parent unlocks doesn't grow.
  const bool hasParents = !PlantTables().GetPlantUnlockCfg(m_plant->PlantID).empty();
  m_goLvUp->SetActive(why.empty() && hasParents && m_plant->IsActive);
  m_richLock->UpdateLabel(why);
  ShowCost();
}

namespace {
// The plant's name as a link, which tells about the plant when it is tapped.
std::string LinkTo(const ResDef::PlantConfig& plant) {
  constexpr int32_t kPlantLink = 3, kMergeLv = 4;
  return G::R(21001185, kPlantLink, plant.Name, plant.PlantID, plant.Quality, kMergeLv, 0);
}
}  // namespace

std::string PlantHybridDetailMainPage::WhyLocked() const {
  // The order matters: the end of growth comes before the parents, and a hybrid without parents
  // has no reason to give. After that, one that isn't owned names the parents and levels that
  // unlock it, and an owned one names the level its parents lack.
  if (m_plant->PlantLevel >= m_plant->PlantMaxLevel) return G::R(21001184);
  const auto& unlocks = PlantTables().GetPlantUnlockCfg(m_plant->PlantID);
  if (unlocks.empty()) return "";
  if (!m_plant->IsActive) {
    std::string parents;
    for (auto row : unlocks) {
      auto parent = PlantTables().GetPlantConfig(row->PlantID);
      // A parent without config is left out, and the separator is put just between parents that
      // were added.
      if (!parent) continue;
      if (!parents.empty()) parents += G::R(21001187);
      parents += G::R(21001186, LinkTo(*parent), row->Level);
    }
    // If no parent could be named, the closing words are dropped too and the reason stays empty;
    // ShowPlant still hides the button then, as the plant isn't owned.
    return parents.empty() ? parents : parents + G::R(21001188);
  }
  auto level = m_plant->GetHybridCurUpLevelConfig();
  auto entry = TuJianTables().GetHybridPlantTuJianCfg(m_plant->PlantID);
  // A needed level of 0 sets no condition on the parents.
  if (!level || level->NormalPlantNeedLevel == 0 || !entry || !CurPlayer()) return "";
  Ref<PlantData> parent1 = CurPlayer()->PlantDataMgr->GetPlantData(entry->RelationPlantID_1);
  Ref<PlantData> parent2 = CurPlayer()->PlantDataMgr->GetPlantData(entry->RelationPlantID_2);
  int32_t needed = level->NormalPlantNeedLevel;
  // The weaker parent decides: with 10 needed, parents at 12 and 8 lock the hybrid, and at 12 and
  // 10 they don't. The text names both with the same level.
  if (!parent1 || !parent2 || std::min(parent1->PlantLevel, parent2->PlantLevel) >= needed) return "";
  return G::R(21001189, LinkTo(*parent1->PlantCfg), needed, LinkTo(*parent2->PlantCfg), needed);
}

void PlantHybridDetailMainPage::ShowCost() {
  const List<Price> costs = Costs();
  m_cost->Show(!costs.empty());
  // The price node shows a single price, so just the first is handed over, after the check that
  // there is one.
  if (!costs.empty()) m_cost->Show(costs[0]);
}
List<Price> PlantHybridDetailMainPage::Costs() const {
  auto level = m_plant->GetHybridCurUpLevelConfig();
  if (!level) return {};
  return Prices(static_cast<uint32_t>(level->LvUpNeedItem[0].CostItemId), level->LvUpNeedItem[0].CostItemCnt, 0,
                0);
}
void PlantHybridDetailMainPage::OnClickUpLvBtn() {
  constexpr int32_t kSound = 236;
  if (!m_plant || !CanPay(Costs())) return;
  // Uses the same request as the level page, with the plant's type sent along, and raises one
  // level at a time.
  PlantNetMgr::Instance().SendLvUpPlantReq(m_plant->PlantID, static_cast<uint32_t>(m_plant->PlantType), 1);
  Upcall<IUiUpcalls>().PlaySound(kSound);
}
