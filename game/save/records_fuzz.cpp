// What lies on the device may be damaged: the file of all values, and the record under each key.
#include <unistd.h>

#include <filesystem>

#include "base/console.h"
#include "base/file.h"
#include "base/text.h"
#include "core/json/vq_json.h"
#include "engine/prefs/prefs.h"
#include "game/save/save_records.h"

namespace {
void ReadFile(const std::string& bytes) {
  // One folder serves all runs and is deliberately never deleted.
  static const ScratchFolder& folder = *new ScratchFolder;
  std::string path = folder.Path() + "/prefs.json";
  ReplaceFile(path, bytes);
  Prefs::Open(path);
  Prefs::SetInt("next", 7);
  Prefs::Save();
  Prefs::Open(path);
  // However damaged the file was, a value written after opening it must be there when it is opened
  // again.
  if (Prefs::GetInt("next") != 7) __builtin_trap();
  Prefs::Open("");
}

// Each record starts from its own start values, loads whatever the text offers and then runs the
// writing side on the result.
template <class... Record>
void ReadRecords(const std::string& text) {
  Prefs::SetText("record", text);
  auto read = [](auto record) {
    record.Init("record");
    record.Save();
  };
  (read(Record()), ...);
}
}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static JsonImp json;
  VqJson::RegistImp(&json);
  console::SetPrinting(false);
  if (size == 0) return 0;
  std::string bytes(data + 1, data + size);
  // The first byte chooses the target and the rest is the input: 3 is odd, so the bytes after it
  // become the file.
  if (data[0] % 2) {
    ReadFile(bytes);
  } else {
    ReadRecords<QuickAuthSaveData, SystemSaveData, ActorSaveData, MiniGameSaveData, DrawCardSaveData,
                NewActivityRedSaveData, GemSelectSaveData, FastTourSaveData>(utf::FromBytes(bytes));
  }
  return 0;
}
