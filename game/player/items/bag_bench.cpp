// A full bag, half of it gear: what its red points cost in a frame, however many changes came before it.
#include <benchmark/benchmark.h>

#include "base/number.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item.h"

namespace {
// Makes 1024 items that take turns: even ids are gear, odd ones goods, each running through its
// table again and again. Both tables need at least one row, since their sizes are divisors.
Ref<net::CSBagData> FullBag() {
  auto bag = MakeRef<net::CSBagData>();
  bag->IsOld = 1;
  auto gear = ItemTables().GetDicEquiCfg();
  auto goods = ItemTables().GetGoodsAllConfigs();
  for (uint32_t gid = 1; gid <= 1024; ++gid) {
    net::CSItemData& item = *bag->ItemData[static_cast<size_t>(bag->ItemCnt++)];
    bool isGear = gid % 2 == 0;
    item.ItemGID = gid;
    item.StackCnt = 1;
    item.ItemID = isGear ? gear[gid % gear.size()]->ItemID : goods[gid % goods.size()]->ItemID;
    item.ItemType = static_cast<uint8_t>(isGear ? net::ItemType::ITEM_EQUIP : net::ItemType::ITEM_GOODS);
    if (isGear) {
      item.Detail->EquipDetail = MakeRef<net::CSEquipDetail>();
      // Levels and qualities are spread so that pieces differ in strength: id 30 gets level 10 and
      // quality 2.
      item.Detail->EquipDetail->Level = gid % 20;
      item.Detail->EquipDetail->Quality = static_cast<int32_t>(gid % 7);
    } else {
      item.Detail->GoodsDetail = MakeRef<net::CSGoodsDetail>();
    }
  }
  return bag;
}

// The bag is filled once, before the timed loop; a round is one update without items and six
// questions.
void AskAllRedPoints(benchmark::State& state) {
  SetCurPlayer(MakeRef<PlayerData>());
  EquipData& bag = *CurPlayer()->EquipData;
  bag.UpdateBagItemData(*FullBag());
  net::CSBagData noChange;
  for (auto _ : state) {
    // The empty update is part of each round, so the time includes whatever it makes the questions
    // work out again.
    bag.UpdateBagItemData(noChange);
    // DoNotOptimize keeps the compiler from dropping a call whose answer nobody uses.
    benchmark::DoNotOptimize(bag.CheckCanChangeEquip());
    benchmark::DoNotOptimize(bag.CheckMaterialRed());
    benchmark::DoNotOptimize(bag.CheckGemCanCompose());
    benchmark::DoNotOptimize(bag.CheckGemCanXq());
    benchmark::DoNotOptimize(bag.CheckCanLv());
    benchmark::DoNotOptimize(bag.CheckEquipHaveGemCanSetting());
  }
}
BENCHMARK(AskAllRedPoints)->Unit(benchmark::kMicrosecond);

void ReceiveAFullBag(benchmark::State& state) {
  Ref<net::CSBagData> data = FullBag();
  for (auto _ : state) {
    // A new player each round gives an empty bag to fill; making him counts in the time, building
    // the message doesn't.
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->EquipData->UpdateBagItemData(*data);
  }
}
BENCHMARK(ReceiveAFullBag)->Unit(benchmark::kMicrosecond);
}  // namespace
