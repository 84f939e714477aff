// The windows beside the page of mastery: a skill's next level, a breakthrough, and all that the gun gives.
#include "config/rows/build.h"
#include "config/rows/fashion.h"
#include "config/rows/gun.h"
#include "features/role/guns/mastery.h"
#include "game/event/IGunUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/guns/gun_data_mgr.h"
#include "game/player/guns/gun_net_mgr.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/gun_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/gun.h"
#include "ui/attr/attr_helper.h"
#include "ui/effect/replay.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_actor_widget.h"

// --- what levels and skills give

List<AttrRowData> AttributesOf(int32_t gunLevel) {
  List<AttrRowData> rows;
  Ptr<const ResDef::GunLevelConfig> level = GunTables().GetGunLevelConfig(gunLevel);
  if (!level) return rows;
  for (const ResDef::ResAttrImpactData& attr : level->ImpactData) {
    auto info = attr.DataType > 0 ? AttrHelper::GetAttrDisplayInfo(attr) : std::nullopt;
    if (info) rows.push_back({.Icon = info->iconName, .Name = info->attrName, .Value = "+" + info->strVal});
  }
  return rows;
}

Ptr<const ResDef::BuildConfig> BuildOf(Ptr<const ResDef::GunSkillConfig> skill) {
  return skill ? SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(skill->BuildID)) : nullptr;
}
std::string TextOf(const ResDef::BuildConfig& build) { return Format(build.Desc, build.DescVal); }

// --- a skill's next level

void WeaponMasteryUpSkillUI::BindMemberProperty() {
  m_skill = CreateWidget<SkillItem>(m_itemTopSkill);
  m_cost = CreateWidget<PlantUpLvCostItem>(m_itemCost);
}
void WeaponMasteryUpSkillUI::RegisterEvent() {
  AddUIEvent<&WeaponMasteryUpSkillUI::UpdateGunData>(IGunUI_Event::UpdateGunData);
}

void WeaponMasteryUpSkillUI::Init(int32_t skillId, int32_t skillLv) {
  constexpr int32_t kLevel = 20290010, kHighest = 21150148;
  m_row = GunTables().GetGunSkillConfig(skillId, skillLv);
  if (!m_row) return;
  m_textCurLv->SetText(G::R(kLevel, skillLv));
  if (auto build = BuildOf(m_row)) {
    m_skill->Init(build, true, false, true);
    m_textCurDesc->SetText(TextOf(*build));
  }
  m_textNextLv->SetText(G::R(kLevel, skillLv + 1));
  if (auto next = BuildOf(GunTables().GetGunSkillConfig(skillId, skillLv + 1)))
    m_textNextDesc->SetText(TextOf(*next));
  m_cost->Show({.Item = m_row->CostItemID, .Needed = m_row->CostItemCnt, .InFull = true});

  const bool canRise = skillLv < GunTables().GetGunMaxSkillLevel(skillId);
  for (Handle<Node> node : {m_goCost, m_goTopArrow, m_goCenterArrow, m_goNext}) node->SetActive(canRise);
  m_textNextLv->SetActive(canRise);
  UISpriteHelper::SetSprite(m_btnUp->GetNode()->Get<Image>(), canRise ? "btn_gold" : "btn_grey");
  m_textUp->SetText(G::R(canRise ? texts::kLevelUp : kHighest));
}

void WeaponMasteryUpSkillUI::OnClickUpBtn() {
  constexpr int32_t kMissing = 21150143;
  if (!m_row || !CurPlayer() || m_row->SkillLevel >= GunTables().GetGunMaxSkillLevel(m_row->SkillID)) return;
  if (!ActorHelper::CheckItemEnough(m_row->CostItemID, m_row->CostItemCnt, true)) return ShowTip(kMissing);
  GunNetMgr::Instance().GunSkillUpLevelReq(m_row->SkillID);
}

void WeaponMasteryUpSkillUI::UpdateGunData() {
  if (!m_row) return;
  const int32_t level = GunData().GetGunSkillLv(m_row->SkillID);
  if (level != m_row->SkillLevel) RefreshEff();
  Init(m_row->SkillID, level);
}
void WeaponMasteryUpSkillUI::RefreshEff() {
  Replay(m_effects[0], EffShengWuUpStar, m_tfEffSkill);
  Replay(m_effects[1], EffShengWuUpLevel, m_tfEffSkill);
  Replay(m_effects[2], EffShengWuLevelChange1, m_tfEffLevel);
  Replay(m_effects[3], EffShengWuLevelChange2, m_tfEffLevel);
  Replay(m_effects[4], EffShengWuMsgChange1, m_tfEffDesc);
}

// --- a breakthrough

void WeaponMasteryBreakSuccUI::OnCreate() {
  constexpr int32_t kBroken = 21960015;
  CreateUIEffect(EffShengWuTuPo, m_tfEffTitle);
  CreateUIEffect(EffJingJieBreakLvUp, m_tfEffLvUp);
  CreateUIEffect(EffJingJieBreakLvDown, m_tfEffLvDown);
  m_textTitle->SetText(G::R(kBroken));
  m_weaponModel = CreateWidgetByType<UIActorWidget>(m_goModel);
}

void WeaponMasteryBreakSuccUI::Init(int32_t oldLv, int32_t newLv) {
  Ptr<const ResDef::GunLevelConfig> oldRow = GunTables().GetGunLevelConfig(oldLv);
  Ptr<const ResDef::GunLevelConfig> newRow = GunTables().GetGunLevelConfig(newLv);
  if (!oldRow || !newRow || !CurPlayer()) return;
  List<AttrRowData> gains;
  for (size_t i = 0; i < static_cast<size_t>(oldRow->ImpactData.Count()); ++i) {
    auto old = AttrHelper::GetAttrDisplayInfo(oldRow->ImpactData[i]);
    auto now = AttrHelper::GetAttrDisplayInfo(newRow->ImpactData[i]);
    if (oldRow->ImpactData[i].DataType == 0 || !old) continue;
    gains.push_back({.Icon = old->iconName,
                     .Name = old->attrName,
                     .Value = "+" + old->strVal,
                     .Next = now ? "+" + now->strVal : ""});
  }
  ShowGains(gains);
  m_textOldLv->SetText(Format("{0}", oldLv));
  m_textNewLv->SetText(Format("{0}", newLv));
  m_weaponModel->UpdateWeaponModel(
      static_cast<ResDef::RoleBodyType>(CurPlayer()->BodyType),
      CurPlayer()->FashionData->GetWearingFashionIdByFashionType(ResDef::FashionType::GunFashionType));
  const int32_t skill = newRow->UnlockSkill;
  ShowSkill(BuildOf(GunTables().GetGunSkillConfig(skill, GunData().GetGunSkillLv(skill))));
}
// --- all that the gun gives

void WeaponMasteryPropertyUI::OnCreate() {
  ShowAll(m_baseList, AttributesOf(GunData().GetGunLv()), m_rectAllProperty, m_itemAttr);
  std::vector<std::string> skills;
  const Ref<net::CSNotifyGunData>& gun = GunData().GetData();
  for (uint32_t i = 0; gun && i < gun->SkillCnt; ++i) {
    const net::CSGunSkillEntry& skill = *gun->SkillList[i];
    if (auto build = BuildOf(GunTables().GetGunSkillConfig(skill.SkillID, skill.SkillLv)))
      skills.push_back(TextOf(*build));
  }
  ShowTexts(*this, m_specialList, m_rectSpecialProperty, m_itemDesc, skills);
}
