#include "features/battle/skill_offer/skill_offer.h"

#include "battle/record/player_records.h"
#include "client/battle/core/battle_core_sys.h"
#include "features/battle/hud/battle_hud.h"
#include "features/battle/skill_offer/box_skills.h"
#include "features/battle/skill_offer/build_fetter.h"
#include "features/battle/skill_offer/chapter_skills.h"
#include "features/battle/skill_offer/level_up_skills.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "ui/window/window_classes.h"

using BattleCore::RandomBuildNormalData;

void SkillOfferUIController::RegUIMessage() {
  using Self = SkillOfferUIController;
  GameEvent::AddListener<&Self::ShowRandomSkillUI>(IBattleUI_Event::ShowRandomSkillUI, this);
  GameEvent::AddListener<&Self::OnDropSkillBox>(IBattleLogicEvent_Event::OnDropSkillBox, this);
  GameEvent::AddListener<&Self::OnBattleLeft>(IBattleUI_Event::CloseAllBattleUI, this);
  GameEvent::AddListener<&Self::CloseOffers>(IBattleLogicEvent_Event::OnBattleFinish, this);
}

// Offers are numbered anew in each battle, so their windows and what is known of them end with it.
void SkillOfferUIController::OnBattleLeft(bool) {
  CloseOffers();
  m_shownBoxes.clear();
}
void SkillOfferUIController::CloseOffers() {
  UISys::Mgr().CloseWindow<BattleLvUpRandomSkillUI>();
  UISys::Mgr().CloseWindow<BattleGetBoxSkillUI>();
  UISys::Mgr().CloseWindow<BattleChapterRandomSkillUI>();
}

// The other kind, three stars to choose from, has a window of its own in the feature of those chapters.
void SkillOfferUIController::ShowRandomSkillUI(const RandomBuildNormalData* offer) {
  enum { RandomSelect = 1, DropBox, RandomSelectAll };
  switch (offer->SelectSkillType) {
    case RandomSelect:
    case DropBox:
      // The battle of a team goes on, and tells of it again: his taps count meanwhile.
      if (const auto open = UISys::Mgr().GetWindow<BattleLvUpRandomSkillUI>()) return open->RefreshUI(*offer);
      return UISys::Mgr().ShowNoTweenWindow<BattleLvUpRandomSkillUI>(
          [offer](Handle<BattleLvUpRandomSkillUI> window) { window->RefreshUI(*offer); });
    case RandomSelectAll:
      return UISys::Mgr().ShowNoTweenWindow<BattleChapterRandomSkillUI>(
          [offer](Handle<BattleChapterRandomSkillUI> window) { window->UpdateRandomSkillData(*offer); });
    default: return;
  }
}

// The battle tells of a box until it hears that its skills are learned. The player sees them once.
void SkillOfferUIController::OnDropSkillBox(const RandomBuildNormalData* box) {
  if (!m_shownBoxes.insert(box->GID).second) return ShownBattle().LearnAllRandomSkill(box->GID);
  UISys::Mgr().ShowNoTweenWindow<BattleGetBoxSkillUI>(
      [box](Handle<BattleGetBoxSkillUI> window) { window->RefreshUI(*box); });
}

void InGame_skill_offer() {
  RegisterComponent<BattleLvUpRandomSkillAnimData>();
  RegisterWindows<BattleLvUpRandomSkillUI, BattleGetBoxSkillUI, BattleFirstPassBoxInfoUI,
                  BattleChapterRandomSkillUI>();
  AddController<SkillOfferUIController>();
  AddHudWidget<BattleBuildFetterWidget>(kEveryMode, HudPlace::MonsterWarning);
}
