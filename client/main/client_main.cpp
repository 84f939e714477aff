/*
 * Runs the client from the command line: reads the options, then prints the help or opens the test
 * scene and runs. A std::exception is reported and gives exit code 1.
 */
#include <cstdio>

#include "base/console.h"
#include "client/main/client.h"
#include "client/main/options.h"
#include "client/main/test_scene.h"

int main(int count, char** arguments) {
  try {
    Options options = ReadOptions({arguments + 1, static_cast<size_t>(count - 1)});
    if (options.Help) {
      std::fputs(kOptionsHelp, stdout);
      return 0;
    }
    Client client(options);
    ShowTestScene();
    client.Run();
    return 0;
  } catch (const std::exception& error) {
    console::WriteException("client", error);
    return 1;
  }
}
