// The window in which a pet grows.
#include "config/rows/goods.h"
#include "config/rows/pet.h"
#include "config/rows/plant_display.h"
#include "features/plants/pets/pet_windows.h"
#include "game/event/ICommUI.h"
#include "game/event/IPetUI.h"
#include "game/player/actor_helper.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/pets/pet_net_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/currency/currency_display_block.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/plant_item/plant_item_style1.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/ui_common_cfg.h"

// --- the upper half: the pet

void PetTop::ShowShadow(const PetData& pet) {
  const auto look = pet.GetPetShowCfg();
  m_imgShadow->SetActive(static_cast<bool>(look));
  if (!look) return;
  Node& shadow = *m_imgShadow->GetNode();
  shadow.Scale = {look->ShadowScale, look->ShadowScale, 1};
  shadow.GetRect()->Anchored = {look->ShadowPosXOffset, look->ShadowPosYOffset};
}

void PetTop::ShowPet(const PetData& pet) {
  if (std::exchange(m_pet, pet.PetId) != pet.PetId) {
    ShowPetPicture(m_imgIcon, pet);
    ShowPetFigure(*this, m_model, m_tfModel, pet);
    ShowShadow(pet);
  }
  auto quality = static_cast<int32_t>(pet.PetQuality);
  ShowName(pet.PetName, quality, UICommonCfg::GetPlantQualityImgNameJ(quality));
  ShowStarRow(pet.PetStar, StarRow::Lit);
  m_goStars->SetActive(pet.ViewStarCount > 0);
  m_attrType->ShowElement(static_cast<int32_t>(pet.PetMagicType));

  auto row = pet.GetBaseConfig();
  m_textTag->SetText(row ? PlantUIHelper::GetTitleTags(row->TitleTag) : "");
}

void PetFosterMainUI::RegisterEvent() {
  GrowthWindow::RegisterEvent();
  RefreshOn<&GrowthWindow::Refresh>(IPetUI_Event::UpdatePetData, ICommUI_Event::OnRoleDataUpdate);
  AddUIEvent<&PetFosterMainUI::OnLvUp>(IPetUI_Event::PetLvUpSucceed);
}
void PetFosterMainUI::OnCreate() {
  using enum ResDef::CurrencyType;
  GrowthWindow::OnCreate();
  m_purse->SetShowType(CURRENCY_GOLD, CURRENCY_DIAMOND);
  AddPages<PetGrowthPage, PetGrowthPage>();
  m_top = MakeTop<PetTop>();
}
void PetFosterMainUI::OnAsked(const std::vector<int32_t>& numbers) {
  if (!numbers.empty()) Init(PetDataMgr::Instance().GetPetData(static_cast<uint32_t>(numbers[0])));
}

void PetFosterMainUI::Init(const Ref<PetData>& pet) {
  if (!pet) return Close();
  SetPet(pet);
  m_pages->SwichPage(PET_UP_LV);
}
void PetFosterMainUI::SetPet(const Ref<PetData>& pet) {
  m_pet = pet;
  m_pages->SetShareParam(0, pet);
  Refresh();
}
void PetFosterMainUI::Browse(bool back) {
  if (m_pets.Step(back)) SetPet(m_pets.Current());
}

void PetFosterMainUI::Refresh() {
  if (!m_pet) return;
  // The list sorts itself anew whenever a pet grows.
  m_pets.Begin(PetDataMgr::Instance().GetAllCanShowPetDataList(),
               [this](const Ref<PetData>& each) { return each == m_pet; });
  m_top->ShowPet(*m_pet);
  m_top->ShowArrows(m_pets.HasBefore(), m_pets.HasAfter());
  auto row = m_pet->GetBaseConfig();
  m_fight->UpdateFight(m_pet->IsActive ? m_pet->FightValue : static_cast<uint32_t>(row ? row->InitFightVal : 0),
                       true);

  const PetDataMgr& pets = PetDataMgr::Instance();
  bool canWake = m_pet->CanActive();
  m_pages->SetTabRedNode(PET_UP_LV, canWake || pets.CheckCanUpLv(m_pet->PetId));
  m_pages->SetTabRedNode(PET_UP_STAR, canWake || pets.CheckCanUpStar(m_pet->PetId));
  if (m_pages->GetCurShowType() != SwitchPageMgr::kNone) m_pages->RefreshCurrentChildPage();
}

void PetFosterMainUI::OnLvUp(uint32_t) { m_top->Play(Eff_PET_UP_LEVEL_UI_LEVEL_FOOT, m_top->m_tfEffNode2); }

// --- the lower half: how it grows

void PetGrowthPage::OnPageShowed(int32_t, int32_t way) {
  m_way = static_cast<PetFosterType>(way);
  RefreshCurrentChildPage();
}
void PetGrowthPage::RefreshCurrentChildPage() {
  m_pet = ShareData1<Ref<PetData>>();
  ShowStep();
  ShowSkills();
  ShowAttrs();
  ShowBottom();
}

void PetGrowthPage::ShowStep() {
  constexpr int32_t kLevel = 21001183, kHighestLevel = 21180029, kNotOwned = 21001182;
  bool isLevel = m_way == PET_UP_LV || !m_pet->IsActive;
  bool canRise = m_pet->IsActive && !IsHighest();
  m_goLevels->SetActive(isLevel);
  m_goStars->SetActive(!isLevel);
  m_btnReset->SetActive(m_way == PET_UP_LV);
  m_textLv->SetText(!m_pet->IsActive ? G::R(kNotOwned) : G::R(canRise ? kLevel : kHighestLevel, m_pet->PetLevel));
  m_textNextLv->SetText(G::R(kLevel, m_pet->PetLevel + 1));
  m_textNextLv->SetActive(canRise);
  m_imgLvArrow->SetActive(canRise);
  if (isLevel) return;
  ShowStars(*this, m_curStars, m_tfCurStars, m_pet->PetStar, StarRow::AtLeastOne);
  m_imgStarArrow->SetActive(canRise);
  m_tfNextStars->SetActive(canRise);
  if (canRise) ShowStars(*this, m_nextStars, m_tfNextStars, m_pet->PetStar + 1);
}

// Skills that work outside battles come first.
void PetGrowthPage::ShowSkills() {
  RowList<ResDef::PetSkillUnlockConfig> rows = PetTables().GetPetSkillUnlockCfgs(m_pet->PetId);
  std::stable_partition(rows.begin(), rows.end(),
                        [](Ptr<const ResDef::PetSkillUnlockConfig> row) { return row->skillType == 1; });
  ShowAll(m_skills, rows, m_tfSkillNode, m_itemSkill,
          [&](auto& item, auto& row) { item.InitPetSkill(m_pet->IsActive, m_pet->PetStar, row, true); });
}

namespace {
std::string TextOf(const PetGain& gain, float value) {
  return gain.IsShare ? G::R(21180035, value * 100) : TextConfigMgr::Numdispose(static_cast<uint64_t>(value));
}
}  // namespace

void PetGrowthPage::ShowAttrs() {
  List<PetGain> gains = PetGains(*m_pet, m_way, G::R(21190002));
  ShowAll(m_attrs, gains, m_tfAttrNode, m_itemAttr, [&](auto& row, const PetGain& gain) {
    row.Show({.Icon = gain.Icon,
              .Name = gain.Name,
              .Value = TextOf(gain, gain.Now),
              .Next = gain.Next ? TextOf(gain, *gain.Next) : ""});
  });
}

// Shows what it costs to raise the pet or to get it, or why that isn't possible.
void PetGrowthPage::ShowBottom() {
  constexpr int32_t kBreak = 21150104, kStarUp = 20360089;
  const PetDataMgr& pets = PetDataMgr::Instance();
  bool isLevel = m_way == PET_UP_LV;
  bool isHighest = m_pet->IsActive && IsHighest();
  m_goUpgrade->SetActive(m_pet->IsActive && !isHighest);
  m_textHighest->SetActive(isHighest);
  m_textHighest->SetText(G::R(isLevel ? 21007056 : 21007049));
  m_goActive->SetActive(!m_pet->IsActive);
  if (auto row = m_pet->GetBaseConfig(); row && !m_pet->IsActive) {
    m_activeCost->Show({.Item = row->ActiveItemID, .Needed = row->ActiveItemCnt, .InFull = true});
    UISpriteHelper::SetGray(m_btnActive->GetNode(), !m_pet->CanActive());
    m_tfActiveRed->SetActive(m_pet->CanActive());
  }

  auto star = m_pet->GetPetUpStarCfg();
  auto nextStar = m_pet->GetPetNextStarQltyConfig();
  bool needsStar = isLevel && star && static_cast<int32_t>(m_pet->PetLevel) >= star->LvLimit;
  m_goNeedStar->SetActive(needsStar);
  m_goCost->SetActive(!needsStar);
  m_textNeedStar->SetText(G::R(20750013, m_pet->NextViewStarCount));
  if (nextStar) UISpriteHelper::SetSprite(m_imgNeedStar, nextStar->StarIcon);

  auto level = m_pet->GetPetLvUpCostCfg();
  m_textUp->SetText(G::R(!isLevel ? kStarUp : level && level->IsBreak != 0 ? kBreak : texts::kLevelUp));
  m_tfUpRed->SetActive(isLevel ? pets.CheckCanUpLv(m_pet->PetId) : pets.CheckCanUpStar(m_pet->PetId));
  UISys::Mgr().SetPaid(m_btnUp->GetNode(), !isLevel);  // a star comes where he has just raised levels
  ShowAll(m_costs, Costs(), m_tfCostNode, m_itemCost);
}

List<Price> PetGrowthPage::Costs() const {
  auto prices = [](const auto& cost) {
    return Prices(cost.ItemID, cost.ItemCnt, cost.CurrencyType, cost.CurrencyCnt);
  };
  auto level = m_pet->GetPetLvUpCostCfg();
  auto star = m_pet->GetPetUpStarCfg();
  if (m_way == PET_UP_LV) return level ? prices(level->CostItem) : List<Price>();
  return star ? prices(*star) : List<Price>();
}

void PetGrowthPage::OnClickUpBtn() {
  if (!CanPay(Costs())) return;
  m_way == PET_UP_LV ? PetNetMgr::Instance().PetUpLevelReq(m_pet->PetId)
                     : PetNetMgr::Instance().PetUpStarReq(m_pet->PetId);
}
void PetGrowthPage::OnClickToStarBtn() { m_curSwitchPageMgr->SwichPage(PET_UP_STAR); }
void PetGrowthPage::OnClickActiveBtn() {
  auto row = m_pet->GetBaseConfig();
  if (row && ActorHelper::CheckItemEnough(row->ActiveItemID, row->ActiveItemCnt, true))
    PetNetMgr::Instance().PetActiveReq(m_pet->PetId);
}
void PetGrowthPage::OnClickHelpBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(21008006)); }
void PetGrowthPage::OnClickResetBtn() {
  constexpr int32_t kNotActive = 21170029, kNothingToReset = 21170028;
  if (!m_pet->IsActive) return ShowTip(kNotActive);
  if (m_pet->PetLevel < 2) return ShowTip(kNothingToReset);
  UISys::Mgr().ShowWindowAsync<ResetPetLevelUI>([this](Handle<ResetPetLevelUI> window) { window->Init(m_pet); });
}
