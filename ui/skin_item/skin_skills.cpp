#include "ui/skin_item/skin_skills.h"

#include "base/format.h"
#include "config/rows/fashion.h"
#include "config/rows/skill_caster.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"
#include "ui/style/house.h"
#include "ui/window/open_window.h"

static Ptr<const ResDef::BuildConfig> BuildOf(uint32_t id) {
  return id != 0 ? SkillConfigMgr::Instance().GetBuildConfig(id) : nullptr;
}
static std::string Words(Ptr<const ResDef::BuildConfig> build) {
  return build ? Format(build->Desc, build->DescVal) : "";
}

void ShowSkinSkills(const FashionInfo& skin, bool own, bool helping) {
  OpenWindow("FashionSkillOverviewUI", {static_cast<int32_t>(skin.FashionID()), own, helping});
}

// --- the skill of one star

void SkinSkillDetailWidget::InitWidget(const FashionInfo& fashionInfo, StarRow upStarConfig, bool isExcSkill,
                                       bool showArrow) {
  m_goArrowImage->SetActive(showArrow);
  if (!upStarConfig) return;
  ShowTag(fashionInfo.FashionType() == ResDef::FashionType::GunFashionType, isExcSkill);
  ShowSkill(isExcSkill ? upStarConfig->ExcBuildID : upStarConfig->BuildID, fashionInfo.IsActive());
}

void SkinSkillDetailWidget::InitWidgetSpecial(const FashionInfo& fashionInfo, StarRow upStarConfig,
                                              bool isExcSkill, bool showArrow) {
  InitWidget(fashionInfo, upStarConfig, isExcSkill, showArrow);
  if (!upStarConfig) return;
  bool isWeapon = fashionInfo.FashionType() == ResDef::FashionType::GunFashionType;
  m_textSkillDesc->SetText(isExcSkill && isWeapon ? upStarConfig->ExtraWordDesc : upStarConfig->WordDesc);
}

void SkinSkillDetailWidget::InitWidget(Ptr<const ResDef::XianFaBaseConfig> baseCfg) {
  if (!baseCfg) return;
  m_goArrowImage->SetActive(true);
  m_imgTagDi->SetActive(false);
  auto level = AoShuTables().GetAoShuLevelUpCfg(baseCfg->XianFaID, 1);
  if (level && BuildOf(static_cast<uint32_t>(level->BuildID))) {
    ShowSkill(static_cast<uint32_t>(level->BuildID), true);
  }
}

void SkinSkillDetailWidget::ShowTag(bool isWeapon, bool isExcSkill) {
  m_imgTagDi->SetActive(isWeapon);
  if (!isWeapon) return;
  m_textTag->SetText(G::R(isExcSkill ? 21001052 : 21001053));
  VqUIUitl::SetQexOutlineColor(m_textTag->GetNode(), isExcSkill ? "ab4d14"_rgb : "1a4590"_rgb);
  UISpriteHelper::SetSprite(m_imgTagDi, isExcSkill ? "role_tag_zhuanshu" : "role_tag_xietong");
}

void SkinSkillDetailWidget::ShowSkill(uint32_t buildId, bool isUnlock) {
  Ptr<const ResDef::BuildConfig> build = BuildOf(buildId);
  if (!m_skill) m_skill = CreateWidgetByType<SkillItem>(m_tfSkillItem);
  m_skill->Init(build, true, false, isUnlock);
  m_textSkillName->SetText(build ? build->Name : "");
  m_textSkillDesc->SetText(Words(build));
}

void SkinSkillDetailWidget::SetUnlockState(bool isUnlock) {
  if (m_skill) m_skill->SetUnlockState(isUnlock, true);
}

// --- those of a weapon

void WeaponSkinPageSkillWidget::BindMemberProperty() {
  m_skillItem = CreateWidget<SkillItem>(m_itemSkill);
  m_excSkillWidget = CreateWidget<SkinSkillDetailWidget>(m_itemSkillWidget);
  m_textAttr->SetText(G::R(21001053));
}

// The common weapon shows the shot that a parameter names, and a weapon without a skill its own shot.
void WeaponSkinPageSkillWidget::InitWidget(const Ref<FashionInfo>& info,
                                           Ptr<const ResDef::FashionUpStarConfig> upStarCfg) {
  if (!info) return;
  m_curSelectFashion = info;
  const FashionConfigData& rows = info->FashionCfgData;
  bool isDefault = info->FashionID() == FashionUIHelper::GetDefalutWeaponFashionID();
  bool hasNoSkill = rows.FashionUpStarConfig && rows.FashionUpStarConfig->BuildID == 0;
  m_goNormal->SetActive(!isDefault && !hasNoSkill);
  m_goDefault->SetActive(isDefault || hasNoSkill);
  if (isDefault || hasNoSkill) {
    uint32_t id = rows.FashionConfig ? rows.FashionConfig->BuildID : 0;
    if (isDefault) {
      id = static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::DefaultWeaponBuildID));
    }
    Ptr<const ResDef::BuildConfig> build = BuildOf(id);
    m_textDefaultSkillName->SetText(build ? build->Name : "");
    m_textDefaultSkillDesc->SetText(Words(build));
    return;
  }
  if (!upStarCfg) upStarCfg = rows.FashionUpStarConfig;
  m_excSkillWidget->InitWidget(*info, upStarCfg, true, false);
  if (upStarCfg) m_skillItem->Init(BuildOf(upStarCfg->BuildID), false, false, info->IsActive());
}

void WeaponSkinPageSkillWidget::View(bool isOwn) {
  if (!m_curSelectFashion || m_curSelectFashion->FashionID() == FashionUIHelper::GetDefalutWeaponFashionID()) {
    return;
  }
  ShowSkinSkills(*m_curSelectFashion, isOwn, !isOwn);
}
