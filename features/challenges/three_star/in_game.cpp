// What the game learns of the chapters that earn stars: windows, buttons, red points.
#include "battle/record/player_records.h"
#include "features/challenges/three_star/three_star_battle.h"
#include "features/challenges/three_star/three_star_windows.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/IThreeStarUI.h"
#include "game/event/game_event.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

// Turns events into windows, so that other code can open them without knowing their classes.
// Windows are shown asynchronously, and the data for each is handed over in a callback once the
// window exists.
class ThreeStarUIController : public IUiController {
 public:
  void RegUIMessage() override {
    using Self = ThreeStarUIController;
    GameEvent::AddListener<&Self::OpenChallengeUI>(IThreeStarUI_Event::OpenChallengeUI, this);
    GameEvent::AddListener<&Self::OpenChapterDetailUI>(IThreeStarUI_Event::OpenChapterDetailUI, this);
    GameEvent::AddListener<&Self::OpenPlanErrorTip>(IThreeStarUI_Event::OpenPlanErrorTip, this);
    GameEvent::AddListener<&Self::ShowRandomSkillUI>(IBattleUI_Event::ShowRandomSkillUI, this);
    // An offer belongs to a running battle, so its window must go both when the battle UI is
    // closed and when the battle finishes.
    GameEvent::AddListener<&Self::OnBattleLeft>(IBattleUI_Event::CloseAllBattleUI, this);
    GameEvent::AddListener<&Self::CloseOffer>(IBattleLogicEvent_Event::OnBattleFinish, this);
  }

 private:
  void OpenChallengeUI() { UISys::Mgr().ShowFullWindowAsync<ThreeStarChallengeUI>(); }
  // The chapter ID is captured by value, as the callback may run after this method has returned.
  void OpenChapterDetailUI(int32_t chapterID) {
    UISys::Mgr().ShowWindowAsync<ThreeStarChapterDetailUI>([=](auto window) { window->InitUI(chapterID); });
  }
  void OpenPlanErrorTip(int32_t chapterID, Ref<Boxed<List<int32_t>>> stars) {
    UISys::Mgr().ShowWindowAsync<ThreeStarPlanErrorTip>(
        [&](auto window) { window->InitTip(chapterID, stars->Value); });
  }
  // Offers of other kinds have windows of their own, in the room skill_offer.
  void ShowRandomSkillUI(const BattleCore::RandomBuildNormalData* offer) {
    constexpr int32_t kSeveral = 4;
    // Other listeners may answer the same event, so an offer of another kind is left alone and not
    // treated as an error.
    if (offer->SelectSkillType != kSeveral) return;
    UISys::Mgr().ShowNoTweenWindow<ThreeStarSelectSkillUI>([=](auto window) { window->InitUI(*offer); });
  }
  // The window also closes when the stage begins anew, as offers are numbered from 1 again then.
  void OnBattleLeft(bool) { CloseOffer(); }
  void CloseOffer() { UISys::Mgr().CloseWindow<ThreeStarSelectSkillUI>(); }
};

// The windows must be registered for the controller to show them by type. The result pages are
// tied to the chapter type, with the page for a victory first and the one for a defeat second.
void InGame_three_star() {
  constexpr auto kMode = ResDef::ChapterType::CHAPTER_TYPE_THREE_STAR;
  RegisterWindows<ThreeStarChallengeUI, ThreeStarChapterDetailUI, ThreeStarPlanErrorTip, ThreeStarSelectSkillUI,
                  ThreeStarChallengeSaoDangUI>();
  AddController<ThreeStarUIController>();
  AddResultPage(kMode, MakePage<ThreeStarWinResultPage>, MakePage<ThreeStarLoseResultPage>);
}
