// Two players against each other: both sides above the field, with their life and the time that is left.
#pragma once

#include "config/rows/duel.h"
#include "features/battle/hud/ao_shu_skill_item.h"
#include "features/battle/modes/battle_modes_ui.h"
#include "ui/player_head/player_head_item.h"
#include "ui/window/ui_window.h"

struct BattlePvpPlayerItem : Bound<BattlePvpPlayerItem, BattlePvpPlayerItemView, UIWindowWidget> {
  void BindMemberProperty() override { m_headItem = CreateWidget<PlayerHeadItem>(m_itemHead); }
  void Init(const Ref<net::CSRoleBaseShowData>& role);
  void OnUpdate() override;
  uint64_t RoleID = 0;

 private:
  Handle<PlayerHeadItem> m_headItem;
  int64_t m_mostHp = 0;  // the most life that the side has had: fallen actors stay in the sum
};

struct BattlePvpWidget : Bound<BattlePvpWidget, BattlePvpWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;
  void OnClickLeftTechBtn();
  void OnClickRightTechBtn();

 private:
  void Refresh();
  void Place();
  void AddTimer(ResDef::PvpDuelFuncID delay, void (*action)(), bool isRealTime = false);
  void StopTimers();

  Handle<BattlePvpPlayerItem> m_leftItem, m_rightItem;  // the player here is always left
  std::vector<Handle<AoShuSkillItem>> m_spells;         // spells of the other player
  std::vector<Handle<GameTimer>> m_timers;
  int32_t m_seconds = -1;
};

struct BattlePvpStartFightUI : Bound<BattlePvpStartFightUI, BattlePvpStartFightUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalType75; }
  void OnCreate() override;
};
