#include "engine/sound/speaker.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>

#include "base/file.h"

// A pipe that nobody reads holds its writer up, just as a sound server does that stands still.
TEST(Speaker, TheGameGoesOnWhileTheSoundServerStandsStill) {
  ScratchFolder folder;
  const std::string pipe = folder.Path() + "/sound";
  ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
  setenv("SDL_AUDIODRIVER", "disk", true);
  setenv("SDL_DISKAUDIOFILE", pipe.c_str(), true);
  const int reader = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
  ASSERT_GT(fcntl(reader, F_SETPIPE_SZ, 4096), 0);  // the first samples already are more
  alarm(60);                                        // ends a game that waits for it
  ASSERT_TRUE(Speaker::Open());
  pollfd begun{reader, POLLIN, 0};
  ASSERT_EQ(poll(&begun, 1, -1), 1);
  Speaker::SetSilent(true);
  Speaker::Update(0);
  Speaker::SetSilent(false);
  Speaker::Update(0);
  Speaker::Close();
  fcntl(reader, F_SETFL, 0);
  for (char bytes[4096]; read(reader, bytes, sizeof bytes) > 0;) continue;  // lets go of the writer
  close(reader);
}
