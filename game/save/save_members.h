// Walks over the members of a local record, for writing and for reading: each record lists them once.
//
//   void Members(SaveMembers& members) override { members("uin", m_uin); }
//
// When reading, a missing number becomes 0 and a missing text none; a member of another kind keeps its value.
#pragma once

#include <optional>
#include <string>

#include "base/dict.h"
#include "base/list.h"
#include "core/json/vq_json_data.h"

class SaveMembers {
 public:
  static SaveMembers Writing(VqJsonData& json) { return SaveMembers(json, true); }
  static SaveMembers Reading(VqJsonData& json) { return SaveMembers(json, false); }

  void operator()(const char* name, int32_t& value) { Whole(name, value); }
  void operator()(const char* name, uint32_t& value) { Whole(name, value); }
  void operator()(const char* name, int64_t& value) { Whole(name, value); }
  void operator()(const char* name, std::optional<std::string>& value);
  // One text such as "3,5,8". A missing or empty one leaves the list as it is.
  void operator()(const char* name, List<int32_t>& values) { Joined(name, values); }
  void operator()(const char* name, List<uint32_t>& values) { Joined(name, values); }
  // One text such as "1_500,2_700".
  void operator()(const char* name, Dict<int32_t, int32_t>& values);
  // A member for each entry, named by its key. Other members of the record may stand beside them.
  void Entries(Dict<int32_t, int32_t>& values);
  void Entries(Dict<std::string, int32_t>& values);

 private:
  SaveMembers(VqJsonData& json, bool isWriting) : m_json(json), m_isWriting(isWriting) {}
  template <class T>
  void Whole(const char* name, T& value);
  template <class T>
  void Joined(const char* name, List<T>& values);
  // None when it's missing or of another kind.
  template <class T>
  const T* Find(std::string_view name) const;
  bool IsMissing(std::string_view name) const;

  VqJsonData& m_json;
  bool m_isWriting;
};
