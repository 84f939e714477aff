#include "base/file.h"
#include "engine/content/content.h"
#include "engine/frame/frame.h"
#include "engine/ui/test_stage.h"
#include "engine/video/video_file.h"
#include "engine/video/video_player.h"

namespace {
const std::string kVideo = Content::Path("Video/Skill/volley.mp4");

int32_t Pictures(VideoFile& video) {
  Bitmap picture;
  double due = 0, last = -1;
  int32_t count = 0;
  while (video.Next(picture, due)) {
    EXPECT_GT(due, last);
    last = due;
    ++count;
  }
  return count;
}

TEST(Video, ShowsAllItsPicturesAgainAndAgain) {
  VideoFile video(kVideo);
  Bitmap first;
  double due = 0;
  ASSERT_TRUE(video.Next(first, due));
  EXPECT_EQ(first.Width, 400);
  EXPECT_EQ(first.At(200, 200)[3], 255) << "nothing shines through";
  int32_t rest = Pictures(video);
  EXPECT_GT(rest, 50);
  video.Restart();
  EXPECT_EQ(Pictures(video), rest + 1);
}

TEST(Video, DamagedFilesEndQuietly) {
  ScratchFolder folder;
  const std::string path = folder.Path() + "/video.mp4";
  const std::string whole = OpenedFile(kVideo).ReadAll();
  std::string damaged = whole;
  for (size_t at = whole.size() / 2; at < whole.size(); at += 97) damaged[at] = '!';
  ASSERT_TRUE(ReplaceFile(path, damaged));
  VideoFile video(path);
  EXPECT_GT(Pictures(video), 0);
  for (std::string_view other : {std::string_view("no video"), std::string_view(whole).substr(0, 900)}) {
    ASSERT_TRUE(ReplaceFile(path, other));
    EXPECT_THROW(VideoFile{path}, GameError);
  }
  EXPECT_THROW(VideoFile("https://videos.example/a.mp4"), GameError);
}

TEST_F(TestStage, AnImageShowsAVideo) {
  VideoPlayer& player = Root->Add<VideoPlayer>();
  EXPECT_FALSE(player.Play("nowhere.mp4"));
  EXPECT_FALSE(player.Shows);
  ASSERT_TRUE(player.Play(kVideo));
  for (int i = 0; i < 50; ++i) Frame::Run(0.1f);  // longer than the video lasts
  EXPECT_TRUE(player.IsPlaying());
  player.Loops = false;
  for (int i = 0; i < 50; ++i) Frame::Run(0.1f);
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_TRUE(player.Shows) << "the last picture stays";
}
}  // namespace
