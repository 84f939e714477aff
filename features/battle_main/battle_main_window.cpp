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
#include "features/battle_hud/battle_hud.h"
#include "features/battle_main/gold_drops.h"
#include "features/battle_main/wave_warnings.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/window_classes.h"

struct BattleMainUI : Bound<BattleMainUI, BattleMainUIView, UIWindow>, BattleHud {
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFixedUI() override { return true; }
  bool IsCanClear() override { return false; }

  void BindMemberProperty() override {
    m_open = this;
    for (const HudWidget& widget : HudWidgets()) {
      if (widget.mode != kEveryMode && widget.mode != BattleSys::Instance().DataMgr.ChapterType()) continue;
      const Handle<UIWindowWidget> made = widget.make(*this, Place(widget.place));
      if (widget.place == HudPlace::Merge) m_board = dynamic_cast<MergeBoard*>(made.Get());
    }
    m_bossComing = CreateWidget<BossComingWidget>(m_itemBossComing, false);
    m_gold.Open(m_imgCoin, m_tfGoldEffectRoot);
    GoldDrops::Seen = &m_gold;
  }
  void OnCreate() override {
    SetFit(m_rectContainer, true, 0, true);
    ActorManager::OnActorCreate.Add<&BattleMainUI::OnActorCreate>(this);
    for (GameActor* actor : ActorManager::Instance().GetAllActorByType(BattleCore::ActorEntityType::eMonster)) {
      OnActorCreate(*actor);
    }
  }
  void OnDestroy() override {
    ActorManager::OnActorCreate.Remove<&BattleMainUI::OnActorCreate>(this);
    if (GoldDrops::Seen == &m_gold) GoldDrops::Seen = nullptr;
    if (m_open == this) m_open = nullptr;
    m_pause.LetGo();
  }
  void OnUpdate() override {
    ShowGold();
    const BattleCore::BattleLevelLogic* level = BattleCoreSys::Instance().Logic();
    if (!level) return;
    ShowPreparation(*level);
    ShowWave(*level);
    m_arrows.Update(*this, m_itemWaveArrow, *level);
  }

  Handle<Node> Place(HudPlace place) override {
    switch (place) {
      case HudPlace::OtherInfo: return m_tfOtherInfoNode;
      case HudPlace::Merge: return m_rectMergeNode;
      case HudPlace::Exp: return m_tfExpRoot;
      case HudPlace::MonsterWarning: return m_tfMonsterWarningNode;
      case HudPlace::BornNodes: return m_tfBornNode;
      case HudPlace::Statistics: return m_tfStatisticsNode;
      case HudPlace::WaveTip: return m_tfWaveTip;
      case HudPlace::BossInfo: return m_tfBossInfoWidget;
      case HudPlace::RewardTask: return m_tfRewardTaskNode;
      case HudPlace::Bag: return m_tfBagWidget;
      case HudPlace::Mechanics: return m_tfMechanics;
    }
    return nullptr;
  }
  Handle<Node> GetMergeDragCtrlUI() override { return m_tfMergeDragCtrlUI; }
  void RefreshGold() override { ShowGold(); }
  Vec3 GetGoldNodePos() override { return m_tfGoldEffectRoot->WorldPosition(); }
  void PlayGetGoldEffect() override { ShowGold(); }
  Vec3 GetChipNodePos() override { return m_tfChipEffectRoot->WorldPosition(); }
  void PlayGetChipEffect() override {}
  void SetSpeedBtnActive(bool isOn) override { m_btnSpeed->SetActive(isOn); }
  void ShowHideWaveBornNode(bool isOn) override { m_tfBornNode->SetActive(isOn); }
  MergeBoard* Board() override { return m_board; }

  // The rest of the preparation is worth gold.
  void OnClickStartBtn() { BattleCoreSys::Instance().PrepareTimeChangeGold(); }
  void OnClickPauseBtn() {
    m_isPaused = !m_isPaused;
    m_isPaused ? m_pause.Hold() : m_pause.LetGo();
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

  MergeBoard* m_board = nullptr;
  Handle<BossComingWidget> m_bossComing;
  WaveArrows m_arrows;
  GoldDrops m_gold;
  int32_t m_shownGold = -1, m_shownSeconds = -1, m_shownWave = -1;
  BattlePause m_pause;
  bool m_isPaused = false;
};

void BattleMainUIController::RegUIMessage() {
  GameEvent::AddListener<&BattleMainUIController::ShowBattleMainUI>(IBattleUI_Event::ShowBattleMainUI, this);
  GameEvent::AddListener<&BattleMainUIController::CloseAllBattleUI>(IBattleUI_Event::CloseAllBattleUI, this);
  BattleCoreSys::OnRegisterViews.Add(
      Delegate<void(BattleCore::EntityVisualFactory&)>::Plain<&GoldDrops::Register>());
}

void BattleMainUIController::ShowBattleMainUI() { UISys::Mgr().ShowNoTweenWindow<BattleMainUI>(); }
// It stays for all stages of a chapter.
void BattleMainUIController::CloseAllBattleUI(bool isLeaving) {
  if (isLeaving) UISys::Mgr().CloseWindow<BattleMainUI>();
}

void InGame_battle_main() {
  RegisterWindows<BattleMainUI>();
  AddController<BattleMainUIController>();
}
