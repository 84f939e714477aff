/*
 * Checks a skill's data and then completes it. CheckChoices and CheckField call each other down
 * through nested records, guided by the field tables, and throw a GameError at the first enum
 * number without a name. FinishSkillDisp runs them before it fills anything in, so a rejected
 * skill is left without the additions.
 */
#include "battle/display/skill_disp_rules.h"

#include <algorithm>

#include "base/codec/field_access.h"
#include "base/format.h"

namespace BattleCore {
namespace {

using ProtoBase::Field;
using ProtoBase::FieldForm;
using ProtoBase::RecordTable;

bool IsNamed(const ProtoBase::EnumTable& names, int64_t number) {
  const auto* end = names.Values + names.Count;
  return std::any_of(names.Values, end, [&](const auto& value) { return value.Number == number; });
}

void CheckChoices(const std::string& name, const RecordTable& table, const char* record);

void CheckField(const std::string& name, const Field& field, const char* record) {
  if (!field.Nested && !field.Names) return;
  const char* place = record + field.Offset;
  size_t count = 1;
  if (field.Form == FieldForm::List) {
    count = field.List->Count(place);
    // Resizing to the present count is a way to get the address of the first element; the list
    // keeps its length.
    place = static_cast<const char*>(field.List->Resize(const_cast<char*>(place), count));
  }
  for (size_t i = 0; i < count; ++i) {
    if (field.Nested) {
      // The path grows with each level, so the error tells where the bad number sits.
      CheckChoices(name + "." + field.Name, *field.Nested, place + i * field.Nested->Size);
      continue;
    }
    const int64_t number = ProtoBase::GetWhole(field.Type, place + i * ProtoBase::NumberSize(field.Type));
    if (!IsNamed(*field.Names, number)) {
      throw GameError(Format("{0}.{1}: {2} is no {3}", name, field.Name, number, field.Names->Name));
    }
  }
}

void CheckChoices(const std::string& name, const RecordTable& table, const char* record) {
  for (uint32_t i = 0; i < table.FieldCount; ++i) CheckField(name, table.Fields[i], record);
}

// Each fixed direction gets a ratio and a count of its own.
void FillUp(SkillBulletGroup& group) {
  // With 3 directions, a single ratio gets two ones added, and a list of 5 is cut to 3. Missing
  // counts become 0.
  const size_t count = group.m_fixedDir.size();
  group.m_fixDirDamageRatio.resize(count, FP::One);
  group.m_fixDirFiveEleDamageRatio.resize(count, FP::One);
  group.m_fixDirParallelBulletNum.resize(count, 0);
}

}  // namespace

void FinishSkillDisp(const std::string& name, SkillDispData& skill) {
  CheckChoices(name, tables::SkillDispData, reinterpret_cast<const char*>(&skill));
  for (SkillElemBullet& bullet : skill.m_allElemBullet) FillUp(bullet.m_bulletData.m_fireGroup);
  for (SkillElemFocusLaser& laser : skill.m_AllElemFocusLaser) {
    // A dynamic ray has its own width, which replaces that of the rectangle; other shapes keep
    // theirs.
    SkillShootTestParam& shape = laser.m_laserShootTestParam;
    if (shape.m_type == SkillShootTestType::SHOOTTEST_DYNAMIC_RAY)
      shape.m_rect.m_width = shape.m_dynamicRay.m_width;
  }
}

}  // namespace BattleCore
