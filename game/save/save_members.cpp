/*
 * Walks a record's members in one of two directions, chosen by m_isWriting. Writing adds each
 * member to the JSON object under its name; reading looks the name up and takes the value only if
 * its kind fits. Find and IsMissing together tell three cases apart: a fitting value, none at all,
 * and one of another kind, which leaves the member alone.
 */
#include "game/save/save_members.h"

#include "base/format.h"
#include "base/text.h"

namespace {
// Values of entries are written without sign and cut to 32 bits again when they are read.
int64_t Unsigned(int32_t value) { return static_cast<uint32_t>(value); }

template <class T>
std::string Join(const List<T>& values) {
  std::string text;
  for (T value : values) text += (text.empty() ? "" : ",") + NumberText(value);
  return text;
}
}  // namespace

template <class T>
const T* SaveMembers::Find(std::string_view name) const {
  const JsonValue* value = m_json.m_dictData ? m_json.m_dictData->Find(name) : nullptr;
  return value ? std::get_if<T>(value) : nullptr;
}

// A stored null counts as missing, just like a name that isn't there.
bool SaveMembers::IsMissing(std::string_view name) const {
  const JsonValue* value = m_json.m_dictData ? m_json.m_dictData->Find(name) : nullptr;
  return !value || std::holds_alternative<std::monostate>(*value);
}

template <class T>
void SaveMembers::Whole(const char* name, T& value) {
  if (m_isWriting) return m_json.AddDictData(name, value);
  const int64_t* stored = Find<int64_t>(name);
  if (stored) {
    value = static_cast<T>(*stored);
  } else if (IsMissing(name)) {
    value = 0;
  }
}
// The header's overloads call these templates from other sources, which can link only if each type
// is instantiated here.
template void SaveMembers::Whole(const char*, int32_t&);
template void SaveMembers::Whole(const char*, uint32_t&);
template void SaveMembers::Whole(const char*, int64_t&);

void SaveMembers::operator()(const char* name, std::optional<std::string>& value) {
  if (m_isWriting) {
    // Without a value the name is left out, so it reads back as none.
    if (value) m_json.AddDictData(name, *value);
    return;
  }
  const std::string* stored = Find<std::string>(name);
  if (stored) {
    value = *stored;
  } else if (IsMissing(name)) {
    value.reset();
  }
}

template <class T>
void SaveMembers::Joined(const char* name, List<T>& values) {
  if (m_isWriting) return m_json.AddDictData(name, Join(values));
  const std::string* stored = Find<std::string>(name);
  if (!stored || stored->empty()) return;
  // Read into a list of its own, so that one bad part leaves the old values whole: "3,,5" gives 3
  // and 5, but "3,x" changes nothing.
  List<T> read;
  for (std::string_view part : Split(*stored, ',')) {
    T value;
    if (part.empty()) continue;
    if (!ParseNumber(part, value)) return;
    read.push_back(value);
  }
  values = std::move(read);
}
template void SaveMembers::Joined(const char*, List<int32_t>&);
template void SaveMembers::Joined(const char*, List<uint32_t>&);

void SaveMembers::operator()(const char* name, Dict<int32_t, int32_t>& values) {
  if (m_isWriting) {
    std::string text;
    for (auto& [key, value] : values) text += Format(text.empty() ? "{0}_{1}" : ",{0}_{1}", key, value);
    return m_json.AddDictData(name, text);
  }
  const std::string* stored = Find<std::string>(name);
  if (!stored && !IsMissing(name)) return;
  // Unlike the joined lists, the old pairs go first and bad ones are skipped: "1_500,x,2_700"
  // gives two entries. When a key comes twice, the later pair wins.
  values.Clear();
  if (!stored) return;
  for (std::string_view pair : Split(*stored, ',')) {
    std::vector<std::string_view> parts = Split(pair, '_');
    int32_t key, value;
    if (parts.size() == 2 && ParseNumber(parts[0], key) && ParseNumber(parts[1], value)) values[key] = value;
  }
}

void SaveMembers::Entries(Dict<int32_t, int32_t>& values) {
  if (m_isWriting) {
    for (auto& [key, value] : values) m_json.AddDictData(NumberText(key), Unsigned(value));
    return;
  }
  for (const std::string& name : m_json.GetDictKeyList()) {
    int32_t key;
    const int64_t* value = Find<int64_t>(name);
    // Names that aren't numbers belong to other members and are passed over. A value of -1 was
    // written as 4294967295, and the cast makes it -1 again. Entries already in the dictionary
    // stay unless the record names them.
    if (value && ParseNumber(name, key)) values[key] = static_cast<int32_t>(*value);
  }
}

void SaveMembers::Entries(Dict<std::string, int32_t>& values) {
  if (m_isWriting) {
    for (auto& [key, value] : values) m_json.AddDictData(key, Unsigned(value));
    return;
  }
  for (const std::string& name : m_json.GetDictKeyList()) {
    // Any name can be a key here, so only the kind of the value decides: each whole number in the
    // record becomes an entry.
    if (const int64_t* value = Find<int64_t>(name)) values[name] = static_cast<int32_t>(*value);
  }
}
