/*
 * Shows one skill row as a card; OnCreate makes the icon widget that Init fills, so it has to run
 * first.
 */
#include "ui/plant_item/box_skill_item.h"

#include "base/format.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

void BoxSkillItem::OnCreate() {
  constexpr uint32_t kLeft = 72, kRight = 73, kNewLabel = 88;
  CreateUIEffect(kLeft, m_tfEffSkill1);
  CreateUIEffect(kRight, m_tfEffSkill2);
  CreateUIEffect(kNewLabel, m_goNew);
  m_skillItem = CreateWidget<SkillItem>(m_itemSkill);
}

void BoxSkillItem::Init(Ptr<const ResDef::BuildConfig> build) {
  // Without a row the card stays as it was.
  if (!build) return;
  m_skillItem->Init(build, true, false, true);
  m_textName->SetText(build->Name);
  // Desc is a pattern that DescVal is put into.
  m_textDesc->SetText(Format(build->Desc, build->DescVal));
  UISpriteHelper::SetSprite(m_imgBg,
                            UICommonCfg::GetSkillBoxQualityImgName(static_cast<int32_t>(build->ShowQuality)));
}
