/*
 * Builds commands with empty content and compares two of them field by field through the record
 * tables. The type picks the member that holds the content, and that member's nested table gives
 * the fields, so the comparison follows the tables and has no code for single types apart from the
 * list of ignored fields.
 */
#include "battle/command/frame_cmds.h"

#include <algorithm>
#include <cstring>

#include "base/codec/field_access.h"
#include "base/codec/record_codec.h"
#include "base/format.h"

namespace BattleCore {
namespace {

using ProtoBase::Field;
using ProtoBase::FieldType;

// Fields that don't matter when two commands are compared.
struct Ignored {
  FrameCmdType type;
  std::string_view field;
};
// Fields are matched by name as text, so one renamed in the record has to be renamed here too, or
// it counts again.
constexpr Ignored kIgnored[] = {
    {FrameCmdType::FRAME_CMD_RERAND_SKILL, "EventGID"},
    {FrameCmdType::FRAME_CMD_ADD_BATTLE_PROP, "PropID"},
    {FrameCmdType::FRAME_CMD_ADD_BATTLE_PROP, "IsFromAd"},
};

bool IsIgnored(FrameCmdType type, const Field& field) {
  return std::any_of(std::begin(kIgnored), std::end(kIgnored),
                     [&](const Ignored& ignored) { return ignored.type == type && ignored.field == field.Name; });
}

// Compares a field. Commands have only numbers, fixed arrays of numbers, and texts.
bool IsEqual(const Field& field, const char* record1, const char* record2) {
  const char* place1 = record1 + field.Offset;
  const char* place2 = record2 + field.Offset;
  if (field.Type == FieldType::Text) {
    return *reinterpret_cast<const std::string*>(place1) == *reinterpret_cast<const std::string*>(place2);
  }
  // Max is the length of the array, so all its entries count, used or not.
  return std::memcmp(place1, place2, ProtoBase::NumberSize(field.Type) * field.Max) == 0;
}

// The content of a command; null when it has none.
const char* ContentOf(const BattleFrameCmd& cmd, const Field& member) {
  return cmd.Data ? ProtoBase::Bytes(ProtoBase::GetRef(ProtoBase::Bytes(cmd.Data.Get()) + member.Offset))
                  : nullptr;
}

}  // namespace

Ref<BattleFrameCmd> BuildFrameCmdData(FrameCmdType type) {
  auto cmd = MakeRef<BattleFrameCmd>();
  cmd->Type = type;
  // create() is given no type, so Type has to be set before it.
  cmd->create();
  return cmd;
}

bool CompareCmdData(const BattleFrameCmd& cmd1, const BattleFrameCmd& cmd2, Reporter* reporter) {
  const FrameCmdType type = cmd1.Type;
  if (type != cmd2.Type) return false;
  const int32_t index = tables::BattleFrameData.Pick(static_cast<int32_t>(type));
  if (index < 0) {
    const std::string text = Format("not support cmd: {0}", static_cast<int32_t>(type));
    if (reporter) reporter->Report(ReportLevel::Error, text);
    return false;
  }
  const Field& member = tables::BattleFrameData.Fields[index];
  const char* content1 = ContentOf(cmd1, member);
  const char* content2 = ContentOf(cmd2, member);
  // Two commands without content are equal; one with and one without are not.
  if (!content1 || !content2) return content1 == content2;
  const Field* fields = member.Nested->Fields;
  return std::all_of(fields, fields + member.Nested->FieldCount, [&](const Field& field) {
    return IsIgnored(type, field) || IsEqual(field, content1, content2);
  });
}

}  // namespace BattleCore
