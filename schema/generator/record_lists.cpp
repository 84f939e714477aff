#include "schema/generator/record_lists.h"

#include <algorithm>

#include "base/format.h"
#include "base/text.h"

namespace {
using Words = std::vector<std::string_view>;

bool IsName(std::string_view text) {
  for (char c : text) {
    if (!isalnum(static_cast<unsigned char>(c)) && c != '_') return false;
  }
  return !text.empty() && !isdigit(static_cast<unsigned char>(text[0]));
}

// Cuts "...(inside)" into the text before `open` and what stands between the brackets. False without brackets.
bool TakeTail(std::string_view& text, char open, char close, std::string_view& inside) {
  size_t start = text.find(open);
  if (start == std::string_view::npos || text.back() != close) return false;
  inside = text.substr(start + 1, text.size() - start - 2);
  text = text.substr(0, start);
  return true;
}

class Parser {
 public:
  explicit Parser(Job& job) : m_job(job) {}

  RecordLists Run() {
    for (const ListFile& list : m_job.Lists()) ParseList(list);
    for (RecordDef* record : m_lists.Records) TakeFields(*record);
    for (RecordDef* record : m_lists.Records) Resolve(*record);
    return std::move(m_lists);
  }

 private:
  void ParseList(const ListFile& list) {
    m_list = &list;
    m_record = nullptr;
    m_enum = nullptr;
    if (list.Lines.empty() || list.Lines[0].Words()[0] != "namespace") {
      m_job.Error(list.Path, 1, "begin with: namespace NAME [by value]");
      return;
    }
    for (const Line& line : list.Lines) {
      Words words = line.Words();
      if (line.Indent == 0) {
        ParseHead(line, words);
      } else if (m_enum) {
        ParseEnumValue(line, words);
      } else if (m_record && m_record->IsUnion) {
        ParseMember(line, words);
      } else if (m_record) {
        ParseField(line, words);
      }
    }
  }

  void ParseHead(const Line& line, const Words& words) {
    m_record = nullptr;
    m_enum = nullptr;
    if (words.size() < 2 || !IsName(words[1])) return m_job.Error(line, "a name is missing");
    std::string option(words.size() > 2 ? words[2] : "");
    if (words[0] == "namespace") {
      ParseNamespace(line, words);
    } else if (words[0] == "use") {
      ParseUse(line, words);
    } else if (words[0] == "enum") {
      m_lists.Enums.push_back({line, m_list, std::string(words[1])});
      m_enum = &m_lists.Enums.back();
    } else if (words[0] == "record" || words[0] == "union") {
      m_record = Add(line, words[1]);
      m_record->IsUnion = words[0] == "union";
      m_record->ReadOnly = option == "readonly";
      m_record->IsNumbered = option == "numbered" && !m_record->IsUnion;
      if (m_record->IsNumbered && words.size() > 3) m_record->Key = words[3];
      m_record->Partial = option == "partial";
      m_record->IsPackets = option == "packets" && m_record->IsUnion;
      if (option == "with" && words.size() == 4) m_record->With = words[3];
      if (!m_record->With.empty()) return;
      if (!option.empty() && !m_record->IsPackets && !m_record->IsNumbered &&
          option != (m_record->IsUnion ? "partial" : "readonly")) {
        UnknownWord(line, option);
      }
    } else if (words[0] == "reply") {
      RecordDef* reply = Add(line, words[1]);
      reply->Fields.push_back({line, "Result", "ProtoResult"});
      if (!option.empty()) reply->Fields.push_back({line, option, "CSBootyAwardList"});
    } else {
      UnknownWord(line, words[0]);
    }
  }

  void ParseNamespace(const Line& line, const Words& words) {
    bool byValue = words.size() == 4 && words[2] == "by" && words[3] == "value";
    if (words.size() != 2 && !byValue) m_job.Error(line, "write: namespace NAME [by value]");
    if (m_lists.Namespace.empty()) {
      m_lists.Namespace = words[1];
      m_lists.ByValue = byValue;
    }
    if (m_lists.Namespace != words[1] || m_lists.ByValue != byValue) {
      m_job.Error(line, "all lists of one target share one namespace");
    }
  }

  void ParseUse(const Line& line, const Words& words) {
    if (words.size() != 4 || (words[1] != "record" && words[1] != "enum")) {
      return m_job.Error(line, "write: use record NAME HEADER, or: use enum NAME HEADER");
    }
    if (words[1] == "enum") {
      m_lists.Enums.push_back({line, nullptr, std::string(words[2]), std::string(words[3]), {}});
    } else {
      m_lists.ByName[std::string(words[2])] = {line, nullptr, std::string(words[2]), std::string(words[3])};
    }
  }

  RecordDef* Add(const Line& line, std::string_view name) {
    auto [place, added] = m_lists.ByName.try_emplace(std::string(name));
    RecordDef& record = place->second;
    if (added) {
      m_lists.Records.push_back(&record);
    } else {
      m_job.Error(line, Format("{0} is already in {1}:{2}", name, *record.Place.File, record.Place.Number));
    }
    record = {line, m_list, std::string(name)};
    return &record;
  }

  void ParseEnumValue(const Line& line, const Words& words) {
    int32_t value = 0;
    if (words.size() != 2 || !ParseNumber(words[0], value) || !IsName(words[1])) {
      return m_job.Error(line, "write: NUMBER NAME");
    }
    m_enum->Values.emplace_back(words[1], value);
  }

  void ParseMember(const Line& line, const Words& words) {
    int32_t select = 0;
    if (words.size() < 2 || words.size() > 3 || !ParseNumber(words[0], select) || !IsName(words[1])) {
      return m_job.Error(line, "write: NUMBER MEMBER [RECORD]");
    }
    std::string type = words.size() == 3 ? std::string(words[2]) : "CS" + std::string(words[1]);
    for (const UnionMember& other : m_record->Members) {
      if (other.Select == select || other.Name == words[1])
        m_job.Error(line, "this number or member is there twice");
    }
    m_record->Members.push_back({line, select, std::string(words[1]), type});
  }

  void ParseField(const Line& line, const Words& words) {
    if (words.size() < 2 || !IsName(words[0])) return m_job.Error(line, "write: FIELD TYPE");
    for (const FieldDef& other : m_record->Fields) {
      if (other.Name == words[0]) m_job.Error(line, Format("the field {0} is there twice", words[0]));
    }
    FieldDef field{line, std::string(words[0])};
    std::string_view type = words[1], inside;
    if (TakeTail(type, '[', ']', inside)) ParseArray(field, inside);
    if (TakeTail(type, '(', ')', inside) && !ParseNumber(inside, field.TextMax)) UnknownWord(line, inside);
    if (type == "name" || type == "words") {
      field.TextKind = type == "name" ? "Name" : "Words";
      type = "text";
    }
    field.Type = type;
    if ((type == "text") != (field.TextMax > 0)) m_job.Error(line, "write a text as text(BYTES)");
    ParseRest(field, words);
    if (m_record->IsNumbered && m_record->Key.empty()) m_record->Key = field.Name;
    m_record->Fields.push_back(std::move(field));
  }

  void ParseArray(FieldDef& field, std::string_view inside) {
    if (inside.empty()) {
      field.Form = Shape::List;
      return;
    }
    size_t sign = inside.find("<=");
    field.Form = sign == std::string_view::npos ? Shape::Fixed : Shape::Counted;
    if (field.Form == Shape::Counted) {
      field.OwnerName = inside.substr(0, sign);
      inside = inside.substr(sign + 2);
    }
    if (!ParseNumber(inside, field.Max) || field.Max == 0) m_job.Error(field.Place, "write [3], [Count<=8] or []");
  }

  void ParseRest(FieldDef& field, const Words& words) {
    if (words.size() == 2) return;
    if (words.size() == 5 && words[2] == "=") {
      field.Default = words[3];
      field.DefaultValue = words[4];
      return;
    }
    if (words.size() != 4 || field.Form != Shape::One) return UnknownWord(field.Place, words[2]);
    if (words[2] == "=") {
      field.Default = words[3];
    } else if (words[2] == "if" || words[2] == "by") {
      field.Form = words[2] == "if" ? Shape::Flagged : Shape::Selected;
      field.OwnerName = words[3];
    } else {
      UnknownWord(field.Place, words[2]);
    }
  }

  void UnknownWord(const Line& line, std::string_view word) { m_job.Error(line, Format("unknown: {0}", word)); }

  const RecordDef* Find(std::string_view name) const {
    auto found = m_lists.ByName.find(name);
    return found == m_lists.ByName.end() ? nullptr : &found->second;
  }

  void TakeFields(RecordDef& record) {
    if (record.With.empty()) return;
    const RecordDef* other = Find(record.With);
    if (!other || !other->With.empty()) return UnknownWord(record.Place, record.With);
    record.Fields.insert(record.Fields.begin(), other->Fields.begin(), other->Fields.end());
  }

  void Resolve(RecordDef& record) {
    for (size_t i = 0; i < record.Fields.size(); ++i) ResolveField(record, i);
    if (record.IsNumbered) CheckKey(record);
    for (UnionMember& member : record.Members) {
      member.Nested = Find(member.Type);
      if (!member.Nested && !record.Partial) UnknownWord(member.Place, member.Type);
    }
    std::erase_if(record.Members, [](const UnionMember& member) { return !member.Nested; });
    for (const UnionMember& member : record.Members) {
      if (!record.IsPackets) break;
      int32_t& command = m_lists.ByName.find(member.Type)->second.Command;
      if (command) m_job.Error(member.Place, Format("{0} is in the packet {1} already", member.Type, command));
      command = member.Select;
    }
    if (record.IsUnion && m_lists.ByValue) m_job.Error(record.Place, "plain rows have no unions");
  }

  void CheckKey(const RecordDef& record) {
    for (std::string_view name : Split(record.Key, ',')) {
      const auto isIt = [&](const FieldDef& field) { return field.Name == name; };
      if (std::ranges::none_of(record.Fields, isIt)) UnknownWord(record.Place, name);
    }
  }

  // "MonsterType:u8" is an enumeration that takes one byte. Without the type behind the colon it takes four.
  void ResolveNames(FieldDef& field) {
    std::string_view name = std::string_view(field.Type).substr(0, field.Type.find(':'));
    for (const EnumDef& def : m_lists.Enums) {
      if (def.Name == name) field.Names = &def;
    }
    if (field.Names) field.Type = name.size() < field.Type.size() ? field.Type.substr(name.size() + 1) : "i32";
  }

  void ResolveField(RecordDef& record, size_t index) {
    FieldDef& field = record.Fields[index];
    ResolveNames(field);
    if (field.Form == Shape::List && !m_lists.ByValue) m_job.Error(field.Place, "only plain rows have lists");
    if (!NumberSize(field.Type) && field.Type != "text") {
      field.Nested = Find(field.Type);
      if (!field.Nested) return UnknownWord(field.Place, field.Type);
      if (field.Nested->IsUnion != (field.Form == Shape::Selected)) {
        m_job.Error(field.Place, "a union, and only a union, is chosen: UNION by SELECTOR");
      }
    } else if (field.Form == Shape::Flagged || field.Form == Shape::Selected) {
      m_job.Error(field.Place, "only a record can be left out");
    }
    if (field.OwnerName.empty()) return;
    for (size_t i = 0; i < index; ++i) {
      if (record.Fields[i].Name == field.OwnerName) field.Owner = &record.Fields[i];
    }
    if (!field.Owner || field.Owner->Form != Shape::One || !IsWhole(field.Owner->Type)) {
      m_job.Error(field.Place, Format("{0} is no whole number before this field", field.OwnerName));
    }
  }

  static bool IsWhole(std::string_view type) { return NumberSize(type) && (type[0] == 'i' || type[0] == 'u'); }

  Job& m_job;
  RecordLists m_lists;
  const ListFile* m_list = nullptr;
  RecordDef* m_record = nullptr;
  EnumDef* m_enum = nullptr;
};
}  // namespace

uint32_t NumberSize(std::string_view type) {
  static const std::map<std::string_view, uint32_t> kSizes = {{"i8", 1},  {"u8", 1},  {"i16", 2}, {"u16", 2},
                                                              {"i32", 4}, {"u32", 4}, {"i64", 8}, {"u64", 8},
                                                              {"f32", 4}, {"f64", 8}, {"fp", 8}};
  auto found = kSizes.find(type);
  return found == kSizes.end() ? 0 : found->second;
}

RecordLists ParseRecords(Job& job) { return Parser(job).Run(); }
