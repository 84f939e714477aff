#include <cstdio>

#include "base/console.h"
#include "base/file.h"
#include "core/settings/settings.h"
#include "tools/pack/seal_text.h"

// seal_text SETTINGS.txt TEXT TARGET: enciphers a text for the clients of a deployment, such as the platform info
// of content/make.
int main(int count, char** arguments) {
  try {
    if (count != 4) {
      std::puts("seal_text SETTINGS.txt TEXT TARGET");
      return 1;
    }
    Settings::Open(arguments[1]);
    return ReplaceFile(arguments[3], SealText(arguments[2]), Readers::Everybody) ? 0 : 1;
  } catch (const std::exception& error) {
    console::WriteException("seal_text", error);
    return 1;
  }
}
