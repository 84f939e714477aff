// The window in which the player chooses a picture where the device has no gallery: pictures that lie in a folder.
#include <algorithm>
#include <filesystem>

#include "base/file.h"
#include "engine/content/content.h"
#include "engine/pictures/picture.h"
#include "features/role/style/role_style_windows.h"
#include "game/heads/photo_upload.h"

std::string PlayerChooseLocalPhotoUI::Folder;

namespace {
bool IsPhoto(const std::string& name) { return name.ends_with(".png") || name.ends_with(".jpg"); }

std::vector<std::string> PhotosIn(const std::string& folder) {
  std::vector<std::string> photos;
  std::error_code isMissing;
  for (const auto& file : std::filesystem::directory_iterator(folder, isMissing)) {
    if (IsPhoto(file.path().string())) photos.push_back(file.path().string());
  }
  std::sort(photos.begin(), photos.end());
  return photos;
}
}  // namespace

// The list ends with the first file that is no picture.
void PlayerChooseLocalPhotoUI::OnCreate() {
  std::vector<std::string> paths = PhotosIn(Folder.empty() ? Content::Path("") : Folder);
  std::vector<Ref<Picture>> pictures;
  for (const std::string& path : paths) {
    try {
      pictures.push_back(Pictures::Read(path, OpenedFile(path).ReadAll()));
    } catch (const GameError&) {
      break;
    }
  }
  AdjustIconNum(m_photos, static_cast<int32_t>(pictures.size()), m_tfContent, m_itemPhoto);
  for (size_t i = 0; i < m_photos.size(); ++i) {
    m_photos[i]->Path = paths[i];
    m_photos[i]->m_imgPhoto->Shows = PictureName(pictures[i]);
    m_photos[i]->BindClickEvent<&PlayerChooseLocalPhotoUI::OnSelect>(this);
  }
}
void PlayerChooseLocalPhotoUI::OnSelect(Handle<PlayerChooseLocalPhotoItem> photo) {
  m_chosen = photo->Path;
  for (Handle<PlayerChooseLocalPhotoItem> each : m_photos) each->SetSelect(each == photo);
}
void PlayerChooseLocalPhotoUI::OnClickSureBtn() {
  if (m_chosen.empty()) return;
  Handle<PlayerChooseLocalPhotoUI> self(this);
  UploadPhoto(m_chosen, Delegate<void()>::Fn(this, [self] {
                if (self) self->Close();
              }));
}
