// Who does how much damage in this battle: a panel of the battle's window that follows it.
#pragma once

#include <map>

#include "features/battle/hud/stat_data.h"
#include "features/battle/pause/battle_pause_ui.h"
#include "ui/window/ui_window_widget.h"

struct BattleStatActor : Bound<BattleStatActor, BattleStatActorView, UIWindowWidget> {
  void BindMemberProperty() override;
  void InitPlayerInfo(uint64_t roleId);
  void InitActorInfo(const BattleActorData& data);
  void SetSliderColor(Color color);
  void Refresh(const BattleCore::BattlePlayer& player, int64_t total);
  bool Is(const BattleActorData& data) const {
    return m_data.Id == data.Id && m_data.EntityType == data.EntityType;
  }

  int32_t Index = 0;  // its place in the list
  int64_t Damage = 0;
  uint32_t Id() const { return m_data.Id; }

 private:
  BattleActorData m_data{};  // for the hero's row, of no type
  Handle<CommHeadItem> m_commHeadItem;
};

struct BattleStatisticsWidget : Bound<BattleStatisticsWidget, BattleStatisticsWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnVisible() override { Refresh(); }
  void OnUpdate() override;
  void OnClickCloseBtn();

 private:
  struct Side {
    BattleUIStatData stats;
    std::vector<Handle<BattleStatActor>> rows;
    int64_t shownTotal = -1;
  };
  void Refresh();
  void OnGameplayStart();
  void AddRows(Side& side);
  Handle<BattleStatActor> AddRow(Side& side);
  bool IsOwn(const Side& side) const;
  void Sort(Side& side);
  void ShowShares();

  std::map<uint64_t, Side> m_sides;  // by player
  bool m_isMultiPlayers = false;
  uint32_t m_lastFrameId = 0;
};
