/*
 * Shows two levels and a row for each attribute that both states have. Reveal counts the pairs,
 * brings the rows to that number, fills them and starts their animations.
 */
#include "ui/attr/before_after.h"

#include <algorithm>

#include "base/number.h"
#include "game/text/text_config_mgr.h"
#include "ui/attr/attr_helper.h"

namespace {
using Impact = ResDef::ResAttrImpactData;

// Counts up to the first entry of type 0, or the whole span if there is none.
size_t CountOf(std::span<const Impact> all) {
  auto end = std::find_if(all.begin(), all.end(), [](const Impact& each) { return each.DataType == 0; });
  return static_cast<size_t>(end - all.begin());
}

// Attributes of the player get a word before their name that says so; the names of gun attributes need none.
std::string NameOf(const Impact& impact, const std::string& name) {
  const bool isOfGuns = impact.DataType == ToInt(ActorAttrDataType::GunAtk) ||
                        impact.DataType == ToInt(ActorAttrDataType::GunAtkAddition);
  return isOfGuns ? name : G::R(texts::kHero) + name;
}
}  // namespace

void BeforeAfter::Reveal(const State& before, const State& after) {
  constexpr float kEach = 0.15f, kSeconds = 0.2f, kSmall = 0.8f;
  m_textBefore->SetText(before.Level);
  m_textAfter->SetText(after.Level);
  // Entries are paired by position, not by type, so both lists need the same order. With 3 and 2
  // entries, 2 rows are shown.
  const size_t count = std::min(CountOf(before.Attributes), CountOf(after.Attributes));
  AdjustIconNum(m_rows, static_cast<int32_t>(count), m_tfRows, m_itemRow);
  for (size_t i = 0; i < count; ++i) {
    auto old = AttrHelper::GetAttrDisplayInfo(before.Attributes[i]);
    auto now = AttrHelper::GetAttrDisplayInfo(after.Attributes[i]);
    AttrRowData row;
    if (old)
      row = {.Icon = old->iconName, .Name = NameOf(before.Attributes[i], old->attrName), .Value = old->strVal};
    // If `old` is missing, the value stays empty and the row hides itself.
    if (now) row.Next = now->strVal;
    m_rows[i]->Show(row);
    // The start grows by 0.15 with each row: 0.15, 0.3, 0.45.
    m_reveal.FadeAndScaleAnimation(m_rows[i]->m_go, kEach * static_cast<float>(i + 1), kSeconds, kSmall, 1);
  }
}
