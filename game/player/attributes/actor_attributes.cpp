/*
 * Holds attribute values in one array, fills it from the server's messages and applies changes to
 * it. PlaceOf turns an attribute's number into its index, with a table built once from the field
 * names of the server's record. ActorAttrImpactMgr first joins changes of the same attribute and
 * kind; RefreshFinalAttr then hands them to CalImpact, one kind after the other.
 * ExtraGlobalAttrData gathers changes for groups and applies none itself.
 */
#include "game/player/attributes/actor_attributes.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "base/number.h"
#include "proto/attribute.h"

using ResDef::ActorAttrAddType;
using ResDef::ResAttrImpactData;

namespace {
// Where an attribute lies in the server's record; its place in this list is its place in GameActorAttrData.
struct AttrPlace {
  int32_t Type = 0;
  uint32_t Offset = 0;
  // The field is an int32_t in the record; otherwise it is read as a float.
  bool IsWhole = false;
};

// The numbers excluded here get no place, so reading them gives 0 and setting them does nothing.
bool IsOfActor(int32_t type) {
  return type != 104 && type != 105 && !(type >= 110 && type <= 116) && !(type >= 180 && type <= 182) &&
         type != 305;
}

// The fields of the server's record have the names of the attributes in ActorAttrDataType.
std::vector<AttrPlace> FindPlaces() {
  const ProtoBase::RecordTable& record = net::tables::CSActorAttrData;
  const ProtoBase::EnumTable& numbers = ResDef::tables::ActorAttrDataType;
  std::vector<AttrPlace> places;
  for (uint32_t i = 0; i < record.FieldCount; ++i) {
    const ProtoBase::Field& field = record.Fields[i];
    // The name is the only link between the two tables. A field renamed on one side alone gets no
    // place, and its attribute then reads as 0.
    auto number = std::find_if(numbers.Values, numbers.Values + numbers.Count,
                               [&](auto& value) { return std::strcmp(value.Name, field.Name) == 0; });
    if (number == numbers.Values + numbers.Count || !IsOfActor(number->Number)) continue;
    // The order of the record's fields decides the indexes into m_values, so there may be no more
    // places than kAttributes.
    places.push_back({number->Number, field.Offset, field.Type == ProtoBase::FieldType::I32});
  }
  return places;
}
const std::vector<AttrPlace>& Places() {
  static const auto& s_places = *new std::vector<AttrPlace>(FindPlaces());
  return s_places;
}

// -1 for what is no attribute of an actor.
int32_t PlaceOf(int32_t type) {
  static const auto& s_places = *new std::vector<int16_t>([] {
    // Makes each lookup one array access instead of a search. The numbers of attributes index this
    // table, so they have to stay below 512.
    std::vector<int16_t> places(512, -1);
    for (size_t i = 0; i < Places().size(); ++i) places[Places()[i].Type] = static_cast<int16_t>(i);
    return places;
  }());
  return type > 0 && type < static_cast<int32_t>(s_places.size()) ? s_places[static_cast<size_t>(type)] : -1;
}
}  // namespace

double GameActorAttrData::Number(int32_t type) const {
  int32_t place = PlaceOf(type);
  return place < 0 ? 0 : m_values[static_cast<size_t>(place)];
}
void GameActorAttrData::SetNumber(int32_t type, double value, bool isWhole) {
  int32_t place = PlaceOf(type);
  if (place >= 0 && Places()[static_cast<size_t>(place)].IsWhole == isWhole) {
    m_values[static_cast<size_t>(place)] = value;
  }
}

void GameActorAttrData::Set(const Ref<net::CSActorAttrData>& src) {
  // The fields are read by their byte offsets, so the layout of the object has to be the one that
  // the record table describes.
  const char* record = reinterpret_cast<const char*>(src.Get());
  for (size_t i = 0; i < Places().size(); ++i) {
    const AttrPlace& place = Places()[i];
    if (place.IsWhole) {
      m_values[i] = *reinterpret_cast<const int32_t*>(record + place.Offset);
    } else {
      m_values[i] = *reinterpret_cast<const float*>(record + place.Offset);
    }
  }
}
void GameActorAttrData::Set(const Ref<net::CSActorAttrKvData>& src) {
  for (int32_t i = 0; i < src->AttrItemNum; ++i) Set(src->AttrItem[i]->AttrID, src->AttrItem[i]->Value);
  for (int32_t i = 0; i < src->AttrFloatItemNum; ++i) {
    Set(src->AttrFloatItem[i]->AttrID, src->AttrFloatItem[i]->Value);
  }
}

float GameActorAttrData::GetValueByKey(int32_t type) const {
  constexpr int32_t kOthers[] = {5, 13, 15, 18, 41, 93};
  bool isKnown = (type >= 1 && type <= 4) || (type >= 50 && type <= 56) || (type >= 60 && type <= 66) ||
                 std::find(std::begin(kOthers), std::end(kOthers), type) != std::end(kOthers);
  return isKnown ? GetAttr(type) : 0;
}

void GameActorAttrData::CalImpact(const ResAttrImpactData& impact) {
  int32_t place = PlaceOf(impact.DataType);
  if (place < 0) return;
  double& value = m_values[static_cast<size_t>(place)];
  auto now = static_cast<float>(value);
  switch (static_cast<ActorAttrAddType>(impact.AddType)) {
    case ActorAttrAddType::ABSOLUTE_VAL: now += impact.Value; break;
    case ActorAttrAddType::SUM_PERCENT_VAL:
    case ActorAttrAddType::MUL_PERCENT_VAL:
    // The share is taken of the value as it stands, so earlier changes count too: 100 with 20
    // added and then a share of 0.1 gives 120 + 12 = 132.
    case ActorAttrAddType::SUM_OTHER_PERCENT_VAL: now += now * impact.Value; break;
    default: return;
  }
  // A whole attribute is made whole again after each change, not just at the end.
  value = Places()[static_cast<size_t>(place)].IsWhole ? ToInt32(now) : now;
}

// --- changes

void ActorAttrImpactMgr::AddAttrImpact(int32_t dataType, int32_t addType, float value) {
  if (dataType == 0) return;
  for (Impact& known : m_listEffect) {
    if (known.DataType != dataType || known.AddType != addType) continue;
    bool adds = addType == ToInt(ActorAttrAddType::ABSOLUTE_VAL) ||
                addType == ToInt(ActorAttrAddType::SUM_PERCENT_VAL) ||
                addType == ToInt(ActorAttrAddType::SUM_OTHER_PERCENT_VAL);
    // Shares of the multiplying kind compound, so that one entry does the work of several. 0.1 and
    // then 0.2 give 0.1 + 1.1 * 0.2 = 0.32, the same as 1.1 * 1.2 - 1, where adding them would
    // give 0.3.
    known.Value += adds ? value : (known.Value + 1) * value;
    return;
  }
  Impact& impact = m_listEffect.emplace_back();
  impact.DataType = static_cast<int16_t>(dataType);
  impact.AddType = static_cast<uint8_t>(addType);
  impact.Value = value;
}

// Tells empty places in a row from real changes: 0.0005 counts as nothing, -0.5 doesn't.
static bool IsAlmostNothing(float value) { return std::abs(value) < 0.001f; }

void ActorAttrImpactMgr::AddAttrImpact(const Impact& row) {
  if (!IsAlmostNothing(row.Value)) AddAttrImpact(row.DataType, row.AddType, row.Value);
}
void ActorAttrImpactMgr::AddAttrImpact(std::span<const Impact> rows, float ratio, bool ignoreValueZero) {
  for (const Impact& row : rows) {
    // The test looks at the row before the ratio is applied. A value of 0.5 with a ratio of 0.001
    // is still added, as 0.0005.
    if (ignoreValueZero && IsAlmostNothing(row.Value)) continue;
    AddAttrImpact(row.DataType, row.AddType, row.Value * ratio);
  }
}
void ActorAttrImpactMgr::Merge(const ActorAttrImpactMgr& other) {
  // Goes through the same joining as single changes, so multiplying shares of both lists compound,
  // and small values aren't left out.
  for (const Impact& impact : other.m_listEffect) AddAttrImpact(impact.DataType, impact.AddType, impact.Value);
}
void ActorAttrImpactMgr::MulitImpact(float ratio) {
  // A joined share is scaled as a whole: 0.32 at a ratio of 0.5 becomes 0.16, while 0.05 and 0.1
  // added one by one would compound to 0.155. So it matters whether scaling comes before or after
  // adding.
  for (Impact& impact : m_listEffect) impact.Value *= ratio;
}

void ActorAttrImpactMgr::RefreshFinalAttr(GameActorAttrData& record) const {
  using enum ActorAttrAddType;
  // The order of the kinds is part of the result, since a share also covers what was added before
  // it. Within one kind an attribute has a single entry, so the order of the list doesn't matter.
  // Applying the list twice to the same record counts it twice; clear the record first for a fresh
  // result.
  for (ActorAttrAddType kind : {ABSOLUTE_VAL, SUM_PERCENT_VAL, SUM_OTHER_PERCENT_VAL, MUL_PERCENT_VAL}) {
    for (const Impact& impact : m_listEffect) {
      if (impact.AddType == ToInt(kind)) record.CalImpact(impact);
    }
  }
}

void ExtraGlobalAttrData::AddAttrData(std::span<const Impact> impacts) {
  for (const Impact& impact : impacts) {
    auto same = std::find_if(attrData.begin(), attrData.end(), [&](const Impact& known) {
      return known.AddType == impact.AddType && known.DataType == impact.DataType;
    });
    if (same != attrData.end()) {
      // Values are summed here whatever their kind, so two multiplying shares of 0.1 and 0.2 make
      // 0.3, unlike in ActorAttrImpactMgr.
      same->Value += impact.Value;
    } else {
      attrData.push_back(impact);
    }
  }
}
void ExtraGlobalAttrData::AddTo(List<ExtraGlobalAttrData>& groups, int32_t type, int32_t param,
                                std::span<const Impact> impacts) {
  auto group = std::find_if(groups.begin(), groups.end(), [&](const ExtraGlobalAttrData& each) {
    return each.extraType == type && each.extraParam == param;
  });
  if (group == groups.end()) {
    // `group` was the end of the list, so it has to be set to the new element before its fields
    // are written. attrCount keeps its 0.
    group = groups.emplace(groups.end());
    group->extraType = type;
    group->extraParam = param;
  }
  group->AddAttrData(impacts);
}
