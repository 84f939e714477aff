#include "engine/pictures/picture.h"

#include <map>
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
    if (line != m_lines.end() && line->second.What == PictureLine::Kind::Same) {
      const std::string& other = line->second.Other;
      Copy(Find(other), picture);
    } else if (line != m_lines.end() && line->second.What == PictureLine::Kind::Box) {
      MakeBox(line->second, picture);
    } else if (!ReadFile(name, picture)) {
      Content::ReportMissing("picture", name);
    } else if (line != m_lines.end()) {
      ReadEdges(line->second, picture);
    }
    return picture;
  }

 private:
  Library() {
    for (PictureLine& line : ReadPictureList(Content::Read("art/pictures.txt").value_or(""))) {
      m_lines[line.Name] = std::move(line);
    }
  }

  static void Copy(const Picture& from, Picture& to) {
    std::string name = std::move(to.Name);
    to = from;
    to.Name = std::move(name);
  }

  void MakeBox(const PictureLine& line, Picture& picture) {
    const BoxStyle& style = line.Style;
    Keep(DrawBox(style), picture);
    if (style.Top != style.Bottom) {
      picture.Below = {&BodyOf(style), BodyInset(style), style.Top, style.Bottom};
    }
    ReadLetters(line, picture);
    picture.Hollow = style.Top != style.Bottom || style.Top.a == 0;
    picture.Lip = style.LipHeight;
  }

  void Keep(const BoxImage& image, Picture& picture) {
    picture.Spot = m_atlas.Add(image.Pixels.Width, image.Pixels.Height, image.Pixels.Pixels.data());
    picture.Edges = image.Edges;
    picture.Outside = image.Outside;
    picture.Mirrored = true;
    picture.Size = {image.Edges.Left + image.Edges.Right, image.Edges.Top + 1 + image.Edges.Bottom};
  }

  // Many boxes share one: it depends only on the corners.
  const Picture& BodyOf(const BoxStyle& style) {
    float corner = style.Radius + style.LineWidth - BodyInset(style).Left;
    auto& body = m_bodies[{corner, style.Open}];
    if (!body) {
      body = std::make_unique<Picture>();
      Keep(DrawBody(style), *body);
    }
    return *body;
  }

  void ReadLetters(const PictureLine& line, Picture& picture) {
    picture.Letters = line.Letters;
    picture.LetterLine = line.LetterLine;
    if (!line.Icon.empty()) picture.Icon = &Find(line.Icon);
  }

  static Margins Scaled(const Margins& margins, float by) {
    return {margins.Left * by, margins.Top * by, margins.Right * by, margins.Bottom * by};
  }

  void ReadEdges(const PictureLine& line, Picture& picture) {
    float units = 1 / line.PixelsPerUnit;
    picture.Edges = Scaled(line.Edges, units);
    picture.Outside = Scaled(line.Outside, units);
    const Margins& outside = picture.Outside;
    picture.Size = picture.Size * units - Vec2{outside.Left + outside.Right, outside.Top + outside.Bottom};
    ReadLetters(line, picture);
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
  std::map<std::pair<float, bool>, std::unique_ptr<Picture>> m_bodies;  // by radius and whether they are open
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
