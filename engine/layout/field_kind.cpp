/*
 * Reads the kind of a field from the name of its node, by one table. The lower-case letters after
 * the mark are looked up there, and the row found tells which component the node needs, whether it
 * is a template and what sort of handler it calls. HandlerName then makes the handler's name from
 * the same row and the rest of the field's name.
 */
#include "engine/layout/field_kind.h"

namespace {
using Handler = FieldKind::Handler;

// Where a higher room derives a class of its own from the engine's, the table names that class.
constexpr FieldKind kKinds[] = {
    {"tf", "", ""},
    {"go", "", ""},
    {"rect", "", ""},
    {"item", "", "", Handler::None, true},
    {"text", "Text", "engine/ui/text.h"},
    {"rich", "RichTextItem", "ui/rich_text/rich_text_item.h"},
    {"btn", "Button", "engine/ui/button.h", Handler::Click},
    {"uibtn", "UIButton", "ui/button/ui_button.h"},
    {"dbtn", "QexButton", "ui/button/qex_button.h"},
    {"img", "Image", "engine/ui/image.h"},
    {"dimg", "Image", "engine/ui/image.h"},
    {"scroll", "ScrollView", "engine/ui/scroll_view.h"},
    {"slider", "Slider", "engine/ui/slider.h"},
    {"toggle", "Toggle", "engine/ui/toggle.h", Handler::Change},
    {"group", "ToggleGroup", "engine/ui/toggle.h"},
    {"input", "Input", "engine/ui/input.h"},
    {"dd", "Dropdown", "engine/ui/dropdown.h"},
    {"canvas", "Canvas", "engine/ui/canvas.h"},
    {"cvgp", "CanvasGroup", "engine/ui/canvas.h"},
    {"hlay", "Row", "engine/ui/containers.h"},
    {"vlay", "Column", "engine/ui/containers.h"},
    {"grid", "Grid", "engine/ui/containers.h"},
};
constexpr std::string_view kMark = "m_";

// Needs a name that begins with the mark. "m_btnBack" gives "btn"; the first capital, digit or
// underscore ends the prefix.
std::string_view PrefixOf(std::string_view fieldName) {
  std::string_view rest = fieldName.substr(kMark.size());
  size_t end = 0;
  while (end < rest.size() && rest[end] >= 'a' && rest[end] <= 'z') ++end;
  return rest.substr(0, end);
}
}  // namespace

bool IsFieldName(std::string_view name) { return name.starts_with(kMark); }

const FieldKind* FindFieldKind(std::string_view fieldName) {
  if (!IsFieldName(fieldName)) return nullptr;
  std::string_view prefix = PrefixOf(fieldName);
  for (const FieldKind& kind : kKinds) {
    // The whole prefix must match, so "uibtn" is never taken for "btn" and the order of rows
    // doesn't matter.
    if (kind.Prefix == prefix) return &kind;
  }
  return nullptr;
}

std::string HandlerName(const FieldKind& kind, std::string_view fieldName) {
  // `kind` must be the one found for this name: its length is cut off unchecked. "m_toggleSound"
  // less 2 and 6 letters leaves "Sound".
  std::string name(fieldName.substr(kMark.size() + kind.Prefix.size()));
  switch (kind.Calls) {
    case Handler::None: return "";
    case Handler::Click: return "OnClick" + name + "Btn";
    case Handler::Change: return "OnToggle" + name + "Change";
  }
  return "";
}
