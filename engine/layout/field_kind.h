// What the name of a node says: m_btnBack is a field of its window, a Button, and calls OnClickBackBtn.
#pragma once

#include <string>
#include <string_view>

struct FieldKind {
  enum class Handler : uint8_t { None, Click, Change };

  std::string_view Prefix;
  std::string_view Component;  // empty: the node itself
  std::string_view Header;
  Handler Calls = Handler::None;
  bool Template = false;  // code makes copies of it, so it starts hidden
};

// Only names that start with m_ are fields.
bool IsFieldName(std::string_view name);
// Null when the prefix is unknown.
const FieldKind* FindFieldKind(std::string_view fieldName);
// "OnClickBackBtn" for m_btnBack, "OnToggleSoundChange" for m_toggleSound; empty without a handler.
std::string HandlerName(const FieldKind& kind, std::string_view fieldName);
