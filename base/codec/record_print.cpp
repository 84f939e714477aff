#include "base/codec/field_access.h"
#include "base/codec/pb_print.h"

namespace ProtoBase {
namespace {

template <class T>
FormatArg Number(const char* place) {
  T value;
  std::memcpy(&value, place, sizeof value);
  return value;
}

class Printer {
 public:
  Printer(PbPrintBuf& out, char16_t separator) : m_out(out), m_separator(separator) {}

  int32_t Record(const RecordTable& table, char* record, int32_t indent) {
    for (uint32_t i = 0; i < table.FieldCount; ++i) {
      if (int32_t result = One(table.Fields[i], record, indent)) return result;
    }
    return PbError::PB_NO_ERROR;
  }

 private:
  int32_t One(const Field& field, char* record, int32_t indent) {
    char* place = record + field.Offset;
    if (field.Form == FieldForm::Selected) return Selected(field, record, indent);
    if (field.Form == FieldForm::One && field.Type != FieldType::Record) {
      FormatArg value = ValueOf(field.Type, place);
      return PbBufUtil::printVariable(&m_out, indent, m_separator, field.Name, "{0}", {&value, 1});
    }
    size_t count = 1;
    if (field.Form == FieldForm::List) {
      count = field.List->Count(place);
    } else if (field.Form != FieldForm::One) {
      if (int32_t result = CountOf(field, record, count)) return result;
    }
    if (field.Form == FieldForm::One || field.Form == FieldForm::Flagged) {
      return count ? Nested(*field.Nested, RecordAt(*field.Nested, place), field.Name, indent) : 0;
    }
    for (size_t i = 0; i < count; ++i) {
      if (int32_t result = Element(field, record, count, i, indent)) return result;
    }
    return PbError::PB_NO_ERROR;
  }

  int32_t Element(const Field& field, char* record, size_t count, size_t index, int32_t indent) {
    std::string name = Format("{0}[{1}]", field.Name, index);
    char* place = ElementAt(field, record, count, index);
    if (field.Type == FieldType::Record) return Nested(*field.Nested, place, name, indent);
    FormatArg value = ValueOf(field.Type, place);
    return PbBufUtil::printVariable(&m_out, indent, m_separator, name, "{0}", {&value, 1});
  }

  int32_t Selected(const Field& field, char* record, int32_t indent) {
    char* holder = RecordAt(*field.Nested, record + field.Offset);
    int32_t index =
        field.Nested->Pick(static_cast<int32_t>(GetWhole(field.OwnerType, record + field.OwnerOffset)));
    if (!holder || index < 0) return PbError::PB_NO_ERROR;
    const Field& member = field.Nested->Fields[index];
    return Nested(*member.Nested, RecordAt(*member.Nested, holder + member.Offset), member.Name, indent);
  }

  // Of a record that was never made only the name is printed.
  int32_t Nested(const RecordTable& table, char* record, std::string_view name, int32_t indent) {
    int32_t result = PbBufUtil::printVariable(&m_out, indent, m_separator, name, true);
    return result || !record ? result : Record(table, record, indent + 1);
  }

  PbPrintBuf& m_out;
  char16_t m_separator;
};

}  // namespace

FormatArg ValueOf(FieldType type, const char* place) {
  switch (type) {
    case FieldType::I8: return Number<int8_t>(place);
    case FieldType::U8: return Number<uint8_t>(place);
    case FieldType::I16: return Number<int16_t>(place);
    case FieldType::U16: return Number<uint16_t>(place);
    case FieldType::I32: return Number<int32_t>(place);
    case FieldType::U32: return Number<uint32_t>(place);
    case FieldType::U64: return Number<uint64_t>(place);
    case FieldType::F32: return Number<float>(place);
    case FieldType::F64: return Number<double>(place);
    case FieldType::Fp: return static_cast<double>(GetWhole(FieldType::I64, place)) / 4294967296.0;
    case FieldType::Text: return *reinterpret_cast<const std::string*>(place);
    default: return Number<int64_t>(place);
  }
}

int32_t PrintRecord(PbPrintBuf& out, const RecordTable& table, const void* record, int32_t indent,
                    char16_t separator) {
  return Printer(out, separator).Record(table, const_cast<char*>(static_cast<const char*>(record)), indent);
}

}  // namespace ProtoBase
