// The skills that a new chapter brings, one card after another.
#include "features/battle/after/after_battle.h"
#include "features/battle/after/after_battle_ui.h"
#include "game/event/ILevelUI.h"
#include "game/event/game_event.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/skill_config_mgr.h"
#include "ui/button/ui_button.h"
#include "ui/plant_item/box_skill_item.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

struct UnlockChapterSkilltUI : Bound<UnlockChapterSkilltUI, UnlockChapterSkilltUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    CreateUIEffect(kVines, m_tfEffect);
    GoOnByAnyTap(Delegate<void()>::Of<&UnlockChapterSkilltUI::Close>(this));
  }
  void OnAsked(const std::vector<int32_t>& builds) override {
    constexpr int32_t kSysSoundPlayerSkillAppear = 224;
    constexpr float kInterval = 0.3f;
    UIButton::PlaySound(kSysSoundPlayerSkillAppear);
    m_builds = builds;
    m_next = 0;
    EndTimer(m_timer);
    m_timer = EveryReal<&UnlockChapterSkilltUI::ShowNext>(
        "Create One BattleGetBoxSkillItem After BattleGetBoxSkillUI Show!", kInterval);
  }
  void OnDestroy() override { GameEvent::Get<ILevelUI>().OnUnlockChapterResultUIClose(); }

 private:
  static constexpr uint32_t kVines = 139;

  void ShowNext() {
    if (m_next == m_builds.size()) return EndTimer(m_timer);
    const auto build = SkillConfigMgr::Instance().GetBuildConfig(static_cast<uint32_t>(m_builds[m_next++]));
    if (build) CreateWidgetByPrefab<BoxSkillItem>(m_itemSkill, m_tfContent)->Init(build);
  }

  std::vector<int32_t> m_builds;
  size_t m_next = 0;
  Handle<GameTimer> m_timer;
};

void RegisterChapterSkills() { RegisterWindows<UnlockChapterSkilltUI>(); }
