// Reads and writes JSON through the registered service.
#pragma once

#include "core/json/vq_json_data.h"
#include "core/singleton/base_cls_template.h"

class IJson {
 public:
  virtual ~IJson() = default;
  virtual Ref<VqJsonData> Deserialize(std::string_view text) = 0;
  virtual std::optional<std::string> Serialize(const Ref<VqJsonData>& jsonData) = 0;
};

struct VqJson : BaseClsTemplate<IJson> {
  // Null when the text is no JSON object or array.
  static Ref<VqJsonData> Deserialize(std::string_view json);
  // Nothing for a null node; an empty text when no service is registered.
  static std::optional<std::string> Serialize(const Ref<VqJsonData>& jsonData);
};

class JsonImp : public IJson {
 public:
  Ref<VqJsonData> Deserialize(std::string_view json) override;
  std::optional<std::string> Serialize(const Ref<VqJsonData>& jsonData) override;
};
