#include "features/main/guide/follow_guide.h"

#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/guide/force_guide_sys.h"
#include "client/guide/guide_targets.h"
#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "features/battle/main/battle_walk.h"
#include "features/main/guide/force_guide_ctrl.h"
#include "features/main/guide/force_guide_ui.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/features.h"
#include "ui/window/ui_sys.h"

using enum ResDef::ForceGuideSequenceType;

namespace {
bool IsTaught() {
  return ForceGuide().IsInForceGuide() && Walker::IsOpen("ForceGuideUI") && !Walker::IsOpen("LoadingUI");
}

// Drags what the guide asks for; nothing else can be dragged meanwhile.
bool Drag(Walker& player) {
  constexpr int32_t kElsewhere = 17;
  const int32_t item = ForceGuide().MoveItemID();
  if (DragItem(player, item, kElsewhere)) return false;
  for (int32_t other = 101; other <= 104; ++other) {
    if (other != item && DragItem(player, other, kElsewhere)) return false;
  }
  // The item may still be on its way onto the belt.
  constexpr int32_t kTries = 10;
  for (int32_t i = 0; i < kTries; ++i) {
    if (DragItem(player, item, ForceGuide().MoveGridIdx())) return true;
  }
  player.Say("Item {0} can't be dragged to cell {1}.", item, ForceGuide().MoveGridIdx());
  return false;
}

// Taps what the guide asks for. On a farm that may only come with its window, and the farmer has to finish his
// work first.
bool TapTarget(Walker& player, const ResDef::ForceGuideSequenceCfg& step) {
  const auto trigger = static_cast<ForceGuideTriggerType>(GuideNumber(step, 0));
  const auto target = [&] { return GuideTarget(trigger, step.GuideParam[1]); };
  return player.Until([&] { return target() && !HomeLands().IsRoleAnimPlaying(); }) && player.Tap(*target());
}

bool DoStep(Walker& player) {
  const ResDef::ForceGuideSequenceCfg& step = *ForceGuide().CurStep();
  player.Say("The tutorial: {0}", step.TipText.empty() ? "(a hand)" : step.TipText);
  switch (static_cast<ResDef::ForceGuideSequenceType>(step.GuideType)) {
    case GUIDE_SEQUENCE_TYPE_NORMAL: return player.Tap("ForceGuideUI/m_btnNextSeq");
    case GUIDE_SEQUENCE_TYPE_DRAG_ITEM:
    case GUIDE_SEQUENCE_TYPE_DRAG_GRID: return Drag(player);
    case GUIDE_SEQUENCE_TYPE_CUSTOM: return TapTarget(player, step);
    case GUIDE_SEQUENCE_TYPE_CLICK_BTN:
      return player.Tap(*UISys::Mgr().GetUIWindowByType(step.GuideParam[0])->m_go->FindBelow(step.GuideParam[1]));
    default: Fight(player, 1); return true;
  }
}
}  // namespace

bool FollowGuide(Walker& player) {
  if (!player.Until(&IsTaught)) return false;
  while (ForceGuide().IsInForceGuide()) {
    const auto* step = ForceGuide().CurStep();
    if (!step || !DoStep(player) || !player.Until([&] { return ForceGuide().CurStep() != step; })) return false;
  }
  player.Say("The guide is over.");
  return true;
}

bool BeginFast(Walker& player) {
  const auto button = [](const char* name) -> const Node& {
    return *UISys::Mgr().GetUIWindowByType("BattleMainUI")->m_go->FindBelow(name);
  };
  if (!player.Tap(button("m_btnStart")) || !player.Until([] { return Walker::IsOpen("ForceGuideUI"); }))
    return false;
  player.Say("A circle shows how to make it faster.");
  return player.Tap(button("m_btnSpeed")) && player.Until([] { return !Walker::IsOpen("ForceGuideUI"); });
}

bool FightUntilGuide(Walker& player) {
  constexpr int32_t kLongest = 300;  // seconds
  for (int32_t second = 0; second < kLongest && !IsTaught(); ++second) Fight(player, 1);
  return FollowGuide(player);
}

bool SkipGuide(Walker& player) {
  return player.Until(&IsTaught) && player.Tap("ForceGuideUI/m_rectCtrl/m_btnSkip") &&
         player.Tap("CommonButtonTipUI/BG/m_tfBtnNode/Button1") &&
         player.Until([] { return !ForceGuide().IsInForceGuide(); });
}

bool FollowHand(Walker& player) {
  const auto isShown = [] {
    const Handle<ForceGuideUI> hand = UISys::Mgr().GetWindow<ForceGuideUI>();
    return hand && hand->m_go->Active();
  };
  if (!player.Until(isShown)) return false;
  player.Say("A hand points at the boxes.");
  const Node* boxes = UISys::Mgr().GetUIWindowByType("GameMainUI")->m_go->FindBelow("m_btnReward");
  return boxes && player.Tap(*boxes) && player.TapBeside("GetRewardUI") &&
         player.Until([] { return ForceGuideSys::Instance().CheckGuidePassByGroupID(105); });
}

bool LearnToWish(Walker& player) {
  constexpr int32_t kChapter = 2, kGuide = 110;
  Features().StartChapter(kChapter);
  const auto isShown = [] { return ForceGuide().CurStep() && ForceGuide().CurStep()->GuideID == kGuide; };
  if (!player.Until(isShown)) return false;
  player.Say("The first chips: {0}", ForceGuide().CurStep()->TipText);
  const Node* wishes = UISys::Mgr().GetUIWindowByType("BattleMainUI")->m_go->FindBelow("m_btnSlot");
  if (!player.Tap(*wishes) || !player.Until([&] { return !isShown(); })) return false;
  BattleSys::Instance().BackToHome();
  return player.Until([] { return Walker::IsOpen("GameMainUI"); });
}

bool BeginFarm(Walker& player) {
  constexpr auto kFarm = ResDef::FuncType::FUNC_TYPE_HOME;
  QexUtil::ExcuteGM("level 9");
  const auto isOpen = [] {
    return FuncOpenMgr::Instance().CheckFuncOpen(kFarm) && UISys::Mgr().IsGameMainInTop();
  };
  return player.Until(isOpen) && SeeWhatBattleBrought(player) && player.TapMain(kFarm) &&
         player.Tap("HomeGiftUI/Panel/m_btnBuy");
}

bool LearnToFarm(Walker& player) {
  if (!BeginFarm(player)) return false;
  for (int32_t group : {201, 202, 203}) {
    const auto isPassed = [=] { return ForceGuideSys::Instance().CheckGuidePassByGroupID(group); };
    if (!FollowGuide(player) || !player.Until(isPassed)) return false;
  }
  return player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
