#include "ui/plant_item/skill_item.h"

#include "base/number.h"
#include "config/rows/build.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "config/rows/plant_weapon.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

void SkillIconSys::AddIconComponent(SkillIconType type, Handle<Node> trans) {
  switch (type) {
    case SkillIconType::Passive: m_componentList.Add<SkillIconPassiveComponent>(*this, ToInt(type), trans); break;
    case SkillIconType::Home: m_componentList.Add<SkillIconHomeComponent>(*this, ToInt(type), trans); break;
    case SkillIconType::Hybrid: m_componentList.Add<SkillIconHybridComponent>(*this, ToInt(type), trans); break;
    case SkillIconType::SkillPro:
      m_componentList.Add<SkillIconSkillProComponent>(*this, ToInt(type), trans);
      break;
    case SkillIconType::None:
    case SkillIconType::AllType: break;
  }
  m_componentList.Each([](IconWidget& mark) { mark.InitState(); });
}

void SkillIconSys::SetAllComponentsActive(bool isActive) {
  m_componentList.Each([isActive](IconWidget& mark) { mark.SetVisible(isActive); });
}

void SkillIconSys::SetStateByType(SkillIconType type, bool state) {
  if (Handle<IconWidget> mark = m_componentList.Find(ToInt(type))) mark->SetVisible(state);
}

void SkillItem::OnCreate() {
  using enum SkillIconType;
  for (SkillIconType type : {Hybrid, Home, Passive, SkillPro}) AddIconComponent(type, m_tfCom);
  SetAllComponentsActive(false);
  UICommonCfg::SetAreaTypeFit(m_textDesc, true, true);
}

static SkillItem::BuildRow BuildOf(int64_t id) {
  return id >= 1 ? SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(id)) : nullptr;
}

void SkillItem::Init(const Ref<PlantData>& plant, Ptr<const ResDef::PlantUnlockConfig> row, bool hybridText,
                     bool detailTap) {
  if (!plant || !row) return;
  // The plant's own active skill, else the hybrid that this row unlocks, else its passive skill.
  BuildRow build = BuildOf(row->UnlockBuildID);
  if (!build && row->UnlockBuildID >= 1) build = BuildOf(row->UnlockHybridPlantID);
  if (!build && row->UnlockBuildID < 1) build = BuildOf(row->UnlockPassiveBuildID);
  // A row with both shows the active skill.
  const bool isPassive = row->UnlockBuildID < 1 && row->UnlockPassiveBuildID >= 1;
  ShowPlantSkill(build, *row, static_cast<int32_t>(plant->PlantLevel), isPassive, hybridText, detailTap);
}

void SkillItem::Init(const PlantUnlockBuildConfig& skill, bool hybridText, bool detailTap, bool replaceBuild) {
  if (!skill.unlockConfig) return;
  int32_t id = replaceBuild ? Features().ReplacingBuild(skill.buildId) : skill.buildId;
  const bool isPassive = skill.buildId == skill.unlockConfig->UnlockPassiveBuildID;
  ShowPlantSkill(BuildOf(id), *skill.unlockConfig, skill.plantLevel, isPassive, hybridText, detailTap);
}

void SkillItem::ShowPlantSkill(BuildRow build, const ResDef::PlantUnlockConfig& row, int32_t plantLevel,
                               bool isPassive, bool hybridText, bool detailTap) {
  m_unlocks = &row;
  if (!build) return;
  m_shown = {build, build->DescVal, plantLevel >= static_cast<int32_t>(row.Level), isPassive, row.PlantID, ""};
  ShowBuild(build, true, m_shown.IsUnlock);
  if (!m_shown.IsUnlock) SetDesc(G::R(hybridText ? 21001050 : 21001051, row.Level));
  SetBeiDongSkillIconVisiable(isPassive);
  BindDetail(detailTap);
}

void SkillItem::Init(Ptr<const ResDef::PlantUnlockConfig> row, bool detailTap, bool showName, bool unlock) {
  if (!row) return;
  Ref<PlantData> plant = CurPlayer() ? CurPlayer()->PlantDataMgr->GetPlantData(row->PlantID) : nullptr;
  if (plant) unlock = plant->PlantLevel >= row->Level;
  bool isPassive = row->UnlockPassiveBuildID >= 1;
  Init(BuildOf(isPassive ? row->UnlockPassiveBuildID : row->UnlockBuildID), detailTap, showName, unlock);
  if (!unlock) m_textDesc->SetText(G::R(21001051, row->Level));
  m_unlocks = row;
  m_shown.IsPassive = isPassive;
  m_shown.PlantId = row->PlantID;
  SetBeiDongSkillIconVisiable(isPassive);
}

void SkillItem::Init(Ptr<const ResDef::PlantUnlockConfig> row, Tap tap, int32_t index) {
  if (!row) return;
  Init(row, false, false, true);
  BindTap(row->UnlockPassiveBuildID >= 1 ? row->UnlockPassiveBuildID : row->UnlockBuildID, std::move(tap), index);
}

void SkillItem::InitPetSkill(bool isActive, uint32_t star, Ptr<const ResDef::PetSkillUnlockConfig> row,
                             bool detailTap, bool forceUnlock) {
  constexpr uint8_t kAtHome = 1;
  if (!row) return;
  bool unlock = forceUnlock || (isActive && star >= row->UnlockStar);
  BuildRow build = BuildOf(row->BuildID);
  Init(build, detailTap, true, unlock);
  if (!unlock) SetDesc(row->UnlockStar != 0 ? G::R(21170009, row->UnlockStar) : build ? build->Name : "");
  SetHomeIconVisiable(row->skillType == kAtHome);
}

void SkillItem::InitWeaponSkill(bool isActive, int32_t star, Ptr<const ResDef::PlantExclusiveStarConfig> row,
                                bool forceUnlock) {
  if (!row) return;
  bool unlock = forceUnlock || (isActive && star >= row->Star);
  bool isPassive = row->IsPassiveSkill != 0;
  Init(BuildOf(row->UnLockBuildId), true, true, unlock);
  if (!unlock) SetDesc(!isPassive && row->Star > 0 ? G::R(21170009, row->Star) : G::R(21210014));
  m_shown.IsPassive = isPassive;
  m_shown.Description = unlock ? row->ExcSkillDesc : Colored(House::Done, row->ExcSkillDesc);
  SetBeiDongSkillIconVisiable(isPassive);
  SetSkillProIconVisiable(row->UnLockBuildId != 0 && row->replaceBuildId != 0);
}

void SkillItem::Init(uint32_t buildId, bool detailTap, bool showName, bool unlock) {
  Init(SkillConfigMgr::Instance().GetBuildConfig(buildId), detailTap, showName, unlock);
}

void SkillItem::Init(BuildRow build, bool detailTap, bool showName, bool unlock) {
  if (!build) return;
  m_unlocks = nullptr;
  m_shown = {build, build->DescVal, unlock, false, 0, ""};
  ShowBuild(build, showName, unlock);
  SetBeiDongSkillIconVisiable(false);
  BindDetail(detailTap);
}

void SkillItem::Init(BuildRow build, Tap tap, int32_t index, bool showName, bool unlock) {
  if (!build) return;
  Init(build, false, showName, unlock);
  BindTap(static_cast<int32_t>(build->BuildID), std::move(tap), index);
}

void SkillItem::BindTap(int32_t buildId, Tap tap, int32_t index) {
  BindClickEvent(Click::Fn(this, [tap, buildId, index](Handle<SkillItem>) { tap(buildId, index); }));
}

void SkillItem::Init(std::string_view icon, int32_t quality, bool unlock, bool showName) {
  UISpriteHelper::SetSprite(m_imgIcon, icon);
  UISpriteHelper::SetSprite(m_imgBg, UICommonCfg::GetSkillQualityBgImgName(quality));
  UISpriteHelper::SetSprite(m_imgKuang, UICommonCfg::GetSkillQualityFrameImgName(quality));
  SetSkillNameActive(showName);
  SetUnlockState(unlock, true);
  SetBeiDongSkillIconVisiable(false);
}

void SkillItem::ShowBuild(BuildRow build, bool showName, bool unlock) {
  Init(build->Icon, static_cast<int32_t>(build->ShowQuality), unlock, showName);
  m_textDesc->SetText(unlock ? build->Name : "");
}

void SkillItem::BindDetail(bool detailTap) {
  if (detailTap) BindClickEvent<&SkillItem::OnClickDetail>(this);
}

void SkillItem::ShowDetailTipUI() {
  if (auto* detail = OpenWindowWith<ShowsSkill>("FashionSkillDetailUI")) detail->ShowSkill(m_shown);
}

void SkillItem::SetUnlockState(bool unlock, bool showPadlock) {
  m_goLock->SetActive(!unlock);
  m_goLockIcon->SetActive(!unlock && showPadlock);
}

void SkillItem::SetDesc(std::string_view text) {
  SetSkillNameActive(true);
  m_textDesc->SetText(text);
}
