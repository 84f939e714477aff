#include <chrono>
#include <cinttypes>
#include <cstdio>
#include <filesystem>
#include <optional>

#include "base/console.h"
#include "base/text.h"
#include "battle/files/config_folder.h"
#include "battle/lut/built_lut.h"
#include "battle/run/battle_runner.h"

using namespace BattleCore;

namespace {

constexpr char kUsage[] =
    "battle_run START [--cfg FOLDER] [--seed N] [--fps N] [--frames N] [--hash-every N] [--expect HASH]\n"
    "Plays the battle that the text START describes, with the tables in FOLDER: \"tables\" beside START unless "
    "named.\nEnds with 0 when it was played to its end and, with --expect, to this hash.";

struct Options {
  std::string start, cfg, expect;
  int32_t seed = 1, fps = 30, hashEvery = 0;
  uint32_t frames = 60 * 60 * 30;  // an hour: a level that can't end shall not hang the server
};

std::optional<Options> ReadOptions(int count, char** arguments) {
  if (count < 2) return {};
  Options options;
  options.start = arguments[1];
  options.cfg = std::filesystem::path(options.start).replace_filename("tables").string();
  for (int i = 2; i < count; i += 2) {
    const std::string name = arguments[i], value = i + 1 < count ? arguments[i + 1] : "";
    const bool good = name == "--cfg"          ? !(options.cfg = value).empty()
                      : name == "--expect"     ? !(options.expect = value).empty()
                      : name == "--seed"       ? ParseNumber(value, options.seed)
                      : name == "--fps"        ? ParseNumber(value, options.fps) && options.fps > 0
                      : name == "--frames"     ? ParseNumber(value, options.frames)
                      : name == "--hash-every" ? ParseNumber(value, options.hashEvery) && options.hashEvery > 0
                                               : false;
    if (!good) return {};
  }
  return options;
}

struct ErrorLines : Reporter {
  void Report(ReportLevel level, const std::string& text) override {
    if (level >= ReportLevel::Error) std::fprintf(stderr, "%s\n", text.c_str());
  }
  void ReportException(const std::string& place, const std::string& message) override {
    std::fprintf(stderr, "%s: %s\n", place.c_str(), message.c_str());
  }
};

std::string HashText(uint64_t hash) {
  char text[17];
  std::snprintf(text, sizeof text, "%016" PRIx64, hash);
  return text;
}

bool Play(const Options& options) {
  LoadBuiltLut();
  ErrorLines lines;
  const ConfigFolder tables(options.cfg);
  const ConfigSet config(tables, &lines);
  StartLevelParam start;
  ReadRecordFile(options.start, start);
  BattleRunner run(config, start, options.fps, options.seed, &lines);
  const auto began = std::chrono::steady_clock::now();
  while (!run.IsOver() && run.step.CurrFrameId() < options.frames) {
    run.step.StepNext();
    if (options.hashEvery == 0 || run.step.CurrFrameId() % options.hashEvery != 0) continue;
    std::printf("frame %u %s\n", run.step.CurrFrameId(), HashText(run.battle.StateHash()).c_str());
  }
  const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - began;

  const bool isOver = run.battle.HasProcessBattleFin();
  const std::string hash = HashText(run.battle.StateHash());
  const char* result = run.battle.IsBroken()    ? "broken"
                       : !isOver                ? "unfinished"
                       : run.battle.IsBattleWin ? "win"
                                                : "loss";
  std::printf("%s after %u frames, hash %s, %.0f frames per second\n", result, run.step.CurrFrameId(),
              hash.c_str(), run.step.CurrFrameId() / seconds.count());
  return isOver && (options.expect.empty() || options.expect == hash);
}

}  // namespace

int main(int count, char** arguments) {
  const std::optional<Options> options = ReadOptions(count, arguments);
  if (!options) {
    std::puts(kUsage);
    return 2;
  }
  bool good = false;
  const bool ran = Guarded("battle_run", [&] { good = Play(*options); });
  return ran && good ? 0 : 1;
}
