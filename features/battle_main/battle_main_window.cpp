#include "features/battle_main/battle_main_window.h"

#include <algorithm>
#include <cmath>

#include "battle/actor/actor_entity.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "client/actor/actor_manager.h"
#include "client/battle/control/battle_sys.h"
#include "engine/effects/gains.h"
#include "engine/motion/tween.h"
#include "engine/ui/event_trigger.h"
#include "features/battle_main/gold_drops.h"
#include "features/battle_main/merge_board.h"
#include "features/battle_main/wave_warnings.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/window_classes.h"

struct BattleMainUI : Bound<BattleMainUI, BattleMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFixedUI() override { return true; }

  void BindMemberProperty() override {
    m_mergeWidget = CreateWidget<BattleMergeUIWidget>(m_itemMerge);
    m_bossComing = CreateWidget<BossComingWidget>(m_itemBossComing, false);
    EventTrigger& field = m_tfMergeDragCtrlUI->GetOrAdd<EventTrigger>();
    field.Down.Add<&BattleMergeUIWidget::OnFieldDown>(m_mergeWidget.Get());
    field.Drag.Add<&BattleMergeUIWidget::OnFieldDrag>(m_mergeWidget.Get());
    field.EndDrag.Add<&BattleMergeUIWidget::OnFieldUp>(m_mergeWidget.Get());
    m_gold.Open(m_imgCoin, m_tfGoldNode);
    GoldDrops::Seen = &m_gold;
  }
  void OnCreate() override {
    SetFit(m_rectContainer, true);
    ActorManager::OnActorCreate.Add<&BattleMainUI::OnActorCreate>(this);
    for (GameActor* actor : ActorManager::Instance().GetAllActorByType(BattleCore::ActorEntityType::eMonster)) {
      OnActorCreate(*actor);
    }
  }
  void OnDestroy() override {
    ActorManager::OnActorCreate.Remove<&BattleMainUI::OnActorCreate>(this);
    if (GoldDrops::Seen == &m_gold) GoldDrops::Seen = nullptr;
    if (m_isPaused) BattleSys::Instance().Speed.PauseGame(false);
  }
  void OnUpdate() override {
    ShowGold();
    const BattleCore::BattleLevelLogic* level = BattleCoreSys::Instance().Logic();
    if (!level) return;
    ShowPreparation(*level);
    ShowWave(*level);
    m_arrows.Update(*this, m_itemWaveArrow, *level);
  }

  // The rest of the preparation is worth gold.
  void OnClickStartBtn() { BattleCoreSys::Instance().PrepareTimeChangeGold(); }
  void OnClickPauseBtn() {
    m_isPaused = !m_isPaused;
    BattleSys::Instance().Speed.PauseGame(m_isPaused);
    m_imgPause->SetSprite(m_isPaused ? "glyph_play" : "glyph_pause");
  }

 private:
  void OnActorCreate(GameActor& actor) {
    if (actor.ActorType() == BattleCore::ActorEntityType::eMonster && actor.Entity().IsBoss()) {
      m_bossComing->Announce(actor);
    }
  }
  // What comes in is counted up.
  void ShowGold() {
    const BattleCore::BattlePlayer* player = BattleCoreSys::Instance().GetCurBattlePlayer();
    if (!player) return;
    const int32_t gold = player->Gold(), shown = std::exchange(m_shownGold, gold);
    if (shown == gold) return;
    Tween::Cancel(m_textGold->GetNode());
    CountTo(*m_textGold, shown >= 0 && shown < gold ? shown : gold, gold);
  }
  void ShowPreparation(const BattleCore::BattleLevelLogic& level) {
    const int32_t seconds = static_cast<int32_t>(std::ceil(level.LeftPrepareTime.AsFloat()));
    if (seconds == m_shownSeconds) return;
    m_shownSeconds = seconds;
    m_goPrepare->SetActive(seconds > 0);
    m_textPrepare->SetText(Format("准备 {0}", seconds));
  }
  // The stage of the chapter, as its result counts them, and the waves of the stage.
  void ShowWave(const BattleCore::BattleLevelLogic& level) {
    constexpr int32_t kStage = 20360028, kWave = 21001049;
    constexpr float kLength = 310;
    const WaveProgress progress = ProgressOf(level);
    m_imgWave->FillAmount = progress.way;
    m_imgWaveStar->GetNode()->GetRect()->Anchored.x = kLength * progress.way - 14;
    if (progress.begun == m_shownWave) return;
    m_shownWave = progress.begun;
    m_imgWaveEnd->SetActive(progress.hasBoss);
    const auto chapter = LevelCfgMgr::Instance().GetChapterCfg(level.CurChapterID());
    const int32_t stages = chapter ? chapter->StageCount : level.GetCurProgress();
    m_textWave->SetText(G::R(kStage, level.GetCurProgress(), stages) + "  " +
                        G::R(kWave, std::max(progress.begun, 1), progress.all));
  }

  Handle<BattleMergeUIWidget> m_mergeWidget;
  Handle<BossComingWidget> m_bossComing;
  WaveArrows m_arrows;
  GoldDrops m_gold;
  int32_t m_shownGold = -1, m_shownSeconds = -1, m_shownWave = -1;
  bool m_isPaused = false;
};

void BattleMainUIController::RegUIMessage() {
  GameEvent::AddListener<&BattleMainUIController::ShowBattleMainUI>(IBattleUI_Event::ShowBattleMainUI, this);
  GameEvent::AddListener<&BattleMainUIController::CloseAllBattleUI>(IBattleUI_Event::CloseAllBattleUI, this);
  BattleCoreSys::OnRegisterViews.Add(
      Delegate<void(BattleCore::EntityVisualFactory&)>::Plain<&GoldDrops::Register>());
}

void BattleMainUIController::ShowBattleMainUI() { UISys::Mgr().ShowNoTweenWindow<BattleMainUI>(); }
void BattleMainUIController::CloseAllBattleUI(bool) { UISys::Mgr().CloseWindow<BattleMainUI>(); }

void InGame_battle_main() {
  RegisterWindows<BattleMainUI>();
  AddController<BattleMainUIController>();
}
