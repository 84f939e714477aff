// An image that plays a video file:
//
//   m_tfVideo +VideoPlayer          in the layout
//   player.Play(path);
#pragma once

#include "engine/pixels/bitmap.h"
#include "engine/ui/image.h"

class VideoFile;

class VideoPlayer : public Image {
 public:
  static void Fields(auto&& visit) {
    Image::Fields(visit);
    visit(Field{"loops", &VideoPlayer::Loops});
  }
  VideoPlayer();
  ~VideoPlayer() override;

  bool Loops = true;

  // Plays the video from its beginning, in place of the one before. False, and nothing is shown, when the file
  // can't be played.
  bool Play(const std::string& path);
  void Stop();
  bool IsPlaying() const { return static_cast<bool>(m_file); }

  void Update() override;

 private:
  struct Moving;
  void ReadNext();

  std::unique_ptr<VideoFile> m_file;
  Ref<Moving> m_shown;
  Bitmap m_next;
  double m_nextDue = 0;
  double m_time = 0;
};
