#include "features/battle/modes/tech_level.h"

#include "battle/player/battle_player.h"
#include "client/battle/core/battle_core_sys.h"
#include "config/rows/duel.h"
#include "engine/ui/image.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/text/text_config_mgr.h"

static int32_t SumOf(const BattleCore::BattlePlayer& player) {
  return static_cast<int32_t>(player.GetHybridPlantLevelSum());
}

void ShowTechLevel(const BattleCore::BattlePlayer* player, Handle<Button> button, Handle<Text> text) {
  const auto mode = static_cast<int32_t>(ShownBattle().GetCurBattleLevelLogicType());
  const auto tech = player ? PvpConfigMgr::Instance().GetActiveTechShowConfig(mode, SumOf(*player)) : nullptr;
  button->SetActive(tech != nullptr);
  if (!tech) return;
  text->SetText(G::R(texts::kLevel, tech->Lv));
  button->GetNode()->Get<Image>()->SetSprite(tech->Icon);
}

void ShowTechDetail(const BattleCore::BattlePlayer* player) {
  if (player) GameEvent::Get<IPvpUI>().ShowPvpTechDetailUI(SumOf(*player));
}
