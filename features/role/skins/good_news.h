// A window that celebrates a new or better skin or gun:
//
//   struct FashionActiveUI : Bound<FashionActiveUI, FashionActiveUIView, GoodNews<FashionActiveUI>> { ... };
//   window FashionActiveUI : GoodNews           its layout
#pragma once

#include "base/format.h"
#include "config/rows/build.h"
#include "config/rows/fashion.h"
#include "features/role/skins/good_news_ui.h"
#include "ui/attr/attr_row.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/plant_item/skill_item.h"
#include "ui/popup/celebration.h"
#include "ui/skin_item/fashion_card_item.h"

// The base depends on T, so the compiler doesn't look into it for plain names. That is why
// inherited members need this-> and CreateWidget needs the word template as well; m_gains is
// declared here and does without.
template <class T>
struct GoodNews : Bound<GoodNews<T>, GoodNewsView, Celebration<T>> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }

 protected:
  // Switches on the parts for name and stars itself. A window that never calls it leaves them as
  // they were.
  void ShowSkin(const ResDef::FashionConfig& skin, uint32_t star) {
    this->m_goName->SetActive(true);
    this->m_textName->SetText(skin.Name);
    this->template CreateWidget<PlantAttrTypeItem>(this->m_itemElement)
        ->ShowElement(static_cast<int32_t>(skin.MagicType));
    this->m_goStars->SetActive(true);
    this->template CreateWidget<FashionStarNode>(this->m_itemStarNode)->RefreshStar(star, true);
  }
  void ShowGains(const List<AttrRowData>& gains) {
    this->ShowAll(m_gains, gains, this->m_tfAttrs, this->m_itemAttr);
  }
  // Without a skill the place for it is hidden.
  void ShowSkill(Ptr<const ResDef::BuildConfig> skill) {
    // Set in both directions, so a place hidden by an earlier call comes back when there is a
    // skill.
    this->m_goSkill->SetActive(static_cast<bool>(skill));
    if (!skill) return;
    this->template CreateWidget<SkillItem>(this->m_itemSkill)->Init(skill, true, false, true);
    this->m_textSkillName->SetText(skill->Name);
    // Desc is a pattern, and DescVal supplies the values for its placeholders.
    this->m_textSkillDesc->SetText(Format(skill->Desc, skill->DescVal));
  }

 private:
  std::vector<Handle<AttrRow>> m_gains;
};
