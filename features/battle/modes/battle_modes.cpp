// What only some modes show in the window of a battle.
#include "features/battle/hud/battle_hud.h"
#include "features/battle/modes/battle_emoji.h"
#include "features/battle/modes/boss_widgets.h"
#include "features/battle/modes/duel.h"
#include "features/battle/modes/element_buff.h"
#include "features/battle/modes/relay_status.h"
#include "features/battle/modes/short_tips.h"
#include "features/battle/modes/star_and_league.h"
#include "features/battle/modes/touch_move.h"
#include "features/battle/modes/wave_modes.h"
#include "game/event/IBattleUI.h"
#include "game/event/IPvpUI.h"
#include "ui/window/window_classes.h"

using Mode = ResDef::ChapterType;

namespace {
struct BattleModesUIController : IUiController {
  using Self = BattleModesUIController;
  void RegUIMessage() override {
    GameEvent::AddListener<&Self::ShowEmoji>(IBattleUI_Event::OnShowBattleEmojiUI, this);
    GameEvent::AddListener<&Self::CloseEmoji>(IBattleUI_Event::OnCloseBattleEmojiUI, this);
    GameEvent::AddListener<&Self::ShowDuelStart>(IPvpUI_Event::ShowBattlePvpStartUI, this);
  }
  void ShowEmoji(uint8_t) { UISys::Mgr().ShowNoTweenWindow<BattleEmojiUI>(); }
  void CloseEmoji() { UISys::Mgr().CloseWindow<BattleEmojiUI>(); }
  void ShowDuelStart() { UISys::Mgr().ShowNoTweenWindow<BattlePvpStartFightUI>(); }
};
}  // namespace

void InGame_battle_modes() {
  RegisterWindows<BattleEmojiUI, BattlePvpStartFightUI, CutLevelUI, MonsterIntroduceUI>();
  AddController<BattleModesUIController, RelayBattleUIController>();
  AddHudWidget<BattleMainDebugWidget>(kEveryMode, HudPlace::OtherInfo);
  AddHudWidget<BattleMainHideWaveTip>(kEveryMode, HudPlace::OtherInfo);
  AddHudWidget<BattleBuffTipWidget>(kEveryMode, HudPlace::OtherInfo);
  AddHudWidget<BattleMechanicsTipsWidget>(kEveryMode, HudPlace::Mechanics);
  AddHudWidget<BattleBagWidget>(kEveryMode, HudPlace::Bag);
  AddHudWidget<BattleTeamUIWidget>(Mode::CHAPTER_TYPE_TEAM_WORK, HudPlace::OtherInfo);
  AddHudWidget<BattleReplicaWidget>(Mode::CHAPTER_TYPE_REPLICA, HudPlace::OtherInfo);
  AddHudWidget<BattleWorldBossWidget>(Mode::CHAPTER_TYPE_WORLD_BOSS, HudPlace::OtherInfo);
  AddHudWidget<BattleElementTowerWidget>(Mode::CHAPTER_TYPE_ELEMENT_TOWER, HudPlace::OtherInfo);
  AddHudWidget<BattleMainThreeStarWidget>(Mode::CHAPTER_TYPE_THREE_STAR, HudPlace::OtherInfo);
  AddHudWidget<BattleCrossWorldBossWidget>(Mode::CHAPTER_TYPE_CROSS_WORLD_BOSS, HudPlace::OtherInfo);
  AddHudWidget<BattleWorldBossWidget>(Mode::CHAPTER_TYPE_CROSS_WORLD_BOSS, HudPlace::OtherInfo);
  AddHudWidget<BattleBossInfoWidget>(Mode::CHAPTER_TYPE_CROSS_WORLD_BOSS, HudPlace::BossInfo);
  AddHudWidget<BattlePvpWidget>(Mode::CHAPTER_TYPE_PVP, HudPlace::OtherInfo);
  AddHudWidget<BattleTeamHellWidget>(Mode::CHAPTER_TYPE_TEAM_HELL, HudPlace::OtherInfo);
  AddHudWidget<BattleTeamUIWidget>(Mode::CHAPTER_TYPE_TEAM_HELL, HudPlace::OtherInfo);
  AddHudWidget<BattleLeagueBossWidget>(Mode::CHAPTER_TYPE_LEAGUE_BOSS, HudPlace::OtherInfo);
  AddHudWidget<BattleTouchMove>(Mode::CHAPTER_TYPE_COBRAND_DRIFT, HudPlace::OtherInfo);
}
