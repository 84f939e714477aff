// Finds rows that name rows of other tables which don't exist. So a broken table is noticed when it is loaded, and
// not in the middle of a battle. An id of 0 or less names nothing.
#pragma once

#include "battle/config/res_dictionary.h"

namespace BattleCore {

class ReferenceCheck {
 public:
  // `find(id)` returns the row, the rows, or whether there is one.
  template <class T, class Member, class Find>
  void Check(const std::vector<T>& rows, Member T::*member, const char* target, Find find) {
    for (size_t i = 0; i < rows.size(); ++i) {
      const char* row = reinterpret_cast<const char*>(&rows[i]);
      const uint32_t offset = static_cast<uint32_t>(reinterpret_cast<const char*>(&(rows[i].*member)) - row);
      auto check = [&](int64_t id) {
        if (id > 0 && !IsThere(find(static_cast<uint32_t>(id)))) AddFault(T::kTable, row, i, offset, id, target);
      };
      if constexpr (requires { (rows[i].*member).begin(); }) {
        for (const auto& id : rows[i].*member) check(static_cast<int64_t>(id));
      } else {
        check(static_cast<int64_t>(rows[i].*member));
      }
    }
  }

  // All faults, each on a line; empty when there are none.
  std::string Faults() const;

 private:
  static bool IsThere(bool found) { return found; }
  static bool IsThere(const void* row) { return row != nullptr; }
  template <class T>
  static bool IsThere(const RowList<T>& rows) {
    return !rows.Empty();
  }
  void AddFault(const ProtoBase::RecordTable& table, const char* row, size_t number, uint32_t offset, int64_t id,
                const char* target);

  std::string m_faults;
  int32_t m_count = 0;
};

}  // namespace BattleCore
