#include "features/battle/main/battle_main_window.h"

#include "battle/actor/actor_entity.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_reward_task_mgr.h"
#include "battle/player/player_view.h"
#include "client/actor/actor_manager.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/level.h"
#include "core/package/mini_game_lib.h"
#include "features/battle/main/ao_shu_bar.h"
#include "features/battle/main/battle_ui_controller.h"
#include "features/battle/main/born_nodes.h"
#include "features/battle/main/chapter_mechanics.h"
#include "features/battle/main/click_areas.h"
#include "features/battle/main/exp_bar.h"
#include "features/battle/main/gold_drops.h"
#include "features/battle/main/hud_counter.h"
#include "features/battle/main/hud_modes.h"
#include "features/battle/main/speed_button.h"
#include "features/battle/main/wave_warnings.h"
#include "features/battle/main/wave_widgets.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/ITuJianUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/common_effect_id.h"
#include "game/text/text_config_mgr.h"
#include "ui/confirm/button_confirm_ui_mgr.h"
#include "ui/window/open_window.h"
#include "ui/window/way_out.h"
#include "ui/window/window_classes.h"

using BattleCore::BattlePlayer;
using Mode = ResDef::ChapterType;

namespace {
constexpr int32_t kSpeedHint = 102;  // the guide that points at the speed button

// A guide that opens the battle speaks alone: the preparation waits for its end, too.
bool IsHeldByGuide(const BattleCore::BattleLevelLogic& level) {
  const BattleCore::LevelBaseConfig* base = level.GetLevelBaseCfg();
  return level.IsGuide() && !level.IsStartSpawnMonster && base && level.LeftPrepareTime >= base->PrepareTime;
}
BattleDataMgr& Data() { return BattleSys::Instance().DataMgr; }
void ClosePanel(UIWindowWidget& panel) { panel.Show(false); }
void SetPicture(Handle<Button> button, std::string_view picture) {
  button->GetNode()->Get<Image>()->SetSprite(picture);
}
}  // namespace

struct BattleMainUI : Bound<BattleMainUI, BattleMainUIView, UIWindow>, BattleHud {
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFixedUI() override { return !HasWayOut(*this); }  // only a panel has one
  bool IsCanClear() override { return false; }

  void BindMemberProperty() override {
    m_open = this;
    m_mode = Data().ChapterType();
    // Duels have no tray at the lower edge, and need the whole height.
    SetFit(m_rectContainer, true, 0, !IsDuel());
    LiftField();
    m_counted = HudModeOf(m_mode).counted;
    m_gold.Open(m_textGold, m_tfGoldEffectRoot, EffectPlantFlyGoldEnd);
    m_chips.Open(m_textChip, m_tfChipEffectRoot, EffectChipBoomHit);
    m_drops.Open(m_imgCoin, m_tfGoldEffectRoot);
    if (HudModeOf(m_mode).showsGold) GoldDrops::Seen = &m_drops;  // elsewhere it buys nothing
    m_bossComing = CreateWidget<BossComingWidget>(m_itemBossComing, false);
    MakeWidgets();
  }
  void RegisterEvent() override {
    using L = IBattleLogicEvent_Event;
    using UI = IBattleUI_Event;
    AddUIEvent<&BattleMainUI::OnGameplayStart>(L::OnGameplayStart);
    AddUIEvent<&BattleMainUI::OnStartSpawnMonster>(L::OnStartSpawnMonster);
    AddUIEvent<&BattleMainUI::OnTimeScaleChg>(L::OnBattleTimeScaleChg);
    AddUIEvent<&BattleMainUI::RefreshGold>(L::OnGoldChange);
    AddUIEvent<&BattleMainUI::RefreshGold>(L::OnInfiniteSunEffectStateChg);
    AddUIEvent<&BattleMainUI::RefreshChip>(L::OnChipChange);
    AddUIEvent<&BattleMainUI::OnMonsterNumChg>(L::OnMosnterNumChg);
    AddUIEvent<&BattleMainUI::OnVisualWaveChg>(L::OnVisualWaveChg);
    AddUIEvent<&BattleMainUI::OnBossCome>(L::OnBossCome);
    AddUIEvent<&BattleMainUI::RefreshTaskButton>(L::OnGenRewardTask);
    AddUIEvent<&BattleMainUI::RefreshTaskButton>(L::OnRewardTaskStateChg);
    AddUIEvent<&BattleMainUI::OnBattleLeft>(UI::CloseAllBattleUI);
    AddUIEvent<&BattleMainUI::OnWin>(UI::ShowWinLevelUI);
    AddUIEvent<&BattleMainUI::OnWishPool>(UI::OnRefreshWishPoolIsOpen);
    AddUIEvent<&BattleMainUI::OnClickMechanicsBtn>(UI::OnShowBattleChapterMechanicsUI);
    AddUIEvent<&BattleMainUI::HideStatistics>(UI::HideBattleStatisticsWidget);
    AddUIEvent<&BattleMainUI::HideRewardTask>(UI::HideBattleRewardTaskWidget);
    AddUIEvent<&BattleMainUI::LiftField>(ICommUI_Event::DesignSceneChange);
  }
  void OnCreate() override {
    m_speed.Open(m_btnSpeed, m_tfSpeedEffect);
    RefreshChip();
    RefreshGold();
    RefreshStageInfo();
    RefreshTaskButton();
    BeginStage();
    FilmBoss();
    const auto chapter = Data().ShownChapter();
    SetPicture(m_btnPause, IsDuel() ? "fight_btn_quit" : "fight_btn_pause");
    m_imgWaveIcon->SetActive(m_counted == Counted::Monsters);
    m_imgWaveStar->SetActive(m_counted != Counted::Monsters);
    if (m_counted == Counted::Monsters) m_imgWave->SetSprite("bar_red");
    m_btnSpeed->SetActive(chapter && chapter->supportSpeedSwitching == 1);
    m_btnTuJian->SetActive(!IsDuel() && m_mode != Mode::CHAPTER_TYPE_LEAGUE_BOSS);
    m_btnStatistic->SetActive(!IsDuel() && FindPanel(HudPlace::Statistics));
    const bool hasBoss = m_mode == Mode::CHAPTER_TYPE_CROSS_WORLD_BOSS && FindPanel(HudPlace::BossInfo);
    m_btnBossInfo->SetActive(hasBoss);
    m_btnBag->SetActive(FindPanel(HudPlace::Bag));
    m_btnMechanics->SetActive(MechanicsOfChapter() != nullptr);
    m_btnGuideHandbook->SetActive(chapter && chapter->GuideHandbookType != 0);
    if (!chapter) return;
    ShowFirstHandbook(*chapter);
    const auto id = static_cast<uint32_t>(chapter->ChapterID);
    const auto boss = hasBoss ? CrossWorldBossConfigMgr::Instance().GetCrossWorldBossCfg(id) : nullptr;
    if (boss) m_imgBossIcon->SetSprite(boss->PreviewBtnImgName);
  }
  void OnDestroy() override {
    SetFilming(false);
    ButtonConfirmUIMgr::Instance().RemoveSkip("QuickBattle");
    m_gold.Close();
    m_chips.Close();
    if (GoldDrops::Seen == &m_drops) GoldDrops::Seen = nullptr;
    if (m_open == this) m_open = nullptr;
  }
  void OnUpdate() override {
    const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
    if (!level) return;
    if (!IsHeldByGuide(*level)) Announcements.Update();
    if (m_hint == kSpeedHint && m_speed.IsFast()) m_hint = 0;  // the tap would make it slow
    if (m_hint != 0 && Announcements.IsSilent()) Guide().StartWeakGuide(std::exchange(m_hint, 0));
    constexpr float kLength = 284;
    const float way = m_counted == Counted::Monsters ? PartOfMonsterLimit(*level) : WayOn(m_course, *level);
    m_imgWave->FillAmount = way;
    m_imgWaveStar->GetNode()->GetRect()->Anchored.x = kLength * way - 14;
  }

  // --- What others ask
  bool IsFor(Mode mode) const { return mode == m_mode; }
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
  Vec3 GetGoldNodePos() override { return m_tfGoldEffectRoot->WorldPosition(); }
  void PlayGetGoldEffect() override {
    m_gold.PlayArrival();
    RefreshGold();
  }
  Vec3 GetChipNodePos() override { return m_tfChipEffectRoot->WorldPosition(); }
  void PlayGetChipEffect() override {
    m_chips.PlayArrival();
    RefreshChip();
  }
  void SetSpeedBtnActive(bool isOn) override { m_btnSpeed->SetActive(isOn); }
  void ShowHideWaveBornNode(bool isOn) override { m_tfBornNode->SetActive(isOn); }
  MergeBoard* Board() override { return m_board; }

  void RefreshGold() override {
    constexpr int32_t kForFree = 21210011, kNoGold = 103;
    constexpr uint32_t kInfiniteSun = 650;
    const BattlePlayer* player = OwnBattlePlayer();
    if (!player) return m_gold.Close();
    const bool isFree = GetGPSkillInfiniteSunCDTime(*player).isOn;
    if (isFree && !m_infiniteGoldEffect) m_infiniteGoldEffect = CreateUIEffect(kInfiniteSun, m_tfGoldEffectRoot);
    if (m_infiniteGoldEffect) m_infiniteGoldEffect->SetActive(isFree);
    isFree ? m_gold.ShowText(TextConfigMgr::GetText(kForFree)) : m_gold.Show(player->Gold());
    if (player->Gold() < 1 && !m_speed.HaveMonstersCome() && IsBeginner()) m_hint = kNoGold;
  }

  // --- Buttons
  void OnClickPauseBtn() { GameEvent::Get<IBattleUI>().ShowBattlePauseUI(); }
  void OnClickSpeedBtn() { m_speed.OnClick(); }
  void OnClickTuJianBtn() { GameEvent::Get<ITuJianUI>().ShowBattleTuJianUI(); }
  void OnClickStatisticBtn() { TogglePanel(HudPlace::Statistics); }
  void OnClickRewardTaskBtn() { TogglePanel(HudPlace::RewardTask); }
  void OnClickBagBtn() { TogglePanel(HudPlace::Bag); }
  void OnClickBossInfoBtn() { TogglePanel(HudPlace::BossInfo); }
  void OnClickMechanicsBtn() {
    const auto mechanics = MechanicsOfChapter();
    if (!mechanics) return;
    UISys::Mgr().ShowNoTweenWindow<BattleChapterMechanicsUI>([&](Handle<BattleChapterMechanicsUI> window) {
      window->Init(*mechanics, m_btnMechanics->GetNode()->WorldPosition());
    });
  }
  void OnClickGuideHandbookBtn() {
    const auto chapter = Data().ShownChapter();
    if (chapter) OpenWindow("GuideHandbookUI", {static_cast<int32_t>(chapter->GuideHandbookType)});
  }

 private:
  bool IsDuel() const { return m_mode == Mode::CHAPTER_TYPE_PVP; }

  // The field keeps its distance from the tray. Duels have none: there it sinks, so that screens of every shape
  // show the opponent's two front rows.
  void LiftField() {
    constexpr float kOfDuels = -130;
    BattleSys::Instance().Camera().SetRise(IsDuel() ? kOfDuels : m_rectContainer->GetRect()->OffsetMin().y);
  }

  // --- Widgets of the mode
  static bool IsPanel(HudPlace place) {
    return place == HudPlace::Statistics || place == HudPlace::BossInfo || place == HudPlace::RewardTask ||
           place == HudPlace::Bag;
  }
  bool IsOfMode(const HudWidget& widget) const {
    return (widget.mode == kEveryMode || widget.mode == m_mode) && HudModeOf(m_mode).Has(widget.place);
  }
  void MakeWidgets() {
    const HudMode& mode = HudModeOf(m_mode);
    m_goSun->SetActive(mode.showsGold);
    m_goWave->SetActive(mode.showsWave);
    m_goTopInfo->SetActive(!IsDuel());
    for (const HudWidget& widget : HudWidgets()) {
      if (!IsOfMode(widget) || IsPanel(widget.place)) continue;
      const Handle<UIWindowWidget> made = widget.make(*this, Place(widget.place));
      if (widget.place == HudPlace::Merge) m_board = dynamic_cast<MergeBoard*>(made.Get());
    }
    if (!m_board) return;
    OnWishPool(m_board->RefreshChipState());
    if (m_mode == Mode::CHAPTER_TYPE_LEAGUE_BOSS) m_board->SetActiveBottomUIState(false);
  }
  const HudWidget* FindPanel(HudPlace place) const {
    for (const HudWidget& widget : HudWidgets()) {
      if (widget.place == place && IsOfMode(widget)) return &widget;
    }
    return nullptr;
  }
  // A panel is made when it is first opened.
  void TogglePanel(HudPlace place) {
    Handle<UIWindowWidget>& panel = m_panels[static_cast<size_t>(place)];
    const HudWidget* widget = FindPanel(place);
    if (panel) {
      panel->Show(!panel->Visible());
    } else if (widget) {
      panel = widget->make(*this, Place(place));
    }
    if (panel && panel->Visible()) OnPanelOpen(Delegate<void()>::Of<&ClosePanel>(panel.Get()));
  }
  void HidePanel(HudPlace place) {
    if (Handle<UIWindowWidget> panel = m_panels[static_cast<size_t>(place)]) panel->Show(false);
  }
  void HideStatistics() { HidePanel(HudPlace::Statistics); }
  void HideRewardTask() { HidePanel(HudPlace::RewardTask); }

  // --- Events
  void OnGameplayStart() {
    m_speed.OnGameplayStart();
    RefreshStageInfo();
    BeginStage();
    FilmBoss();
    RefreshTaskButton();
    RefreshGold();
    RefreshChip();
  }
  void OnStartSpawnMonster() {
    m_speed.OnStartSpawnMonster();
    m_hint = IsBeginner() ? kSpeedHint : 0;
  }
  void OnBattleLeft() { Announcements.Clear(); }
  void OnTimeScaleChg() { m_speed.OnTimeScaleChg(); }
  void OnWin() { m_btnPause->Interactable = false; }
  void OnWishPool(bool isOpen) { m_goWish->SetActive(isOpen); }
  // Who was announced during the preparation isn't again when he comes with the first monsters.
  void OnBossCome() {
    const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
    if (!level || !HudModeOf(m_mode).Has(HudPlace::MonsterWarning)) return;
    const bool isFirstWave = level->IsStartSpawnMonster && level->GetCurVisualWave() <= 1;
    if (std::exchange(m_isBossAnnounced, true) && isFirstWave) return;
    const auto announce = [banner = m_bossComing, boss = ModelOfBoss(*level)] {
      return boss != 0 ? banner->Announce(boss) : 0;
    };
    Announcements.Tell(Announcer::Show::Fn(m_bossComing.Get(), announce),
                       Announcer::Hide::Of<&BossComingWidget::Leave>(m_bossComing.Get()));
  }
  bool IsBeginner() const {
    return m_mode == Mode::CHAPTER_TYPE_NORMAL && CurPlayer() && CurPlayer()->Level() <= 1;
  }

  void RefreshChip() {
    if (const BattlePlayer* player = OwnBattlePlayer()) m_chips.Show(player->Chip);
  }
  // Once there are tasks the button stays.
  void RefreshTaskButton() {
    const BattlePlayer* player = OwnBattlePlayer();
    if (!player || !player->m_rewardTaskMgr->HaveRewardTaskData() || !FindPanel(HudPlace::RewardTask)) return;
    m_btnRewardTask->SetActive(true);
    SetPicture(m_btnRewardTask, player->m_rewardTaskMgr->IsAllTaskDone() ? "fight_btn_task2" : "fight_btn_task1");
  }

  // --- The text of the wave block
  void OnMonsterNumChg() {
    if (m_counted == Counted::Monsters) RefreshStageInfo();
  }
  void OnVisualWaveChg() {
    if (m_counted == Counted::Waves) RefreshStageInfo();
  }
  void RefreshStageInfo() {
    constexpr int32_t kWave = 21001049, kFloor = 20200022, kStage = 20360028;
    const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
    const auto chapter = Data().ChapterCfg;
    if (!chapter || !Data().LevelBaseCfg) return;
    if (m_counted == Counted::Monsters) {
      m_textWave->SetText(level ? Format("{0}/{1}", level->GetLivingMonsterNum(), level->GetLimitMonsterNum())
                                : "");
    } else if (m_counted == Counted::Waves) {
      if (level) m_textWave->SetText(G::R(kWave, level->GetCurVisualWave(), level->GetMaxVisualValue()));
    } else if (m_counted == Counted::Floors) {
      const auto shown = Data().ShownChapter();
      m_textWave->SetText(G::R(kFloor, shown ? shown->ChapterNum : chapter->ChapterNum));
    } else {
      m_textWave->SetText(G::R(kStage, Data().LevelBaseCfg->Stage, chapter->StageCount));
    }
  }

  void BeginStage() {
    if (const BattleCore::BattleLevelLogic* logic = ShownBattle().Logic()) m_course = CourseOf(*logic);
    m_imgWaveEnd->SetActive(m_course.hasBoss && m_counted != Counted::Monsters);
    m_isBossAnnounced = false;
    const auto level = Data().ShownLevel();
    if (level) GameEvent::Get<IBattleUI>().OnShowBattleDialogueUI(level->DialogueID);
  }

  // Some host apps film a fight against a boss, so that players can share it afterwards.
  void FilmBoss() {
    SetFilming(MiniGameLib::IsDyGame() && m_mode == Mode::CHAPTER_TYPE_NORMAL && Data().IsBossWave());
  }
  void SetFilming(bool isOn) {
    if (std::exchange(m_isFilming, isOn) == isOn) return;
    IMiniGameLib& host = MiniGameLib::Host();
    isOn ? host.DYStartRecord({}) : host.DYStopRecord({});
  }

  // Each kind explains itself once, when the player first meets it.
  void ShowFirstHandbook(const ResDef::ChapterConfig& chapter) {
    constexpr float kDelay = 1;
    List<uint32_t>& seen = Saved<GuideHandbookSaveData>().FirstGuideHandbookList;
    if (chapter.IsFirstGuideHandbook != 1 || seen.Contains(chapter.GuideHandbookType)) return;
    seen.push_back(chapter.GuideHandbookType);
    Saved<GuideHandbookSaveData>().Save();
    After<&BattleMainUI::OnClickGuideHandbookBtn>("ShowGuideHookbookUI.", kDelay);
  }

  Mode m_mode = Mode::CHAPTER_TYPE_NORMAL;
  Counted m_counted = Counted::Stages;
  MergeBoard* m_board = nullptr;
  std::array<Handle<UIWindowWidget>, 16> m_panels;  // by their place
  HudCounter m_gold, m_chips;
  SpeedButton m_speed;
  Handle<UIEffectGo> m_infiniteGoldEffect;
  bool m_isFilming = false;
  Handle<BossComingWidget> m_bossComing;
  bool m_isBossAnnounced = false;  // in this stage
  int32_t m_hint = 0;              // a guide that points at a button once nothing else is told
  GoldDrops m_drops;
  WaveCourse m_course;
};

void BattleMainUIController::RegUIMessage() {
  GameEvent::AddListener<&BattleMainUIController::ShowBattleMainUI>(IBattleUI_Event::ShowBattleMainUI, this);
  BattleCoreSys::OnRegisterViews.Add(
      Delegate<void(BattleCore::EntityVisualFactory&)>::Plain<&GoldDrops::Register>());
}

// The window of an earlier stage goes on. Only a battle of another mode, such as a team's that begins in the
// middle of a duel, needs a new one.
void BattleMainUIController::ShowBattleMainUI() {
  const Handle<BattleMainUI> open = UISys::Mgr().GetWindow<BattleMainUI>();
  if (open && !open->IsFor(Data().ChapterType())) open->Close();
  UISys::Mgr().ShowNoTweenWindow<BattleMainUI>();
}

void InGame_battle_main() {
  RegisterWindows<BattleMainUI, BattleChapterMechanicsUI>();
  AddController<BattleMainUIController, BattleUIController>();
  // Below the spells: a hero who drifts to the bank stands beside them.
  AddHudWidget<BattleClickAreas>(kEveryMode, HudPlace::OtherInfo);
  AddHudWidget<BattleAoShuWidget>(kEveryMode, HudPlace::OtherInfo);
  AddHudWidget<BattleBornNodeWidget>(kEveryMode, HudPlace::BornNodes);
  AddHudWidget<BattleWaveTipWidget>(kEveryMode, HudPlace::WaveTip);
  AddHudWidget<BattleExpWidget>(kEveryMode, HudPlace::Exp);
  for (Mode mode : {Mode::CHAPTER_TYPE_TEAM_WORK, Mode::CHAPTER_TYPE_WORLD_BOSS, Mode::CHAPTER_TYPE_THREE_STAR,
                    Mode::CHAPTER_TYPE_CROSS_WORLD_BOSS}) {
    AddHudWidget<BattleWaveCountDownWidget>(mode, HudPlace::OtherInfo);
  }
}
