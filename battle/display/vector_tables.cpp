// Vectors as records for the codec.
#include <cstddef>

#include "base/codec/record.h"
#include "battle/num/ts_vector.h"

namespace BattleCore::tables {
namespace {

using ProtoBase::Field;
using ProtoBase::FieldForm;
using ProtoBase::FieldType;

constexpr Field Part(const char* name, uint32_t offset) {
  return {name, nullptr, offset, 0, 1, 0, FieldType::Fp, FieldForm::One, {}, 1};
}
// Name and offset must belong to the same member: a mixed-up pair would still compile.
constexpr Field kVector[] = {Part("x", offsetof(BattleCore::TSVector, x)),
                             Part("y", offsetof(BattleCore::TSVector, y)),
                             Part("z", offsetof(BattleCore::TSVector, z))};
constexpr Field kVector2[] = {Part("x", offsetof(BattleCore::TSVector2, x)),
                              Part("y", offsetof(BattleCore::TSVector2, y))};

}  // namespace

// A const at namespace scope has internal linkage in C++, so without this declaration other files
// couldn't link to the tables below. From here on TSVector names the table, which is why the type
// is written with BattleCore::.
extern const ProtoBase::RecordTable TSVector, TSVector2;
const ProtoBase::RecordTable TSVector = ProtoBase::RowTable<BattleCore::TSVector>("TSVector", kVector);
const ProtoBase::RecordTable TSVector2 = ProtoBase::RowTable<BattleCore::TSVector2>("TSVector2", kVector2);

}  // namespace BattleCore::tables
