// A full bag of gear in the forge: its list, and a filter that chooses anew among all of it.
#include <benchmark/benchmark.h>

#include "config/rows/equip.h"
#include "config/rows/function.h"
#include "config/tables/test_tables.h"
#include "core/resources/resources_imp.h"
#include "engine/frame/frame.h"
#include "engine/layout/layouts.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/screen.h"
#include "engine/ui/stage.h"
#include "features/role/gear/forge_pages.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "ui/window/layout_parts.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

void InGame_gear();

namespace {
constexpr int32_t kPieces = 1024;

void Fill(net::CSItemData& item, int32_t number) {
  item.ItemGID = static_cast<uint32_t>(number + 1);
  item.ItemID = static_cast<uint32_t>(101 + number % 6);
  item.StackCnt = 1;
  item.ItemType = static_cast<uint8_t>(net::ItemType::ITEM_EQUIP);
  item.Detail->EquipDetail = MakeRef<net::CSEquipDetail>();
  item.Detail->EquipDetail->Level = item.Detail->EquipDetail->Prefix = 1;
  item.Detail->EquipDetail->Quality = 1 + number % 7;
}

// Opens the list with every piece that a player can own.
Node& Start() {
  static const bool started = [] {
    static TestTables tables;
    static ScriptedConnection server;
    std::string gear = "ItemID\tType\tPinJie\n", reforge = "EquipPinJie\tQuality\tPrefix\tMoneyType\n";
    for (int i = 1; i <= 6; ++i) gear += Format("{0}\t{1}\t1\n", 100 + i, i);
    for (int i = 1; i <= 7; ++i) reforge += Format("1\t{0}\t1\t5\n", i);
    tables.Add<ResDef::EquipConfig>(gear);
    tables.Add<ResDef::EquipReforgeConfig>(reforge);
    tables.Add<ResDef::FuncOpenConfig>("FuncID\n201\n");
    Screen::SetSize({750, 1334});
    Stage::Open();
    RegisterLayoutParts();
    for (const char* folder : {"ui", "features/role/gear"}) Layouts::AddFolder(folder);
    VqResources::RegistImp(new ResourcesImp);
    InGame_gear();
    FuncOpenMgr::Instance().Init();
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = 201;
    server.Receive(opened);
    SetCurPlayer(MakeRef<PlayerData>());
    auto bag = MakeRef<net::CSBagData>();
    for (; bag->ItemCnt < kPieces; ++bag->ItemCnt)
      Fill(*bag->ItemData[static_cast<size_t>(bag->ItemCnt)], bag->ItemCnt);
    CurPlayer()->EquipData->UpdateBagItemData(*bag);
    auto worn = MakeRef<net::CSEquipData>();
    Fill(*worn->EquipList[static_cast<size_t>(worn->EquipCnt++)], kPieces);
    CurPlayer()->EquipData->UpdateEquipData(worn, false);
    UISys::Instance().OnInit();
    OpenFullWindow("EquipDevelopMainUI", {Disassemble, 1, 1, 6});
    Frame::Run(1.0f / 60);
    return true;
  }();
  benchmark::DoNotOptimize(started);
  return *UISys::Mgr().GetWindow<EquipDevelopMainUI>()->m_go;
}

void ChooseByQuality(benchmark::State& state) {
  Dropdown& quality = *Start().FindBelow("m_ddQuality")->Get<Dropdown>();
  for (auto _ : state) {
    quality.SetValue(quality.Value() == 7 ? 1 : 7);
    Frame::Run(1.0f / 60);
  }
}
BENCHMARK(ChooseByQuality)->Unit(benchmark::kMillisecond);

// The bag changes, so it is read and sorted again.
void ReadTheBag(benchmark::State& state) {
  Start();
  for (auto _ : state) {
    for (int i = 0; i < 100; ++i) GameEvent::Get<IActorLogicEvent>().OnMainPlayerBagDataChange();
    UISys::Instance().OnUpdate();
    Frame::Run(1.0f / 60);
  }
}
BENCHMARK(ReadTheBag)->Unit(benchmark::kMillisecond);
}  // namespace
