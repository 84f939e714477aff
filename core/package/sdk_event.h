// Tells the platform's SDK what the player does, for its own reports:
//
//   ReportToSdk("ADClick");
//   ReportToSdk("OtherCustomEvents", "rich_monthcard");
#pragma once

#include <string_view>

void ReportToSdk(std::string_view type, std::string_view value = {});
