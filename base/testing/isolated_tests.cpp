// The main function of all test programs. Each test runs in a process and a folder of its own, so that a crash
// ends only one and nobody meets what another has left behind. What passed is silent; a single test that is chosen
// by
// --gtest_filter runs in this very process, for debuggers.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "base/file.h"
#include "base/machine_clock.h"

namespace {
constexpr unsigned kMostSeconds = 1800;  // of work, with the checkers: on a busy machine that may take much longer
constexpr size_t kAtOnce = 4;

// The names of the tests that --gtest_filter chooses: the framework tells them only by printing its list.
std::vector<std::string> ChosenTests() {
  std::fflush(stdout);
  int output = dup(STDOUT_FILENO);
  int nowhere = open("/dev/null", O_WRONLY);
  dup2(nowhere, STDOUT_FILENO);
  GTEST_FLAG_SET(list_tests, true);
  [[maybe_unused]] int isListed = RUN_ALL_TESTS();
  GTEST_FLAG_SET(list_tests, false);
  std::fflush(stdout);
  dup2(output, STDOUT_FILENO);
  close(output);
  close(nowhere);

  std::vector<std::string> names;
  const testing::UnitTest& all = *testing::UnitTest::GetInstance();
  for (int i = 0; i < all.total_test_suite_count(); ++i) {
    const testing::TestSuite& suite = *all.GetTestSuite(i);
    for (int k = 0; k < suite.total_test_count(); ++k) {
      const testing::TestInfo& test = *suite.GetTestInfo(k);
      if (test.should_run()) names.push_back(std::string(suite.name()) + "." + test.name());
    }
  }
  return names;
}

class FailurePrinter : public testing::EmptyTestEventListener {
  void OnTestPartResult(const testing::TestPartResult& result) override {
    if (!result.failed()) return;
    std::printf("%s:%d: %s\n", result.file_name() ? result.file_name() : "?", result.line_number(),
                result.summary());
  }
};

// From now on the files that this process writes, or keeps for its user, go to `folder`.
void LiveIn(const std::string& folder) {
  std::filesystem::create_directories(folder);
  setenv("TMPDIR", folder.c_str(), true);
  setenv("HOME", folder.c_str(), true);
  for (const char* name : {"TEST_TMPDIR", "XDG_DATA_HOME", "XDG_CONFIG_HOME"}) unsetenv(name);
}

[[noreturn]] void RunHere(const std::string& name, const std::string& folder, std::FILE* output) {
  LiveIn(folder);
  machine_clock::StandStill();
  dup2(fileno(output), STDOUT_FILENO);
  dup2(fileno(output), STDERR_FILENO);
  GTEST_FLAG_SET(filter, name);
  testing::TestEventListeners& listeners = testing::UnitTest::GetInstance()->listeners();
  delete listeners.Release(listeners.default_result_printer());
  listeners.Append(new FailurePrinter);
  const rlimit work{kMostSeconds, RLIM_INFINITY};
  setrlimit(RLIMIT_CPU, &work);
  alarm(kMostSeconds * 10);  // ends a test that waits for something that never comes
  std::exit(RUN_ALL_TESTS());
}

void Print(std::FILE* output) {
  std::rewind(output);
  char text[4096];
  while (size_t size = std::fread(text, 1, sizeof text, output)) std::fwrite(text, 1, size, stdout);
}

struct Running {
  std::string Name;
  std::FILE* Output;
};

void Begin(const std::string& name, const std::string& folder, std::map<pid_t, Running>& running) {
  std::fflush(stdout);
  Running test{name, std::tmpfile()};
  pid_t child = fork();
  if (child == 0) RunHere(name, folder, test.Output);
  running[child] = test;
}

// Waits until any of the running tests ends. False when that test has failed.
bool EndOne(std::map<pid_t, Running>& running) {
  int status = 1;  // the status of a test that couldn't even begin
  auto test = running.find(wait(&status));
  if (test == running.end()) test = running.begin();
  if (status != 0) {
    std::printf("FAILED %s\n", test->second.Name.c_str());
    Print(test->second.Output);
    if (WIFSIGNALED(status)) std::printf("ended by a signal: %s\n", strsignal(WTERMSIG(status)));
    std::printf("\n");
  }
  std::fclose(test->second.Output);
  running.erase(test);
  return status == 0;
}
}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  if (GTEST_FLAG_GET(list_tests)) return RUN_ALL_TESTS();
  std::vector<std::string> names = ChosenTests();
  const ScratchFolder folder;
  if (names.size() == 1) {
    LiveIn(folder.Path());
    machine_clock::StandStill();
    return RUN_ALL_TESTS();
  }
  size_t failed = 0;
  std::map<pid_t, Running> running;
  for (const std::string& name : names) {
    if (running.size() == kAtOnce) failed += !EndOne(running);
    Begin(name, folder.Path() + "/" + name, running);
  }
  while (!running.empty()) failed += !EndOne(running);
  std::printf("%zu of %zu tests passed\n", names.size() - failed, names.size());
  return failed || names.empty();
}
