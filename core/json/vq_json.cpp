/*
 * Passes JSON requests to the registered service, where JsonImp drops a byte order mark and works
 * with ReadJson and WriteJson.
 */
#include "core/json/vq_json.h"

#include "core/json/json_text.h"
#include "core/strings/string_utility.h"

Ref<VqJsonData> VqJson::Deserialize(std::string_view json) { return m_imp ? m_imp->Deserialize(json) : nullptr; }

std::optional<std::string> VqJson::Serialize(const Ref<VqJsonData>& jsonData) {
  return m_imp ? m_imp->Serialize(jsonData) : "";
}

Ref<VqJsonData> JsonImp::Deserialize(std::string_view json) {
  JsonValue value;
  std::string ignored;
  ReadJson(StringUtility::RemoveUtf8Bom(json), value, ignored);
  // A text such as 1 is valid but gives no node, and after a failed read the value is empty. Both
  // answer null.
  const auto* node = std::get_if<Ref<VqJsonData>>(&value);
  return node ? *node : nullptr;
}

std::optional<std::string> JsonImp::Serialize(const Ref<VqJsonData>& jsonData) {
  if (!jsonData->IsArrayType() && !jsonData->IsTableType()) return {};
  return WriteJson(jsonData);
}
