#include <nlohmann/json.hpp>

#include "core/json/json_text.h"

namespace {
// Takes the events of the library's parser, which itself neither recurses nor throws.
class Builder {
 public:
  Builder(JsonValue& root, std::string& error) : m_root(root), m_error(error) {}

  bool null() { return Put({}); }
  bool boolean(bool value) { return Put(value); }
  bool number_integer(int64_t value) { return Put(value); }
  // Ids of players fill all 64 bits: they keep their bits.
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
  // None when it goes too deep.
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
  std::vector<VqJsonData*> m_open;  // from the outermost to the innermost; each is held by the one before
};
}  // namespace

bool ReadJson(std::string_view text, JsonValue& value, std::string& error) {
  value = {};
  Builder builder(value, error);
  bool good = nlohmann::json::sax_parse(text, &builder);
  if (!good) value = {};
  return good;
}
