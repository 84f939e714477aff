// Recorded battles come from other players and from old versions: as packed bytes or as texts.
#include "base/console.h"
#include "battle/files/command_text.h"
#include "battle/files/config_folder.h"
#include "battle/input/battle_simulate_input.h"
#include "battle/lut/built_lut.h"
#include "battle/run/battle_runner.h"

using namespace BattleCore;

namespace {
struct Garden {
  Garden() {
    console::SetPrinting(false);
    LoadBuiltLut();
    ReadRecordFile("content/battle/garden/merging.txt", Start);
  }
  const ConfigFolder Tables{"content/battle/garden/tables"};
  const ConfigSet Config{Tables};
  StartLevelParam Start;
};
}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  constexpr uint32_t kFrames = 150;
  static const Garden& garden = *new Garden;
  if (size == 0) return 0;
  std::string bytes(data + 1, data + size);
  InputCmdDataSet commands;
  try {
    commands = data[0] % 2 ? ReadCommands("recording", bytes) : UnpackCommands(bytes);
  } catch (const GameError&) {
    return 0;
  }
  BattleSimulateInput replay;
  replay.BindRelayData(commands);
  BattleRunner(garden.Config, garden.Start, {.source = &replay}).Run(kFrames);
  return 0;
}
