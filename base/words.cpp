#include "base/words.h"

#include "base/text.h"

std::string words::AsLetters(std::string text) {
  return Replace(Replace(AsWritten(std::move(text)), "<", "<\r"), "[", "[\r");
}

std::string words::AsWritten(std::string text) {
  std::erase(text, '\r');
  return text;
}

std::string_view words::Trimmed(std::string_view text) {
  constexpr std::string_view kBlanks[] = {" ", "\n", "\u00A0", "\u3000"};
  for (size_t before = 0; before != text.size();) {
    before = text.size();
    for (const std::string_view blank : kBlanks) {
      if (text.starts_with(blank)) text.remove_prefix(blank.size());
      if (text.ends_with(blank)) text.remove_suffix(blank.size());
    }
  }
  return text;
}
