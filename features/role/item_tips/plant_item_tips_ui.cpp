// The tip of an item that is a plant or a pet.
#include "client/audio/audio_sys.h"
#include "config/rows/goods.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "features/role/item_tips/item_tips.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/plant_item/plant_item_style1.h"
#include "ui/plant_item/skill_item.h"
#include "ui/style/ui_common_cfg.h"

void PlantItemTipsUI::BindMemberProperty() {
  m_frame = CreateWidget<TipFrame>(m_itemFrame);
  m_iconItem = CreateWidgetByType<RewardItem>(m_tfItemNode);
  m_attrTypeItem = CreateWidgetByType<PlantAttrTypeItem>(m_tfAttrType);
  m_ways = CreateWidget<ItemWays>(m_itemWays);
  m_grant = CreateWidget<GmGrant>(m_itemGrant, false);
  UICommonCfg::SetAreaTypeFit(m_textAttrTag, true, true);
}
// ShowPlant starts the spoken words of the plant, which could otherwise go on after the window has
// gone.
void PlantItemTipsUI::OnDestroy() { AudioSys::GameMgr().StopPlantWordAudio(); }

// What needs nothing but the show data is set first, so an item without a goods row still has its
// name, text, icon and ways. The row then decides whether ShowPet or ShowPlant fills in the rest.
void PlantItemTipsUI::ShowItem(const ItemTipAsk& ask) {
  const BootyBaseShowData& shown = *ask.Info;
  m_textName->SetText(shown.ItemName);
  m_textDesc->SetText(shown.Des);
  TipFrame::SetOutlines(shown.Quality, {m_textName, m_textAttrTag});
  m_iconItem->InitItem(ask.Info);
  m_ways->ShowWaysTo(static_cast<uint32_t>(shown.ItemId), Delegate<void()>::Of<&UIWindow::Close>(this));
  const auto goods = ItemTables().GetGoodsConfig(static_cast<uint32_t>(shown.ItemId));
  // From here on the row is needed. Without it the frame, element, skills and figure are left as
  // they are.
  if (!goods) return;
  m_frame->SetQuality(goods->Quality, UICommonCfg::GetItemTipsBgQualityImgName(goods->Quality));
  // This is the id of the pet or plant, not of the item. Whatever isn't marked as a pet is tried
  // as a plant, and an id found in neither table adds nothing more.
  const int32_t id = goods->Func.ArrFuncParam[0];
  if (goods->Func.FuncValue == GOODS_FUNCTYPE_PET) {
    if (const auto pet = PetTables().GetPetBaseCfg(static_cast<uint32_t>(id))) ShowPet(*pet);
  } else if (const auto plant = PlantTables().GetPlantConfig(id)) {
    // Just plants can be granted here, by the plant id found above and not by the item id.
    m_grant->Grants("addplant", id);
    ShowPlant(*plant);
  }
}

// Shared by plants and pets, since both rows have MagicType, Quality and TitleTag. The quality
// picture comes from the caller because its choice differs: pets and normal plants share one set,
// hybrids have their own.
template <class Row>
void PlantItemTipsUI::ShowKind(const Row& row, const std::string& qualityPicture) {
  constexpr int32_t kElementPicture = 21001167;
  UISpriteHelper::SetSprite(m_imgAttrBg, G::R(kElementPicture, row.MagicType));
  UISpriteHelper::SetSprite(m_imgQuality, qualityPicture);
  m_textQuality->SetText(UICommonCfg::GetQualityName(static_cast<int32_t>(row.Quality)));
  m_attrTypeItem->ShowElement(static_cast<int32_t>(row.MagicType));
  m_textAttrTag->SetText(PlantUIHelper::GetTitleTags(row.TitleTag));
}

// Shows what the plant is and can do, whether or not the player has it. The skills listed are
// those of the plant's table; the player's own data just goes along to each skill item.
void PlantItemTipsUI::ShowPlant(const ResDef::PlantConfig& plant) {
  const auto quality = static_cast<int32_t>(plant.Quality);
  ShowKind(plant, IsNormal(plant) ? UICommonCfg::GetPlantQualityImgNameJ(quality)
                                  : UICommonCfg::GetHybridPlantQualityImgNameK(quality));
  // The grid picture is the shape from the row, so a plant without one hides the grid.
  m_imgGrid->SetActive(!plant.BoxShape.empty());
  UISpriteHelper::SetSprite(m_imgGrid, plant.BoxShape);
  AudioSys::GameMgr().PlayPlantWordAudio(plant.PlantID);
  // Null without a current player. The skills are still listed then, and each item gets null as
  // the plant's data.
  const Ref<PlantData> owned = CurPlayer() ? CurPlayer()->PlantDataMgr->GetPlantData(plant.PlantID) : nullptr;
  const auto& skills = PlantTables().GetAllUnlockBuildIDFeats(plant.PlantID);
  // An empty list hides the whole block, so no blank area is left where skills would be.
  m_tfSkills->SetActive(!skills.empty());
  ShowAll(m_skillItems, skills, m_tfSkills, m_itemSkill,
          [&](auto& item, auto& skill) { item.Init(owned, skill, false, true); });
  ShowFigure(*this, m_actorModel, m_tfModel, {.Model = plant.ModelID, .Order = 7});
}

// The counterpart of ShowPlant. It fills the same widgets, including m_skillItems, and hides the
// grid, which has no picture for a pet.
void PlantItemTipsUI::ShowPet(const ResDef::PetBaseConfig& pet) {
  ShowKind(pet, UICommonCfg::GetPlantQualityImgNameJ(pet.Quality));
  m_imgGrid->SetActive(false);
  const Ref<PetData> owned = PetDataMgr::Instance().GetPetData(pet.PetID);
  const auto& skills = PetTables().GetPetSkillUnlockCfgs(pet.PetID);
  m_tfSkills->SetActive(!skills.empty());
  ShowAll(m_skillItems, skills, m_tfSkills, m_itemSkill, [&](auto& item, auto& skill) {
    // A pet the player doesn't have is shown as inactive with 0 stars. One that he has but that
    // isn't active keeps its real stars.
    item.InitPetSkill(owned && owned->IsActive, owned ? owned->PetStar : 0, skill, true);
  });
  // The model, its scale and its offset come from a separate row. Without that row no figure is
  // shown, but the rest of the tip stays complete.
  if (const auto look = PetTables().GetPetShowCfg(pet.PetID)) {
    ShowFigure(*this, m_actorModel, m_tfModel,
               {.Model = look->ModelID,
                .Scale = look->ItemShowScale,
                .At = {look->ItemShowPosXOffset, look->ItemShowPosYOffset},
                .Order = 7});
  }
}
