#include "engine/video/video_file.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

#include "base/error.h"

namespace {
constexpr int32_t kMostPixels = 2048;  // the largest width and height

template <auto Free>
struct Freed {
  template <class T>
  void operator()(T* thing) const {
    Free(&thing);
  }
};
struct FreedScaler {
  void operator()(SwsContext* scaler) const { sws_freeContext(scaler); }
};
using Format = std::unique_ptr<AVFormatContext, Freed<&avformat_close_input>>;
using Codec = std::unique_ptr<AVCodecContext, Freed<&avcodec_free_context>>;

Format OpenFormat(const std::string& path) {
  AVFormatContext* opened = nullptr;
  // Opens only files, and only MP4 ones: a playlist could lead to other files or addresses.
  const AVInputFormat* mp4 = av_find_input_format("mp4");
  if (avformat_open_input(&opened, ("file:" + path).c_str(), mp4, nullptr) < 0) return nullptr;
  Format format(opened);
  return avformat_find_stream_info(opened, nullptr) >= 0 ? std::move(format) : nullptr;
}

Codec OpenCodec(const AVStream& stream) {
  const AVCodecParameters& what = *stream.codecpar;
  bool isGoodSize = what.width > 0 && what.height > 0 && what.width <= kMostPixels && what.height <= kMostPixels;
  const AVCodec* known = isGoodSize ? avcodec_find_decoder(what.codec_id) : nullptr;
  Codec codec(known ? avcodec_alloc_context3(known) : nullptr);
  bool isOpen = codec && avcodec_parameters_to_context(codec.get(), &what) >= 0 &&
                avcodec_open2(codec.get(), known, nullptr) >= 0;
  return isOpen ? std::move(codec) : nullptr;
}
}  // namespace

struct VideoFile::Decoder {
  Format File;
  Codec Pictures;
  int32_t Stream = 0;
  int32_t Width = 0;
  int32_t Height = 0;
  std::unique_ptr<AVPacket, Freed<&av_packet_free>> Packet{av_packet_alloc()};
  std::unique_ptr<AVFrame, Freed<&av_frame_free>> Frame{av_frame_alloc()};
  std::unique_ptr<SwsContext, FreedScaler> Scaler;

  // Hands the decoder the next packet of the file, or at the end of the file the news that no more come.
  void Feed() {
    if (av_read_frame(File.get(), Packet.get()) < 0) {
      avcodec_send_packet(Pictures.get(), nullptr);
      return;
    }
    if (Packet->stream_index == Stream) avcodec_send_packet(Pictures.get(), Packet.get());
    av_packet_unref(Packet.get());
  }

  bool Copy(Bitmap& picture) {
    Scaler.reset(sws_getCachedContext(Scaler.release(), Frame->width, Frame->height,
                                      static_cast<AVPixelFormat>(Frame->format), Width, Height, AV_PIX_FMT_RGBA,
                                      SWS_BILINEAR, nullptr, nullptr, nullptr));
    if (!Scaler) return false;
    if (picture.Width != Width || picture.Height != Height) picture = Bitmap(Width, Height);
    uint8_t* rows[] = {picture.Pixels.data()};
    const int bytes[] = {Width * 4};
    return sws_scale(Scaler.get(), Frame->data, Frame->linesize, 0, Frame->height, rows, bytes) > 0;
  }
};

VideoFile::VideoFile(const std::string& path) : m_decoder(std::make_unique<Decoder>()) {
  av_log_set_level(AV_LOG_QUIET);
  Decoder& decoder = *m_decoder;
  decoder.File = OpenFormat(path);
  decoder.Stream =
      decoder.File ? av_find_best_stream(decoder.File.get(), AVMEDIA_TYPE_VIDEO, -1, -1, nullptr, 0) : -1;
  if (decoder.Stream >= 0) decoder.Pictures = OpenCodec(*decoder.File->streams[decoder.Stream]);
  if (!decoder.Pictures) throw GameError(path + " is no video");
  decoder.Width = decoder.Pictures->width;
  decoder.Height = decoder.Pictures->height;
}

VideoFile::~VideoFile() = default;

bool VideoFile::Next(Bitmap& picture, double& due) {
  Decoder& decoder = *m_decoder;
  for (;;) {
    int result = avcodec_receive_frame(decoder.Pictures.get(), decoder.Frame.get());
    if (result == AVERROR_EOF) return false;
    if (result < 0) {
      decoder.Feed();
      continue;
    }
    const AVRational unit = decoder.File->streams[decoder.Stream]->time_base;
    due = static_cast<double>(decoder.Frame->best_effort_timestamp) * av_q2d(unit);
    if (decoder.Copy(picture)) return true;
  }
}

void VideoFile::Restart() {
  av_seek_frame(m_decoder->File.get(), m_decoder->Stream, 0, AVSEEK_FLAG_BACKWARD);
  avcodec_flush_buffers(m_decoder->Pictures.get());
}
