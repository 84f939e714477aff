#include "config/rows/function.h"
#include "features/role/guns/gun_windows.h"
#include "features/role/skins/skin_page.h"
#include "game/event/IGunUI.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/player/guns/gun_data_mgr.h"
#include "game/tables/common_effect_id.h"
#include "ui/effect/replay.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/window/window_classes.h"

static constexpr int32_t kMastery = static_cast<int32_t>(WeaponPageType::Mastery);

void WeaponUI::RegisterEvent() {
  SkinWindow::RegisterEvent();
  RefreshOn<&WeaponUI::ShowNews>(IGunUI_Event::UpdateGunData);
  AddUIEvent<&WeaponUI::OnUpGunLevelSucc>(IGunUI_Event::OnUpGunLevelSucc);
}

void WeaponUI::AddTabs() {
  constexpr float kBig = 1.5f;
  m_goModel->Scale = {kBig, kBig, kBig};
  m_weaponModel = CreateWidgetByType<UIActorWidget>(m_goModel);
  if (FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_WEAPON_MASTERY)) {
    AddTab<WeaponMasteryPage>(kMastery, 21150105, "role_yq_sj01", "role_yq_sj02");
  }
  AddSkinTabs<WeaponSkinPage>(static_cast<int32_t>(WeaponPageType::Skin),
                              static_cast<int32_t>(WeaponPageType::Skill), 21001310, "role_yq_wuqi01",
                              "role_yq_wuqi02");
}

void WeaponUI::ShowSkin(uint32_t skin) {
  if (!CurPlayer()) return;
  if (skin == 0) skin = CurPlayer()->FashionData->GetWearingFashionIdByFashionType(Type());
  m_weaponModel->UpdateWeaponModel(static_cast<ResDef::RoleBodyType>(CurPlayer()->BodyType), skin);
}

void WeaponUI::RefreshRedPoint() {
  SkinWindow::RefreshRedPoint();
  m_pages->SetTabRedNode(kMastery, GunData().CheckWeaponMasteryRed());
}

void WeaponUI::OnUpGunLevelSucc() {
  Replay(m_effDown, EffWeaponMasteryUpLevelEffBottom, m_tfEffDown);
  Replay(m_effUp, EffWeaponMasteryUpLevelEffTop, m_tfEffUp);
}

void InGame_guns() {
  RegisterWindows<WeaponUI, WeaponMasteryUpSkillUI, WeaponMasteryBreakSuccUI, WeaponMasteryPropertyUI>();
}
