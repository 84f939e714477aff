#include "ui/plant_item/skill_item.h"

#include "client/tables/config_managers.h"
#include "core/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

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

void SkillItem::Init(const Ref<PlantData>& plant, Ptr<const ResDef::PlantUnlockConfig> row, bool hybridText,
                     bool detailTap) {
  if (!plant || !row) return;
  // The skill itself, else that of the plant which grows from it, else one that only helps.
  auto find = [](int32_t id) {
    return id >= 1 ? SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(id)) : nullptr;
  };
  BuildRow build = find(row->UnlockBuildID);
  if (!build && row->UnlockBuildID >= 1) build = find(row->UnlockHybridPlantID);
  bool isPassive = row->UnlockPassiveBuildID > 0;
  if (!build && row->UnlockBuildID < 1) build = find(row->UnlockPassiveBuildID);
  if (!build) return;
  m_shown = {build, build->DescVal, plant->PlantLevel >= row->Level, isPassive, row->PlantID};
  ShowBuild(build, true, m_shown.IsUnlock);
  if (!m_shown.IsUnlock) SetDesc(G::R(hybridText ? 21001050 : 21001051, row->Level));
  SetBeiDongSkillIconVisiable(isPassive);
  BindDetail(detailTap);
}

void SkillItem::Init(uint32_t buildId, bool detailTap, bool showName, bool unlock) {
  Init(SkillConfigMgr::Instance().GetBuildConfig(buildId), detailTap, showName, unlock);
}

void SkillItem::Init(BuildRow build, bool detailTap, bool showName, bool unlock) {
  if (!build) return;
  m_shown = {build, build->DescVal, unlock, false, 0};
  ShowBuild(build, showName, unlock);
  SetBeiDongSkillIconVisiable(false);
  BindDetail(detailTap);
}

void SkillItem::Init(BuildRow build, Tap tap, int32_t index, bool showName, bool unlock) {
  if (!build) return;
  Init(build, false, showName, unlock);
  auto id = static_cast<int32_t>(build->BuildID);
  BindClickEvent(Click::Fn(this, [tap, id, index](Handle<SkillItem>) { tap(id, index); }));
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
  const WindowClass* window = FindWindowClass("FashionSkillDetailUI");
  Handle<UIWindow> shown = window ? window->Show(UISys::Mgr(), false, {}) : nullptr;
  if (auto* detail = dynamic_cast<ShowsSkill*>(shown.Get())) detail->ShowSkill(m_shown);
}

void SkillItem::SetUnlockState(bool unlock, bool showPadlock) {
  m_goLock->SetActive(!unlock);
  m_goLockIcon->SetActive(!unlock && showPadlock);
}

void SkillItem::SetDesc(std::string_view text) {
  SetSkillNameActive(true);
  m_textDesc->SetText(text);
}
