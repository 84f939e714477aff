/*
 * Gives typed access to a node, which holds the entries of an object or the values of an array.
 * The getters go through the templates GetDataByKey and GetDataByIndex; Put and Append store
 * values.
 */
#include "core/json/vq_json_data.h"

void VqJsonData::RaiseKind(const FormatArg& place) {
  throw GameError(Format("the JSON value {0} is of another kind than asked for", place));
}

std::optional<std::string> VqJsonData::GetStringDataByKey(std::string_view key) const {
  return GetDataByKey<std::string>(key);
}
int64_t VqJsonData::GetInt64DataByKey(std::string_view key) const { return GetDataByKey<int64_t>(key); }
int32_t VqJsonData::GetIntDataByKey(std::string_view key) const {
  // Reads 64 bits and keeps the low 32, so a number that is too large doesn't raise: 4294967297
  // gives 1.
  return static_cast<int32_t>(GetInt64DataByKey(key));
}
float VqJsonData::GetFloatDataByKey(std::string_view key) const { return GetDataByKey<float>(key); }
Ref<VqJsonData> VqJsonData::GetJsonDataByKey(std::string_view key) const {
  return GetDataByKey<Ref<VqJsonData>>(key);
}

std::optional<std::string> VqJsonData::GetStringDataByIndex(int32_t index) const {
  return GetDataByIndex<std::string>(index);
}
int64_t VqJsonData::GetInt64DataByIndex(int32_t index) const { return GetDataByIndex<int64_t>(index); }
int32_t VqJsonData::GetIntDataByIndex(int32_t index) const {
  return static_cast<int32_t>(GetInt64DataByIndex(index));
}
float VqJsonData::GetFloatDataByIndex(int32_t index) const { return GetDataByIndex<float>(index); }
Ref<VqJsonData> VqJsonData::GetJsonDataByIndex(int32_t index) const {
  return GetDataByIndex<Ref<VqJsonData>>(index);
}

List<std::string> VqJsonData::GetDictKeyList() const {
  List<std::string> keys;
  // A node without an object's entries, such as an array, gives an empty list.
  if (m_dictData) {
    for (const auto& [key, value] : *m_dictData) keys.push_back(key);
  }
  return keys;
}

void VqJsonData::Put(std::string_view key, JsonValue value) {
  // The first entry makes the node an object.
  if (!m_dictData) m_dictData.emplace();
  (*m_dictData)[std::string(key)] = std::move(value);
}

void VqJsonData::Append(JsonValue value) {
  // Unlike Put, this doesn't create what is missing: on a node that isn't an array the value is
  // dropped.
  if (m_listData) m_listData->push_back(std::move(value));
}
