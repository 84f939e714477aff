/*
 * Fills a card from a pet's data and offers the button that wakes the pet. Init keeps the pet,
 * lets RefreshUI draw all of it and then sets the mark for the plan asked about. A pet is awake,
 * ready to be woken or locked, and this decides whether stars, button or lock are seen. The red
 * point isn't part of this: the owner calls RefreshRedPoint after Init, as it goes by the pet kept
 * there.
 */
#include "ui/plant_card/pet_card_item.h"

#include "base/format.h"
#include "base/number.h"
#include "config/rows/pet.h"
#include "game/player/items/item_config_data.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/pets/pet_net_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

void PetCardItem::Init(uint32_t petID, uint32_t planType, bool showFightTips) {
  Init(PetDataMgr::Instance().GetPetData(petID), planType, showFightTips);
}
void PetCardItem::Init(const Ref<PetData>& data, uint32_t planType, bool showFightTips) {
  if (!data) return;
  m_petData = data;
  RefreshUI();
  // Without showFightTips the mark is switched off and the plan isn't looked at, so a card that is
  // used again loses an old mark.
  SetIsFightActive(showFightTips && PetDataMgr::Instance().CheckPetIsInFight(planType, data->PetId));
}
uint32_t PetCardItem::CurPetID() const { return m_petData ? m_petData->PetId : 0; }

void PetCardItem::SetLockActive(bool isLocked) {
  m_goLock->SetActive(isLocked);
  SetStarNodeActive(!isLocked);
}

void PetCardItem::RefreshUI() {
  const PetData& pet = *m_petData;
  auto quality = static_cast<int32_t>(pet.PetQuality);
  m_textName->SetText(pet.PetName);
  m_goLevel->SetActive(pet.IsActive);
  m_textLv->SetText(Format("{0}", pet.PetLevel));
  std::string element = UICommonCfg::GetSkillMagicTypeImgName(ToInt(pet.PetMagicType));
  m_goAttrDisplay->SetActive(!element.empty());
  UISpriteHelper::SetSprite(m_imgAttr, element);
  UISpriteHelper::SetSprite(m_imgQlty, UICommonCfg::GetPlantQualityImgName(quality, true));
  UISpriteHelper::SetSprite(m_imgBtmQlty, UICommonCfg::GetPlantQualityBtmImgName(quality, true));

  bool canActive = pet.CanActive();
  // The lock is for a pet that is neither awake nor ready to be woken. This call also shows the
  // stars of one that is ready, so SetStarNodeActive below has to come later to hide them until it
  // is awake.
  SetLockActive(!pet.IsActive && !canActive);
  SetCanActiveBtnActive(canActive);
  const auto row = pet.GetBaseConfig();
  // Other pets need the same eggs.
  if (const auto egg = canActive ? ItemConfigDataMgr::GetItemConfig(row->ActiveItemID) : nullptr) {
    // The price is the word for waking, the item's icon and the number needed. It is written only
    // while the pet can be woken and its item is known.
    constexpr int32_t kActivate = 21007050;
    m_textCost->SetText(Format("{0}<img={1}>{2}", G::R(kActivate), egg->IconName(), row->ActiveItemCnt));
  }
  // The next pet comes where he has just got one.
  UISys::Mgr().SetPaid(m_btnCanActive->GetNode(), canActive, std::to_string(CurPetID()));
  // Both effects are made once, the first time the card shows a pet that can be woken, and kept
  // for later pets.
  if (canActive && !m_canActive1) {
    m_canActive1 = CreateUIEffect(Eff_PET_CARD_CAN_ACTIVE_1, m_tfCanActiveEff1);
    m_canActive2 = CreateUIEffect(Eff_PET_CARD_CAN_ACTIVE_2, m_tfCanActiveEff2);
  }
  ShowStars(*this, m_starItemList, m_tfStarNode, pet.PetStar, StarRow::Five);
  SetStarNodeActive(pet.IsActive);

  auto look = pet.GetPetShowCfg();
  if (!look) return;
  // The picture is the pet's own, while the model and its placing come from the look; an empty
  // model path shows the picture. m_model lasts between calls, so the same path isn't loaded
  // again.
  CardPicture{.Picture = pet.CardIcon,
              .Model = look->PetModelPath,
              .Scale = look->ShowScale,
              .At = {look->ShowPosXOffset, look->ShowPosYOffset}}
      .Show(*this, m_imgIcon, m_tfModelNode, m_model);
}

void PetCardItem::RefreshRedPoint(bool isActive) {
  const PetDataMgr& pets = PetDataMgr::Instance();
  uint32_t id = CurPetID();
  // One of the three is enough. The id is checked first, so that the manager isn't asked about pet
  // 0.
  m_tfRedPoint->SetActive(isActive && id != 0 &&
                          (pets.CheckCanUpLv(id) || pets.CheckCanUpStar(id) || pets.CheckCanActive(id)));
}

void PetCardItem::OnClickCanActiveBtn() {
  // Asked again at the tap, since the pet's state may have changed after the card was drawn. This
  // only sends the request and redraws nothing.
  if (m_petData && m_petData->CanActive()) PetNetMgr::Instance().PetActiveReq(m_petData->PetId);
}

void BattlePetCardItem::Init(uint32_t petID) {
  PetCardItem::Init(petID);
  // Has to follow the base's Init, which shows the stars of a pet that is awake.
  SetStarNodeActive(false);
  // An unknown id on a new card leaves no pet, and so no quality to take a colour from.
  if (!CurPetData()) return;
  std::string color = UICommonCfg::GetQualityOutLineColorName(static_cast<int32_t>(CurPetData()->PetQuality));
  VqUIUitl::SetQexOutlineColor(m_textName->GetNode(), ReadColor(color));
}
