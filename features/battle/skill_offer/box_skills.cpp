#include "features/battle/skill_offer/box_skills.h"

#include "base/number.h"
#include "battle/record/player_records.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/build.h"
#include "config/rows/chapter.h"
#include "engine/effects/clips.h"
#include "engine/motion/tween.h"
#include "engine/ui/camera.h"
#include "features/battle/skill_offer/skill_offer.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/skill_config_mgr.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

// --- The box

ModalType BattleGetBoxSkillUI::GetModalType() {
  return ShownBattle().IsTeamBattle() ? ModalType::TransparentHaveClose : ModalType::NormalHaveClose;
}

void BattleGetBoxSkillUI::OnCreate() {
  constexpr int32_t kSysSoundPlayerSkillAppear = 224;
  constexpr int32_t kWoman = 2;
  if (CurPlayer()) {
    const bool isWoman = ToInt(CurPlayer()->BodyType) == kWoman;
    UISpriteHelper::SetSprite(m_imgActor, isWoman ? "fight_jnlw_nv" : "fight_jnlw_nan");
  }
  CreateUIEffect(EffectGetSkillUITitle_Leaf, m_tfEffTitle1);
  CreateUIEffect(EffectGetSkillUITitle_FontFadeOut, m_tfEffTitle2);
  CreateUIEffect(EffectGetSkillUITitle_Star, m_tfEffTitle3);
  CreateUIEffect(EffectGetSkillUITitle, m_tfEffDengPao);
  UIButton::PlaySound(kSysSoundPlayerSkillAppear);
  m_imgSkip->SetActive(false);
  m_goSkipTip->SetActive(false);
  if (!ShownBattle().IsTeamBattle()) return;
  constexpr float kSize = 0.78f, kHigher = 300;
  m_rectContainer->Scale = {kSize, kSize, 1};
  m_rectContainer->GetRect()->Anchored.y += kHigher;
  m_goImgMask->SetActive(true);
  m_goTitle->SetActive(false);
  m_goTip->SetActive(false);
}

void BattleGetBoxSkillUI::OnDestroy() {
  m_pause.LetGo();
  if (m_gid != 0) ShownBattle().LearnAllRandomSkill(m_gid);
}

void BattleGetBoxSkillUI::RefreshUI(const BattleCore::RandomBuildNormalData& box) {
  constexpr float kDelay = 0.25f;
  GameEvent::Get<IBattleUI>().OnSkillBoxUIShow();
  m_pause.Hold();
  m_gid = box.GID;
  m_builds.assign(box.BuildIDs.begin(), box.BuildIDs.end());
  m_shown = 0;
  RemoveUnuseItem(m_lines, 0);
  EndTimer(m_createOneSkillItemTimer);
  EndTimer(m_createSkillItemTimer);
  m_createSkillItemTimer =
      AfterReal<&BattleGetBoxSkillUI::BeginShow>("BattleGetBoxSkillUI_starShowSkillDealyTimer!", kDelay);
}

void BattleGetBoxSkillUI::BeginShow() {
  constexpr float kInterval = 0.15f;
  m_createSkillItemTimer = nullptr;
  ShowNext();
  m_createOneSkillItemTimer =
      EveryReal<&BattleGetBoxSkillUI::ShowNext>("BattleGetBoxSkillUI_showNextSkillDealyTimer", kInterval);
}

// Shows the next skill of the box. An unknown skill has no line.
void BattleGetBoxSkillUI::ShowNext() {
  if (m_shown >= m_builds.size()) return ShowEnd();
  const auto build = SkillConfigMgr::Instance().GetBuildConfig(m_builds[m_shown++]);
  if (!build) return;
  m_lines.push_back(CreateWidgetByPrefab<BoxSkillItem>(m_itemSkill, m_tfSkillContent));
  m_lines.back()->Init(build);
}

void BattleGetBoxSkillUI::ShowEnd() {
  constexpr float kDelay = 0.3f;
  EndTimer(m_createOneSkillItemTimer);
  EndTimer(m_delayCloseTimer);
  m_delayCloseTimer = AfterReal<&BattleGetBoxSkillUI::HideSkipAnim>("SkipAnimDelayClose", kDelay);
  m_goSkipTip->SetActive(true);
}

void BattleGetBoxSkillUI::OnClickSkipAnimBtn() {
  constexpr float kAtOnce = 999;
  if (!m_createSkillItemTimer) return;
  EndTimer(m_createSkillItemTimer);
  m_createSkillItemTimer = nullptr;
  for (Clips* clips : m_rectContainer->GetAll<Clips>()) clips->Speed = kAtOnce;
  while (m_shown < m_builds.size()) ShowNext();
  ShowEnd();
}

void BattleGetBoxSkillUI::OnClickSkipBtn() {
  m_isSkip = !m_isSkip;
  m_imgSkip->SetActive(m_isSkip);
  SaveSetting(SystemSaveData::isSkipSkillBoxUI, m_isSkip);
}

// --- The first victory

void BattleFirstPassBoxInfoUI::OnAsked(const std::vector<int32_t>& numbers) {
  if (numbers.size() < 2) return;
  const Vec2 tapped{static_cast<float>(numbers[0]), static_cast<float>(numbers[1])};
  RefreshUI(UISys::Mgr().GetCamera()->ScreenToWorld(tapped));
}

void BattleFirstPassBoxInfoUI::RefreshUI(Vec3 place) {
  constexpr float kSeconds = 0.3f, kLeft = 0.6f;
  if (const auto chapter = BattleSys::Instance().DataMgr.ShownChapter()) {
    ShowRewards(*this, m_rewardItems, chapter->FirstPassBootyID, m_tfContent, m_itemReward);
  }
  m_rectContent->SetWorldPosition(place - Vec3(kLeft, 0, 0));
  m_rectContent->Scale = {0, 0, 1};
  Tween::Scale(m_rectContent.Get(), {1, 1, 1}, kSeconds).Curve(Ease::OutBack).Unscaled().Start();
}
