// One of the skills that a battle offers, as a card.
#pragma once

#include "config/rows/build.h"
#include "features/battle/skill_offer/skill_offer_ui.h"
#include "ui/effect/replay.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/plant_item/skill_item.h"

struct BattleLvUpRandomSkillUIItem : Bound<BattleLvUpRandomSkillUIItem, BattleLvUpRandomSkillUIItemView,
                                           UIEventItem<BattleLvUpRandomSkillUIItem>> {
  void BindMemberProperty() override { m_skillItem = CreateWidget<SkillItem>(m_itemSkill); }
  void RegisterEvent() override;
  void Init(uint32_t buildId);  // an unknown one changes nothing
  uint32_t Quality() const { return m_build ? m_build->ShowQuality : 0; }
  bool IsForPlants() const;

  void SetActiveAnimGo(bool isActive) { m_goAnim->SetActive(isActive); }
  void PlayAppearAnim();
  void PlayReRand();  // the card is turned over
  void PlayClickEff();
  void HideAnimEff();

 private:
  void ShowDescription();
  void ShowFetter();
  void ShowPlant();
  void ShowPlantCount();

  Ptr<const ResDef::BuildConfig> m_build;
  int32_t m_plantId = 0;  // whose number it shows
  Handle<SkillItem> m_skillItem;
  Handle<CommHeadItem> m_commHeadItem;
  Handle<UIEffectGo> m_effIcon, m_effFrame, m_effReRand;
};
