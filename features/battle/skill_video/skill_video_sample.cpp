#include "battle/actor/actor_data.h"
#include "battle/actor/player_entity.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/skill/skill_caster.h"
#include "client/actor/actor_manager.h"
#include "client/battle/core/battle_core_sys.h"
#include "config/rows/fashion.h"
#include "core/time/game_timer.h"
#include "features/battle/main/battle_walk.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/skill_config_mgr.h"
#include "program/window_samples.h"
#include "ui/plant_item/skill_item.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kSunflower = 101;

template <bool kIsOne>
bool ShowVideo(SamplePlayer& player) {
  const ICommUI& windows = GameEvent::Get<ICommUI>();
  kIsOne ? windows.ShowCommonSkillVideoUI("tomatoes", MakeRef<Boxed<List<int32_t>>>(List<int32_t>{10401}))
         : windows.ShowPlantSkillVideoUI(CurPlayer()->PlantDataMgr->GetPlantData(kSunflower));
  return player.Until([] { return Walker::IsOpen("SkillVideoPlayUI"); });
}

bool ShowDetail(SamplePlayer&) {
  auto* detail = OpenWindowWith<ShowsSkill>("FashionSkillDetailUI");
  if (detail)
    detail->ShowSkill({SkillConfigMgr::Instance().GetBuildConfig(10102), 50, true, true, kSunflower, ""});
  return detail;
}

// What content/make/videos.sh films: plants in the upper row of the board, of three levels, so that none is
// offered to be merged.
template <int32_t... kPlants>
bool FightWith(SamplePlayer& player) {
  if (!BeginBattle(player)) return false;
  int32_t cell = 16, level = 2;
  for (int32_t plant : {kPlants...}) {
    OwnBattlePlayer()->m_plantMgr->CreatePlant({.plantID = plant, .mergeLv = level++, .gridIdx = cell++});
  }
  return true;
}

// The hero fights alone, and so weakly that monsters live long enough to show what happens to them.
bool FightAlone(SamplePlayer& player) {
  if (!BeginBattle(player)) return false;
  const auto& hero = OwnBattlePlayer()->MainPlayerEntity()->Data;
  hero->BaseData().Atk = 100;
  hero->MarkBaseImpactDirty();
  return true;
}

// Those who are frozen outlive the needles, and are seen in the ice until it breaks.
void LetMonstersLive() {
  for (const auto& monster : ActorManager::Instance().GetAllActorByType(BattleCore::ActorEntityType::eMonster)) {
    BattleCore::ActorData& data = *monster->Entity().Data;
    data.SetMaxHp(4 * data.MaxHp());
    data.SetHP(data.MaxHp(), false);
  }
}

// A spell is cast when the first monsters are near; for the rain the hero has lost much of his life.
enum Spell : uint32_t { Rain = 405, Frost = 411, Sun = 421 };
template <Spell kSpell>
bool FightWithSpell(SamplePlayer& player) {
  constexpr float kUntilMonstersAreNear = 11.9f;
  if (!FightAlone(player)) return false;
  if (kSpell == Rain) OwnBattlePlayer()->MainPlayerEntity()->Data->SetHP(2600, false);
  GameTimerMgr& timers = GameTimerMgr::Instance();
  timers.CreateOnceTimer("spell", kUntilMonstersAreNear, GameTimerAction::Fn(&timers, [] {
                           if (!OwnBattlePlayer()) return;
                           if (kSpell == Frost) LetMonstersLive();
                           const auto& caster = OwnBattlePlayer()->m_playerAoShuMgr->MainAoShuEntity;
                           caster->Data->SetMP(100);
                           caster->Caster->PlaySkill(kSpell);
                         }));
  return true;
}

template <uint32_t kWeapon>
bool FightWithWeapon(SamplePlayer& player) {
  constexpr auto kWeapons = ResDef::FashionType::GunFashionType;
  QexUtil::ExcuteGM(Format("wear {0}", kWeapon));
  return player.Until([] {
    return CurPlayer()->FashionData->GetWearingFashionIdByFashionType(kWeapons) == kWeapon;
  }) && FightAlone(player);
}

const WindowSample kSamples[] = {{"BattleMainUI/plants", &FightWith<103, 101, 102>},
                                 {"BattleMainUI/tomatoes", &FightWith<104, 104, 104>},
                                 {"BattleMainUI/mushrooms", &FightWith<105, 105, 105>},
                                 {"BattleMainUI/vegetables", &FightWith<107, 108, 109>},
                                 {"BattleMainUI/flowers", &FightWith<106, 110, 111>},
                                 {"BattleMainUI/hybrids", &FightWith<112, 201, 202>},
                                 {"BattleMainUI/rain", &FightWithSpell<Rain>},
                                 {"BattleMainUI/frost", &FightWithSpell<Frost>},
                                 {"BattleMainUI/sun", &FightWithSpell<Sun>},
                                 {"BattleMainUI/wand", &FightWithWeapon<22>},
                                 {"BattleMainUI/water_gun", &FightWithWeapon<23>},
                                 {"BattleMainUI/boomerang", &FightWithWeapon<24>},
                                 {"FashionSkillDetailUI", &ShowDetail},
                                 {"SkillVideoPlayUI", &ShowVideo<false>},
                                 {"SkillVideoPlayUI/one", &ShowVideo<true>}};
}  // namespace
