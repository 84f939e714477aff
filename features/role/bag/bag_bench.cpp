// A full bag, half of it gear: what it costs to open a tab, and a frame while it scrolls.
#include <benchmark/benchmark.h>

#include "config/rows/attribute.h"
#include "config/rows/effect.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "core/resources/resources_imp.h"
#include "engine/frame/frame.h"
#include "engine/layout/layouts.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/stage.h"
#include "features/role/bag/bag.h"
#include "game/player/current_player.h"
#include "game/player/items/item_info.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item.h"
#include "proto/item_use.h"
#include "ui/window/layout_parts.h"
#include "ui/window/ui_sys.h"

// The layout is the one line of text that ShowBag adds, so this window can be opened after that
// setup and not before.
struct BenchUI : UIWindow {};

namespace {
constexpr int32_t kThings = 1024;

// Gear of six places in precious qualities, which glow, and five kinds of materials.
void FillBag() {
  static TestTables tables;
  tables.Add<ResDef::CommonEffectConfig>(
      "ID\tEffectPath\tScale\n34\tEffect/UI/Quality/Purple\t1\n35\tEffect/UI/Quality/Orange\t1\n"
      "36\tEffect/UI/Quality/Red\t1\n37\tEffect/UI/Quality/Rainbow\t1\n332\tEffect/UI/Sparks\t1\n"
      "333\tEffect/UI/Sparks\t1\n334\tEffect/UI/Sparks\t1\n");
  tables.Add<ResDef::AttrDataConfig>("AttrID\tFightValWeight\n1\t1\n");
  tables.Add<ResDef::GoodsConfig>("ItemID\tQuality\n1\t1\n2\t2\n3\t3\n4\t4\n5\t5\n");
  tables.Add<ResDef::EquipConfig>(
      "ItemID\tType\tPinJie\tImpactData\n101\t1\t1\t1,1,9\n102\t2\t1\t1,1,9\n103\t3\t2\t1,1,9\n104\t4\t2\t1,1,9\n"
      "105\t5\t3\t1,1,9\n106\t6\t3\t1,1,9\n");
  SetCurPlayer(MakeRef<PlayerData>());
  auto bag = MakeRef<net::CSBagData>();
  bag->IsOld = 1;
  // Sends the batch and puts an empty message in its place, so the loop can go on filling `bag`.
  // IsOld is set on the first batch alone.
  auto tell = [&] { CurPlayer()->EquipData->UpdateBagItemData(*std::exchange(bag, MakeRef<net::CSBagData>())); };
  for (uint32_t gid = 1; gid <= uint32_t{kThings}; ++gid) {
    // Flushes before the write, not after it, so the index stays below the capacity; the last,
    // perhaps partial batch goes out after the loop.
    if (bag->ItemCnt == bag->ItemData.Max()) tell();
    net::CSItemData& item = *bag->ItemData[bag->ItemCnt++];
    bool isGear = gid % 2 == 0;
    item.ItemGID = gid;
    item.StackCnt = 1;
    // Even ids become gear: gid 2 gives 101 + 1 % 6 = 102, gid 12 gives 101 + 6 % 6 = 101. Odd ids
    // become goods: gid 3 gives 1 + 1 % 5 = 2.
    item.ItemID = isGear ? 101 + gid / 2 % 6 : 1 + gid / 2 % 5;
    item.ItemType = static_cast<uint8_t>(isGear ? net::ItemType::ITEM_EQUIP : net::ItemType::ITEM_GOODS);
    if (!isGear) continue;
    item.Detail->EquipDetail = MakeRef<net::CSEquipDetail>();
    // Reached by even ids alone, so gid % 4 is 0 or 2 and the quality is 4 or 6.
    item.Detail->EquipDetail->Quality = static_cast<int32_t>(4 + gid % 4);
  }
  tell();
  if (CurPlayer()->EquipData->GetAllBagItemCnt() != kThings) throw GameError("the bag isn't full");
}

Handle<EquipPageBagNode> ShowBag() {
  // The library may call a benchmark function several times, and both benchmarks come here: the
  // first call sets up the stage, the tables and the bag, later ones just open a window.
  static const bool started = [] {
    Stage::Open();
    RegisterLayoutParts();
    for (const char* folder : {"ui", "features"}) Layouts::AddFolder(folder);
    Layouts::AddText("bag_bench.ui", "window BenchUI\n");
    VqResources::RegistImp(new ResourcesImp);
    FillBag();
    return UISys::Instance().OnInit();
  }();
  benchmark::DoNotOptimize(started);
  Handle<BenchUI> window = UISys::Mgr().ShowWindow<BenchUI>(false);
  return window->CreateWidgetByType<EquipPageBagNode>(window->m_go);
}

void OpenTab(benchmark::State& state) {
  Handle<EquipPageBagNode> bag = ShowBag();
  bool isGear = false;
  for (auto _ : state) {
    // Each pass switches to the other tab, so the time is a mean over gear and materials.
    isGear = !isGear;
    bag->ShowChooseTapTypeItems(isGear ? EquipPageTabType::Equip : EquipPageTabType::Material);
    Frame::Run(1.0f / 60);
  }
  UISys::Mgr().CloseWindow<BenchUI>();
}
BENCHMARK(OpenTab)->Unit(benchmark::kMillisecond);

void Scroll(benchmark::State& state) {
  Handle<EquipPageBagNode> bag = ShowBag();
  bag->ShowChooseTapTypeItems(EquipPageTabType::Equip);
  float at = 0;
  for (auto _ : state) {
    // About 500 frames lead from one end to the other in steps of 0.002; then the position jumps
    // back to 0.
    at = at < 1 ? at + 0.002f : 0;
    bag->m_scrollEquip->SetNormalizedPosition({0, at});
    Frame::Run(1.0f / 60);
  }
  UISys::Mgr().CloseWindow<BenchUI>();
}
BENCHMARK(Scroll)->Unit(benchmark::kMillisecond);
}  // namespace
