// Some modes reward players for many different plants of one element: the more stand on the board, the higher the
// gear.
#pragma once

#include "features/battle/hud/element_gears.h"
#include "features/battle/hud/gear_line.h"
#include "features/battle/modes/battle_modes_ui.h"
#include "ui/window/ui_window_widget.h"

struct CommHeadItem;
namespace ResDef {
struct FetterBuffShowConfig;
}

struct BattleElementBuffDescItem
    : Bound<BattleElementBuffDescItem, BattleElementBuffDescItemView, UIWindowWidget> {
  void Init(const ResDef::FetterBuffShowConfig& row, int32_t element, bool isReached);
};

struct BattleElementBuffWidget : Bound<BattleElementBuffWidget, BattleElementBuffWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickShowDetailBtn();
  void OnClickCloseDetailBtn() { m_goDetail->SetActive(false); }

 private:
  // Called after plants of other elements, too: the event names only the last one that came or went in a frame.
  void Refresh();
  void RefreshDetail();

  ElementOfChapter m_which;
  int32_t m_reached = -1;  // the gear that was announced last
  bool m_isDetailDirty = true;
  GearFlash m_flash;
  std::vector<Handle<BattleElementBuffDescItem>> m_gears;
  std::vector<Handle<CommHeadItem>> m_plants;
};

struct BattleElementTowerWidget : Bound<BattleElementTowerWidget, BattleElementTowerWidgetView, UIWindowWidget> {
  void OnCreate() override;
};
