#include "features/battle/hud/gear_line.h"

#include "base/format.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/tables/common_effect_id.h"
#include "ui/style/house.h"

std::string GearLine(std::span<const int32_t> gears, int32_t lit, Color color, Color other) {
  std::string line;
  for (int32_t i = 0; i < static_cast<int32_t>(gears.size()); ++i) {
    if (i > 0) line += "/";
    const Color its = i == lit ? color : other;
    line += its.a == 0 ? std::to_string(gears[i]) : Colored(its, gears[i]);
  }
  return line;
}

void GearFlash::Play(Handle<Node> down, Handle<Node> top, const std::string& report) {
  Replay(m_top, ElementTowerBuffTipTop, top);
  Replay(m_down, ElementTowerBuffTipDown, down);
  if (!report.empty()) GameEvent::Get<IBattleUI>().OnWishRecordChg(report + "\n");
}
