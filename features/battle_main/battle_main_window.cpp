#include "features/battle_main/battle_main_window.h"

#include <algorithm>
#include <cmath>

#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "client/battle/core/battle_core_sys.h"
#include "engine/ui/event_trigger.h"
#include "features/battle_main/merge_board.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "ui/window/window_classes.h"

struct BattleMainUI : Bound<BattleMainUI, BattleMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFixedUI() override { return true; }

  void BindMemberProperty() override {
    m_mergeWidget = CreateWidget<BattleMergeUIWidget>(m_itemMerge);
    EventTrigger& field = m_tfMergeDragCtrlUI->GetOrAdd<EventTrigger>();
    field.Down.Add<&BattleMergeUIWidget::OnFieldDown>(m_mergeWidget.Get());
    field.Drag.Add<&BattleMergeUIWidget::OnFieldDrag>(m_mergeWidget.Get());
    field.EndDrag.Add<&BattleMergeUIWidget::OnFieldUp>(m_mergeWidget.Get());
  }
  void RegisterEvent() override { AddUIEvent<&BattleMainUI::ShowGold>(IBattleLogicEvent_Event::OnGoldChange); }
  void OnCreate() override {
    SetFit(m_rectContainer, true);
    ShowGold();
  }
  void OnUpdate() override { ShowWave(); }

  // The rest of the preparation is worth gold.
  void OnClickStartBtn() { BattleCoreSys::Instance().PrepareTimeChangeGold(); }

 private:
  void ShowGold() {
    const BattleCore::BattlePlayer* player = BattleCoreSys::Instance().GetCurBattlePlayer();
    if (player) m_textGold->SetText(std::to_string(player->Gold()));
  }
  void ShowWave() {
    const BattleCore::BattleLevelLogic* level = BattleCoreSys::Instance().Logic();
    if (!level) return;
    const int32_t seconds = static_cast<int32_t>(std::ceil(level->LeftPrepareTime.AsFloat()));
    const auto wave = level->GetMonsterWaveInfo();
    m_btnStart->GetNode()->SetActive(seconds > 0);
    if (seconds == m_shownSeconds && wave.curWave == m_shownWave) return;
    m_shownSeconds = seconds;
    m_shownWave = wave.curWave;
    m_textWave->SetText(seconds > 0 ? Format("准备 {0}", seconds)
                                    : Format("{0}/{1}", std::min(wave.curWave, wave.totalWave), wave.totalWave));
  }

  Handle<BattleMergeUIWidget> m_mergeWidget;
  int32_t m_shownSeconds = -1;
  int32_t m_shownWave = -1;
};

void BattleMainUIController::RegUIMessage() {
  GameEvent::AddListener<&BattleMainUIController::ShowBattleMainUI>(IBattleUI_Event::ShowBattleMainUI, this);
  GameEvent::AddListener<&BattleMainUIController::CloseAllBattleUI>(IBattleUI_Event::CloseAllBattleUI, this);
}

void BattleMainUIController::ShowBattleMainUI() { UISys::Mgr().ShowNoTweenWindow<BattleMainUI>(); }
void BattleMainUIController::CloseAllBattleUI(bool) { UISys::Mgr().CloseWindow<BattleMainUI>(); }

void InGame_battle_main() {
  RegisterWindows<BattleMainUI>();
  AddController<BattleMainUIController>();
}
