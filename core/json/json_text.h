// JSON texts to trees and back. Neither goes deeper than kMostJsonLevels.
#pragma once

#include <string>
#include <string_view>

#include "core/json/vq_json_data.h"

constexpr int32_t kMostJsonLevels = 512;

// False, with the reason in `error`, when the text is not JSON or too deep. A name that is given twice keeps its
// last value.
bool ReadJson(std::string_view text, JsonValue& value, std::string& error);

// Texts, numbers and nodes as they are read again; a number that JSON can't write becomes null.
std::string WriteJson(const JsonValue& value);
