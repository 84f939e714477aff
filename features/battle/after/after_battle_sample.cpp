/*
 * Opens the windows that follow a battle with made-up data, as samples. What a window shows is
 * prepared first, in the player, a manager, a message or the window's numbers, and then the window
 * is opened. The sample of kept plants goes on from the reel and taps its way to the start button.
 */
#include "config/rows/build.h"
#include "game/data/box_net_mgr.h"
#include "game/data/keep_skill_data_mgr.h"
#include "game/player/current_player.h"
#include "game/tables/skill_config_mgr.h"
#include "program/window_samples.h"
#include "proto/battle_request.h"
#include "proto/battle_run.h"
#include "ui/window/open_window.h"

namespace {
bool Show(const char* window, const std::vector<int32_t>& numbers = {}) {
  return static_cast<bool>(OpenWindow(window, numbers));
}

bool ShowLevel(SamplePlayer&) {
  // One level below the present one, so that the window has a rise to show: at level 12 it starts
  // from 11.
  CurPlayer()->OldLevel = CurPlayer()->Level() - 1;
  BoxNetMgr::Instance().m_lvUpBootyList = SampleRewards(5);
  return Show("LevelUpUI");
}

bool ShowSkills(SamplePlayer&) {
  std::vector<int32_t> skills;
  // Takes the first four skills in the order of the table, or fewer if it has fewer.
  for (auto build : SkillConfigMgr::Instance().GetBuildConfigs()) {
    if (skills.size() < 4) skills.push_back(static_cast<int32_t>(build->BuildID));
  }
  return Show("UnlockChapterSkilltUI", skills);
}

// Four plants stood on the board; two of them may be kept.
bool ShowReel(SamplePlayer& player) {
  auto data = MakeRef<net::CSNotifyBattleAfterData>();
  for (int32_t plant : {101, 102, 103, 104}) {
    // The count is both the next free place and, after the increment, the number of entries.
    net::CSBattleGridPlantData& each = *data->GridPlantList[data->GridPlantCnt++];
    each.ItemType = 1;
    each.ItemID = plant;
    each.MergeLv = 2;
    // 101 and 102 fill both places; 103 and 104 only stand on the board.
    if (data->SavePlantCount == 2) continue;
    net::CSSavePlantEntry& kept = *data->SavePlantList[data->SavePlantCount++];
    kept.ItemType = 1;
    kept.ItemID = plant;
    kept.MergeLv = 2;
  }
  // The message has to arrive before the window opens, and if it isn't heard no window is opened.
  return player.Hear(data) && Show("KeepBattlePlantUI");
}
bool ShowKept(SamplePlayer& player) {
  const std::string reel = "KeepBattlePlantUI/m_rectContainer/";
  if (!ShowReel(player)) return false;
  // Needs the window that ShowReel has opened. The skip button is tapped only if its mark isn't
  // shown yet.
  const bool isSkipped =
      UISys::Mgr().GetUIWindowByType("KeepBattlePlantUI")->m_go->FindBelow("m_imgGou")->ActiveSelf();
  return (isSkipped || player.Tap(reel + "m_btnSkip")) && player.Tap(reel + "m_btnStart");
}

const WindowSample kSamples[] = {
    {"LevelUpUI", &ShowLevel},
    {"UnlockChapterSkilltUI", &ShowSkills},
    {"KeepBattlePlantUI", &ShowReel},
    {"KeepBattlePlantUI/kept", &ShowKept},
};
}  // namespace
