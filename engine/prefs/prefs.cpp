#include "engine/prefs/prefs.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>

#include "base/console.h"
#include "base/file.h"

using nlohmann::json;

namespace {
struct Store {
  std::string Path;
  json Values = json::object();
  bool Changed = false;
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
  kept = std::move(value);
  store.Changed = true;
}
}  // namespace

void Prefs::Open(std::string path) {
  Store& store = TheStore();
  store = Store{std::move(path)};
  std::ifstream file(store.Path, std::ios::binary);
  if (!file) return;
  json read = json::parse(std::istreambuf_iterator<char>(file), {}, nullptr, false);
  if (read.is_object()) {
    store.Values = std::move(read);
    return;
  }
  console::Write(ConsoleKind::Warning, "the preferences are damaged and start anew: " + store.Path);
  std::error_code ignored;
  std::filesystem::rename(store.Path, store.Path + ".damaged", ignored);
}

bool Prefs::Save() {
  Store& store = TheStore();
  if (store.Path.empty() || !store.Changed) return true;
  if (!ReplaceFile(store.Path, store.Values.dump(1, ' ', false, json::error_handler_t::replace))) {
    console::Write(ConsoleKind::Error, "the preferences can't be written: " + store.Path);
    return false;
  }
  store.Changed = false;
  return true;
}

int32_t Prefs::GetInt(std::string_view key, int32_t otherwise) {
  const json* value = Find(key);
  return value && value->is_number_integer() ? value->get<int32_t>() : otherwise;
}

float Prefs::GetFloat(std::string_view key, float otherwise) {
  const json* value = Find(key);
  return value && value->is_number_float() ? value->get<float>() : otherwise;
}

std::string Prefs::GetText(std::string_view key, std::string_view otherwise) {
  const json* value = Find(key);
  return value && value->is_string() ? value->get<std::string>() : std::string(otherwise);
}

void Prefs::SetInt(std::string_view key, int32_t value) { Set(key, value); }
void Prefs::SetFloat(std::string_view key, float value) { Set(key, value); }
void Prefs::SetText(std::string_view key, std::string_view value) { Set(key, value); }

bool Prefs::Has(std::string_view key) { return Find(key); }

void Prefs::Remove(std::string_view key) {
  Store& store = TheStore();
  auto found = store.Values.find(key);
  if (found == store.Values.end()) return;
  store.Values.erase(found);
  store.Changed = true;
}

void Prefs::Clear() {
  Store& store = TheStore();
  store.Changed |= !store.Values.empty();
  store.Values.clear();
}
