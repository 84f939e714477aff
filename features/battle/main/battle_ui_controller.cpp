#include "features/battle/main/battle_ui_controller.h"

#include "client/battle/control/battle_sys.h"
#include "engine/ui/camera.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/open_window.h"

std::span<const std::string_view> BattleUIController::Windows() {
  static constexpr std::string_view kWindows[] = {"BattleMainUI",
                                                  "BattleResultUI",
                                                  "BattlePauseUI",
                                                  "MonsterIntroduceUI",
                                                  "CutLevelUI",
                                                  "BattleLvUpRandomSkillUI",
                                                  "BattleAutoCombatUI",
                                                  "HpBarRoot",
                                                  "BattleEmojiUI",
                                                  "BattleTipsUI",
                                                  "BattleReliveUI",
                                                  "BattleScenarioUI",
                                                  "PvpTechDetailUI",
                                                  "BattleGetBoxSkillUI",
                                                  "PlantTipUI",
                                                  "BattleWishPoolTip",
                                                  "BattleWatchADUI",
                                                  "BattleSettingUI",
                                                  "BattlePlantTipUI",
                                                  "BattleChapterRandomSkillUI",
                                                  "ThreeStarSelectSkillUI",
                                                  "BattleFirstPassBoxInfoUI",
                                                  "BattleChapterMechanicsUI",
                                                  "BattlePvpStartFightUI",
                                                  "BattleResultDataUI",
                                                  "SuperWelfareMainUI"};
  return kWindows;
}

void BattleUIController::RegUIMessage() {
  using Self = BattleUIController;
  GameEvent::AddListener<&Self::ShowBattlePauseUI>(IBattleUI_Event::ShowBattlePauseUI, this);
  GameEvent::AddListener<&Self::ShowEndBattleConfirmUI>(IBattleUI_Event::ShowEndBattleConfirmUI, this);
  GameEvent::AddListener<&Self::ShowBattleAutoCombatUI>(IBattleUI_Event::ShowBattleAutoCombatUI, this);
  GameEvent::AddListener<&Self::ShowBattleFirstPassBoxInfoUI>(IBattleUI_Event::ShowBattleFirstPassBoxInfoUI, this);
  GameEvent::AddListener<&Self::CloseAllBattleUI>(IBattleUI_Event::CloseAllBattleUI, this);
}

// Nobody can stop a duel: one can only give it up.
void BattleUIController::ShowBattlePauseUI() {
  if (ShownBattle().IsDuel()) return ShowEndBattleConfirmUI();
  OpenWindow("BattlePauseUI");
}

void BattleUIController::ShowBattleAutoCombatUI() { OpenWindow("BattleAutoCombatUI"); }

// The window takes a place on the screen, the event tells one in the world of the user interface.
void BattleUIController::ShowBattleFirstPassBoxInfoUI(Vec3 btnPos) {
  const Vec2 place = UISys::Mgr().GetCamera()->WorldToScreen(btnPos);
  OpenWindow("BattleFirstPassBoxInfoUI",
             {static_cast<int32_t>(std::lround(place.x)), static_cast<int32_t>(std::lround(place.y))});
}

void BattleUIController::ShowEndBattleConfirmUI() {
  constexpr int32_t kLeave = 20360029, kLoseDuel = 21150175;
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_content = TextConfigMgr::GetText(ShownBattle().IsDuel() ? kLoseDuel : kLeave);
  question->m_contentVLayTop = question->m_contentVLayBtm = 80;
  question->m_oneLineWidth = 446;
  question->SetClickAction(1, Delegate<void()>::Of<&BattleUIController::EndBattle>(this));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}

// The battle goes on behind the question whether to give up, and may be over by now. Without a result on the
// screen the player waits for the next floor of a tower, perhaps as long as the connection is lost: then he
// leaves.
void BattleUIController::EndBattle() {
  BattleSys& battle = BattleSys::Instance();
  if (battle.IsOver()) {
    if (!UISys::Mgr().GetUIWindowByType("BattleResultUI")) battle.LeaveNextStage();
    return;
  }
  battle.StopBattle(true);
  GameEvent::Get<IBattleUI>().CloseAllBattleUI(true);
}

void BattleUIController::CloseAllBattleUI(bool isLeaving) {
  if (!isLeaving) return;
  for (std::string_view window : Windows()) UISys::Mgr().CloseWindow(window);
}
