#include "engine/pictures/picture.h"

#include <unordered_map>

#include "base/console.h"
#include "engine/content/content.h"
#include "engine/pictures/picture_list.h"

namespace {
class Library {
 public:
  static Library& Get() {
    static Library library;
    return library;
  }

  bool Exists(const std::string& name) const { return m_lines.count(name) || ReadPngFile(name); }

  const Picture& Find(const std::string& name) {
    auto known = m_pictures.find(name);
    if (known != m_pictures.end()) return *known->second;
    // Stands in the table before it is read, so a list that names pictures in a circle ends.
    auto& entry = m_pictures[name];
    entry = std::make_unique<Picture>();
    Picture& picture = *entry;
    picture.Name = name;
    picture.Size = {100, 100};
    auto line = m_lines.find(name);
    if (line != m_lines.end() && line->second.What != PictureLine::Kind::Stretch) {
      ReadLine(line->second, picture);
    } else if (!ReadFile(name, picture)) {
      Content::ReportMissing("picture", name);
    } else if (line != m_lines.end()) {
      picture.Edges = line->second.Edges;
    }
    return picture;
  }

 private:
  Library() {
    for (PictureLine& line : ReadPictureList(Content::Read("art/pictures.txt").value_or(""))) {
      m_lines[line.Name] = std::move(line);
    }
  }

  void ReadLine(const PictureLine& line, Picture& picture) {
    if (line.What == PictureLine::Kind::Same) {
      const Picture& other = Find(line.Other);
      picture.Spot = other.Spot;
      picture.Size = other.Size;
      picture.Edges = other.Edges;
      picture.Icon = other.Icon;
      return;
    }
    Bitmap image = DrawBox(line.Style, picture.Edges);
    picture.Spot = m_atlas.Add(image.Width, image.Height, image.Pixels.data());
    picture.Size =
        Vec2{static_cast<float>(image.Width), static_cast<float>(image.Height)} * (1.0f / kPixelsPerUnit);
    if (!line.Icon.empty()) picture.Icon = &Find(line.Icon);
  }

  static std::optional<std::string> ReadPngFile(const std::string& name) {
    return Content::Read("art/" + name + ".png");
  }

  bool ReadFile(const std::string& name, Picture& picture) {
    std::optional<std::string> bytes = ReadPngFile(name);
    if (!bytes) return false;
    return Guarded("picture " + name, [&] {
      Bitmap image = ReadPng(*bytes);
      Premultiply(image);
      picture.Spot = m_atlas.Add(image.Width, image.Height, image.Pixels.data());
      picture.Size = {static_cast<float>(image.Width), static_cast<float>(image.Height)};
    });
  }

  Atlas m_atlas{Texture::Kind::Colors, 2048, 4};
  std::unordered_map<std::string, PictureLine> m_lines;
  std::unordered_map<std::string, std::unique_ptr<Picture>> m_pictures;
};

struct ReadPicture : Picture {
  explicit ReadPicture(const Bitmap& image) : Pixels(Texture::Kind::Colors, image.Width, image.Height) {
    Pixels.Write(0, 0, image.Width, image.Height, image.Pixels.data());
    Spot = {&Pixels, {0, 0}, {1, 1}};
    Size = {static_cast<float>(image.Width), static_cast<float>(image.Height)};
  }
  Texture Pixels;
};
}  // namespace

const Picture& Pictures::Find(std::string_view name) { return Library::Get().Find(std::string(name)); }

bool Pictures::Exists(std::string_view name) { return Library::Get().Exists(std::string(name)); }

Ref<Picture> Pictures::Read(std::string_view name, std::string_view pngBytes) {
  Bitmap image = ReadPng(pngBytes);
  Premultiply(image);
  Ref<Picture> picture(new ReadPicture(image));
  picture->Name = name;
  return picture;
}
