#include "program/options.h"

#include "base/error.h"
#include "base/text.h"

const char* const kOptionsHelp =
    "--headless        draws without a window; alone, it plays a walk-through and tells it\n"
    "--walk FEATURE    the same through one feature only, such as mail\n"
    "--seed N          of the taps of --walk taps, which taps whatever it finds\n"
    "--frames N        ends after N frames\n"
    "--size WxH        of the window\n"
    "--open WINDOW     begins in the game, with that window, such as MailUI, and something to see in it\n"
    "--level N         with a player who has just come to that level, and owns no more than a newcomer\n"
    "--sheets FOLDER   draws all windows side by side, at three sizes; with --open Mail those that begin so\n"
    "--tap PATH        taps a node, such as MailUI/m_btnBack; once more for each further tap\n"
    "--shot FILE.png   keeps the last picture; with {0} in the name all of them, numbered\n"
    "--bundles FOLDER  runs from packed assets, such as build/dev/ab, and begins with the start-up\n"
    "--settings FILE   keys and addresses of the deployment, else made-up ones\n"
    "--developer       opens what only developers may use: F1 shows the console\n"
    "--skill 101:7    with --developer: shows how plant, monster or hero 101 plays the skill that looks like 7\n"
    "--log             shows the log, which else goes to a file\n";

static void ReadSize(const std::string& text, Options& options) {
  std::vector<std::string_view> parts = Split(text, 'x');
  bool good = parts.size() == 2 && ParseNumber(parts[0], options.Width) && ParseNumber(parts[1], options.Height);
  if (!good || options.Width < 1 || options.Height < 1) throw GameError("--size needs a size such as 750x1334");
}

static void ReadSkill(const std::string& text, Options& options) {
  std::vector<std::string_view> parts = Split(text, ':');
  bool good = parts.size() == 2 && ParseNumber(parts[0], options.Caster) && ParseNumber(parts[1], options.Skill);
  if (!good || options.Caster < 1 || options.Skill < 1) throw GameError("--skill needs numbers such as 101:7");
}

Options ReadOptions(std::span<const char* const> arguments) {
  constexpr int32_t kLastLevel = 60;
  Options options;
  size_t next = 0;
  auto value = [&](std::string_view name) -> std::string {
    if (next == arguments.size()) throw GameError(std::string(name) + " needs a value");
    return arguments[next++];
  };
  while (next < arguments.size()) {
    std::string_view name = arguments[next++];
    if (name == "--headless") {
      options.Headless = true;
    } else if (name == "--log") {
      options.ShowsLog = true;
    } else if (name == "--developer") {
      options.Developer = true;
    } else if (name == "--help") {
      options.Help = true;
    } else if (name == "--shot") {
      options.Shot = value(name);
    } else if (name == "--open") {
      options.Open = value(name);
    } else if (name == "--sheets") {
      options.Sheets = value(name);
      options.Headless = true;
      options.Width = 1536;  // of the largest
      options.Height = 2048;
    } else if (name == "--walk") {
      options.Walk = value(name);
      options.Headless = true;
    } else if (name == "--skill") {
      ReadSkill(value(name), options);
    } else if (name == "--seed") {
      if (!ParseNumber(value(name), options.Seed)) throw GameError("--seed needs a number");
    } else if (name == "--level") {
      if (!ParseNumber(value(name), options.Level) || options.Level < 1 || options.Level > kLastLevel) {
        throw GameError("--level needs a level from 1 on");
      }
    } else if (name == "--tap") {
      options.Taps.push_back(value(name));
    } else if (name == "--size") {
      ReadSize(value(name), options);
    } else if (name == "--bundles") {
      options.Bundles = value(name);
    } else if (name == "--settings") {
      options.Settings = value(name);
    } else if (name == "--frames") {
      if (!ParseNumber(value(name), options.Frames) || options.Frames < 1) {
        throw GameError("--frames needs a number from 1 on");
      }
    } else {
      throw GameError("unknown: " + std::string(name) + "; --help names all options");
    }
  }
  if (options.Skill != 0 && !options.Developer) throw GameError("--skill is for developers: add --developer");
  return options;
}
