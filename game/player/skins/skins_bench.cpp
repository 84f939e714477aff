// Two hundred skins with skills and a plan of slots: what their red points cost when skins have changed, and after
// each other notice.
#include <benchmark/benchmark.h>

#include "base/format.h"
#include "config/rows/fashion.h"
#include "config/tables/test_tables.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "proto/fashion.h"

namespace {
constexpr int32_t kCloth = 1, kSkins = 200, kSlots = 3;

// The tables are static because the measured loop reads them after this function has returned.
void AddTables() {
  static TestTables tables;
  std::string skins = "FashionID\tFashionType\tMagicType\n", stars = "FashionID\tFashionStar\tBuildID\n",
              slots = "SlotID\tType\tSlotSubID\tUnlockParam\n";
  for (int32_t id = 1; id <= kSkins; ++id) {
    // Spreads the skins over the elements 1 to 6: skin 5 gets 6, skin 6 gets 1.
    skins += Format("{0}\t{1}\t{2}\n", id, kCloth, 1 + id % 6);
    // A BuildID other than 0 is what makes a skin fit for a slot.
    stars += Format("{0}\t1\t7\n", id);
  }
  for (int32_t slot = 1; slot <= kSlots; ++slot) slots += Format("{0}\t{1}\t1\t0\n", slot, kCloth);
  tables.Add<ResDef::FashionConfig>(skins);
  tables.Add<ResDef::FashionUpStarConfig>(stars);
  tables.Add<ResDef::FashionSlotConfig>(slots);
}
Ref<net::CSFashionData> AllSkins() {
  auto data = MakeRef<net::CSFashionData>();
  for (int32_t id = 1; id <= kSkins; ++id) {
    data->FashionList[static_cast<size_t>(data->FashionCount)]->FashionID = id;
    // The count goes up with the second field, so that both lines write to the same entry.
    data->FashionList[static_cast<size_t>(data->FashionCount++)]->StarLevel = 1;
  }
  data->SkillPlanCnt = 1;
  net::CSFashionSkillPlanEntry& plan = *data->SkillPlanList[0];
  plan.FashionType = kCloth;
  plan.PlanID = 1;
  plan.SlotTypeCnt = kSlots;
  // Each slot has its one place filled. With all slots full no skin is news, so the search can't
  // stop early and goes through the 197 skins left for each slot.
  for (int32_t slot = 0; slot < kSlots; ++slot) {
    plan.SlotTypeList[static_cast<size_t>(slot)]->SlotID = slot + 1;
    plan.SlotTypeList[static_cast<size_t>(slot)]->SlotCnt = 1;
    plan.SlotTypeList[static_cast<size_t>(slot)]->SlotList[0]->FashionID = slot + 1;
  }
  return data;
}

void AskSlots(benchmark::State& state, bool hasNewSkins) {
  AddTables();
  SetCurPlayer(MakeRef<PlayerData>());
  PlayerFashionData& skins = *CurPlayer()->FashionData;
  Ref<net::CSFashionData> data = AllSkins();
  skins.UpdateFashionData(data, false);
  for (auto _ : state) {
    // Inside the timed loop on purpose: the cost of the update belongs to this case. Without it,
    // all rounds after the first find the answers kept.
    if (hasNewSkins) skins.UpdateFashionData(data, true);
    for (int32_t slot = 1; slot <= kSlots; ++slot) {
      benchmark::DoNotOptimize(skins.CheckSlotNeedRedPoint(slot, ResDef::FashionType::ClothFashionType, 1));
    }
  }
}
BENCHMARK_CAPTURE(AskSlots, NewSkins, true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(AskSlots, NothingNew, false)->Unit(benchmark::kMicrosecond);
}  // namespace
