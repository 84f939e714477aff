// The windows beside the weapons: news, the collection, sums, and the items that wake them.
#include "config/rows/build.h"
#include "config/rows/goods.h"
#include "config/rows/plant_weapon.h"
#include "features/plants/weapons/weapon_windows.h"
#include "game/event/IPlantExcWeapon.h"
#include "game/player/current_player.h"
#include "game/player/plant_weapons/plant_exc_weapon_net_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/plant_exc_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/tips.h"
#include "ui/attr/attr_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/house.h"

// --- news

void PlantExcWeaponUnlockUI::RefreshInfo(const PlantExcWeaponEntry& weapon) {
  bool isWoken = !weapon.IsActive();
  auto star = static_cast<uint32_t>(weapon.ExclusiveStar);
  m_textTitle->SetText(G::R(isWoken ? 21210049 : 21210050));
  m_textName->SetText(weapon.ExclusiveCfg->Name);
  ShowWeaponLook(*this, *weapon.ExclusiveCfg, m_imgIcon, m_figure);
  m_goStars->SetActive(!isWoken);
  if (!isWoken) {
    ShowStars(*this, m_oldStars, m_tfOldStars, star, StarRow::AtLeastOne);
    ShowStars(*this, m_newStars, m_tfNewStars, star + 1);
  }
  List<AttrRowData> gains = WeaponGains(weapon, isWoken ? EXC_WEAPON_UP_LV : EXC_WEAPON_UP_STAR);
  ShowAll(m_attrs, gains, m_tfAttrs, m_itemAttr);
  ShowSkill(weapon, isWoken ? 0 : weapon.ExclusiveStar + 1);
}

void PlantExcWeaponUnlockUI::ShowSkill(const PlantExcWeaponEntry& weapon, int32_t star) {
  constexpr int32_t kPassive = 21001090;
  auto row = PlantExcTables().GetPlantExcStarCfgByPlantId(weapon.PlantId, star);
  auto build =
      row && row->UnLockBuildId != 0 ? SkillConfigMgr::Instance().GetBuildConfig(row->UnLockBuildId) : nullptr;
  m_goSkill->SetActive(static_cast<bool>(build));
  if (!build) return;
  std::string text = Format(build->Desc, build->DescVal);
  CreateWidget<SkillItem>(m_itemSkill)->Init(build, false, false, true);
  m_textSkill->SetText(build->Name);
  m_textSkillDesc->SetText(row->IsPassiveSkill != 0 ? G::R(kPassive, text) : text);
}

void PlantExcActiveSucceedUI::OnAsked(const std::vector<int32_t>& numbers) {
  if (!numbers.empty()) Init(numbers[0]);
}
void PlantExcActiveSucceedUI::Init(int32_t exclusiveId) {
  constexpr int32_t kSeconds = 9;
  auto row = PlantExcTables().GetPlantExcWeaponBaseConfigByExcID(exclusiveId);
  m_textName->SetText(row ? row->Name : "");
  if (row) ShowWeaponLook(*this, *row, m_imgIcon, m_actorModel);
  m_timerSecond = kSeconds;
  EndTimer(m_gameTimer);
  m_gameTimer = Every<&PlantExcActiveSucceedUI::CountDown>("HeroExcActiveAutoClose", 1);
}
void PlantExcActiveSucceedUI::CountDown() {
  m_textClose->SetText(Format("{0}({1})", G::R(21210025), --m_timerSecond));
  if (m_timerSecond < 1) Close();
}

// --- the collection

namespace {
std::string TextOf(std::string_view whose, std::span<const ResDef::ResAttrImpactData> attrs) {
  std::string text;
  for (const auto& attr : attrs) {
    auto info = attr.DataType != 0 ? AttrHelper::GetAttrDisplayInfo(attr) : std::nullopt;
    if (info) text += Format("{0}{1}{2}+{3}", text.empty() ? "" : "\n", whose, info->attrName, info->strVal);
  }
  return text;
}
List<CollectStep> StepsOf(bool isByStars) {
  List<CollectStep> steps;
  if (isByStars) {
    for (auto row : PlantExcTables().GetPlantExclusiveCollectStarList())
      steps.push_back({row->Name, row->Star, row->NeedStar, TextOf(G::R(21210045), row->RoleAttr), true});
  } else {
    for (auto row : PlantExcTables().GetPlantExclusiveCollectLevelList())
      steps.push_back({row->Name, row->Level, row->NeedLevel, TextOf(G::R(21210046), row->ExtraAttr), false});
  }
  return steps;
}
int32_t Taken(bool isByStars) { return isByStars ? PlantWeapons().CollectStar : PlantWeapons().CollectLevel; }
int32_t Total(bool isByStars) { return isByStars ? PlantWeapons().GetAllStar() : PlantWeapons().GetAllLevel(); }
}  // namespace

void PlantExcCollectItem::ShowStep(const CollectStep& step) {
  m_isByStars = step.IsByStars;
  int32_t taken = Taken(step.IsByStars);
  bool isDone = taken >= step.Step, isReached = Total(step.IsByStars) >= step.Need;
  auto lineOf = [](bool isLit) { return isLit ? "path_on" : "path_off"; };
  UISpriteHelper::SetSprite(m_imgAbove, lineOf(taken >= step.Step));
  UISpriteHelper::SetSprite(m_imgBelow, lineOf(taken > step.Step));
  UISpriteHelper::SetSprite(m_imgStep, isDone ? "tag_gold" : "tag_grey");
  m_textStep->SetText(Format("{0}", step.Step));
  m_textName->SetText(step.Name);
  m_textNeed->SetText(Format("{0}/{1}", std::min(Total(step.IsByStars), step.Need), step.Need));
  m_textAttrs->SetText(step.Attrs);
  m_goDone->SetActive(isDone);
  m_btnTake->SetActive(!isDone && isReached);
  m_btnLocked->SetActive(!isDone && !isReached);
}
// The request names no step: the server knows which one is next.
void PlantExcCollectItem::OnClickTakeBtn() {
  PlantExcWeaponNetMgr& server = PlantExcWeaponNetMgr::Instance();
  m_isByStars ? server.HandlePlantExcCollectionStarActiveReq() : server.HandlePlantExcCollectionLevelActiveReq();
}
void PlantExcCollectItem::OnClickLockedBtn() { ShowTip(21210146); }

void PlantExcCollectPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<PlantExcCollectItem>>(m_scrollSteps->GetNode());
}
void PlantExcCollectPage::OnPageShowed(int32_t, int32_t tab) {
  m_isByStars = tab == EXC_WEAPON_UP_STAR;
  const bool isFirst = m_list->LoopRectView->ItemTotalCount() == 0;
  RefreshCurrentChildPage();
  if (!CurPlayer() || !isFirst) return;
  // The list begins at the last step that was taken. Later it stays where the player left it.
  const List<CollectStep> steps = StepsOf(m_isByStars);
  const auto taken = std::count_if(steps.begin(), steps.end(),
                                   [](const auto& step) { return step.Step <= Taken(step.IsByStars); });
  m_list->LoopRectView->MovePanelToItemIndex(std::max(static_cast<int32_t>(taken) - 1, 0));
}
void PlantExcCollectPage::RefreshCurrentChildPage() {
  if (CurPlayer())
    m_list->ShowAll(StepsOf(m_isByStars),
                    [](PlantExcCollectItem& row, const CollectStep& step) { row.ShowStep(step); });
}

// Each tab of the collection has a list of its own.
struct PlanExcCollectLevelPage : Bound<PlanExcCollectLevelPage, PlanExcCollectLevelPageView, PlantExcCollectPage> {
};
struct PlanExcCollectStarPage : Bound<PlanExcCollectStarPage, PlanExcCollectStarPageView, PlantExcCollectPage> {};

void PlantExcCollectMainUI::RegisterEvent() {
  AddUIEvent<&PlantExcCollectMainUI::Refresh>(IPlantExcWeapon_Event::UpdatePlantExcPage);
}
void PlantExcCollectMainUI::OnCreate() {
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageNode, this);
  m_pages->BindChildPage<PlanExcCollectLevelPage>(EXC_WEAPON_UP_LV, 21210140);
  m_pages->BindChildPage<PlanExcCollectStarPage>(EXC_WEAPON_UP_STAR, 21210141);
  m_pages->CreatTab<SwitchTabItem>(EXC_WEAPON_UP_LV, m_itemTab, true, false);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&PlantExcCollectMainUI::OnSwitchPage>(this));
  Refresh();
}
void PlantExcCollectMainUI::Refresh() {
  if (!CurPlayer()) return;
  m_pages->RefreshCurrentChildPage();
  m_pages->SetTabRedNode(EXC_WEAPON_UP_LV, PlantWeapons().CheckHaveLvRed());
  m_pages->SetTabRedNode(EXC_WEAPON_UP_STAR, PlantWeapons().CheckHaveStarRed());
  ShowTotal();
}
void PlantExcCollectMainUI::ShowTotal() {
  if (!CurPlayer()) return;
  bool isByStars = m_pages->GetCurShowType() == EXC_WEAPON_UP_STAR;
  int32_t total = Total(isByStars);
  int32_t need =
      (isByStars ? PlantWeapons().GetNextStateNeedStar() : PlantWeapons().GetNextStateNeedLevel()).first;
  const Color color = (total < need ? House::Missing : House::Ink).On(*m_textTotal);
  m_textTotal->SetText(G::R(isByStars ? 21210144 : 21210142, ColorCode(color), total, need));
  m_textTip->SetText(G::R(isByStars ? 21210145 : 21210143));
}

// --- the item

void PlantExcItemTipsUI::BindMemberProperty() {
  m_ways = CreateWidget<ItemWays>(m_itemWays);
  m_grant = CreateWidget<GmGrant>(m_itemGrant, false);
  CreateUIEffect(EffectFashionDiBan, m_tfGround);
}
void PlantExcItemTipsUI::ShowItem(const ItemTipAsk& ask) {
  auto row = PlantExcTables().GetPlantExcWeaponBaseConfigByExcID(ask.Info->ItemId);
  PlantWeapon weapon = row && CurPlayer() ? PlantWeapons().GetPlantExcWeaponEntry(row->PlantID) : nullptr;
  m_textName->SetText(ask.Info->ItemName);
  m_grant->Grants(*ask.Info);
  m_ways->ShowWaysTo(static_cast<uint32_t>(ask.Info->ItemId), Delegate<void()>::Of<&UIWindow::Close>(this));
  if (row) ShowWeaponLook(*this, *row, m_imgIcon, m_figure);
  if (!row) UISpriteHelper::SetSprite(m_imgIcon, ask.Info->Icon);
  m_tfStars->SetActive(static_cast<bool>(weapon));
  m_tfSkills->SetActive(static_cast<bool>(weapon));
  if (!weapon) return;
  ShowStars(*this, m_stars, m_tfStars, static_cast<uint32_t>(weapon->ExclusiveStar), StarRow::Five);
  const auto& skills = PlantExcTables().GetExcUpStarCfgList(row->PlantID);
  ShowAll(m_skills, skills, m_tfSkills, m_itemSkill, [&](auto& item, auto& skill) {
    item.InitWeaponSkill(weapon->IsActive(), weapon->ExclusiveStar, skill, true);
  });
}
