#include "features/challenges/mini_game/config_table.h"

#include "core/json/json_text.h"
#include "core/resources/vq_resources.h"

namespace MiniGame_10 {

List<Ref<VqJsonData>> TableRows(const std::string& table) {
  const auto text = VqResources::LoadTextResource("MiniGame_10/Config/" + table);
  const Ref<VqJsonData> root = text ? VqJson::Deserialize(*text) : nullptr;
  const JsonValue* data = root && root->m_dictData ? root->m_dictData->Find("data") : nullptr;
  const auto* list = data ? std::get_if<Ref<VqJsonData>>(data) : nullptr;
  if (!list || !(*list)->m_listData) throw GameError(table + " has no list \"data\"");
  List<Ref<VqJsonData>> rows;
  for (const JsonValue& row : *(*list)->m_listData) {
    const auto* object = std::get_if<Ref<VqJsonData>>(&row);
    if (!object || !(*object)->m_dictData) throw GameError(table + " has a row that is no object");
    rows.push_back(*object);
  }
  return rows;
}

template <class T>
static const T& ValueOf(const VqJsonData& row, const std::string& key) {
  const JsonValue* value = row.m_dictData->Find(key);
  const T* found = value ? std::get_if<T>(value) : nullptr;
  if (!found) throw GameError(key + (value ? " is of the wrong kind" : " is missing"));
  return *found;
}

void ReadColumn(const VqJsonData& row, const std::string& key, int32_t& value) {
  value = static_cast<int32_t>(ValueOf<int64_t>(row, key));
}
void ReadColumn(const VqJsonData& row, const std::string& key, float& value) {
  value = static_cast<float>(ValueOf<double>(row, key));
}
void ReadColumn(const VqJsonData& row, const std::string& key, std::string& value) {
  const JsonValue* found = row.m_dictData->Find(key);
  if (!found) throw GameError(key + " is missing");
  const auto* text = std::get_if<std::string>(found);
  value = text ? *text : WriteJson(*found);
}

}  // namespace MiniGame_10
