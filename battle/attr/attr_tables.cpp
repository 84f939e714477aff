// The attributes as a record for the codec, with their names for readable tables.
#include <cstddef>

#include "base/codec/record.h"
#include "battle/attr/actor_attr_data.h"

namespace BattleCore::tables {
namespace {

using ProtoBase::EnumTable;
using ProtoBase::Field;
using ProtoBase::FieldForm;
using ProtoBase::FieldType;

// Whatever isn't int32_t counts as FP, so an attribute of a third type needs its own
// specialization.
template <class T>
constexpr FieldType kTypeOf = FieldType::Fp;
template <>
constexpr FieldType kTypeOf<int32_t> = FieldType::I32;

// `number` is there to fit ACTOR_ATTRIBUTES and isn't used: name, offset and type describe the
// field.
#define FIELD(type, name, number) \
  {#name, nullptr, offsetof(ActorAttrData, name), 0, 1, 0, kTypeOf<type>, FieldForm::One, {}, 1},
// HpCount isn't in the attribute list, so it is put in by hand.
constexpr Field kFields[] = {FIELD(int32_t, HpCount, 0) ACTOR_ATTRIBUTES(FIELD)};
#undef FIELD

#define VALUE(type, name, number) {#name, number},
constexpr EnumTable::Value kDataTypes[] = {{"None", 0}, ACTOR_ATTRIBUTES(VALUE)};
#undef VALUE

// Written by hand, so it must be kept in step with the enum.
constexpr EnumTable::Value kAddTypes[] = {{"INVAL_VAL", 0},
                                          {"ABSOLUTE_VAL", 1},
                                          {"SUM_PERCENT_VAL", 2},
                                          {"MUL_PERCENT_VAL", 3},
                                          {"SUM_OTHER_PERCENT_VAL", 4}};

}  // namespace

// A const at namespace scope is private to its file unless it is first declared extern.
extern const ProtoBase::RecordTable ActorAttrData;
// From here on the plain name means this table and hides the struct, so the struct needs its
// namespace, and FIELD must be expanded further up.
const ProtoBase::RecordTable ActorAttrData =
    ProtoBase::RowTable<BattleCore::ActorAttrData>("ActorAttrData", kFields);

extern const EnumTable ActorAttrDataType, ActorAttrAddType;
const EnumTable ActorAttrDataType = {"ActorAttrDataType", kDataTypes, std::size(kDataTypes)};
const EnumTable ActorAttrAddType = {"ActorAttrAddType", kAddTypes, std::size(kAddTypes)};

}  // namespace BattleCore::tables
