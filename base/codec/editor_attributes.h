// How an editor presents the fields of editable records: plain notes that stand beside a field.
#pragma once

#include <cstdint>
#include <string>

namespace VqEditorUIRuntime {

enum class FileType : int32_t {
  FILE_NONE = 0,
  FILE_PREFAB = 1,
  FILE_EFFECT = 2,
  FILE_AUDIO_CLIP = 3,
  FILE_CURVE = 4,
  FILE_IMG = 5,
};

struct DisplayName {
  std::string m_name, m_toolTip;
};
// Bounds of an array's length.
struct ArrayLenLimit {
  int32_t m_minLen = 0, m_maxLen = 0;
};
// Shows the field only when the named property has this value.
struct ShowSelect {
  std::string m_selectProperty;
  int32_t m_value = 0;
  bool m_essentialCond = false;
};
// Shows the field depending on the named enumeration property, of which the type `m_filterType` picks the values.
struct ShowEnumSelect {
  std::string m_selectProperty, m_filterType;
};
struct SelectFile {
  FileType m_type = FileType::FILE_NONE;
};
// Draws a line before the next field.
struct NextSeperator {
  float m_border = 1;
};

}  // namespace VqEditorUIRuntime
