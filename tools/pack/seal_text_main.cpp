#include <cstdio>

#include "base/console.h"
#include "base/file.h"
#include "core/settings/settings.h"
#include "core/strings/vq_string_util.h"

// seal_text SETTINGS.txt TEXT TARGET: enciphers a text with the deployment's text_cipher_key, such as the platform
// info of content/make.
int main(int count, char** arguments) {
  try {
    if (count != 4) {
      std::puts("seal_text SETTINGS.txt TEXT TARGET");
      return 1;
    }
    Settings::Open(arguments[1]);
    std::string sealed = VqStringUtil::DoxxV2(OpenedFile(arguments[2]).ReadAll());
    return ReplaceFile(arguments[3], sealed + "\n") ? 0 : 1;
  } catch (const std::exception& error) {
    console::WriteException("seal_text", error);
    return 1;
  }
}
