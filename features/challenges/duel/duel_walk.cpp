#include "base/format.h"
#include "client/duel/pvp_challenge_data_mgr.h"
#include "client/walk/walker.h"
#include "config/rows/duel.h"
#include "core/time/game_time.h"
#include "engine/ui/camera.h"
#include "features/battle/after/look_at_news.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/duel.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kHibiscus = 202, kSaved = 21150015;

BattleFightPlanData& Plan() { return *PvpChallengeData().FightPlanData; }

Vec2 MiddleOf(std::string_view window, std::string_view place, size_t child) {
  const Node& node = *UISys::Mgr().GetUIWindowByType(window)->m_go->FindBelow(place)->Children()[child];
  return LocalToScreen(node, (Vec2{0.5f, 0.5f} - node.GetRect()->Pivot) * node.Size());
}
// The place for the finger: a dragged plant hovers so far above it.
Vec2 Below(Vec2 cell) {
  using ResDef::PvpDuelFuncID;
  return cell - Vec2{0, PvpConfigMgr::Instance().GetPvpParamCfgVal(PvpDuelFuncID::PVP_FUNC_MOVE_PLANT_OFFSET_Y)};
}
// The first node in the list is the template.
Vec2 Card(size_t place) { return MiddleOf("PvpDuelEmbattleUI", "Cards", place + 1); }
Vec2 Cell(size_t cell) { return MiddleOf("PvpDuelEmbattleUI", "m_tfCells", cell + 1); }

bool LineUp(Walker& player) {
  constexpr float kHold = 1;
  constexpr std::string_view kTabs = "PvpDuelEmbattleUI/m_itemGridEmbattle/Case/m_rectTabContent";
  constexpr std::string_view kSave =
      "PvpDuelEmbattleUI/m_itemGridEmbattle/Case/m_tfBtUnitPage/{0}/BtmGroup/m_btnSavePlan";
  if (!player.Tap("PvpDuelChallengeUI/Panel/Foot/m_btnEmbattle")) return false;
  if (!player.Until([&] { return player.IsOpen("PvpDuelEmbattleUI"); })) return false;
  player.Wait(kHold);  // the cards come in
  player.Drag(Card(0), Below(Cell(17)), kHold);
  player.Drag(Card(1), Below(Cell(14)) + Vec2{130, 0}, kHold);
  if (Plan().InPvpPlanPlantId.Count() != 1) return false;
  player.Drag(Card(1), Below(Cell(12)), kHold);
  player.Drag(Cell(17), Below(Cell(11)), kHold);
  if (Plan().InPvpPlanPlantId.Count() != 2) return false;
  if (!player.Tap(Format(kSave, "PvpEbHybPlantPage")) || !player.Read(G::R(kSaved))) return false;
  player.Say("Two plants stand on the board, one of them somewhere else than at first; beside it none can.");

  if (!player.TapText(kTabs, G::R(21150158))) return false;
  if (!player.TapText("PvpDuelEmbattleUI/m_itemGridEmbattle/Case/m_tfBtUnitPage/PvpEbAoShuPage/m_scrollPlant",
                      "春雨"))
    return false;
  if (!player.Tap(Format(kSave, "PvpEbAoShuPage")) || !player.Read(G::R(kSaved))) return false;
  return player.Tap("PvpDuelEmbattleUI/m_itemGridEmbattle/m_btnBack");
}

// The window about new hybrids takes no tap in its first second.
bool SeeNewHybrids(Walker& player) {
  const auto isOpen = [] { return Walker::IsOpen("HybridPlantUnlockUI"); };
  while (player.Until(isOpen, 2)) {
    const double from = GameTime::time;
    player.Until([=] { return GameTime::time > from + 1.1f; });
    if (!player.Tap("HybridPlantUnlockUI/m_btnClose")) return false;
  }
  return true;
}

constexpr std::string_view kOpponents = "PvpDuelChallengeUI/Panel/Sheet/m_scrollChallenge";

bool LookAtOpponent(Walker& player) {
  const Node& rows = *UISys::Mgr().GetUIWindowByType("PvpDuelChallengeUI")->m_go->FindBelow("Content");
  return player.Tap(*rows.Children().back()->Find("m_btnInfo")) && player.Tap("PvpStrategyUI/Panel/m_btnClose");
}

// The player wins at once against a much weaker opponent.
bool Crush(Walker& player) {
  return player.TapText(kOpponents, G::R(21150113)) && player.TapText("ButtonTipTitleConfirmUI", G::R(21150113)) &&
         player.Tap("PvpPowerCrushingUI/Panel/m_btnClose");
}

// The battle runs to its end without a hand of the player: he wins.
bool Fight(Walker& player) {
  constexpr float kPatience = 130;
  return player.TapText(kOpponents, G::R(21150112)) &&
         player.Until([] { return Walker::IsOpen("BattleResultUI"); }, kPatience) &&
         player.Tap("BattleResultUI/m_rectContainer/m_tfBottom/More/m_btnData") &&
         player.Tap("PvpBattleResultDataUI/Panel/m_btnClose") &&
         player.Tap("BattleResultUI/m_rectContainer/m_tfBottom/Main/m_btnBGClose") &&
         player.Until([] { return Walker::IsOpen("PvpDuelChallengeUI") && !Walker::IsOpen("LoadingUI"); });
}

bool ReadReports(Walker& player) {
  QexUtil::ExcuteGM("attacked 1");
  const auto hasCome = [] {
    return std::ranges::any_of(PvpChallengeData().BattleRecordEntryList(),
                               [](const auto& report) { return report->Atk == 0; });
  };
  return player.Until(hasCome) && player.Tap("PvpDuelMainUI/m_rectContent/Ways/m_btnRecord") &&
         player.TapText("PvpWarReportUI", "详情") && player.Tap("PvpDamageResultUI/Panel/m_btnClose") &&
         player.Tap("PvpWarReportUI/Panel/m_btnClose");
}
}  // namespace

bool Walk_duel(Walker& player) {
  using ResDef::FuncType;
  for (const char* line :
       {"level 10", "openfunc 212 255", "addplant 201 1", "addplant 202 1", "addmoney 3 500", "plantlevel 15"})
    QexUtil::ExcuteGM(line);
  const auto isReady = [] {
    return CurPlayer()->PlantDataMgr->IsUnLock(kHibiscus) && PvpChallengeData().GetAttempts().Left() == 5 &&
           FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_PVP_DUEL);
  };
  if (!player.Until(isReady) || !SeeNewHybrids(player) || !SeeWhatBattleBrought(player) ||
      !player.TapMain(FuncType::FUNC_TYPE_GAME) || !player.TapMain(FuncType::FUNC_TYPE_PVP_DUEL) ||
      !player.Tap("PvpDuelMainUI/m_rectContent/m_btnChallenge") || !LineUp(player) || !LookAtOpponent(player) ||
      !Crush(player) || !Fight(player))
    return false;
  player.Say("He has looked at an opponent, crushed one and fought another.");

  if (!Crush(player) || PvpChallengeData().GetAttempts().Left() != 2 ||
      !player.Tap("PvpDuelChallengeUI/Panel/Sheet/Progress/m_itemBoxes/m_tfBoxes/m_itemBox") ||
      !player.TapBeside("GetRewardUI"))
    return false;
  constexpr std::string_view kCount = "ShopBuyGoodsUI/m_rectContainer/m_goCount/More";
  if (!player.Tap("PvpDuelChallengeUI/Panel/Foot/LeftBg/m_btnAdd") || !player.Tap(kCount) || !player.Tap(kCount) ||
      !player.Tap("ShopBuyGoodsUI/m_rectContainer/m_goBtn/m_btnConfirm") ||
      !player.Until([] { return PvpChallengeData().GetAttempts().Left() == 5; }) ||
      !player.Tap("PvpDuelChallengeUI/Panel/m_btnClose"))
    return false;
  player.Say("The first box is open, and he has bought more duels.");
  return ReadReports(player) && player.Tap("PvpDuelMainUI/m_rectContent/m_btnBack") &&
         player.TapMain(FuncType::FUNC_TYPE_FIGHT);
}
