// A JSON object or array as a tree. Whole numbers are read as int64_t, numbers with a point as double. The getters
// don't convert: they raise when the value is of another type, and answer an empty value when there is none.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "base/dict.h"
#include "base/format.h"
#include "base/list.h"
#include "base/ref.h"

class VqJsonData;

// The first type stands for null. int32_t and float occur only in trees that code has built.
using JsonValue =
    std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, Ref<VqJsonData>>;

// The getters for texts answer an optional, because a missing text isn't the same as an empty one.
template <class T>
using JsonResult = std::conditional_t<std::is_same_v<T, std::string>, std::optional<std::string>, T>;

class VqJsonData : public RefCounted {
 public:
  using ListData = List<JsonValue>;
  using DictData = Dict<std::string, JsonValue>;

  // An array has the first, an object the second, with its members in the order of the text that was read.
  std::optional<ListData> m_listData;
  std::optional<DictData> m_dictData;

  int32_t ArrayCount() const { return m_listData ? m_listData->Count() : 0; }
  bool IsArrayType() const { return m_listData.has_value(); }
  bool IsTableType() const { return m_dictData.has_value(); }
  List<std::string> GetDictKeyList() const;
  bool ContainsKey(std::string_view key) const { return m_dictData && m_dictData->Contains(key); }

  template <class T>
  JsonResult<T> GetDataByKey(std::string_view key) const {
    const JsonValue* value = m_dictData ? m_dictData->Find(key) : nullptr;
    if (!value || std::holds_alternative<std::monostate>(*value)) return {};
    return As<T>(*value, key);
  }
  std::optional<std::string> GetStringDataByKey(std::string_view key) const;
  int64_t GetInt64DataByKey(std::string_view key) const;
  int32_t GetIntDataByKey(std::string_view key) const;  // the low 32 bits
  float GetFloatDataByKey(std::string_view key) const;
  Ref<VqJsonData> GetJsonDataByKey(std::string_view key) const;

  // An element that is null counts as missing for texts and nodes, but raises as a wrong type for numbers.
  template <class T>
  JsonResult<T> GetDataByIndex(int32_t index) const {
    if (index < 0 || index >= ArrayCount()) return {};
    const JsonValue& value = (*m_listData)[static_cast<size_t>(index)];
    if (!std::is_arithmetic_v<T> && std::holds_alternative<std::monostate>(value)) return {};
    return As<T>(value, index);
  }
  std::optional<std::string> GetStringDataByIndex(int32_t index) const;
  int64_t GetInt64DataByIndex(int32_t index) const;
  int32_t GetIntDataByIndex(int32_t index) const;  // the low 32 bits
  float GetFloatDataByIndex(int32_t index) const;
  Ref<VqJsonData> GetJsonDataByIndex(int32_t index) const;

  // Adds a member, or replaces the one of that name. An empty node becomes an object.
  void AddDictData(std::string_view key, Ref<VqJsonData> value) { Put(key, std::move(value)); }
  void AddDictData(std::string_view key, std::string value) { Put(key, std::move(value)); }
  void AddDictData(std::string_view key, const char* value) { Put(key, std::string(value)); }
  void AddDictData(std::string_view key, int32_t value) { Put(key, value); }
  void AddDictData(std::string_view key, uint32_t value) { Put(key, int64_t{value}); }
  void AddDictData(std::string_view key, int64_t value) { Put(key, value); }
  void AddDictData(std::string_view key, float value) { Put(key, value); }

  // Adds an element to a node that was read from an array. For all other nodes nothing happens.
  void AddArrayData(Ref<VqJsonData> value) { Append(std::move(value)); }
  void AddArrayData(std::string value) { Append(std::move(value)); }
  void AddArrayData(const char* value) { Append(std::string(value)); }
  void AddArrayData(int32_t value) { Append(value); }
  void AddArrayData(uint32_t value) { Append(int64_t{value}); }
  void AddArrayData(int64_t value) { Append(value); }
  void AddArrayData(float value) { Append(value); }

 private:
  template <class T>
  static const T& As(const JsonValue& value, const FormatArg& place) {
    const T* found = std::get_if<T>(&value);
    if (!found) RaiseKind(place);
    return *found;
  }
  [[noreturn]] static void RaiseKind(const FormatArg& place);
  void Put(std::string_view key, JsonValue value);
  void Append(JsonValue value);
};
