// A skill as a card: its icon, its name and what it does. Battles and new chapters bring skills in such cards.
#pragma once

#include "config/rows/build.h"
#include "ui/plant_item/skill_item.h"

struct BoxSkillItem : Bound<BoxSkillItem, BoxSkillItemView, UIWindowWidget> {
  void OnCreate() override;
  void Init(Ptr<const ResDef::BuildConfig> build);

 private:
  Handle<SkillItem> m_skillItem;
};
