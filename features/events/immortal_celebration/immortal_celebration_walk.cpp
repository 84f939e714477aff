#include "client/walk/walker.h"
#include "engine/scene/node.h"
#include "features/events/immortal_celebration/immortal_celebration_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"
#include "proto/celebration.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kDays = 21001156, kTasks = 21001157, kArrows = 21001158;
const char* const kWindow = "ImmortalCelebrationMainUI";
const std::string kClose = "ImmortalCelebrationMainUI/Case/m_btnClose";
const std::string kPages = "ImmortalCelebrationMainUI/Case/m_tfAcitivityNode/";
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }

bool TakesAGift(Walker& player) {
  constexpr uint32_t kWay = 165;
  if (!player.Until([] {
        return ImmortalCelebrationData().IsImmortalCelebrationOpen() &&
               ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_XIANJIE_ACT);
      }) ||
      !UIJumpMgr::Instance().JumpUI(kWay))
    return false;
  return player.TapText(kWindow, "免费") && CloseRewards(player) &&
         player.Until([] { return ImmortalCelebrationData().BoughtGifts(1) == 1; }) && player.Tap(kClose);
}
// The player signs: today's day is free, the day before costs diamonds.
bool Signs(Walker& player) {
  QexUtil::ExcuteGM("addmoney 3 200");
  const std::string cards = kPages + "SevenSignPage/m_tfSignItemNode/";
  return player.TapText(kWindow, G::R(kDays)) && player.Tap(cards + "m_itemSign3/m_btnClaim") &&
         CloseRewards(player) && player.Tap(cards + "m_itemSign2/m_btnGo") &&
         player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk)) && CloseRewards(player) &&
         player.Until([] { return ImmortalCelebrationData().SignData->DataCnt == 2; });
}
// The first arrow opens a box.
bool Shoots(Walker& player) {
  QexUtil::ExcuteGM("ring 5");
  if (!player.TapText(kWindow, G::R(kArrows))) return false;
  for (int32_t i = 0; i < 3; ++i) {
    if (!player.Tap(kPages + "ShotArrowPage/m_btnShot") || !CloseRewards(player)) return false;
  }
  const Node* boxes =
      UISys::Mgr().GetUIWindowByType(kWindow)->m_go->FindBelow("m_itemBoxes")->FindBelow("m_tfBoxes");
  return player.Tap(*boxes->Children()[0]) && CloseRewards(player) &&
         player.Until([] { return ImmortalCelebrationData().IsScoreGotReward(10); });
}
bool FinishesTasks(Walker& player) {
  return player.TapText(kWindow, G::R(kTasks)) &&
         player.TapText(kPages + "TaskLiftPage/m_scrollTasks", G::R(21001149)) && CloseRewards(player) &&
         player.Tap(kPages + "TaskLiftPage/m_goFinal/m_btnFinReward") && CloseRewards(player) &&
         player.Until([] { return ImmortalCelebrationData().TaskData->IsAwardFinTask == 1; });
}
}  // namespace

bool Walk_immortal_celebration(Walker& player) {
  QexUtil::ExcuteGM("clouds 1 5");
  if (!TakesAGift(player) || !player.TapMain(ResDef::FuncType::FUNC_TYPE_XIAN_JIE_ACT) || !Signs(player))
    return false;
  player.Say("A gift, today's reward and a missed one.");
  if (!Shoots(player)) return false;
  player.Say("Three arrows scored {0}.", ImmortalCelebrationData().ArcheryData->Score);
  if (!FinishesTasks(player) || !player.Tap(kClose)) return false;
  QexUtil::ExcuteGM("clouds 0");
  return true;
}
