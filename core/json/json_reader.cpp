#include <charconv>
#include <nlohmann/json.hpp>

#include "core/json/json_text.h"

namespace {
// Builds the tree from what the library's parser reports. That parser neither recurses nor throws.
class Builder {
 public:
  Builder(JsonValue& root, std::string& error) : m_root(root), m_error(error) {}

  bool null() { return Put({}); }
  bool boolean(bool value) { return Put(value); }
  bool number_integer(int64_t value) { return Put(value); }
  // Ids of players can use all 64 bits: as int64_t they keep the same bits.
  bool number_unsigned(uint64_t value) { return Put(static_cast<int64_t>(value)); }
  bool number_float(double value, const std::string&) { return Put(value); }
  bool string(std::string& value) { return Put(std::move(value)); }
  bool binary(std::vector<uint8_t>&) { return false; }

  bool start_object(size_t) {
    Ref<VqJsonData> node = Open();
    if (node) node->m_dictData.emplace();
    return static_cast<bool>(node);
  }
  bool start_array(size_t) {
    Ref<VqJsonData> node = Open();
    if (node) node->m_listData.emplace();
    return static_cast<bool>(node);
  }
  bool key(std::string& name) {
    m_key = std::move(name);
    return true;
  }
  bool end_object() { return Close(); }
  bool end_array() { return Close(); }

  bool parse_error(size_t position, const std::string&, const std::exception&) {
    m_error = Format("not JSON from byte {0} on", position);
    return false;
  }

 private:
  bool Put(JsonValue value) {
    if (m_open.empty()) {
      m_root = std::move(value);
    } else if (VqJsonData& node = *m_open.back(); node.m_listData) {
      node.m_listData->push_back(std::move(value));
    } else {
      (*node.m_dictData)[m_key] = std::move(value);
    }
    return true;
  }
  // Begins an object or array; null when they are nested too deeply.
  Ref<VqJsonData> Open() {
    if (m_open.size() >= kMostJsonLevels) {
      m_error = Format("more than {0} JSON levels", kMostJsonLevels);
      return {};
    }
    auto node = MakeRef<VqJsonData>();
    Put(node);
    m_open.push_back(node.Get());
    return node;
  }
  bool Close() {
    m_open.pop_back();
    return true;
  }

  JsonValue& m_root;
  std::string& m_error;
  std::string m_key;
  std::vector<VqJsonData*> m_open;  // the nodes that aren't complete yet, each held by the one before it
};

// The number of an escape such as "\uD83D", which is half a character, at this place; 0 when there is none.
int32_t HalfAt(std::string_view text, size_t at) {
  constexpr size_t kLength = 6;
  int32_t number = 0;
  std::string_view digits = text.substr(std::min(at, text.size()), kLength);
  if (digits.size() < kLength || !digits.starts_with("\\u")) return 0;
  auto read = std::from_chars(digits.data() + 2, digits.data() + kLength, number, 16);
  bool isHalf = read.ptr == digits.data() + kLength && number >= 0xD800 && number < 0xE000;
  return isHalf ? number : 0;
}

// A quick test, for nearly no text has such an escape.
bool HasHalfCharacters(std::string_view text) {
  return text.find("\\ud") != text.npos || text.find("\\uD") != text.npos;
}

// Servers cut long names anywhere, and may leave half an emoji. That half becomes U+FFFD; whole emojis stay.
std::string WithoutHalfCharacters(std::string_view text) {
  constexpr size_t kLength = 6;
  std::string mended;
  mended.reserve(text.size());
  for (size_t at = 0; at < text.size();) {
    int32_t half = HalfAt(text, at);
    size_t length = half ? kLength : text[at] == '\\' ? 2 : 1;  // "\\u" is a backslash and a letter
    if (half >= 0xD800 && half < 0xDC00 && HalfAt(text, at + kLength) >= 0xDC00) {
      length = 2 * kLength;
      half = 0;
    }
    mended += half ? "\\uFFFD" : text.substr(at, length);
    at += length;
  }
  return mended;
}
}  // namespace

bool ReadJson(std::string_view text, JsonValue& value, std::string& error) {
  value = {};
  Builder builder(value, error);
  std::string mended;
  if (HasHalfCharacters(text)) text = mended = WithoutHalfCharacters(text);
  bool good = nlohmann::json::sax_parse(text, &builder);
  if (!good) value = {};
  return good;
}
