#include "tools/pack/seal_text.h"

#include "base/file.h"
#include "base/text.h"
#include "core/settings/settings.h"
#include "core/strings/vq_string_util.h"

std::string SealText(const std::string& path) {
  const std::string text = OpenedFile(path).ReadAll();
  return VqStringUtil::DoxxV2(Replace(text, "{packet_key}", Settings::Get("packet_key"))) + "\n";
}
