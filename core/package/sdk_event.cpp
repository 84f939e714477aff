/*
 * Wraps an event and its optional value in JSON and passes it to the channel's library as one
 * message.
 */
#include "core/package/sdk_event.h"

#include "core/json/vq_json.h"
#include "core/package/vq_qex_lib.h"

void ReportToSdk(std::string_view type, std::string_view value) {
  constexpr int32_t kCustomEvent = 1000;
  auto json = MakeRef<VqJsonData>();
  json->AddDictData("CustomDataType", std::string(type));
  if (!value.empty()) json->AddDictData("CustomDataValue", std::string(value));
  // If the JSON can't be written, the message still goes out, with empty text.
  VqQexLib::DealMessage(kCustomEvent, VqJson::Serialize(json).value_or(""));
}
