// For tests: what the generator prints when a list has this text. The list's place reads "L:3".
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

#include "base/text.h"
#include "schema/generator/lists.h"

inline std::string ListErrors(std::string_view text, void (*generate)(Job& job)) {
  // The process's id keeps tests apart that run at the same time.
  const std::string path = testing::TempDir() + std::to_string(getpid()) + ".list";
  std::ofstream(path) << text;
  Job job;
  job.Read(path);
  testing::internal::CaptureStderr();
  generate(job);
  return Replace(testing::internal::GetCapturedStderr(), path, "L");
}
