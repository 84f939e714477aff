/*
 * Reads and writes attributes by number through a table of member pointers, filled at compile time
 * from the attribute list. Whole and fixed-point members share the two methods, with FP as the
 * common type. A number without an attribute reads as 0 and ignores writes.
 */
#include "battle/attr/actor_attr_data.h"

#include <array>

namespace BattleCore {
namespace {

// The member for an attribute's number: a whole or a fixed-point one.
struct Field {
  int32_t ActorAttrData::*whole = nullptr;
  FP ActorAttrData::*fixed = nullptr;

  constexpr Field() = default;
  constexpr Field(int32_t ActorAttrData::*field) : whole(field) {}
  constexpr Field(FP ActorAttrData::*field) : fixed(field) {}
};

constexpr auto kFields = [] {
  // One more than the highest number, 305. Gaps such as 9 keep an empty Field.
  std::array<Field, 306> fields;
#define PLACE(type, name, number) fields[number] = &ActorAttrData::name;
  ACTOR_ATTRIBUTES(PLACE)
#undef PLACE
  return fields;
}();

Field FieldOf(ActorAttrDataType type) {
  const size_t number = static_cast<size_t>(type);
  // A negative number becomes a huge size_t, so one comparison covers both ends.
  return number < kFields.size() ? kFields[number] : Field();
}

}  // namespace

FP ActorAttrData::GetAttr(ActorAttrDataType type) const {
  const Field field = FieldOf(type);
  return field.whole ? FP(this->*field.whole) : field.fixed ? this->*field.fixed : FP::Zero;
}

void ActorAttrData::SetAttr(ActorAttrDataType type, FP value) {
  const Field field = FieldOf(type);
  if (field.whole) this->*field.whole = value.AsInt();
  if (field.fixed) this->*field.fixed = value;
}

}  // namespace BattleCore
