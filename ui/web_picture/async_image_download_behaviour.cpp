/*
 * Loads pictures from the web into images and keeps the five loaded last. SetAsyncImage serves a
 * kept picture at once; otherwise it notes which image wants which address and sends a request,
 * and OnAnswer serves the images that still want it.
 */
#include "ui/web_picture/async_image_download_behaviour.h"

#include <algorithm>

#include "engine/web/web.h"

void AsyncImageDownloadBehaviour::Show(Handle<Image> image, const Ref<Picture>& picture) {
  if (!image) return;
  image->Shows = PictureName(picture);
  image->SetActive(true);
}

void AsyncImageDownloadBehaviour::SetAsyncImage(const std::string& url, Handle<Image> image) {
  constexpr size_t kMostBytes = 4 << 20;
  if (url.empty()) return;
  // An image has one wish at most. Otherwise a late answer to an older one could replace the newer
  // picture.
  std::erase_if(m_wanted, [&](const Wanted& wanted) { return !wanted.By || wanted.By == image; });
  for (const Known& known : m_pics) {
    if (known.Url == url) return Show(image, known.Shown);
  }
  m_wanted.push_back({image, url});
  WebCall call;
  call.Address = url;
  call.MostBytes = kMostBytes;
  Web::Send(std::move(call),
            Delegate<void(WebRequest&)>::Fn(this, [this, url](WebRequest& answer) { OnAnswer(url, answer); }));
}

void AsyncImageDownloadBehaviour::OnAnswer(const std::string& url, const WebRequest& answer) {
  constexpr size_t kMostKept = 5;
  Ref<Picture> picture;
  try {
    if (answer.Succeeded()) picture = Pictures::Read(url, answer.Bytes);
  } catch (const GameError&) {
    // no picture
  }
  auto rest = std::stable_partition(m_wanted.begin(), m_wanted.end(),
                                    [&](const Wanted& wanted) { return wanted.Url != url; });
  // Copied before the erase, which ends the wish even if no picture came; the image then stays as
  // it is.
  std::vector<Wanted> served(rest, m_wanted.end());
  m_wanted.erase(rest, m_wanted.end());
  if (!picture) return;
  m_pics.push_back({url, picture});
  if (m_pics.size() > kMostKept) m_pics.pop_front();
  for (const Wanted& wanted : served) Show(wanted.By, picture);
}
