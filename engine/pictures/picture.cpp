#include "engine/pictures/picture.h"

#include <algorithm>
#include <map>
#include <unordered_map>

#include "base/console.h"
#include "engine/content/content.h"
#include "engine/pictures/picture_list.h"
#include "engine/pictures/picture_names.h"

namespace {
constexpr int32_t kMostPixelsInAtlas = 512 * 512;
constexpr float kLargestScale = 1.6f;  // how far a small file is enlarged before its large one is drawn instead

struct FilePicture : Picture {
  std::string File;
  std::unique_ptr<Texture> Alone;  // of a large file
  bool IsAlone = false;
  uint32_t Drawn = 0;  // the last frame that drew this picture
  FilePicture* Larger = nullptr;
  bool MayHaveLarger = true;
};

class Library {
 public:
  static Library& Get() {
    static Library library;
    return library;
  }

  bool Exists(const std::string& name) const {
    return m_lines.count(name) || Content::Read("art/" + name + ".png");
  }

  std::vector<std::string> NamesWith(std::string_view beginning) const {
    std::vector<std::string> names;
    for (const auto& [name, line] : m_lines) {
      if (name.starts_with(beginning)) names.push_back(name);
    }
    std::sort(names.begin(), names.end());
    return names;
  }

  const Picture& Find(const std::string& name) {
    // The name is in the table before its picture is made, so that names which refer to each other in a circle
    // end.
    auto [known, isNew] = m_pictures.try_emplace(name);
    if (known->second) return *known->second;
    const Picture* made = isNew ? Make(name) : nullptr;
    if (!made) {
      Content::ReportMissing("picture", name);
      made = &Add<Picture>(name);
    }
    m_pictures[name] = made;
    return *made;
  }

  const Picture& ForHeight(const FilePicture& shown, float pixels) {
    auto& picture = const_cast<FilePicture&>(shown);
    if (pixels > picture.Size.y * kLargestScale && picture.MayHaveLarger) {
      if (!picture.Larger) picture.Larger = MakeFile(picture.Name, "large/" + picture.Name);
      picture.MayHaveLarger = picture.Larger;
      if (picture.Larger) return Load(*picture.Larger);
    }
    return Load(picture);
  }

  void NextFrame() { ++m_frame; }

 private:
  Library() {
    ReadList();
    Content::OnNewSource.Add<&Library::ReadList>(this);
  }

  // Pictures that are shown somewhere already don't change.
  void ReadList() {
    m_pictures.clear();
    m_lines.clear();
    for (PictureLine& line : ReadPictureList(Content::Read("art/pictures.txt").value_or(""))) {
      m_lines[line.Name] = std::move(line);
    }
  }

  template <class P>
  P& Add(const std::string& name) {
    auto picture = std::make_unique<P>();
    picture->Name = name;
    picture->Size = {100, 100};
    P& added = *picture;
    m_all.push_back(std::move(picture));
    return added;
  }

  // Null when there is no such picture.
  const Picture* Make(const std::string& name) {
    auto line = m_lines.find(name);
    if (line == m_lines.end()) return MakeFile(name, "art/" + name);
    if (line->second.What == PictureLine::Kind::Same) return &Find(line->second.Other);
    if (line->second.What == PictureLine::Kind::Box) {
      Picture& box = Add<Picture>(name);
      MakeBox(line->second, box);
      return &box;
    }
    FilePicture* stretched = MakeFile(name, "art/" + name);
    if (stretched) ReadEdges(line->second, *stretched);
    if (stretched) stretched->MayHaveLarger = false;
    return stretched;
  }

  static std::optional<Bitmap> ReadPng(const std::string& file) {
    std::optional<std::string> bytes = Content::Read(file + ".png");
    std::optional<Bitmap> image;
    if (bytes) {
      Guarded("picture " + file, [&] {
        image = ::ReadPng(*bytes);
        Premultiply(*image);
      });
    }
    return image;
  }

  FilePicture* MakeFile(const std::string& name, const std::string& file) {
    std::optional<Bitmap> image = ReadPng(file);
    if (!image) return nullptr;
    FilePicture& picture = Add<FilePicture>(name);
    picture.File = file;
    picture.IsFile = true;
    picture.Size = {static_cast<float>(image->Width), static_cast<float>(image->Height)};
    picture.IsAlone = image->Width * image->Height >= kMostPixelsInAtlas;
    picture.Drawn = m_frame;
    if (picture.IsAlone) {
      LoadAlone(picture, *image);
    } else {
      picture.Spot = m_atlas.Add(image->Width, image->Height, image->Pixels.data());
    }
    return &picture;
  }

  void LoadAlone(FilePicture& picture, const Bitmap& image) {
    DropUnseen();
    picture.Alone = std::make_unique<Texture>(Texture::Kind::Colors, image.Width, image.Height);
    picture.Alone->Write(0, 0, image.Width, image.Height, image.Pixels.data());
    picture.Spot = {picture.Alone.get(), {0, 0}, {1, 1}};
    m_alone.push_back(&picture);
  }

  // Drops the textures of pictures that the last frame didn't draw. Those it drew may be drawn in this one, too.
  void DropUnseen() {
    std::erase_if(m_alone, [&](FilePicture* picture) {
      if (picture->Drawn + 1 >= m_frame) return false;
      picture->Alone = nullptr;
      picture->Spot = {};
      return true;
    });
  }

  const Picture& Load(FilePicture& picture) {
    picture.Drawn = m_frame;
    if (!picture.IsAlone || picture.Alone) return picture;
    if (std::optional<Bitmap> image = ReadPng(picture.File)) LoadAlone(picture, *image);
    return picture;
  }

  void MakeBox(const PictureLine& line, Picture& picture) {
    const BoxStyle& style = line.Style;
    Keep(DrawBox(style), picture);
    if (style.Top != style.Bottom) {
      picture.Below = {&BodyOf(style), BodyInset(style), style.Top, style.Bottom};
    }
    picture.Body = Between(style.Top, style.Bottom);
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

  static Color Between(Color a, Color b) {
    const auto half = [](int x, int y) { return static_cast<uint8_t>((x + y) / 2); };
    return {half(a.r, b.r), half(a.g, b.g), half(a.b, b.b), half(a.a, b.a)};
  }

  // The white body shape for this box. It depends only on the corners, so many boxes share it.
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
    if (!line.Scene.empty()) picture.Scene = &Find(line.Scene);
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

  Atlas m_atlas{Texture::Kind::Colors, 2048, 4};
  std::unordered_map<std::string, PictureLine> m_lines;
  std::unordered_map<std::string, const Picture*> m_pictures;
  std::vector<std::unique_ptr<Picture>> m_all;
  std::vector<FilePicture*> m_alone;  // those with a texture of their own
  uint32_t m_frame = 1;
  std::map<std::pair<float, bool>, std::unique_ptr<Picture>> m_bodies;  // by radius, and by BoxStyle::Open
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

const Picture& Pictures::ForHeight(const Picture& picture, float pixels) {
  return picture.IsFile ? Library::Get().ForHeight(static_cast<const FilePicture&>(picture), pixels) : picture;
}

void Pictures::NextFrame() { Library::Get().NextFrame(); }

bool Pictures::Exists(std::string_view name) { return Library::Get().Exists(std::string(name)); }

std::vector<std::string> PictureNames(std::string_view beginning) { return Library::Get().NamesWith(beginning); }

Ref<Picture> Pictures::Read(std::string_view name, std::string_view pngBytes) {
  Bitmap image = ReadPng(pngBytes);
  Premultiply(image);
  Ref<Picture> picture(new ReadPicture(image));
  picture->Name = name;
  return picture;
}
