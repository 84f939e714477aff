#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "engine/ui/pointer.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/summons/nature_call.h"

namespace {
constexpr uint32_t kWater = 3803;
const std::string kPage = "DrawCardMainUI/m_rectContent/m_tfActivityNodeContent/NatureCallPage/";
const std::string kBottom = kPage + "m_rectContainer/m_rectBtn/";

bool Agree(Walker& player) { return player.TapText("CommonButtonTipUI", "确定"); }

// Closes the windows about what has hatched; new plants have their own first.
bool SeeWhatHatched(Walker& player) {
  auto isNew = [] { return Walker::IsOpen("DrawPlantDisplayPlantUI"); };
  if (!player.Until([&] { return isNew() || Walker::IsOpen("GetRewardUI"); })) return false;
  if (isNew() && !player.Tap("DrawPlantDisplayPlantUI/m_btnNext")) return false;
  return player.TapBeside("GetRewardUI");
}

// The player hatches at three times the rate, and watches the light; the next hatch he skips it.
bool Hatch(Walker& player) {
  const int32_t water = ActorHelper::GetItemCountByItemId(kWater);
  return player.TapText(kPage + "m_rectContainer/m_tfMultipleNode", "x3") &&
         player.Tap(kBottom + "m_btnResearch") && SeeWhatHatched(player) && NatureCallData().DrawTimes == 1 &&
         ActorHelper::GetItemCountByItemId(kWater) == water - 3 &&
         player.Tap(kPage + "m_rectContainer/m_toggleSkipAnim") && player.Tap(kBottom + "m_btnResearch") &&
         Agree(player) && SeeWhatHatched(player) && NatureCallData().DrawTimes == 2;
}

// Plants hatch by themselves, until the player stops them with a tap beside the list.
bool HatchOnAndOn(Walker& player) {
  constexpr Vec2 kBeside{30, 30};
  if (!player.Tap(kBottom + "m_btnSetting") || !player.TapText("NatureCallAutoSetting", "传说 x3") ||
      !player.Tap("NatureCallAutoSetting/BG/m_btnStar") ||
      !player.Until([] { return NatureCallData().DailyTotalDrawTimes >= 4; }))
    return false;
  Pointer::Tap(kBeside);
  return Agree(player) && player.TapBeside("NatureCallAutoRewardUI");
}
}  // namespace

bool Walk_nature_call(Walker& player) {
  QexUtil::ExcuteGM("openfunc 261");
  for (const char* gift : {"additem 3803 300", "addmoney 3 50"}) QexUtil::ExcuteGM(gift);
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(kWater) >= 60; }) ||
      !player.TapMain(ResDef::FuncType::FUNC_TYPE_NATURE_CALL) || !player.TapText("DrawCardMainUI", "自然呼唤") ||
      !Hatch(player))
    return false;
  player.Say("Two plants have hatched.");

  if (!player.Tap(kPage + "m_rectContainer/m_goFlushImage/m_btnFlush") ||
      !player.Tap("NatureCallFluashTipUI/bkg/BtnGrid/m_btnCost"))
    return false;
  auto areNew = [] { return NatureCallData().TodayRefreshCnt == 1; };
  if (!player.Until([&] { return areNew() || Walker::IsOpen("CommonButtonTipUI"); })) return false;
  if (!areNew() && (!Agree(player) || !player.Until(areNew))) return false;
  player.Say("Others are offered.");
  if (!HatchOnAndOn(player)) return false;
  player.Say("Many have hatched by themselves.");
  return player.Tap("DrawCardMainUI/m_rectContent/m_btnClose");
}
