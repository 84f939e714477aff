// Shows pictures from the web, such as those of players and offers. The last five are kept.
//
//   AsyncImageDownloadBehaviour::Instance().SetAsyncImage(offer->PictureAddress, m_imgOffer);
#pragma once

#include <deque>
#include <string>

#include "core/singleton/singleton.h"
#include "engine/ui/image.h"

class AsyncImageDownloadBehaviour : public Singleton<AsyncImageDownloadBehaviour> {
 public:
  // Shows the node of the image as soon as the picture is there. When it can't be had nothing changes.
  void SetAsyncImage(const std::string& url, Handle<Image> image);

 private:
  struct Known {
    std::string Url;
    Ref<Picture> Shown;
  };
  static void Show(Handle<Image> image, const Ref<Picture>& picture);

  std::deque<Known> m_pics;  // the oldest first
};
