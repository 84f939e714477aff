/*
 * Fills a plant card from a player's record or from a bare plant ID. Both ways take the plant's
 * config row and end in ShowPlant, which draws name, picture, frame, element, shape and stars and
 * may fade the card in. The record also feeds the level block, which game events later redraw
 * alone. Refreshing resets what a caller may have changed, such as the cover, so those changes
 * come after it.
 */
#include "ui/plant_card/plant_card_item.h"

#include "base/format.h"
#include "base/number.h"
#include "config/rows/fashion.h"
#include "config/rows/plant.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IPlantUI.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/plant_item/star_row.h"
#include "ui/style/ui_common_cfg.h"

// The handler reads the record that the card holds, so the events need to bring no data, and it
// does nothing on a card that never got a record.
void PlantCardItem::RegisterEvent() {
  RefreshOn<&PlantCardItem::SetLvGroupInfo>(
      IPlantUI_Event::RefreshPlayerPlantData, IPlantUI_Event::RefreshPlantUpStarData,
      IPlantUI_Event::RefreshPlantUpLvData, IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}

// Goes by the config row, which a refresh without a record leaves in place: a card that showed 102
// and was then emptied still answers 102.
int32_t PlantCardItem::PlantID() const { return m_curPlantCfg ? m_curPlantCfg->PlantID : 0; }

// --- which plant

void PlantCardItem::RefreshData(const Ref<PlantData>& data) { RefreshData(data, data ? data->GetFashionID() : 0); }
void PlantCardItem::RefreshData(const Ref<PlantData>& data, uint32_t fashionID) {
  CanvasGroup& group = *m_go->Get<CanvasGroup>();
  // Emptying only makes the card transparent. The running fade has to stop first, or it would go
  // on raising the alpha.
  if (!data) {
    Tween::Cancel(m_go.Get());
    group.Alpha = 0;
    return;
  }
  // Asked before the member is overwritten. The same record on a visible card is redrawn without
  // another fade; after an emptying the alpha is 0, so even the same plant fades in again.
  bool isNew = data != m_curPlantData || group.Alpha == 0;
  m_curPlantData = data;
  m_fashionID = fashionID;
  m_curPlantCfg = data->PlantCfg;
  m_goNormalLvBg->SetActive(data->IsNormal());
  m_goHybridLvBg->SetActive(data->IsHybrid() && data->IsActive);
  m_goLock->SetActive(!data->IsActive);
  SetLvGroupInfoActive(data->IsActive);
  // Has to precede SetLvGroupInfo, which passes the wish on to the arrow. A caller that wants no
  // arrow says so after the refresh.
  m_isArrowWanted = true;
  SetLvGroupInfo();
  if (m_curPlantCfg) ShowPlant(isNew);
}

// SetLvGroupInfo isn't called here, so both level backgrounds and the arrow are switched off
// directly. SetTechLvTxtManually can bring the hybrid's background back, but only after this call.
// An ID without a config row stops before ShowPlant.
void PlantCardItem::RefreshData(int32_t plantID, uint32_t fashionID) {
  m_fashionID = fashionID;
  m_goNormalLvBg->SetActive(false);
  m_goHybridLvBg->SetActive(false);
  m_goCanLvUp->SetActive(false);
  m_goLock->SetActive(false);
  SetLvGroupInfoActive(true);
  m_curPlantCfg = PlantTables().GetPlantConfig(plantID);
  if (!m_curPlantCfg) return;
  ShowPlant(true);
  OnSetLongPressCdShow(false);
}

void PlantCardItem::ShowPlant(bool isNew) {
  constexpr float kFade = 0.4f;
  m_textName->SetText(m_curPlantCfg->Name);
  ShowPicture();
  ShowQuality();
  ShowAttrType(static_cast<int32_t>(m_curPlantCfg->MagicType), true);
  m_imgShape->SetActive(!m_curPlantCfg->BoxShape.empty());
  UISpriteHelper::SetSprite(m_imgShape, m_curPlantCfg->BoxShape);
  ShowStars(*this, m_starItemList, m_tfStarNode,
            m_curPlantData ? static_cast<uint32_t>(m_curPlantData->PlantStar) : 0);
  m_goIsFight->SetActive(m_curPlantData && m_curPlantData->IsNormal() && m_curPlantData->CheckIsInFightPlan());
  SetSpPlant(m_curPlantCfg->SPType == 1);
  SetShowMaskCheck(false);
  if (!isNew) return;
  CanvasGroup& group = *m_go->Get<CanvasGroup>();
  // An older fade ends before the alpha goes to 0, so that no two fades work on one group.
  Tween::Cancel(m_go.Get());
  group.Alpha = 0;
  Tween::Fade(&group, 1, kFade).Unscaled().Start();
}

// --- its parts

void PlantCardItem::ShowAttrType(int32_t magicType, bool isShow) {
  std::string icon = UICommonCfg::GetSkillMagicTypeImgName(magicType);
  // An element without an icon name hides the display even if `isShow` is true.
  m_goAttrDisplay->SetActive(isShow && !icon.empty());
  UISpriteHelper::SetSprite(m_imgAttr, icon);
}

// The cards of the best plants have a burning frame: normal plants always, hybrids once the player owns them.
void PlantCardItem::ShowQuality() {
  auto quality = static_cast<int32_t>(m_curPlantCfg->Quality);
  bool isNormal = IsNormal(*m_curPlantCfg);
  m_imgQlty->SetActive(isNormal);
  m_imgHybridPlantQlty->SetActive(!isNormal);
  UISpriteHelper::SetSprite(isNormal ? m_imgQlty : m_imgHybridPlantQlty,
                            isNormal ? UICommonCfg::GetPlantQualityImgName(quality, true)
                                     : UICommonCfg::GetHybridPlantQualityImgName(quality, true));
  UISpriteHelper::SetSprite(m_imgBtmQlty, isNormal ? UICommonCfg::GetPlantQualityBtmImgName(quality)
                                                   : UICommonCfg::GetHybridPlantQualityBtmImgName(quality));
  bool burns = quality == COLOR_RED;
  // A hybrid without a record counts as not owned, so it doesn't burn.
  bool isOwnHybrid = IsHybrid(*m_curPlantCfg) && m_curPlantData && m_curPlantData->IsActive;
  m_tfEffectRoot->SetActive(burns && isNormal);
  m_tfRedEff->SetActive(burns && isOwnHybrid);
  // Each effect is made when it is first needed and then kept; later refreshes just switch its
  // root on or off.
  if (burns && isNormal && !m_redNormal) m_redNormal = CreateUIEffect(EffHongCardEffect, m_tfEffectRoot);
  if (burns && isOwnHybrid && !m_redHybrid) m_redHybrid = CreateUIEffect(EffRedHybridPlant, m_tfRedEff);
}

// A skin's model is taken only if the skin belongs to this plant. Skin 0, an unknown skin, another
// plant's skin or an empty path lead to the plant's own model.
static std::string ModelPath(const ResDef::PlantConfig& plant, uint32_t skinId) {
  FashionConfigMgr& skins = FashionTables();
  auto skin = skinId != 0 ? skins.GetFashionConfig(skinId) : nullptr;
  std::string path;
  if (skin && static_cast<int32_t>(skin->FashionPlantID) == plant.PlantID) {
    path = skins.GetPlantFashionCardModelPath(static_cast<int32_t>(skinId));
  }
  return path.empty() ? plant.CardModelPath : path;
}
void PlantCardItem::ShowPicture() {
  bool moves = m_curPlantCfg->ShowCardAnim == 1;
  CardPicture{.Picture = m_curPlantCfg->CardIcon,
              .Model = moves ? ModelPath(*m_curPlantCfg, m_fashionID) : "",
              .Scale = m_curPlantCfg->CardModeScale,
              .At = {0, m_curPlantCfg->CardModeMoveY}}
      .Show(*this, m_imgIcon, m_tfModelNode, m_model);
}

// --- its level, and what the next one needs

void PlantCardItem::SetLvGroupInfo() {
  if (!m_curPlantData) return;
  const PlantData& plant = *m_curPlantData;
  SetNeedLvUpArrowShow(m_isArrowWanted);
  if (plant.IsHybrid()) return m_textTechLv->SetText(G::R(21001181, plant.PlantLevel));
  bool isHighest = plant.PlantLevel >= plant.PlantMaxLevel;
  int32_t needed = plant.IsNormalPlantUpStar() ? plant.CurStarMaxChipNum() : plant.CurLvMaxChipNum();
  // With 2 chips of 4 needed the bar stands at 0.5. A need of 0 can't be divided by and gives an
  // empty bar; at the highest level the bar is full whatever the chips are.
  float part = needed > 0 ? static_cast<float>(plant.ChipNum) / static_cast<float>(needed) : 0;
  m_sliderLvChip->SetValue(isHighest ? 1 : part);
  m_textChipVal->SetText(isHighest ? G::R(21001111) : G::R(21001133, plant.ChipNum, needed));
  m_textLv->SetText(Format("{0}", plant.PlantLevel));
}
// Keeps the wish apart from the result: the arrow also needs a plant that can gain a level or a
// star, and later events check that again without losing the wish.
void PlantCardItem::SetNeedLvUpArrowShow(bool isShow) {
  m_isArrowWanted = isShow;
  m_goCanLvUp->SetActive(isShow && m_curPlantData &&
                         (m_curPlantData->IsCanUpLv() || m_curPlantData->IsCanUpStar()));
}
void PlantCardItem::SetTechLvTxtManually(int32_t techLv) {
  m_goHybridLvBg->SetActive(true);
  m_textTechLv->SetText(G::R(21001181, techLv));
}

// --- touched

void PlantCardItem::SetShowMaskCheck(bool isShow) {
  m_goIsInPlan->SetActive(isShow);
  IsCanNotClick = isShow;
}

// Starting and ending a hold both cancel the earlier tween first, so a hold that was let go
// doesn't reach `act`.
void PlantCardItem::OnSetLongPressCdShow(bool isShow, float cdTime, Delegate<void(Handle<PlantCardItem>)> act) {
  Tween::Cancel(std::exchange(m_press, 0));
  m_imgPressLoad->FillAmount = 0;
  m_goPressing->SetActive(isShow);
  if (!isShow) return;
  auto fill = Delegate<void(float)>::Fn(this, [this](float part) { m_imgPressLoad->FillAmount = part; });
  auto done = Delegate<void()>::Fn(this, [this, act = std::move(act)] {
    // The bar is put away before `act` runs, so a new hold that `act` starts isn't cleared by this
    // one.
    OnSetLongPressCdShow(false);
    act(this);
  });
  m_press = Tween::Value(m_go.Get(), 0, 1, cdTime, fill).Done(done).Start();
}
