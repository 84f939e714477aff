// How long it takes to show many rewards, and to fill them anew while a list scrolls.
#include <benchmark/benchmark.h>

#include "core/resources/resources_imp.h"
#include "engine/layout/layouts.h"
#include "engine/ui/stage.h"
#include "ui/item/reward_item.h"
#include "ui/item/sample_window.h"
#include "ui/window/layout_parts.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kMostRewards = 48;

std::vector<Handle<RewardItem>> Show48() {
  static const bool started = [] {
    Stage::Open();
    RegisterLayoutParts();
    Layouts::AddFolder("ui");
    VqResources::RegistImp(new ResourcesImp);
    return UISys::Instance().OnInit();
  }();
  benchmark::DoNotOptimize(started);
  Handle<ItemSampleUI> window = UISys::Mgr().ShowWindow<ItemSampleUI>(false);
  std::vector<Handle<RewardItem>> items;
  window->AdjustIconNum(items, kMostRewards, window->m_tfItemNode);
  for (Handle<RewardItem> item : items) item->InitItem(3001, 5, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  return items;
}

void Open48Rewards(benchmark::State& state) {
  for (auto _ : state) {
    Show48();
    Stage::Draw();
    UISys::Mgr().CloseWindow<ItemSampleUI>();
    FreeDestroyed();
  }
}
BENCHMARK(Open48Rewards)->Unit(benchmark::kMillisecond);

void FillAgain(benchmark::State& state) {
  std::vector<Handle<RewardItem>> items = Show48();
  uint32_t id = 3001;
  for (auto _ : state) items[0]->InitItem(id++ % 2 + 3001, 5, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  UISys::Mgr().CloseWindow<ItemSampleUI>();
}
BENCHMARK(FillAgain)->Unit(benchmark::kMicrosecond);
}  // namespace
