#include "ui/web_picture/async_image_download_behaviour.h"

#include "engine/web/web.h"

void AsyncImageDownloadBehaviour::Show(Handle<Image> image, const Ref<Picture>& picture) {
  if (!image) return;
  image->Shows = PictureName(picture);
  image->SetActive(true);
}

void AsyncImageDownloadBehaviour::SetAsyncImage(const std::string& url, Handle<Image> image) {
  constexpr size_t kMostKept = 5;
  constexpr size_t kMostBytes = 4 << 20;
  if (url.empty()) return;
  for (const Known& known : m_pics) {
    if (known.Url == url) return Show(image, known.Shown);
  }
  auto onAnswer = [this, url, image](WebRequest& answer) {
    if (!answer.Succeeded() || !image) return;
    Ref<Picture> picture;
    try {
      picture = Pictures::Read(url, answer.Bytes);
    } catch (const GameError&) {
      return;  // no picture
    }
    m_pics.push_back({url, picture});
    if (m_pics.size() > kMostKept) m_pics.pop_front();
    Show(image, picture);
  };
  WebCall call;
  call.Address = url;
  call.MostBytes = kMostBytes;
  Web::Send(std::move(call), Delegate<void(WebRequest&)>::Fn(this, onAnswer));
}
