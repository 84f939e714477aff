/*
 * Walks two records in step along one field table and reports where and how they first differ.
 * Records visits the fields, Fields finds the values that a field stands for, and Values compares
 * a single number or text; nested records lead back to Records. The stack and the error text are
 * the caller's and are shared by the whole recursion.
 */
#include "base/codec/qex_object_compare.h"

#include "base/codec/field_access.h"

namespace ProtoBase {
namespace {

class Comparer {
 public:
  Comparer(PbStack& stack, std::string& error) : m_stack(stack), m_error(error) {}

  bool Records(const RecordTable& table, char* one, char* other) {
    // One object is equal to itself without a walk, and two nulls are equal too.
    if (one == other) return true;
    if (!one || !other) return Differ("null compare");
    for (uint32_t i = 0; i < table.FieldCount; ++i) {
      m_stack.PushStack(table.Fields[i].Name);
      // The name stays on the stack when a field differs. After a difference in the third element
      // of Items the stack ends with Items, 2 and the field's name.
      if (!Fields(table.Fields[i], one, other)) return false;
      m_stack.PopStack();
    }
    return true;
  }

 private:
  template <class... A>
  bool Differ(std::string_view error, const A&... values) {
    m_error = Format(error, values...);
    return false;
  }

  // Counts and selectors need no check here: they are fields too, and come before the list or union that they
  // rule.
  bool Fields(const Field& field, char* one, char* other) {
    char *place = one + field.Offset, *otherPlace = other + field.Offset;
    if (field.Form == FieldForm::Selected) return Members(field, one, other);
    if (field.Form == FieldForm::One && field.Type != FieldType::Record)
      return Values(field.Type, place, otherPlace);
    size_t count = 1;
    if (field.Form == FieldForm::List) {
      count = field.List->Count(place);
      const size_t otherCount = field.List->Count(otherPlace);
      if (count != otherCount) return Differ("list count compare: {0}, {1}", count, otherCount);
    } else if (field.Form != FieldForm::One) {
      CountOf(field, one, count);
    }
    if (field.Form == FieldForm::One || field.Form == FieldForm::Flagged) {
      // A record whose flag is 0 isn't looked at, so leftovers in it make no difference.
      return count == 0 ||
             Records(*field.Nested, RecordAt(*field.Nested, place), RecordAt(*field.Nested, otherPlace));
    }
    for (size_t i = 0; i < count; ++i) {
      m_stack.PushStack(std::to_string(i));
      char *element = ElementAt(field, one, count, i), *otherElement = ElementAt(field, other, count, i);
      const bool isSame = field.Type == FieldType::Record ? Records(*field.Nested, element, otherElement)
                                                          : Values(field.Type, element, otherElement);
      if (!isSame) return false;
      m_stack.PopStack();
    }
    return true;
  }

  bool Members(const Field& field, char* one, char* other) {
    char *holder = RecordAt(*field.Nested, one + field.Offset),
         *otherHolder = RecordAt(*field.Nested, other + field.Offset);
    // Two unions that were never made are the same; one made and one not differ, whatever the
    // selector says.
    if (!holder || !otherHolder) return holder == otherHolder || Differ("null compare");
    const int32_t index =
        field.Nested->Pick(static_cast<int32_t>(GetWhole(field.OwnerType, one + field.OwnerOffset)));
    // Only the selected member counts. A selector that means no member leaves nothing to compare.
    return index < 0 || Fields(field.Nested->Fields[index], holder, otherHolder);
  }

  bool Values(FieldType type, const char* one, const char* other) {
    // Numbers are compared as bytes, also floating ones: 0.0 and -0.0 differ, while two NaNs with
    // the same bits are the same.
    const bool isSame = type == FieldType::Text ? *reinterpret_cast<const std::string*>(one) ==
                                                      *reinterpret_cast<const std::string*>(other)
                                                : std::memcmp(one, other, NumberSize(type)) == 0;
    return isSame || Differ("value compare: {0}, {1}", ValueOf(type, one), ValueOf(type, other));
  }

  PbStack& m_stack;
  std::string& m_error;
};

}  // namespace

bool QexObjectCompare::Compare(const RecordTable& table, const void* obj1, const void* obj2, PbStack& stack,
                               std::string& error) {
  return Comparer(stack, error).Records(table, Bytes(obj1), Bytes(obj2));
}

}  // namespace ProtoBase
