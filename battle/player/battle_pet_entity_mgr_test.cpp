/*
 * Checks how pets are carried from one stage to the next: saved records go in, living pets come
 * out with the right hit points, and a snapshot and a kill show what is handed on.
 */
#include "battle/player/battle_pet_entity_mgr.h"

#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/config/pet.h"
#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

PetRunData Saved(uint32_t petId, int32_t hp, bool isDead = false) {
  PetRunData saved;
  saved.PetID = petId;
  saved.ResidueHp = hp;
  saved.IsDead = isDead;
  // Each record brings 10 damage, so the sum tells how many records were counted.
  saved.DamageDataList.emplace_back().Damage = 10;
  return saved;
}

// The player brings three pets to a later stage: one was hurt, one died, one stayed at home until now.
TEST(Pets, GoOnFromStageToStage) {
  TestWorld world;
  for (uint32_t id : {1, 2, 3}) {
    world.Row<PetBaseConfig>([&](auto& row) {
      row.PetID = id;
      row.InitImpactData[0].DataType = ActorAttrDataType::Hp;
      row.InitImpactData[0].AddType = ActorAttrAddType::ABSOLUTE_VAL;
      row.InitImpactData[0].Value = 100;
    });
    world.Row<PetUpStarConfig>([&](auto& row) { row.PetID = id; });
    BattleBasePetData& pet = world.PlayerRecord().BasePetData.emplace_back();
    pet.PetId = id;
    pet.SlotId = static_cast<uint8_t>(id);
  }
  // For pet 1 the later 40 replaces 70. The later record of pet 2 says alive with 50, but the
  // death in the first one holds.
  world.PlayerRecord().PetRunData = {Saved(1, 70), Saved(2, 0, true), Saved(1, 40), Saved(2, 50)};
  world.Hero();
  BattlePetEntityMgr& pets = *world.Player().m_petEntityMgr;
  const auto& alive = pets.GetAllActorEntityList();
  // Pet 2 is dead and stays away. Pet 3 has no record, so it starts with the 100 of its row.
  ASSERT_EQ(alive.Count(), 2);
  EXPECT_EQ(alive[0]->ActorConfigId(), 1u);
  EXPECT_EQ(alive[0]->Data->Hp(), 40);
  EXPECT_EQ(alive[1]->ActorConfigId(), 3u);
  EXPECT_EQ(alive[1]->Data->Hp(), 100);
  EXPECT_EQ(pets.TryGetPetEntity(3), alive[1]);
  EXPECT_FALSE(pets.TryGetPetEntity(2));
  // Pets 1 and 2 give 10 each; adding up all four records would give 40.
  EXPECT_EQ(pets.GetCurAllDamage(), 20) << "of two records of a pet the last one counts";

  ActorEntity& hurt = *alive[0];
  world.Hit(world.Monster(), hurt, {.damage = 15});
  const List<PetRunData>& told = world.Start().GetCurrSnap().m_listPlayerData[0].m_petEntityRunData;
  // Pet 3 has done no damage and has no record, so two are left. Pet 1 was hit for 15 of its 40.
  ASSERT_EQ(told.Count(), 2);
  EXPECT_EQ(told[0].ResidueHp, 25) << "a wounded pet goes on wounded";
  EXPECT_EQ(told[1].ResidueHp, 50) << "a dead one stays as it was";

  // This takes the last 25 hit points. `alive` refers to the manager's own list, so it shrinks
  // without being fetched again.
  world.Hit(world.Monster(), hurt, {.damage = 25});
  EXPECT_EQ(alive.Count(), 1);
  const List<PetRunData>& records = pets.GetAllPetRunData();
  const bool isDead = std::any_of(records.begin(), records.end(),
                                  [](const PetRunData& each) { return each.PetID == 1 && each.IsDead; });
  EXPECT_TRUE(isDead);
}

}  // namespace
}  // namespace BattleCore
