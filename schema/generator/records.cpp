// Turns lists of records into C++: plain structs, and the tables of their fields. A header only declares the
// records that it refers to, so a changed record costs one compiled file, and those that use it.
#include <set>

#include "base/format.h"
#include "schema/generator/kinds.h"
#include "schema/generator/record_lists.h"

namespace {

struct BasicType {
  const char* Word;
  const char* Cpp;
  const char* Type;
};
constexpr BasicType kBasicTypes[] = {
    {"i8", "int8_t", "I8"},     {"u8", "uint8_t", "U8"},        {"i16", "int16_t", "I16"},
    {"u16", "uint16_t", "U16"}, {"i32", "int32_t", "I32"},      {"u32", "uint32_t", "U32"},
    {"i64", "int64_t", "I64"},  {"u64", "uint64_t", "U64"},     {"f32", "float", "F32"},
    {"f64", "double", "F64"},   {"fp", "BattleCore::FP", "Fp"}, {"text", "std::string", "Text"},
};

// Null when the word isn't a number or text but a record.
const BasicType* FindBasic(std::string_view word) {
  for (const BasicType& type : kBasicTypes) {
    if (type.Word == word) return &type;
  }
  return nullptr;
}

std::string TypeOf(const std::string& word) {
  const BasicType* basic = FindBasic(word);
  return std::string("ProtoBase::FieldType::") + (basic ? basic->Type : "Record");
}

// Writes the structs of one list, their tables, and the entries by which tables are found.
class ListWriter {
 public:
  ListWriter(const RecordLists& lists, const ListFile& list) : m_lists(lists), m_list(list) {
    for (const RecordDef* record : lists.Records) {
      if (record->List == &list) Order(*record);
    }
  }

  std::string Header() const {
    std::string text = Opening() + "#pragma once\n\n" + Includes() + "\nnamespace " + m_lists.Namespace + " {\n";
    if (!m_lists.ByValue) {
      for (const std::string& name : Nested()) text += "struct " + name + ";\n";
    }
    text += "namespace tables {\n";
    for (const RecordDef* record : m_records)
      text += "extern const ProtoBase::RecordTable " + record->Name + ";\n";
    text += "}\n";
    for (const EnumDef& def : m_lists.Enums) {
      if (def.List == &m_list) text += EnumHeader(def);
    }
    for (const RecordDef* record : m_records) text += Struct(*record);
    return text + "\n}\n";
  }

  std::string Source() const {
    std::string text = Opening() + "#include \"" + m_list.Name + ".h\"\n\n#include <cstddef>\n#include <span>\n\n";
    text += "#pragma GCC diagnostic ignored \"-Winvalid-offsetof\"\n\nnamespace " + m_lists.Namespace +
            " {\nnamespace tables {\n";
    for (const std::string& name : Nested()) text += "extern const ProtoBase::RecordTable " + name + ";\n";
    for (const std::string& name : OutsideEnums()) text += "extern const ProtoBase::EnumTable " + name + ";\n";
    text += "}\n";
    for (const EnumDef& def : m_lists.Enums) {
      if (def.List == &m_list) text += EnumSource(def);
    }
    for (const RecordDef* record : m_records) text += Table(*record);
    return text + Registry() + "\n}\n";
  }

 private:
  std::string Opening() const {
    return "// Written from " + m_list.Name + ", a list in schema/. Change that one.\n";
  }

  // A row holds its nested rows by value, so the structs of those must come first.
  void Order(const RecordDef& record) {
    if (record.List != &m_list || !m_ordered.insert(&record).second) return;
    for (const FieldDef& field : record.Fields) {
      if (m_lists.ByValue && field.Nested) Order(*field.Nested);
    }
    m_records.push_back(&record);
  }

  std::set<std::string> Nested() const {
    std::set<std::string> names;
    for (const RecordDef* record : m_records) {
      for (const FieldDef& field : record->Fields) {
        if (field.Nested) names.insert(field.Type);
      }
      for (const UnionMember& member : record->Members) names.insert(member.Type);
    }
    return names;
  }

  std::set<std::string> OutsideEnums() const {
    std::set<std::string> names;
    for (const RecordDef* record : m_records) {
      for (const FieldDef& field : record->Fields) {
        if (field.Names && !field.Names->List) names.insert(field.Names->Name);
      }
    }
    return names;
  }

  std::string Includes() const {
    std::set<std::string> files;
    for (const RecordDef* record : m_records) {
      for (const FieldDef& field : record->Fields) {
        if (field.Type == "fp") files.insert("battle/num/fp.h");
        if (m_lists.ByValue && field.Nested) files.insert(HeaderOf(*field.Nested));
        if (field.Names) files.insert(HeaderOf(*field.Names));
      }
    }
    files.insert("base/codec/record.h");
    files.erase(m_list.Name + ".h");
    std::string text = "#include <string>\n#include <string_view>\n\n";
    for (const std::string& file : files) text += "#include \"" + file + "\"\n";
    return text;
  }

  template <class Def>
  static std::string HeaderOf(const Def& def) {
    return def.List ? def.List->Name + ".h" : def.Header;
  }

  std::string EnumHeader(const EnumDef& def) const {
    std::string text = "\nenum class " + def.Name + " : int32_t {\n";
    for (const auto& [name, value] : def.Values) text += "  " + name + " = " + std::to_string(value) + ",\n";
    text += "};\nstd::string_view EnumName(" + def.Name + " value);\n";
    return text + "namespace tables {\nextern const ProtoBase::EnumTable " + def.Name + ";\n}\n";
  }

  std::string EnumSource(const EnumDef& def) const {
    std::string text = "\nstd::string_view EnumName(" + def.Name + " value) {\n  switch (value) {\n";
    for (const auto& [name, value] : def.Values) {
      text += "    case " + def.Name + "::" + name + ": return \"" + name + "\";\n";
    }
    text += "  }\n  return {};\n}\nstatic constexpr ProtoBase::EnumTable::Value e_" + def.Name + "[] = {\n";
    for (const auto& [name, value] : def.Values)
      text += "    {\"" + name + "\", " + std::to_string(value) + "},\n";
    return text + "};\nconst ProtoBase::EnumTable tables::" + def.Name + " = {\"" + def.Name + "\", e_" +
           def.Name + ", " + std::to_string(def.Values.size()) + "};\n";
  }

  std::string Struct(const RecordDef& record) const {
    std::string text = "\nstruct " + record.Name + " final : ProtoBase::";
    text += m_lists.ByValue ? "Row<" + record.Name + ">" : record.IsUnion ? "ProtoBaseUnion" : "ProtoBaseStruct";
    text += " {\n";
    for (const FieldDef& field : record.Fields) text += "  " + Member(field) + ";\n";
    for (const UnionMember& member : record.Members) text += "  " + RefTo(member.Type) + " " + member.Name + ";\n";
    if (m_lists.ByValue) {
      text += "  static constexpr const ProtoBase::RecordTable& kTable = tables::" + record.Name + ";\n";
      text += std::string("  static constexpr bool kIsNumbered = ") + (record.IsNumbered ? "true;\n" : "false;\n");
    } else {
      if (record.Command) {
        text += "  static constexpr uint16_t kCommand = " + std::to_string(record.Command) + ";\n";
      }
      if (!Parts(record).empty()) text += "  " + record.Name + "();\n";
      text += "  const ProtoBase::RecordTable& Table() const override;\n";
    }
    return text + "};\n";
  }

  std::string RefTo(const std::string& type) const { return "Ref<" + Full(type) + ">"; }
  // With its namespace, because a field may have the same name as its type.
  std::string Full(const std::string& type) const { return "::" + m_lists.Namespace + "::" + type; }

  std::string Member(const FieldDef& field) const {
    const BasicType* basic = FindBasic(field.Type);
    std::string type = ElementType(field);
    std::string max = std::to_string(field.Max);
    bool isList = field.Form == Shape::Fixed || field.Form == Shape::Counted;
    if (!basic && !m_lists.ByValue) {
      return isList ? "ProtoBase::RefList<" + type + "> " + field.Name + "{" + max + "}"
                    : RefTo(field.Type) + " " + field.Name;
    }
    if (field.Form == Shape::Fixed) return "ProtoBase::Fixed<" + type + ", " + max + "> " + field.Name;
    if (field.Form == Shape::Counted) return "ProtoBase::Counted<" + type + "> " + field.Name + "{" + max + "}";
    if (field.Form == Shape::List) return "List<" + type + "> " + field.Name;
    return type + " " + field.Name + (m_lists.ByValue ? StartValue(field, type) : "{}");
  }

  std::string ElementType(const FieldDef& field) const {
    const BasicType* basic = FindBasic(field.Type);
    return field.Names ? EnumType(field) : basic ? basic->Cpp : Full(field.Type);
  }

  std::string EnumType(const FieldDef& field) const {
    std::string name = Full(field.Names->Name);
    return field.Type == "i32" ? name : "ProtoBase::Enum<" + name + ", " + FindBasic(field.Type)->Cpp + ">";
  }

  std::string StartValue(const FieldDef& field, const std::string& type) const {
    std::string value = field.Default;
    size_t point = value.find('.');
    if (value.empty()) return "{}";
    if (field.Nested) {
      return " = [] { " + type + " made; made." + value + " = " + field.DefaultValue + "; return made; }()";
    }
    if (field.Names) return " = " + Full(field.Names->Name) + "::" + value;
    if (point == std::string::npos) return " = " + value;
    // Tenths, written as the battle's fixed-point numbers.
    return " = " + (value[0] == '0' ? "" : value.substr(0, point)) + value.substr(point + 1) +
           " * BattleCore::FP::EN1";
  }

  // The body of a constructor: it makes single nested records, so that they are never null.
  static std::string Parts(const RecordDef& record) {
    std::string text;
    for (const FieldDef& field : record.Fields) {
      if (!field.Nested || field.Form == Shape::Fixed || field.Form == Shape::Counted) continue;
      text += " MakePart(&" + field.Name + ", tables::" + field.Type + ");";
    }
    return text;
  }

  std::string Table(const RecordDef& record) const {
    const std::string& name = record.Name;
    size_t count = record.Fields.size() + record.Members.size();
    std::string text = "\n";
    if (count) text += "static constexpr ProtoBase::Field f_" + name + "[] = {\n";
    for (size_t i = 0; i < record.Fields.size(); ++i) text += "    {" + FieldRow(record, i) + "},\n";
    for (const UnionMember& member : record.Members) text += "    {" + MemberRow(record, member) + "},\n";
    if (count) text += "};\n";
    if (record.IsUnion) text += Pick(record);
    text += "const ProtoBase::RecordTable tables::" + name + " = {\"" + name + "\", " +
            (count ? "f_" + name : "nullptr");
    text += ", " + std::to_string(count) + ", sizeof(" + Full(name) + "), ";
    text += m_lists.ByValue
                ? "nullptr, ProtoBase::MakeRow<" + Full(name) + ">, ProtoBase::FreeRow<" + Full(name) + ">, "
                : "ProtoBase::MakeRecord<" + Full(name) + ">, nullptr, nullptr, ";
    text += (record.IsUnion ? "Pick_" + name : "nullptr") + (record.ReadOnly ? ", true" : ", false") +
            (record.IsNumbered ? ", \"" + record.Key + "\"};\n" : "};\n");
    if (m_lists.ByValue) return text;
    if (!Parts(record).empty()) text += name + "::" + name + "() {" + Parts(record) + " }\n";
    return text + "const ProtoBase::RecordTable& " + name + "::Table() const { return tables::" + name + "; }\n";
  }

  std::string FieldRow(const RecordDef& record, size_t index) const {
    static constexpr const char* kForms[] = {"One", "Fixed", "Counted", "Flagged", "Selected", "List"};
    const FieldDef& field = record.Fields[index];
    auto offset = [&](const std::string& name) { return "offsetof(" + record.Name + ", " + name + ")"; };
    uint32_t max = field.Form == Shape::One || field.Form == Shape::Flagged ? 1 : field.Max;
    std::string text = "\"" + field.Name + "\", " + (field.Nested ? "&tables::" + field.Type : "nullptr") + ", ";
    text += offset(field.Name) + ", " + (field.Owner ? offset(field.OwnerName) : "0") + ", " +
            std::to_string(max) + ", ";
    text += (field.Default.empty() || m_lists.ByValue ? std::to_string(field.TextMax) : field.Default) + ", " +
            TypeOf(field.Type);
    text += std::string(", ProtoBase::FieldForm::") + kForms[static_cast<size_t>(field.Form)] + ", ";
    text += field.Owner ? TypeOf(field.Owner->Type) : "{}";
    text += ", " + std::to_string(RunAt(record, index)) + ", ProtoBase::TextKind::" + field.TextKind;
    if (!field.Names && field.Form != Shape::List) return text;
    text += field.Names ? ", &tables::" + field.Names->Name : ", nullptr";
    return field.Form == Shape::List ? text + ", &ProtoBase::kListOf<" + ElementType(field) + ">" : text;
  }

  std::string MemberRow(const RecordDef& record, const UnionMember& member) const {
    return "\"" + member.Name + "\", &tables::" + member.Type + ", offsetof(" + record.Name + ", " + member.Name +
           "), 0, 1, 0, ProtoBase::FieldType::Record, ProtoBase::FieldForm::One, {}, 1";
  }

  // How many numbers of the same size follow each other from here on: the codec copies them together.
  static size_t RunAt(const RecordDef& record, size_t index) {
    uint32_t size = NumberSize(record.Fields[index].Type);
    size_t run = 1;
    auto fits = [&](const FieldDef& field) { return field.Form == Shape::One && NumberSize(field.Type) == size; };
    if (!size || !fits(record.Fields[index])) return run;
    while (index + run < record.Fields.size() && fits(record.Fields[index + run]) && run < 255) ++run;
    return run;
  }

  std::string Pick(const RecordDef& record) const {
    std::string text = "static int32_t Pick_" + record.Name + "(int32_t select) {\n  switch (select) {\n";
    for (size_t i = 0; i < record.Members.size(); ++i) {
      text += "    case " + std::to_string(record.Members[i].Select) + ": return " + std::to_string(i) + ";\n";
    }
    return text + "    default: return -1;\n  }\n}\n";
  }

  // An array of the tables in one list. Each list has its own, so that a new record doesn't change the others'
  // files.
  std::string Registry() const {
    std::string tables = m_list.Name + "_tables";
    std::string text = "\nstatic constexpr const ProtoBase::RecordTable* " + tables + "[] = {";
    for (const RecordDef* record : m_records) text += "&tables::" + record->Name + ", ";
    text +=
        "nullptr};\nextern const std::span<const ProtoBase::RecordTable* const> " + m_list.Name + "_records;\n";
    return text + "const std::span<const ProtoBase::RecordTable* const> " + m_list.Name + "_records(" + tables +
           ", " + std::to_string(m_records.size()) + ");\n";
  }

  const RecordLists& m_lists;
  const ListFile& m_list;
  std::set<const RecordDef*> m_ordered;
  std::vector<const RecordDef*> m_records;
};

// Writes records.h, with functions that find a table by its record's name.
void WriteIndex(Job& job, const std::string& name) {
  std::string start = "// Written from the record lists of this folder.\n";
  std::string open = "\nnamespace " + name + " {\n";
  job.Write("records.h", start +
                             "#pragma once\n\n#include <span>\n#include <string_view>\n\n"
                             "#include \"base/codec/record.h\"\n" +
                             open +
                             "std::span<const std::span<const ProtoBase::RecordTable* const>> AllRecords();\n"
                             "// Null when there is none.\n"
                             "const ProtoBase::RecordTable* FindRecord(std::string_view name);\n}\n");
  std::string externs, names;
  for (const ListFile& list : job.Lists()) {
    externs += "extern const std::span<const ProtoBase::RecordTable* const> " + list.Name + "_records;\n";
    names += list.Name + "_records, ";
  }
  job.Write("records.cpp",
            start + "#include \"records.h\"\n" + open + externs +
                "\nstd::span<const std::span<const ProtoBase::RecordTable* const>> AllRecords() {\n"
                "  static const std::span<const ProtoBase::RecordTable* const> kAll[] = {" +
                names +
                "};\n  return kAll;\n}\n\n"
                "const ProtoBase::RecordTable* FindRecord(std::string_view name) {\n"
                "  for (auto list : AllRecords()) {\n    for (const ProtoBase::RecordTable* record : list) {\n"
                "      if (name == record->Name) return record;\n    }\n  }\n  return nullptr;\n}\n}\n");
}

}  // namespace

void GenerateRecords(Job& job) {
  RecordLists lists = ParseRecords(job);
  if (job.Failed()) return;
  for (const ListFile& list : job.Lists()) {
    ListWriter writer(lists, list);
    job.Write(list.Name + ".h", writer.Header());
    job.Write(list.Name + ".cpp", writer.Source());
  }
  WriteIndex(job, lists.Namespace);
}
