#include "engine/video/video_player.h"

#include "base/error.h"
#include "engine/frame/clock.h"
#include "engine/video/video_file.h"

struct VideoPlayer::Moving : Picture {
  explicit Moving(const Bitmap& first) : Pixels(Texture::Kind::Colors, first.Width, first.Height) {
    Name = "video";
    Spot = {&Pixels, {0, 0}, {1, 1}};
    Size = {static_cast<float>(first.Width), static_cast<float>(first.Height)};
    Show(first);
  }
  void Show(const Bitmap& picture) { Pixels.Write(0, 0, picture.Width, picture.Height, picture.Pixels.data()); }
  Texture Pixels;
};

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

bool VideoPlayer::Play(const std::string& path) {
  Stop();
  try {
    m_file = std::make_unique<VideoFile>(path);
  } catch (const GameError&) {
    return false;
  }
  ReadNext();
  if (!m_file) return false;
  m_shown = MakeRef<Moving>(m_next);
  Shows = PictureName(m_shown);
  return true;
}

void VideoPlayer::Stop() {
  m_file = nullptr;
  m_time = m_nextDue = 0;
  Shows = {};
  m_shown = nullptr;
}

// At the end of a video that doesn't loop, and after damage that can't be skipped, the last picture stays.
void VideoPlayer::ReadNext() {
  if (m_file->Next(m_next, m_nextDue)) return;
  m_time = 0;
  if (Loops) m_file->Restart();
  if (!Loops || !m_file->Next(m_next, m_nextDue)) m_file = nullptr;
}

void VideoPlayer::Update() {
  constexpr double kLongestFrame = 0.1;  // after a longer stall the video goes on where it was
  constexpr int kMostAtOnce = 8;
  m_time += std::min<double>(Clock::UnscaledDelta(), kLongestFrame);
  for (int i = 0; i < kMostAtOnce && m_file && m_nextDue <= m_time; ++i) {
    m_shown->Show(m_next);
    ReadNext();
  }
}
