// All about a plant, also in a skin, or a pet: PlantTipUI. Whoever shows a card of one opens it by name, with
// {plant, pet, merge level, skin}; a fifth number that isn't 0 wants to see what the plant can become, too.
#include "base/number.h"
#include "config/rows/fashion.h"
#include "config/rows/handbook.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "engine/ui/arrange.h"
#include "features/plants/tip/plant_tip_ui.h"
#include "game/event/IPlantUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/plant_item/plant_item_style1.h"
#include "ui/plant_item/skill_item.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {

constexpr int32_t kSkinOfNormalPlant = ToInt(ResDef::FashionType::PlantFashionType);

// Beyond its last level a plant looks as at the first.
std::string MergeIcon(int32_t plantId, int32_t mergeLv) {
  const std::string icon = PlantTables().GetPlantViewIcon(plantId, mergeLv);
  return icon.empty() ? PlantTables().GetPlantViewIcon(plantId, 1) : icon;
}

void ShowElement(Handle<Image> icon, uint32_t magicType) {
  const std::string name = UICommonCfg::GetSkillMagicTypeImgName(static_cast<int32_t>(magicType));
  icon->SetActive(!name.empty());
  UISpriteHelper::SetSprite(icon, name);
}

struct RecipeLevels {
  int32_t left = 0, middle = 0, right = 1;
};
// The merge levels of a hybrid's parents. 0: as the handbook has them.
RecipeLevels LevelsOf(int32_t hybridId, int32_t mergeLv) {
  if (mergeLv != 0) return {mergeLv, mergeLv, mergeLv + 1};
  const auto row = TuJianTables().GetHybridPlantTuJianCfg(hybridId);
  return row ? RecipeLevels{row->MergeLv_1, row->MergeLv_2, row->HybridLv} : RecipeLevels();
}

}  // namespace

struct PlantTipHybridRecipeItem : Bound<PlantTipHybridRecipeItem, PlantTipHybridRecipeItemView, UIWindowWidget> {
  void InitItem(int32_t plantId, int32_t composeLv) {
    const auto row = PlantTables().GetPlantConfig(plantId);
    if (row) ShowPlant(plantId, row->MagicType, MergeIcon(plantId, composeLv), composeLv);
  }
  void InitFashionItem(int32_t fashionId, int32_t composeLv) {
    const auto row = FashionTables().GetFashionConfig(static_cast<uint32_t>(fashionId));
    if (row) ShowPlant(static_cast<int32_t>(row->FashionPlantID), row->MagicType, row->IconMale, composeLv);
  }

 private:
  void ShowPlant(int32_t plantId, uint32_t magicType, const std::string& picture, int32_t composeLv) {
    ShowElement(m_imgAttrIcon, magicType);
    UISpriteHelper::SetSprite(m_imgPlant, picture);
    UISpriteHelper::SetSprite(m_imgComposeLvIcon, UICommonCfg::GetComposeLvImg(composeLv));
    m_textLv->SetText(std::to_string(composeLv));
    const float scale = UICommonCfg::GetPlantViewSafeScale(plantId, m_go->GetRect()->SizeDelta.x);
    if (scale > 0) m_imgPlant->GetNode()->Scale = {scale, scale, scale};
  }
};

struct PlantTipHybridRecipeWidget
    : Bound<PlantTipHybridRecipeWidget, PlantTipHybridRecipeWidgetView, UIWindowWidget> {
  void BindMemberProperty() override {
    m_leftItem = CreateWidget<PlantTipHybridRecipeItem>(m_itemPlantLeft);
    m_midItem = CreateWidget<PlantTipHybridRecipeItem>(m_itemPlantMid);
    m_rightItem = CreateWidget<PlantTipHybridRecipeItem>(m_itemPlantRight);
  }
  void InitWidget(int32_t hybridId, int32_t mergeLv) {
    const auto row = PlantTables().GetPlantConfig(hybridId);
    if (!row) return;
    const RecipeLevels levels = LevelsOf(hybridId, mergeLv);
    m_leftItem->InitItem(row->FormulaPlantID[0], levels.left);
    m_midItem->InitItem(row->FormulaPlantID[1], levels.middle);
    m_rightItem->InitItem(hybridId, levels.right);
  }
  // The same recipe in skins, which belong together.
  void InitFashionWidget(int32_t fashionHybridId, int32_t hybridId, int32_t mergeLv) {
    const auto row = FashionTables().GetBridPlantFashionConfigByFashionID(fashionHybridId);
    if (!row) return;
    const RecipeLevels levels = LevelsOf(hybridId, mergeLv);
    m_leftItem->InitFashionItem(row->MainPlantFashionID, levels.left);
    m_midItem->InitFashionItem(row->VicePlantFashionID, levels.middle);
    m_rightItem->InitFashionItem(fashionHybridId, levels.right);
  }

 private:
  Handle<PlantTipHybridRecipeItem> m_leftItem, m_midItem, m_rightItem;
};

struct PlantTipUI : Bound<PlantTipUI, PlantTipUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  void BindMemberProperty() override {
    m_hybridRecipeWidget = CreateWidget<PlantTipHybridRecipeWidget>(m_itemHybrid);
  }

  void OnAsked(const std::vector<int32_t>& numbers) override {
    const auto number = [&](size_t i) { return i < numbers.size() ? numbers[i] : 0; };
    const int32_t plant = number(0), pet = number(1), mergeLv = number(2), skin = number(3);
    const bool needShowRecipe = number(4) != 0;
    if (pet != 0) {
      RefreshPet(static_cast<uint32_t>(pet));
    } else if (skin != 0) {
      RefreshFashionData(skin, plant, mergeLv, needShowRecipe);
    } else {
      RefreshData(plant, mergeLv, needShowRecipe);
    }
    PlaceNow(*m_rectContanier);
  }

  void OnClickViewDetailBtn() {
    if (!m_cachePlantData) return;
    const IPlantUI& windows = GameEvent::Get<IPlantUI>();
    if (m_cacheFashionCfg && m_cacheFashionCfg->FashionType == kSkinOfNormalPlant) {
      UISys::Mgr().CloseWindow("PlantHybridDetailUI");
      windows.OnShowFashionNormalDetailUI(m_cacheFashionCfg, m_cachePlantData);
    } else if (m_cacheFashionCfg) {
      UISys::Mgr().CloseWindow("PlantFosterMainUI");
      windows.OnShowFashionHybridDetailUI(m_cacheFashionCfg, m_cachePlantData);
    } else if (IsNormal(*m_cachePlantCfg)) {
      windows.OnShowNormalDetailUI(m_cachePlantData);
    } else {
      windows.OnShowHybridDetailUI(m_cachePlantData);
    }
    for (const char* below : {"DrawPlantChancePreviewUI", "DrawPlantBlessingUI"}) UISys::Mgr().CloseWindow(below);
    Close();
  }

 private:
  void RefreshData(int32_t plantId, int32_t mergeLv, bool needShowRecipe) {
    if (!TakePlant(plantId, nullptr)) return;
    ShowPlant(m_cachePlantCfg->Name, m_cachePlantCfg->MagicType, mergeLv);
    UISpriteHelper::SetSprite(m_imgActorIcon, MergeIcon(plantId, mergeLv));
    ShowSkills(mergeLv);
    const bool isTop = mergeLv >= ParamConfigMgr::Instance().GetIntParam(FuncIdDef::BattleMaxMergeLv);
    const int32_t hybrid = needShowRecipe && isTop && IsNormal(*m_cachePlantCfg)
                               ? PlantTables().GetCanUnlockHybridPlantByNormalPlantID(plantId)
                               : 0;
    m_goHybridRoot->SetActive(hybrid != 0);
    if (hybrid != 0) m_hybridRecipeWidget->InitWidget(hybrid, mergeLv);
  }

  // The tip of a skin tells no skills: those are in the plant's own tip.
  void RefreshFashionData(int32_t fashionId, int32_t plantId, int32_t mergeLv, bool needShowRecipe) {
    FashionConfigMgr& skins = FashionTables();
    const auto skin = skins.GetFashionConfig(static_cast<uint32_t>(fashionId));
    if (!skin || !TakePlant(plantId, skin)) return;
    ShowPlant(skin->Name, skin->MagicType, mergeLv);
    UISpriteHelper::SetSprite(m_imgActorIcon, skin->IconMale);
    m_scrollSkill->SetActive(false);
    ShowDescription(PlantTables().GetAllUnlockBuildIDFeats(plantId).empty(), mergeLv);
    const bool isTop = mergeLv >= ParamConfigMgr::Instance().GetIntParam(FuncIdDef::BattleMaxMergeLv);
    auto hybrid = skins.GetBridPlantFashionConfigByMainID(fashionId);
    if (!hybrid) hybrid = skins.GetBridPlantFashionConfigByOtherID(fashionId);
    const bool isShown = needShowRecipe && isTop && skin->FashionType == kSkinOfNormalPlant && hybrid;
    m_goHybridRoot->SetActive(isShown);
    if (isShown) m_hybridRecipeWidget->InitFashionWidget(hybrid->FashionID, plantId, mergeLv);
  }

  void RefreshPet(uint32_t petId) {
    constexpr uint8_t kAtHome = 1;
    const auto row = PetTables().GetPetBaseCfg(petId);
    if (!row) return;
    ShowHead(row->PetName, row->MagicType, row->TitleTag[0].tagName);
    for (Handle<Node> part : {m_imgActorIcon->GetNode(), m_imgGridInfo->GetNode()}) part->SetActive(false);
    for (Handle<Node> part : {m_goDesc, m_goHybridRoot, m_goBtnRoot}) part->SetActive(false);
    const auto& skills = PetTables().GetPetSkillUnlockCfgs(petId);
    m_scrollSkill->SetActive(!skills.empty());
    ShowAll(m_unlockFeatItems, skills, m_tfSkillContent, m_itemPlantSkill, [&](auto& item, auto& skill) {
      item.InitPetSkill(true, 0, skill, true, true);
      if (skill->skillType == kAtHome) item.m_go->SetIndex(0);
    });
    if (const auto look = PetTables().GetPetShowCfg(petId)) {
      ShowFigure(*this, m_actorModel, m_tfModel, {.Model = look->ModelID});
    }
  }

  // False for an unknown plant: the window keeps what it shows.
  bool TakePlant(int32_t plantId, Ptr<const ResDef::FashionConfig> skin) {
    const auto row = PlantTables().GetPlantConfig(plantId);
    if (!row) return false;
    m_cachePlantCfg = row;
    m_cacheFashionCfg = skin;
    m_cachePlantData = CurPlayer() ? CurPlayer()->PlantDataMgr->GetPlantData(plantId) : nullptr;
    return true;
  }

  void ShowHead(const std::string& name, uint32_t magicType, const std::string& tag) {
    m_textActorName->SetText(name);
    m_textActorSuffix->SetText("");
    ShowElement(m_imgAttrIcon, magicType);
    m_textTag->SetText(tag);
  }

  // In a battle there is no button to the plant's own window, as that would leave the battle.
  void ShowPlant(const std::string& name, uint32_t magicType, int32_t mergeLv) {
    constexpr int32_t kLevel = 20100021;
    ShowHead(name, magicType, m_cachePlantCfg->TitleTag[0].tagName);
    if (mergeLv != 0) m_textActorSuffix->SetText(G::R(kLevel, mergeLv));
    m_imgActorIcon->SetActive(true);
    m_imgGridInfo->SetActive(!m_cachePlantCfg->BoxShape.empty());
    UISpriteHelper::SetSprite(m_imgGridInfo, m_cachePlantCfg->BoxShape);
    if (m_actorModel) m_actorModel->SetActive(false);
    m_goBtnRoot->SetActive(!UISys::Mgr().GetUIWindowByType("BattleMainUI"));
  }

  void ShowSkills(int32_t mergeLv) {
    const auto& skills = PlantTables().GetAllUnlockBuildIDFeats(m_cachePlantCfg->PlantID);
    m_scrollSkill->SetActive(!skills.empty());
    ShowDescription(skills.empty(), mergeLv);
    ShowAll(m_unlockFeatItems, skills, m_tfSkillContent, m_itemPlantSkill,
            [&](auto& item, auto& skill) { item.Init(m_cachePlantData, skill, false, true); });
  }
  void ShowDescription(bool isShown, int32_t mergeLv) {
    m_goDesc->SetActive(isShown);
    if (isShown) m_textDesc->SetText(PlantUIHelper::SunFlowerDesc(*m_cachePlantCfg, mergeLv));
  }

  Handle<PlantTipHybridRecipeWidget> m_hybridRecipeWidget;
  std::vector<Handle<SkillItem>> m_unlockFeatItems;
  Handle<UIActorWidget> m_actorModel;
  Ref<PlantData> m_cachePlantData;  // none: the player doesn't own it
  Ptr<const ResDef::PlantConfig> m_cachePlantCfg;
  Ptr<const ResDef::FashionConfig> m_cacheFashionCfg;
};

void InGame_plant_tip() { RegisterWindows<PlantTipUI>(); }
