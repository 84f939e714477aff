#include "engine/prefs/prefs.h"

#include <unistd.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>

#include "base/console.h"
#include "base/error.h"
#include "base/file.h"
#include "base/folder_turn.h"
#include "base/format.h"
#include "base/text.h"

using nlohmann::json;

namespace {
constexpr char kBefore[] = ".before";  // the file as it was before the last save

struct Store {
  std::string Path;
  json Values = json::object();
  json Changes = json::object();  // since the last save
  bool IsLocked = false;          // the file exists, but can't be read
};
Store& TheStore() {
  static auto* store = new Store;
  return *store;
}

const json* Find(std::string_view key) {
  const json& values = TheStore().Values;
  auto found = values.find(key);
  return found == values.end() ? nullptr : &*found;
}

void Set(std::string_view key, json value) {
  Store& store = TheStore();
  json& kept = store.Values[key];
  if (kept.type() == value.type() && kept == value) return;
  store.Changes[key] = value;
  kept = std::move(value);
}

// The content of the file, or nothing when there is none. Raises when the file exists and can't be read.
std::optional<std::string> ReadIfThere(const std::string& path) {
  std::error_code error;
  if (std::filesystem::status(path, error).type() == std::filesystem::file_type::not_found) return std::nullopt;
  return OpenedFile(path).ReadAll();
}

// A program that was stopped while it saves holds up the others only for a while.
void AwaitTurn(FolderTurn& turn, const std::string& path) {
  constexpr int32_t kMostWaits = 500;
  const std::string folder = std::filesystem::path(path).parent_path();
  for (int32_t waits = 0; waits < kMostWaits && !turn.Begin(folder); ++waits) usleep(10000);
}

// Save writes each value on a line of its own, so damage to one line leaves the others readable.
void AddReadableLines(std::string_view text, json& values) {
  for (std::string_view line : Split(text, '\n')) {
    line = Trim(line);
    if (line.ends_with(',')) line.remove_suffix(1);
    json read = json::parse("{" + std::string(line) + "}", nullptr, false);
    if (read.is_object()) values.update(read);
  }
}

json Rescue(const std::string& path, const std::string& damaged) {
  console::Write(ConsoleKind::Warning, "the preferences are damaged; what can be read of them stays: " + path);
  ReplaceFile(path + ".damaged", damaged);
  json values = json::object();
  Guarded(path + kBefore, [&] {
    json before = json::parse(ReadIfThere(path + kBefore).value_or(""), nullptr, false);
    if (before.is_object()) values = std::move(before);
  });
  AddReadableLines(damaged, values);
  return values;
}
}  // namespace

void Prefs::Open(std::string path) {
  Store& store = TheStore();
  store = Store{std::move(path)};
  std::optional<std::string> text;
  try {
    text = ReadIfThere(store.Path);
  } catch (const GameError& error) {
    console::Write(ConsoleKind::Error, Format("the preferences can't be read, so nothing will be kept: {0}: {1}",
                                              store.Path, error.what()));
    store.Path.clear();
    store.IsLocked = true;
  }
  if (!text) return;
  json read = json::parse(*text, nullptr, false);
  store.Values = read.is_object() ? std::move(read) : Rescue(store.Path, *text);
}

bool Prefs::IsKept() { return !TheStore().IsLocked; }

bool Prefs::Save() {
  Store& store = TheStore();
  if (store.Path.empty() || store.Changes.empty()) return true;
  FolderTurn turn;
  AwaitTurn(turn, store.Path);
  std::optional<std::string> text;
  bool isGood = Guarded(store.Path, [&] { text = ReadIfThere(store.Path); });
  json there = json::parse(text.value_or(""), nullptr, false);
  if (there.is_object()) {
    // The copy is replaced in one step, too: a broken copy would be of no use once the file itself is damaged.
    ReplaceFile(store.Path + kBefore, *text);
    there.merge_patch(store.Changes);
    store.Values = std::move(there);
  }
  isGood = isGood && ReplaceFile(store.Path, store.Values.dump(1, ' ', false, json::error_handler_t::replace));
  if (isGood) {
    store.Changes.clear();
  } else {
    console::Write(ConsoleKind::Error, "the preferences can't be written: " + store.Path);
  }
  return isGood;
}

int32_t Prefs::GetInt(std::string_view key, int32_t otherwise) {
  const json* value = Find(key);
  return value && value->is_number_integer() ? value->get<int32_t>() : otherwise;
}

std::string Prefs::GetText(std::string_view key, std::string_view otherwise) {
  const json* value = Find(key);
  return value && value->is_string() ? value->get<std::string>() : std::string(otherwise);
}

void Prefs::SetInt(std::string_view key, int32_t value) { Set(key, value); }
void Prefs::SetText(std::string_view key, std::string_view value) { Set(key, value); }
