// One spell: what it does at each level, and how the player gets or raises it.
#include <algorithm>

#include "config/rows/build.h"
#include "core/service/upcalls.h"
#include "features/role/spells/spell_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IAoShuUI.h"
#include "game/player/actor_helper.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/vq_ui_uitl.h"

namespace {
constexpr int32_t kLevel = 20741008;
}  // namespace

void AoShuEffectItem::ShowTag(int32_t effect) {
  m_textName->SetText(AoShuCfgMgr::GetAoShuEffectName(effect));
  const std::array<Color, 4> colors = AoShuCfgMgr::GetAoShuEffectGradientColors(effect);
  VqUIUitl::SetGradientColor(m_textName->GetNode(), colors[0], colors[1]);
  UISpriteHelper::SetSprite(m_imgBg, AoShuCfgMgr::GetAoShuEffectBgIconName(effect));
}
void AoShuHighAttrItem::ShowLevel(const ResDef::XianFaLevelUpConfig& level, bool isReached) {
  m_textLv->SetText(G::R(kLevel, level.Level));
  m_textDesc->SetText(level.Desc);
  m_imgLvBg->SetGray(!isReached);
  m_textDesc->Tint = isReached ? Color::Hex(0x3A2A4D) : Color::Hex(0x848484);
}

void AoShuDetailsUI::RegisterEvent() {
  RefreshOn<&AoShuDetailsUI::RefreshUI>(IAoShuUI_Event::OnAoShuDataUpdate,
                                        IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void AoShuDetailsUI::BindMemberProperty() {
  m_icon = CreateWidget<AoShuItemWidget>(m_itemAoShu);
  m_skill = CreateWidget<SkillItem>(m_itemSkill);
  m_video = CreateWidget<VideoBtnItem>(m_itemVideo);
  m_cost = CreateWidget<PlantUpLvCostItem>(m_itemCost);
  m_ways = CreateWidget<ItemWays>(m_itemWays);
  m_levels = CreateWidget<UILoopListViewWidget<AoShuHighAttrItem>>(m_scrollHighAttr->GetNode());
}
void AoShuDetailsUI::OnAsked(const std::vector<int32_t>& numbers) {
  m_spell = numbers.empty() ? nullptr : AoShuTables().GetAoShuBaseConfig(numbers[0]);
  m_isUnLock = numbers.size() > 1 && numbers[1] != 0;
  RefreshUI();
}

// A player who hasn't got the spell sees its first level.
void AoShuDetailsUI::RefreshUI() {
  if (!m_spell) return;
  const int32_t id = m_spell->XianFaID;
  const auto& levels = AoShuTables().GetAoShuLevelUpCfgs(id);
  const int32_t first = levels.empty() ? 1 : levels[0]->Level;
  m_level =
      m_isUnLock ? static_cast<int32_t>(AoShuData().GetUnLockAoShuEntryLevel(static_cast<uint32_t>(id))) : first;
  m_now = AoShuTables().GetAoShuLevelUpCfg(id, m_level);
  m_next = m_isUnLock ? AoShuTables().GetNextLevelCfg(id, m_level) : nullptr;
  ShowSpell();
  ShowSkill();
  ShowAttrs();
  ShowLevels();
  ShowCost();
}

void AoShuDetailsUI::ShowSpell() {
  constexpr int32_t kNameAndLevel = 20741007;
  constexpr float kSmall = 0.85f;
  m_icon->Init(m_spell, kSmall);
  m_textAoShuName->SetText(G::R(kNameAndLevel, m_spell->Name, m_level));
  std::vector<int32_t> tags;
  std::ranges::copy_if(m_spell->EffectArr, std::back_inserter(tags), [](int32_t tag) { return tag > 0; });
  ShowAll(m_tags, tags, m_tfEffectNode, m_itemEffect, &AoShuEffectItem::ShowTag);
}

void AoShuDetailsUI::ShowSkill() {
  const auto build =
      m_now ? SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(m_now->BuildID)) : nullptr;
  m_goSkill->SetActive(static_cast<bool>(build));
  m_textMp->SetText(Format("{0}", m_spell->CostMP));
  if (!build) return m_video->Show(false);
  m_skill->Init(build, true, false, true);
  m_textSkillLv->SetText(G::R(kLevel, m_level));
  m_textSkillDesc->SetText(Format(build->Desc, build->DescVal));
  m_video->InitVideoPath(m_spell->VideoPath, {m_now->BuildID});
}

void AoShuDetailsUI::ShowAttrs() {
  std::vector<AttrRowData> rows;
  for (size_t i = 0; m_now && i < static_cast<size_t>(m_now->ImpactData.Count()); ++i) {
    const auto& attr = m_now->ImpactData[i];
    const auto info = attr.DataType > 0 ? AttrHelper::GetAttrDisplayInfo(attr) : std::nullopt;
    if (!info) continue;
    const auto next = m_next ? AttrHelper::GetAttrDisplayInfo(m_next->ImpactData[i]) : std::nullopt;
    rows.push_back(
        {.Icon = info->iconName, .Name = info->attrName, .Value = info->strVal, .Next = next ? next->strVal : ""});
  }
  ShowAll(m_attrs, rows, m_tfBaseAttrNode, m_itemBaseAttr);
}

void AoShuDetailsUI::ShowLevels() {
  m_levels->ShowAll(AoShuTables().GetAoShuLevelUpCfgs(m_spell->XianFaID),
                    [this](AoShuHighAttrItem& row, Level level) {
                      row.ShowLevel(*level, !m_isUnLock || level->Level <= m_level);
                    });
}

void AoShuDetailsUI::ShowCost() {
  constexpr uint8_t kByItems = 2;
  m_goBottomButton->SetActive(m_isUnLock);
  m_goLimitLevel->SetActive(m_isUnLock && !m_next);
  m_btnUpLevel->SetActive(static_cast<bool>(m_next));
  const bool costsItems = m_next && m_now && m_now->LevelUpType == kByItems;
  m_cost->Show(costsItems);
  if (costsItems) m_cost->Show({.Item = static_cast<uint32_t>(m_now->CostItemID), .Needed = m_now->CostItemNum});
  if (m_isUnLock) return m_ways->Show(false);
  std::vector<uint32_t> ways;
  for (int32_t way : m_spell->GetWayID) {
    if (way > 0) ways.push_back(static_cast<uint32_t>(way));
  }
  m_ways->ShowWays(ways, Delegate<void()>::Of<&AoShuDetailsUI::LeaveForWay>(this));
}
void AoShuDetailsUI::LeaveForWay() {
  Upcall<IUiUpcalls>().CloseWindow("AoShuMainUI");
  Close();
}

void AoShuDetailsUI::OnClickUpLevelBtn() {
  if (!m_spell || !m_now) return;
  if (!ActorHelper::CheckItemEnough(static_cast<uint32_t>(m_now->CostItemID),
                                    static_cast<uint32_t>(m_now->CostItemNum), true))
    return;
  AoShuNetMgr::Instance().UpAoShuLevelReq(static_cast<uint32_t>(m_spell->XianFaID));
}
