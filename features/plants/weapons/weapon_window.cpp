// The window in which a weapon grows.
#include "config/rows/function.h"
#include "config/rows/plant.h"
#include "config/rows/plant_weapon.h"
#include "features/plants/weapons/weapon_windows.h"
#include "game/event/IPlantExcWeapon.h"
#include "game/func_open/func_open_data_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/plant_weapons/plant_exc_weapon_net_mgr.h"
#include "game/tables/model_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/plant_exc_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/currency/currency_display_block.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

using Impact = ResDef::ResAttrImpactData;

// Waking a weapon depends on this function being open. ShowBottom takes its hint from it and
// OnClickActiveBtn its tip, so both speak of the same gate.
static constexpr auto kWeapons = ResDef::FuncType::FUNC_TYPE_PLANT_EXCLUSIVE;

// --- what it gives

namespace {
using Sums = std::vector<std::span<const Impact>>;
// Merges the parts into one list through an ActorAttrImpactMgr, so an attribute found in both the
// weapon's base row and its level row comes out as one sum.
List<Impact> SumOf(const Sums& parts) {
  auto sum = MakeRef<ActorAttrImpactMgr>();
  for (std::span<const Impact> part : parts) sum->AddAttrImpact(part);
  return sum->listEffect();
}
// Now and next are paired by position, not by attribute, so both sums must list their attributes
// in the same order. An attribute without display info gets no row.
void AddRows(List<AttrRowData>& rows, std::string_view whose, const Sums& nowParts, const Sums& nextParts) {
  List<Impact> now = SumOf(nowParts), next = SumOf(nextParts);
  // The longer list decides how many rows there are. A sleeping weapon may have only next values
  // and one at its limit only current ones, and both still need their rows.
  for (size_t i = 0; i < std::max(now.size(), next.size()); ++i) {
    auto info = AttrHelper::GetAttrDisplayInfo(i < next.size() ? next[i] : now[i]);
    if (!info) continue;
    auto current = i < now.size() ? AttrHelper::GetAttrDisplayInfo(now[i]) : std::nullopt;
    // A missing current value reads "0", while a missing next value stays empty, which tells the
    // reader of the row that nothing follows.
    rows.push_back({.Icon = info->iconName,
                    .Name = std::string(whose) + info->attrName,
                    .Value = current ? current->strVal : "0",
                    .Next = i < next.size() ? info->strVal : ""});
  }
}
}  // namespace

// Each side is the base row plus the total of its level or star, not an increment. With a base of
// 10, 1 at level 1 and 3 at level 2, a weapon on level 1 shows 11 now and 13 next.
List<AttrRowData> WeaponGains(const PlantExcWeaponEntry& weapon, PlantExcWeaponFosterType way) {
  constexpr int32_t kMine = 21210045, kAllPlants = 21210046, kItsElement = 21210047;
  constexpr uint8_t kAll = 3;
  List<AttrRowData> rows;
  if (!weapon.ExclusiveCfg) return rows;
  const ResDef::PlantExclusiveConfig& row = *weapon.ExclusiveCfg;
  if (way == EXC_WEAPON_UP_STAR) {
    auto star = PlantExcTables().GetPlantExcStarCfgByPlantId(weapon.PlantId, weapon.ExclusiveStar);
    // At the star limit no next row is looked up, so the next sum is empty and the rows show only
    // the current value.
    auto next = weapon.IsMaxStar()
                    ? nullptr
                    : PlantExcTables().GetPlantExcStarCfgByPlantId(weapon.PlantId, weapon.ExclusiveStar + 1);
    AddRows(rows, G::R(kMine), star ? Sums{row.RoleAttr, star->RoleAttr} : Sums{row.RoleAttr},
            next ? Sums{row.RoleAttr, next->RoleAttr} : Sums{});
    return rows;
  }
  // A sleeping weapon has no current level row, which leaves the base out too: it gives 0 now. The
  // next level is still looked up, so at level 0 the page shows what level 1 will bring.
  auto level = weapon.IsActive() ? PlantExcTables().GetPlantExcWeaponUpLevelConfig(weapon.ExclusiveLev) : nullptr;
  auto next =
      weapon.IsMaxLv() ? nullptr : PlantExcTables().GetPlantExcWeaponUpLevelConfig(weapon.ExclusiveLev + 1);
  auto plant = PlantTables().GetPlantConfig(row.PlantID);
  AddRows(rows, plant ? plant->Name : "", level ? Sums{row.PlantAttr, level->PlantAttr} : Sums{},
          next ? Sums{row.PlantAttr, next->PlantAttr} : Sums{});
  // The extra attributes reach beyond the weapon's own plant, so they get rows of their own, with
  // a label that depends on their target.
  AddRows(rows, G::R(row.ExtraAttrTarget == kAll ? kAllPlants : kItsElement),
          level ? Sums{row.ExtraAttr, level->ExtraAttr} : Sums{},
          next ? Sums{row.ExtraAttr, next->ExtraAttr} : Sums{});
  return rows;
}

// --- the upper half: the weapon

void ShowWeaponLook(UIWindowBase& owner, const ResDef::PlantExclusiveConfig& row, Handle<Image> picture,
                    Handle<UIActorWidget>& figure) {
  auto model = static_cast<uint32_t>(row.ModelID);
  // A model ID counts only when the model table has a row for it. Otherwise the picture is shown,
  // as for a weapon with no model at all.
  bool hasFigure = model != 0 && ModelConfigMgr::Instance().GetModelConfig(model);
  picture->SetActive(!hasFigure);
  if (!hasFigure) UISpriteHelper::SetSprite(picture, row.Icons);
  // A figure that already exists is passed on even when this weapon has no model. Without that
  // call, browsing from a weapon with a figure to one without would leave the old figure
  // untouched.
  if (hasFigure || figure) ShowFigure(owner, figure, picture->GetNode()->Parent(), {.Model = model});
}

// The weapon must have its ExclusiveCfg, which is dereferenced here without a test.
void WeaponTop::ShowWeapon(const PlantExcWeaponEntry& weapon) {
  const ResDef::PlantExclusiveConfig& row = *weapon.ExclusiveCfg;
  // Kept for OnClickPlantBtn, which gets no weapon when the button is tapped.
  m_plant = row.PlantID;
  ShowName(row.Name, row.Quality, UICommonCfg::GetPlantQualityImgNameJ(row.Quality));
  ShowGlow(row.Quality);
  ShowStarRow(static_cast<uint32_t>(weapon.ExclusiveStar), StarRow::Five);
  ShowWeaponLook(*this, row, m_imgIcon, m_figure);
  if (auto plant = PlantTables().GetPlantConfig(row.PlantID)) {
    UISpriteHelper::SetSprite(m_imgPlant, plant->HeadIcon);
    const auto quality = static_cast<int32_t>(plant->Quality);
    UISpriteHelper::SetSprite(m_btnPlant->GetNode()->Get<Image>(), UICommonCfg::GetSkillQualityBgImgName(quality));
    UISpriteHelper::SetSprite(m_imgPlantFrame, UICommonCfg::GetSkillQualityFrameImgName(quality));
  }
}
void WeaponTop::OnClickPlantBtn() { OpenWindow("PlantAdvancedUI", {m_plant, 0}); }

void PlantExcWeaponFosterUI::RegisterEvent() {
  GrowthWindow::RegisterEvent();
  // Refresh is virtual, so naming the base's method still runs the override of this class.
  RefreshOn<&GrowthWindow::Refresh>(IPlantExcWeapon_Event::UpdatePlantExcPage);
  AddUIEvent<&PlantExcWeaponFosterUI::OnUpLevel>(IPlantExcWeapon_Event::UpLevelExcWeapon);
}
void PlantExcWeaponFosterUI::OnCreate() {
  using enum ResDef::CurrencyType;
  GrowthWindow::OnCreate();
  m_purse->SetShowType(CURRENCY_STMA, CURRENCY_GOLD, CURRENCY_DIAMOND);
  m_top = MakeTop<WeaponTop>();
  // While plants are closed the window has no pages at all, which is why InitUI asks for the page
  // before it switches to it.
  if (FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_PLANT)) {
    // One class serves both tabs. Their order must match PlantExcWeaponFosterType, because its
    // values are used as page numbers and come back to the page as its way: 0 for levels, 1 for
    // stars.
    AddPages<WeaponGrowthPage, WeaponGrowthPage>("plant_yq_shengji", "zw_yq_shengxing");
  }
}

// Without a player, a weapon for the plant or its config row nothing is set, and Refresh then
// returns early on the empty m_weapon.
void PlantExcWeaponFosterUI::InitUI(int32_t plantId) {
  PlantWeapon weapon = CurPlayer() ? CurPlayer()->PlantExcWeaponDataMgr->GetPlantExcWeaponEntry(plantId) : nullptr;
  if (!weapon || !weapon->ExclusiveCfg) return;
  m_weapons.Begin(CurPlayer()->PlantExcWeaponDataMgr->GetExcWeaponDataList(),
                  [&](const PlantWeapon& each) { return each == weapon; });
  // The weapon must be shared before the page is switched, because a page reads it as soon as it
  // is shown.
  SetWeapon(weapon);
  if (m_pages->ContainsChildPage(EXC_WEAPON_UP_LV)) m_pages->SwichPage(EXC_WEAPON_UP_LV);
}
void PlantExcWeaponFosterUI::SetWeapon(const PlantWeapon& weapon) {
  m_weapon = weapon;
  // Goes before Refresh, which redraws the current page. In the other order that page would still
  // draw the weapon shown before.
  m_pages->SetShareParam(0, weapon);
  Refresh();
}
void PlantExcWeaponFosterUI::Browse(bool back) {
  if (m_weapons.Step(back)) SetWeapon(m_weapons.Current());
}

void PlantExcWeaponFosterUI::Refresh() {
  // An update event may arrive before InitUI has set a weapon.
  if (!m_weapon) return;
  m_top->ShowWeapon(*m_weapon);
  m_top->ShowArrows(m_weapons.HasBefore(), m_weapons.HasAfter());
  m_tfFight->SetActive(m_weapon->IsActive());
  m_fight->UpdateFight(m_weapon->ExclusiveFight, true);
  m_pages->SetTabRedNode(EXC_WEAPON_UP_LV, m_weapon->IsActive() && m_weapon->CanPlantExcWeaponUpLevel());
  m_pages->SetTabRedNode(EXC_WEAPON_UP_STAR, m_weapon->IsActive() && m_weapon->CanPlantExcWeaponUpStar());
  // While no page is shown there is none to redraw. A page draws itself in OnPageShowed once it is
  // switched to.
  if (m_pages->GetCurShowType() != SwitchPageMgr::kNone) m_pages->RefreshCurrentChildPage();
}
// Plays the effect and changes no numbers. Those are redrawn by Refresh, on UpdatePlantExcPage.
void PlantExcWeaponFosterUI::OnUpLevel() {
  constexpr uint32_t kLevelUp = 664;
  m_top->Play(kLevelUp, m_top->m_tfEffNode2);
}

// --- the lower half: how it grows

void WeaponStarRow::Show(const ResDef::PlantExclusiveStarConfig& star, bool isReached) {
  ShowStars(*this, m_stars, m_tfStars, static_cast<uint32_t>(star.Star));
  m_textDesc->SetText(Colored(isReached ? House::Enough : House::Done, star.Desc));
}

void WeaponGrowthPage::OnPageShowed(int32_t, int32_t way) {
  // Stored before the refresh, since IsHighest, Costs and the Show methods choose between levels
  // and stars by it.
  m_way = static_cast<PlantExcWeaponFosterType>(way);
  RefreshCurrentChildPage();
}
// The weapon is fetched anew each time, because browsing replaces the shared one. It comes first,
// as the four steps below dereference it.
void WeaponGrowthPage::RefreshCurrentChildPage() {
  m_weapon = ShareData1<PlantWeapon>();
  ShowStep();
  ShowSkills();
  ShowAttrs();
  ShowBottom();
}

void WeaponGrowthPage::ShowStep() {
  constexpr int32_t kSleeps = 21210041, kLevel = 21210043, kNextLevel = 21210044;
  // A sleeping weapon has no stars to compare, so even the star tab falls back to the level block,
  // which then says that it sleeps.
  bool showsStars = m_way == EXC_WEAPON_UP_STAR && m_weapon->IsActive();
  const bool hasNextLevel = !showsStars && m_weapon->IsActive() && !IsHighest();
  m_goLevels->SetActive(!showsStars);
  m_imgLvArrow->SetActive(hasNextLevel);
  m_textNextLv->SetActive(hasNextLevel);
  m_textNextLv->SetText(G::R(kNextLevel, m_weapon->ExclusiveLev + 1));
  m_goStars->SetActive(showsStars);
  m_textStep->SetText(m_weapon->IsActive() ? G::R(kLevel, m_weapon->ExclusiveLev) : G::R(kSleeps));
  if (!showsStars) return;
  auto star = static_cast<uint32_t>(m_weapon->ExclusiveStar);
  ShowStars(*this, m_curStars, m_tfCurStars, star, StarRow::AtLeastOne);
  m_imgStarArrow->SetActive(!IsHighest());
  m_tfNextStars->SetActive(!IsHighest());
  // The next stars are drawn only below the limit: with a limit of 1, star 0 shows 1 as next, and
  // star 1 shows neither arrow nor next stars.
  if (!IsHighest()) ShowStars(*this, m_nextStars, m_tfNextStars, star + 1);
}
void WeaponGrowthPage::ShowSkills() {
  // Each star row of the plant gives an item, whether reached or not. The item gets the weapon's
  // state and star along with the row.
  const auto& rows = PlantExcTables().GetExcUpStarCfgList(static_cast<int32_t>(m_weapon->PlantId));
  ShowAll(m_skills, rows, m_tfSkillNode, m_itemSkill, [&](auto& item, auto& row) {
    item.InitWeaponSkill(m_weapon->IsActive(), m_weapon->ExclusiveStar, row);
  });
}
void WeaponGrowthPage::ShowAttrs() {
  List<AttrRowData> gains = WeaponGains(*m_weapon, m_way);
  ShowAll(m_attrs, gains, m_tfAttrNode, m_itemAttr);

  // Stays empty on the level tab, which hides the node. The list is looked up by the weapon's own
  // ID, while the skills above go by the plant's.
  RowList<ResDef::PlantExclusiveStarConfig> stars;
  if (m_way == EXC_WEAPON_UP_STAR)
    stars = PlantExcTables().GetPlantExcWeaponUpStarConfigList(m_weapon->ExclusiveCfg->ID);
  m_tfStarRows->SetActive(!stars.empty());
  ShowAll(m_starRows, stars, m_tfStarRows, m_itemStarRow, [&](auto& row, auto& star) {
    // The test for being active matters for a row of star 0: a sleeping weapon on star 0 would
    // otherwise count as having reached it.
    row.Show(*star, m_weapon->IsActive() && m_weapon->ExclusiveStar >= star->Star);
  });
}

// The price of a step stands in the row it starts from: going from level 1 to 2 costs what row 1
// says, although WeaponGains reads the gain from row 2. Without a row the list is empty.
List<Price> WeaponGrowthPage::Costs() const {
  auto prices = [](const auto& row) {
    return row ? Prices(static_cast<uint32_t>(row->ConsumeItemID), row->ConsumeItemCnt,
                        static_cast<uint32_t>(row->ConsumeCurrencyID), row->ConsumeCurrencyCnt)
               : List<Price>();
  };
  return m_way == EXC_WEAPON_UP_LV
             ? prices(PlantExcTables().GetPlantExcWeaponUpLevelConfig(m_weapon->ExclusiveLev))
             : prices(PlantExcTables().GetPlantExcStarCfgByPlantId(m_weapon->PlantId, m_weapon->ExclusiveStar));
}

// The player may get the item before his weapons can be woken.
static bool OwnsWakingItem(const PlantExcWeaponEntry& weapon) {
  // The item has the same ID as the weapon itself, and one piece is enough here. The ActiveItemID
  // and ActiveItemCnt of the row are a separate condition.
  return ActorHelper::GetItemCountByItemId(static_cast<uint32_t>(weapon.ExclusiveCfg->ID)) > 0;
}

// There are three states: an active weapon below its limit shows the upgrade part, one at its
// limit the text that says so, and a sleeping one the part for waking it.
void WeaponGrowthPage::ShowBottom() {
  constexpr int32_t kWake = 21210139, kActivate = 21007050, kFind = 21960008;
  bool isLevel = m_way == EXC_WEAPON_UP_LV, isActive = m_weapon->IsActive();
  m_goUpgrade->SetActive(isActive && !IsHighest());
  // Only levels can be raised five at a time. A request for a star carries no count.
  m_btnUp5->SetActive(isLevel);
  m_textUp->SetText(G::R(isLevel ? texts::kLevelUp : 20360089));
  m_tfUpRed->SetActive(isLevel ? m_weapon->CanPlantExcWeaponUpLevel() : m_weapon->CanPlantExcWeaponUpStar());
  m_textHighest->SetActive(isActive && IsHighest());
  m_textHighest->SetText(G::R(21007056));
  bool canWake = m_weapon->CanActPlantExcWeapon();
  m_goActive->SetActive(!isActive);
  const bool mustWait = !canWake && OwnsWakingItem(*m_weapon);
  m_textHint->SetText(mustWait ? FuncOpenDataMgr::Instance().GetNotOpenTipsDesc(ToInt(kWeapons))
                               : G::R(canWake   ? kWake
                                      : isLevel ? 21210042
                                                : 21210048));
  // The caption follows the branches of OnClickActiveBtn: activate when a tap wakes the weapon or
  // tells why it must wait, find when it leads to the item. Change both together.
  m_textActive->SetText(G::R(canWake || mustWait ? kActivate : kFind));
  m_tfActiveRed->SetActive(canWake);
  ShowAll(m_costs, Costs(), m_tfCostNode, m_itemCost);
}

// The count goes out in a single request and matters only for levels. The payment check covers one
// step, even when five are asked for.
void WeaponGrowthPage::Raise(uint32_t levels) {
  if (!CanPay(Costs())) return;
  m_way == EXC_WEAPON_UP_LV
      ? PlantExcWeaponNetMgr::Instance().HandPlantExclusiveUpLevReq(m_weapon->PlantId, levels)
      : PlantExcWeaponNetMgr::Instance().HandPlantExclusiveUpStarReq(m_weapon->PlantId);
}
// The order decides what the player is told. Someone who owns the weapon's item but can't wake it
// yet hears about the closed function, and only one without it is sent to look for the waking
// item.
void WeaponGrowthPage::OnClickActiveBtn() {
  if (m_weapon->CanActPlantExcWeapon()) {
    return PlantExcWeaponNetMgr::Instance().HandlePlantExclusiveActiveReq(m_weapon->PlantId);
  }
  if (OwnsWakingItem(*m_weapon)) {
    FuncOpenMgr::Instance().CheckFuncOpen(kWeapons, true);  // tells from which level on it is open
    return;
  }
  const ResDef::PlantExclusiveConfig& row = *m_weapon->ExclusiveCfg;
  ActorHelper::CheckItemEnough(static_cast<uint32_t>(row.ActiveItemID), static_cast<uint32_t>(row.ActiveItemCnt),
                               true);  // tells where to get the item
}
