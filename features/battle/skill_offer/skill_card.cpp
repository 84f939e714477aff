#include "features/battle/skill_offer/skill_card.h"

#include "battle/actor/actor_types.h"
#include "battle/config/build.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "client/battle/core/battle_core_sys.h"
#include "core/language/ui_text_helper.h"
#include "engine/effects/clips.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/tables/battle_config_managers.h"
#include "game/tables/build_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/skill_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

// A team's battle goes on while the cards are open.
void BattleLvUpRandomSkillUIItem::RegisterEvent() {
  AddUIEvent<&BattleLvUpRandomSkillUIItem::ShowPlantCount>(IBattleLogicEvent_Event::OnPlayerPlantEntityCntChg);
}

void BattleLvUpRandomSkillUIItem::Init(uint32_t buildId) {
  const auto build = SkillConfigMgr::Instance().GetBuildConfig(buildId);
  if (!build) return;
  m_build = build;
  m_skillItem->Init(m_build, false, false, true);  // the card tells everything: a tap anywhere on it takes it
  m_textSkillName->SetText(m_build->Name);
  const int32_t quality = static_cast<int32_t>(m_build->ShowQuality);
  m_textSkillName->OutlineColor = ReadColor(UICommonCfg::GetBuildNameQualityOutline(quality, true));
  m_imgBkg->SetSprite(UICommonCfg::GetBuildQualityImgName(quality, true));
  m_imgSkillNameBg->SetSprite(UICommonCfg::GetBuildQualityNameBgImg(quality, true));
  ShowPlant();
  ShowDescription();
  ShowFetter();
}

bool BattleLvUpRandomSkillUIItem::IsForPlants() const {
  return m_build && m_build->ActorType == static_cast<int32_t>(BattleCore::ActorEntityType::ePlant);
}

// Lines break only where numbers and their signs stay together.
void BattleLvUpRandomSkillUIItem::ShowDescription() {
  constexpr float kAbovePlant = 92, kToTheEdge = 148;
  m_textDesc->GetNode()->GetRect()->SizeDelta.y = m_tfActor->ActiveSelf() ? kAbovePlant : kToTheEdge;
  const Vec2 size = m_textDesc->GetNode()->Size();
  const int32_t width = static_cast<int32_t>(size.x);
  const std::string text = Format(m_build->Desc, m_build->DescVal);
  m_textDesc->SetText(
      UITextHelper::GetFormatText(text, static_cast<int32_t>(m_textDesc->Size), width, width + 15));
  // These lines are made for the full size, and some are a letter too long. Where they don't fit, the text is
  // better without them.
  const TextShape& shape = m_textDesc->ShapeFor(size);
  const auto lines = 1 + std::ranges::count(m_textDesc->GetText(), '\n');
  if (shape.FontSize < m_textDesc->Size || std::ssize(shape.Lines) > lines) m_textDesc->SetText(text);
}

// The set of builds that the player collects, when this build would count towards it.
void BattleLvUpRandomSkillUIItem::ShowFetter() {
  constexpr int32_t kOfSet = 21210094;
  const BattleCore::GPSkillTempData* state =
      OwnBattlePlayer() ? OwnBattlePlayer()->m_GPSkillTempData.get() : nullptr;
  const auto set = state && state->m_buildFetterCfg
                       ? BuildFetterCfgMgr::Instance().GetBuildFetterCfg(state->m_buildFetterCfg->FetterID)
                       : nullptr;
  const bool counts =
      set && BuildFetterCfgMgr::Instance().CheckCurBuildIDIsValidInCond(set->BuildConLibID, m_build->BuildID) &&
      !state->m_fetterInCondBuilds.Contains(m_build->BuildID);
  m_goBuildFetterGroup->SetActive(counts);
  if (!counts) return;
  m_imgBuildFetterIcon->SetSprite(set->Icon);
  m_textBuildFetterName->SetText(G::R(kOfSet, set->Title));
}

// The plant that the skill is for, and how many of that kind stand on the field.
void BattleLvUpRandomSkillUIItem::ShowPlant() {
  const int32_t itemId = static_cast<int32_t>(m_build->RelevanceID);
  const auto item = itemId != 0 ? BattlePlantCfgMgr::Instance().GetItemCfg(itemId) : nullptr;
  const auto plant = item ? PlantTables().GetPlantConfig(item->LinkPlantID) : nullptr;
  const BattleCore::BattlePlayer* player = OwnBattlePlayer();
  const bool isShown = plant && player;
  m_tfActor->SetActive(isShown);
  m_textActorNum->SetActive(isShown);
  m_plantId = isShown ? item->LinkPlantID : 0;
  if (!isShown) return;
  if (!m_commHeadItem) m_commHeadItem = CreateWidgetByType<CommHeadItem>(m_tfActor);
  m_commHeadItem->RefreshPlantSimpleData(m_plantId);
  ShowPlantCount();
}

void BattleLvUpRandomSkillUIItem::ShowPlantCount() {
  const BattleCore::BattlePlayer* player = OwnBattlePlayer();
  if (!player || m_plantId == 0) return;
  m_textActorNum->SetText(Format("x{0}", player->m_plantMgr->GetFightPlantCount(m_plantId)));
}

void BattleLvUpRandomSkillUIItem::PlayAppearAnim() { m_goAnim->Get<Clips>()->SetTrigger("Appear"); }

void BattleLvUpRandomSkillUIItem::PlayReRand() {
  constexpr uint32_t kFlip = 87;
  m_goAnim->Get<Clips>()->SetTrigger("FanPai");
  Replay(m_effReRand, kFlip, m_tfEffFrame);
}

void BattleLvUpRandomSkillUIItem::PlayClickEff() {
  constexpr uint32_t kIcon = 85, kFrame = 86;
  Replay(m_effIcon, kIcon, m_skillItem->m_go);
  Replay(m_effFrame, kFrame, m_tfEffFrame);
}

void BattleLvUpRandomSkillUIItem::HideAnimEff() {
  for (const Handle<UIEffectGo>& effect : {m_effIcon, m_effFrame, m_effReRand}) {
    if (effect) effect->SetActive(false);
  }
}
