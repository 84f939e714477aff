// The page on which the player raises his gun, and the skills that it has unlocked.
#include "config/rows/build.h"
#include "config/rows/gun.h"
#include "features/role/guns/mastery.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IGunUI.h"
#include "game/player/guns/gun_data_mgr.h"
#include "game/player/guns/gun_net_mgr.h"
#include "game/tables/gun_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/gun.h"
#include "ui/look/ui_sprite_helper.h"

// --- skills

void WeaponMasterySkillItem::Refresh(const Row& row) {
  constexpr int32_t kUnlocksAt = 21150140;
  m_row = row;
  const int32_t level = GunData().GetGunSkillLv(row->UnlockSkill);
  Ptr<const ResDef::GunSkillConfig> skill = GunTables().GetGunSkillConfig(row->UnlockSkill, level);
  const bool isUnlocked = GunData().GetGunLv() >= row->Level;
  if (skill) {
    m_imgXianDing->SetActive(skill->IsLimit == 1);
    m_imgLevel->SetActive(skill->IsLimit != 1);
    UISpriteHelper::SetSprite(m_imgBG, skill->IsLimit != 0 ? "role_img_sx02" : "role_img_sx01");
    if (Ptr<const ResDef::BuildConfig> build = BuildOf(skill)) {
      m_skill->Init(build, true, false, true);
      m_textName->SetText(build->Name);
      m_textDesc->SetText(TextOf(*build));
    }
  }
  const bool hasNext = GunTables().GetGunSkillConfig(row->UnlockSkill, level + 1) != nullptr;
  m_textLevel->SetText(Format("{0}", level));
  m_textUnlock->SetActive(!isUnlocked);
  m_textUnlock->SetText(G::R(kUnlocksAt, row->Level));
  m_goMask->SetActive(!isUnlocked);
  m_btnUpLv->SetActive(isUnlocked && hasNext);
  m_tfRedPoint->SetActive(isUnlocked && hasNext && GunData().CanSkillUp(row->UnlockSkill));
}

void WeaponMasterySkillItem::OnClickUpLvBtn() {
  const int32_t skill = m_row->UnlockSkill, level = GunData().GetGunSkillLv(skill);
  if (!GunTables().GetGunSkillConfig(skill, level) || !GunTables().GetGunSkillConfig(skill, level + 1)) return;
  UISys::Mgr().ShowWindowAsync<WeaponMasteryUpSkillUI>(
      [&](Handle<WeaponMasteryUpSkillUI> window) { window->Init(skill, level); });
}

// --- the page

void WeaponMasteryPage::BindMemberProperty() {
  m_skills = CreateWidget<UILoopListViewWidget<WeaponMasterySkillItem>>(m_scrollSkill->GetNode());
}

void WeaponMasteryPage::RegisterEvent() {
  AddUIEvent<&WeaponMasteryPage::UpdateGunData>(IGunUI_Event::UpdateGunData);
  RefreshOn<&WeaponMasteryPage::Refresh>(IActorLogicEvent_Event::UpdateBagItemData);
  RefreshSoon<&WeaponMasteryPage::Refresh>();
}

// A step away from a break level is celebrated, also while another page is shown.
void WeaponMasteryPage::UpdateGunData() {
  const int32_t oldLv = std::exchange(m_level, GunData().GetGunLv());
  RefreshSoon<&WeaponMasteryPage::Refresh>();
  Ptr<const ResDef::GunLevelConfig> old = oldLv < m_level ? GunTables().GetGunLevelConfig(oldLv) : nullptr;
  if (!old || old->IsTuPo == 0) return;
  WeaponMasteryBreakSuccUI::Celebrate(
      [oldLv, newLv = m_level](WeaponMasteryBreakSuccUI& window) { window.Init(oldLv, newLv); });
}

void WeaponMasteryPage::Refresh() {
  m_level = GunData().GetGunLv();
  RefreshLevel();
  RefreshCosts();
  ShowAll(m_attrs, AttributesOf(m_level), m_tfAttr, m_itemAttr);
  m_skills->ShowAll(GunTables().GetSortGunLevelLearnSkillCfgList(), &WeaponMasterySkillItem::Refresh);
}

void WeaponMasteryPage::RefreshLevel() {
  constexpr int32_t kHighest = 21150144, kLevel = 21150145, kLevelAndBreak = 21150146;
  const bool hasNext = GunTables().GetGunLevelConfig(m_level + 1) != nullptr;
  Ptr<const ResDef::GunLevelConfig> breakRow = GunTables().GetCurOrNextBreakLevelConfig(m_level);
  const bool isAtBreak = breakRow && breakRow->Level == m_level;
  m_textLv->SetText(!hasNext                 ? G::R(kHighest)
                    : breakRow && !isAtBreak ? G::R(kLevelAndBreak, m_level, breakRow->Level)
                                             : G::R(kLevel, m_level));
  m_btnUpLv->SetActive(hasNext && !isAtBreak);
  m_btnBreak->SetActive(isAtBreak);
  m_textHighest->SetActive(!hasNext && !isAtBreak);
  m_textHighest->SetText(G::R(kHighest));
  const bool canRise = GunData().CanUpGunLevel(false);
  m_tfRedPoint->SetActive(canRise);
  m_tfBreakRed->SetActive(canRise);
}

void WeaponMasteryPage::RefreshCosts() {
  List<ResDef::ConsumeItemEntry> costs;
  if (Ptr<const ResDef::GunLevelConfig> row = GunTables().GetGunLevelConfig(m_level)) {
    std::copy_if(row->Consume.begin(), row->Consume.end(), std::back_inserter(costs),
                 [](const ResDef::ConsumeItemEntry& cost) { return cost.ItemID != 0; });
  }
  ShowAll(m_costs, costs, m_tfCostContent, m_itemCost, [&](auto& item, auto& cost) {
    item.Show({.Item = cost.ItemID, .Needed = cost.ItemCnt, .InFull = true});
  });
}

void WeaponMasteryPage::OnClickUpLvBtn() {
  if (GunData().CanUpGunLevel(true)) GunNetMgr::Instance().GunUpLevelReq();
}
void WeaponMasteryPage::OnClickTipBtn() {
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(21150142), G::R(20440009));
}
void WeaponMasteryPage::OnClickAttrBtn() { UISys::Mgr().ShowWindowAsync<WeaponMasteryPropertyUI>(); }
