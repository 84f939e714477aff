/*
 * Reads the arguments of the developers' client into WorkshopOptions. ReadOptions goes through the
 * arguments and hands names to Read, which either takes the option or answers false. Conditions
 * that involve several options are checked after all have been read, so their order on the command
 * line doesn't matter. Wrong values end in a GameError.
 */
#include "program/workshop_options.h"

#include "base/error.h"
#include "base/text.h"
#include "engine/content/installation.h"

const char* const kWorkshopHelp =
    "--walk FEATURE    plays through one feature, such as mail, and tells it; --headless alone through all\n"
    "--seed N          what --walk taps, late, silent and accounts try; of --walk climb the seconds between two\n"
    "                  moves\n"
    "--request N       the only kind of request that --walk silent tries, such as 4120\n"
    "--open WINDOW     begins in the game, with that window, such as MailUI, and something to see in it\n"
    "--level N         with a player who has just come to that level, and owns no more than a newcomer\n"
    "--sheets FOLDER   draws all windows side by side, at three sizes; with --open Mail those that begin so\n"
    "--developer       opens what only developers may use: F1 shows the console\n"
    "--skill 101:7     with --developer: shows how plant, monster or hero 101 plays the skill that looks like 7\n";

// By default: made-up keys, the stand-ins of this machine, and a log beside the built program.
WorkshopOptions::WorkshopOptions() {
  // Only starting values: options are read after the constructor has run, so "--settings" still
  // replaces the path.
  RunsUnseen = true;
  Settings = "content/sample_deployment.txt";
  Log = Installation::Folder() + "/client.log";
}

// Turns "101:7" into Caster 101 and Skill 7. Both must be at least 1, as 0 stands for the normal
// game.
static void ReadSkill(const std::string& text, WorkshopOptions& options) {
  std::vector<std::string_view> parts = Split(text, ':');
  bool good = parts.size() == 2 && ParseNumber(parts[0], options.Caster) && ParseNumber(parts[1], options.Skill);
  if (!good || options.Caster < 1 || options.Skill < 1) throw GameError("--skill needs numbers such as 101:7");
}

// Only branches whose option has a value call value(), so "--developer" leaves the next argument
// alone.
static bool Read(std::string_view name, const OptionValue& value, WorkshopOptions& options) {
  constexpr int32_t kLastLevel = 60;
  if (name == "--developer") {
    options.Developer = true;
  } else if (name == "--open") {
    options.Open = value();
  } else if (name == "--sheets") {
    options.Sheets = value();
    options.Headless = true;
    options.Width = 1536;  // that of the largest device
    options.Height = 2048;
  } else if (name == "--walk") {
    options.Walk = value();
    options.Headless = true;
  } else if (name == "--skill") {
    ReadSkill(value(), options);
  } else if (name == "--seed") {
    if (!ParseNumber(value(), options.Seed)) throw GameError("--seed needs a number");
  } else if (name == "--request") {
    if (!ParseNumber(value(), options.Request)) throw GameError("--request needs a number");
  } else if (name == "--level") {
    // Refuses 0, which in Level means that no level was given.
    if (!ParseNumber(value(), options.Level) || options.Level < 1 || options.Level > kLastLevel) {
      throw GameError("--level needs a level from 1 on");
    }
  } else {
    return false;
  }
  return true;
}

WorkshopOptions ReadWorkshopOptions(std::span<const char* const> arguments) {
  WorkshopOptions options;
  ReadOptions(arguments, options, [&](auto name, const auto& value) { return Read(name, value, options); });
  // Depends on Open and Sheets, so it can only be set once everything is read.
  options.KeepsNothing = options.ShowsWindows();  // so the player logs in as somebody new
  if (options.Skill != 0 && !options.Developer) throw GameError("--skill is for developers: add --developer");
  return options;
}
