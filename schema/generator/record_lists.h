// The record lists as data, checked: every name is known, every count, flag and selector is an earlier number.
#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "schema/generator/lists.h"

struct RecordDef;

enum class Shape : uint8_t { One, Fixed, Counted, Flagged, Selected, List };

struct EnumDef;

struct FieldDef {
  Line Place;
  std::string Name{};
  std::string Type{};                 // type of a number, "text", or the name of a record
  const RecordDef* Nested = nullptr;  // null for numbers and texts
  const EnumDef* Names = nullptr;     // what a number's values mean
  Shape Form = Shape::One;
  uint32_t TextMax = 0;
  std::string TextKind = "Plain";   // the name of a ProtoBase::TextKind
  uint32_t Max = 0;                 // elements
  const FieldDef* Owner = nullptr;  // the earlier field with the count, flag or selector
  std::string OwnerName{};
  std::string Default{};
  std::string DefaultValue{};  // the value for that part of the record which Default names
};

struct UnionMember {
  Line Place;
  int32_t Select;
  std::string Name{};
  std::string Type{};
  const RecordDef* Nested = nullptr;
};

struct RecordDef {
  Line Place;
  const ListFile* List;  // null when it is written by hand, in Header
  std::string Name{};
  std::string Header{};
  std::string With{};  // the record whose fields come first
  bool ReadOnly = false;
  bool IsNumbered = false;
  std::string Key{};  // the fields that number the rows of its table: "PlantID,Star"
  bool IsUnion = false;
  bool Partial = false;
  bool IsPackets = false;  // a union whose selectors are the commands of packets
  int32_t Command = 0;     // the command in such a union that brings this record; 0: none
  std::vector<FieldDef> Fields{};
  std::vector<UnionMember> Members{};
};

struct EnumDef {
  Line Place;
  const ListFile* List;  // as in RecordDef
  std::string Name{};
  std::string Header{};
  std::vector<std::pair<std::string, int32_t>> Values{};
};

struct RecordLists {
  std::string Namespace;
  bool ByValue = false;
  std::vector<RecordDef*> Records;  // as they stand in the lists
  std::map<std::string, RecordDef, std::less<>> ByName;
  std::deque<EnumDef> Enums;  // never moves: fields point into it
};

// 0 when the type isn't a number.
uint32_t NumberSize(std::string_view type);

RecordLists ParseRecords(Job& job);
