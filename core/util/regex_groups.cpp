// Regular expressions for VqZundaUtil. Their time is limited, whatever the pattern and the input are.
#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

#include <memory>

#include "core/util/vq_zunda_util.h"

// A wrong pattern, a failed match and an error all end in a list with one empty text, so callers
// can read element 0 without checking the size.
List<std::string> VqZundaUtil::GetRegexMatchGroups(const std::string& pattern, const std::string& input) {
  auto text = [](const std::string& of) { return reinterpret_cast<PCRE2_SPTR>(of.data()); };
  int error = 0;
  PCRE2_SIZE place = 0;
  std::unique_ptr<pcre2_code, decltype(&pcre2_code_free)> code(
      pcre2_compile(text(pattern), pattern.size(), PCRE2_UTF, &error, &place, nullptr), pcre2_code_free);
  if (!code) return {""};
  std::unique_ptr<pcre2_match_data, decltype(&pcre2_match_data_free)> match(
      pcre2_match_data_create_from_pattern(code.get(), nullptr), pcre2_match_data_free);
  // Negative covers both "no match" and errors, such as input that isn't valid UTF-8 or PCRE2's
  // match limit being reached.
  if (pcre2_match(code.get(), text(input), input.size(), 0, 0, match.get(), nullptr) < 0) return {""};
  const PCRE2_SIZE* ends = pcre2_get_ovector_pointer(match.get());
  List<std::string> groups;
  // Group i starts at ends[2 * i] and stops before ends[2 * i + 1]. The pattern (a)|(b) on "b"
  // gives "b", "", "b": group 1 took no part, but keeps its place.
  for (uint32_t i = 0; i < pcre2_get_ovector_count(match.get()); ++i) {
    bool tookPart = ends[2 * i] != PCRE2_UNSET;
    groups.push_back(tookPart ? input.substr(ends[2 * i], ends[2 * i + 1] - ends[2 * i]) : "");
  }
  return groups;
}
