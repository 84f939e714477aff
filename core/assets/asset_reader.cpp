/*
 * Turns the bytes of a file into an asset. ReadAsset derives the name and hands both to Read,
 * which picks a reader by the ending and falls back to text. Sounds, and pictures below "art/",
 * are looked up by name in the engine instead of being built from the bytes. FindTemplate starts
 * from a layout instead of a file and wraps the node it finds.
 */
#include "core/assets/asset_reader.h"

#include "base/console.h"
#include "base/text.h"
#include "engine/layout/layouts.h"
#include "engine/pictures/picture.h"
#include "engine/scene/node.h"
#include "engine/sound/sound_clip.h"

namespace {
Ref<Asset> ReadPicture(std::string_view file, std::string_view name, std::string_view bytes) {
  auto picture = MakeRef<PictureAsset>();
  if (file.starts_with("art/")) {
    // The picture is shared with all layouts that name it.
    picture->Shown = &Pictures::Find(name);
  } else {
    // Shown points into Own here, so the asset has to keep Own for as long as Shown is used.
    picture->Own = Pictures::Read(name, bytes);
    picture->Shown = picture->Own.Get();
  }
  return picture;
}

Ref<Asset> ReadSound(std::string_view file, std::string_view name) {
  auto sound = MakeRef<SoundAsset>();
  // Files in "sounds/" go by their last part, others by the whole path: "sounds/ui/click.ogg"
  // gives "click", "music/theme.ogg" gives "music/theme".
  sound->Clip = &SoundClip::Find(file.starts_with("sounds/") ? name : WithoutEnding(file));
  return sound;
}

Ref<Asset> ReadCurve(std::string_view bytes) {
  auto curve = MakeRef<AnimCurveAsset>();
  curve->m_curve = AnimationCurve::Read(bytes);
  return curve;
}

Ref<Asset> ReadShader(std::string_view bytes) {
  auto shader = MakeRef<Shader>();
  shader->Name = Trim(bytes);
  return shader;
}

Ref<Asset> ReadText(std::string bytes) {
  auto text = MakeRef<TextAsset>();
  text->Bytes = std::move(bytes);
  return text;
}

Ref<Asset> Read(std::string_view file, std::string_view name, std::string bytes) {
  if (file.ends_with(".png")) return ReadPicture(file, name, bytes);
  if (file.ends_with(".ogg") || file.ends_with(".wav")) return ReadSound(file, name);
  if (file.ends_with(".curve")) return ReadCurve(bytes);
  if (file.ends_with(".shader")) return ReadShader(bytes);
  return ReadText(std::move(bytes));
}
}  // namespace

std::string TextAsset::Text() const { return utf::FromBytes(std::string_view(Bytes).substr(0, Bytes.find('\0'))); }

std::string_view WithoutEnding(std::string_view file) {
  // A dot in a folder's name starts no ending: "v1.2/readme" stays whole, because a slash follows
  // its last dot.
  size_t dot = file.rfind('.');
  return dot == file.npos || file.find('/', dot) != file.npos ? file : file.substr(0, dot);
}

// Without a slash, rfind gives npos, and adding 1 wraps to 0, so the whole path is returned.
std::string_view LastPart(std::string_view path) { return path.substr(path.rfind('/') + 1); }

Ref<Asset> ReadAsset(const std::string& file, std::string bytes) {
  Ref<Asset> asset;
  std::string_view name = WithoutEnding(LastPart(file));
  Guarded(file, [&] {
    asset = Read(file, name, std::move(bytes));
    // A shader already has the name from its text; the file's name fills in where none was set.
    if (asset->Name.empty()) asset->Name = name;
  });
  return asset;
}

Ref<Asset> FindTemplate(const std::string& path) {
  Ref<Asset> asset;
  Guarded(path, [&] {
    const Node* found = Layouts::Find(path);
    if (!found) return;
    auto object = MakeRef<GameObjectAsset>();
    object->Name = found->Name;
    object->Template = found;
    asset = object;
  });
  return asset;
}
