/*
 * Creates plants in a battle world, whose visuals come from the ActorManager, and checks their
 * panels and figures. Plant sets the player of the device before it creates the entity and returns
 * the GameActor made for it. One test offers a merge and withdraws it, the other compares the
 * state of the entity with the clip that its figure plays.
 */
#include "client/actor/plant_intg_info.h"

#include "battle/actor/actor_entity_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"
#include "client/actor/actor_manager.h"
#include "config/tables/test_tables.h"
#include "core/resources/resources_imp.h"
#include "engine/effects/clips.h"
#include "engine/effects/parts.h"
#include "engine/frame/frame.h"
#include "engine/ui/test_stage.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"

namespace {

struct PlantInfo : TestStage {
  void SetUp() override {
    TestStage::SetUp();
    RegisterEffectParts();
    for (const char* folder : {"client/actor", "ui/figure"}) Layouts::AddFolder(folder);
    static ResourcesImp resources;
    VqResources::RegistImp(&resources);
    // Has to happen before the first plant is created, or its entity would get no GameActor.
    ActorManager::Instance().Register(*world.Context().visualFactory);
    GameEvent::AddListener<&PlantInfo::OnQuickMerge>(IBattleUI_Event::OnItemClickQuickMerge, this);
  }
  void TearDown() override {
    // The fixture lives for one test, so its listener mustn't stay behind.
    GameEvent::RemoveListener<&PlantInfo::OnQuickMerge>(IBattleUI_Event::OnItemClickQuickMerge, this);
    SetCurPlayer(nullptr);
    TestStage::TearDown();
  }
  void OnQuickMerge(uint32_t, uint32_t actorId) { merged = actorId; }

  // The role is that of the player at the device. The plant itself belongs to world.Player(), so
  // another role makes it somebody else's plant.
  GameActor& Plant(uint64_t role) {
    auto player = MakeRef<PlayerData>();
    player->roleid = role;
    // GameActor::Create settles IsSelf once, so the current player must be set by then.
    SetCurPlayer(player);
    const BattleCore::ActorEntity& plant =
        *world.Context().actorMgr->CreateActorEntity(BattleCore::ActorEntityCreateData::CreatePlantCreateData(
            {}, BattleCore::ActorEntitySide::SideAtk, world.Player()));
    return *ActorManager::Instance().GetActorByID(plant.ActorID);
  }

  TestTables tables;
  BattleCore::TestWorld world;
  uint32_t merged = 0;
};

TEST_F(PlantInfo, OffersAQuickMergeForAsLongAsThereIsOne) {
  // The other player's plant comes first, while merged is still 0; after the own plant it would
  // hold that one's ID.
  for (const bool isOwn : {false, true}) {
    const uint64_t owner = world.Player().CreateParam().roleId;
    GameActor& plant = Plant(isOwn ? owner : owner + 1);
    PlantIntgInfo& info = *plant.GetNode()->Get<PlantIntgInfo>();
    const Node& arrow = *plant.GetNode()->FindBelow("GoQmArrow");
    bool isThere = true;
    const auto check = PlantIntgInfo::CanQuickMerge::Fn(this, [&](uint32_t, uint32_t) { return isThere; });
    info.SetCurPlantIsCanQuickMerge(true, check);
    EXPECT_EQ(arrow.ActiveSelf(), isOwn);
    EXPECT_EQ(info.ManuallyTriggerQuickMerge(), isOwn);
    EXPECT_EQ(merged, isOwn ? plant.ActorID() : 0);
    // The delegate captured isThere by reference, so the merge is now refused though the offer
    // still stands.
    isThere = false;
    EXPECT_FALSE(info.ManuallyTriggerQuickMerge());
    info.SetCurPlantIsCanQuickMerge(false, check);
    EXPECT_FALSE(arrow.ActiveSelf());
  }
}

// A plant can act after a tenth of a second.
TEST_F(PlantInfo, TheFigureLandsWhileItsPlantActsAlready) {
  tables.Add<ResDef::ModelConfig>("ModelID\tModelFile\n1\ttomato\n");
  for (const bool isMerged : {false, true}) {
    GameActor& plant = Plant(world.Player().CreateParam().roleId);
    plant.Model().RefreshModelInfo(1);
    const Clips& body = *plant.Model().GetNode()->FindBelow("Body")->Get<Clips>();
    plant.Entity().SendStateEvent(BattleCore::ActorStateEvent::Actor_EnterAppear);
    // Lets the appearing begin, so that the merge has a clip to replace.
    world.Frames(1);
    if (isMerged) plant.GetNode()->Get<PlantIntgInfo>()->ShowMergeSuccEffect();
    world.Frames(5);
    EXPECT_EQ(plant.Entity().CurrState(), BattleCore::ActorStateID::Idle);
    EXPECT_EQ(body.Playing(), isMerged ? "idle" : "appear") << "what jumps out of the light doesn't land";
    // Ten frames of 0.05 make half a second, by which time the figure must have landed and be
    // idle.
    for (int32_t i = 0; i < 10; ++i) Frame::Run(0.05f);
    EXPECT_EQ(body.Playing(), "idle");
  }
}

}  // namespace
