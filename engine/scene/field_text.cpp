/*
 * Turns the text of one field into a value, with an overload per type. Numbers, truth values,
 * colours and node names that don't fit end in Refuse, which throws a GameError quoting the text;
 * a string takes any text. Only the node overloads use NodeNames, and the list of nodes reads each
 * name through the overload for a single one.
 */
#include "engine/scene/field_text.h"

#include "base/text.h"
#include "engine/scene/node.h"

namespace {
[[noreturn]] void Refuse(std::string_view text, const char* expected) {
  throw GameError("\"" + std::string(text) + "\" is not " + expected);
}

// N comes from the caller's array, and the text must have exactly N pieces. On a refusal the array
// may be partly filled, so callers read into a local one and leave the field untouched.
template <size_t N>
void ReadNumbers(std::string_view text, float (&values)[N]) {
  std::vector<std::string_view> pieces = Split(text, ',');
  bool good = pieces.size() == N;
  for (size_t i = 0; good && i < N; ++i) good = ParseNumber(pieces[i], values[i]);
  if (!good) Refuse(text, N == 2 ? "two numbers such as 1,2" : "three numbers such as 1,2,3");
}
}  // namespace

void ReadField(std::string_view text, const NodeNames&, bool& value) {
  if (text != "true" && text != "false") Refuse(text, "true or false");
  value = text == "true";
}

void ReadField(std::string_view text, const NodeNames&, int32_t& value) {
  if (!ParseNumber(text, value)) Refuse(text, "a whole number");
}

void ReadField(std::string_view text, const NodeNames&, float& value) {
  if (!ParseNumber(text, value)) Refuse(text, "a number");
}

void ReadField(std::string_view text, const NodeNames&, std::string& value) { value = text; }

void ReadField(std::string_view text, const NodeNames&, Vec2& value) {
  float numbers[2];
  ReadNumbers(text, numbers);
  value = {numbers[0], numbers[1]};
}

void ReadField(std::string_view text, const NodeNames&, Vec3& value) {
  float numbers[3];
  ReadNumbers(text, numbers);
  value = {numbers[0], numbers[1], numbers[2]};
}

void ReadField(std::string_view text, const NodeNames&, Color& value) {
  uint32_t bits = 0;
  bool good = text.size() == 6 || text.size() == 8;
  for (char c : text) {
    int digit = c >= '0' && c <= '9' ? c - '0' : c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
    good = good && digit >= 0;
    bits = bits << 4 | static_cast<uint32_t>(digit & 15);
  }
  if (!good) Refuse(text, "a colour such as d04020 or d0402080");
  // With d0402080 the lowest byte, 0x80, is the alpha, and the shift leaves 0xd04020; six digits
  // are the colour alone.
  value = text.size() == 6 ? Color::Hex(bits) : Color::Hex(bits >> 8, static_cast<uint8_t>(bits));
}

void ReadField(std::string_view text, const NodeNames& names, Handle<Node>& value) {
  Node* node = names.Find(text);
  if (!node) Refuse(text, "a node of this layout");
  value = Handle<Node>(node);
}

void ReadField(std::string_view text, const NodeNames& names, std::vector<Handle<Node>>& value) {
  value.clear();
  if (text.empty()) return;
  for (std::string_view name : Split(text, ',')) ReadField(Trim(name), names, value.emplace_back());
}
