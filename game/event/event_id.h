// Names of events. The signature tells which values an event carries, so that only a fitting handler compiles.
#pragma once

#include "core/util/string_id.h"

// The interfaces declare the types that their events carry, without knowing which are classes and which structs.
#pragma GCC diagnostic ignored "-Wmismatched-tags"

template <class Signature>
class EventId {
 public:
  explicit EventId(std::string_view name) : m_value(StringId::StringToHash(name)) {}
  operator int32_t() const { return m_value; }

 private:
  int32_t m_value;
};
