#include "client/duel/pvp_challenge_data_mgr.h"
#include "game/event/IPlantUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "program/window_samples.h"

namespace {
constexpr int32_t kMarigold = 201, kHibiscus = 202;

bool Show(SamplePlayer& player) {
  for (const char* gift : {"addplant 201 1", "addplant 202 1"}) QexUtil::ExcuteGM(gift);
  if (!player.Until([] { return CurPlayer()->PlantDataMgr->IsUnLock(kHibiscus); })) return false;
  const Ref<BattleFightPlanData>& plan = PvpChallengeData().FightPlanData;
  GameEvent::Get<IPvpUI>().ShowPvpEmbattleUI(plan);
  plan->AddNewPlantIdInPvpPlan(kMarigold, 12);
  plan->InPvpPlanAoShuId[1] = 1;
  GameEvent::Get<IPlantUI>().RefreshGridFightPlan(plan->PlanType);
  return player.IsOpen("PvpDuelEmbattleUI");
}
// The pages behind the first one open only once everything is saved.
bool ShowPage(SamplePlayer& player, std::string_view tab) {
  if (!Show(player)) return false;
  BattleFightPlanData& plan = *PvpChallengeData().FightPlanData;
  plan.OriginalInPvpPlanPlantId = plan.InPvpPlanPlantId;
  plan.OriginalInPvpPlanAoshuId = plan.InPvpPlanAoShuId;
  return player.TapText("PvpDuelEmbattleUI/m_itemGridEmbattle/Case/m_rectTabContent", tab);
}
const WindowSample kSamples[] = {
    {"PvpDuelEmbattleUI/plants", &Show},
    {"PvpDuelEmbattleUI/spells", [](SamplePlayer& player) { return ShowPage(player, "奥术"); }},
    {"PvpDuelEmbattleUI/pets", [](SamplePlayer& player) { return ShowPage(player, "宠物"); }},
};
}  // namespace
