#include "features/battle/tips/tip_skills.h"

#include "battle/actor/plant_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/board/battle_item_data.h"
#include "battle/player/battle_player.h"
#include "client/actor/plant_intg_info.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "config/rows/fashion.h"
#include "config/rows/handbook.h"
#include "features/battle/hud/element_gears.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/skins/fashion_info.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/plant.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/window/ui_sys.h"

using BattleCore::ActorEntityType;

namespace {

Ptr<const ResDef::BuildConfig> Build(int32_t id) {
  return id > 0 ? SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(id)) : nullptr;
}

std::string WordsOf(const ResDef::BuildConfig& build) {
  std::string words;
  TryFormat(words, build.Desc, std::array<FormatArg, 1>{build.DescVal});
  return words;
}

// The skill that the mode gives to everybody whose plants have reached its first gear.
Ptr<const ResDef::BuildConfig> GearSkill() {
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  const auto* mode = BattleSys::Instance().DataMgr.GamePlayBattleCfg();
  if (!player || !mode || !ShownBattle().CheckCurLevelLogicHasMagicFetter()) return nullptr;
  const bool isReached = GearReached(PlantsOnBoard(*player, GetElementOfChapter()).Count()) >= 0;
  return isReached ? Build(static_cast<int32_t>(mode->StartBuildID)) : nullptr;
}

template <auto Click, class T>
void ShowGearSkill(T& owner, Handle<SkillItem>& icon, Handle<Node> place) {
  const auto build = GearSkill();
  place->SetActive(build != nullptr);
  if (!build) return;
  if (!icon) icon = owner.template CreateWidgetByType<SkillItem>(place);
  icon->Init(build, false, false, true);
  icon->template BindClickEvent<Click>(&owner);
}

}  // namespace

// --- Plants and pets

void BattleTipPlantWidget::BindMemberProperty() {
  m_btnHybridItem = CreateWidget<PlantItemStyle1>(m_itemHybridBtn);
  m_btnHybridItem->BindClickEvent<&BattleTipPlantWidget::OnClickHybrid>(this);
  m_goBtnHybrid->SetActive(false);
  m_tfGamePlaySkillItem->SetActive(false);
}

void BattleTipPlantWidget::RefreshData(const BattleCore::BattleItemData& item) {
  if (!item.IsPlant()) return;
  GameEvent::Get<IBattleUI>().OnClickBattlePlantTipUIClose();  // hides the range circles of other plants
  ShowPlant(item.ItemID);
}

void BattleTipPlantWidget::RefreshData(GameActor& actor) {
  if (actor.ActorType() != ActorEntityType::ePlant) return;
  const int32_t plantId = static_cast<BattleCore::PlantEntity&>(actor.Entity()).PlantID();
  PlantIntgInfo* info = actor.GetNode()->Get<PlantIntgInfo>();
  const bool isTower =
      BattleSys::Instance().DataMgr.ChapterType() == ResDef::ChapterType::CHAPTER_TYPE_ELEMENT_TOWER;
  if (info && isTower) info->SetHpBarDisplay(true);
  const auto row = PlantTables().GetPlantConfig(plantId);
  if (!row) return;
  if (row->AttackRange != 0) {
    const Vec3 feet = BattleCoreUtil::ToPlace(actor.Entity().transform.Position());
    GameEvent::Get<IBattleUI>().ShowAtkRange(feet, row->AttackRange);
  }
  ShowPlant(plantId);
}

void BattleTipPlantWidget::ShowPlant(int32_t plantId) {
  const auto row = PlantTables().GetPlantConfig(plantId);
  if (!row) return;
  m_isHybrid = IsHybrid(*row);
  ShowSkills(plantId);
  const bool hasHybrid = PlantTables().GetCanUnlockHybridPlantByNormalPlantID(plantId) != 0;
  if (IsNormal(*row) && hasHybrid) ShowRecipes(plantId);
}

void BattleTipPlantWidget::ShowSkills(int32_t plantId) {
  const Ref<PlantData> plant = CurPlayer() ? CurPlayer()->PlantDataMgr->GetPlantData(plantId) : nullptr;
  if (!plant) return;
  std::vector<PlantUnlockBuildConfig> skills;
  for (const auto& row : PlantTables().GetAllUnlockBuildIDFeats(plantId)) {
    for (int32_t build : {row->UnlockBuildID, row->UnlockPassiveBuildID}) {
      if (build > 0)
        skills.push_back({row, net::PlantType::PLANT_TYPE_HYBRID, static_cast<int32_t>(plant->PlantLevel), build});
    }
  }
  ShowAll(m_unlockFeatItems, skills, m_tfSkillContent, m_itemPlantSkill,
          [&](auto& item, auto& skill) { item.Init(skill, m_isHybrid, false, true); });
  ShowGearSkill<&BattleTipPlantWidget::OnSkillClick>(*this, m_gamePlaySkillItem, m_tfGamePlaySkillItem);
  FinishSkills();
}

void BattleTipPlantWidget::RefreshData(const BattleCore::ActorEntity& pet) {
  constexpr uint8_t kAtHome = 1;
  if (pet.ActorType() != ActorEntityType::ePet) return;
  std::vector<Ptr<const ResDef::PetSkillUnlockConfig>> rows;
  for (const auto& row : PetTables().GetPetSkillUnlockCfgs(pet.ActorConfigId())) {
    if (row->skillType != kAtHome) rows.push_back(row);
  }
  uint32_t star = 0;
  for (const BattleCore::BattleBasePetData& own : pet.OwnPlayer->CreateParam().BasePetData) {
    if (own.PetId == pet.ActorConfigId()) star = own.StarLv;
  }
  ShowAll(m_unlockFeatItems, rows, m_tfSkillContent, m_itemPlantSkill,
          [&](auto& item, auto& row) { item.InitPetSkill(true, star, row, false); });
  FinishSkills();
}

// The words to the first skill are shown at once.
void BattleTipPlantWidget::FinishSkills() {
  for (Handle<SkillItem> skill : m_unlockFeatItems) {
    skill->SetSkillNameActive(false);
    skill->BindClickEvent<&BattleTipPlantWidget::OnSkillClick>(this);
  }
  m_goSkill->SetActive(!m_unlockFeatItems.empty());
  if (!m_unlockFeatItems.empty()) OnSkillClick(m_unlockFeatItems.front());
}

void BattleTipPlantWidget::OnSkillClick(Handle<SkillItem> skill) {
  constexpr int32_t kByHybrid = 21001050, kByPlant = 21001051;
  const SkillDetailAsk& shown = skill->Shown();
  if (!shown.Build) return;
  m_goHybridRoot->SetActive(false);
  m_goSkillDesc->SetActive(true);
  m_textSkillName->SetText(shown.Build->Name);
  m_textSkillDesc->SetText(WordsOf(*shown.Build));
  const auto unlocks = skill->PlantUnlockConfig();
  const bool isLocked = !shown.IsUnlock && unlocks;
  m_textSkilUnLocklLv->SetText(isLocked ? G::R(m_isHybrid ? kByHybrid : kByPlant, unlocks->Level) : "");
}

void BattleTipPlantWidget::ShowRecipes(int32_t plantId) {
  const auto recipes = TuJianTables().GetHybridPlantTuJianBySubID(plantId);
  m_goBtnHybrid->SetActive(!recipes.empty());
  if (recipes.empty()) return;
  m_btnHybridItem->InitItem(recipes[0]->ID, recipes[0]->HybridLv, false);
  m_btnHybridItem->SetNameShow(false);
  ShowAll(m_itemHybridContentList, recipes, m_tfRecipes, m_itemHybridContent,
          [&](auto& item, auto& recipe) { item.InitItem(recipe, false, TuJianScene::Battle); });
}

void BattleTipPlantWidget::OnClickHybrid(Handle<PlantItemStyle1>) {
  m_goHybridRoot->SetActive(true);
  m_goSkillDesc->SetActive(false);
}

// --- Guns

void BattlePlantTipGunSkillItem::Init(Ptr<const ResDef::BuildConfig> build, bool isExc) {
  constexpr int32_t kOwn = 21001052, kHelps = 21001053;
  m_buildConfig = build;
  m_skillItem->Init(build, false, false, true);
  m_skillItem->BindClickEvent<&BattlePlantTipGunSkillItem::OnSkill>(this);
  VqUIUitl::SetQexOutlineColor(m_textTag->GetNode(), Color::Hex(isExc ? 0xAB4D14u : 0x1A4590u));
  UISpriteHelper::SetSprite(m_imgTag, isExc ? "role_tag_zhuanshu" : "role_tag_xietong");
  m_textTag->SetText(TextConfigMgr::GetText(isExc ? kOwn : kHelps));
}

void BattlePlantTipGunSkillItem::OnClickClickBtn() {
  GameEvent::Get<IBattleUI>().OnClickBattlePlantTipUIGunSkillItem(m_buildConfig);
}

void BattleTipGunSkillWidget::RegisterEvent() {
  AddUIEvent<&BattleTipGunSkillWidget::SetSkillTxt>(IBattleUI_Event::OnClickBattlePlantTipUIGunSkillItem);
}

// The gun in his hands has a skill of its own; guns that he owns beside it may help with theirs.
void BattleTipGunSkillWidget::RefreshData(const BattleCore::PlayerEntity& hero) {
  const BattleCore::BattlePlayerCreateParam& player = hero.OwnPlayer->CreateParam();
  const uint32_t standard = FashionUIHelper::GetDefalutWeaponFashionID();
  const uint32_t gun = player.mainGunFashionID != 0 ? player.mainGunFashionID : standard;
  uint32_t own = 0;
  std::vector<uint32_t> helping;
  for (const BattleCore::BattleGunFashionData& star : player.GunFashionStarDatas) {
    const auto row = FashionTables().GetFashionUpStarConfig(star.FashionID, star.StarLevel);
    if (!row) continue;
    if (star.FashionID == gun) own = row->ExcBuildID;
    helping.push_back(row->BuildID);
  }
  std::vector<uint32_t> skills;
  if (gun != standard && own != 0) skills.push_back(own);
  for (uint32_t build : player.BuildIDs) {
    if (std::find(helping.begin(), helping.end(), build) != helping.end()) skills.push_back(build);
  }
  const int32_t standardSkill = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::DefaultWeaponBuildID);
  SetSkillTxt(Build(gun == standard ? standardSkill : static_cast<int32_t>(own)));
  ShowAll(m_skillItems, skills, m_tfGunSkillContent, m_itemGunSkill,
          [&](auto& item, auto& skill) { item.Init(Build(static_cast<int32_t>(skill)), skill == own); });
  ShowGearSkill<&BattleTipGunSkillWidget::OnGearSkill>(*this, m_gamePlaySkillItem, m_tfGamePlaySkillItem);
  m_goSkills->SetActive(!skills.empty() || m_gamePlaySkillItem);
}

void BattleTipGunSkillWidget::SetSkillTxt(Ptr<const ResDef::BuildConfig> build) {
  if (!build) return;
  m_goSkillDesc->SetActive(true);
  m_textSkillName->SetText(build->Name);
  m_textSkillDesc->SetText(WordsOf(*build));
}
