// Turns JSON texts into trees, and trees into texts. Neither may be nested deeper than kMostJsonLevels.
#pragma once

#include <string>
#include <string_view>

#include "core/json/vq_json_data.h"

constexpr int32_t kMostJsonLevels = 512;

// False, with the reason in `error`, when the text isn't JSON or is nested too deeply. When an object has a name
// twice, the last value counts.
bool ReadJson(std::string_view text, JsonValue& value, std::string& error);

// Reading the text gives the same texts, numbers and nodes again. A number that JSON can't write becomes null.
std::string WriteJson(const JsonValue& value);
