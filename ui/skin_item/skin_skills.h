// What skins can do.
#pragma once

#include "game/player/skins/fashion_info.h"
#include "ui/plant_item/skill_item.h"
#include "ui/skin_item/skin_item_ui.h"
#include "ui/window/ui_window_widget.h"

namespace ResDef {
struct XianFaBaseConfig;
}

// Opens the window with the skin's skills at every star. Weapons have two skills: their own and a helping one.
void ShowSkinSkills(const FashionInfo& skin, bool own, bool helping);

// The skill of one star. Weapons have two: one that helps in each plan, and their own (`isExcSkill`).
struct SkinSkillDetailWidget : Bound<SkinSkillDetailWidget, SkinSkillDetailWidgetView, UIWindowWidget> {
  using StarRow = Ptr<const ResDef::FashionUpStarConfig>;
  void InitWidget(const FashionInfo& fashionInfo, StarRow upStarConfig, bool isExcSkill, bool showArrow);
  // Described in the words of the star's row, in place of those of the skill's row.
  void InitWidgetSpecial(const FashionInfo& fashionInfo, StarRow upStarConfig, bool isExcSkill, bool showArrow);
  void InitWidget(Ptr<const ResDef::XianFaBaseConfig> baseCfg);  // a spell of the first level
  void SetUnlockState(bool isUnlock);

 private:
  void ShowTag(bool isWeapon, bool isExcSkill);
  void ShowSkill(uint32_t buildId, bool isUnlock);
  Handle<SkillItem> m_skill;
};

struct WeaponSkinPageSkillWidget
    : Bound<WeaponSkinPageSkillWidget, WeaponSkinPageSkillWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  // The skill at the skin's present star, or at the star of the given row.
  void InitWidget(const Ref<FashionInfo>& info, Ptr<const ResDef::FashionUpStarConfig> upStarCfg = nullptr);

  void OnClickLeftBtn() { View(false); }
  void OnClickSkillItemBtn() { View(false); }
  void OnClickRightBtn() { View(true); }

 private:
  void View(bool isOwn);
  Ref<FashionInfo> m_curSelectFashion;
  Handle<SkillItem> m_skillItem;
  Handle<SkinSkillDetailWidget> m_excSkillWidget;
};
