// The game's own large pictures. An app that the game runs in has no room for them: there they come from the web.
#include <unordered_set>

#include "base/dict.h"
#include "core/log/b_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "engine/web/web.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/look/web_gl_image_prepare.h"

namespace {
// Shared by all images. Urls and Known go by the picture's name, Waiting by the image's instance
// id: ShowFromWeb adds an image when it asks for a picture, and CancelSetTexture takes it out.
struct WebPictures {
  Dict<std::string, std::string> Urls;
  Dict<std::string, Ref<Picture>> Known;
  std::unordered_set<int32_t> Waiting;  // images whose picture hasn't come yet
};
// Never destroyed, so that an answer which comes late still finds it.
WebPictures& All() {
  static auto* all = new WebPictures;
  return *all;
}

void Show(Image& image, const Ref<Picture>& picture, bool makePixelPerfect) {
  // The image may have been switched off while its picture was on the way.
  image.SetEnabled(true);
  image.Shows = PictureName(picture);
  // Comes after the picture is set, as the native size is that of the picture.
  if (makePixelPerfect) image.SetNativeSize();
}

// True means that the picture is shown or has been asked for, so the image may still be empty or
// switched off. False means a null image, or a name that has neither a known picture nor an
// address.
bool ShowFromWeb(Handle<Image> image, const std::string& name, bool makePixelPerfect, bool hideWhenLoading) {
  WebPictures& all = All();
  if (!image) return false;
  if (const Ref<Picture>* known = all.Known.Find(name)) {
    Show(*image, *known, makePixelPerfect);
    return true;
  }
  const std::string* url = all.Urls.Find(name);
  if (!url || url->empty()) return false;
  if (hideWhenLoading) image->SetEnabled(false);
  // Entered before the request is sent, as the answer shows its picture only on images found in
  // this set.
  all.Waiting.insert(image->InstanceId());
  // Captures by value, since the answer can come after this function has returned.
  auto take = [=](WebRequest& answer) {
    if (!answer.Succeeded()) return;
    Ref<Picture> picture = Pictures::Read(name, answer.Bytes);
    // Kept even when the image has gone or was cancelled, so that the next call for this name
    // needs no download.
    All().Known[name] = picture;
    // The image may have gone in the meantime, so the handle is tested again before its id is
    // read.
    if (image && All().Waiting.contains(image->InstanceId())) Show(*image, picture, makePixelPerfect);
  };
  Web::Send({.Address = *url}, Delegate<void(WebRequest&)>::Fn(&all, take));
  return true;
}
}  // namespace

bool UISpriteHelper::SetReleaseLogo(Handle<Image> image, std::string_view texName, bool makePixelPerfect,
                                    bool hideWhenLoading) {
  if (MiniGameLib::IsMiniGame()) {
    return ShowFromWeb(image, std::string(texName), makePixelPerfect, hideWhenLoading);
  }
  // Asked here because SetSprite doesn't report whether it found the picture, and callers hide the
  // image on false.
  if (!Pictures::Exists(texName)) return false;
  SetSprite(image, texName, makePixelPerfect);
  return true;
}

void UISpriteHelper::AddTextureUrl(const std::string& texName, const std::string& url) {
  // The first address for a name wins; another one only leads to a warning.
  if (All().Urls.Add(texName, url)) return;
  BLogger::EditorWarning("repeat TextureUrl. name:[{0}]. oldUrl:[{1}]. newUrl:[{2}]", texName,
                         *All().Urls.Find(texName), url);
}

bool UISpriteHelper::GetTextureUrl(const std::string& texName) { return All().Urls.Contains(texName); }
bool UISpriteHelper::GetTextureUrl(const std::string& texName, const std::string& url) {
  const std::string* known = All().Urls.Find(texName);
  return known && *known == url;
}

void UISpriteHelper::CancelSetTexture(Handle<Image> image) {
  if (image) All().Waiting.erase(image->InstanceId());
}

void WebGLImagePrepare::InitUrl() {
  const std::pair<const char*, const std::string&> pictures[] = {{"logo", BaseConfigInfo::DownLogoUrl},
                                                                 {"loading", BaseConfigInfo::DownLoadingUrl},
                                                                 {"login", BaseConfigInfo::LoginBGUrl}};
  // The names have to match those given to SetReleaseLogo. An empty address is left out, so that
  // GetTextureUrl reports the name as unknown.
  for (const auto& [name, url] : pictures) {
    if (!url.empty()) UISpriteHelper::AddTextureUrl(name, url);
  }
}
