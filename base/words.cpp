#include "base/words.h"

#include "base/text.h"

std::string words::AsLetters(std::string text) {
  return Replace(Replace(AsWritten(std::move(text)), "<", "<\r"), "[", "[\r");
}

std::string words::AsWritten(std::string text) {
  std::erase(text, '\r');
  return text;
}
