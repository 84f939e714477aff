#include <chrono>
#include <cinttypes>
#include <cstdio>
#include <filesystem>
#include <optional>

#include "base/console.h"
#include "base/format.h"
#include "base/text.h"
#include "battle/files/command_text.h"
#include "battle/files/config_folder.h"
#include "battle/input/battle_simulate_input.h"
#include "battle/lut/built_lut.h"
#include "battle/run/battle_picture.h"
#include "battle/run/battle_runner.h"
#include "battle/run/robot_input.h"

using namespace BattleCore;

namespace {

constexpr char kUsage[] = R"(battle_run START [OPTIONS]
Plays the battle that the text START describes. Ends with 0 when it was played to its end and, with --expect, to
this hash.
  --cfg FOLDER     the tables; "tables" beside START unless named
  --seed N  --fps N  --frames N
  --input FILE     what the players do, recorded or written by hand (battle/files/command_text.h)
  --record FILE    writes what they did; a text when it ends in .txt
  --robot N        players of their own will, the same for the same N
  --robots COUNT   so many robots, from N on; each battle is played again from its recording and compared
  --picture N      shows the battle every N frames
  --hash-every N  --expect HASH
  --warnings 1     also what was refused)";

struct Options {
  std::string start, cfg, input, record, expect;
  int32_t seed = 1, fps = 30, robot = 0, robots = 0, warnings = 0;
  uint32_t frames = kMostFrames, picture = 0, hashEvery = 0;
};

std::optional<Options> ReadOptions(int count, char** arguments) {
  if (count < 2) return {};
  Options options;
  options.start = arguments[1];
  options.cfg = std::filesystem::path(options.start).replace_filename("tables").string();
  const struct {
    std::string_view name;
    std::string* text = nullptr;
    int32_t* number = nullptr;
    uint32_t* frames = nullptr;
  } kOptions[] = {
      {"--cfg", &options.cfg},
      {"--input", &options.input},
      {"--record", &options.record},
      {"--expect", &options.expect},
      {"--seed", nullptr, &options.seed},
      {"--fps", nullptr, &options.fps},
      {"--robot", nullptr, &options.robot},
      {"--robots", nullptr, &options.robots},
      {"--warnings", nullptr, &options.warnings},
      {"--frames", nullptr, nullptr, &options.frames},
      {"--picture", nullptr, nullptr, &options.picture},
      {"--hash-every", nullptr, nullptr, &options.hashEvery},
  };
  for (int i = 2; i < count; i += 2) {
    const std::string value = i + 1 < count ? arguments[i + 1] : "";
    bool good = false;
    for (const auto& [name, text, number, frames] : kOptions) {
      if (name != arguments[i]) continue;
      if (text) good = !(*text = value).empty();
      if (number) good = ParseNumber(value, *number);
      if (frames) good = ParseNumber(value, *frames);
    }
    if (!good) return {};
  }
  if (options.fps < 1) return {};
  return options;
}

struct ErrorLines : Reporter {
  explicit ErrorLines(ReportLevel least) : least(least) {}
  void Report(ReportLevel level, const std::string& text) override {
    if (level >= least) std::fprintf(stderr, "%s\n", text.c_str());
  }
  void ReportException(const std::string& place, const std::string& message) override {
    std::fprintf(stderr, "%s: %s\n", place.c_str(), message.c_str());
  }
  ReportLevel least;
};

std::string HashText(uint64_t hash) {
  char text[17];
  std::snprintf(text, sizeof text, "%016" PRIx64, hash);
  return text;
}

void Show(const Options& options, const Battle& battle) {
  const uint32_t frame = battle.CurrFrameId();
  if (options.hashEvery != 0 && frame % options.hashEvery == 0) {
    std::printf("frame %u %s\n", frame, HashText(battle.StateHash()).c_str());
  }
  if (options.picture != 0 && frame % options.picture == 0) std::puts(BattlePicture(battle).c_str());
}

bool Play(const Options& options, const ConfigSet& config, StartLevelParam start, Reporter& reporter) {
  InputCmdDataSet commands;
  BattleSimulateInput replay;
  RobotInput robot(options.robot);
  BattleRunner::Options how{options.fps, options.seed, &reporter};
  uint32_t frames = options.frames;
  if (!options.input.empty()) {
    commands = ReadCommandFile(options.input);
    if (commands.TotalRunFrameCount != 0) frames = std::min(frames, commands.TotalRunFrameCount);
    replay.BindRelayData(commands);
    how.source = &replay;
  } else if (options.robot != 0) {
    how.source = &robot;
  }
  start.m_needRecordInputSet = !options.record.empty();
  BattleRunner run(config, start, how);
  const auto began = std::chrono::steady_clock::now();
  while (!run.IsOver() && run.step.CurrFrameId() < frames) {
    run.step.StepNext();
    Show(options, run.battle);
  }
  const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - began;

  const std::string hash = HashText(run.battle.StateHash());
  std::printf("%s after %u frames, hash %s, %.0f frames per second\n", run.Result(), run.step.CurrFrameId(),
              hash.c_str(), run.step.CurrFrameId() / seconds.count());
  if (!options.record.empty()) WriteCommandFile(options.record, run.battle.InputSet());
  return run.battle.HasProcessBattleFin() && (options.expect.empty() || options.expect == hash);
}

bool PlayRobots(const Options& options, const ConfigSet& config, const StartLevelParam& start,
                Reporter& reporter) {
  int32_t faults = 0;
  for (int32_t number = options.robot; number < options.robot + options.robots; ++number) {
    RobotInput robot(number);
    BattleRunner::Options how{options.fps, options.seed, &reporter, &robot};
    const PlayedBattle first(config, start, how, options.frames);
    const std::string difference = FirstDifference(first, PlayAgain(config, start, how, first));
    if (difference.empty() && first.result != "broken") continue;
    ++faults;
    std::printf("--robot %d: %s after %zu frames; %s\n", number, first.result.c_str(), first.hashes.size(),
                difference.c_str());
  }
  std::printf("%d robots, %d faults\n", options.robots, faults);
  return faults == 0;
}

bool Run(const Options& options) {
  LoadBuiltLut();
  ErrorLines lines(options.warnings ? ReportLevel::Warning : ReportLevel::Error);
  const ConfigFolder tables(options.cfg);
  const ConfigSet config(tables, &lines);
  StartLevelParam start;
  ReadRecordFile(options.start, start);
  return options.robots > 0 ? PlayRobots(options, config, start, lines) : Play(options, config, start, lines);
}

}  // namespace

int main(int count, char** arguments) {
  if (count == 2 && std::string_view(arguments[1]) == "--help") {
    std::puts(kUsage);
    return 0;
  }
  const std::optional<Options> options = ReadOptions(count, arguments);
  if (!options) {
    std::puts(kUsage);
    return 2;
  }
  bool good = false;
  const bool ran = Guarded("battle_run", [&] { good = Run(*options); });
  return ran && good ? 0 : 1;
}
