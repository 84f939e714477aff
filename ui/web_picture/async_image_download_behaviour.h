// Shows pictures from the web, such as those of players and offers. The last five are kept.
//
//   AsyncImageDownloadBehaviour::Instance().SetAsyncImage(offer->PictureAddress, m_imgOffer);
#pragma once

#include <deque>
#include <string>

#include "core/singleton/singleton.h"
#include "engine/ui/image.h"

class WebRequest;

class AsyncImageDownloadBehaviour : public Singleton<AsyncImageDownloadBehaviour> {
 public:
  // Shows the node of the image as soon as the picture is there. When it can't be had nothing changes, nor when
  // the image has been given another address meanwhile.
  void SetAsyncImage(const std::string& url, Handle<Image> image);

 private:
  struct Known {
    std::string Url;
    Ref<Picture> Shown;
  };
  struct Wanted {
    Handle<Image> By;
    std::string Url;
  };
  static void Show(Handle<Image> image, const Ref<Picture>& picture);
  void OnAnswer(const std::string& url, const WebRequest& answer);

  std::deque<Known> m_pics;      // the oldest first
  std::vector<Wanted> m_wanted;  // one for each image that waits
};
