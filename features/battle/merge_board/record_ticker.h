// Tells in a few lines what has just happened: wishes, builds that count, plants that have risen. The oldest line
// goes after a while.
#pragma once

#include <deque>

#include "ui/window/ui_window_widget.h"

namespace BattleCore {
struct GPSkillChangPlantRefreshLv;
struct GPSkillCommReportParam;
struct GPSkillKeepHybridParam;
struct GPSkillMultiUpPlantLvParam;
struct GPSkillUpPlantLvParam;
}  // namespace BattleCore

struct RecordTicker : UIWindowWidget {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;

 private:
  void Add(std::string line);
  void Show();
  void OnWishRecordChg(const std::string& line);
  void OnGPSKillUpPlantLv(const BattleCore::GPSkillUpPlantLvParam* report);
  void OnGPSKillMutliUpPlantLv(const BattleCore::GPSkillMultiUpPlantLvParam* report);
  void OnGPSKillChgPlantRefreshLv(const BattleCore::GPSkillChangPlantRefreshLv* report);
  void OnGPSkillRandomKeepHybrid(const BattleCore::GPSkillKeepHybridParam* report);
  void OnGPSKillCommReport(const BattleCore::GPSkillCommReportParam* report);

  std::deque<std::string> m_lines;
  double m_nextDelRecordTime = 0;  // when the oldest line goes
};
